#pragma once

#include <memory>

#include "platform/widgets/widget.h"

namespace platform {

class CanvasRenderer;

/// The root of a piece of the interface. The widgets below it are laid out in units that fit the screen.
class Canvas : public Widget {
public:
    Canvas();
    ~Canvas() override;

    enum class Place {
        overlay,  ///< in front of all cameras
        cameras,  ///< drawn after the cameras of the same or a lower order, before those of a higher one
        world,    ///< stands in the world at the object's own pose, 1 unit long to 1 unit
    };
    Place place = Place::overlay;
    int order = 0;                  ///< among the cameras, or among the overlays: higher ones in front
    vec2 reference{800, 450};       ///< units that always fit on the screen; 0: this side does not matter
    Rect viewport{{0, 0}, {1, 1}};  ///< the part of the screen that it covers, as fractions

    vec2 size() const;    ///< units; of one in the world, the size that was set
    float scale() const;  ///< pixels to a unit
    /// Pixels of a point that is given in the world, as `position()` of a widget is; and the reverse.
    vec2 toScreen(vec3 point) const;
    vec3 fromScreen(vec2 screenPoint) const;

    /// Lays out everything on it now, instead of at the next frame.
    void layOut();
    /// Draws everything on it; once a frame, after all rules.
    void draw();

    void arrange() override;
    void onCreate() override { arrange(); }
    void onEnable() override;
    void onDisable() override;

private:
    std::unique_ptr<CanvasRenderer> renderer_;
};

}  // namespace platform
