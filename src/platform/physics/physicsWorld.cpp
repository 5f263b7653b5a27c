#include "platform/physics/physicsWorld.h"

#include <BulletCollision/CollisionDispatch/btEmptyCollisionAlgorithm.h>
#include <BulletCollision/CollisionDispatch/btManifoldResult.h>

#include <algorithm>
#include <cmath>

#include "platform/clock.h"

namespace platform {

namespace {

using Kind = Touchable::Kind;

Touchable& touchableOf(const btCollisionObject& object) {
    return *static_cast<Touchable*>(object.getUserPointer());
}
Touchable& touchableOf(const btBroadphaseProxy& proxy) {
    return touchableOf(*static_cast<btCollisionObject*>(proxy.m_clientObject));
}
Collider* colliderOf(const btCollisionShape& shape) {
    return static_cast<Collider*>(shape.getUserPointer());
}

/// The collider that a contact or a ray met: a part of a compound is named by its index.
Collider* colliderOf(const btCollisionObject& object, int part) {
    const btCollisionShape* shape = object.getCollisionShape();
    if (!shape->isCompound()) return colliderOf(*shape);
    auto* compound = static_cast<const btCompoundShape*>(shape);
    if (part < 0 || part >= compound->getNumChildShapes()) part = 0;
    return compound->getNumChildShapes() ? colliderOf(*compound->getChildShape(part)) : nullptr;
}

/// Decides which objects may meet at all, before any shape is looked at.
class PairFilter : public btOverlapFilterCallback {
public:
    bool needBroadphaseCollision(btBroadphaseProxy* proxyA, btBroadphaseProxy* proxyB) const override {
        const Touchable &a = touchableOf(*proxyA), &b = touchableOf(*proxyB);
        if (!a.moves && !b.moves) return false;
        if (!a.detects || !b.detects || (a.owner && a.owner == b.owner)) return false;
        if (!(proxyA->m_collisionFilterGroup & proxyB->m_collisionFilterMask)) return false;
        if (a.kind == Kind::ground || b.kind == Kind::ground) return false;
        bool triggers = a.kind == Kind::trigger || b.kind == Kind::trigger;
        if (triggers) return a.kind != Kind::land && b.kind != Kind::land;
        if (isPushed(a) || isPushed(b)) return true;
        // Characters find their own way around all else, but a body on rails still pushes them.
        return (a.kind == Kind::character && b.kind == Kind::body) ||
               (b.kind == Kind::character && a.kind == Kind::body);
    }

private:
    static bool isPushed(const Touchable& object) { return object.kind == Kind::body && !object.body->isKinematic(); }
};

/// Looks at layers and ignored pairs once more for the single parts of bodies, and leaves triggers to our own pass.
class Dispatcher : public btCollisionDispatcher {
public:
    Dispatcher(btCollisionConfiguration* configuration, const PhysicsWorld& world)
        : btCollisionDispatcher(configuration), world_(world) {}

    bool needsCollision(const btCollisionObject* a, const btCollisionObject* b) override {
        return touchableOf(*a).kind != Kind::trigger && touchableOf(*b).kind != Kind::trigger &&
               btCollisionDispatcher::needsCollision(a, b);
    }

    btCollisionAlgorithm* findAlgorithm(const btCollisionObjectWrapper* a, const btCollisionObjectWrapper* b,
                                        btPersistentManifold* manifold, ebtDispatcherQueryType query) override {
        Collider *first = colliderOf(*a->getCollisionShape()), *second = colliderOf(*b->getCollisionShape());
        if (!first || !second || world_.meet(*first, *second)) {
            btCollisionAlgorithm* onLand = landAlgorithm(*this, *a, *b);
            return onLand ? onLand : btCollisionDispatcher::findAlgorithm(a, b, manifold, query);
        }
        btCollisionAlgorithmConstructionInfo info(this, 1);
        info.m_manifold = manifold;
        return nothing_.CreateCollisionAlgorithm(info, a, b);
    }

private:
    const PhysicsWorld& world_;
    btEmptyAlgorithm::CreateFunc nothing_;
};

btScalar combinedFriction(const btCollisionObject* a, const btCollisionObject* b) {
    return std::sqrt(a->getFriction() * b->getFriction());
}
btScalar combinedBounce(const btCollisionObject* a, const btCollisionObject* b) {
    return std::max(a->getRestitution(), b->getRestitution());
}

void applyMaterial(btCollisionObject& object, const PhysicMaterial* material) {
    static const PhysicMaterial plain;
    if (!material) material = &plain;
    object.setFriction(material->friction);
    object.setRestitution(material->bounce);
}

/// The scale of an object along its own axes; negative where it is turned inside out.
vec3 signedScale(const SceneObject& object) {
    const mat4& axes = object.matrix();
    quat rotation = object.rotation();
    vec3 scale;
    for (int axis = 0; axis < 3; ++axis) {
        vec3 unit(0);
        unit[axis] = 1;
        scale[axis] = glm::dot(rotation * unit, vec3(axes[axis]));
    }
    return scale;
}

const SceneObject* ownerOf(const SceneObject& object) {
    const SceneObject* owner = nullptr;
    for (const SceneObject* above = &object; above; above = above->parent())
        for (const auto& component : above->components())
            if (dynamic_cast<RigidBody*>(component.get()) || dynamic_cast<CharacterController*>(component.get()))
                owner = above;
    return owner;
}

btTransform movedBy(const btTransform& pose, const btVector3& offset) {
    return btTransform(pose.getRotation(), pose * offset);
}

}  // namespace

btTransform poseOf(const SceneObject& object) {
    return btTransform(toBullet(object.rotation()).normalized(), toBullet(object.position()));
}

PhysicsWorld::PhysicsWorld(Physics& physics)
    : physics_(physics),
      configuration_(std::make_unique<btDefaultCollisionConfiguration>()),
      dispatcher_(std::make_unique<Dispatcher>(configuration_.get(), *this)),
      broadphase_(std::make_unique<btDbvtBroadphase>()),
      filter_(std::make_unique<PairFilter>()),
      solver_(std::make_unique<btSequentialImpulseConstraintSolver>()),
      bullet_(std::make_unique<btDiscreteDynamicsWorld>(dispatcher_.get(), broadphase_.get(), solver_.get(),
                                                        configuration_.get())) {
    gCalculateCombinedFrictionCallback = combinedFriction;
    gCalculateCombinedRestitutionCallback = combinedBounce;
    broadphase_->getOverlappingPairCache()->setOverlapFilterCallback(filter_.get());
    bullet_->setForceUpdateAllAabbs(false);  // what stands still costs nothing
}

PhysicsWorld::~PhysicsWorld() = default;

// --- what the scene tells

void PhysicsWorld::queue(Collider& collider) {
    if (std::exchange(collider.state_->queued, true)) return;
    changedColliders_.emplace_back(collider);
}

void PhysicsWorld::queue(RigidBody& body) {
    if (std::exchange(body.state_->queued, true)) return;
    changedBodies_.emplace_back(body);
}

void PhysicsWorld::add(Collider& collider) {
    collider.state_ = std::make_unique<Collider::State>();
    collider.state_->placedIn = steps_;
    collider.state_->number = ++numbers_;
    replace(collider);
}

void PhysicsWorld::remove(Collider& collider) {
    if (!collider.state_) return;
    takeOut(collider);
    if (collider.state_->shape) retired_.push_back(std::move(collider.state_->shape));
    collider.state_.reset();
}

void PhysicsWorld::replace(Collider& collider) {
    if (!collider.state_) return;
    collider.state_->mustPlace = true;
    queue(collider);
}

void PhysicsWorld::moved(Collider& collider, const SceneObject& origin, Mover mover) {
    if (!collider.state_ || showing_) return;
    Collider::State& state = *collider.state_;
    if (state.object || state.mustPlace) return queue(collider);
    if (!state.body || mover == Mover::physics) return;
    // A part moves in its body only when the change came from between the two.
    for (const SceneObject* above = &collider.object(); above != &state.body->object(); above = above->parent())
        if (above == &origin) {
            state.body->state_->partsMoved = true;
            return queue(*state.body);
        }
}

void PhysicsWorld::add(RigidBody& body) {
    body.state_ = std::make_unique<RigidBody::State>();
    RigidBody::State& state = *body.state_;
    state.shape = std::make_unique<btCompoundShape>();
    btRigidBody::btRigidBodyConstructionInfo info(1, nullptr, state.shape.get(), btVector3(1, 1, 1));
    state.body = std::make_unique<btRigidBody>(info);
    state.body->setFlags(state.body->getFlags() | BT_DISABLE_WORLD_GRAVITY);
    state.touchable.kind = Kind::body;
    state.touchable.body = &body;
    state.touchable.moves = true;
    state.body->setUserPointer(&state.touchable);
    state.wasMoved = true;
    state.shownPosition = vec3(NAN);
    insert(body);
    rebuild(body);
    for (Collider* collider : body.object().allInChildren<Collider>(true)) replace(*collider);
}

void PhysicsWorld::remove(RigidBody& body) {
    if (!body.state_) return;
    for (Joint* joint : joints_)
        if (&joint->object() == &body.object() || joint->holder_ == &body) {
            if (joint->state_->constraint) bullet_->removeConstraint(joint->state_->constraint.get());
            joint->state_->constraint.reset();
            joint->state_->stale = true;
        }
    if (body.state_->stands) bullet_->removeRigidBody(body.state_->body.get());
    std::erase(bodies_, &body);
    std::unique_ptr<RigidBody::State> state = std::move(body.state_);
    for (Collider* part : state->parts) {
        part->state_->body = nullptr;
        replace(*part);
    }
    for (Collider* trigger : triggers_)
        if (trigger->state_->body == &body) replace(*trigger);
}

/// Keeps parents before children, since a parent's pose carries its children along.
void PhysicsWorld::insert(RigidBody& body) {
    auto isBelow = [&](const RigidBody* other) {
        for (const SceneObject* above = other->object().parent(); above; above = above->parent())
            if (above == &body.object()) return true;
        return false;
    };
    bodies_.insert(std::find_if(bodies_.begin(), bodies_.end(), isBelow), &body);
}

void PhysicsWorld::rehung(RigidBody& body) {
    if (!body.state_) return;
    std::erase(bodies_, &body);
    insert(body);
    rebuild(body);
}

void PhysicsWorld::rebuild(RigidBody& body) {
    if (!body.state_) return;
    body.state_->mustBuild = true;
    queue(body);
}

void PhysicsWorld::moved(RigidBody& body, Mover mover) {
    if (!body.state_ || showing_) return;
    if (mover == Mover::physics && body.state_->isDynamic()) return;  // its own pose is written after its parent's
    body.state_->wasMoved = true;
    queue(body);
}

void PhysicsWorld::add(Joint& joint) {
    joint.state_ = std::make_unique<Joint::State>();
    joints_.push_back(&joint);
}

void PhysicsWorld::remove(Joint& joint) {
    if (joint.state_ && joint.state_->constraint) bullet_->removeConstraint(joint.state_->constraint.get());
    joint.state_.reset();
    std::erase(joints_, &joint);
}

// --- keeping Bullet in line

void PhysicsWorld::settle() {
    if (changedColliders_.empty() && changedBodies_.empty()) return retired_.clear();
    for (size_t i = 0; i < changedColliders_.size(); ++i) {
        Collider* collider = changedColliders_[i];
        if (!collider || !collider->state_) continue;
        Collider::State& state = *collider->state_;
        state.queued = false;
        if (state.mustPlace || state.scale != signedScale(collider->object())) {
            place(*collider);
        } else if (state.object) {
            if (!state.touchable.moves && steps_ > state.placedIn) {
                state.touchable.moves = true;
                refreshPairs(*state.object);
            }
            if (state.touchable.kind == Kind::piece) wakeAround(*state.object);
            state.object->setWorldTransform(movedBy(poseOf(collider->object()), state.shape->centre));
            state.touchable.movedIn = steps_;
            bullet_->updateSingleAabb(state.object.get());
        }
    }
    changedColliders_.clear();
    for (size_t i = 0; i < changedBodies_.size(); ++i) {
        RigidBody* body = changedBodies_[i];
        if (!body || !body->state_) continue;
        RigidBody::State& state = *body->state_;
        state.queued = false;
        if (std::exchange(state.wasMoved, false)) takePose(*body);
        if (std::exchange(state.mustBuild, false))
            build(*body);
        else if (state.partsMoved)
            placeParts(*body);
        state.partsMoved = false;
    }
    changedBodies_.clear();
    retired_.clear();
}

/// Brings a collider into the world anew, as what it is now.
void PhysicsWorld::place(Collider& collider) {
    takeOut(collider);
    Collider::State& state = *collider.state_;
    state.mustPlace = false;
    if (state.shape) retired_.push_back(std::move(state.shape));
    state.scale = signedScale(collider.object());
    state.shape = collider.makeShape(state.scale);
    state.shape->shape->setUserPointer(&collider);

    auto* character = dynamic_cast<CharacterController*>(&collider);
    bool isLand = dynamic_cast<Land*>(&collider);
    Touchable& touchable = state.touchable;
    touchable.collider = &collider;
    touchable.owner = ownerOf(collider.object());
    touchable.kind = character                                  ? Kind::character
                     : isLand                                   ? Kind::land
                     : collider.role_ == Collider::Role::solid  ? Kind::piece
                     : collider.role_ == Collider::Role::ground ? Kind::ground
                                                                : Kind::trigger;
    state.body = nullptr;
    if (!character && !isLand)
        for (SceneObject* above = &collider.object(); above && !state.body; above = above->parent())
            if (auto* body = above->get<RigidBody>(); body && body->state_) state.body = body;
    if (state.body && touchable.kind != Kind::trigger) {
        state.body->state_->parts.push_back(&collider);
        return rebuild(*state.body);
    }

    btTransform pose = movedBy(poseOf(collider.object()), state.shape->centre);
    if (character) {
        btVector3 none(0, 0, 0);
        btRigidBody::btRigidBodyConstructionInfo info(character->mass, nullptr, state.shape->shape.get(), none);
        auto body = std::make_unique<btRigidBody>(info);
        body->setFlags(BT_DISABLE_WORLD_GRAVITY);
        body->setAngularFactor(0);
        state.object = std::move(body);
        characters_.push_back(character);
        touchable.detects = character->detects_;
    } else {
        state.object = std::make_unique<btCollisionObject>();
        state.object->setCollisionShape(state.shape->shape.get());
        int flags = btCollisionObject::CF_STATIC_OBJECT;
        if (touchable.kind == Kind::trigger) flags |= btCollisionObject::CF_NO_CONTACT_RESPONSE;
        state.object->setCollisionFlags(flags);
        state.object->forceActivationState(ISLAND_SLEEPING);  // else it would keep sleepers on it at work
        touchable.detects = !state.body || state.body->detects_;
    }
    if (character || state.body) touchable.moves = true;
    touchable.movedIn = steps_;
    state.object->setUserPointer(&touchable);
    state.object->setWorldTransform(pose);
    applyMaterial(*state.object, collider.material_);
    enter(*state.object, layerBit(collider.object().layer()));
    if (touchable.kind == Kind::trigger) triggers_.push_back(&collider);
}

void PhysicsWorld::takeOut(Collider& collider) {
    Collider::State& state = *collider.state_;
    if (state.object) {
        if (state.touchable.kind == Kind::piece) wakeAround(*state.object);
        leave(*state.object);
        state.object.reset();
        if (state.touchable.kind == Kind::trigger) std::erase(triggers_, &collider);
        if (state.touchable.kind == Kind::character)
            std::erase_if(characters_, [&](auto* character) { return character == &collider; });
    } else if (state.body) {
        std::erase(state.body->state_->parts, &collider);
        rebuild(*state.body);
    }
    state.body = nullptr;
}

/// Puts the parts of a body together, finds its centre of mass and how hard it is to turn.
void PhysicsWorld::build(RigidBody& body) {
    RigidBody::State& state = *body.state_;
    btRigidBody& bullet = *state.body;
    if (state.stands) bullet_->removeRigidBody(&bullet);
    while (state.shape->getNumChildShapes()) state.shape->removeChildShapeByIndex(state.shape->getNumChildShapes() - 1);

    struct Part {
        btTransform place;
        btVector3 low, high;
        btScalar volume;
    };
    std::vector<Part> parts;
    btTransform toBody = poseOf(body.object()).inverse();
    btScalar volume = 0;
    btVector3 centre(0, 0, 0), low(1e9, 1e9, 1e9), high = -low;
    LayerMask layers = 0;
    for (Collider* collider : state.parts) {
        CollisionShape& shape = *collider->state_->shape;
        Part part{movedBy(toBody * poseOf(collider->object()), shape.centre), {}, {}, 0};
        shape.shape->getAabb(part.place, part.low, part.high);
        btVector3 size = part.high - part.low;
        part.volume = size.x() * size.y() * size.z();
        volume += part.volume;
        centre += part.volume * (part.low + part.high) / 2;
        low.setMin(part.low);
        high.setMax(part.high);
        layers |= layerBit(collider->object().layer());
        parts.push_back(part);
    }
    if (parts.empty()) layers = layerBit(body.object().layer());
    state.centre = body.ownCentre_ ? toBullet(body.centreOfMass_) : volume > 0 ? centre / volume : btVector3(0, 0, 0);

    btVector3 inertia(0, 0, 0);
    for (size_t i = 0; i < parts.size(); ++i) {
        Part& part = parts[i];
        btScalar mass = body.mass_ * part.volume / volume;
        btVector3 size = part.high - part.low, arm = (part.low + part.high) / 2 - state.centre;
        btVector3 squares = mass * (size * size / 12 + arm * arm);
        inertia += btVector3(squares.y() + squares.z(), squares.x() + squares.z(), squares.x() + squares.y());
        part.place.setOrigin(part.place.getOrigin() - state.centre);
        state.shape->addChildShape(part.place, state.parts[i]->state_->shape->shape.get());
    }
    if (parts.empty()) inertia.setValue(0.1 * body.mass_, 0.1 * body.mass_, 0.1 * body.mass_);
    if (body.inertia_ != vec3(0)) inertia = toBullet(body.inertia_);

    bullet.setMassProps(body.kinematic_ ? 0 : body.mass_, inertia);
    int flags =
        bullet.getCollisionFlags() & ~(btCollisionObject::CF_STATIC_OBJECT | btCollisionObject::CF_KINEMATIC_OBJECT);
    bullet.setCollisionFlags(body.kinematic_ ? flags | btCollisionObject::CF_KINEMATIC_OBJECT : flags);
    bullet.setLinearFactor(toBullet(body.moveFreedom_));
    bullet.setAngularFactor(toBullet(body.turnFreedom_));
    bullet.setGravity(body.gravity ? toBullet(physics_.gravity) : btVector3(0, 0, 0));
    bullet.setWorldTransform(movedBy(state.now, state.centre));
    bullet.setInterpolationWorldTransform(bullet.getWorldTransform());
    bullet.updateInertiaTensor();

    btVector3 size = high - low;
    btScalar longest = std::max({size.x(), size.y(), size.z()});
    bool isSmall = !parts.empty() && longest < 1;  // small things would fly through walls between two steps
    bullet.setCcdMotionThreshold(isSmall ? longest / 2 : 0);
    bullet.setCcdSweptSphereRadius(isSmall ? std::min({size.x(), size.y(), size.z()}) / 4 : 0);

    const PhysicMaterial* material = nullptr;
    for (Collider* collider : state.parts)
        if (!material) material = collider->material_;
    applyMaterial(bullet, material);
    state.touchable.owner = ownerOf(body.object());
    state.touchable.detects = body.detects_;
    enter(bullet, layers);
    state.stands = true;
    bullet.activate(true);
    for (Joint* joint : joints_)
        if (&joint->object() == &body.object() || joint->holder_ == &body) joint->state_->stale = true;
}

/// Follows parts that were moved within their body: doors, shovels, turrets.
void PhysicsWorld::placeParts(RigidBody& body) {
    RigidBody::State& state = *body.state_;
    btTransform toBody = poseOf(body.object()).inverse();
    for (int i = 0; i < state.shape->getNumChildShapes(); ++i) {
        Collider* part = colliderOf(*state.shape->getChildShape(i));
        btTransform place = movedBy(toBody * poseOf(part->object()), part->state_->shape->centre);
        place.setOrigin(place.getOrigin() - state.centre);
        state.shape->updateChildTransform(i, place, false);
    }
    state.shape->recalculateLocalAabb();
    state.body->activate(true);
}

/// Takes over a pose that a rule has written. What it left as it was shown stays as it truly is.
void PhysicsWorld::takePose(RigidBody& body) {
    RigidBody::State& state = *body.state_;
    if (vec3 scale = signedScale(body.object()); scale != std::exchange(state.scale, scale))
        for (Collider* part : std::vector(state.parts)) place(*part);
    vec3 position = body.object().position();
    quat rotation = body.object().rotation();
    bool isPlaced = position != state.shownPosition;
    bool isTurned = rotation != state.shownRotation;
    if (!isPlaced && !isTurned) return;
    btTransform pose(isTurned ? toBullet(rotation).normalized() : state.now.getRotation(),
                     isPlaced ? toBullet(position) : state.now.getOrigin());
    // A leap is no speed: what it lands on must not be thrown.
    bool leaps = (pose.getOrigin() - state.now.getOrigin()).length2() > 4;
    state.now = pose;
    state.shownPosition = position;
    state.shownRotation = rotation;
    state.touchable.movedIn = steps_;
    btTransform centre = movedBy(pose, state.centre);
    state.body->setWorldTransform(centre);
    if (state.isDynamic() || leaps) {
        state.before = pose;
        state.body->setInterpolationWorldTransform(centre);
    }
    state.body->activate(true);
    if (state.stands) bullet_->updateSingleAabb(state.body.get());
}

void PhysicsWorld::build(Joint& joint) {
    Joint::State& state = *joint.state_;
    RigidBody *limb = joint.get<RigidBody>(), *holder = joint.holder();
    if (!limb || !holder || !limb->state_ || !holder->state_ || !limb->state_->stands || !holder->state_->stands)
        return;
    state.stale = false;
    if (state.constraint) bullet_->removeConstraint(state.constraint.get());
    // The constraint twists about the x axis of its frames.
    quat turn =
        lookRotation(joint.axis_, std::abs(joint.axis_.y) > 0.9f ? vec3(0, 0, 1) : vec3(0, 1, 0)) * rotationOf(0, -90);
    btTransform inLimb(toBullet(turn).normalized(), toBullet(joint.anchor_) - limb->state_->centre);
    btTransform inWorld = limb->state_->body->getWorldTransform() * inLimb;
    btTransform inHolder = holder->state_->body->getWorldTransform().inverse() * inWorld;
    auto constraint =
        std::make_unique<btConeTwistConstraint>(*holder->state_->body, *limb->state_->body, inHolder, inLimb);
    constraint->setLimit(joint.swing_ * degreesToRadians, joint.swing_ * degreesToRadians,
                         joint.twist_ * degreesToRadians);
    bullet_->addConstraint(constraint.get(), true);
    state.constraint = std::move(constraint);
}

void PhysicsWorld::enter(btCollisionObject& object, LayerMask layers) {
    LayerMask meets = 0;
    for (int layer = 0; layer < 32; ++layer)
        if (layers & layerBit(layer)) meets |= physics_.meets_[layer];
    int group = static_cast<int>(layers), mask = static_cast<int>(meets);
    if (btRigidBody* body = btRigidBody::upcast(&object))
        bullet_->addRigidBody(body, group, mask);
    else
        bullet_->addCollisionObject(&object, group, mask);
}

void PhysicsWorld::leave(btCollisionObject& object) {
    if (btRigidBody* body = btRigidBody::upcast(&object))
        bullet_->removeRigidBody(body);
    else
        bullet_->removeCollisionObject(&object);
}

/// After a change of what the pair filter looks at.
void PhysicsWorld::refreshPairs(btCollisionObject& object) {
    int group = object.getBroadphaseHandle()->m_collisionFilterGroup;
    leave(object);
    enter(object, static_cast<LayerMask>(group));
}

void PhysicsWorld::refreshAll() {
    btCollisionObjectArray all = bullet_->getCollisionObjectArray();
    for (int i = 0; i < all.size(); ++i) refreshPairs(*all[i]);
}

/// Something that may have carried bodies moves or goes: they must notice.
void PhysicsWorld::wakeAround(btCollisionObject& object) {
    struct Waker : btBroadphaseAabbCallback {
        bool process(const btBroadphaseProxy* proxy) override {
            if (touchableOf(*proxy).kind == Kind::body)
                static_cast<btCollisionObject*>(proxy->m_clientObject)->activate();
            return true;
        }
    } waker;
    btVector3 low, high, margin(0.1, 0.1, 0.1);
    object.getCollisionShape()->getAabb(object.getWorldTransform(), low, high);
    broadphase_->aabbTest(low - margin, high + margin, waker);
}

bool PhysicsWorld::meet(const Collider& a, const Collider& b) const {
    if (!physics_.collides(a.object().layer(), b.object().layer())) return false;
    for (const auto& [first, second] : ignored_)
        if ((first == &a && second == &b) || (first == &b && second == &a)) return false;
    return true;
}

void PhysicsWorld::ignore(Collider& a, Collider& b) {
    std::erase_if(ignored_, [](const auto& pair) { return !pair.first || !pair.second; });
    ignored_.emplace_back(a, b);
    settle();
    for (Collider* collider : {&a, &b}) {
        if (!collider->state_) continue;
        if (collider->state_->object)
            refreshPairs(*collider->state_->object);
        else if (collider->state_->body)
            refreshPairs(*collider->state_->body->state_->body);
    }
}

// --- a step

void PhysicsWorld::step() {
    settle();
    for (Joint* joint : joints_)
        if (joint->state_->stale) build(*joint);
    beforeStep();
    bullet_->stepSimulation(Clock::physicsStep, 0);
    ++steps_;
    adoptPoses();
    pushCharacters();
    settle();
    collectTouches();
    collectTriggers();
    deliver();
}

void PhysicsWorld::beforeStep() {
    bool gravityChanged = gravity_ != physics_.gravity;
    gravity_ = physics_.gravity;
    for (RigidBody* body : bodies_) {
        btRigidBody& bullet = *body->state_->body;
        if (body->kinematic_) {
            bool rests = body->state_->touchable.movedIn < steps_ && bullet.getLinearVelocity().isZero();
            bullet.forceActivationState(rests ? ISLAND_SLEEPING : ACTIVE_TAG);
            continue;
        }
        bool falls = !bullet.getGravity().isZero();
        if (gravityChanged || falls != (body->gravity && gravity_ != vec3(0))) {
            bullet.setGravity(body->gravity ? toBullet(gravity_) : btVector3(0, 0, 0));
            bullet.activate(true);
        }
        if (!bullet.isActive()) continue;
        bullet.applyCentralForce(std::exchange(body->state_->force, btVector3(0, 0, 0)));
        bullet.applyTorque(std::exchange(body->state_->torque, btVector3(0, 0, 0)));
        // Bullet's own damping ends at 1 and follows another law.
        bullet.setLinearVelocity(bullet.getLinearVelocity() * std::max(0.0f, 1 - body->drag * Clock::physicsStep));
        bullet.setAngularVelocity(bullet.getAngularVelocity() *
                                  std::max(0.0f, 1 - body->angularDrag * Clock::physicsStep));
    }
}

void PhysicsWorld::adoptPoses() {
    for (RigidBody* body : bodies_) {
        RigidBody::State& state = *body->state_;
        state.before = state.now;
        if (!state.isDynamic() || !state.body->isActive()) continue;
        state.now = movedBy(state.body->getWorldTransform(), -state.centre);
        state.touchable.movedIn = steps_;
        show(*body, state.now);
    }
}

/// A body that ran into a character has moved its capsule: the character gives way as far as it can.
void PhysicsWorld::pushCharacters() {
    for (size_t i = 0; i < characters_.size(); ++i) {
        CharacterController& character = *characters_[i];
        btRigidBody* capsule = btRigidBody::upcast(character.state_->object.get());
        vec3 way = fromBullet(capsule->getWorldTransform().getOrigin()) -
                   fromBullet(movedBy(poseOf(character.object()), character.state_->shape->centre).getOrigin());
        // It stumbles on for a moment; were it to stop dead, it would brake the car anew in each step.
        btVector3 stumble = capsule->getLinearVelocity() * btVector3(0.8, 0, 0.8);
        capsule->setLinearVelocity(stumble.length2() > 0.01 ? stumble : btVector3(0, 0, 0));
        if (glm::dot(way, way) < 1e-6f) continue;
        vec3 velocity = character.velocity_;
        bool grounded = character.grounded_;
        walk(character, way);
        character.velocity_ = velocity;
        character.grounded_ = grounded;
    }
}

void PhysicsWorld::show(RigidBody& body, const btTransform& pose) {
    RigidBody::State& state = *body.state_;
    vec3 position = fromBullet(pose.getOrigin());
    quat rotation = fromBullet(pose.getRotation());
    SceneObject& object = body.object();
    if (position == state.wantedPosition && rotation == state.wantedRotation &&
        object.position() == state.shownPosition)
        return;
    object.setPose(position, rotation, Mover::physics);
    state.wantedPosition = position;
    state.wantedRotation = rotation;
    // What reads back may differ by a rounding below a parent.
    state.shownPosition = object.position();
    state.shownRotation = object.rotation();
}

void PhysicsWorld::showTruePoses() {
    settle();
    inPhysicsCalls_ = true;
    showing_ = true;
    for (RigidBody* body : bodies_)
        if (body->state_->isDynamic()) show(*body, body->state_->now);
    showing_ = false;
}

void PhysicsWorld::showPosesBetween(float share) {
    settle();
    inPhysicsCalls_ = false;
    showing_ = true;
    for (RigidBody* body : bodies_) {
        RigidBody::State& state = *body->state_;
        if (!state.isDynamic()) continue;
        btTransform pose(state.before.getRotation().slerp(state.now.getRotation(), share),
                         state.before.getOrigin().lerp(state.now.getOrigin(), share));
        show(*body, pose);
    }
    showing_ = false;
}

// --- contacts and triggers

void PhysicsWorld::collectTouches() {
    constexpr int impactSteps = 2;  // a solver may spread one impact over two steps
    constexpr long apart = 15;      // steps without touching, after which it counts as a new touch
    for (int i = 0; i < dispatcher_->getNumManifolds(); ++i) {
        const btPersistentManifold& manifold = *dispatcher_->getManifoldByIndexInternal(i);
        for (int p = 0; p < manifold.getNumContacts(); ++p) {
            const btManifoldPoint& point = manifold.getContactPoint(p);
            if (point.m_appliedImpulse <= 0) continue;
            Collider* a = colliderOf(*manifold.getBody0(), point.m_index0);
            Collider* b = colliderOf(*manifold.getBody1(), point.m_index1);
            if (!a || !b) continue;
            btVector3 impulse = -point.m_normalWorldOnB * point.m_appliedImpulse -
                                point.m_lateralFrictionDir1 * point.m_appliedImpulseLateral1 -
                                point.m_lateralFrictionDir2 * point.m_appliedImpulseLateral2;
            if (b->state_->number < a->state_->number) {
                std::swap(a, b);
                impulse = -impulse;
            }
            Touch& touch = touches_[{a->state_->number, b->state_->number}];
            if (touch.steps == 0) touch.a = a, touch.b = b;
            if (touch.lastIn != steps_) ++touch.steps;
            touch.lastIn = steps_;
            if (touch.reported) continue;
            touch.impulse += impulse;
            touch.point = point.getPositionWorldOnB();
        }
    }
    for (auto entry = touches_.begin(); entry != touches_.end();) {
        Touch& touch = entry->second;
        if (!touch.reported && (touch.steps >= impactSteps || touch.lastIn < steps_)) {
            touch.reported = true;
            newTouches_.push_back(touch);
        }
        entry = steps_ - touch.lastIn > apart ? touches_.erase(entry) : std::next(entry);
    }
}

void PhysicsWorld::collectTriggers() {
    if (triggers_.empty()) return;
    btBroadphasePairArray& pairs = broadphase_->getOverlappingPairCache()->getOverlappingPairArray();
    for (int i = 0; i < pairs.size(); ++i) {
        const Touchable &a = touchableOf(*pairs[i].m_pProxy0), &b = touchableOf(*pairs[i].m_pProxy1);
        if (a.kind == Kind::trigger) testTrigger(*a.collider, b);
        if (b.kind == Kind::trigger) testTrigger(*b.collider, a);
    }
    for (Collider* trigger : triggers_) {
        auto& inside = trigger->state_->inside;
        for (const auto& guest : inside)
            if (guest.seenIn < steps_ && guest.other && guest.other->state_)
                triggerEvents_.push_back({trigger, guest.other, false});
        std::erase_if(inside, [this](const auto& guest) { return guest.seenIn < steps_; });
    }
}

void PhysicsWorld::testTrigger(Collider& trigger, const Touchable& other) {
    Collider::State& state = *trigger.state_;
    if (state.touchable.movedIn < steps_ - 1 && other.movedIn < steps_ - 1) {  // neither moved: nothing changed
        for (auto& guest : state.inside)
            if (guest.other && guest.other->state_ &&
                (guest.other == other.collider || (other.body && guest.other->state_->body == other.body)))
                guest.seenIn = steps_;
        return;
    }
    const auto& shape = static_cast<const btConvexShape&>(*state.shape->shape);
    const btTransform& pose = state.object->getWorldTransform();
    auto test = [&](Collider& collider, const btTransform& colliderPose) {
        if (!meet(trigger, collider)) return;
        const auto& otherShape = static_cast<const btConvexShape&>(*collider.state_->shape->shape);
        if (gapBetween(shape, pose, otherShape, colliderPose).distance <= 0) noteInside(trigger, collider);
    };
    if (other.collider) return test(*other.collider, other.collider->state_->object->getWorldTransform());
    const RigidBody::State& body = *other.body->state_;
    for (int i = 0; i < body.shape->getNumChildShapes(); ++i)
        test(*colliderOf(*body.shape->getChildShape(i)),
             body.body->getWorldTransform() * body.shape->getChildTransform(i));
}

void PhysicsWorld::noteInside(Collider& trigger, Collider& other) {
    auto& inside = trigger.state_->inside;
    for (auto& guest : inside)
        if (guest.other == &other) {
            guest.seenIn = steps_;
            return;
        }
    inside.push_back({&other, steps_});
    triggerEvents_.push_back({&trigger, &other, true});
}

namespace {
/// Calls the live components of the collider's object and of its body's object.
template <class Call>
void tell(Collider& collider, Call&& call) {
    Ref<SceneObject> objects[] = {&collider.object(), &collider.bodyObject()};
    if (objects[1] == objects[0].get()) objects[1] = nullptr;
    for (const auto& object : objects)
        for (size_t i = 0; object && i < object->components().size(); ++i)
            if (Component& component = *object->components()[i]; component.isLive()) call(component);
}
}  // namespace

/// Last of all, since the rules that hear of it may move, make and destroy anything.
void PhysicsWorld::deliver() {
    std::vector<Touch> touches = std::exchange(newTouches_, {});
    for (Touch& touch : touches)
        for (bool toFirst : {true, false}) {
            Collider *own = toFirst ? touch.a : touch.b, *other = toFirst ? touch.b : touch.a;
            if (!own || !other) break;
            vec3 impulse = fromBullet(toFirst ? touch.impulse : -touch.impulse);
            Contact contact{*other, *own, other->bodyObject(), impulse, fromBullet(touch.point)};
            tell(*own, [&](Component& component) {
                if (touch.a && touch.b) component.onContact(contact);
            });
        }
    std::vector<TriggerEvent> events = std::exchange(triggerEvents_, {});
    for (TriggerEvent& event : events)
        for (bool toTrigger : {true, false}) {
            Collider *own = toTrigger ? event.trigger : event.other, *other = toTrigger ? event.other : event.trigger;
            if (!own || !other) break;
            tell(*own, [&](Component& component) {
                if (!event.trigger || !event.other) return;
                event.entered ? component.onTrigger(*other) : component.onTriggerExit(*other);
            });
        }
}

}  // namespace platform
