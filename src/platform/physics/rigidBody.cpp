/*
 * Keeps what rules set on a moving body and hands it to Bullet while the body is live. Without
 * state_ the values wait in the fields; with it, velocities are read from and written to the
 * Bullet body. Changes of mass, centre, inertia or kind ask the world for a rebuild instead, and
 * pushes gather in state_ as force and torque.
 */
#include "platform/physics/rigidBody.h"

#include <algorithm>

#include "platform/clock.h"
#include "platform/physics/physicsWorld.h"

namespace platform {

RigidBody::RigidBody(float mass, float drag, float angularDrag) : drag(drag), angularDrag(angularDrag), mass_(mass) {}
RigidBody::~RigidBody() = default;

void RigidBody::onEnable() {
    worldOf(*this).add(*this);
    setVelocity(velocity_);
    setAngularVelocity(angularVelocity_);
}

void RigidBody::onDisable() {
    worldOf(*this).remove(*this);
    // A body that is enabled again starts from rest, unless a velocity is set in the meantime.
    velocity_ = angularVelocity_ = vec3(0);
}

void RigidBody::onMoved(SceneObject&, Mover mover) {
    if (state_) worldOf(*this).moved(*this, mover);
}

void RigidBody::onNewParent() {
    worldOf(*this).rehung(*this);
}

// --- what it is

void RigidBody::setMass(float mass) {
    if (mass == mass_) return;
    // Bullet takes a mass of 0 for a body that cannot move, so anything smaller becomes 0.001.
    mass_ = std::max(mass, 0.001f);
    worldOf(*this).rebuild(*this);
}

void RigidBody::setKinematic(bool kinematic) {
    if (kinematic == kinematic_) return;
    kinematic_ = kinematic;
    // Not setVelocity, which does nothing once kinematic_ is true.
    setVelocityNow(vec3(0), vec3(0));
    worldOf(*this).rebuild(*this);
}

void RigidBody::setDetectsCollisions(bool detects) {
    if (detects == detects_) return;
    detects_ = detects;
    worldOf(*this).rebuild(*this);
}

void RigidBody::setFreedom(const vec3& move, const vec3& turn) {
    moveFreedom_ = move;
    turnFreedom_ = turn;
    if (!state_) return;
    state_->body->setLinearFactor(toBullet(move));
    state_->body->setAngularFactor(toBullet(turn));
    // Motion along an axis now held must end at once: (3, 2, 0) with a freedom of (1, 0, 1) leaves
    // (3, 0, 0).
    setVelocityNow(velocity() * move, angularVelocity() * turn);
}

void RigidBody::setCentreOfMass(const vec3& centre) {
    if (ownCentre_ && glm::distance(centre, centreOfMass_) < 0.001f) return;  // a rounding is no change
    ownCentre_ = true;
    centreOfMass_ = centre;
    worldOf(*this).rebuild(*this);
}

vec3 RigidBody::centreOfMass() const {
    if (!state_) return object().toWorld(centreOfMass_);
    // Moves still in the queue must reach the Bullet body before its pose is read.
    worldOf(*this).settle();
    return fromBullet(state_->body->getWorldTransform().getOrigin());
}

void RigidBody::setInertia(const vec3& inertia) {
    if (inertia == inertia_) return;
    inertia_ = inertia;
    worldOf(*this).rebuild(*this);
}

// --- how it moves

vec3 RigidBody::velocity() const {
    if (kinematic_) return vec3(0);
    return state_ ? fromBullet(state_->body->getLinearVelocity()) : velocity_;
}

vec3 RigidBody::angularVelocity() const {
    if (kinematic_) return vec3(0);
    return state_ ? fromBullet(state_->body->getAngularVelocity()) : angularVelocity_;
}

void RigidBody::setVelocity(const vec3& velocity) {
    if (!kinematic_) setVelocityNow(velocity, angularVelocity());
}

void RigidBody::setAngularVelocity(const vec3& angularVelocity) {
    if (!kinematic_) setVelocityNow(velocity(), angularVelocity);
}

void RigidBody::setVelocityNow(const vec3& velocity, const vec3& angularVelocity) {
    velocity_ = velocity;
    angularVelocity_ = angularVelocity;
    if (!state_) return;
    state_->body->setLinearVelocity(toBullet(velocity));
    state_->body->setAngularVelocity(toBullet(angularVelocity));
    // A zero velocity does not wake the body, which lets sleep() stop it through this method.
    if (velocity != vec3(0) || angularVelocity != vec3(0)) wake();
}

vec3 RigidBody::velocityAt(const vec3& point) const {
    // A spin of (0, 1, 0) at a point 2 units along x from the centre adds (0, 0, -2).
    return velocity() + glm::cross(angularVelocity(), point - centreOfMass());
}

// --- what pushes it

void RigidBody::addForce(const vec3& force) {
    push(force, vec3(0));
}

void RigidBody::addForceAt(const vec3& force, const vec3& point) {
    push(force, glm::cross(point - centreOfMass(), force));
}

void RigidBody::addTorque(const vec3& torque) {
    push(vec3(0), torque);
}
void RigidBody::addLocalTorque(const vec3& torque) {
    addTorque(object().rotation() * torque);
}

void RigidBody::push(const vec3& force, const vec3& torque) {
    // An empty push is dropped before wake(), so a rule that adds zero force in each step lets the
    // body sleep.
    if (!state_ || kinematic_ || (force == vec3(0) && torque == vec3(0))) return;
    state_->force += toBullet(force);
    state_->torque += toBullet(torque);
    wake();
}

void RigidBody::addImpulse(const vec3& impulse) {
    // The force acts for one step, which cancels the division: an impulse of 6 on a mass of 2
    // changes the velocity by 3, whatever the step.
    addForce(impulse / Clock::physicsStep);
}

void RigidBody::addExplosionForce(float force, const vec3& centre, float radius, float upward) {
    vec3 body = centreOfMass();
    // Falls off in a straight line: 4 units from the centre with a radius of 10 leaves 0.6. A
    // radius of 0 or less means full strength at any distance.
    float strength = radius > 0 ? 1 - glm::length(body - centre) / radius : 1;
    if (strength <= 0) return;
    vec3 away = normalized(body - (centre - vec3(0, upward, 0)));
    // A body right on the lowered centre has no direction away from it and is pushed straight up.
    addForce((away == vec3(0) ? vec3(0, 1, 0) : away) * force * strength);
}

void RigidBody::wake() {
    if (!state_ || kinematic_) return;
    state_->isPutToSleep = false;
    state_->body->activate(true);
}

void RigidBody::sleep() {
    if (!state_ || kinematic_) return;
    setVelocityNow(vec3(0), vec3(0));
    // Forces gathered before the call would otherwise still be waiting for a body that is meant to
    // rest.
    state_->force = state_->torque = btVector3(0, 0, 0);
    state_->isPutToSleep = true;
    state_->body->forceActivationState(ISLAND_SLEEPING);
}

bool RigidBody::isSleeping() const {
    return !state_ || !state_->body->isActive();
}

}  // namespace platform
