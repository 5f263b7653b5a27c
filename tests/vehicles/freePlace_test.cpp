/*
 * Sets one post at a time around a spot and asks whether a car still fits: 1.8 ahead or behind is
 * too close, while 3.5 ahead or 1.8 aside leaves room.
 */
#include "vehicles/freePlace.h"

#include "vehicles/testGround.h"

namespace game {

TEST(FreePlace, HasRoomForACarFromNoseToTail) {
    TestGround ground;
    ground.run(0.1f);
    const vec3 place(200, 0, 60), ahead(0, 0, 1);
    const auto isFree = [&] { return isFreeForCar(ground.engine, place, ahead); };
    EXPECT_TRUE(isFree());
    for (const auto& [aside, along, leavesRoom] :
         {std::tuple{0.0f, 1.8f, false}, {0.0f, -1.8f, false}, {0.0f, 3.5f, true}, {1.8f, 0.0f, true}}) {
        SceneObject& post = ground.block(place + vec3(aside, 0, along), {0.4f, 2, 0.4f}, content::wood);
        ground.run(0.02f);
        EXPECT_EQ(isFree(), leavesRoom) << aside << ", " << along;
        // Gone before the next row, so that posts never add up.
        post.destroy();
        ground.run(0.02f);
    }
}

}  // namespace game
