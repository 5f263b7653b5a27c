/*
 * Gives bodies that are carried about the speed of their way, so that Bullet passes it on to what
 * they hit. beginFrame, or the first carry within a step, notes the old pose and the time the way
 * takes. beforeStep then sets the interpolation pose back by the share of one step.
 */
#include "platform/physics/rails.h"

#include "platform/clock.h"

namespace platform {

void Rails::place(const btRigidBody& body) {
    from_ = body.getWorldTransform();
    time_ = 0;
    isNew_ = true;
}

void Rails::carry(btRigidBody& body, const btTransform& pose, bool inStep) {
    constexpr float fastest = 100;  // units/s; beyond, it leaps, and what it lands on must not be thrown
    if (inStep && !std::exchange(inStep_, true)) {
        from_ = body.getWorldTransform();
        time_ = Clock::physicsStep;
    }
    if (pose.getOrigin().distance(from_.getOrigin()) > fastest * time_) from_ = pose;
    body.setWorldTransform(pose);
    isNew_ = true;
}

void Rails::beginFrame(const btRigidBody& body, float seconds) {
    from_ = body.getWorldTransform();
    time_ = seconds;
}

void Rails::beforeStep(btRigidBody& body) {
    const btTransform& pose = body.getWorldTransform();
    const bool moves = time_ > 0 && !(from_ == pose);
    // Bullet takes the way since its last look for that of one step.
    const btScalar share = moves ? Clock::physicsStep / time_ : 0;
    // With steps of 0.02 s, a frame of 0.04 s gives a share of 0.5, half the way for each step. A
    // frame of 0.01 s gives 2 and reaches back beyond from_.
    body.setInterpolationWorldTransform(btTransform(pose.getRotation().slerp(from_.getRotation(), share),
                                                    pose.getOrigin().lerp(from_.getOrigin(), share)));
    // The exchange stands first: after a true moves it would be skipped and isNew_ would last a
    // step longer.
    const bool isNoticed = std::exchange(isNew_, false) || moves;
    body.forceActivationState(isNoticed ? ACTIVE_TAG : ISLAND_SLEEPING);
    if (!isNoticed) {
        body.setLinearVelocity(btVector3(0, 0, 0));
        body.setAngularVelocity(btVector3(0, 0, 0));
    }
    if (std::exchange(inStep_, false)) from_ = pose;
}

}  // namespace platform
