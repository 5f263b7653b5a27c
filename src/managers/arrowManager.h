#pragma once

#include <string>
#include <vector>

#include "core/game.h"

namespace game {

/// The arrows that point at wanted players, one for each wanted role. Found by the tag "arrowManager"; offline there is
/// none, or one that knows nobody.
class arrowManager : public Component {
public:
    std::vector<Ref<SceneObject>> wantedArrow;  ///< the arrows
    std::vector<std::string> wantedIDs;  ///< by arrow: the holder's user id, or a negative number for a dropped role
    float minEnemyDistance = 100;        ///< units to the nearest target

    void enableArrow(SceneObject* target);        ///< a free arrow points at that player's vehicle
    void enableArrowVisuals();                    ///< the match starts: they show
    void checkIfCurrentlyWanted();                ///< hides them while the local player is wanted; goes on by itself
    SceneObject* getClosestWantedPlayer() const;  ///< within 80 units; none where nobody is
    bool closestIsWantedItem() const;             ///< the nearest target is a dropped role

    void onPhysicsStep() override;

private:
    template <class Deed>
    void eachActive(Deed&& deed) const;  // of the arrows, with its number

    size_t closestItem_ = 0;  // the arrow to the nearest target
};

}  // namespace game
