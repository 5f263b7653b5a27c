#pragma once

#include "gameFixture.h"
#include "platform/physics/physics.h"
#include "run/gameManager.h"
#include "weapons/damageable.h"

/// Something with a body to shoot at, which remembers what was done to it.
class Victim : public game::Damageable {
public:
    int damage = 0, delayed = 0;
    void doDamage(int amount) override { damage += amount; }
    void doDamageDelayed(int amount) override { delayed += amount; }
};

/// Empty space with victims in it.
class WeaponTest : public GameTest {
protected:
    WeaponTest() { engine.physics.gravity = vec3(0); }

    using vec3 = platform::vec3;
    using SceneObject = platform::SceneObject;

    Victim& put(const std::string& tag, const vec3& place, bool armyTank = false) {
        platform::Scene::Birth birth(scene());
        SceneObject& object = scene().makeTagged(tag);
        object.setPosition(place);
        object.add<platform::RigidBody>(1000.0f);
        object.add<platform::BoxCollider>(vec3(1.6f, 1, 3.6f));
        auto& victim = object.add<Victim>();
        victim.armyTank = armyTank;
        return victim;
    }
    bool isPushed(const Victim& victim) {
        frames(2);
        return glm::length(victim.object().get<platform::RigidBody>()->velocity()) > 0.01f;
    }
    /// The run, with the player in this vehicle.
    game::gameManager& drive(const Victim& vehicle) {
        auto& manager = scene().makeTagged("gameManager").add<game::gameManager>();
        manager.carPlayer = vehicle.object();
        return manager;
    }
};
