/*
 * Advances the Bullet world by one fixed step and carries poses between it and the scene. A step
 * hands over gravity, forces and drag, simulates, takes the new poses back, lets characters give
 * way, then collects and delivers encounters. Dynamic bodies keep the poses of the last two steps
 * in `before` and `now`; drawing blends between them, and `showTruePoses` puts `now` back on the
 * objects.
 */
#include <algorithm>

#include "platform/engine.h"
#include "platform/physics/encounters.h"

namespace platform {

void PhysicsWorld::step() {
    settle();
    for (Joint* joint : joints_)
        if (joint->state_->stale) build(*joint);
    prepareBodies();
    // With 0 substeps Bullet advances by exactly this time in one go, without saving up time or
    // interpolating itself.
    bullet_->stepSimulation(Clock::physicsStep, 0);
    // Counted before `adoptPoses`, which stamps moved bodies with the number of this step.
    ++steps_;
    adoptPoses();
    pushCharacters();
    settle();
    encounters_->collect();
    encounters_->deliver();
}

void PhysicsWorld::prepareBodies() {
    for (Collider* piece : carried_)
        piece->state_->rails->beforeStep(*btRigidBody::upcast(piece->state_->object.get()));
    bool gravityChanged = gravity_ != physics_.gravity;
    gravity_ = physics_.gravity;
    for (RigidBody* body : bodies_) {
        btRigidBody& bullet = *body->state_->body;
        if (body->kinematic_) {
            body->state_->rails.beforeStep(bullet);
            continue;
        }
        bool falls = !bullet.getGravity().isZero();
        // Compares what Bullet has with what is wanted, so a body whose `gravity` was switched is
        // noticed too. Under zero world gravity both sides are false, and sleepers are not woken
        // in each step.
        if (gravityChanged || falls != (body->gravity && gravity_ != vec3(0))) {
            bullet.setGravity(body->gravity ? toBullet(gravity_) : btVector3(0, 0, 0));
            bullet.activate(true);
        }
        // Comes after the gravity change, whose `activate` would otherwise undo the sleep.
        if (std::exchange(body->state_->isPutToSleep, false)) bullet.forceActivationState(ISLAND_SLEEPING);
        if (!bullet.isActive()) continue;
        // Taken and zeroed, so a force acts for one step; that of a sleeping body stays stored, as
        // the loop has already moved on.
        bullet.applyCentralForce(std::exchange(body->state_->force, btVector3(0, 0, 0)));
        bullet.applyTorque(std::exchange(body->state_->torque, btVector3(0, 0, 0)));
        // Bullet's own damping ends at 1 and follows another law.
        bullet.setLinearVelocity(bullet.getLinearVelocity() * std::max(0.0f, 1 - body->drag * Clock::physicsStep));
        // At a step of 0.02 s, an angular drag of 5 leaves 0.9 of the spin; from 50 upwards the
        // floor of 0 stops it instead of reversing it.
        bullet.setAngularVelocity(bullet.getAngularVelocity() *
                                  std::max(0.0f, 1 - body->angularDrag * Clock::physicsStep));
    }
}

void PhysicsWorld::adoptPoses() {
    for (RigidBody* body : bodies_) {
        RigidBody::State& state = *body->state_;
        // Done for resting bodies too, so that both poses agree and blending holds them still.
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
        // How far the capsule has drifted from where the character's object would place it.
        vec3 way = fromBullet(capsule->getWorldTransform().getOrigin()) -
                   fromBullet(movedBy(poseOf(character.object()), character.state_->shape->centre).getOrigin());
        // It stumbles on for a moment; were it to stop dead, it would brake the car anew in each step.
        btVector3 stumble = capsule->getLinearVelocity() * btVector3(0.8, 0, 0.8);
        // Unless hit again, 1 unit/s fades to 0.8, then 0.64, and is cut to zero in the eleventh
        // step, once below 0.1.
        capsule->setLinearVelocity(stumble.length2() > 0.01 ? stumble : btVector3(0, 0, 0));
        if (glm::dot(way, way) < 1e-6f) continue;
        // `walk` overwrites both; they are restored so that a shove does not pass for the
        // character's own movement.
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
    // Skips the write if the same pose was asked for last time and the object still stands where
    // that put it.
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
    // Makes `walk` divide by the physics step instead of the frame time when it works out a
    // velocity.
    inPhysicsCalls_ = true;
    showing_ = true;
    for (RigidBody* body : bodies_)
        if (body->state_->isDynamic()) show(*body, body->state_->now);
    showing_ = false;
}

// A share of 0 shows `before`, 1 shows `now`: between x = 2 and x = 4, a share of 0.25 shows 2.5.
// The stored poses stay untouched.
void PhysicsWorld::showPosesBetween(float share) {
    settle();
    inPhysicsCalls_ = false;
    const float frameTime = physics_.engine_.clock.frameTime();
    for (Collider* piece : carried_)
        piece->state_->rails->beginFrame(*btRigidBody::upcast(piece->state_->object.get()), frameTime);
    showing_ = true;
    for (RigidBody* body : bodies_) {
        RigidBody::State& state = *body->state_;
        if (!state.isDynamic()) {
            state.rails.beginFrame(*state.body, frameTime);
            continue;
        }
        btTransform pose(state.before.getRotation().slerp(state.now.getRotation(), share),
                         state.before.getOrigin().lerp(state.now.getOrigin(), share));
        show(*body, pose);
    }
    showing_ = false;
}

}  // namespace platform
