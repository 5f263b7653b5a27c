/*
 * Takes in what the scene tells about colliders, bodies and joints, and puts Bullet's objects into
 * its world or takes them out. Most changes only set flags and queue the collider or body once,
 * for settle() to work through later. Removal acts at once, because the state behind it goes away.
 * Whatever the pair filter reads takes effect by leaving and entering anew.
 */
#include "platform/physics/physicsWorld.h"

#include <algorithm>
#include <cmath>

#include "platform/physics/encounters.h"

namespace platform {

namespace {

using Kind = Touchable::Kind;

// The geometric mean: 0.4 on 0.9 gives 0.6, and one surface without friction makes the whole
// contact slide.
btScalar combinedFriction(const btCollisionObject* a, const btCollisionObject* b) {
    return std::sqrt(a->getFriction() * b->getFriction());
}
// The livelier of the two decides: 0 against 0.5 bounces with 0.5.
btScalar combinedBounce(const btCollisionObject* a, const btCollisionObject* b) {
    return std::max(a->getRestitution(), b->getRestitution());
}

}  // namespace

// The members are built in the order of the header. The Bullet world holds bare pointers to the
// configuration, dispatcher, broadphase and solver, so it must come after them and be destroyed
// before them.
PhysicsWorld::PhysicsWorld(Physics& physics)
    : physics_(physics),
      configuration_(std::make_unique<btDefaultCollisionConfiguration>()),
      dispatcher_(makeDispatcher(*configuration_, *this)),
      broadphase_(std::make_unique<btDbvtBroadphase>()),
      filter_(makePairFilter()),
      solver_(std::make_unique<btSequentialImpulseConstraintSolver>()),
      bullet_(std::make_unique<btDiscreteDynamicsWorld>(dispatcher_.get(), broadphase_.get(), solver_.get(),
                                                        configuration_.get())),
      encounters_(std::make_unique<Encounters>(*this)) {
    // These two callbacks are globals of Bullet, so they hold for every world in the process.
    gCalculateCombinedFrictionCallback = combinedFriction;
    gCalculateCombinedRestitutionCallback = combinedBounce;
    broadphase_->getOverlappingPairCache()->setOverlapFilterCallback(filter_.get());
    bullet_->setForceUpdateAllAabbs(false);  // what stands still costs nothing
}

PhysicsWorld::~PhysicsWorld() = default;

// --- what the scene tells

void PhysicsWorld::queue(Collider& collider) {
    // The flag is set and its old value read in one go, so a second change before the next
    // settling adds no second entry.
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

// `origin` is the object at which the change of pose began. A collider with an object of its own
// is queued at once; a part of a body is not placed itself, but marks its body when it has shifted
// within it.
void PhysicsWorld::moved(Collider& collider, const SceneObject& origin, Mover mover) {
    if (!collider.state_ || showing_) return;
    Collider::State& state = *collider.state_;
    if (state.object || state.mustPlace) return queue(collider);
    // When physics writes a pose, the parts ride along and keep their places in the body.
    if (!state.body || mover == Mover::physics) return;
    // A part moves in its body only when the change came from between the two.
    for (const SceneObject* above = &collider.object(); above != &state.body->object(); above = above->parent())
        if (above == &origin) {
            // The climb stops short of the body's own object. With a wheel below an axle below a
            // car, moving the axle gets here, while moving the car or its parent does not.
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
    // Without this flag, addRigidBody would give the body the gravity of the Bullet world whenever
    // it enters.
    state.body->setFlags(state.body->getFlags() | BT_DISABLE_WORLD_GRAVITY);
    state.touchable.kind = Kind::body;
    state.touchable.body = &body;
    state.touchable.moves = true;
    state.body->setUserPointer(&state.touchable);
    state.wasMoved = true;
    // NAN equals nothing, not even itself, so a comparison can never take the pose of a new body
    // for one already shown.
    state.shownPosition = vec3(NAN);
    insert(body);
    rebuild(body);
    // Colliders at or below the body may have stood alone or belonged to a body above, so they all
    // have to find their place again.
    for (Collider* collider : body.object().allInChildren<Collider>(true)) replace(*collider);
}

void PhysicsWorld::remove(RigidBody& body) {
    if (!body.state_) return;
    // Constraints point at the Bullet body that is about to be destroyed, so they go first. The
    // joints themselves stay listed and are marked stale.
    for (Joint* joint : joints_)
        if (&joint->object() == &body.object() || joint->holder_ == &body) {
            if (joint->state_->constraint) bullet_->removeConstraint(joint->state_->constraint.get());
            joint->state_->constraint.reset();
            joint->state_->stale = true;
        }
    if (body.state_->stands) bullet_->removeRigidBody(body.state_->body.get());
    std::erase(bodies_, &body);
    // From here on the body counts as removed, while its parts and shapes live until the end of
    // this function. The parts lose their pointer to it before they are queued.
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
    // Going in just before the first body below it is enough: bodies above the new one already
    // come before that one. With A above B above C, inserting B into A, C gives A, B, C. Without a
    // body below, it goes to the end.
    auto isBelow = [&](const RigidBody* other) {
        for (const SceneObject* above = other->object().parent(); above; above = above->parent())
            if (above == &body.object()) return true;
        return false;
    };
    bodies_.insert(std::find_if(bodies_.begin(), bodies_.end(), isBelow), &body);
}

// The place in `bodies_` depends on the parents, so a new parent means taking the body out and
// inserting it afresh.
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

// --- who is in the world, and meets whom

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
    // Must be read before leaving, which destroys the broadphase proxy. The group is the set of
    // layers, from which `enter` works out a fresh mask. The object has to be in the world.
    int group = object.getBroadphaseHandle()->m_collisionFilterGroup;
    leave(object);
    enter(object, static_cast<LayerMask>(group));
}

void PhysicsWorld::refreshAll() {
    // A copy, since leaving and entering reorder Bullet's own array during the loop.
    btCollisionObjectArray all = bullet_->getCollisionObjectArray();
    for (int i = 0; i < all.size(); ++i) refreshPairs(*all[i]);
}

/// Something that may have carried bodies moves or goes: they must notice.
void PhysicsWorld::wakeAround(btCollisionObject& object) {
    struct Waker : btBroadphaseAabbCallback {
        bool process(const btBroadphaseProxy* proxy) override {
            if (touchableOf(*proxy).kind == Kind::body) objectOf(*proxy).activate();
            return true;
        }
    } waker;
    // The margin also catches bodies that rest on the object with a small gap between their
    // bounds.
    btVector3 low, high, margin(0.1, 0.1, 0.1);
    object.getCollisionShape()->getAabb(object.getWorldTransform(), low, high);
    broadphase_->aabbTest(low - margin, high + margin, waker);
}

bool PhysicsWorld::meet(const Collider& a, const Collider& b) const {
    if ((a.role() == Collider::Role::fender) != (b.role() == Collider::Role::fender)) return false;
    if (!physics_.collides(a.object().layer(), b.object().layer())) return false;
    for (const auto& [first, second] : ignored_)
        if ((first == &a && second == &b) || (first == &b && second == &a)) return false;
    return true;
}

void PhysicsWorld::ignore(Collider& a, Collider& b) {
    // Entries whose colliders are gone are swept out only here, so `meet` may still walk past some
    // of them.
    std::erase_if(ignored_, [](const auto& pair) { return !pair.first || !pair.second; });
    ignored_.emplace_back(a, b);
    // A collider that is still queued gets its object or body now, so the loop below knows what to
    // refresh.
    settle();
    // Bullet keeps the algorithm it chose for a pair, so the pair must be made anew before the
    // dispatcher asks `meet` again.
    for (Collider* collider : {&a, &b}) {
        if (!collider->state_) continue;
        if (collider->state_->object)
            refreshPairs(*collider->state_->object);
        else if (collider->state_->body)
            refreshPairs(*collider->state_->body->state_->body);
    }
}

}  // namespace platform
