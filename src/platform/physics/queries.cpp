/*
 * Answers rays, sphere overlaps and point tests. The questions settle the world before they look,
 * so that what rules have just written counts. The broadphase then offers objects by their bounds,
 * Sight drops what the query may not see, first whole objects and then single parts, and an exact
 * test by kind of shape decides. For rays, NearestHit holds the distance of the best hit so far as
 * the limit for the shapes that follow.
 */
#include <BulletCollision/NarrowPhaseCollision/btGjkEpa2.h>

#include <algorithm>

#include "platform/physics/physicsWorld.h"

namespace platform {

namespace {

// Climbs from `object` to the root. The result is false when either pointer is null.
bool isAtOrBelow(const SceneObject* object, const SceneObject* above) {
    while (object && object != above) object = object->parent();
    return object;
}

// Whether a point lies in a solid, its surface included. Shapes that are not convex hold nothing.
bool holds(const btCollisionShape& shape, const btTransform& pose, const btVector3& point) {
    if (!shape.isConvex()) return false;
    if (shape.getShapeType() == BOX_SHAPE_PROXYTYPE) {
        btVector3 local = pose.invXform(point).absolute();
        btVector3 half = static_cast<const btBoxShape&>(shape).getHalfExtentsWithMargin();
        return local.x() <= half.x() && local.y() <= half.y() && local.z() <= half.z();
    }
    // A sphere of radius 0 stands for the point, so the general test of convex shapes can be used.
    btSphereShape dot(0);
    return overlap(dot, btTransform(btQuaternion::getIdentity(), point), static_cast<const btConvexShape&>(shape),
                   pose);
}

/// What a query may see at all.
struct Sight {
    LayerMask layers;
    Triggers triggers;
    const SceneObject* except = nullptr;

    bool sees(const btBroadphaseProxy& proxy) const {
        const Touchable& object = touchableOf(proxy);
        // The group may join the layers of several parts, so a body that passes here still has its
        // parts checked one by one below.
        if (!object.detects || !(static_cast<LayerMask>(proxy.m_collisionFilterGroup) & layers)) return false;
        if (object.kind == Touchable::Kind::trigger && triggers == Triggers::hidden) return false;
        // For a body its own object decides, so its parts are left out together or not at all: a
        // body at or below `except` is passed by, one above it is still seen.
        return !except || !isAtOrBelow(object.body ? &object.body->object() : &object.collider->object(), except);
    }
    bool sees(const Collider& part) const {
        return part.role() != Collider::Role::fender && layers & layerBit(part.object().layer());
    }
};

/// Looks at all shapes whose bounds a ray meets, and keeps the nearest.
class NearestHit : public btBroadphaseRayCallback {
public:
    // Distances are counted in lengths of `way`, so it must be a unit vector for them to be world
    // distances. An axis along which the ray does not move gets a huge inverse instead of a
    // division by zero.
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
        if (sight_.sees(*proxy)) look(*proxy);
        return true;
    }

    // The same test of bounds that the broadphase makes for a single ray. It uses the current
    // limit, so once something is hit, objects farther off are skipped.
    bool meets(const btBroadphaseProxy& proxy) const {
        const btVector3 bounds[2] = {proxy.m_aabbMin, proxy.m_aabbMax};
        btScalar entry = 0;
        return btRayAabb2(from_, m_rayDirectionInverse, m_signs, bounds, entry, 0, nearest_);
    }

    void look(const btBroadphaseProxy& proxy) {
        btCollisionObject& object = objectOf(proxy);
        eachCollider(object, [&](Collider& collider, const auto& shape, const auto& pose) {
            if (!sight_.sees(collider)) return;
            // The cheap comparisons of type come first; the dynamic_cast is tried only for what is
            // neither box nor hull. Land is tested as a level plane at the height of its pose,
            // without its shape.
            if (shape.getShapeType() == BOX_SHAPE_PROXYTYPE)
                testBox(collider, shape, pose);
            else if (shape.getShapeType() == CONVEX_HULL_SHAPE_PROXYTYPE)
                testHull(collider, static_cast<const HullShape&>(shape), pose);
            else if (auto* land = dynamic_cast<Land*>(&collider))
                testLand(*land, pose.getOrigin().y());
            else
                testOther(collider, object, shape, pose);
        });
    }

private:
    void testLand(Land& land, btScalar height) {
        // What lies on the land is reported in its place, even where both are equally high.
        constexpr btScalar handicap = 0.05;
        // From height 10 with way_.y() = -0.5, land at 0 is met at (0 - 10) / -0.5 = 20. A level
        // ray divides by zero, and the negated condition below refuses the infinity or NaN that
        // results.
        const btScalar distance = (height - from_.y()) / way_.y();
        if (!(distance >= 0 && distance <= nearest_ - (hit ? handicap : 0))) return;
        if (!land.isDryAt(fromBullet(from_ + way_ * distance))) return;
        keep(land, distance, btVector3(0, way_.y() > 0 ? -1 : 1, 0));
        // The handicap works in either order of finding. With a crate already hit at 20, land at
        // 20 loses against 19.95; with land kept first at 20, the limit becomes 20.05 and a crate
        // at 20.03 still replaces it.
        nearest_ += handicap;
    }

    /// Where the ray's line runs through a box: nowhere when it would leave before it enters.
    struct Crossing {
        btScalar entry = -BT_LARGE_FLOAT, exit = BT_LARGE_FLOAT;
        int side = 0;  // axis of the face where it enters
    };

    // Cuts the line with the three pairs of faces of a box centred on the origin, and keeps the
    // latest entry and the earliest exit. From -5 along +1 with half 2, one axis gives an entry at
    // 3 and an exit at 7.
    static Crossing cross(const btVector3& from, const btVector3& way, const btVector3& half) {
        Crossing crossing;
        for (int axis = 0; axis < 3; ++axis) {
            if (std::abs(way[axis]) < 1e-12) {
                // The line runs beside the box. Entry and exit are then both hugely negative,
                // which testBox refuses by its entry and mayMeet by its exit.
                if (std::abs(from[axis]) > half[axis]) return {.exit = -BT_LARGE_FLOAT};
                continue;
            }
            const btScalar reach = way[axis] > 0 ? half[axis] : -half[axis];
            const btScalar in = (-reach - from[axis]) / way[axis], out = (reach - from[axis]) / way[axis];
            if (in > crossing.entry) crossing.entry = in, crossing.side = axis;
            crossing.exit = std::min(crossing.exit, out);
        }
        return crossing;
    }

    /// Most things are boxes, and Bullet's general way takes several times as long.
    void testBox(Collider& collider, const btCollisionShape& shape, const btTransform& pose) {
        // A vector times a matrix applies the inverse rotation, which brings the way into the
        // box's frame. Its length stays the same, so distances found there hold in the world.
        const btVector3 way = way_ * pose.getBasis();
        const auto [entry, exit, side] =
            cross(pose.invXform(from_), way, static_cast<const btBoxShape&>(shape).getHalfExtentsWithMargin());
        if (entry < 0 || entry > exit) return;  // below 0: it starts inside, or the box lies behind
        btVector3 normal(0, 0, 0);
        normal[side] = way[side] > 0 ? -1 : 1;
        keep(collider, entry, pose.getBasis() * normal);
    }

    /// Like a box: the ray is inside once it has passed all faces that look towards it.
    void testHull(Collider& collider, const HullShape& hull, const btTransform& pose) {
        const btVector3 from = pose.invXform(from_), way = way_ * pose.getBasis();
        // Starting at -1 leaves the entry negative when the ray begins inside all faces, so such a
        // hull is not reported. The exit starts at the current limit, which rules out hulls
        // farther off.
        btScalar entry = -1, exit = nearest_;
        btVector3 side(0, 0, 0);
        for (const auto& [normal, height] : hull.faces) {
            const btScalar above = normal.dot(from) - height, rise = normal.dot(way);
            // Outside this face and not coming closer: the ray can never get in.
            if (above > 0 && rise >= 0) return;
            if (rise > 0)
                exit = std::min(exit, -above / rise);
            else if (above > entry * -rise)
                entry = above / -rise, side = normal;
        }
        if (entry >= 0 && entry <= exit) keep(collider, entry, pose.getBasis() * side);
    }

    /// The ray mostly misses the box around the shape too.
    bool mayMeet(const btCollisionShape& shape, const btTransform& pose) const {
        btVector3 low, high;
        shape.getAabb(btTransform::getIdentity(), low, high);
        // The bounds need not be centred on the shape's origin, so the start is shifted by their
        // middle, as `cross` expects. A start inside the bounds passes, since the shape itself may
        // still lie ahead.
        const auto [entry, exit, side] =
            cross(pose.invXform(from_) - (low + high) / 2, way_ * pose.getBasis(), (high - low) / 2);
        return exit >= 0 && entry <= std::min(exit, nearest_);
    }

    void testOther(Collider& collider, btCollisionObject& object, const btCollisionShape& shape,
                   const btTransform& pose) {
        if (!mayMeet(shape, pose)) return;
        // The test ray ends at the current limit, so the fraction found is a share of that limit:
        // 0.25 of 40 means a distance of 10.
        btCollisionWorld::ClosestRayResultCallback result(from_, from_ + way_ * nearest_);
        btCollisionWorld::rayTestSingle(btTransform(btQuaternion::getIdentity(), from_),
                                        btTransform(btQuaternion::getIdentity(), result.m_rayToWorld), &object, &shape,
                                        pose, result);
        if (!result.hasHit() || holds(shape, pose, from_)) return;
        const btVector3 normal = result.m_hitNormalWorld;
        // The normal is turned to face the ray, whichever side of a surface was hit.
        keep(collider, result.m_closestHitFraction * nearest_, normal.dot(way_) > 0 ? -normal : normal);
    }

    void keep(Collider& collider, btScalar distance, const btVector3& normal) {
        // An equal distance still replaces the earlier hit.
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

// Collects candidates once, from a box around all rays, and tests each ray against that list. This
// pays when the rays lie close together; scattered ones make the box large. Directions are used as
// given, so they should have unit length, and `hits` needs room for one entry per ray.
void PhysicsWorld::raycast(std::span<const Physics::Ray> rays, std::span<RayHit> hits, LayerMask layers,
                           Triggers triggers, const SceneObject* except) {
    settle();
    struct Finder : btBroadphaseAabbCallback {
        Sight sight;
        std::vector<const btBroadphaseProxy*> found;

        bool process(const btBroadphaseProxy* proxy) override {
            if (sight.sees(*proxy)) found.push_back(proxy);
            return true;
        }
    } finder;
    finder.sight = {layers, triggers, except};
    // Inside out at first, so that the first end of a ray sets both corners.
    btVector3 low(BT_LARGE_FLOAT, BT_LARGE_FLOAT, BT_LARGE_FLOAT), high = -low;
    for (const Physics::Ray& ray : rays)
        for (const vec3& end : {ray.origin, ray.origin + ray.direction * ray.length}) {
            low.setMin(toBullet(end));
            high.setMax(toBullet(end));
        }
    broadphase_->aabbTest(low, high, finder);
    for (size_t i = 0; i < rays.size(); ++i) {
        NearestHit nearest(finder.sight, toBullet(rays[i].origin), toBullet(rays[i].direction), rays[i].length);
        for (const btBroadphaseProxy* proxy : finder.found)
            if (nearest.meets(*proxy)) nearest.look(*proxy);
        // Written for a miss too, so nothing from an earlier call is left behind.
        hits[i] = nearest.hit;
    }
}

std::vector<Collider*> PhysicsWorld::overlapSphere(const vec3& centre, float radius, LayerMask layers,
                                                   Triggers triggers) {
    settle();
    struct Finder : btBroadphaseAabbCallback {
        Sight sight;
        btSphereShape ball{1};
        btTransform place;
        std::vector<Collider*> found;

        bool process(const btBroadphaseProxy* proxy) override {
            if (!sight.sees(*proxy)) return true;
            eachCollider(objectOf(*proxy), [&](Collider& collider, const auto& shape, const auto& pose) {
                // Only convex shapes can be tested against the ball; others are not reported.
                if (!shape.isConvex() || !sight.sees(collider)) return;
                if (overlap(ball, place, static_cast<const btConvexShape&>(shape), pose)) found.push_back(&collider);
            });
            return true;
        }
    } finder;
    finder.sight = {layers, triggers};
    finder.ball.setUnscaledRadius(radius);
    finder.place = btTransform(btQuaternion::getIdentity(), toBullet(centre));
    // The broadphase looks in a cube around the sphere; `overlap` then drops what lies only in its
    // corners.
    btVector3 reach(radius, radius, radius);
    broadphase_->aabbTest(toBullet(centre) - reach, toBullet(centre) + reach, finder);
    return finder.found;
}

bool PhysicsWorld::contains(const Collider& collider, const vec3& point) {
    if (!collider.state_) return false;
    settle();
    // The pose comes from the collider's own object, so this works for a part of a body as well.
    // The shape's centre is then carried along: an unturned object at (10, 0, 0) with its centre
    // at (0, 1, 0) is tested at (10, 1, 0).
    btTransform pose = poseOf(collider.object());
    pose.setOrigin(pose * collider.state_->shape->centre);
    return holds(*collider.state_->shape->shape, pose, toBullet(point));
}

}  // namespace platform
