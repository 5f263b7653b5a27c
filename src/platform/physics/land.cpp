/*
 * Gives the physics a flat ground of square cells, each dry or not. Land is the component and
 * makes a LandShape, which hands triangles of the dry cells to queries. For bodies,
 * landAlgorithm() creates a LandAlgorithm for a pair of land and convex shape, which places
 * contacts straight on the plane without those triangles. The shape and Land::isDryAt() share one
 * layout: the object's origin is the middle of cell (0, 0), and cells count up along x and z.
 */
#include <BulletCollision/CollisionDispatch/btManifoldResult.h>

#include <algorithm>
#include <cmath>
#include <new>

#include "platform/physics/physicsWorld.h"

namespace platform {

namespace {

/// Flat ground made of squares. Rays see it as triangles; bodies rest on it by an algorithm of its own, because
/// Bullet's loses bodies that fall faster than a margin a step through a triangle.
class LandShape : public btConcaveShape {
public:
    // Only a reference to isDry is kept, so the function has to outlive the shape.
    LandShape(int cellsX, int cellsZ, float size, const std::function<bool(int, int)>& isDry)
        : cellsX_(cellsX), cellsZ_(cellsZ), size_(size), isDry_(isDry) {
        m_shapeType = FAST_CONCAVE_MESH_PROXYTYPE;  // Bullet takes the custom concave type for something else
    }

    // Cells are centred on multiples of the size: with size 4, cell 0 runs from -2 up to but not
    // including 2. The floor matters below that: -2.1 gives -1, where a bare cast would give 0 and
    // widen the land.
    int cell(btScalar x) const { return static_cast<int>(std::floor(x / size_ + 0.5)); }
    bool isDry(btScalar x, btScalar z) const {
        int i = cell(x), j = cell(z);
        // The bounds are checked first, so isDry_ is never asked about a cell outside the grid.
        return i >= 0 && j >= 0 && i < cellsX_ && j < cellsZ_ && isDry_(i, j);
    }

    void getAabb(const btTransform& pose, btVector3& low, btVector3& high) const override {
        // Reaches half a cell beyond the outer centres: 3 cells of size 4 span -2 to 10. The small
        // height keeps the box from being flat.
        btTransformAabb(btVector3(-0.5 * size_, -0.1, -0.5 * size_),
                        btVector3((cellsX_ - 0.5) * size_, 0.1, (cellsZ_ - 0.5) * size_), 0, pose, low, high);
    }

    void processAllTriangles(btTriangleCallback* callback, const btVector3& low, const btVector3& high) const override {
        if (low.y() > 0 || high.y() < 0) return;
        int i0 = std::max(cell(low.x()), 0), i1 = std::min(cell(high.x()), cellsX_ - 1);
        int j0 = std::max(cell(low.z()), 0), j1 = std::min(cell(high.z()), cellsZ_ - 1);
        // Joins neighbouring dry cells along z into one strip, so that fewer triangles are made.
        // With cells 0, 1 and 3 dry and 2 wet, the strips are 0 to 1 and 3 to 3. On a wet cell end
        // stays at j, and the loop just moves on.
        for (int i = i0; i <= i1; ++i)
            for (int j = j0, end; j <= j1; j = end + 1) {
                for (end = j; end <= j1 && isDry_(i, end); ++end) {
                }
                if (end > j) strip(callback, i, j, end - 1);
            }
    }

    void setLocalScaling(const btVector3&) override {}
    const btVector3& getLocalScaling() const override { return scaling_; }
    void calculateLocalInertia(btScalar, btVector3& inertia) const override { inertia.setZero(); }
    const char* getName() const override { return "land"; }

private:
    void strip(btTriangleCallback* callback, int i, int j0, int j1) const {
        btScalar x0 = (i - 0.5) * size_, x1 = x0 + size_, z0 = (j0 - 0.5) * size_, z1 = (j1 + 0.5) * size_;
        // Both triangles are wound so that their normals point up.
        btVector3 first[3] = {{x0, 0, z0}, {x0, 0, z1}, {x1, 0, z1}};
        btVector3 second[3] = {{x0, 0, z0}, {x1, 0, z1}, {x1, 0, z0}};
        callback->processTriangle(first, 0, 0);
        callback->processTriangle(second, 0, 1);
    }

    int cellsX_, cellsZ_;
    btScalar size_;
    const std::function<bool(int, int)>& isDry_;
    btVector3 scaling_{1, 1, 1};
};

/// Rests a convex shape on the plane of the land wherever its lowest points are over dry cells.
class LandAlgorithm : public btCollisionAlgorithm {
public:
    // The manifold is taken from the dispatcher here and given back in the destructor; its first
    // body is the convex one.
    LandAlgorithm(const btCollisionAlgorithmConstructionInfo& info, const btCollisionObject* body,
                  const btCollisionObject* land)
        : btCollisionAlgorithm(info), manifold_(m_dispatcher->getNewManifold(body, land)) {}
    ~LandAlgorithm() override { m_dispatcher->releaseManifold(manifold_); }

    void processCollision(const btCollisionObjectWrapper* a, const btCollisionObjectWrapper* b, const btDispatcherInfo&,
                          btManifoldResult* result) override {
        // The pair may come either way round; from here on a is the body and b the land.
        if (dynamic_cast<const LandShape*>(a->getCollisionShape())) std::swap(a, b);
        const auto& shape = static_cast<const btConvexShape&>(*a->getCollisionShape());
        const auto& land = static_cast<const LandShape&>(*b->getCollisionShape());
        const btTransform& pose = a->getWorldTransform();
        // Only the position of the land is used, not its rotation. Points are taken relative to
        // it, so the surface is at y = 0.
        const btVector3 origin = b->getWorldTransform().getOrigin();
        const btScalar tolerance = manifold_->getContactBreakingThreshold();
        result->setPersistentManifold(manifold_);

        // Cars stand on their wheels: the rest of them hardly ever comes down.
        btVector3 low, high;
        shape.getAabb(pose, low, high);
        if (low.y() - origin.y() > tolerance) return result->refreshContactPoints();

        // The lowest points all around: corners of a box, the rim of a barrel, both ends of a limb.
        static const btVector3 downwards[] = {{0.1, -1, 0.04},   {0.04, -1, 0.1},   {-0.04, -1, 0.1}, {-0.1, -1, 0.04},
                                              {-0.1, -1, -0.04}, {-0.04, -1, -0.1}, {0.04, -1, -0.1}, {0.1, -1, -0.04}};
        constexpr int around = std::size(downwards);
        btVector3 points[around], middle(0, 0, 0);
        for (int i = 0; i < around; ++i) {
            // Multiplying by the basis from the right turns the direction into the body's own
            // frame. The slight tilt singles out corners: a box lying flat yields each of its four
            // lower corners twice.
            points[i] = pose * shape.localGetSupportingVertex(downwards[i] * pose.getBasis()) - origin;
            middle += points[i] / around;
        }
        btVector3 centre = pose.getOrigin() - origin;
        // A body whose centre is still over dry ground counts as on it, however deep its lowest
        // points are. With the centre at 0.3, a corner at -0.8 is pushed up; with the centre over
        // water, that corner is ignored.
        bool isOver = land.isDry(centre.x(), centre.z()) && centre.y() > deepest;
        for (btVector3& point : points) {
            if (!land.isDry(point.x(), point.z())) {
                // Beyond the edge of a quay: what touches is the edge, somewhere on the way to the middle.
                if (!land.isDry(middle.x(), middle.z())) continue;
                // Halves the way between a dry and a wet end: inner stays dry, point stays wet.
                // Ten rounds shrink the gap to 1/1024, so 2 units become about 0.002, and the last
                // dry place is used.
                btVector3 inner = middle;
                for (int i = 0; i < 10; ++i) {
                    btVector3 half = (point + inner) / 2;
                    (land.isDry(half.x(), half.z()) ? inner : point) = half;
                }
                point = inner;
            }
            if (point.y() > tolerance || (!isOver && point.y() < deepest)) continue;
            btVector3 onLand(point.x(), 0, point.z());
            // The height serves as the distance: -0.05 means 0.05 deep, and small positive values
            // up to the tolerance are kept as near contacts.
            result->addContactPoint(btVector3(0, 1, 0), origin + onLand, point.y());
        }
        result->refreshContactPoints();
    }

    btScalar calculateTimeOfImpact(btCollisionObject*, btCollisionObject*, const btDispatcherInfo&,
                                   btManifoldResult*) override {
        // A fraction of 1 means that no earlier impact is reported within the step.
        return 1;
    }
    void getAllContactManifolds(btManifoldArray& manifolds) override { manifolds.push_back(manifold_); }

private:
    static constexpr btScalar deepest = -0.6;  // what is further down is under the quay, not on it
    btPersistentManifold* manifold_;
};

}  // namespace

btCollisionAlgorithm* landAlgorithm(btCollisionDispatcher& dispatcher, const btCollisionObjectWrapper& a,
                                    const btCollisionObjectWrapper& b) {
    const btCollisionObject *body = a.getCollisionObject(), *land = b.getCollisionObject();
    const btCollisionShape *shape = a.getCollisionShape(), *landShape = b.getCollisionShape();
    if (shape->isConcave()) {
        std::swap(body, land);
        std::swap(shape, landShape);
    }
    // Null for a pair that is not one concave and one convex shape. The concave one is later cast
    // to LandShape unchecked, so no other concave kind may be passed in.
    if (!landShape->isConcave() || !shape->isConvex()) return nullptr;
    btCollisionAlgorithmConstructionInfo info(&dispatcher, 1);
    // Built in the dispatcher's memory, which Bullet also frees, so it must not be deleted by
    // hand.
    return new (dispatcher.allocateCollisionAlgorithm(sizeof(LandAlgorithm))) LandAlgorithm(info, body, land);
}

Land::Land(int cellsX, int cellsZ, float cellSize, std::function<bool(int, int)> isDry)
    : Collider(Role::solid), cellsX_(cellsX), cellsZ_(cellsZ), cellSize_(cellSize), isDry_(std::move(isDry)) {}

std::unique_ptr<CollisionShape> Land::makeShape(const vec3&) const {
    // The shape refers to this object's isDry_, so the Land has to outlive it. Scale is ignored;
    // only cellSize_ sets the size.
    return std::make_unique<CollisionShape>(std::make_unique<LandShape>(cellsX_, cellsZ_, cellSize_, isDry_));
}

bool Land::isDryAt(const vec3& point) const {
    vec3 local = point - object().position();
    // The same rounding as in LandShape::cell(); if one changes, the other must too, or this
    // answer and the ground that bodies rest on would differ. The height of the point plays no
    // part.
    int i = static_cast<int>(std::floor(local.x / cellSize_ + 0.5f));
    int j = static_cast<int>(std::floor(local.z / cellSize_ + 0.5f));
    return i >= 0 && j >= 0 && i < cellsX_ && j < cellsZ_ && isDry_(i, j);
}

Collider& Land::copyTo(SceneObject& object) const {
    return withMaterial(object.add<Land>(cellsX_, cellsZ_, cellSize_, isDry_));
}

}  // namespace platform
