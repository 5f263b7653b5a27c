#pragma once

#include "core/game.h"

namespace game {

/// Something on a vehicle that works by itself while the player drives it, in a run of his own.
class gadget : public Component {
public:
    void onDisable() override { cancelDelayed(); }

protected:
    bool isInUse() const;
    SceneObject& carrier() const { return object().root(); }
    vec3 carriersVelocity() const;
    /// Something new that flies off, past its carrier.
    SceneObject* throwOut(Template thrown, const vec3& position, const vec3& velocity, std::string_view sound);
};

}  // namespace game
