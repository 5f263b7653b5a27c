#pragma once

#include "platform/widgets/selectable.h"

namespace game {

/// A button that turns red again and again while something waits behind it; its icon waves then.
class blinkingButton : public Component {
public:
    bool calls = false;

    void onStart() override;
    void onFrame() override;

private:
    platform::SpritePtr ownFace_;
    platform::Selectable::Looks ownLooks_;
    bool isRed_ = false;
};

}  // namespace game
