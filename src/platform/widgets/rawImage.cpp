/*
 * Paints a texture, or a plain area, over the widget's rectangle, with an optional larger
 * rectangle drawn first as its outline.
 */
#include "platform/widgets/rawImage.h"

#include "platform/widgets/painter.h"
#include "platform/widgets/rectTransform.h"

namespace platform {

void RawImage::paint(Painter& painter) {
    Rect place = rect().local();
    if (outline > 0) painter.rectangle({place.min - outline, place.max + outline}, outlineColour);
    // Flips y, as the painter counts from the top: the lowest quarter, 0 to 0.25, becomes 0.75 to
    // 1.
    vec2 top(part.min.x, 1 - part.max.y), bottom(part.max.x, 1 - part.min.y);
    painter.rectangle(place, colour * stateTint, texture, {top, bottom});
}

}  // namespace platform
