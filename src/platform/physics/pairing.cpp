/*
 * Sorts out in stages which pairs Bullet computes contacts for. The pair filter judges whole
 * objects by movement, owner, layer and kind; the dispatcher then drops pairs with a trigger, and
 * when it picks an algorithm for two shapes it checks fenders, layers and ignored pairs. Bullet
 * keeps a pair and its algorithm once made, so after a change of what is read here the object has
 * to leave the world and enter again.
 */
#include <BulletCollision/CollisionDispatch/btEmptyCollisionAlgorithm.h>

#include "platform/physics/physicsWorld.h"

namespace platform {

namespace {

using Kind = Touchable::Kind;

/// Decides which objects may meet at all, before any shape is looked at.
class PairFilter : public btOverlapFilterCallback {
public:
    bool needBroadphaseCollision(btBroadphaseProxy* proxyA, btBroadphaseProxy* proxyB) const override {
        const Touchable &a = touchableOf(*proxyA), &b = touchableOf(*proxyB);
        if (!a.moves && !b.moves) return false;
        // Many objects may have no owner, so a null owner must not count as a shared one.
        if (!a.detects || !b.detects || (a.owner && a.owner == b.owner)) return false;
        // One direction is enough, because Physics::setCollides writes the layer table
        // symmetrically. An object can carry the bits of several layers, so passing here does not
        // yet mean that two given parts may meet.
        if (!(proxyA->m_collisionFilterGroup & proxyB->m_collisionFilterMask)) return false;
        if (a.kind == Kind::ground || b.kind == Kind::ground) return false;
        bool triggers = a.kind == Kind::trigger || b.kind == Kind::trigger;
        // Two triggers may pair with each other. The pair is kept for its overlap alone, since the
        // dispatcher makes no contacts of it.
        if (triggers) return a.kind != Kind::land && b.kind != Kind::land;
        if (isPushed(a) || isPushed(b)) return true;
        // Characters find their own way around all else, but what rules carry about still pushes them.
        return (a.kind == Kind::character && isCarried(b)) || (b.kind == Kind::character && isCarried(a));
    }

private:
    static bool isCarried(const Touchable& object) {
        return object.kind == Kind::body || (object.kind == Kind::piece && object.moves);
    }
    // The kind is tested first, so that `body` is read only where it belongs. Kinematic bodies do
    // not count as pushed, so two of them, or one and a piece, get no pair.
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

    // Bullet asks here for whole shapes and again for the children of a compound, so the parts of
    // a body are judged one by one. A shape without a collider passes unjudged.
    btCollisionAlgorithm* findAlgorithm(const btCollisionObjectWrapper* a, const btCollisionObjectWrapper* b,
                                        btPersistentManifold* manifold, ebtDispatcherQueryType query) override {
        Collider *first = colliderOf(*a->getCollisionShape()), *second = colliderOf(*b->getCollisionShape());
        // When both objects have fenders, only these meet. When one has them, its other parts meet
        // the other object as usual, and its fenders meet nothing, since `meet` refuses a fender
        // against any other role.
        const bool byFenders = hasFender(*a) && hasFender(*b);
        const auto isMeant = [&](const Collider& part) { return !byFenders || part.role() == Collider::Role::fender; };
        if (!first || !second || (isMeant(*first) && isMeant(*second) && world_.meet(*first, *second))) {
            btCollisionAlgorithm* onLand = landAlgorithm(*this, *a, *b);
            return onLand ? onLand : btCollisionDispatcher::findAlgorithm(a, b, manifold, query);
        }
        // Bullet's compound code calls the algorithm it gets without looking, so a refused pair
        // gets one that does nothing instead of null.
        btCollisionAlgorithmConstructionInfo info(this, 1);
        info.m_manifold = manifold;
        return nothing_.CreateCollisionAlgorithm(info, a, b);
    }

private:
    static bool hasFender(const btCollisionObjectWrapper& part) {
        return touchableOf(*part.getCollisionObject()).hasFender;
    }

    const PhysicsWorld& world_;
    btEmptyAlgorithm::CreateFunc nothing_;
};

}  // namespace

std::unique_ptr<btOverlapFilterCallback> makePairFilter() {
    return std::make_unique<PairFilter>();
}

std::unique_ptr<btCollisionDispatcher> makeDispatcher(btCollisionConfiguration& configuration,
                                                      const PhysicsWorld& world) {
    // The world is still being constructed when it asks for its dispatcher, so the reference is
    // only stored here.
    return std::make_unique<Dispatcher>(&configuration, world);
}

}  // namespace platform
