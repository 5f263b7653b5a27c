#include <BulletCollision/NarrowPhaseCollision/btGjkEpa2.h>

#include <algorithm>

#include "platform/engine.h"
#include "platform/physics/physicsWorld.h"

namespace platform {

namespace {

using Kind = Touchable::Kind;

Touchable& touchableOf(const btBroadphaseProxy& proxy) {
    return *static_cast<Touchable*>(static_cast<btCollisionObject*>(proxy.m_clientObject)->getUserPointer());
}

bool isAtOrBelow(const SceneObject* object, const SceneObject* above) {
    while (object && object != above) object = object->parent();
    return object;
}

bool holds(const btCollisionShape& shape, const btTransform& pose, const btVector3& point) {
    if (!shape.isConvex()) return false;
    if (shape.getShapeType() == BOX_SHAPE_PROXYTYPE) {
        btVector3 local = pose.invXform(point).absolute();
        btVector3 half = static_cast<const btBoxShape&>(shape).getHalfExtentsWithMargin();
        return local.x() <= half.x() && local.y() <= half.y() && local.z() <= half.z();
    }
    btSphereShape dot(0);
    return gapBetween(dot, btTransform(btQuaternion::getIdentity(), point), static_cast<const btConvexShape&>(shape),
                      pose)
               .distance <= 0;
}

/// What a query may see at all.
struct Sight {
    LayerMask layers;
    Triggers triggers;
    const SceneObject* except = nullptr;

    bool sees(const btBroadphaseProxy& proxy) const {
        const Touchable& object = touchableOf(proxy);
        if (!object.detects || !(static_cast<LayerMask>(proxy.m_collisionFilterGroup) & layers)) return false;
        if (object.kind == Kind::trigger && triggers == Triggers::hidden) return false;
        return !except || !isAtOrBelow(object.body ? &object.body->object() : &object.collider->object(), except);
    }
    bool sees(const Collider& part) const { return layers & layerBit(part.object().layer()); }
};

/// Looks at all shapes whose bounds a ray meets, and keeps the nearest.
class NearestHit : public btBroadphaseRayCallback {
public:
    NearestHit(const Sight& sight, const btVector3& from, const btVector3& way, btScalar length)
        : sight_(sight), from_(from), way_(way), nearest_(length) {
        for (int axis = 0; axis < 3; ++axis) {
            m_rayDirectionInverse[axis] = way[axis] == 0 ? BT_LARGE_FLOAT : 1 / way[axis];
            m_signs[axis] = m_rayDirectionInverse[axis] < 0;
        }
        m_lambda_max = length;
    }

    RayHit hit;

    bool process(const btBroadphaseProxy* proxy) override {
        if (!sight_.sees(*proxy)) return true;
        auto& object = *static_cast<btCollisionObject*>(proxy->m_clientObject);
        const btCollisionShape& shape = *object.getCollisionShape();
        if (!shape.isCompound()) {
            test(object, shape, object.getWorldTransform());
            return true;
        }
        auto& compound = static_cast<const btCompoundShape&>(shape);
        for (int i = 0; i < compound.getNumChildShapes(); ++i)
            test(object, *compound.getChildShape(i), object.getWorldTransform() * compound.getChildTransform(i));
        return true;
    }

private:
    void test(btCollisionObject& object, const btCollisionShape& shape, const btTransform& pose) {
        auto* collider = static_cast<Collider*>(shape.getUserPointer());
        if (!collider || !sight_.sees(*collider)) return;
        if (shape.getShapeType() == BOX_SHAPE_PROXYTYPE)
            testBox(*collider, shape, pose);
        else if (auto* land = dynamic_cast<Land*>(collider))
            testLand(*land, pose.getOrigin().y());
        else
            testOther(*collider, object, shape, pose);
    }

    void testLand(Land& land, btScalar height) {
        // What lies on the land is reported in its place, even where both are equally high.
        constexpr btScalar handicap = 0.05;
        const btScalar distance = (height - from_.y()) / way_.y();
        if (!(distance >= 0 && distance <= nearest_ - (hit ? handicap : 0))) return;
        if (!land.isDryAt(fromBullet(from_ + way_ * distance))) return;
        keep(land, distance, btVector3(0, way_.y() > 0 ? -1 : 1, 0));
        nearest_ += handicap;
    }

    /// Most things are boxes, and Bullet's general way takes several times as long.
    void testBox(Collider& collider, const btCollisionShape& shape, const btTransform& pose) {
        const btVector3 half = static_cast<const btBoxShape&>(shape).getHalfExtentsWithMargin();
        const btVector3 from = pose.invXform(from_), way = way_ * pose.getBasis();
        btScalar entry = -BT_LARGE_FLOAT, exit = BT_LARGE_FLOAT;
        int side = 0;
        for (int axis = 0; axis < 3; ++axis) {
            if (std::abs(way[axis]) < 1e-12) {
                if (std::abs(from[axis]) > half[axis]) return;
                continue;
            }
            const btScalar reach = way[axis] > 0 ? half[axis] : -half[axis];
            const btScalar in = (-reach - from[axis]) / way[axis], out = (reach - from[axis]) / way[axis];
            if (in > entry) entry = in, side = axis;
            exit = std::min(exit, out);
        }
        if (entry < 0 || entry > exit) return;  // below 0: it starts inside, or the box lies behind
        btVector3 normal(0, 0, 0);
        normal[side] = way[side] > 0 ? -1 : 1;
        keep(collider, entry, pose.getBasis() * normal);
    }

    void testOther(Collider& collider, btCollisionObject& object, const btCollisionShape& shape,
                   const btTransform& pose) {
        btCollisionWorld::ClosestRayResultCallback result(from_, from_ + way_ * nearest_);
        btCollisionWorld::rayTestSingle(btTransform(btQuaternion::getIdentity(), from_),
                                        btTransform(btQuaternion::getIdentity(), result.m_rayToWorld), &object, &shape,
                                        pose, result);
        if (!result.hasHit() || holds(shape, pose, from_)) return;
        const btVector3 normal = result.m_hitNormalWorld;
        keep(collider, result.m_closestHitFraction * nearest_, normal.dot(way_) > 0 ? -normal : normal);
    }

    void keep(Collider& collider, btScalar distance, const btVector3& normal) {
        if (distance > nearest_) return;
        hit = {&collider, fromBullet(from_ + way_ * distance), fromBullet(normal), static_cast<float>(distance)};
        nearest_ = distance;
    }

    const Sight& sight_;
    btVector3 from_, way_;
    btScalar nearest_;
};

}  // namespace

RayHit PhysicsWorld::raycast(const vec3& origin, const vec3& direction, float length, LayerMask layers,
                             Triggers triggers, const SceneObject* except) {
    settle();
    vec3 way = normalized(direction);
    if (length <= 0 || way == vec3(0)) return {};
    const Sight sight{layers, triggers, except};
    const btVector3 from = toBullet(origin), direct = toBullet(way);
    NearestHit nearest(sight, from, direct, length);
    broadphase_->rayTest(from, from + direct * length, nearest);
    return nearest.hit;
}

std::vector<Collider*> PhysicsWorld::overlapSphere(const vec3& centre, float radius, LayerMask layers,
                                                   Triggers triggers) {
    settle();
    struct Finder : btBroadphaseAabbCallback {
        Sight sight;
        btSphereShape ball{1};
        btTransform place;
        std::vector<Collider*> found;

        void test(const btCollisionShape& shape, const btTransform& pose) {
            auto* collider = static_cast<Collider*>(shape.getUserPointer());
            if (!collider || !shape.isConvex() || !sight.sees(*collider)) return;
            if (gapBetween(ball, place, static_cast<const btConvexShape&>(shape), pose).distance <= 0)
                found.push_back(collider);
        }
        bool process(const btBroadphaseProxy* proxy) override {
            if (!sight.sees(*proxy)) return true;
            auto& object = *static_cast<btCollisionObject*>(proxy->m_clientObject);
            const btCollisionShape& shape = *object.getCollisionShape();
            if (!shape.isCompound()) {
                test(shape, object.getWorldTransform());
                return true;
            }
            auto& compound = static_cast<const btCompoundShape&>(shape);
            for (int i = 0; i < compound.getNumChildShapes(); ++i)
                test(*compound.getChildShape(i), object.getWorldTransform() * compound.getChildTransform(i));
            return true;
        }
    } finder;
    finder.sight = {layers, triggers};
    finder.ball.setUnscaledRadius(radius);
    finder.place = btTransform(btQuaternion::getIdentity(), toBullet(centre));
    btVector3 reach(radius, radius, radius);
    broadphase_->aabbTest(toBullet(centre) - reach, toBullet(centre) + reach, finder);
    return finder.found;
}

bool PhysicsWorld::contains(const Collider& collider, const vec3& point) {
    if (!collider.state_) return false;
    settle();
    btTransform pose = poseOf(collider.object());
    pose.setOrigin(pose * collider.state_->shape->centre);
    return holds(*collider.state_->shape->shape, pose, toBullet(point));
}

// --- characters

namespace {

/// Something that may be in a character's way.
struct Obstacle {
    const btConvexShape* shape;
    btTransform pose;
    btVector3 low, high;

    Obstacle(const btConvexShape& shape, const btTransform& pose) : shape(&shape), pose(pose) {
        shape.getAabb(pose, low, high);
    }
    bool isNear(const btVector3& otherLow, const btVector3& otherHigh) const {
        return TestAabbAgainstAabb2(low, high, otherLow, otherHigh);
    }
};

struct Hit {
    btScalar distance;  // along the way
    btVector3 normal;
};

constexpr btScalar skin = 0.005;  // distance that a character keeps from walls

/// How far a shape gets along a way before it touches something, by steps that are safe for convex shapes.
Hit sweep(const btConvexShape& shape, btVector3 from, const btVector3& direction, btScalar length,
          const std::vector<Obstacle>& obstacles) {
    Hit first{length, btVector3(0, 0, 0)};
    btVector3 low, high, margin(skin, skin, skin);
    shape.getAabb(btTransform(btQuaternion::getIdentity(), from), low, high);
    low.setMin(low + direction * length);
    high.setMax(high + direction * length);
    for (const Obstacle& obstacle : obstacles) {
        if (!obstacle.isNear(low - margin, high + margin)) continue;
        btScalar travelled = 0;
        for (int tries = 0; tries < 16 && travelled < first.distance; ++tries) {
            btTransform pose(btQuaternion::getIdentity(), from + direction * travelled);
            Gap gap = gapBetween(shape, pose, *obstacle.shape, obstacle.pose);
            btScalar approach = -direction.dot(gap.normal);
            if (approach <= 1e-3) break;  // moves along it or away
            if (gap.distance <= skin) {
                first = {travelled, gap.normal};
                break;
            }
            travelled += std::max((gap.distance - skin * 0.5) / approach, btScalar(1e-4));
        }
    }
    return first;
}

}  // namespace

/// Moves first level, with a capsule that is lifted over kerbs, then down onto what is below.
void PhysicsWorld::walk(CharacterController& walker, const vec3& way) {
    settle();
    vec3 start = walker.object().position();
    auto finish = [&](const vec3& end) {
        float time = inPhysicsCalls_ ? Clock::physicsStep : physics_.engine_.clock.frameTime();
        if (time > 0) walker.velocity_ = (end - start) / time;
        if (end != start) walker.object().setPosition(end);
    };
    if (!walker.state_ || !walker.detects_) return finish(start + way);

    const auto& capsule = static_cast<const btCapsuleShape&>(*walker.state_->shape->shape);
    btVector3 centre = toBullet(start) + walker.state_->shape->centre;
    btScalar radius = capsule.getRadius(), half = capsule.getHalfHeight();
    btScalar lift = std::min<btScalar>(walker.stepHeight, 2 * half);
    btCapsuleShape lifted(radius, 2 * half - lift);
    btVector3 liftedBy(0, lift / 2, 0);

    struct Finder : btBroadphaseAabbCallback {
        const PhysicsWorld& world;
        const CharacterController& walker;
        std::vector<Obstacle> obstacles;
        Land* land = nullptr;
        Finder(const PhysicsWorld& world, const CharacterController& walker) : world(world), walker(walker) {}

        void add(const btCollisionShape& shape, const btTransform& pose) {
            auto* collider = static_cast<Collider*>(shape.getUserPointer());
            if (collider && world.meet(walker, *collider))
                obstacles.emplace_back(static_cast<const btConvexShape&>(shape), pose);
        }
        bool process(const btBroadphaseProxy* proxy) override {
            const Touchable &other = touchableOf(*proxy), &self = walker.state_->touchable;
            if (!other.detects || other.kind == Kind::trigger || other.kind == Kind::ground) return true;
            if (other.owner && other.owner == self.owner) return true;
            auto& object = *static_cast<btCollisionObject*>(proxy->m_clientObject);
            const btCollisionShape& shape = *object.getCollisionShape();
            if (other.kind == Kind::land) {
                if (world.meet(walker, *other.collider)) land = static_cast<Land*>(other.collider);
            } else if (shape.isCompound()) {
                auto& compound = static_cast<const btCompoundShape&>(shape);
                for (int i = 0; i < compound.getNumChildShapes(); ++i)
                    add(*compound.getChildShape(i), object.getWorldTransform() * compound.getChildTransform(i));
            } else {
                add(shape, object.getWorldTransform());
            }
            return true;
        }
    } finder(*this, walker);
    btVector3 reach(radius, half + radius + walker.stepHeight, radius), end = centre + toBullet(way);
    btVector3 low = centre, high = centre;
    low.setMin(end);
    high.setMax(end);
    broadphase_->aabbTest(low - reach, high + reach, finder);

    // Out of what it already overlaps, such as a car that has driven into it.
    bool overlaps = true;
    for (int tries = 0; tries < 3 && overlaps; ++tries) {
        overlaps = false;
        for (const Obstacle& obstacle : finder.obstacles) {
            btTransform pose(btQuaternion::getIdentity(), centre + liftedBy);
            btVector3 low, high;
            lifted.getAabb(pose, low, high);
            if (!obstacle.isNear(low, high)) continue;
            Gap gap = gapBetween(lifted, pose, *obstacle.shape, obstacle.pose);
            if (gap.distance >= 0) continue;
            centre -= gap.normal * gap.distance;
            overlaps = true;
        }
    }

    // Level: along walls, up to three of them. Slopes that can be walked are left to the way down.
    btScalar steepest = std::cos(walker.slopeLimit * degreesToRadians);
    btVector3 rest(way.x, 0, way.z);
    for (int walls = 0; walls < 4; ++walls) {
        btScalar length = rest.length();
        if (length < 1e-6) break;
        btVector3 direction = rest / length;
        Hit hit = sweep(lifted, centre + liftedBy, direction, length, finder.obstacles);
        centre += direction * hit.distance;
        if (hit.normal.isZero()) break;
        rest = direction * (length - hit.distance);
        btVector3 normal = hit.normal;
        if (normal.y() > steepest) {  // uphill
            btScalar climb = -rest.dot(normal) / normal.y();
            centre.setY(centre.y() + climb + skin);
            continue;
        }
        normal.setY(0);
        if (normal.isZero()) break;
        normal.normalize();
        rest -= normal * rest.dot(normal);
    }

    // Up or down.
    walker.grounded_ = false;
    btScalar feet = half + radius;
    if (way.y > 0) {
        centre.setY(centre.y() + sweep(capsule, centre, btVector3(0, 1, 0), way.y, finder.obstacles).distance);
    } else {
        btScalar drop = lift - way.y;
        Hit hit = sweep(lifted, centre + liftedBy, btVector3(0, -1, 0), drop, finder.obstacles);
        // The lifted capsule's lower end starts one step above the feet.
        if (!hit.normal.isZero()) {
            walker.grounded_ = hit.normal.y() > steepest;
            centre.setY(centre.y() + lift - hit.distance);
        } else {
            centre.setY(centre.y() + way.y);
        }
    }
    if (finder.land) {
        btScalar floor = finder.land->object().position().y + feet;
        vec3 point = fromBullet(centre);
        bool wasAbove = start.y + walker.state_->shape->centre.y() - feet > floor - feet - walker.stepHeight;
        if (wasAbove && centre.y() <= floor + skin && finder.land->isDryAt(point)) {
            centre.setY(std::max(centre.y(), floor));
            walker.grounded_ = true;
        }
    }
    finish(fromBullet(centre - walker.state_->shape->centre));
}

}  // namespace platform
