#pragma once

#include "core/game.h"

namespace game {

/// On every player's character in a match. It makes him whom he has chosen, in his own clothes while he is wanted and
/// in a uniform otherwise.
class networkCharValues : public Component {
public:
    void onCreate() override;
    void onFrame() override;

private:
    bool isCop_ = false;  // dressed as
};

}  // namespace game
