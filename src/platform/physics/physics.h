#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <vector>

#include "platform/math.h"
#include "platform/physics/characterController.h"
#include "platform/physics/collider.h"
#include "platform/physics/joint.h"
#include "platform/physics/land.h"
#include "platform/physics/rigidBody.h"

namespace platform {

class Engine;

/// A set of layers, one bit each.
using LayerMask = uint32_t;
constexpr LayerMask layerBit(int layer) {
    return LayerMask(1) << layer;
}
inline constexpr LayerMask allLayers = ~LayerMask(0);
inline constexpr int unseenLayer = 2;  ///< rays and overlap queries pass by it unless a mask names it
inline constexpr LayerMask seenLayers = allLayers & ~layerBit(unseenLayer);

/// Whether a query reports triggers too.
enum class Triggers { hidden, seen };

/// What a ray meets first; false when it met nothing.
struct RayHit {
    Collider* collider = nullptr;
    vec3 point{0}, normal{0};
    float distance = 0;

    explicit operator bool() const { return collider; }
    SceneObject* object() const { return collider ? &collider->bodyObject() : nullptr; }  ///< of the body or the piece
    bool hasTag(std::string_view tag) const { return collider && collider->object().hasTag(tag); }
};

/// The physics of one game: steps the bodies, and answers questions about what is where. A pose or a size that a rule
/// has just written counts in the next question.
class Physics {
public:
    explicit Physics(Engine& engine);
    ~Physics();

    vec3 gravity{0, -9.81f, 0};

    /// The nearest collider on the way. One that contains the origin is not seen, nor is anything on or below `except`.
    RayHit raycast(const vec3& origin, const vec3& direction, float length, LayerMask layers = seenLayers,
                   Triggers triggers = Triggers::hidden, const SceneObject* except = nullptr) const;
    struct Ray {
        vec3 origin, direction;
        float length;
    };
    /// The same for rays that lie side by side, for little more than the price of one.
    void raycast(std::span<const Ray> rays, std::span<RayHit> hits, LayerMask layers = seenLayers,
                 Triggers triggers = Triggers::hidden, const SceneObject* except = nullptr) const;
    /// Every collider that reaches into a sphere: a body counts once for each of its colliders.
    std::vector<Collider*> overlapSphere(const vec3& centre, float radius, LayerMask layers = seenLayers,
                                         Triggers triggers = Triggers::hidden) const;

    /// Whether two layers touch each other (all do at first); triggers obey it too.
    void setCollides(int layerA, int layerB, bool collides);
    bool collides(int layerA, int layerB) const { return meets_[layerA] & layerBit(layerB); }
    /// From now on these two pass through each other.
    void ignore(Collider& a, Collider& b);

    /// Pairs of things that are near each other and looked at in each step: what the physics costs.
    int pairCount() const;

    // --- called by the engine
    void showTruePoses();                ///< before the physics calls of a step
    void step();                         ///< moves the bodies by one step, then reports contacts and triggers
    void showPosesBetween(float share);  ///< before the frame calls: 0 the step before the last, 1 the last

private:
    friend class PhysicsWorld;
    friend PhysicsWorld& worldOf(const Component& component);

    Engine& engine_;
    LayerMask meets_[32];
    std::unique_ptr<PhysicsWorld> world_;
};

}  // namespace platform
