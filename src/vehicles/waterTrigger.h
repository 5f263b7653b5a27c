#pragma once

#include "core/game.h"

namespace game {

/// A volume of water: tells whoever falls in.
class waterTrigger : public Component {
public:
    void onTrigger(platform::Collider& other) override;

private:
    void bubbels();

    vec3 bubbleLocation_{0};  // where the last vehicle fell in
};

}  // namespace game
