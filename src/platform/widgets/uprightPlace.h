#pragma once

#include "platform/widgets/layout.h"

namespace platform {

/// Gives a widget another place on screens that are higher than wide, and lets it grow there: a row becomes a column.
/// What needs a tall screen grows less on one that isn't `tall` times as high as wide.
class UprightPlace : public Widget {
public:
    UprightPlace(const Place& lying, const Place& upright, float scale, float tall = 1)
        : lying_(lying), upright_(upright), scale_(scale), tall_(tall) {}

    void arrange() override;
    void onCreate() override { arrange(); }

private:
    Place lying_, upright_;
    float scale_;  // of the widget and all in it, when upright
    float tall_;
    bool isUpright_ = false;
    float grown_ = 1;  // its scale now
};

}  // namespace platform
