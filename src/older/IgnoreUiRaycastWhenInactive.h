#pragma once

#include "platform/widgets/widget.h"

namespace game {

/// A widget that fingers touch only while it shows.
class IgnoreUiRaycastWhenInactive : public platform::PointerFilter {
public:
    bool IsRaycastLocationValid(platform::vec2) const { return object().isActive(); }
    bool accepts(platform::vec2 screenPoint) const override { return IsRaycastLocationValid(screenPoint); }
};

}  // namespace game
