#pragma once

#include "services/inputRouter.h"

namespace game {

/// Keeps the input mode while the online mode changes scenes.
class inputControllerTransitionScene : public inputRouter {
public:
    void onCreate() override;
    void onStart() override;

private:
    void anyKey();  // switches to controller mode
};

}  // namespace game
