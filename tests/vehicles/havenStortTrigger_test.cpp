/*
 * Sends one car through a dump spot three times and checks the sand, what the witness is told and
 * that the sand goes away again. Heap and car are shared, so each pass starts from what the one
 * before left behind. At the end the car is parked in the heap.
 */
#include "vehicles/havenStortTrigger.h"

#include "content/world/harbourCrane.h"
#include "listeners.h"
#include "vehicles/healthManager.h"
#include "vehicles/testGround.h"

namespace game {

TEST(HavenStort, SandFliesAboutWhoeverDrivesThroughAndThePlayerMayFindCoins) {
    TestGround ground;
    Witness witness(ground.engine.scene);
    SceneObject& heap = ground.engine.scene.make("heap");
    heap.setPosition({200, 0, 60});
    content::addDumpSpot(heap);
    ground.run(0.1f);
    const auto sand = [&] { return ground.engine.scene.allTagged("sandParticles"); };
    const struct {
        const char* what;
        bool isPlayers, hasCash;
        const char* told;
    } cases[] = {{"traffic", false, true, ""}, {"the player", true, true, "2 coins. "}, {"again", true, false, ""}};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        // It is never set back to false here. The third pass expects no coins, so the second must
        // have used them up.
        if (c.hasCash) heap.getInChildren<havenStortTrigger>()->hasCash = true;
        ground.car->get<healthManager>()->currentMainCar = c.isPlayers;
        ground.place({200, 0, 52}, 0, 10);
        ground.run(0.8f);
        ASSERT_EQ(sand().size(), 1u);
        EXPECT_LT(glm::distance(sand()[0]->position(), ground.car->position()), 0.1f) << "it goes along";
        ground.run(1);
        EXPECT_EQ(witness.told(), c.told);
        // By now 4.3 s have gone by since the car was placed.
        ground.run(2.5f);
        EXPECT_TRUE(sand().empty());
    }
    ground.place({200, 0, 60}, 0);
    ground.car->get<drivingInput>()->stopTheCar = true;
    ground.run(1);
    EXPECT_EQ(sand().size(), 1u);
    ground.run(4);
    EXPECT_TRUE(sand().empty()) << "though he stands in it";
}

}  // namespace game
