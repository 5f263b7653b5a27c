/*
 * Brings queued changes of colliders and bodies into the Bullet world. settle() works through the
 * colliders first, because placing one can add it to a body or take it from one, and that body is
 * then rebuilt in the second loop. A solid collider under a live body becomes a part of the body's
 * compound shape; the others get a Bullet object of their own. Bullet poses lie at the centre of
 * mass or of the shape, while scene poses lie at the object's origin, so state.centre or
 * shape->centre stands between the two. Joints hang on both bodies and are built once these stand.
 */
#include <algorithm>

#include "platform/physics/physicsWorld.h"

namespace platform {

namespace {

using Kind = Touchable::Kind;

Kind kindOf(const Collider& collider) {
    // The type decides before the role, so a character or land keeps its kind whatever role it was
    // given.
    if (dynamic_cast<const CharacterController*>(&collider)) return Kind::character;
    if (dynamic_cast<const Land*>(&collider)) return Kind::land;
    if (collider.role() == Collider::Role::ground) return Kind::ground;
    return collider.isTrigger() ? Kind::trigger : Kind::piece;
}

/// The scale of an object along its own axes; negative where it is turned inside out.
vec3 signedScale(const SceneObject& object) {
    const mat4& axes = object.matrix();
    quat rotation = object.rotation();
    vec3 scale;
    for (int axis = 0; axis < 3; ++axis) {
        vec3 unit(0);
        unit[axis] = 1;
        // The column of the matrix is the turned axis times its scale, so the dot product gives
        // length and sign. An unturned object with the column (-2, 0, 0) yields -2.
        scale[axis] = glm::dot(rotation * unit, vec3(axes[axis]));
    }
    return scale;
}

/// A turn alone changes it by roundings.
bool isScaled(const vec3& scale, const vec3& before) {
    return glm::distance(scale, before) > 1e-4f;
}

const SceneObject* ownerOf(const SceneObject& object) {
    const SceneObject* owner = nullptr;
    // The walk goes on to the root and overwrites what it found, so the topmost body or character
    // wins. Everything below that one shares an owner; null means there is none.
    for (const SceneObject* above = &object; above; above = above->parent())
        for (const auto& component : above->components())
            if (dynamic_cast<RigidBody*>(component.get()) || dynamic_cast<CharacterController*>(component.get()))
                owner = above;
    return owner;
}

void applyMaterial(btCollisionObject& object, const PhysicMaterial* material) {
    static const PhysicMaterial plain;
    // Without a material the default values are written, which also clears those of an earlier
    // one.
    if (!material) material = &plain;
    object.setFriction(material->friction);
    object.setRestitution(material->bounce);
}

std::unique_ptr<btCollisionObject> makeCapsule(btCollisionShape& shape, float mass) {
    // Zero inertia and a zero angular factor keep contacts from tipping the capsule over, while
    // its mass still lets it be pushed.
    btRigidBody::btRigidBodyConstructionInfo info(mass, nullptr, &shape, btVector3(0, 0, 0));
    auto capsule = std::make_unique<btRigidBody>(info);
    capsule->setFlags(BT_DISABLE_WORLD_GRAVITY);
    capsule->setAngularFactor(0);
    return capsule;
}

std::unique_ptr<btCollisionObject> makeCarried(btCollisionShape& shape) {
    btRigidBody::btRigidBodyConstructionInfo info(0, nullptr, &shape);
    auto piece = std::make_unique<btRigidBody>(info);
    // Replaces the static flag that Bullet sets for a mass of 0. As a kinematic body it can have a
    // velocity, which Rails provides.
    piece->setCollisionFlags(btCollisionObject::CF_KINEMATIC_OBJECT);
    return piece;
}

std::unique_ptr<btCollisionObject> makeStanding(btCollisionShape& shape, bool isTrigger) {
    auto object = std::make_unique<btCollisionObject>();
    object->setCollisionShape(&shape);
    int flags = btCollisionObject::CF_STATIC_OBJECT;
    // Contacts are still found, but they push nothing.
    if (isTrigger) flags |= btCollisionObject::CF_NO_CONTACT_RESPONSE;
    object->setCollisionFlags(flags);
    object->forceActivationState(ISLAND_SLEEPING);  // else it would keep sleepers on it at work
    return object;
}

}  // namespace

void PhysicsWorld::settle() {
    // What is settled may queue more.
    for (size_t i = 0; i < changedColliders_.size(); ++i)
        if (Collider* collider = changedColliders_[i]; collider && collider->state_) settle(*collider);
    changedColliders_.clear();
    for (size_t i = 0; i < changedBodies_.size(); ++i)
        if (RigidBody* body = changedBodies_[i]; body && body->state_) settle(*body);
    changedBodies_.clear();
    // Old shapes go last, because until putTogether has run a body's compound may still point to
    // them.
    retired_.clear();
}

// --- colliders

void PhysicsWorld::settle(Collider& collider) {
    Collider::State& state = *collider.state_;
    // Cleared before the work, so that a change made during it can queue the collider again.
    state.queued = false;
    if (state.mustPlace || isScaled(signedScale(collider.object()), state.scale)) return place(collider);
    // A part of a body has no object of its own; its pose is taken care of by the body.
    if (!state.object) return;
    // Being moved in the same step as it was placed does not make it a moving collider; only a
    // move in a later step does.
    if (!state.touchable.moves && steps_ > state.placedIn) {
        state.touchable.moves = true;
        refreshPairs(*state.object);
    }
    if (state.touchable.kind == Kind::piece) {
        // Done while the object is still in its old place, so that sleepers resting on it notice
        // that it goes.
        wakeAround(*state.object);
        if (state.touchable.moves && !state.rails) {  // from now on it pushes what it meets
            state.rails = std::make_unique<Rails>();
            // The new kinematic object starts at the pose already reached, so this first move
            // gives no speed. The next ones go through carry.
            return place(collider);
        }
    }
    const btTransform pose = movedBy(poseOf(collider.object()), state.shape->centre);
    if (state.rails)
        state.rails->carry(*btRigidBody::upcast(state.object.get()), pose, inPhysicsCalls_);
    else
        state.object->setWorldTransform(pose);
    state.touchable.movedIn = steps_;
    updateBounds(*state.object);
}

/// What touches nothing is only looked for, and needs no search for partners.
void PhysicsWorld::updateBounds(btCollisionObject& object) {
    broadphase_->m_deferedcollide = object.getBroadphaseHandle()->m_collisionFilterMask == 0;
    bullet_->updateSingleAabb(&object);
    // Reset at once, since the flag belongs to the whole broadphase and would keep other objects
    // from finding their partners.
    broadphase_->m_deferedcollide = false;
}

/// Brings a collider into the world anew, as what it is now.
void PhysicsWorld::place(Collider& collider) {
    // Must come first, as it relies on the kind, object and body from the last time.
    takeOut(collider);
    Collider::State& state = *collider.state_;
    state.mustPlace = false;
    // A compound may still hold the old shape, so it is kept until settle() ends.
    if (state.shape) retired_.push_back(std::move(state.shape));
    // Stored together with the shape made from it, so that settle() compares later scales with
    // what the shape really has.
    state.scale = signedScale(collider.object());
    state.shape = collider.makeShape(state.scale);
    state.shape->shape->setUserPointer(&collider);

    Touchable& touchable = state.touchable;
    touchable.collider = &collider;
    touchable.owner = ownerOf(collider.object());
    touchable.kind = kindOf(collider);
    // The nearest live body above takes the collider. One without state_ is passed over, so the
    // search may end at a body further up.
    if (touchable.kind != Kind::character && touchable.kind != Kind::land)
        for (SceneObject* above = &collider.object(); above && !state.body; above = above->parent())
            if (auto* body = above->get<RigidBody>(); body && body->state_) state.body = body;
    // A trigger below a body keeps an object of its own, but remembers the body for detects and
    // moves.
    if (state.body && touchable.kind != Kind::trigger) {
        state.body->state_->parts.push_back(&collider);
        return rebuild(*state.body);
    }

    if (touchable.kind == Kind::character) {
        auto& character = static_cast<CharacterController&>(collider);
        state.object = makeCapsule(*state.shape->shape, character.mass);
        touchable.detects = character.detects_;
        characters_.push_back(&character);
    } else {
        state.object = state.rails ? makeCarried(*state.shape->shape)
                                   : makeStanding(*state.shape->shape, touchable.kind == Kind::trigger);
        touchable.detects = !state.body || state.body->detects_;
    }
    if (touchable.kind == Kind::character || state.body) touchable.moves = true;
    touchable.movedIn = steps_;
    state.object->setUserPointer(&touchable);
    // The pose is set before enter(), so that the object comes into the world where it belongs and
    // not at the origin.
    state.object->setWorldTransform(movedBy(poseOf(collider.object()), state.shape->centre));
    applyMaterial(*state.object, collider.material_);
    enter(*state.object, layerBit(collider.object().layer()));
    if (touchable.kind == Kind::trigger) triggers_.push_back(&collider);
    if (state.rails) {
        // Reads the world transform, so it has to follow the line that sets it.
        state.rails->place(*btRigidBody::upcast(state.object.get()));
        carried_.push_back(&collider);
    }
}

void PhysicsWorld::takeOut(Collider& collider) {
    Collider::State& state = *collider.state_;
    if (state.object) {
        // Wakes the neighbours while the object is still in the world to be found by.
        if (state.touchable.kind == Kind::piece) wakeAround(*state.object);
        leave(*state.object);
        state.object.reset();
        // The rails themselves stay in the state, so a collider that was once carried is placed as
        // a carried one again.
        if (state.rails) std::erase(carried_, &collider);
        if (state.touchable.kind == Kind::trigger) std::erase(triggers_, &collider);
        if (state.touchable.kind == Kind::character)
            std::erase_if(characters_, [&](auto* character) { return character == &collider; });
    } else if (state.body) {
        std::erase(state.body->state_->parts, &collider);
        rebuild(*state.body);
    }
    // Forgotten here so that place() searches anew; its loop stops as soon as a body is set.
    state.body = nullptr;
}

// --- bodies

void PhysicsWorld::settle(RigidBody& body) {
    RigidBody::State& state = *body.state_;
    state.queued = false;
    // Comes before mustBuild is read, because a changed scale places the parts again and so calls
    // for a rebuild.
    if (std::exchange(state.wasMoved, false)) takePose(body);
    // A build takes in the poses of the parts as well, so placeParts is needed only without one.
    if (std::exchange(state.mustBuild, false))
        build(body);
    else if (state.partsMoved)
        placeParts(body);
    state.partsMoved = false;
}

/// Takes over a pose that a rule has written. What it left as it was shown stays as it truly is.
void PhysicsWorld::takePose(RigidBody& body) {
    RigidBody::State& state = *body.state_;
    if (vec3 scale = signedScale(body.object()); isScaled(scale, state.scale)) {
        state.scale = scale;
        // Goes through a copy, since place() takes each part out of state.parts and appends it
        // again.
        for (Collider* part : std::vector(state.parts)) place(*part);
    }
    vec3 position = body.object().position();
    quat rotation = body.object().rotation();
    // Position and rotation are judged apart. If a body is shown at x = 1.9 but truly at 2.0, a
    // rule that only turns it leaves it at 2.0.
    bool isPlaced = position != state.shownPosition;
    bool isTurned = rotation != state.shownRotation;
    if (!isPlaced && !isTurned) return;
    btTransform pose(isTurned ? toBullet(rotation).normalized() : state.now.getRotation(),
                     isPlaced ? toBullet(position) : state.now.getOrigin());
    // Both get the new pose, so no way from the old place remains between them.
    state.before = state.now = pose;
    state.shownPosition = position;
    state.shownRotation = rotation;
    state.touchable.movedIn = steps_;
    btTransform centre = movedBy(pose, state.centre);
    if (state.isDynamic()) {
        state.body->setWorldTransform(centre);
        // Both transforms jump together, so that Bullet sees no motion in between. A kinematic
        // body goes through its rails instead, where the way does count as speed.
        state.body->setInterpolationWorldTransform(centre);
    } else {
        state.rails.carry(*state.body, centre, inPhysicsCalls_);
    }
    state.body->activate(true);
    // A body that does not stand yet has no bounds in the world; build() enters it later.
    if (state.stands) bullet_->updateSingleAabb(state.body.get());
}

/// Brings a body into the world anew, as what it and its parts are now.
void PhysicsWorld::build(RigidBody& body) {
    RigidBody::State& state = *body.state_;
    btRigidBody& bullet = *state.body;
    // Shape, mass and flags change below, so the body leaves the world first and comes back
    // through enter().
    if (state.stands) bullet_->removeRigidBody(&bullet);
    // Also sets state.centre, which the world transform below depends on.
    const Bulk bulk = putTogether(body);

    const btVector3 inertia = body.inertia_ != vec3(0) ? toBullet(body.inertia_) : bulk.inertia;
    bullet.setMassProps(body.kinematic_ ? 0 : body.mass_, inertia);
    // Read after setMassProps, which marks a body of mass 0 as static. That bit has to go before
    // the kinematic one is set.
    int flags =
        bullet.getCollisionFlags() & ~(btCollisionObject::CF_STATIC_OBJECT | btCollisionObject::CF_KINEMATIC_OBJECT);
    bullet.setCollisionFlags(body.kinematic_ ? flags | btCollisionObject::CF_KINEMATIC_OBJECT : flags);
    bullet.setLinearFactor(toBullet(body.moveFreedom_));
    bullet.setAngularFactor(toBullet(body.turnFreedom_));
    bullet.setGravity(body.gravity ? toBullet(physics_.gravity) : btVector3(0, 0, 0));
    bullet.setWorldTransform(movedBy(state.now, state.centre));
    bullet.setInterpolationWorldTransform(bullet.getWorldTransform());
    // Turns the inertia into world axes, so it needs the mass and the rotation set above.
    bullet.updateInertiaTensor();
    state.rails.place(bullet);

    const btVector3& size = bulk.size;
    const btScalar longest = std::max({size.x(), size.y(), size.z()});
    const bool isSmall = longest < 1;  // small things would fly through walls between two steps
    // A body of 0.4 x 0.2 x 0.6 is swept once it moves more than 0.3 in a step, with a sphere of
    // radius 0.05. A threshold of 0 turns sweeping off, as for large bodies and those without
    // parts.
    bullet.setCcdMotionThreshold(isSmall ? longest / 2 : 0);
    bullet.setCcdSweptSphereRadius(isSmall ? std::min({size.x(), size.y(), size.z()}) / 4 : 0);

    const PhysicMaterial* material = nullptr;
    LayerMask layers = 0;
    state.touchable.hasFender = false;
    for (const Collider* part : state.parts) {
        // The first part with a material decides for the whole body, whereas the layers of all
        // parts are joined.
        if (!material) material = part->material_;
        state.touchable.hasFender |= part->role_ == Collider::Role::fender;
        layers |= layerBit(part->object().layer());
    }
    applyMaterial(bullet, material);
    state.touchable.owner = ownerOf(body.object());
    state.touchable.detects = body.detects_;
    enter(bullet, layers ? layers : layerBit(body.object().layer()));
    state.stands = true;
    bullet.activate(true);
    // Joint frames are measured from the centre of mass, which may have shifted, so joints at
    // either end are marked to be built again.
    for (Joint* joint : joints_)
        if (&joint->object() == &body.object() || joint->holder_ == &body) joint->state_->stale = true;
}

/// Makes one shape of all parts, around their common centre of mass.
PhysicsWorld::Bulk PhysicsWorld::putTogether(RigidBody& body) {
    struct Part {
        btTransform place;
        btVector3 size, middle;
        btScalar volume;
    };
    RigidBody::State& state = *body.state_;
    while (state.shape->getNumChildShapes()) state.shape->removeChildShapeByIndex(state.shape->getNumChildShapes() - 1);
    std::vector<Part> parts;
    const btTransform toBody = poseOf(body.object()).inverse();
    btScalar volume = 0;
    // The bounds start inside out, so the first part sets both.
    btVector3 centre(0, 0, 0), low(1e9, 1e9, 1e9), high = -low;
    for (const Collider* collider : state.parts) {
        const CollisionShape& shape = *collider->state_->shape;
        const btTransform place = movedBy(toBody * poseOf(collider->object()), shape.centre);
        btVector3 partLow, partHigh;
        shape.shape->getAabb(place, partLow, partHigh);
        const btVector3 size = partHigh - partLow;
        // The bounding box stands for the part: its volume is the weight and its middle the
        // centre. Volumes of 1 at x = 0 and 3 at x = 4 put the common centre at x = 3.
        parts.push_back({place, size, (partLow + partHigh) / 2, size.x() * size.y() * size.z()});
        volume += parts.back().volume;
        centre += parts.back().volume * parts.back().middle;
        low.setMin(partLow);
        high.setMax(partHigh);
    }
    state.centre = body.ownCentre_ ? toBullet(body.centreOfMass_) : volume > 0 ? centre / volume : btVector3(0, 0, 0);
    // With no parts there is no volume to divide by. A mass of 2 gets 0.2 about each axis, since
    // Bullet does not turn a body with zero inertia.
    if (parts.empty()) return {btVector3(0, 0, 0), btVector3(1, 1, 1) * (0.1 * body.mass_)};

    btVector3 inertia(0, 0, 0);
    for (size_t i = 0; i < parts.size(); ++i) {
        const auto& [place, size, middle, partVolume] = parts[i];
        const btVector3 arm = middle - state.centre;
        // Each part has its share of the mass by volume, as a solid box plus the square of its
        // distance from the centre. A single box of 1 x 2 x 3 with mass 12 has squares of (1, 4,
        // 9) and so an inertia of (13, 10, 5).
        const btVector3 squares = body.mass_ * partVolume / volume * (size * size / 12 + arm * arm);
        inertia += btVector3(squares.y() + squares.z(), squares.x() + squares.z(), squares.x() + squares.y());
        // Bullet turns a body about the origin of its shape, so the children are shifted until the
        // centre of mass lies there.
        state.shape->addChildShape(btTransform(place.getBasis(), place.getOrigin() - state.centre),
                                   state.parts[i]->state_->shape->shape.get());
    }
    return {high - low, inertia};
}

/// Follows parts that were moved within their body: doors, shovels, turrets.
void PhysicsWorld::placeParts(RigidBody& body) {
    // Only the places of the child shapes change here. Centre of mass and inertia stay as the last
    // build left them.
    RigidBody::State& state = *body.state_;
    btTransform toBody = poseOf(body.object()).inverse();
    for (int i = 0; i < state.shape->getNumChildShapes(); ++i) {
        Collider* part = colliderOf(*state.shape->getChildShape(i));
        btTransform place = movedBy(toBody * poseOf(part->object()), part->state_->shape->centre);
        place.setOrigin(place.getOrigin() - state.centre);
        // The false puts off the bounds of the compound, which are then worked out once after the
        // loop.
        state.shape->updateChildTransform(i, place, false);
    }
    state.shape->recalculateLocalAabb();
    state.body->activate(true);
}

// --- joints

void PhysicsWorld::build(Joint& joint) {
    Joint::State& state = *joint.state_;
    RigidBody *limb = joint.get<RigidBody>(), *holder = joint.holder();
    if (!limb || !holder || !limb->state_ || !holder->state_ || !limb->state_->stands || !holder->state_->stands)
        return;
    // Reached only when both bodies stand; until then the joint stays stale and can be tried
    // again.
    state.stale = false;
    // Taken out of the world here, because the assignment at the end destroys it.
    if (state.constraint) bullet_->removeConstraint(state.constraint.get());
    // The constraint twists about the x axis of its frames.
    quat turn =
        lookRotation(joint.axis_, std::abs(joint.axis_.y) > 0.9f ? vec3(0, 0, 1) : vec3(0, 1, 0)) * rotationOf(0, -90);
    // The anchor is given from the object's origin, but Bullet counts from the centre of mass.
    btTransform inLimb(toBullet(turn).normalized(), toBullet(joint.anchor_) - limb->state_->centre);
    btTransform inWorld = limb->state_->body->getWorldTransform() * inLimb;
    // Both frames meet at the same place in the world, so the pose the bodies have now is the one
    // from which swing and twist are measured.
    btTransform inHolder = holder->state_->body->getWorldTransform().inverse() * inWorld;
    auto constraint =
        std::make_unique<btConeTwistConstraint>(*holder->state_->body, *limb->state_->body, inHolder, inLimb);
    // The same limit for both swings makes the cone round.
    constraint->setLimit(joint.swing_ * degreesToRadians, joint.swing_ * degreesToRadians,
                         joint.twist_ * degreesToRadians);
    // The true keeps the two joined bodies from colliding with each other.
    bullet_->addConstraint(constraint.get(), true);
    state.constraint = std::move(constraint);
}

}  // namespace platform
