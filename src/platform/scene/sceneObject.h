#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <typeinfo>
#include <utility>
#include <vector>

#include "platform/math.h"
#include "platform/scene/component.h"

namespace platform {

/// A thing in a scene: a place, a tag, a layer, components, and children that move with it.
class SceneObject : public Referable {
public:
    std::string name;

    ~SceneObject();

    Scene& scene() const { return scene_; }
    Engine& engine() const;

    const std::string& tag() const { return tag_; }
    bool hasTag(std::string_view tag) const { return tag_ == tag; }
    void setTag(std::string tag);
    int layer() const { return layer_; }
    void setLayer(int layer);

    // --- place. "Local" is relative to the parent, all else to the world.
    vec3 position() const { return vec3(matrix()[3]); }
    quat rotation() const;
    vec3 angles() const { return anglesOf(rotation()); }  ///< (pitch, yaw, roll) in 0..360
    vec3 forward() const { return rotation() * vec3(0, 0, 1); }
    vec3 right() const { return rotation() * vec3(1, 0, 0); }
    vec3 up() const { return rotation() * vec3(0, 1, 0); }
    const mat4& matrix() const;
    vec3 toWorld(const vec3& point) const { return vec3(matrix() * vec4(point, 1)); }
    vec3 toLocal(const vec3& point) const;
    bool isMirrored() const;  ///< an odd number of axes is turned inside out

    void setPosition(const vec3& position) { setPose(position, rotation()); }
    void setRotation(const quat& rotation) { setPose(position(), rotation); }
    void setPose(const vec3& position, const quat& rotation, Mover mover = Mover::rules);

    const vec3& localPosition() const { return localPosition_; }
    const quat& localRotation() const { return localRotation_; }
    const vec3& localScale() const { return localScale_; }
    void setLocalPosition(const vec3& position) { setLocal(position, localRotation_, localScale_); }
    void setLocalRotation(const quat& rotation) { setLocal(localPosition_, rotation, localScale_); }
    void setLocalScale(const vec3& scale) { setLocal(localPosition_, localRotation_, scale); }
    void setLocal(const vec3& position, const quat& rotation, const vec3& scale = vec3(1));

    // --- hierarchy
    SceneObject* parent() const { return parent_; }
    SceneObject& root();
    const std::vector<SceneObject*>& children() const { return children_; }
    SceneObject* child(size_t index) const { return index < children_.size() ? children_[index] : nullptr; }
    int siblingIndex() const;
    void setSiblingIndex(int index);
    /// Hangs the object under another, or under none. It stays where it is in the world, or keeps its local place.
    void setParent(SceneObject* parent, bool keepWorldPose = true);

    // --- life
    /// Active means that the object and all its parents are switched on.
    bool isActive() const { return active_; }
    bool isSwitchedOn() const { return switchedOn_; }
    void setActive(bool on);
    /// Runs the disable and removal steps now; from then on every search and reference reads "none".
    void destroy();
    bool isDestroyed() const { return destroyed_; }
    void destroyAfter(float seconds);  ///< s of game time, also while switched off
    /// Keeps the object when the scene changes.
    void keepAcrossScenes();

    // --- components
    template <class T, class... Args>
    T& add(Args&&... args);
    template <class T>
    T* get() const;  ///< the first of this kind on the object itself
    template <class T>
    T* getInParents() const;  ///< on the object or its nearest ancestor
    template <class T>
    T* getInChildren(bool alsoInactive = false) const;  ///< on the object or below, depth first
    template <class T>
    std::vector<T*> allInChildren(bool alsoInactive = false) const;
    void remove(Component& component);
    const std::vector<std::unique_ptr<Component>>& components() const { return components_; }
    /// Calls an operation of the first component that offers it; false when none does.
    bool call(std::string_view operation, const Values& arguments = {});

    // --- searches below: depth first, in the children's order, the object itself first
    SceneObject* findTagged(std::string_view tag, bool alsoInactive = false);
    std::vector<SceneObject*> allTagged(std::string_view tag, bool alsoInactive = false);
    SceneObject* findNamed(std::string_view name, bool alsoInactive = true);
    /// Calls `visit(SceneObject&)` for the object and all below it, parents first. `visit` must not change the tree.
    template <class Visit>
    void each(Visit&& visit, bool alsoInactive = true) {
        if (!alsoInactive && !active_) return;
        visit(*this);
        for (SceneObject* child : children_) child->each(visit, alsoInactive);
    }

private:
    friend class Scene;
    friend class Component;

    SceneObject(Scene& scene, std::string name, unsigned long number);
    void attach(std::unique_ptr<Component> component);
    void watchMoves();
    void tellMoved(SceneObject& origin, Mover mover);
    void updateActive(std::vector<Ref<Component>>& changed);
    void unlink();

    Scene& scene_;
    SceneObject* parent_ = nullptr;
    std::vector<SceneObject*> children_;
    std::vector<std::unique_ptr<Component>> components_;
    std::string tag_;
    int layer_ = 0;
    unsigned long number_;  // in order of creation
    vec3 localPosition_{0}, localScale_{1};
    quat localRotation_ = noRotation;
    mutable mat4 matrix_{1};
    mutable bool matrixValid_ = true;
    bool watched_ = false;  // a component here or below wants to hear of moves
    bool switchedOn_ = true, active_ = true, dying_ = false, destroyed_ = false, kept_ = false;
};

template <class T, class... Args>
T& SceneObject::add(Args&&... args) {
    auto component = std::make_unique<T>(std::forward<Args>(args)...);
    T& added = *component;
    added.calls_ = Component::overriddenCalls<T>();
    attach(std::move(component));
    return added;
}

/// A component as a T, or none. This is asked thousands of times in a frame, and a `dynamic_cast` that fails takes
/// long, so the answer for each class of component is kept.
template <class T>
T* castTo(Component* component) {
    constexpr ptrdiff_t none = PTRDIFF_MIN;
    struct Answer {
        const std::type_info* kind;
        ptrdiff_t offset;  // from the component to its part of class T
    };
    static thread_local Answer answers[256];
    const std::type_info* kind = &typeid(*component);
    Answer& answer = answers[reinterpret_cast<uintptr_t>(kind) / alignof(std::type_info) / 2 % 256];
    if (answer.kind != kind) {
        T* found = dynamic_cast<T*>(component);
        answer = {kind, found ? reinterpret_cast<char*>(found) - reinterpret_cast<char*>(component) : none};
    }
    return answer.offset == none ? nullptr : reinterpret_cast<T*>(reinterpret_cast<char*>(component) + answer.offset);
}

template <class T>
T* SceneObject::get() const {
    if (destroyed_) return nullptr;
    for (const auto& component : components_)
        if (T* found = castTo<T>(component.get())) return found;
    return nullptr;
}

template <class T>
T* SceneObject::getInParents() const {
    for (const SceneObject* object = this; object; object = object->parent_)
        if (T* found = object->get<T>()) return found;
    return nullptr;
}

template <class T>
T* SceneObject::getInChildren(bool alsoInactive) const {
    if (!alsoInactive && !active_) return nullptr;
    if (T* found = get<T>()) return found;
    for (SceneObject* child : children_)
        if (T* found = child->getInChildren<T>(alsoInactive)) return found;
    return nullptr;
}

template <class T>
std::vector<T*> SceneObject::allInChildren(bool alsoInactive) const {
    std::vector<T*> found;
    const_cast<SceneObject*>(this)->each(
        [&](SceneObject& object) {
            for (const auto& component : object.components_)
                if (T* match = castTo<T>(component.get())) found.push_back(match);
        },
        alsoInactive);
    return found;
}

template <class T>
T* Component::get() const {
    return object_->get<T>();
}

}  // namespace platform

#include "platform/scene/scene.h"  // Component::find
