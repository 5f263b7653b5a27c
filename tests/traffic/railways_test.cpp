/*
 * Checks the trains of a loaded world: they appear when the player comes near a line, pass on
 * separate tracks, knock people down, and go once the player and the camera have both left. The
 * fixture moves the car and the camera to a place beside the track, which brings the line to life,
 * and the tests then look at its trains. The last test needs no world and runs a single
 * trainBehaviour between two cells to check its stops.
 */
#include "traffic/railways.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "avatar/characterInput.h"
#include "platform/physics/rigidBody.h"
#include "services/cameraScript.h"
#include "traffic/peasantInput.h"
#include "traffic/trafficManager.h"
#include "traffic/trainBehaviour.h"
#include "vehicles/drivingInput.h"
#include "worldFixture.h"

using namespace game;

namespace {

class RailwaysTest : public WorldTest {
protected:
    // The camera follows one frame after the car. Both have to move, because a line keeps its
    // trains while the camera still sees them.
    void go(const vec3& place) {
        car().setPosition(place);
        car().get<platform::RigidBody>()->setKinematic(true);
        frames(1);
        find<cameraScript>("MainCamera").setPosition(car());
    }
    /// Units from the player to the nearest engine or carriage; far away without any.
    float nearest() {
        float least = 1e9f;
        // child gives null past the last piece, which ends the inner loop.
        for (const trainBehaviour* train : scene().all<trainBehaviour>())
            for (int n = 0; SceneObject* piece = train->object().child(n); ++n)
                least = std::min(least, glm::distance(piece->position(), car().position()));
        return least;
    }
};

}  // namespace

TEST_F(RailwaysTest, TrainsComeFromOutOfSightAndGoWhenNobodyLooks) {
    loadWorld(22);
    car().get<drivingInput>()->switchOn(false);
    auto& lines = *find<trafficManager>("trafficManager").get<railways>();
    ASSERT_GT(lines.trainList.size(), 3u);
    for (size_t id = 0; id < 4; ++id) {
        const railways::train& line = lines.trainList[id];
        // Close to either end as well as in the middle, since a train has less room to start out
        // of sight near an end.
        for (float part : {0.02f, 0.5f, 0.98f}) {
            const vec3 from(8 * line.begin.i, 0.5f, 8 * line.begin.j), to(8 * line.end.i, 0.5f, 8 * line.end.j);
            // A line with direction 0 runs along z, so 6 units in x stand clear of it; otherwise
            // it is the other way round.
            const vec3 aside = line.direction == 0 ? vec3(6, 0, 0) : vec3(0, 0, 6);
            go(platform::lerp(from, to, part) + aside);
            ASSERT_TRUE(line.isActive);
            ASSERT_GT(nearest(), 45) << "it came out of nothing";
            for (const auto& train : line.trains) {
                const SceneObject& parent = train->object();
                // Points from the first piece to the second, so along the train. The first piece
                // must face against it and the last one with it: there is an engine at both ends,
                // each facing outwards.
                const vec3 behind = parent.child(1)->position() - parent.child(0)->position();
                EXPECT_LT(glm::dot(parent.child(0)->forward(), behind), 0) << "an engine drives backwards";
                EXPECT_GT(glm::dot(parent.children().back()->forward(), behind), 0);
            }
            // 40 times 6 is 240 units from the line. It has to go out here, so that the next part
            // of the line starts with new trains.
            go(from + aside * 40.0f);
            seconds(0.1f);
            EXPECT_FALSE(line.isActive);
        }
    }
}

TEST_F(RailwaysTest, TrainsPassEachOtherAndDoNotVanishInSight) {
    loadWorld(22);
    car().get<drivingInput>()->switchOn(false);
    const railways::train& line = find<trafficManager>("trafficManager").get<railways>()->trainList[0];
    const vec3 aside = line.direction == 0 ? vec3(6, 0, 0) : vec3(0, 0, 6);
    // Half the sum of both ends times 8 is the sum times 4: cells 50 and 300 give 1400, which is
    // cell 175.
    go(vec3(line.begin.i + line.end.i, 0, line.begin.j + line.end.j) * 4.0f + aside);
    ASSERT_EQ(line.trains.size(), 2u);
    const SceneObject &train = line.trains[0]->object(), &other = line.trains[1]->object();
    // aside / 6 has length 1, so this is the distance across the line alone. The tracks lie 1.06
    // to either side of the middle, 2.12 apart.
    EXPECT_GT(std::abs(glm::dot(train.position() - other.position(), aside / 6.0f)), 2) << "on one track";
    go(train.child(1)->position() + aside);
    frames(1);
    // Moves the car alone, without go, so that the camera stays with the train.
    car().setPosition(car().position() + aside * 40.0f);
    frames(1);  // the camera is still there
    EXPECT_TRUE(train.child(0));
    // The car stays where it is; this brings the camera after it, and now the pieces may go.
    go(car().position());
    frames(1);
    EXPECT_FALSE(train.child(0));
}

TEST_F(RailwaysTest, WhoeverStandsOnTheTrackIsKnockedDown) {
    loadWorld(22);
    car().get<drivingInput>()->switchOn(false);
    const railways::train& line = find<trafficManager>("trafficManager").get<railways>()->trainList[0];
    const vec3 middle = vec3(line.begin.i + line.end.i, 0, line.begin.j + line.end.j) * 4.0f;
    const vec3 across = line.direction == 0 ? vec3(1, 0, 0) : vec3(0, 0, 1);
    go(middle + across * 6.0f + vec3(0, 0.5f, 0));
    std::vector<peasantInput*> people;
    // One person on each track, because the side on which the first train runs is not fixed. It is
    // enough that one of them is hit.
    for (float track : {-1.06f, 1.06f}) {
        SceneObject& somebody =
            *scene().spawn(engine.resources.load("building modules/level1/region0/peasants/0"),
                           middle + across * track + vec3(0, 0.4f, 0), platform::noRotation, [](SceneObject& who) {
                               who.get<peasantInput>()->baseSpeed = 0;
                               who.get<peasantInput>()->randomWalk = true;
                           });
        people.push_back(somebody.get<peasantInput>());
    }
    ASSERT_FALSE(line.trains.empty());
    trainBehaviour& train = *line.trains[0];
    // The coordinate that changes along the line, which is the one depart takes.
    const float here = line.direction == 0 ? middle.z : middle.x;
    const auto approach = [&](float from) {
        // depart places the low end of the train, so its length is taken off too; the leading end
        // then starts the given distance before the people.
        train.depart(here - from - trainBehaviour::carriage * static_cast<float>(train.trainLength + 1));
    };
    approach(60);
    EXPECT_TRUE(until([&] { return std::ranges::any_of(people, &peasantInput::characterDisabled); }, 12));

    manager->exitCar();
    auto& player = *manager->playerCharacter->get<characterInput>();
    // After leaving the car he cannot be hurt for a moment, and a train that came earlier would
    // pass without effect.
    EXPECT_TRUE(until([&] { return !player.invulnerable; }, 2));
    approach(10);
    frames(1);  // or it still stands where he is put
    // side is the sign of the track on which this train runs, so he stands in its way and not in
    // that of the other.
    player.object().setPosition(middle + across * (1.06f * static_cast<float>(train.side)));
    EXPECT_TRUE(until([&] { return player.characterDisabled; }, 3));
}

TEST_F(RailwaysTest, ATrainStopsAtThePlatformAndGoesBack) {
    SceneObject& object = scene().make("train");
    auto& train = object.add<trainBehaviour>();
    train.begin = {100, 50};
    train.end = {100, 300};
    train.trainLength = 7;
    train.depart(2000);
    // The line reaches from z 400 to z 2400. The front stops at 2400 - 16 = 2384, and the object,
    // at the rear, is 8 * 8 = 64 behind it: 2320.
    ASSERT_TRUE(until([&] { return train.switchingDirection; }, 40));
    EXPECT_NEAR(object.position().z, 2320, 0.2f) << "its leading engine stands two cells before the end";
    EXPECT_NEAR(object.position().x, 801.06f, 0.1f);
    seconds(4.5f);
    EXPECT_EQ(train.velocity(), 0);
    seconds(6);
    // The sign gives the direction: below zero it runs back towards the beginning.
    EXPECT_LT(train.velocity(), -10);
    ASSERT_TRUE(until([&] { return train.switchingDirection; }, 90));
    // On the way back the object's own end leads, so the train's length plays no part: 400 + 16 =
    // 416.
    EXPECT_NEAR(object.position().z, 416, 0.2f);

    object.setActive(false);  // the player has left it behind at its stop
    // Switching off interrupts the stop halfway. After the new depart the train must still be able
    // to stop, turn and leave with a positive speed.
    object.setActive(true);
    train.depart(500);
    ASSERT_TRUE(until([&] { return train.switchingDirection; }, 40));
    EXPECT_TRUE(until([&] { return train.velocity() > 10; }, 12)) << "it never leaves again";
}
