/*
 * Stores the state first, then shows the mark and tells listeners.
 */
#include "platform/widgets/toggle.h"

namespace platform {

void Toggle::set(bool on) {
    if (on == set_) return;
    set_ = on;
    if (mark) mark->setActive(on);
    changed.send(*this, on);
}

}  // namespace platform
