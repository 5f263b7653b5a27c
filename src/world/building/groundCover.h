#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "core/game.h"
#include "platform/render/model.h"

namespace game {

/// What lies and grows on open land. It follows from the place alone, so that neighbouring cells make up one field, wood
/// or square, which is the same at every visit.
class groundCover : public Component {
public:
    struct Place {
        int theme = 0;  ///< level theme
        int i = 0, j = 0;
        bool isOpen = true;  ///< nothing else stands here, so that trees may
    };
    struct Look {
        std::shared_ptr<const platform::Mesh> mesh;
        std::vector<vec2> trunks;  ///< x and z of what stops a car
    };
    std::function<const Look&(const Place&)> look;  ///< scene value

    void lay(const Place& place);

private:
    std::vector<Ref<SceneObject>> trunks_;  // made when they are first needed
};

}  // namespace game
