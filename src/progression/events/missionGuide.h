#pragma once

#include <set>

#include "progression/events/ActivityEventManager.h"

namespace game {

class gameManager;

/// Beside the `ActivityEventManager`: tells who comes past a vehicle with a question mark what he can do with it, and
/// points at it as long as he is near. Who has done it once knows the way.
class missionGuide : public Component {
public:
    void onStart() override;
    void onFrame() override;

private:
    SceneObject* findVehicle() const;
    void tell(Activity activity);

    Ref<gameManager> run_;
    Ref<SceneObject> vehicle_;  // that the arrow points at
    std::set<Activity> told_;   // in this run
    double nextLook_ = 0;       // s of game time
};

}  // namespace game
