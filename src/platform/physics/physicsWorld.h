#pragma once

#include <map>
#include <utility>
#include <vector>

#include "platform/physics/rails.h"
#include "platform/ref.h"

namespace platform {

PhysicsWorld& worldOf(const Component& component);

struct Collider::State {
    std::unique_ptr<CollisionShape> shape;
    std::unique_ptr<btCollisionObject> object;  // none while it is a part of a body
    Touchable touchable;
    RigidBody* body = nullptr;  // a solid part, or a trigger that rides along
    bool queued = false, mustPlace = false;
    vec3 scale{1};
    long placedIn = 0;
    unsigned long number = 0;      // in order of enabling
    std::unique_ptr<Rails> rails;  // of a piece that rules carry about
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
    Rails rails;  // while it is kinematic
    bool queued = false, mustBuild = false, wasMoved = false, partsMoved = false, stands = false;
    bool isPutToSleep = false;  // until the next step, wherever it is placed meanwhile
    bool isDynamic() const { return !body->isStaticOrKinematicObject(); }
};

struct Joint::State {
    std::unique_ptr<btTypedConstraint> constraint;
    bool stale = true;
};

/// The physics of one game behind its public face. What the scene tells is queued; `settle` brings Bullet's objects in
/// line with it before each question and each step; after a step the objects follow their bodies, and the rules hear of
/// all encounters (encounters.h).
class PhysicsWorld {
public:
    explicit PhysicsWorld(Physics& physics);
    ~PhysicsWorld();

    // --- the scene tells (physicsWorld.cpp)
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

    /// Whether these two stop or notice each other: layers and ignored pairs.
    bool meet(const Collider& a, const Collider& b) const;
    void ignore(Collider& a, Collider& b);
    void refreshAll();  // after a change of the layers that meet

    /// Brings Bullet in line with all that was told (settling.cpp).
    void settle();

    // --- questions (queries.cpp, walking.cpp)
    void raycast(std::span<const Physics::Ray> rays, std::span<RayHit> hits, LayerMask layers, Triggers triggers,
                 const SceneObject* except);
    RayHit raycast(const vec3& origin, const vec3& direction, float length, LayerMask layers, Triggers triggers,
                   const SceneObject* except);
    std::vector<Collider*> overlapSphere(const vec3& centre, float radius, LayerMask layers, Triggers triggers);
    bool contains(const Collider& collider, const vec3& point);
    int pairCount() const { return broadphase_->getOverlappingPairCache()->getNumOverlappingPairs(); }
    void walk(CharacterController& walker, const vec3& way);

    /// The faces of the hull around some points. They take long to find, and whoever comes back from a pool has the
    /// same as before, like all of its model (shapes.cpp).
    const std::vector<HullShape::Face>& facesAround(const std::vector<vec3>& points);

    // --- a step (stepping.cpp)
    void showTruePoses();
    void step();
    void showPosesBetween(float share);

private:
    class Encounters;
    struct Bulk {  // of a body
        btVector3 size, inertia;
    };

    void queue(Collider& collider);
    void queue(RigidBody& body);
    void insert(RigidBody& body);
    void enter(btCollisionObject& object, LayerMask layers);
    void leave(btCollisionObject& object);
    void refreshPairs(btCollisionObject& object);
    void wakeAround(btCollisionObject& object);

    void settle(Collider& collider);
    void settle(RigidBody& body);
    void updateBounds(btCollisionObject& object);
    void place(Collider& collider);
    void takeOut(Collider& collider);
    void build(RigidBody& body);
    Bulk putTogether(RigidBody& body);
    void placeParts(RigidBody& body);
    void takePose(RigidBody& body);
    void build(Joint& joint);

    void prepareBodies();
    void adoptPoses();
    void pushCharacters();
    void show(RigidBody& body, const btTransform& pose);

    Physics& physics_;
    std::unique_ptr<btDefaultCollisionConfiguration> configuration_;
    std::unique_ptr<btCollisionDispatcher> dispatcher_;
    std::unique_ptr<btDbvtBroadphase> broadphase_;
    std::unique_ptr<btOverlapFilterCallback> filter_;
    std::unique_ptr<btSequentialImpulseConstraintSolver> solver_;
    std::unique_ptr<btDiscreteDynamicsWorld> bullet_;
    std::unique_ptr<Encounters> encounters_;

    std::vector<RigidBody*> bodies_;  // parents before children
    std::vector<Collider*> triggers_;
    std::vector<Collider*> carried_;  // pieces on rails
    std::vector<CharacterController*> characters_;
    std::vector<Joint*> joints_;
    std::vector<Ref<Collider>> changedColliders_;
    std::vector<Ref<RigidBody>> changedBodies_;
    std::vector<std::unique_ptr<CollisionShape>> retired_;  // until the bodies that held them are built anew
    std::vector<std::pair<Ref<Collider>, Ref<Collider>>> ignored_;

    struct PointOrder {
        bool operator()(const std::vector<vec3>& a, const std::vector<vec3>& b) const;
    };
    std::map<std::vector<vec3>, std::vector<HullShape::Face>, PointOrder> hulls_;

    long steps_ = 1;
    unsigned long numbers_ = 0;
    bool showing_ = false;         // poses are being written for the eye only
    bool inPhysicsCalls_ = false;  // else in the calls of a frame
    vec3 gravity_{0};
};

}  // namespace platform
