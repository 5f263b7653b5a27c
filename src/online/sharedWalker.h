#pragma once

#include "core/game.h"
#include "online/leaps.h"

namespace platform {
class MessageReader;
class MessageWriter;
}  // namespace platform

namespace game {

/// Lets a character on foot look alike in all games of a match: where he is, and how he moves his limbs.
class sharedWalker : public Component {
public:
    void onCreate() override;
    void onFrame() override;
    void onDisable() override { isTold_ = false; }
    void getOut(const SceneObject& vehicle);  ///< he can't be far from there

private:
    void write(platform::MessageWriter& writer) const;
    void read(platform::MessageReader& reader);

    vec3 place_{0}, speed_{0};  // as last told
    float yaw_ = 0;             // degrees
    double told_ = 0;           // s of the room's time; 0: he may be anywhere
    bool isTold_ = false;
    leaps leaps_;
};

}  // namespace game
