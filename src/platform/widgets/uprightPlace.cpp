#include "platform/widgets/uprightPlace.h"

#include "platform/engine.h"

namespace platform {

void UprightPlace::arrange() {
    const vec2 screen = engine().interface.screenSize();
    if ((screen.y > screen.x) == isUpright_) return;
    isUpright_ = !isUpright_;
    placeAt(rect(), isUpright_ ? upright_ : lying_);
    object().setLocalScale(vec3(isUpright_ ? scale_ : 1));
}

}  // namespace platform
