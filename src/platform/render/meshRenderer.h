#pragma once

#include "platform/render/material.h"
#include "platform/render/model.h"
#include "platform/scene/component.h"

namespace platform {

/// Shows a mesh where its object stands.
class MeshRenderer : public Component {
public:
    std::shared_ptr<const Mesh> mesh;
    bool castsShadow = true;
    bool facesCamera = false;  ///< turns its +z towards every camera (sprites)

    /// Shared with whoever else has it; never none.
    const std::shared_ptr<Material>& sharedMaterial() const { return material_; }
    void setSharedMaterial(std::shared_ptr<Material> material);
    const Material& look() const { return *material_; }
    /// This renderer's own material: a copy from the first call on.
    Material& material();

    /// In view of any camera that counts as an eye, whether or not something stands before it. Works without graphics.
    bool isSeen() const;
    /// The sphere around it, in the world.
    vec4 sphere() const;

    void onEnable() override;
    void onDisable() override;

private:
    std::shared_ptr<Material> material_ = std::make_shared<Material>();
    bool own_ = true;
    size_t place_ = 0;  // in the stage's list
};

/// The body of a person or an animal, which takes skins.
class SkinnedRenderer : public MeshRenderer {};

/// Builds a model below `root`: the first part's mesh on the object itself, the other parts as children with name, tag
/// and pivot. `Renderer` may be SkinnedRenderer.
template <class Renderer = MeshRenderer>
void showModel(SceneObject& root, const Model& model, const std::shared_ptr<Material>& material) {
    std::vector<SceneObject*> objects;
    for (const ModelPart& part : model.parts) {
        SceneObject* object = &root;
        if (part.parent >= 0) {
            object = &root.scene().make(part.name, objects[part.parent]);
            object->setTag(part.tag);
            object->setLayer(root.layer());
            object->setLocal(part.position, part.rotation);
        }
        objects.push_back(object);
        if (!part.mesh) continue;
        Renderer& renderer = object->template add<Renderer>();
        renderer.mesh = part.mesh;
        renderer.setSharedMaterial(material);
    }
}
std::shared_ptr<Material> makeMaterial(std::shared_ptr<Texture> texture);

/// A flat picture in the world, `size` units large, upright and facing its object's +z.
MeshRenderer& addSprite(SceneObject& object, std::shared_ptr<Texture> texture, vec2 size);

}  // namespace platform
