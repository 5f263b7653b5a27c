/*
 * Checks whom gameManager takes for the player: controlled follows the Person flag, whereas
 * isPlayer accepts both the vehicle and the character at any time.
 */
#include <gtest/gtest.h>

#include "core/run.h"
#include "platform/physics/collider.h"
#include "run/gameManager.h"

using namespace game;

TEST(PlayerOfARun, IsKnownInHisVehicleAndOnFoot) {
    Engine engine;
    auto& run = engine.scene.makeTagged("gameManager").add<gameManager>();
    EXPECT_FALSE(run.controlled() || run.isFlying());
    const auto add = [&](const char* name, SceneObject* parent = nullptr) -> Collider& {
        return engine.scene.make(name, parent).add<platform::BoxCollider>(vec3(1));
    };
    Collider &vehicle = add("vehicle"), &bumper = add("bumper", &vehicle.object()), &other = add("other");
    Collider &zone = add("zone", &vehicle.object()), &character = add("character");
    // Hangs on the vehicle like the bumper, but this tag keeps it from counting as the player.
    zone.object().setTag("selectCollider");
    run.carPlayer = vehicle.object();
    run.playerCharacter = character.object();
    for (const bool drives : {true, false}) {
        run.Person = drives;
        EXPECT_EQ(run.controlled(), drives ? &vehicle.object() : &character.object());
        for (const Collider* part : {&vehicle, &bumper, &character})
            EXPECT_TRUE(run.isPlayer(*part)) << part->object().name;
        for (const Collider* part : {&zone, &other}) EXPECT_FALSE(run.isPlayer(*part)) << part->object().name;
        for (const char* craft : {"helicopter", "plane", "yacht"}) {
            vehicle.object().setTag(craft);
            // Flying takes both a flying craft's tag and a driver in it. The std::string makes
            // this compare the text and not two addresses.
            EXPECT_EQ(run.isFlying(), drives && craft != std::string("yacht")) << craft;
        }
    }
}
