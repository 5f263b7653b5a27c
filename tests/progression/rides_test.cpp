/*
 * Seats a passenger whose destination is known beforehand, then moves the car or swaps the vehicle
 * and looks whether the ride has ended and what it paid. A ride's state is spread over the quest
 * manager, the peasant manager and the arrow, and the tests want all three to agree. Some time has
 * to pass after each change before the outcome is read.
 */
#include "progression/questManager.h"
#include "traffic/peasantManager.h"
#include "ui/pijlScript.h"
#include "world/Grid.h"
#include "worldFixture.h"

using namespace game;

namespace {

/// A passenger sits in the player's car.
class Rides : public WorldTest {
protected:
    questManager* quests = nullptr;
    vec3 destination{0};

    void SetUp() override {
        startRun(7);
        quests = scene().find<questManager>("questManager");
    }
    void board(int quest) {
        // The destination is drawn at random. The same seed before both draws makes the place
        // asked for here the one that setTaxiTarget draws for itself.
        engine.random.reseed(5);
        destination = scene().find<Grid>("gridManager")->getTaxiTargetPos();
        engine.random.reseed(5);
        find<peasantManager>("peasantManager").performingTaxi = true;
        quests->setTaxiTarget(car(), quest);
        seconds(0.1f);
    }
    bool isRiding() {
        return quests->isTransportingTaxi && find<peasantManager>("peasantManager").performingTaxi &&
               quests->taxiArrow->object().isActive();
    }
    // Not merely the opposite of isRiding(): a ride that has ended in only one or two of the three
    // places satisfies neither.
    bool isOver() {
        return !quests->isTransportingTaxi && !find<peasantManager>("peasantManager").performingTaxi &&
               !quests->taxiArrow->object().isActive();
    }
};

TEST_F(Rides, EndWhereThePassengerWantsToGoAndCount) {
    for (int ride = 1; ride <= 6; ++ride) {
        board(17);
        ASSERT_TRUE(isRiding()) << ride;
        const int score = manager->score;
        const vec3 home = car().position();
        car().setPosition(destination + vec3(0, 0.5f, 0));
        seconds(0.1f);
        EXPECT_TRUE(isOver()) << ride;
        EXPECT_GE(manager->score, score + 50) << ride;
        EXPECT_EQ(store().getInt("mainQuestProgress17"), ride);
        // The next ride begins away from its destination again, so that it can't end before
        // isRiding() is asked.
        car().setPosition(home);
    }
    EXPECT_EQ(store().getInt("mainQuestProgress13"), 0);
}

TEST_F(Rides, DontBeginWhereNoRoadIsNear) {
    auto* grid = scene().find<Grid>("gridManager");
    grid->xPositie = grid->zPositie = 0;  // the corner of the world, in the sea
    board(17);
    // Zero stands for no destination. board() has already set performingTaxi, so the refused ride
    // must also take that back.
    EXPECT_EQ(destination, vec3(0));
    EXPECT_TRUE(isOver());
}

TEST_F(Rides, EndUnpaidWhenTheDriverTakesAnotherVehicle) {
    board(13);
    ASSERT_TRUE(isRiding());
    manager->carPlayer = scene().make("another");
    seconds(0.1f);
    EXPECT_TRUE(isOver());
    EXPECT_EQ(store().getInt("mainQuestProgress13"), 0);
}

}  // namespace
