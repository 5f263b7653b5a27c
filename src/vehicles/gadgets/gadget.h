#pragma once

#include "core/game.h"

namespace game {

/// Something on a vehicle that works by itself. Most do so on whatever drives, also before a run and in the traffic;
/// some help the player alone.
class gadget : public Component {
public:
    void onDisable() override { cancelDelayed(); }

protected:
    bool mayWork() const;      ///< on a vehicle; in a match nothing is thrown
    bool isRunOver() const;    ///< whatever explodes stops then
    bool isUnderWay() const;   ///< the same, and somebody drives
    bool helpsPlayer() const;  ///< he drives
    SceneObject& carrier() const { return object().root(); }
    vec3 carriersVelocity() const;
    /// Something new that flies off, past its carrier.
    SceneObject* throwOut(Template thrown, const vec3& position, const vec3& velocity, std::string_view sound);
};

}  // namespace game
