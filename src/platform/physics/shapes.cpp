/*
 * Turns the measures of colliders into Bullet shapes and measures gaps between convex shapes. Each
 * makeShape works the object's scale into sizes and centre, because the Bullet object itself
 * carries only a turn and a place. The shape lies around its own origin, and CollisionShape keeps
 * the offset beside it. Hulls also get their face planes, which are found once for a set of points
 * without scale and then fitted to each scale.
 */
#include <BulletCollision/CollisionShapes/btConvexPolyhedron.h>
#include <BulletCollision/NarrowPhaseCollision/btGjkEpa2.h>

#include <algorithm>
#include <array>

#include "platform/physics/physicsWorld.h"

namespace platform {

namespace {

template <class Shape, class... Args>
std::unique_ptr<CollisionShape> made(const vec3& centre, Args&&... args) {
    return std::make_unique<CollisionShape>(std::make_unique<Shape>(std::forward<Args>(args)...), centre);
}

/// The scale across an axis and along it, for round shapes.
std::pair<float, float> roundScale(const vec3& scale, int axis) {
    vec3 size = glm::abs(scale);
    // Round shapes cannot become oval, so the larger of the two cross scales counts. A scale of
    // (2, 3, 1) about axis 1 gives 2 across and 3 along.
    return {std::max(size[(axis + 1) % 3], size[(axis + 2) % 3]), size[axis]};
}

}  // namespace

CollisionShape::CollisionShape(std::unique_ptr<btCollisionShape> shape, const vec3& centre)
    : shape(std::move(shape)), centre(toBullet(centre)) {}

Gap gapBetween(const btConvexShape& a, const btTransform& poseA, const btConvexShape& b, const btTransform& poseB) {
    btGjkEpaSolver2::sResults results;
    btVector3 guess = poseA.getOrigin() - poseB.getOrigin();
    btScalar margins = a.getMargin() + b.getMargin();
    // Bullet measures the cores without their margins, so these are taken off afterwards: cores
    // 0.05 apart with margins of 0.04 each give -0.03. For a sphere the whole radius is margin.
    if (btGjkEpaSolver2::Distance(&a, poseA, &b, poseB, guess, results))
        return {results.distance - margins, results.normal};
    // Distance fails when the cores themselves meet; then the depth is sought, again without
    // margins.
    if (btGjkEpaSolver2::Penetration(&a, poseA, &b, poseB, guess, results, false))
        return {results.distance - margins, results.normal};
    // Neither search gave an answer, so the cores count as just touching and up serves as the
    // direction.
    return {-margins, btVector3(0, 1, 0)};
}

bool overlap(const btConvexShape& a, const btTransform& poseA, const btConvexShape& b, const btTransform& poseB) {
    btGjkEpaSolver2::sResults results;
    const btVector3 guess = poseA.getOrigin() - poseB.getOrigin();
    // Needs no depth, so cores that meet settle the matter at once. Shapes that exactly touch
    // count as overlapping.
    return !btGjkEpaSolver2::Distance(&a, poseA, &b, poseB, guess, results) ||
           results.distance <= a.getMargin() + b.getMargin();
}

// --- box

BoxCollider::BoxCollider(const vec3& size, const vec3& centre, Role role)
    : Collider(role), size_(size), centre_(centre) {}

void BoxCollider::setSize(const vec3& size) {
    // Setting the same size again is cheap, as the shape is kept.
    if (size == size_) return;
    size_ = size;
    reshape();
}

void BoxCollider::setCentre(const vec3& centre) {
    if (centre == centre_) return;
    centre_ = centre;
    reshape();
}

std::unique_ptr<CollisionShape> BoxCollider::makeShape(const vec3& scale) const {
    // A mirrored scale must not give negative sizes, and a flat box needs some thickness: a size
    // of (2, 0, 1) becomes half extents of (1, 0.005, 0.5).
    vec3 half = glm::max(glm::abs(size_ * scale) * 0.5f, vec3(0.005f));
    // The centre keeps the sign of the scale, so a mirrored object has it on the other side.
    auto shape = made<btBoxShape>(centre_ * scale, toBullet(half));
    // Bullet keeps a box's margin inside its size, so a thin box needs a smaller one: a half
    // extent of 0.005 allows 0.0025.
    shape->shape->setMargin(std::min({0.04f, half.x * 0.5f, half.y * 0.5f, half.z * 0.5f}));
    return shape;
}

Collider& BoxCollider::copyTo(SceneObject& object) const {
    return withMaterial(object.add<BoxCollider>(size_, centre_, role()));
}

// --- sphere

SphereCollider::SphereCollider(float radius, const vec3& centre, Role role)
    : Collider(role), radius_(radius), centre_(centre) {}

void SphereCollider::setRadius(float radius) {
    if (radius == radius_) return;
    radius_ = radius;
    reshape();
}

std::unique_ptr<CollisionShape> SphereCollider::makeShape(const vec3& scale) const {
    vec3 size = glm::abs(scale);
    // A sphere stays round and takes the largest scale: a radius of 0.5 at (1, 2, 3) becomes 1.5.
    return made<btSphereShape>(centre_ * scale, radius_ * std::max({size.x, size.y, size.z}));
}

Collider& SphereCollider::copyTo(SceneObject& object) const {
    return withMaterial(object.add<SphereCollider>(radius_, centre_, role()));
}

// --- capsule

std::unique_ptr<CollisionShape> CapsuleCollider::makeShape(const vec3& scale) const {
    auto [across, along] = roundScale(scale, axis_);
    // height_ includes both caps, while Bullet wants the part between their centres: a height of 2
    // with a radius of 0.5 leaves 1. If the caps need more than the height, 0 remains and it is a
    // ball.
    float radius = radius_ * across, middle = std::max(height_ * along - 2 * radius, 0.0f);
    if (axis_ == 0) return made<btCapsuleShapeX>(centre_ * scale, radius, middle);
    if (axis_ == 2) return made<btCapsuleShapeZ>(centre_ * scale, radius, middle);
    return made<btCapsuleShape>(centre_ * scale, radius, middle);
}

Collider& CapsuleCollider::copyTo(SceneObject& object) const {
    return withMaterial(object.add<CapsuleCollider>(radius_, height_, centre_, role(), axis_));
}

// --- cylinder

std::unique_ptr<CollisionShape> CylinderCollider::makeShape(const vec3& scale) const {
    auto [across, along] = roundScale(scale, axis_);
    vec3 half(std::max(radius_ * across, 0.005f));
    // Overwrites the one entry that runs along the axis; the other two keep the radius.
    half[axis_] = std::max(height_ * along * 0.5f, 0.005f);
    std::unique_ptr<CollisionShape> shape;
    if (axis_ == 0)
        shape = made<btCylinderShapeX>(centre_ * scale, toBullet(half));
    else if (axis_ == 2)
        shape = made<btCylinderShapeZ>(centre_ * scale, toBullet(half));
    else
        shape = made<btCylinderShape>(centre_ * scale, toBullet(half));
    shape->shape->setMargin(std::min({0.04f, half.x * 0.5f, half.y * 0.5f, half.z * 0.5f}));
    return shape;
}

Collider& CylinderCollider::copyTo(SceneObject& object) const {
    return withMaterial(object.add<CylinderCollider>(radius_, height_, centre_, role(), axis_));
}

// --- hull

HullCollider::HullCollider(std::vector<vec3> points, Role role) : Collider(role), points_(std::move(points)) {}

bool PhysicsWorld::PointOrder::operator()(const std::vector<vec3>& a, const std::vector<vec3>& b) const {
    // Compares coordinate by coordinate, as vec3 has no order of its own. The same points in
    // another sequence make another key.
    const auto key = [](const vec3& point) { return std::array{point.x, point.y, point.z}; };
    return std::ranges::lexicographical_compare(a, b, {}, key, key);
}

const std::vector<HullShape::Face>& PhysicsWorld::facesAround(const std::vector<vec3>& points) {
    const auto [known, isNew] = hulls_.try_emplace(points);
    std::vector<HullShape::Face>& faces = known->second;
    // Scaled copies of one hull share this entry, as the key holds the points before scaling.
    if (!isNew) return faces;
    btConvexHullShape hull;
    for (const vec3& point : points) hull.addPoint(toBullet(point), false);
    hull.initializePolyhedralFeatures();
    for (int i = 0; i < hull.getConvexPolyhedron()->m_faces.size(); ++i) {
        const btScalar* plane = hull.getConvexPolyhedron()->m_faces[i].m_plane;
        // Bullet writes a plane as normal * x + d = 0, so the height along the normal is -d: (0,
        // 1, 0, -2) lies at height 2.
        faces.push_back({{plane[0], plane[1], plane[2]}, -plane[3]});
    }
    return faces;
}

std::unique_ptr<CollisionShape> HullCollider::makeShape(const vec3& scale) const {
    auto hull = std::make_unique<HullShape>();
    vec3 centre = localCentre() * scale;
    for (const vec3& point : points_) hull->addPoint(toBullet(point * scale - centre), false);
    hull->setMargin(0.005);  // Bullet adds a hull's margin outside of its points
    // The points were added without updating the bounds, so this has to follow them and the
    // margin.
    hull->recalcLocalAabb();
    for (const auto& [normal, height] : worldOf(*this).facesAround(points_)) {
        // Stretching a body tilts its faces the other way, so normals are divided by the scale.
        // With the centre at the origin, a face (0, 1, 0) at height 2 under a scale of (1, 3, 1)
        // gets a length of 1/3 and a height of 6, plus the margin.
        const btVector3 steep = normal / toBullet(scale);
        // The points are laid around localCentre, so the height must be counted from there too.
        const btScalar length = steep.length(), fromCentre = height - normal.dot(toBullet(localCentre()));
        hull->faces.push_back({steep / length, fromCentre / length + hull->getMargin()});
    }
    return std::make_unique<CollisionShape>(std::move(hull), centre);
}

vec3 HullCollider::localCentre() const {
    vec3 sum(0);
    for (const vec3& point : points_) sum += point;
    // The mean of the points, not of the volume, so crowded corners draw it towards them. No
    // points give zero instead of a division by zero.
    return points_.empty() ? sum : sum / static_cast<float>(points_.size());
}

Collider& HullCollider::copyTo(SceneObject& object) const {
    return withMaterial(object.add<HullCollider>(points_, role()));
}

}  // namespace platform
