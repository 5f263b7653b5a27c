#pragma once

#include "core/game.h"

namespace game {

/// Drifts away with the wind, and starts again whenever the piece that it belongs to is laid.
class airBaloon : public Component {
public:
    float speed = 10;  ///< units/s, along both -x and -z

    void onCreate() override { start_ = object().localPosition(); }
    void onEnable() override { object().setLocalPosition(start_); }
    void onFrame() override {
        float way = engine().clock.frameTime() * speed;
        object().setPosition(object().position() - vec3(way, 0, way));
    }

private:
    vec3 start_{0};
};

}  // namespace game
