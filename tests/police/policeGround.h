/*
 * Sets up a small scene for police tests in which the player's car is a fixed target and units
 * appear only when a test asks for them. SetUp links the managers, parks the car and lets a moment
 * pass; a test then places units with send() or officer() and moves time on with seconds() or
 * until(). Units are placed around home, while gap() measures to the car, so the two agree only as
 * long as the car stands at home.
 */
#pragma once

#include <gtest/gtest.h>

#include <glm/geometric.hpp>

#include "content/police/policeTables.h"
#include "content/sounds/soundScene.h"
#include "heard.h"
#include "platform/animation/animator.h"
#include "police/copCharacterInput.h"
#include "police/copsManager.h"
#include "police/driveCopCar.h"
#include "services/soundManager.h"
#include "vehicles/healthManager.h"
#include "vehicles/testGround.h"

namespace game {

/// The player's car stands at a junction, and only those of the police come whom a test sends.
class PoliceGround : public testing::Test {
protected:
    vec3 home{200, 0.1f, 200};  ///< where he stands, and from where units are placed

    TestGround ground;
    Engine& engine = ground.engine;
    Scene& scene = engine.scene;
    SceneObject& player = *ground.car;
    gameManager& run = *scene.find<gameManager>("gameManager");
    copsManager& police = scene.makeTagged("copsManager").add<copsManager>();

    void SetUp() override {
        police.gameManager = run;
        police.disableCops = true;
        content::makeSoundManager(scene).get<soundManager>()->gameManager = run;
        run.currentCopLevel = 1;
        ground.place(home, 0);
        // Frozen and invincible, so that neither a push nor damage changes the target while a test
        // measures the units.
        ground.body().freeze();
        player.get<healthManager>()->isInvinsible = true;
        ground.run(0.1f);
    }
    // Changes home as well as the car, so later units are placed around the new spot.
    void goToSea() { player.setPosition(home = {200, 0.1f, 800}); }
    /// The player's character stands in place of his car.
    SceneObject& putOnFoot() {
        SceneObject& walker = scene.makeTagged("mainCharacter");
        walker.setPosition(home);
        run.playerCharacter = walker;
        run.Person = false;
        return walker;
    }
    void seconds(float time) { ground.run(time); }
    template <class Holds>
    bool until(Holds&& holds, float atMost) {
        // The condition is asked once more after the run, so it must give the same answer twice
        // without time passing.
        ground.run(atMost, 60, holds);
        return holds();
    }
    /// Away from the player's car, on its row's height, and looking along its +z.
    SceneObject& send(const std::string& type, const vec3& away, float yaw = 0) {
        // The type needs a row in the table. Its height replaces that of home, and away.y is added
        // on top.
        const PoliceUnit& row = *content::policeUnits().find(type);
        return *scene.spawn(engine.resources.load("police/" + type), vec3(home.x, row.placeAt, home.z) + away,
                            platform::yawRotation(yaw));
    }
    copCharacterInput& officer(const std::string& force, const vec3& away, bool isOnHisFeet = true) {
        // Turned against away, he looks at home: from {4, 0, 2} he faces along (-4, 0, -2).
        SceneObject* sent = scene.spawn(engine.resources.load("officers/" + force + "/0"), home + away,
                                        platform::yawRotation(platform::yawOf(-away)));
        auto& walker = *sent->get<copCharacterInput>();
        if (isOnHisFeet) walker.activateCharacter();
        return walker;
    }
    static std::string move(const Component& who) { return who.object().getInChildren<platform::Animator>()->state(); }
    static float speedOf(const SceneObject& one) { return glm::length(one.get<platform::RigidBody>()->velocity()); }
    float gap(const SceneObject& one) const { return glm::distance(one.position(), player.position()); }
};

}  // namespace game
