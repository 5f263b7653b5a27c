#pragma once

#include "platform/widgets/widget.h"

namespace platform {

/// The root of a piece of the interface. The widgets below it are laid out in units that fit the screen.
class Canvas : public Widget {
public:
    enum class Place {
        overlay,  ///< in front of all cameras
        cameras,  ///< drawn after the cameras of a lower depth and before those of a higher one
        world,    ///< stands in the world at the object's own pose, 1 unit long to 1 unit
    };
    Place place = Place::overlay;
    float depth = 0;                ///< among the cameras, or among the overlays
    vec2 reference{800, 450};       ///< units that always fit on the screen; 0: this side does not matter
    Rect viewport{{0, 0}, {1, 1}};  ///< the part of the screen that it covers, as fractions

    vec2 size() const;                      ///< units
    float scale() const;                    ///< pixels to a unit
    vec2 toScreen(vec3 worldPoint) const;   ///< pixels of a point of one of its widgets
    vec2 toCanvas(vec2 screenPoint) const;  ///< the reverse: units, seen from the canvas's middle

    void onCreate() override;
    void onEnable() override;
    void onDisable() override;
    void onRemove() override;
};

}  // namespace platform
