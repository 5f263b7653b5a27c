#include <cmath>

#include "platform/physics/characterController.h"
#include "police/boatInputCop.h"
#include "police/policeGround.h"
#include "police/setupRoadBlock.h"
#include "police/unitPlaces.h"
#include "testTown.h"

/// Who is sent after the player, and where they come from.
namespace game {

namespace {

class PoliceForce : public PoliceGround {
protected:
    TestTown& town = scene.makeTagged("gridManager").add<TestTown>();

    void SetUp() override {
        PoliceGround::SetUp();
        police.object().add<unitPlaces>();
        run.isGameStarted = true;
        town.xPositie = town.zPositie = 200;
    }
    /// From now on they come as at so many stars.
    void raise(int stars) {
        police.disableActiveCops();
        police.currentLevel = stars;
        police.disableCops = false;
        seconds(1.05f);
    }
    std::vector<driveCopCar*> out(std::string_view type) {
        std::vector<driveCopCar*> found;
        for (driveCopCar* driver : scene.all<driveCopCar>())
            if (driver->unit->type == type && driver->copInCar) found.push_back(driver);
        return found;
    }
    /// Without those who guard a road block.
    std::vector<copCharacterInput*> officers() {
        auto all = scene.all<copCharacterInput>();
        std::erase_if(all, [](const copCharacterInput* one) { return one->object().parent(); });
        return all;
    }
    SceneObject& putOnFoot() {
        SceneObject& walker = scene.makeTagged("mainCharacter");
        walker.setPosition(home);
        run.playerCharacter = walker;
        run.Person = false;
        return walker;
    }
};

TEST_F(PoliceForce, ComesBehindHimInASecondAsFastAsHeIs) {
    police.currentLevel = 1;
    police.disableCops = false;
    ground.body().release();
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
    police.disableCops = false;
    run.isGameOver = true;
    seconds(1.5f);
    EXPECT_TRUE(out("policeCar").empty()) << "what for";
}

TEST_F(PoliceForce, StrongerOnesTakeOverAndTheOthersLeave) {
    raise(2);
    EXPECT_TRUE(until([&] { return out("policeCar").size() == 2 && out("policeSUV").size() == 3; }, 6));
    const auto before = out("policeSUV");
    police.currentLevel = 3;
    seconds(1.05f);
    for (const driveCopCar* one : before) EXPECT_TRUE(one->driveAway);
    for (const driveCopCar* one : out("swatSUV")) EXPECT_FALSE(one->driveAway);
    EXPECT_TRUE(until([&] { return out("swatSUV").size() == 3 && out("swatBus").size() == 1; }, 6));
}

TEST_F(PoliceForce, RocketMenComeAgainstAircraftAndOneOfficerAfterWhoWalks) {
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
        if (walks && run.Person) putOnFoot();
        raise(stars);
        EXPECT_TRUE(until([&, count = count] { return officers().size() == count; }, 5));
        for (const copCharacterInput* one : officers()) {
            EXPECT_EQ(one->kind->type, force);
            EXPECT_EQ(one->object().position().z < home.z, walks) << "behind who walks, ahead of who flies";
            EXPECT_NEAR(one->object().position().y, 0, 0.2f);
        }
        seconds(1.1f);
        EXPECT_EQ(officers().size(), count);
    }
}

TEST_F(PoliceForce, OneOfAllOfficersArrestsAndTheyAreFew) {
    std::vector<SceneObject*> sent;
    for (const char* force : {"police", "police", "swat", "police"}) {
        ASSERT_TRUE(police.isAvailable(force));
        sent.push_back(police.getCharacter(force, false));
    }
    EXPECT_FALSE(police.isAvailable("police")) << "there are three of them";
    EXPECT_TRUE(police.isAvailable("swat"));
    police.getCharacter("swat", true);
    EXPECT_FALSE(police.isAvailable("swat")) << "five are out";
    const auto arresting = [&] {
        return std::ranges::count_if(officers(), [](const copCharacterInput* one) { return one->mainOfficer; });
    };
    EXPECT_EQ(arresting(), 1);
    EXPECT_TRUE(sent[0]->get<copCharacterInput>()->mainOfficer);
    sent[0]->setActive(false);
    EXPECT_TRUE(police.isAvailable("police"));
    EXPECT_FALSE(police.getCharacter("police", false)->get<copCharacterInput>()->mainOfficer) << "he again";
    SceneObject* next = police.getCharacter("army", false);
    EXPECT_TRUE(next->get<copCharacterInput>()->mainOfficer);
    EXPECT_FALSE(next->get<copCharacterInput>()->hangOut);
    EXPECT_EQ(arresting(), 1);

    next->get<copCharacterInput>()->goToSelectedCar = true;
    police.setNewVehicleTarget(&player);
    EXPECT_FALSE(next->get<copCharacterInput>()->goToSelectedCar);
    const vec3 place = next->position();
    police.moveAllObjects(80, -16);
    EXPECT_EQ(next->position(), place + vec3(80, 0, -16));
    police.disableActiveCops();
    EXPECT_TRUE(officers().empty());
}

}  // namespace

}  // namespace game
