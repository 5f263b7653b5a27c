#pragma once

#include "core/game.h"

namespace game {

/// The garbage that the garbage truck collects, beside the coins (tag "moneyManager"): one heap at a time, and only for
/// who begins his run in the truck.
class trashManager : public Component {
public:
    static constexpr std::string_view progress = "mainQuestProgress18";
    static constexpr int wanted = 25;

    Template trashPrefab = nullptr;      ///< scene value
    Ref<SceneObject> instantiatedTrash;  ///< the heap; none for other vehicles

    void placeTrash(float i, float j);  ///< world x and z

    void onStart() override;
    void onFrame() override;

private:
    SceneObject* driven() const;

    Ref<SceneObject> savedCar_;  // the truck that the run began in
};

}  // namespace game
