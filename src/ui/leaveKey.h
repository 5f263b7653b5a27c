#pragma once

#include "core/layoutFields.h"

namespace game {

/// The key that leads back leaves the game from its main screen, but only when it is pressed twice: whoever wanted to
/// close one window too many stays.
class leaveKey : public Component, public LayoutFields {
public:
    void press();

private:
    Routine ask();

    LayoutField quitHint{this, "quitHint"};
};

}  // namespace game
