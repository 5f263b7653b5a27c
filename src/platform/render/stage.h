#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "platform/math.h"
#include "platform/render/model.h"

namespace platform {

class Camera;
class CanvasRenderer;
class Device;
class Light;
class LineRenderer;
struct Material;
class MeshRenderer;
class ParticleSystem;
class Engine;

/// Everything of one game that there is to see. It holds data only, so rules use it alike with and without a window.
class Stage {
public:
    explicit Stage(Engine& engine) : engine_(engine) {}

    vec3 ambient{0.50f, 0.55f, 0.66f};  ///< light from all sides
    vec3 haze{0.74f, 0.84f, 0.88f};     ///< colour of what is far away, by daylight
    float lampsOn = 0;                  ///< how far the lamps of the land are lit: 0 by day, 1 at night

    Engine& engine() const { return engine_; }

    /// A model is built when it is first asked for, and then shared by all.
    std::shared_ptr<const Model> model(const std::string& key, const std::function<Model()>& build);
    /// The same for a material, so that things of one look change together and are known by its address.
    std::shared_ptr<Material> material(const std::string& key, const std::function<std::shared_ptr<Material>()>& make);

    /// The light that throws shadows; none at night.
    const Light* sun() const;
    /// The sphere is in view of any camera that counts as an eye.
    bool isSeen(const vec3& centre, float radius, int layer) const;

    // --- what is switched on; kept by the components themselves
    std::vector<MeshRenderer*> meshes;
    std::vector<Camera*> cameras;
    std::vector<Light*> lights;
    std::vector<LineRenderer*> lines;
    std::vector<ParticleSystem*> particles;
    std::vector<CanvasRenderer*> canvases;

private:
    Engine& engine_;
    std::map<std::string, std::shared_ptr<const Model>> models_;
    std::map<std::string, std::shared_ptr<Material>> materials_;
};

}  // namespace platform
