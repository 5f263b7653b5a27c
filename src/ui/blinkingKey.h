#pragma once

#include <string>

#include "core/game.h"

namespace game {

/// Lets a key show a red face in turn with its own: something waits there.
class blinkingKey : public Component {
public:
    explicit blinkingKey(std::string plainFace) : plainFace_(std::move(plainFace)) {}

    void onEnable() override { show(false); }
    void onFrame() override;

private:
    void show(bool red);

    std::string plainFace_;  // the sprite that its looks are called after
    bool isRed_ = false;
};

}  // namespace game
