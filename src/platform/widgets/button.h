#pragma once

#include "platform/widgets/selectable.h"

namespace platform {

/// Does something when it is clicked.
class Button : public Selectable {
public:
    Signal click;

    void onUse() override { click.send(*this); }
};

}  // namespace platform
