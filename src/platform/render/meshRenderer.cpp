/*
 * Ties a mesh and its material to the stage's list of meshes, and finds the sphere by which isSeen
 * judges. Materials are shared until material() is called, which makes the copy that may be
 * changed alone.
 */
#include "platform/render/meshRenderer.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "platform/engine.h"
#include "platform/render/modelBuilder.h"
#include "platform/render/stage.h"

namespace platform {

void MeshRenderer::setSharedMaterial(std::shared_ptr<Material> material) {
    material_ = material ? std::move(material) : std::make_shared<Material>();
    // Also after none was given, so the next material() call copies once more.
    own_ = false;
}

Material& MeshRenderer::material() {
    if (!own_) material_ = std::make_shared<Material>(*material_);
    own_ = true;
    return *material_;
}

vec4 MeshRenderer::sphere() const {
    const mat4& pose = object().matrix();
    if (!mesh) return vec4(vec3(pose[3]), 0);
    // Squared lengths of the axes: a scale of (1, 2, 1) gives 4, so the radius doubles.
    float scale = std::max({glm::dot(pose[0], pose[0]), glm::dot(pose[1], pose[1]), glm::dot(pose[2], pose[2])});
    return vec4(vec3(pose * vec4(mesh->bounds.centre(), 1)), mesh->radius * std::sqrt(scale));
}

bool MeshRenderer::isSeen() const {
    vec4 around = sphere();
    return isLive() && engine().stage.isSeen(vec3(around), around.w, object().layer());
}

void MeshRenderer::onEnable() {
    auto& all = engine().stage.meshes;
    place_ = all.size();
    all.push_back(this);
}

void MeshRenderer::onDisable() {
    auto& all = engine().stage.meshes;
    // The last renderer fills the gap and must learn its new place, or its own removal would hit
    // another one.
    all[place_] = all.back();
    all[place_]->place_ = place_;
    all.pop_back();
}

std::shared_ptr<Material> makeMaterial(std::shared_ptr<Texture> texture) {
    auto material = std::make_shared<Material>();
    material->texture = std::move(texture);
    return material;
}

MeshRenderer& addSprite(SceneObject& object, std::shared_ptr<Texture> texture, vec2 size) {
    auto board = object.engine().stage.model("sprite " + std::to_string(size.x) + " " + std::to_string(size.y), [&] {
        ModelBuilder builder;
        // Half a height down, so that the picture's middle lies at the object's origin.
        builder.panel({0, -size.y / 2, 0}, size);
        return builder.build();
    });
    MeshRenderer& renderer = object.add<MeshRenderer>();
    renderer.mesh = board->parts[0].mesh;
    renderer.castsShadow = false;
    Material& material = renderer.material();
    material.texture = std::move(texture);
    material.surface = Surface::transparent;
    material.lit = false;
    return renderer;
}

}  // namespace platform
