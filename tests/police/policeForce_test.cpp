/*
 * Sets the number of stars and checks whom copsManager then sends: which units and how many, from
 * where, and who makes the arrest. PoliceForce provides the town, the places for units and a
 * started run; raise clears the field and sets a level, and out and officers list who has come.
 * Stars builds on it with a row of star images, which the manager shows, arranges and blinks as
 * the level rises.
 */
#include <cmath>
#include <set>

#include "core/quests.h"
#include "listeners.h"
#include "platform/render/camera.h"
#include "platform/widgets/rectTransform.h"
#include "platform/widgets/spriteImage.h"
#include "police/policeGround.h"
#include "police/policeLightScriptGui.h"
#include "police/setupRoadBlock.h"
#include "police/unitPlaces.h"
#include "testTown.h"
#include "world/cells.h"

/// Who is sent after the player, and where they come from.
namespace game {

namespace {

class PoliceForce : public PoliceGround {
protected:
    // Made together with the fixture, so the town is already in the scene when SetUp runs.
    TestTown& town = scene.makeTagged("gridManager").add<TestTown>();

    void SetUp() override {
        PoliceGround::SetUp();
        police.object().add<unitPlaces>();
        run.isGameStarted = true;
        town.xPositie = town.zPositie = 200;
    }
    /// From now on they come as at so many stars.
    void raise(int stars) {
        // Clears away those of the former level first, so that what is counted later came at the
        // new one. disableCops is reset after that, and the wait is a little longer than a second
        // to give the first units time to come.
        police.disableActiveCops();
        police.currentLevel = stars;
        police.disableCops = false;
        seconds(1.05f);
    }
    // Counts a unit only while its officer is still inside; a car that he has left doesn't match.
    std::vector<driveCopCar*> out(std::string_view type) {
        std::vector<driveCopCar*> found;
        for (driveCopCar* driver : scene.all<driveCopCar>())
            if (driver->unit->type == type && driver->copInCar) found.push_back(driver);
        return found;
    }
    /// Without those who guard a road block.
    std::vector<copCharacterInput*> officers() {
        auto all = scene.all<copCharacterInput>();
        // The guards of a road block are children of another object, and that tells them from
        // those who were sent.
        std::erase_if(all, [](const copCharacterInput* one) { return one->object().parent(); });
        return all;
    }
};

TEST_F(PoliceForce, ComesBehindHimInASecondAsFastAsHeIs) {
    EXPECT_TRUE(scene.all<driveCopCar>().empty() && officers().empty()) << "they wait in their pools";
    police.currentLevel = 1;
    police.disableCops = false;
    ground.body().release();
    // The car is set back home in every frame with a speed of 15, so it is fast but stays where
    // the checks expect it. The comma makes the callback return false, which keeps the run going.
    ground.run(1.2f, 60, [&] { return ground.place(home, 0, 15), false; });
    const auto cars = out("policeCar");
    ASSERT_EQ(cars.size(), 2u);
    for (const driveCopCar* one : cars) {
        EXPECT_GT(speedOf(one->object()), 11);
        EXPECT_LT(one->object().position().z, 170);
        EXPECT_GT(one->object().forward().z, 0.9f);
    }
    EXPECT_GT(std::abs(cars[0]->object().position().x - cars[1]->object().position().x), 2) << "one in the other";
    police.disableActiveCops();
    seconds(1.5f);
    EXPECT_TRUE(out("policeCar").empty());
    // Allowed again, so that the end of the run is the one thing left to keep them away.
    police.disableCops = false;
    run.isGameOver = true;
    seconds(1.5f);
    EXPECT_TRUE(out("policeCar").empty()) << "what for";
}

TEST_F(PoliceForce, StrongerOnesTakeOverAndTheOthersLeave) {
    raise(2);
    EXPECT_TRUE(until([&] { return out("policeCar").size() == 2 && out("policeSUV").size() == 3; }, 6));
    // Kept from before the change, because these same drivers have to be the ones that leave.
    const auto before = out("policeSUV");
    police.currentLevel = 3;
    seconds(1.05f);
    for (const driveCopCar* one : before) EXPECT_TRUE(one->driveAway);
    for (const driveCopCar* one : out("swatSUV")) EXPECT_FALSE(one->driveAway);
    EXPECT_TRUE(until([&] { return out("swatSUV").size() == 3 && out("swatBus").size() == 1; }, 6));
}

TEST_F(PoliceForce, RocketMenComeAgainstAircraftAndOneOfficerAfterWhoWalks) {
    // With nobody getting out, the officers counted below are those who were sent on foot.
    police.maxTotalCopCharsActive = 0;  // nobody gets out of their cars
    const struct {
        const char *tag, *force;
        int stars;
        size_t count;
    } cases[] = {{"mainCar", "", 5, 0},          {"helicopter", "rocketMan", 5, 1}, {"helicopter", "rocketMan", 8, 2},
                 {"plane", "rocketMan", 10, 3},  {"mainCharacter", "", 1, 0},       {"mainCharacter", "swat", 3, 1},
                 {"mainCharacter", "tli", 6, 1}, {"mainCharacter", "army", 8, 1},   {"mainCharacter", "alien", 10, 1}};
    for (const auto& [tag, force, stars, count] : cases) {
        SCOPED_TRACE(testing::Message() << tag << " at " << stars);
        const bool walks = tag == std::string("mainCharacter");
        player.setTag(walks ? "mainCar" : tag);
        if (walks && run.isInVehicle()) putOnFoot();
        if (run.isFlying()) player.setPosition(home + vec3(0, 9, 0));
        raise(stars);
        EXPECT_TRUE(until([&, count = count] { return officers().size() == count; }, 5));
        for (const copCharacterInput* one : officers()) {
            EXPECT_EQ(one->kind->type, force);
            // One comparison serves both: it must hold for who walks and must fail for who flies.
            EXPECT_EQ(one->object().position().z < home.z, walks) << "behind who walks, ahead of who flies";
            EXPECT_NEAR(one->object().position().y, 0, 0.2f);
        }
        // A further second shows that no more come. Where the count is 0 the wait above ends at
        // once, so this is the real check.
        seconds(1.1f);
        EXPECT_EQ(officers().size(), count);
    }
}

TEST_F(PoliceForce, BlocksAStreetThatLeadsToHim) {
    raise(2);
    // Null until a block is there, which lets until use the lambda itself as its condition.
    const auto block = [&]() -> const setupRoadBlock* {
        const auto all = scene.all<setupRoadBlock>();
        return all.empty() ? nullptr : all.front();
    };
    ASSERT_TRUE(until(block, 60));
    const vec3 place = block()->object().position();
    const Cell cell = cellAt(place);
    EXPECT_TRUE(town.wegMatrix(cell.i, cell.j));
    EXPECT_GT(glm::distance(place, home), 25);
    for (const auto* group : {&block()->cars, &block()->characters})
        for (const SceneObject* one : *group) {
            EXPECT_TRUE(one->isActive());
            EXPECT_LT(glm::distance(one->position(), place), 12);
        }
}

TEST_F(PoliceForce, OneOfAllOfficersArrestsAndTheyAreFew) {
    std::vector<SceneObject*> sent;
    // Three police and one swat make four. Police are then refused because of their own limit of
    // three, while a swat officer still fits in as the fifth.
    for (const char* force : {"police", "police", "swat", "police"}) {
        ASSERT_TRUE(police.isAvailable(force));
        sent.push_back(police.getCharacter(force, false));
    }
    EXPECT_FALSE(police.isAvailable("police")) << "there are three of them";
    EXPECT_TRUE(police.isAvailable("swat"));
    EXPECT_TRUE(police.getCharacter("swat", true)->get<copCharacterInput>()->hangOut);
    EXPECT_FALSE(police.isAvailable("swat")) << "five are out";
    const auto arresting = [&] {
        return std::ranges::count_if(officers(), [](const copCharacterInput* one) { return one->mainOfficer; });
    };
    EXPECT_EQ(arresting(), 1);
    EXPECT_TRUE(sent[0]->get<copCharacterInput>()->mainOfficer);
    // His leaving frees both a place and the task. The next police officer must not get the task,
    // but the one after him does.
    sent[0]->setActive(false);
    EXPECT_TRUE(police.isAvailable("police"));
    EXPECT_FALSE(police.getCharacter("police", false)->get<copCharacterInput>()->mainOfficer) << "he again";
    // Five are out again at this point, and he is fetched without asking isAvailable first.
    SceneObject* next = police.getCharacter("army", false);
    EXPECT_TRUE(next->get<copCharacterInput>()->mainOfficer);
    EXPECT_FALSE(next->get<copCharacterInput>()->hangOut);
    EXPECT_EQ(arresting(), 1);

    next->get<copCharacterInput>()->goToSelectedCar = true;
    police.leaveOldVehicle();
    EXPECT_FALSE(next->get<copCharacterInput>()->goToSelectedCar);
    const vec3 place = next->position();
    // When the player is carried to another place, the officers have to move by exactly the same
    // offset, or their distance to him would change.
    police.onCarriedRound({80, 0, -16});
    EXPECT_EQ(next->position(), place + vec3(80, 0, -16));
    police.disableActiveCops();
    EXPECT_TRUE(officers().empty());
}

TEST_F(PoliceForce, SendsSomebodyElseToArrestHimOnceTheLastOneIsGone) {
    for (const char* type : {"policeCar", "swatSUV", "tliCar"}) {
        SceneObject& unit = send(type, {4, 0, -2});
        EXPECT_TRUE(until([&] { return run.isGameOver; }, 15)) << "they only surround him: " << type;
        // Takes away whoever made the last arrest, so the next round passes only if the task goes
        // to somebody new.
        police.disableActiveCops();
        unit.destroy();
        run.isGameOver = false;
    }
}

/// The row of stars on the screen.
class Stars : public PoliceForce {
protected:
    SceneObject& row = scene.make("stars");
    ToldDeeds& deeds = ToldDeeds::in(scene);
    platform::Camera& camera = *scene.find<platform::Camera>("MainCamera");

    void SetUp() override {
        PoliceForce::SetUp();
        SceneObject& layout = scene.make("layout");
        row.setParent(&layout);
        for (int n = 0; n < mostStars; ++n) {
            SceneObject& star = scene.make("star", &row);
            star.add<platform::RectTransform>();
            star.add<platform::SpriteImage>();
            const auto look = [&](const char* icon) { return engine.interface.sprites.find(icon); };
            // Lives to the end of the loop body, so the light has its sprites and the star is
            // switched off before it ends.
            platform::Scene::Birth birth(scene);
            auto& light = star.add<policeLightScriptGui>();
            // Four different icons, so that colours can tell the usual pair from the alien pair.
            light.redLight = look("icon.item.heart"), light.blueLight = look("icon.item.armour");
            light.alien1 = look("icon.item.speed"), light.alien2 = look("icon.item.gloves");
            star.setActive(false);
        }
        police.bindFields(layout);
    }
    vec2 place(int star) { return row.child(star)->get<platform::RectTransform>()->anchoredPosition(); }
    // Watches the first star for 1.2 seconds and gathers the different sprites that it shows; a
    // blinking light yields two.
    std::set<platform::SpritePtr> colours() {
        std::set<platform::SpritePtr> seen;
        ground.run(1.2f, 60, [&] {
            seen.insert(row.child(0)->get<platform::SpriteImage>()->sprite);
            return false;
        });
        return seen;
    }
    // Counts the stars' own switches, since the row above them may be off in the middle of a blink
    // while its stars are still set.
    int shown() {
        int count = 0;
        for (const SceneObject* star : row.children()) count += star->isSwitchedOn();
        return count;
    }
};

TEST_F(Stars, StandInTheMiddleAndBlinkWhenOneComes) {
    run.currentCopScore = {0, 40, 60, 1000};
    run.score = 39;
    police.addStar();
    // The score goes from 39 to 41, past the 40 but not the 60, which adds one star to the one
    // given by hand.
    run.addScore(2);
    EXPECT_EQ(police.currentLevel, 2);
    EXPECT_EQ(town.wantedLevel, 2);
    EXPECT_EQ(shown(), 2);
    EXPECT_FLOAT_EQ(place(0).x, -place(1).x);
    EXPECT_LT(place(0).x, -10);
    EXPECT_FALSE(row.isActive());
    int blinks = 0;
    bool wasOn = false;
    ground.run(5, 60, [&] {
        // Counts only the change from off to on, so a row that stays lit for many frames is one
        // blink.
        blinks += row.isActive() && !wasOn;
        wasOn = row.isActive();
        return false;
    });
    EXPECT_GE(blinks, 2);
    EXPECT_LE(blinks, 4);
    EXPECT_TRUE(wasOn);

    const auto usual = colours();
    EXPECT_EQ(usual.size(), 2u);

    police.canBlink = false;  // an event needs the place
    row.setActive(false);
    while (police.currentLevel < 7) police.addStar();
    seconds(4);
    EXPECT_FALSE(row.isActive());
    EXPECT_EQ(shown(), 7);
    // Seven stars make a row of five and one of two, each centred by itself: its first and last
    // star lie equally far from the middle.
    EXPECT_FLOAT_EQ(place(0).x, -place(4).x) << "five above";
    EXPECT_FLOAT_EQ(place(5).x, -place(6).x) << "two below";
    EXPECT_LT(place(5).y, place(0).y - 20);
    EXPECT_LT(row.child(0)->localScale().x, 0.9f);
    EXPECT_FALSE(camera.effects.vignette.on);
    EXPECT_EQ(deeds.deeds[mainQuests::alienInvasion], 0);
    while (police.currentLevel < mostStars) police.addStar();
    // One star more than the most there can be must not count the deed a second time.
    police.addStar();
    EXPECT_EQ(deeds.deeds[mainQuests::alienInvasion], 1);
    seconds(0.2f);
    // The vignette is caught while it fades in: a little after 0.2 seconds, and its full 0.3 a
    // second later.
    const float begins = camera.effects.vignette.intensity;
    EXPECT_GT(begins, 0.02f);
    EXPECT_LT(begins, 0.2f);
    seconds(1);
    EXPECT_FLOAT_EQ(camera.effects.vignette.intensity, 0.3f);
    const auto alien = colours();
    EXPECT_EQ(alien.size(), 2u);
    for (const auto& colour : alien) EXPECT_FALSE(usual.contains(colour));
}

TEST_F(Stars, ComeByTwosInAMatch) {
    police.startRoyale();
    EXPECT_EQ(shown(), 2);
    // Starting twice must not add two more stars, and the steps after it have to end at mostStars
    // and not beyond.
    police.startRoyale();
    EXPECT_EQ(police.currentLevel, 2);
    for (int n = 0; n < 5; ++n) police.nextRoyale();
    EXPECT_EQ(police.currentLevel, mostStars);
}

}  // namespace

}  // namespace game
