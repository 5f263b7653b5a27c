#pragma once

#include <memory>
#include <string>
#include <vector>

#include "platform/math.h"
#include "platform/scene/component.h"

namespace platform {

class CollisionShape;
class PhysicsWorld;
class RigidBody;

/// What a surface is made of. Tables of ground kinds know a material by its address, so share one per kind.
struct PhysicMaterial {
    std::string name;
    float friction = 0.6f;
    float bounce = 0;  ///< 0..1: share of the speed that an impact gives back
};

/// A shape that things touch. It takes tag and layer from its own object. Under a RigidBody (on the same object or an
/// ancestor) it is a part of that body; without one it is a standing piece, which rules may still move.
class Collider : public Component {
public:
    enum class Role {
        solid,    ///< stops bodies and characters
        trigger,  ///< stops nothing; reports what enters and leaves, in onTrigger and onTriggerExit
        ground,   ///< lies flat on the land: rays report it, but bodies rest on the land shape below, without seams
        fender,   ///< upright faces of a vehicle: all that two vehicles touch of each other, and nobody else notices
    };

    ~Collider() override;

    Role role() const { return role_; }
    bool isTrigger() const { return role_ == Role::trigger; }

    const PhysicMaterial* material() const { return material_; }
    void setMaterial(const PhysicMaterial* material);

    RigidBody* body() const;          ///< the body that it is a part of; none for a standing piece
    SceneObject& bodyObject() const;  ///< the object of that body, or the collider's own

    vec3 centre() const;                     ///< in the world
    bool contains(const vec3& point) const;  ///< a point of the world
    /// Adds a collider of the same shape, role and material to another object.
    virtual Collider& copyTo(SceneObject& object) const = 0;

    void onEnable() override;
    void onDisable() override;
    void onMoved(SceneObject& origin, Mover mover) override;
    void onLayerChange() override;
    void onNewParent() override;

protected:
    explicit Collider(Role role);
    /// The shape in the object's own frame, with the (possibly negative) scale of the object baked in.
    virtual std::unique_ptr<CollisionShape> makeShape(const vec3& scale) const = 0;
    virtual vec3 localCentre() const = 0;
    void reshape();  ///< after a change of size
    template <class T>
    T& withMaterial(T& copy) const {
        copy.setMaterial(material_);
        return copy;
    }

private:
    friend class PhysicsWorld;
    struct State;  // what the physics keeps of this collider while it is live

    Role role_;
    const PhysicMaterial* material_ = nullptr;
    std::unique_ptr<State> state_;
};

/// A box, turned with its object.
class BoxCollider : public Collider {
public:
    explicit BoxCollider(const vec3& size = vec3(1), const vec3& centre = vec3(0), Role role = Role::solid);
    const vec3& size() const { return size_; }
    void setSize(const vec3& size);
    void setCentre(const vec3& centre);
    Collider& copyTo(SceneObject& object) const override;

private:
    std::unique_ptr<CollisionShape> makeShape(const vec3& scale) const override;
    vec3 localCentre() const override { return centre_; }
    vec3 size_, centre_;
};

class SphereCollider : public Collider {
public:
    explicit SphereCollider(float radius = 0.5f, const vec3& centre = vec3(0), Role role = Role::solid);
    float radius() const { return radius_; }
    void setRadius(float radius);
    Collider& copyTo(SceneObject& object) const override;

private:
    std::unique_ptr<CollisionShape> makeShape(const vec3& scale) const override;
    vec3 localCentre() const override { return centre_; }
    float radius_;
    vec3 centre_;
};

/// What capsules and cylinders have in common. They stand upright; `axis` 0, 1 or 2 lays them along x, y or z.
class RoundCollider : public Collider {
protected:
    RoundCollider(float radius, float height, const vec3& centre, Role role, int axis)
        : Collider(role), radius_(radius), height_(height), centre_(centre), axis_(axis) {}

    float radius_, height_;
    vec3 centre_;
    int axis_;

private:
    vec3 localCentre() const override { return centre_; }
};

class CapsuleCollider : public RoundCollider {
public:
    /// `height` includes both round ends.
    explicit CapsuleCollider(float radius = 0.5f, float height = 2, const vec3& centre = vec3(0),
                             Role role = Role::solid, int axis = 1)
        : RoundCollider(radius, height, centre, role, axis) {}
    Collider& copyTo(SceneObject& object) const override;

private:
    std::unique_ptr<CollisionShape> makeShape(const vec3& scale) const override;
};

class CylinderCollider : public RoundCollider {
public:
    explicit CylinderCollider(float radius = 0.5f, float height = 1, const vec3& centre = vec3(0),
                              Role role = Role::solid, int axis = 1)
        : RoundCollider(radius, height, centre, role, axis) {}
    Collider& copyTo(SceneObject& object) const override;

private:
    std::unique_ptr<CollisionShape> makeShape(const vec3& scale) const override;
};

/// The tightest shape without dents around some points: ramps, wedges, roofs.
class HullCollider : public Collider {
public:
    explicit HullCollider(std::vector<vec3> points, Role role = Role::solid);
    Collider& copyTo(SceneObject& object) const override;

private:
    std::unique_ptr<CollisionShape> makeShape(const vec3& scale) const override;
    vec3 localCentre() const override;
    std::vector<vec3> points_;
};

/// Two solid colliders begin to touch. One event per touch: scraping along is no new one.
struct Contact {
    Collider& other;
    Collider& own;
    SceneObject& otherObject;  ///< the object of the other's body, or of the standing piece
    vec3 impulse;              ///< given to the other: force * time, over the whole impact
    vec3 point;                ///< in the world
};

}  // namespace platform
