#pragma once

#include "platform/widgets/layout.h"

namespace platform {

/// Gives a widget another place on screens that are higher than wide, and lets it grow there: a row becomes a column.
class UprightPlace : public Widget {
public:
    UprightPlace(const Place& lying, const Place& upright, float scale)
        : lying_(lying), upright_(upright), scale_(scale) {}

    void arrange() override;
    void onCreate() override { arrange(); }

private:
    Place lying_, upright_;
    float scale_;  // of the widget and all in it, when upright
    bool isUpright_ = false;
};

}  // namespace platform
