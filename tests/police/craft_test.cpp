/*
 * Sets boats, a bomber, saucers and helicopters on the player and checks how they move, what they
 * fire and when they give up. A test places a craft around home with send(), lets time pass
 * through seconds(), until() or ground.run(), and then reads its pose, its rigid body or the shots
 * in the scene. Most bounds are ranges or directions, since the craft steer themselves between two
 * readings. Order matters: goToSea() comes before the boats that have to swim, and a pose is set
 * before the time in which it should take effect.
 */
#include "platform/render/light.h"
#include "police/bomberBehaviour.h"
#include "police/helicopterBehaviour.h"
#include "police/policeGround.h"
#include "vehicles/boatHull.h"
#include "weapons/apacheRocket.h"
#include "weapons/canonBallScript.h"
#include "weapons/firedShots.h"

/// Whoever hunts the player afloat or in the air.
namespace game {

namespace {

class PoliceCraft : public PoliceGround {
protected:
    /// Degrees by which it leans to its right.
    static float roll(const SceneObject& craft) { return -std::asin(craft.right().y) / platform::degreesToRadians; }
    // Compares the heading of the first with the bearing from it to the second. The bomber's test
    // takes the absolute value, so the side on which he lies doesn't matter there.
    static float yawTo(const SceneObject& from, const SceneObject& to) {
        return platform::angleBetween(from.angles().y, platform::yawOf(to.position() - from.position()));
    }
};

TEST_F(PoliceCraft, ABoatRisesLeansIntoItsTurnAndSinksOnceItIsWrecked) {
    goToSea();
    SceneObject& boat = send("policeBoat", {0, 0, -60}, 180);  // bow first
    seconds(2);
    EXPECT_GT(speedOf(boat), 8);
    EXPECT_GT(boat.get<boatHull>()->waterParticles[0]->rate, 20) << "it leaves no wake";
    // The hull's forward points out over its stern, which is why a yaw of 180 brings it bow first
    // to him. A forward that dips therefore means a bow that rises.
    EXPECT_LT(boat.forward().y, -0.05f) << "its bow stays down";
    EXPECT_LT(gap(boat), 55);
    const float afloat = boat.position().y;
    for (const float side : {-1.0f, 1.0f}) {  // to which it looks away from him
        // Yaw 130 turns the bow to his left and 230 to his right, so the boat has to swing back
        // the other way. Both velocities are cleared, or the second pass would begin with the spin
        // of the first.
        boat.setPose(home + vec3(0, -0.1f, -50), platform::yawRotation(180 + 50 * side));
        boat.get<platform::RigidBody>()->setVelocity(vec3(0));
        boat.get<platform::RigidBody>()->setAngularVelocity(vec3(0));
        float leans = 0;
        ground.run(0.25f, 60, [&] {
            const auto& levels = boat.get<boatHull>()->waterLevel;
            // Keeps the strongest lean of the quarter second. Multiplying by side makes the
            // expected difference between the two bow corners positive in both passes.
            leans = std::max(leans, (levels[boatHull::bowLeft] - levels[boatHull::bowRight]) * side);
            return false;
        });
        EXPECT_GT(leans, 0.05f) << "it doesn't lean";
        EXPECT_LT(boat.right().y * side, -0.01f) << "it leans out of its turn";
    }
    boat.get<healthManager>()->setHealth(-1);
    seconds(4);
    EXPECT_LT(boat.position().y, afloat - 0.5f);
    EXPECT_LT(speedOf(boat), 1);
}

TEST_F(PoliceCraft, ABoatThatWasThrownOntoTheLandLiesThere) {
    SceneObject& boat = send("policeBoat", {0, 0.5f, -40}, 180);
    seconds(2);
    EXPECT_LT(speedOf(boat), 1);
    EXPECT_LT(boat.get<boatHull>()->waterParticles[0]->rate, 1) << "it raises spray";
}

TEST_F(PoliceCraft, BoatsKeepClearOfEachOtherAndStayBehindWhenHeIsGone) {
    goToSea();
    SceneObject &left = send("policeBoat", {-1.6f, 0, -60}, 180), &right = send("policeBoat", {1.6f, 0, -60}, 180);
    EXPECT_TRUE(until([&] { return left.angles().y < 175 && right.angles().y > 185; }, 0.5f)) << "into each other";
    // It still follows at 66 units and is gone at 76, so the limit lies in between.
    player.setPosition(left.position() + vec3(0, 0, 66));
    seconds(0.05f);
    EXPECT_TRUE(left.isActive());
    player.setPosition(left.position() + vec3(0, 0, 76));
    seconds(0.05f);
    EXPECT_FALSE(left.isActive());
}

/// Or whoever circles gets away. It begins at rest, where nothing but its turning drag holds it back from spinning.
TEST_F(PoliceCraft, ABoatCirclesTightlyAtFullSpeed) {
    goToSea();
    SceneObject& boat = send("policeBoat", {0, 0, -25});
    ground.run(6, 60, [&] {
        // He is moved along with it in each frame, so the boat never finishes its turn and settles
        // into a steady circle.
        player.setPosition(boat.position() - boat.right() * 60.0f);  // always on its beam
        return false;
    });
    const float turn = std::abs(boat.get<platform::RigidBody>()->angularVelocity().y);
    EXPECT_GT(speedOf(boat), 10) << "it spins like a top";
    // Speed is radius times turn rate in radians, so this asks for a radius below 25 units. At 15
    // units/s it would have to turn by more than 0.6 radians a second.
    EXPECT_LT(speedOf(boat), 25 * turn) << "its circle is too wide";
}

TEST_F(PoliceCraft, ABomberBanksTurnsAndLaysItsLineAheadOfIt) {
    SceneObject& plane = send("armyBomber", {0, 0, -60}, 70);
    const SceneObject& wings = *plane.findTagged("angler");
    const float away = std::abs(yawTo(plane, player));
    seconds(0.7f);
    EXPECT_LT(std::abs(yawTo(plane, player)), away - 10);
    // The plane has to turn left, from 70 degrees to about 0. The wings' up vector, laid flat and
    // measured along the plane's right, is negative when they tip to the left.
    EXPECT_LT(wings.up().x * plane.right().x + wings.up().z * plane.right().z, -0.05f) << "it turns like a car";
    EXPECT_NEAR(plane.position().y, 17, 0.1f);
    EXPECT_TRUE(scene.all<canonBallScript>().empty()) << "he isn't there yet";
    // Now it flies straight at him from 19 units away, near enough to start its line.
    plane.setPose(home + vec3(0, 17, -19), platform::noRotation);
    seconds(0.7f);
    const auto bombs = scene.all<canonBallScript>();
    ASSERT_GE(bombs.size(), 3u);
    // The next bomb may lie up to 2 units behind the one before it, but no farther.
    EXPECT_GT(bombs[1]->object().position().z + 1, bombs[0]->object().position().z - 1);
    EXPECT_NEAR(bombs[0]->get<platform::RigidBody>()->velocity().z, 10, 1) << "they fall behind it";

    plane.get<healthManager>()->setHealth(-1);
    seconds(0.2f);
    // Counted a little after the hit, so that a bomb dropped at that very moment isn't held
    // against the wreck.
    const size_t fallen = scene.all<canonBallScript>().size();
    EXPECT_GT(plane.get<platform::RigidBody>()->velocity().z, 8) << "it stops in the air";
    seconds(0.5f);
    EXPECT_LE(scene.all<canonBallScript>().size(), fallen) << "a wreck goes on bombing";
    EXPECT_LT(plane.position().y, 16);
    const auto& engines = *plane.get<platform::AudioSource>();
    EXPECT_TRUE(until([&] { return engines.pitch == 0; }, 2)) << "its engines run on";
    // Health comes back before it is switched off and on, as for a craft that is used again. Its
    // engines must then run at their full pitch, although they had died down to 0.
    plane.get<healthManager>()->setHealth(1000);
    plane.setActive(false);
    plane.setActive(true);
    EXPECT_EQ(engines.pitch, 1);
}

TEST_F(PoliceCraft, TheFartherOutInTheSwarmTheSharperASaucerTurns) {
    float turned = 0;
    for (const int place : {0, 3}) {
        SceneObject& saucer = send("alienUfo", {0, 0, -40}, 90);
        saucer.get<bomberBehaviour>()->joinSwarm(place);
        seconds(0.5f);
        const float now = platform::angleBetween(saucer.angles().y, 90);
        // The first place must turn by more than 10 degrees, and place 3 by 10 more than that:
        // after 15 degrees it would need over 25.
        EXPECT_GT(now, turned + 10) << place;
        turned = now;
        saucer.destroy();
    }
    for (const int place : {0, 4}) {  // one to his left, the other to his right
        SceneObject& saucer = send("alienUfo", {0, 0, -25});
        saucer.get<bomberBehaviour>()->joinSwarm(place);
        seconds(0.8f);
        // Both start straight behind him, so a shift to the side can only come from their place: 0
        // goes to the left, 4 to the right.
        EXPECT_GT((saucer.position().x - home.x) * (place ? 1 : -1), 0.5f);
        saucer.destroy();
    }
    SceneObject& saucer = send("alienUfo", {0, 0, -14});
    ASSERT_TRUE(until([&] { return !scene.all<apacheRocket>().empty(); }, 2));
    EXPECT_TRUE(isHeard(engine, "alienLaser"));
    const apacheRocket& rocket = *scene.all<apacheRocket>().front();
    EXPECT_EQ(rocket.target, &player);
    EXPECT_TRUE(rocket.byCop);
    EXPECT_EQ(rocket.damage, content::policeUnits().find("alienUfo")->shotDamage);
    // The saucer flies high, so he is set 17 units below it. It stays at 148 units along the
    // ground and leaves at 155.
    player.setPosition(saucer.position() + vec3(0, -17, 148));
    seconds(0.05f);
    EXPECT_TRUE(saucer.isActive());
    player.setPosition(saucer.position() + vec3(0, -17, 155));
    seconds(0.05f);
    EXPECT_FALSE(saucer.isActive());
}

TEST_F(PoliceCraft, AHelicopterLetsItsCrewDownARope) {
    SceneObject& craft = send("swatHeli", {0, 0, -30});
    auto& pilot = *craft.get<helicopterBehaviour>();
    EXPECT_FALSE(pilot.rope->isActive());
    const auto officers = [&] { return scene.allTagged("policeCharacter"); };
    ASSERT_TRUE(until([&] { return pilot.rope->isActive(); }, 12));
    const vec3 place = craft.position();
    ASSERT_TRUE(until([&] { return !officers().empty(); }, 1));
    const SceneObject& officer = *officers().front();
    EXPECT_GT(officer.position().y, 5);
    seconds(0.4f);
    EXPECT_EQ(move(*officer.get<copCharacterInput>()), "hang");
    EXPECT_GT(pilot.rope->localScale().y, 2);
    const float height = officer.position().y, yaw = officer.angles().y;
    seconds(0.5f);
    // He slides about 2.5 units in half a second, thus 5 units/s.
    EXPECT_NEAR(officer.position().y, height - 2.5f, 0.3f);
    EXPECT_NE(officer.angles().y, yaw) << "the rope twists";
    EXPECT_LT(glm::distance(craft.position(), place), 0.5f) << "it flies on with him";
    ASSERT_TRUE(until([&] { return !pilot.rope->isActive(); }, 4));
    ASSERT_TRUE(until([&] { return officer.position().y < 0.2f; }, 3));
    EXPECT_TRUE(until([&] { return move(*officer.get<copCharacterInput>()) == "run"; }, 2));
    EXPECT_EQ(officers().size(), 4u);
    const vec3 from = craft.position();
    player.setPosition(home + vec3(20, 0, 20));
    seconds(3);
    EXPECT_GT(glm::distance(craft.position(), from), 3) << "it hangs there for ever";
    // The first crew has to be out of the way before another rope is awaited.
    for (SceneObject* gone : officers()) gone->setActive(false);
    EXPECT_TRUE(until([&] { return pilot.rope->isActive(); }, 25)) << "it has no other crew for him";
    craft.get<healthManager>()->setHealth(-1);
    // No time passes after the hit, so the rope must vanish within setHealth() itself.
    EXPECT_FALSE(pilot.rope->isActive());
}

TEST_F(PoliceCraft, AnApacheFiresHalfOfItsRocketsAtACarAndOneAtWhoWalks) {
    SceneObject& craft = send("apache", {0, 0, -14});
    ASSERT_TRUE(until([&] { return !scene.all<apacheRocket>().empty(); }, 2));
    const apacheRocket& rocket = *scene.all<apacheRocket>().front();
    EXPECT_TRUE(rocket.byCop);
    EXPECT_EQ(rocket.target, &player);
    EXPECT_EQ(rocket.damage, craft.get<helicopterBehaviour>()->unit->shotDamage);
    FiredShots shots;
    int fired = 0;
    // The comma drops the sum and hands back false, so the count goes on for the whole 5 seconds.
    ground.run(5, 60, [&] { return fired += shots.countNew(scene), false; });
    EXPECT_EQ(fired, 2);
}

}  // namespace

}  // namespace game
