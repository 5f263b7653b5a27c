#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/game.h"

namespace game {

/// The wanted roles of a match, whose number never changes, and an arrow towards each. Found by the tag "arrowManager";
/// offline there is none.
class arrowManager : public Component {
public:
    std::vector<Ref<SceneObject>> wantedArrow;  ///< scene value: at least as many as there can be roles
    /// By arrow, who holds the role: a user id, or the negative id of the item while it lies on the ground.
    std::vector<std::string> wantedIDs;
    float minEnemyDistance = 100;  ///< units to the nearest target

    void setRoles(std::vector<std::string> holders);
    bool isWanted(std::string_view holder) const;
    void switchWanted(std::string_view from, std::string to);  ///< nothing happens when `from` holds none

    void enableArrowVisuals();                    ///< the match starts: they show
    void checkIfCurrentlyWanted();                ///< hides them while the local player is wanted; goes on by itself
    SceneObject* getClosestWantedPlayer() const;  ///< within 80 units; none where nobody is
    bool closestIsWantedItem() const;             ///< the nearest target is a dropped role

    void onCreate() override;
    void onPhysicsStep() override;

private:
    template <class Deed>
    void eachActive(Deed&& deed) const;  // of the arrows, with its number
    void aim();

    size_t closestItem_ = 0;  // the arrow to the nearest target
};

}  // namespace game
