/*
 * Fades what an object and its children paint between begin() and end().
 */
#include "platform/widgets/canvasGroup.h"

#include "platform/widgets/painter.h"

namespace platform {

void CanvasGroup::begin(Painter& painter) {
    painter.fade(alpha);
}
void CanvasGroup::end(Painter& painter) {
    painter.endFade();
}

}  // namespace platform
