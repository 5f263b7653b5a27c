#pragma once

#include <string>

#include "core/game.h"
#include "core/layoutFields.h"

namespace game {

/// Lets the key that finds a match blink, since everything else in the lobby is only there for it.
class networkUIManager : public Component, public LayoutFields {
public:
    void onStart() override { flashButton(); }

private:
    void flashButton();

    bool flashOn_ = false;
    LayoutField btnRandom{this, "btnRandom"};
};

}  // namespace game
