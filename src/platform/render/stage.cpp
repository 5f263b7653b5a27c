/*
 * Keeps one shared model and one shared material per key, and answers questions about the lights
 * and cameras that are switched on.
 */
#include "platform/render/stage.h"

#include <algorithm>

#include "platform/render/camera.h"
#include "platform/render/light.h"

namespace platform {

std::shared_ptr<const Model> Stage::model(const std::string& key, const std::function<Model()>& build) {
    auto [known, isNew] = models_.try_emplace(key);
    // The entry stands before build runs; a map keeps its entries in place, so build may itself
    // ask the stage for other keys.
    if (isNew) known->second = std::make_shared<const Model>(build());
    return known->second;
}

std::shared_ptr<Material> Stage::material(const std::string& key,
                                          const std::function<std::shared_ptr<Material>()>& make) {
    auto [known, isNew] = materials_.try_emplace(key);
    if (isNew) known->second = make();
    return known->second;
}

const Light* Stage::sun() const {
    auto shines = [](const Light* light) { return light->kind == Light::Kind::sun && light->intensity > 0; };
    // Searched from the back, so of several shining suns the one latest in the list counts.
    auto last = std::find_if(lights.rbegin(), lights.rend(), shines);
    return last == lights.rend() ? nullptr : *last;
}

bool Stage::isSeen(const vec3& centre, float radius, int layer) const {
    return std::any_of(cameras.begin(), cameras.end(), [&](const Camera* camera) {
        // Layers are bits: layer 3 is seen if the bit of value 8 is set.
        return camera->countsAsEye && (camera->layers >> layer & 1) && camera->frustum().touches(centre, radius);
    });
}

}  // namespace platform
