/*
 * Sets up a scene with a gameManager, a player and an arrowManager, then adds targets at 90, 50
 * and 20 and asks which is nearest, before and after the arrow of the last one is switched off.
 */
#include "online/arrowManager.h"

#include <gtest/gtest.h>

#include "platform/engine.h"
#include "run/gameManager.h"
#include "ui/pijlScript.h"

using namespace game;

/// Two wanted players and a role that lies on the ground.
TEST(ArrowManager, FindsTheNearestWantedPlayerAndRole) {
    Engine engine;
    auto& run = engine.scene.makeTagged("gameManager").add<gameManager>();
    run.carPlayer = run.playerCharacter = engine.scene.make("player");
    auto& arrows = engine.scene.makeTagged("arrowManager").add<arrowManager>();
    std::vector<std::string> holders;
    // Arrow and holder are added in the same order, so both lists share their indices. The
    // distance is half the place: 90, 50 and 20 give 45, 25 and 10.
    const auto addRole = [&](float place, bool hasCharacter, std::string holder) -> SceneObject& {
        SceneObject& object = engine.scene.make("arrow");
        auto& arrow = object.add<pijlScript>();
        arrow.mpArrow = true;
        arrow.myDistance = place / 2;
        arrows.wantedArrow.emplace_back(object);
        SceneObject& target = engine.scene.make("target");
        target.setPosition({place, 0, 0});
        arrow.lookatTarget = target;
        if (hasCharacter) arrow.lookAtTargetAlternative = target;
        holders.push_back(std::move(holder));
        arrows.setRoles(holders);
        return target;
    };
    EXPECT_EQ(arrows.getClosestWantedPlayer(), nullptr);
    addRole(90, true, "10000001");
    EXPECT_EQ(arrows.getClosestWantedPlayer(), nullptr) << "too far away";
    SceneObject& near = addRole(50, true, "10000002");
    // Without a character it counts as a role and not as a player, so the wanted player at 50
    // stays the closest one.
    addRole(20, false, "-77");
    EXPECT_EQ(arrows.getClosestWantedPlayer(), &near);
    engine.frame(0.03f);
    EXPECT_TRUE(arrows.closestIsWantedItem());
    EXPECT_EQ(arrows.minEnemyDistance, 10);
    EXPECT_EQ(arrows.wantedArrow[2]->get<pijlScript>()->scaleFactor, 1);
    EXPECT_LT(arrows.wantedArrow[1]->get<pijlScript>()->scaleFactor, 1);
    // An arrow that is switched off drops out of the minimum, which goes from 10 back to 25.
    arrows.wantedArrow[2]->setActive(false);
    engine.frame(0.03f);
    EXPECT_EQ(arrows.minEnemyDistance, 25) << "as if the role still lay there";
}
