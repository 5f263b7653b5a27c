#pragma once

#include "platform/physics/bullet.h"

namespace platform {

/// Something solid that rules carry about and nothing else moves. They do it frame by frame or step by step, and what
/// it hits must feel its true speed, however many steps fall into a frame.
class Rails {
public:
    void place(const btRigidBody& body);  ///< it stands somewhere anew
    void carry(btRigidBody& body, const btTransform& pose, bool inStep);
    void beginFrame(const btRigidBody& body, float seconds);  ///< before the calls of a frame of this length
    void beforeStep(btRigidBody& body);

private:
    btTransform from_ = btTransform::getIdentity();  // where it was before it was last carried
    float time_ = 0;                                 // s that the way from there took
    bool inStep_ = false;                            // carried in the calls of the coming step
    bool isNew_ = true;                              // in its place since the last step
};

}  // namespace platform
