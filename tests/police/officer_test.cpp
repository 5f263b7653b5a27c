/*
 * Puts officers on foot near the player's car and follows them as they run, aim, shoot, shout,
 * arrest, climb and swim. The outcome is read from the name of an officer's current move, from the
 * bullets in the scene, from mainOfficer, which marks the one who makes the arrest, and from
 * run.isGameOver, which an arrest sets. Rounds of a loop share one world, so whatever a round
 * changes, such as isGameOver or a wall, has to be undone before the next one.
 */
#include "core/keys.h"
#include "people/impactReceiver.h"
#include "people/walk.h"
#include "platform/physics/characterController.h"
#include "police/policeGround.h"
#include "vehicles/vehicleDoor.h"
#include "weapons/bulletScript.h"

/// An officer on foot, from his first step to his last.
namespace game {

namespace {

class OfficerAlone : public PoliceGround {
protected:
    /// His car goes away.
    SceneObject& putOnFoot() {
        player.setPosition({40, 0.3f, 40});
        return PoliceGround::putOnFoot();
    }
};

TEST_F(OfficerAlone, RunsThenAimsAndShootsAsHisWeaponWantsIt) {
    const struct {
        const char *force, *near, *close;  // how he moves at 5 units, and right beside him
    } kinds[] = {{"police", "aim", "aim"}, {"swat", "aimAndRun", "aim"}};
    for (const auto& [force, near, close] : kinds) {
        SCOPED_TRACE(force);
        copCharacterInput& walker = officer(force, {0, 0, -14});
        // Sets him back to the same distance in each frame for 1.2 seconds, so that his own steps
        // can't change it, and then tells which move he has settled on. Returning false lets the
        // run go its full time.
        const auto stand = [&](float away) {
            ground.run(1.2f, 60, [&] {
                walker.object().setPose(home - vec3(0, 0, away), platform::noRotation);
                return false;
            });
            return move(walker);
        };
        EXPECT_EQ(stand(14), "run");
        EXPECT_TRUE(scene.all<bulletScript>().empty());
        EXPECT_EQ(stand(5), near);
        ASSERT_TRUE(until([&] { return !scene.all<bulletScript>().empty(); }, 4));
        EXPECT_EQ(stand(1.5f), close);
        // The fall interrupts his aiming. Once he is up again, the same distance has to give the
        // same move as before.
        walker.makeRagdoll(false);
        ASSERT_TRUE(until([&] { return !walker.characterDisabled; }, 5));
        EXPECT_EQ(stand(5), near) << "he has forgotten his weapon";
        EXPECT_EQ(stand(14), "run") << "he lowers it";
        EXPECT_FALSE(walker.isShooting);
        walker.object().destroy();
    }
}

TEST_F(OfficerAlone, CallsHimToOpenUpOrToStandAndIsThenQuiet) {
    for (const bool onFoot : {false, true}) {
        if (onFoot) putOnFoot();
        copCharacterInput& walker = officer("police", {0, 0, -14});
        walker.gender = 0;
        walker.shouts = 1;
        // To a player in his car the officer calls one phrase, to one on foot the other. The one
        // not due is checked as well, so a mix-up shows.
        const char *due = onFoot ? "runChase2" : "openUp", *other = onFoot ? "openUp" : "runChase2";
        // Holds him at one distance for the given time and tells whether the due phrase was heard
        // in at least one frame.
        const auto go = [&](float away, float time) {
            int shouts = 0;
            ground.run(time, 60, [&] {
                walker.object().setPose(home - vec3(0, 0, away), platform::noRotation);
                shouts += isHeard(engine, due);
                return false;
            });
            return shouts > 0;
        };
        EXPECT_FALSE(go(14, 21)) << "to nobody";
        EXPECT_TRUE(go(4, 0.5f));
        EXPECT_FALSE(isHeard(engine, other));
        // He shouts at once when near, is still quiet after 5 seconds away, and is ready again
        // after 16 more. His pause therefore lies somewhere between 5 and about 22 seconds.
        go(14, 5);
        EXPECT_FALSE(go(4, 0.5f)) << "again and again";
        go(14, 16);
        EXPECT_TRUE(go(4, 0.5f)) << "never again";
        walker.object().destroy();
        seconds(6);
    }
}

TEST_F(OfficerAlone, LeavesHisPostWhenHeComes) {
    SceneObject& block = scene.make("block");
    copCharacterInput& guard = officer("police", {0, 0, -24}, false);
    // Having a parent is what makes him a guard here: he keeps his place exactly until the player
    // comes nearer, and loses the parent when he sets off.
    guard.object().setParent(&block);
    const vec3 post = guard.object().position();
    seconds(1);
    EXPECT_EQ(guard.object().position(), post);
    player.setPosition(home - vec3(0, 0, 7));
    seconds(1.5f);
    EXPECT_FALSE(guard.object().parent());
    EXPECT_GT(glm::distance(guard.object().position(), post), 2);
}

TEST_F(OfficerAlone, ArrestsNobodyWhomHeCantPullOut) {
    // mainCar has to stay last: its round goes on to stop the car and open its door, and nothing
    // here undoes that for a following round.
    for (const char* tag : {"plane", "eventVehicle", "industrialVehicle", "mainCar"}) {
        SCOPED_TRACE(tag);
        player.setTag(tag);
        copCharacterInput& walker = officer("police", {-4, 0, 0});
        EXPECT_TRUE(until([&] { return move(walker) == "aim"; }, 2));
        walker.mainOfficer = true;  // the one before him is gone
        // With the task given to him he has to stop aiming and set off, also towards vehicles that
        // he can't open; the difference shows in whether the run ends.
        EXPECT_TRUE(until([&] { return move(walker) != "aim"; }, 0.5f));
        walker.gender = 0;
        const bool canPullHimOut = tag == std::string("mainCar");
        EXPECT_EQ(until([&] { return run.isGameOver; }, 4), canPullHimOut);
        EXPECT_LT(gap(walker.object()), 5);
        if (!canPullHimOut) {
            walker.object().destroy();
            continue;
        }
        EXPECT_TRUE(player.get<vehicleController>()->stopTheCar);
        bool hasSpoken = false;
        // Ends as soon as the word is heard, and the |= keeps that result for the check after it.
        ground.run(1.3f, 60, [&] { return hasSpoken |= isHeard(engine, "arrest"); });
        EXPECT_TRUE(hasSpoken);
        EXPECT_TRUE(until([&] { return move(walker) == "stand"; }, 2)) << "he opens it for ever";
        EXPECT_NE(player.findTagged("leftDoor")->localRotation(), platform::noRotation);

        run.isGameOver = false;
        // He is switched off in the middle of an arrest. Starting again 9 units away, he can't
        // honestly be within 4 after half a second, so a smaller gap would mean that the old
        // arrest had put him back at the door.
        walker.object().setActive(false);  // into his pool, and out of it
        walker.object().setPosition(home + vec3(-9, 0, 0));
        walker.object().setActive(true);
        walker.activateCharacter();
        seconds(0.5f);
        EXPECT_NE(move(walker), "stepIn");
        EXPECT_GT(gap(walker.object()), 4) << "he is back at the door at once";
    }
}

TEST_F(OfficerAlone, GetsPastWhatStandsBeforeTheDoor) {
    const struct {
        vec3 car;  // often his own
        float yaw;
        vec3 from;
    } cases[] = {{{-2.7f, 0, -0.5f}, 0, {-4.2f, 0, -0.3f}},  // leaves no room at the nearer door
                 {{-5, 0, 0}, 0, {-7, 0, 0}},
                 {{-5, 0, 0}, 90, {-9, 0, 0.3f}},
                 {{0, 0, -6}, 90, {0.4f, 0, -8}}};
    for (const auto& [place, yaw, from] : cases) {
        SCOPED_TRACE(testing::Message() << "he comes from " << from.x << ", " << from.z);
        SceneObject& unit = send("policeCar", place, yaw);
        // The car counts as left by its officer, so it is merely an obstacle between the walker
        // and the door.
        unit.get<driveCopCar>()->copInCar = false;
        copCharacterInput& walker = officer("police", from);
        walker.mainOfficer = true;
        EXPECT_TRUE(until([&] { return run.isGameOver; }, 8));
        run.isGameOver = false;
        unit.destroy();
        walker.object().destroy();
    }
}

TEST_F(OfficerAlone, LeavesTheArrestToAColleagueWhereHeIsWedged) {
    copCharacterInput &wedged = officer("police", {-6, 0, 0}), &other = officer("police", {9, 0, 0});
    // Each wall is 1 thick with its middle 0.8 from him, so it begins 0.3 away and leaves him a
    // cell 0.6 wide. Across, a wall measures 2, which closes the corners.
    for (const vec3& side : {vec3(1, 0, 0), vec3(-1, 0, 0), vec3(0, 0, 1), vec3(0, 0, -1)})
        ground.block(wedged.object().position() + side * 0.8f, {1 + std::abs(side.z), 2, 1 + std::abs(side.x)},
                     content::brick);
    // The task is given to the one who can't fulfil it. The run can end only if it passes to the
    // other, and the first must lose it, or two would be arresting.
    wedged.mainOfficer = true;
    EXPECT_TRUE(until([&] { return run.isGameOver; }, 10));
    EXPECT_TRUE(other.mainOfficer);
    EXPECT_FALSE(wedged.mainOfficer);
}

/// He looks out over it, and would believe again and again that his way is free.
TEST_F(OfficerAlone, LeavesTheArrestToAColleagueWhereALowWallHoldsHim) {
    // The wall is 0.35 high and reaches 15 units to both sides, across the way from -6 to the car.
    ground.block(home + vec3(-4, 0, 0), {0.3f, 0.35f, 30}, content::brick);
    copCharacterInput &held = officer("police", {-6, 0, 0}), &other = officer("police", {9, 0, 0});
    held.mainOfficer = true;
    EXPECT_TRUE(until([&] { return run.isGameOver; }, 8));
    EXPECT_TRUE(other.mainOfficer);
}

/// Along the railing of a bridge, he ran ever farther from the car.
TEST_F(OfficerAlone, LeavesTheArrestToAColleagueWhereHeGoesForGood) {
    // The one with the task is 70 units off while his colleague waits at 9, so the arrest within 8
    // seconds depends on handing it over.
    copCharacterInput &lost = officer("police", {-70, 0, 0}), &other = officer("police", {9, 0, 0});
    lost.mainOfficer = true;
    EXPECT_TRUE(until([&] { return run.isGameOver; }, 8));
    EXPECT_TRUE(other.mainOfficer);
}

TEST_F(OfficerAlone, FacesTheCarThatHeOpensHoweverItLies) {
    // Upright, on its side and on its roof, approached from both sides: the car's own axes point
    // elsewhere in each case, so his facing is compared with the level direction to the car
    // instead.
    for (const float roll : {0.0f, 90.0f, 180.0f})
        for (const float side : {-1.0f, 1.0f}) {
            SCOPED_TRACE(testing::Message() << "rolled by " << roll << ", he comes from " << side);
            player.setPose(home + vec3(0, 0.5f, 0), platform::rotationOf(0, 0, roll));
            copCharacterInput& walker = officer("police", {4 * side, 0, 0});
            walker.mainOfficer = true;
            EXPECT_TRUE(until([&] { return run.isGameOver; }, 5));
            seconds(1);
            const vec3 way = platform::level(player.position() - walker.object().position());
            EXPECT_GT(glm::dot(walker.object().forward(), way), 0.7f);
            run.isGameOver = false;
            walker.object().destroy();
        }
}

TEST_F(OfficerAlone, FiresAtNobodyAfterTheEnd) {
    run.isGameOver = true;
    for (const char* force : {"police", "swat"}) officer(force, {0, 0, -5});
    const auto isShot = [&] { return !scene.all<bulletScript>().empty(); };
    EXPECT_FALSE(until(isShot, 5));
    // The first two are switched off so that a bullet in the second half can come only from the
    // new officer. isGameOver stays true there; what differs is the match and its royaleWanted.
    for (SceneObject* one : scene.allTagged("policeCharacter")) one->setActive(false);
    scene.isMatch = true;
    police.royaleWanted = player;
    officer("swat", {0, 0, -5});
    EXPECT_TRUE(until(isShot, 5)) << "there somebody else is wanted, while he waits to come back";
}

TEST_F(OfficerAlone, RunsPastAWallOnTheShorterSide) {
    for (const float side : {-1.0f, 1.0f}) {
        copCharacterInput& walker = officer("police", {0, 0, 15});
        walker.mainOfficer = true;
        // The wall is 3 wide and shifted by 0.8. For side 1 it reaches from -0.7 to 2.3, so the
        // shorter way past it is on the negative side, and the product below comes out negative
        // for both sides.
        SceneObject& wall = ground.block(home + vec3(0.8f * side, 0, 9), {3, 2, 0.8f}, content::brick);
        // The wall stands at 9 units, so this stops him while he is passing it, before he can turn
        // back to the middle.
        ASSERT_TRUE(until([&] { return gap(walker.object()) < 9; }, 5));
        EXPECT_LT((walker.object().position().x - home.x) * side, 0);
        wall.destroy();
        walker.object().destroy();
    }
}

TEST_F(OfficerAlone, StandsWhereHisWayOutHasLedHim) {
    for (const char* way : {"stepOut", "jumpOut"}) {
        copCharacterInput& walker = officer("swat", {0, 0, -14}, false);
        walker.object().getInChildren<platform::Animator>()->setTrigger(way);
        // The hips are followed and not the object, because the animation can carry the body away
        // from the object's own position. If the object doesn't catch up when the animation ends,
        // the hips leap.
        const SceneObject& hips = *walker.object().findTagged("pelvis", true);
        vec3 before = hips.position();
        float farthest = 0;
        ground.run(9, 60, [&] {
            farthest = std::max(farthest, glm::distance(before, hips.position()));
            before = hips.position();
            return false;
        });
        // At 60 frames a second, 0.25 a frame is a speed of 15 units a second; a leap would show
        // as one far larger step.
        EXPECT_LT(farthest, 0.25f) << way << ": he jumps from one place to another";
        EXPECT_LT(gap(walker.object()), 10);
        walker.object().destroy();
    }
}

TEST_F(OfficerAlone, LeavesHimWhoLiesThereAfterTheEnd) {
    SceneObject& fallen = *scene.spawn(engine.resources.load("officers/swat/0"), home);  // another swimmer
    run.playerCharacter = fallen;
    run.Person = false;
    player.setPosition({40, 0.3f, 40});
    copCharacterInput& walker = officer("police", {0, 0, -9});
    // The dry rounds come first because nothing here takes him out of the water again.
    for (const bool swims : {false, true})
        for (const bool isOver : {false, true}) {
            run.isGameOver = isOver;
            fallen.get<person>()->characterDisabled = true;
            walker.object().setPose(home - vec3(0, swims ? 1.5f : 0, 9), platform::noRotation);
            if (swims) walker.triggerWater();
            seconds(2);
            EXPECT_EQ(walker.isInWater, swims);
            // He starts 9 units away, or about 9.12 when 1.5 deeper in the water, so more than 9.5
            // means that he has gone away. While the run lasts he must not do that.
            EXPECT_EQ(glm::distance(walker.object().position(), fallen.position()) > 9.5f, isOver) << swims;
        }
}

TEST_F(OfficerAlone, RocketMenHoverAndNothingKnocksThemDown) {
    copCharacterInput& man = officer("rocketMan", {0, 0, -12});
    const vec3 place = man.object().position();
    seconds(1);
    EXPECT_LT(glm::distance(man.object().position(), place), 0.3f);
    man.makeRagdoll(false);
    EXPECT_FALSE(man.characterDisabled);
    // He stays at 60 units and is gone at 85, so the limit of his reach lies between these two.
    player.setPosition(place + vec3(0, 0, 60));
    seconds(0.1f);
    EXPECT_TRUE(man.object().isActive()) << "he reaches far";
    player.setPosition(place + vec3(0, 0, 85));
    seconds(0.1f);
    EXPECT_FALSE(man.object().isActive());
}

/// Whatever happened to him before he went back to his pool, he comes and shoots as he did the first time.
TEST_F(OfficerAlone, BeginsAnewOutOfThePool) {
    SceneObject& wall = scene.makeTagged("Jump");
    wall.setPosition(home + vec3(20, 0, 0));
    wall.setLayer(climb);
    // The collider's middle is raised by half its height, so the wall stands on the ground. The
    // life that climbs starts at 22, beyond this wall at 20, and has to get over it.
    wall.add<platform::BoxCollider>(vec3(1, 0.9f, 20), vec3(0, 0.45f, 0));
    copCharacterInput& man = officer("swat", {0, 0, -12}, false);
    SceneObject& body = man.object();
    // Sends him out of the pool under equal conditions and records 6 seconds of his way. The
    // flags, the pose and the random seed are set before he is switched on, so that his start
    // already finds them; without the same seed two hunts could differ by chance.
    const auto hunt = [&] {
        body.setActive(false);
        body.setPose(home - vec3(0, 0, 12), platform::noRotation);
        man.hangOut = man.mainOfficer = false;
        engine.random.reseed(3);
        body.setActive(true);
        seconds(0.5f);
        EXPECT_FALSE(man.isShooting);
        body.getInChildren<platform::Animator>()->setTrigger("jumpOut");
        return Walk(man, 6, [&](float time) { seconds(time); });
    };
    const Walk first = hunt();
    ASSERT_TRUE(man.isShooting);
    // A life starts at an offset from home, may be pushed into something by begin, and is broken
    // off at the moment when happens comes true, so that he goes back in the middle of it.
    const struct {
        const char* last;
        vec3 away;
        std::function<void()> begin;
        std::function<bool()> happens;
    } lives[] = {
        {"shot", {0, 0, -4}, {}, [&] { return man.isShooting; }},
        {"fell", {0, 0, -9}, [&] { man.makeRagdoll(false); }, [&] { return man.characterDisabled; }},
        {"got up", {0, 0, -9}, [&] { man.makeRagdoll(false); }, [&] { return move(man) == "getUp"; }},
        {"climbed", {22, 0, 0}, {}, [&] { return man.isClimbing; }},
        {"swam", {0, -1.5f, -30}, [&] { man.triggerWater(); }, [&] { return man.isInWater && man.speed > 2; }},
        {"came down a rope", {0, 6, -9}, [&] { man.hangOut = true; }, [&] { return man.object().position().y < 4; }},
        {"went to arrest him", {0, 0, -9}, [&] { man.mainOfficer = true; }, [&] { return man.goToSelectedCar; }},
        {"arrested him", {0, 0, -9}, [&] { man.mainOfficer = true; }, [&] { return move(man) == "stepIn"; }},
    };
    for (const auto& life : lives) {
        SCOPED_TRACE(std::string("in his last life he ") + life.last);
        body.setActive(false);
        body.setPose(home + life.away, platform::yawRotation(platform::yawOf(-life.away)));
        body.setActive(true);
        // Some lives need no push, and calling an empty std::function would throw.
        if (life.begin) life.begin();
        if (!man.hangOut) man.activateCharacter();
        EXPECT_TRUE(until(life.happens, 6));
        // The arrest ends the run, and after the end he doesn't shoot at the player, which would
        // spoil the comparison.
        run.isGameOver = false;
        hunt().expectLike(first);
        EXPECT_TRUE(man.isShooting);
    }
}

}  // namespace

}  // namespace game
