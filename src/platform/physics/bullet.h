#pragma once

// Private to this folder: our words for what Bullet deals with.
#include <btBulletDynamicsCommon.h>

#include <memory>
#include <vector>

#include "platform/physics/physics.h"

namespace platform {

inline btVector3 toBullet(const vec3& v) {
    return {v.x, v.y, v.z};
}
inline btQuaternion toBullet(const quat& q) {
    return {q.x, q.y, q.z, q.w};
}
inline vec3 fromBullet(const btVector3& v) {
    return vec3(v.x(), v.y(), v.z());
}
inline quat fromBullet(const btQuaternion& q) {
    return quat(static_cast<float>(q.w()), static_cast<float>(q.x()), static_cast<float>(q.y()),
                static_cast<float>(q.z()));
}
inline btTransform poseOf(const SceneObject& object) {
    return btTransform(toBullet(object.rotation()).normalized(), toBullet(object.position()));
}
inline btTransform movedBy(const btTransform& pose, const btVector3& offset) {
    return btTransform(pose.getRotation(), pose * offset);
}

/// A shape and where it sits in the frame of its collider's object.
class CollisionShape {
public:
    CollisionShape(std::unique_ptr<btCollisionShape> shape, const vec3& centre = vec3(0));
    std::unique_ptr<btCollisionShape> shape;
    btVector3 centre;
};

/// A hull that knows its faces, for rays. Bullet has a place for them too, but would then also collide hulls otherwise.
class HullShape : public btConvexHullShape {
public:
    struct Face {
        btVector3 normal;  // outwards
        btScalar height;   // along the normal, from the middle of the shape
    };
    std::vector<Face> faces;
};

/// The gap between two convex shapes, below 0 where they overlap, and the direction from the second to the first.
struct Gap {
    btScalar distance;
    btVector3 normal;
};
Gap gapBetween(const btConvexShape& a, const btTransform& poseA, const btConvexShape& b, const btTransform& poseB);
/// Takes a fraction of the time.
bool overlap(const btConvexShape& a, const btTransform& poseA, const btConvexShape& b, const btTransform& poseB);

/// What an object of Bullet stands for.
struct Touchable {
    enum class Kind { piece, land, ground, trigger, character, body };
    Kind kind = Kind::piece;
    Collider* collider = nullptr;  // none for a body, which has parts
    RigidBody* body = nullptr;
    const SceneObject* owner = nullptr;  // topmost object above with a body or a character; its parts never touch
    bool moves = false;                  // a body, a character, or a piece that rules carry about
    bool detects = true;
    bool hasFender = false;  // of a body: one of its parts
    long movedIn = 0;        // the step in which it last changed its place
};

inline btCollisionObject& objectOf(const btBroadphaseProxy& proxy) {
    return *static_cast<btCollisionObject*>(proxy.m_clientObject);
}
inline Touchable& touchableOf(const btCollisionObject& object) {
    return *static_cast<Touchable*>(object.getUserPointer());
}
inline Touchable& touchableOf(const btBroadphaseProxy& proxy) {
    return touchableOf(objectOf(proxy));
}
/// None for the compound of a body: its parts have theirs.
inline Collider* colliderOf(const btCollisionShape& shape) {
    return static_cast<Collider*>(shape.getUserPointer());
}

/// Calls for each collider of an object, with its shape and where that is in the world.
template <class Call>
void eachCollider(const btCollisionObject& object, Call&& call) {
    const btCollisionShape& shape = *object.getCollisionShape();
    const btTransform& pose = object.getWorldTransform();
    if (!shape.isCompound()) return call(*colliderOf(shape), shape, pose);
    const auto& compound = static_cast<const btCompoundShape&>(shape);
    for (int i = 0; i < compound.getNumChildShapes(); ++i) {
        const btCollisionShape& part = *compound.getChildShape(i);
        call(*colliderOf(part), part, pose * compound.getChildTransform(i));
    }
}

/// How a convex shape rests on the land; none when neither shape is land.
btCollisionAlgorithm* landAlgorithm(btCollisionDispatcher& dispatcher, const btCollisionObjectWrapper& a,
                                    const btCollisionObjectWrapper& b);

/// Decide who meets whom: first by the objects alone, then collider by collider.
std::unique_ptr<btOverlapFilterCallback> makePairFilter();
std::unique_ptr<btCollisionDispatcher> makeDispatcher(btCollisionConfiguration& configuration,
                                                      const PhysicsWorld& world);

}  // namespace platform
