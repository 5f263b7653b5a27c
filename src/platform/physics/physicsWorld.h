#pragma once

// Private to this folder: all that knows Bullet.
#include <btBulletDynamicsCommon.h>

#include <map>
#include <memory>
#include <utility>
#include <vector>

#include "platform/physics/physics.h"
#include "platform/ref.h"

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
btTransform poseOf(const SceneObject& object);
PhysicsWorld& worldOf(const Component& component);

/// A shape and where it sits in the frame of its collider's object.
class CollisionShape {
public:
    CollisionShape(std::unique_ptr<btCollisionShape> shape, const vec3& centre = vec3(0));
    std::unique_ptr<btCollisionShape> shape;
    btVector3 centre;
};

/// The gap between two convex shapes, below 0 where they overlap, and the direction from the second to the first.
struct Gap {
    btScalar distance;
    btVector3 normal;
};
Gap gapBetween(const btConvexShape& a, const btTransform& poseA, const btConvexShape& b, const btTransform& poseB);

/// How a convex shape rests on the land; none when neither shape is land.
btCollisionAlgorithm* landAlgorithm(btCollisionDispatcher& dispatcher, const btCollisionObjectWrapper& a,
                                    const btCollisionObjectWrapper& b);

/// What an object of Bullet stands for.
struct Touchable {
    enum class Kind { piece, land, ground, trigger, character, body };
    Kind kind = Kind::piece;
    Collider* collider = nullptr;  // none for a body, which has parts
    RigidBody* body = nullptr;
    const SceneObject* owner = nullptr;  // topmost object above with a body or a character; its parts never touch
    bool moves = false;                  // a body, a character, or a piece that rules carry about
    bool detects = true;
    long movedIn = 0;  // the step in which it last changed its place
};

struct Collider::State {
    std::unique_ptr<CollisionShape> shape;
    std::unique_ptr<btCollisionObject> object;  // none while it is a part of a body
    Touchable touchable;
    RigidBody* body = nullptr;  // a solid part, or a trigger that rides along
    bool queued = false, mustPlace = false;
    vec3 scale{1};
    long placedIn = 0;
    unsigned long number = 0;  // in order of enabling
    struct Inside {
        Ref<Collider> other;
        long seenIn;
    };
    std::vector<Inside> inside;  // a trigger's guests
};

struct RigidBody::State {
    std::unique_ptr<btCompoundShape> shape;
    std::unique_ptr<btRigidBody> body;
    Touchable touchable;
    std::vector<Collider*> parts;
    btVector3 centre{0, 0, 0};                                      // of mass, in the object's frame
    btVector3 force{0, 0, 0}, torque{0, 0, 0};                      // for the next step
    btTransform before = btTransform::getIdentity(), now = before;  // the object's pose at the last two steps
    vec3 wantedPosition{0}, shownPosition{0};                       // last written to the object, and as it then read
    quat wantedRotation = noRotation, shownRotation = noRotation;
    vec3 scale{1};
    bool queued = false, mustBuild = false, wasMoved = false, partsMoved = false, stands = false;
    bool isDynamic() const { return !body->isStaticOrKinematicObject(); }
};

struct Joint::State {
    std::unique_ptr<btTypedConstraint> constraint;
    bool stale = true;
};

/// The physics of one game behind its public face: keeps Bullet's objects in line with the scene's, and finds out what
/// began to touch.
class PhysicsWorld {
public:
    explicit PhysicsWorld(Physics& physics);
    ~PhysicsWorld();

    // --- the scene tells
    void add(Collider& collider);
    void remove(Collider& collider);
    void replace(Collider& collider);  // its shape, layer, role or place in the tree changed
    void moved(Collider& collider, const SceneObject& origin, Mover mover);
    void add(RigidBody& body);
    void remove(RigidBody& body);
    void rebuild(RigidBody& body);
    void rehung(RigidBody& body);
    void moved(RigidBody& body, Mover mover);
    void add(Joint& joint);
    void remove(Joint& joint);

    /// Brings Bullet in line with all that was told. Every question and every step begins with it.
    void settle();

    // --- questions
    RayHit raycast(const vec3& origin, const vec3& direction, float length, LayerMask layers, Triggers triggers,
                   const SceneObject* except);
    std::vector<Collider*> overlapSphere(const vec3& centre, float radius, LayerMask layers, Triggers triggers);
    void walk(CharacterController& walker, const vec3& way);
    bool contains(const Collider& collider, const vec3& point);
    void refreshPairs(btCollisionObject& object);
    void refreshAll();

    int pairCount() const { return broadphase_->getOverlappingPairCache()->getNumOverlappingPairs(); }

    // --- a step
    void showTruePoses();
    void step();
    void showPosesBetween(float share);

    /// Whether these two stop or notice each other: layers, owners and ignored pairs.
    bool meet(const Collider& a, const Collider& b) const;
    void ignore(Collider& a, Collider& b);

private:
    struct Touch {
        Ref<Collider> a, b;
        btVector3 impulse{0, 0, 0}, point{0, 0, 0};  // the impulse is given to b
        int steps = 0;
        long lastIn = 0;
        bool reported = false;
    };
    struct TriggerEvent {
        Ref<Collider> trigger, other;
        bool entered;
    };

    void queue(Collider& collider);
    void queue(RigidBody& body);
    void insert(RigidBody& body);
    void place(Collider& collider);
    void takeOut(Collider& collider);
    void build(RigidBody& body);
    void placeParts(RigidBody& body);
    void takePose(RigidBody& body);
    void build(Joint& joint);
    void enter(btCollisionObject& object, LayerMask layers);
    void leave(btCollisionObject& object);
    void wakeAround(btCollisionObject& object);

    void beforeStep();
    void adoptPoses();
    void pushCharacters();
    void show(RigidBody& body, const btTransform& pose);
    void collectTouches();
    void collectTriggers();
    void testTrigger(Collider& trigger, const Touchable& other);
    void noteInside(Collider& trigger, Collider& other);
    void deliver();

    Physics& physics_;
    std::unique_ptr<btDefaultCollisionConfiguration> configuration_;
    std::unique_ptr<btCollisionDispatcher> dispatcher_;
    std::unique_ptr<btDbvtBroadphase> broadphase_;
    std::unique_ptr<btOverlapFilterCallback> filter_;
    std::unique_ptr<btSequentialImpulseConstraintSolver> solver_;
    std::unique_ptr<btDiscreteDynamicsWorld> bullet_;

    std::vector<RigidBody*> bodies_;  // parents before children
    std::vector<Collider*> triggers_;
    std::vector<CharacterController*> characters_;
    std::vector<Joint*> joints_;
    std::vector<Ref<Collider>> changedColliders_;
    std::vector<Ref<RigidBody>> changedBodies_;
    std::vector<std::unique_ptr<CollisionShape>> retired_;  // until the bodies that held them are built anew
    std::vector<std::pair<Ref<Collider>, Ref<Collider>>> ignored_;

    std::map<std::pair<unsigned long, unsigned long>, Touch> touches_;  // by the colliders' numbers
    std::vector<Touch> newTouches_;
    std::vector<TriggerEvent> triggerEvents_;
    long steps_ = 1;
    unsigned long numbers_ = 0;
    bool showing_ = false;         // poses are being written for the eye only
    bool inPhysicsCalls_ = false;  // else in the calls of a frame
    vec3 gravity_{0};
};

}  // namespace platform
