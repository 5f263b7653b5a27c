#include <algorithm>
#include <cmath>

#include "platform/engine.h"
#include "platform/physics/physicsWorld.h"

namespace platform {

namespace {

constexpr btScalar skin = 0.005;  // distance that a character keeps from walls

/// Something that may be in a character's way.
struct Obstacle {
    const btConvexShape* shape;
    btTransform pose;
    btVector3 low, high;
    bool strikes;  // it comes so fast that whoever it touches has been hit

    Obstacle(const btConvexShape& shape, const btTransform& pose, bool strikes)
        : shape(&shape), pose(pose), strikes(strikes) {
        shape.getAabb(pose, low, high);
    }
    bool isNear(const btVector3& otherLow, const btVector3& otherHigh) const {
        return TestAabbAgainstAabb2(low, high, otherLow, otherHigh);
    }
};

/// Collects what may be in a character's way.
class Surroundings : public btBroadphaseAabbCallback {
public:
    Surroundings(const PhysicsWorld& world, const CharacterController& walker, const SceneObject* owner)
        : world_(world), walker_(walker), owner_(owner) {}

    std::vector<Obstacle> obstacles;
    const Land* land = nullptr;

    bool process(const btBroadphaseProxy* proxy) override {
        using Kind = Touchable::Kind;
        const Touchable& other = touchableOf(*proxy);
        if (!other.detects || other.kind == Kind::trigger || other.kind == Kind::ground) return true;
        if (other.owner && other.owner == owner_) return true;
        const btRigidBody* body = btRigidBody::upcast(&objectOf(*proxy));
        constexpr btScalar fast = 4;  // units/s
        const bool strikes =
            body && !body->isStaticOrKinematicObject() && body->getLinearVelocity().length2() > fast * fast;
        eachCollider(objectOf(*proxy), [&](Collider& collider, const auto& shape, const auto& pose) {
            if (!world_.meet(walker_, collider)) return;
            if (other.kind == Kind::land)
                land = static_cast<const Land*>(&collider);
            else
                obstacles.emplace_back(static_cast<const btConvexShape&>(shape), pose, strikes);
        });
        return true;
    }

private:
    const PhysicsWorld& world_;
    const CharacterController& walker_;
    const SceneObject* owner_;
};

struct Hit {
    btScalar distance;  // along the way
    btVector3 normal;
};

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

/// One move of a capsule among obstacles: first level, lifted over kerbs, then down onto what is below.
class Walk {
public:
    Walk(const btCapsuleShape& capsule, const btVector3& centre, const CharacterController& walker,
         const Surroundings& around)
        : centre(centre),
          capsule_(capsule),
          stepHeight_(walker.stepHeight),
          steepest_(std::cos(walker.slopeLimit * degreesToRadians)),
          lift_(std::min<btScalar>(walker.stepHeight, 2 * capsule.getHalfHeight())),
          lifted_(capsule.getRadius(), 2 * capsule.getHalfHeight() - lift_),
          liftedBy_(0, lift_ / 2, 0),
          around_(around) {}

    btVector3 centre;
    bool isGrounded = false;

    void go(const vec3& way) {
        const btScalar startHeight = centre.y();
        leaveObstacles();
        goLevel(btVector3(way.x, 0, way.z));
        way.y > 0 ? goUp(way.y) : goDown(way.y);
        if (around_.land) restOnLand(startHeight);
    }

private:
    /// Out of what it already overlaps, such as a car that has rolled into it. A fast one it must not slip away from
    /// unhurt: the next step of the physics lets them collide.
    void leaveObstacles() {
        bool overlaps = true;
        for (int tries = 0; tries < 3 && overlaps; ++tries) {
            overlaps = false;
            for (const Obstacle& obstacle : around_.obstacles) {
                if (obstacle.strikes) continue;
                btTransform pose(btQuaternion::getIdentity(), centre + liftedBy_);
                btVector3 low, high;
                lifted_.getAabb(pose, low, high);
                if (!obstacle.isNear(low, high)) continue;
                Gap gap = gapBetween(lifted_, pose, *obstacle.shape, obstacle.pose);
                if (gap.distance >= 0) continue;
                btVector3 out = gap.normal;
                if (isWall(out)) out.setY(0);
                centre -= out * (gap.distance / out.length2());
                overlaps = true;
            }
        }
    }

    /// Too steep to stand on, though it may lean: nobody is lifted along it.
    bool isWall(const btVector3& normal) const { return std::abs(normal.y()) <= steepest_; }

    /// Along walls, up to three of them. Slopes that can be walked are left to the way down.
    void goLevel(btVector3 rest) {
        for (int walls = 0; walls < 4; ++walls) {
            btScalar length = rest.length();
            if (length < 1e-6) break;
            btVector3 direction = rest / length;
            Hit hit = sweep(lifted_, centre + liftedBy_, direction, length, around_.obstacles);
            centre += direction * hit.distance;
            if (hit.normal.isZero()) break;
            rest = direction * (length - hit.distance);
            btVector3 normal = hit.normal;
            if (normal.y() > steepest_) {  // uphill
                btScalar climb = -rest.dot(normal) / normal.y();
                centre.setY(centre.y() + climb + skin);
                continue;
            }
            normal.setY(0);
            if (normal.isZero()) break;
            normal.normalize();
            rest -= normal * rest.dot(normal);
        }
    }

    void goUp(btScalar height) {
        centre.setY(centre.y() + sweep(capsule_, centre, btVector3(0, 1, 0), height, around_.obstacles).distance);
    }

    void goDown(btScalar height) {
        Hit hit = sweep(lifted_, centre + liftedBy_, btVector3(0, -1, 0), lift_ - height, around_.obstacles);
        if (hit.normal.isZero() || isWall(hit.normal)) return centre.setY(centre.y() + height);
        // The lifted capsule's lower end starts one step above the feet.
        isGrounded = true;
        centre.setY(centre.y() + lift_ - hit.distance);
    }

    void restOnLand(btScalar startHeight) {
        btScalar feet = capsule_.getHalfHeight() + capsule_.getRadius();
        btScalar floor = around_.land->object().position().y + feet;
        bool wasAbove = startHeight - feet > floor - feet - stepHeight_;
        if (!wasAbove || centre.y() > floor + skin || !around_.land->isDryAt(fromBullet(centre))) return;
        centre.setY(std::max(centre.y(), floor));
        isGrounded = true;
    }

    const btCapsuleShape& capsule_;
    float stepHeight_;
    btScalar steepest_;  // height of the normal of the steepest ground that it climbs
    btScalar lift_;
    btCapsuleShape lifted_;
    btVector3 liftedBy_;
    const Surroundings& around_;
};

}  // namespace

void PhysicsWorld::walk(CharacterController& walker, const vec3& way) {
    settle();
    const vec3 start = walker.object().position();
    vec3 end = start + way;
    if (walker.state_ && walker.detects_) {
        const CollisionShape& shape = *walker.state_->shape;
        const auto& capsule = static_cast<const btCapsuleShape&>(*shape.shape);
        const btVector3 from = toBullet(start) + shape.centre, to = from + toBullet(way);
        const btScalar radius = capsule.getRadius();
        const btVector3 reach(radius, capsule.getHalfHeight() + radius + walker.stepHeight, radius);
        btVector3 low = from, high = from;
        low.setMin(to);
        high.setMax(to);
        Surroundings around(*this, walker, walker.state_->touchable.owner);
        broadphase_->aabbTest(low - reach, high + reach, around);

        Walk walk(capsule, from, walker, around);
        walk.go(way);
        walker.grounded_ = walk.isGrounded;
        end = fromBullet(walk.centre - shape.centre);
    }
    const float time = inPhysicsCalls_ ? Clock::physicsStep : physics_.engine_.clock.frameTime();
    if (time > 0) walker.velocity_ = (end - start) / time;
    if (end != start) walker.object().setPosition(end);
}

}  // namespace platform
