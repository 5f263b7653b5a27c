/*
 * Keeps a tree of objects whose world matrices are worked out on demand and dropped when something
 * above them moves. Changes of place all end in `tellMoved`, which also informs components that
 * listen. Changes of activity are first gathered over the whole subtree by `updateActive` and only
 * then handed to the scene, which runs the components' steps. Destruction goes in stages: disable,
 * removal steps, then cutting references, while the memory stays with the scene for a later
 * burial.
 */
#include "platform/scene/sceneObject.h"

#include <algorithm>
#include <glm/gtc/quaternion.hpp>
#include <glm/matrix.hpp>

#include "platform/scene/scene.h"

namespace platform {

namespace {
/// Destroys an object after a while.
class Fuse : public Component {
public:
    void burn() { object().destroy(); }
};
}  // namespace

SceneObject::SceneObject(Scene& scene, std::string name, unsigned long number)
    : name(std::move(name)), scene_(scene), number_(number) {}

SceneObject::~SceneObject() = default;

Engine& SceneObject::engine() const {
    return scene_.engine();
}

void SceneObject::setTag(std::string tag) {
    if (tag == tag_) return;
    // The scene's map is keyed by tag, so the object must leave it under the old tag before it
    // enters under the new one.
    scene_.unindex(*this);
    tag_ = std::move(tag);
    scene_.index(*this);
}

void SceneObject::setLayer(int layer) {
    if (layer_ == layer) return;
    layer_ = layer;
    for (const auto& component : components_) component->onLayerChange();
}

// --- place

const mat4& SceneObject::matrix() const {
    // Asking for a child's matrix makes its ancestors' matrices valid as well; `tellMoved` relies
    // on this.
    if (!matrixValid_) {
        mat4 local = glm::mat4_cast(localRotation_);
        // Scaling the columns of the rotation applies scale first, then rotation; the place goes
        // into the last column.
        for (int axis = 0; axis < 3; ++axis) local[axis] *= localScale_[axis];
        local[3] = vec4(localPosition_, 1);
        matrix_ = parent_ ? parent_->matrix() * local : local;
        matrixValid_ = true;
    }
    return matrix_;
}

bool SceneObject::isMirrored() const {
    return glm::determinant(glm::mat3(matrix())) < 0;
}

quat SceneObject::rotation() const {
    if (!parent_) return localRotation_;
    glm::mat3 axes(matrix());
    if (glm::determinant(axes) < 0) axes[0] = -axes[0];
    // Normalizing takes the scale of the object and its ancestors out of the axes.
    vec3 forward = normalized(axes[2]), up = normalized(axes[1]);
    return lookRotation(forward, up);
}

vec3 SceneObject::toLocal(const vec3& point) const {
    return vec3(glm::inverse(matrix()) * vec4(point, 1));
}

void SceneObject::setPose(const vec3& position, const quat& rotation, Mover mover) {
    if (parent_) {
        localPosition_ = parent_->toLocal(position);
        localRotation_ = glm::inverse(parent_->rotation()) * rotation;
        // `rotation()` keeps forward and up as they are, which leaves the flip on the x axis.
        // Under an unrotated parent of scale (-1, 1, 1), a local yaw of -30 degrees appears as +30
        // in the world, so y and z change sign and x stays.
        if (parent_->isMirrored()) {  // a turn seen in the mirror goes the other way round
            localRotation_.y = -localRotation_.y;
            localRotation_.z = -localRotation_.z;
        }
    } else {
        localPosition_ = position;
        localRotation_ = rotation;
    }
    tellMoved(*this, mover);
}

void SceneObject::setLocal(const vec3& position, const quat& rotation, const vec3& scale) {
    localPosition_ = position;
    localRotation_ = rotation;
    localScale_ = scale;
    tellMoved(*this, Mover::rules);
}

void SceneObject::tellMoved(SceneObject& origin, Mover mover) {
    // Watched objects go on even when invalid, because listeners must hear of each move, not just
    // the first since the matrix was last read.
    if (!matrixValid_ && !watched_) return;  // then nothing below is valid either
    // Cleared before the listeners run, so that one which asks for its place gets the new one.
    matrixValid_ = false;
    if (watched_)
        for (const auto& component : components_)
            if (component->calls_ & Component::moveCall) component->onMoved(origin, mover);
    for (SceneObject* child : children_) child->tellMoved(origin, mover);
}

void SceneObject::watchMoves() {
    // Stops at the first watched ancestor, since everything above a watched object is watched too.
    // `setParent` keeps this rule for new parents.
    for (SceneObject* object = this; object && !object->watched_; object = object->parent_) object->watched_ = true;
}

// --- hierarchy

SceneObject& SceneObject::root() {
    SceneObject* top = this;
    while (top->parent_) top = top->parent_;
    return *top;
}

int SceneObject::siblingIndex() const {
    if (!parent_) return 0;
    const auto& all = parent_->children_;
    return static_cast<int>(std::find(all.begin(), all.end(), this) - all.begin());
}

void SceneObject::setSiblingIndex(int index) {
    if (!parent_) return;
    auto& all = parent_->children_;
    all.erase(std::find(all.begin(), all.end(), this));
    // The range is clamped after the removal: of three children two remain, so index 5 becomes 2
    // and the object goes last.
    all.insert(all.begin() + std::clamp(index, 0, static_cast<int>(all.size())), this);
}

void SceneObject::unlink() {
    if (parent_) std::erase(parent_->children_, this);
    parent_ = nullptr;
}

void SceneObject::setParent(SceneObject* parent, bool keepWorldPose) {
    if (parent == parent_ || destroyed_) return;
    for (SceneObject* above = parent; above; above = above->parent_)
        if (above == this) return;  // an object cannot hang under itself
    // The world pose must be read while the old parent still counts. Scale isn't part of it: the
    // local scale stays, so the size in the world may change.
    vec3 position = this->position();
    quat rotation = this->rotation();
    unlink();
    parent_ = parent;
    if (parent_) {
        parent_->children_.push_back(this);
        if (watched_) parent_->watchMoves();
    }
    if (keepWorldPose)
        setPose(position, rotation);
    else
        tellMoved(*this, Mover::rules);

    if (watched_)
        each([](SceneObject& object) {
            for (const auto& component : object.components_)
                if (component->calls_ & Component::moveCall) component->onNewParent();
        });

    // The new parent may be inactive where the old one was not, or the reverse. Steps run last,
    // when the tree and the pose are settled.
    std::vector<Ref<Component>> changed;
    updateActive(changed);
    scene_.wake(changed);
}

// --- life

void SceneObject::setActive(bool on) {
    if (switchedOn_ == on || destroyed_) return;
    switchedOn_ = on;
    std::vector<Ref<Component>> changed;
    updateActive(changed);
    scene_.wake(changed);
}

void SceneObject::updateActive(std::vector<Ref<Component>>& changed) {
    bool active = switchedOn_ && (!parent_ || parent_->active_);
    // Children depend on nothing above but this flag, so an unchanged one ends the descent. A
    // child that is itself switched off stays inactive when its parent comes on, and its subtree
    // is left alone.
    if (active_ == active) return;
    active_ = active;
    for (const auto& component : components_) changed.emplace_back(component.get());
    for (SceneObject* child : children_) child->updateActive(changed);
}

void SceneObject::destroy() {
    // `dying_` stops a second call from within the steps below; `destroyed_` is set only after
    // them, so removal steps can still `get` other components.
    if (dying_) return;
    std::vector<Ref<SceneObject>> all;
    each([&](SceneObject& object) {
        object.dying_ = true;
        all.emplace_back(object);
    });
    setActive(false);
    // What is destroyed while its parent is being switched off hasn't heard of that yet.
    for (const auto& object : all)
        for (size_t i = 0; i < object->components_.size(); ++i) scene_.setLive(*object->components_[i], false);
    // Counted by index, since a removal step may add components and so move the vector's contents.
    for (const auto& object : all)
        for (size_t i = 0; i < object->components_.size(); ++i)
            if (object->components_[i]->created_) object->components_[i]->onRemove();

    // Only the top is cut from its parent; the objects below keep their links to each other.
    unlink();
    for (const auto& reference : all) {
        // The plain pointer is taken out first, because `forget` makes references to the object
        // read none, this one included.
        SceneObject* object = reference;
        scene_.unindex(*object);
        object->destroyed_ = true;
        for (const auto& component : object->components_) {
            scene_.endRoutinesOf(*component);
            component->forget();
        }
        object->forget();
        scene_.oldestDead_ = std::min(scene_.oldestDead_, object->number_);
    }
}

void SceneObject::destroyAfter(float seconds) {
    add<Fuse>().delay(&Fuse::burn, seconds);
}

void SceneObject::keepAcrossScenes() {
    root().kept_ = true;
}

// --- components

void SceneObject::attach(std::unique_ptr<Component> component) {
    component->object_ = this;
    if (component->calls_ & Component::moveCall) watchMoves();
    // Taken before the move, which leaves the pointer empty.
    Ref<Component> added(component.get());
    components_.push_back(std::move(component));
    // During a birth the component waits for the outermost one to end. On an inactive object it
    // isn't woken here; `updateActive` collects it when the object becomes active.
    if (scene_.births_ > 0)
        scene_.newborn_.push_back(added);
    else if (active_)
        scene_.wake({added});
}

bool SceneObject::call(std::string_view operation, const Values& arguments) {
    for (size_t i = 0; i < components_.size(); ++i)
        if (components_[i]->call(operation, arguments)) return true;
    return false;
}

void SceneObject::remove(Component& component) {
    auto place =
        std::find_if(components_.begin(), components_.end(), [&](const auto& own) { return own.get() == &component; });
    if (place == components_.end()) return;
    component.switchOn(false);
    if (component.created_) component.onRemove();
    scene_.endRoutinesOf(component);
    component.forget();
    // Searched again, since the steps above may have added or removed components and made the
    // first iterator invalid.
    place =
        std::find_if(components_.begin(), components_.end(), [&](const auto& own) { return own.get() == &component; });
    // The scene takes ownership instead of freeing it here, so a component may remove itself from
    // within its own call.
    scene_.deadComponents_.push_back(std::move(*place));
    components_.erase(place);
}

// --- searches below

SceneObject* SceneObject::findTagged(std::string_view tag, bool alsoInactive) {
    // An inactive object hides everything below it from this search.
    if (!alsoInactive && !active_) return nullptr;
    if (tag_ == tag) return this;
    for (SceneObject* child : children_)
        if (SceneObject* found = child->findTagged(tag, alsoInactive)) return found;
    return nullptr;
}

std::vector<SceneObject*> SceneObject::allTagged(std::string_view tag, bool alsoInactive) {
    std::vector<SceneObject*> found;
    each(
        [&](SceneObject& object) {
            if (object.tag_ == tag) found.push_back(&object);
        },
        alsoInactive);
    return found;
}

SceneObject* SceneObject::findNamed(std::string_view wanted, bool alsoInactive) {
    if (!alsoInactive && !active_) return nullptr;
    if (name == wanted) return this;
    for (SceneObject* child : children_)
        if (SceneObject* found = child->findNamed(wanted, alsoInactive)) return found;
    return nullptr;
}

}  // namespace platform
