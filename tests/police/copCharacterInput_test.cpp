/*
 * Tests an officer on foot against the player's car in a real world: walking to the door and
 * arresting, shooting as a guard, falling and getting up, and being left behind. SetUp clears the
 * streets, stops the supply of police and freezes the car, so that what happens comes from the
 * officers a test places. Most tests then set a pose or a speed and run the game until a condition
 * holds or its time is up. An arrest shows as manager->isGameOver.
 */
#include "police/copCharacterInput.h"

#include "emptyStreets.h"
#include "platform/physics/physics.h"
#include "police/copsManager.h"
#include "police/driveCopCar.h"
#include "police/policeUnits.h"
#include "vehicles/healthManager.h"
#include "vehicles/vehiclePhysics.h"
#include "weapons/bulletScript.h"
#include "worldFixture.h"

using namespace game;

namespace {

/// A run in a street without police but those that a test sends.
class OfficerOnFoot : public WorldTest {
protected:
    copsManager& police() { return find<copsManager>("copsManager"); }

    void SetUp() override {
        // The run has to be started before the streets are emptied, so that what came with its
        // start is removed too. The car is frozen last and stays so until a test releases it.
        loadWorld(2);
        seconds(1);
        manager->startGame();
        emptyStreets(*manager);
        scene().findTagged("thunder")->destroy();
        police().disableCops = true;
        car().get<platform::RigidBody>()->freeze();
    }
    /// `ahead` and `right` of the player's car, in units, and facing it.
    copCharacterInput& officer(const char* force, float ahead, float right = 0) {
        // Takes an officer from the manager's own supply, so that roles such as mainOfficer are
        // given out as in the game. He is set slightly above the ground, turned towards the car,
        // and activated last, when his pose is right.
        SceneObject* found = police().getCharacter(force, false);
        EXPECT_TRUE(found);
        const vec3 place = car().toWorld({right, 0.1f, ahead});
        found->setPose(place, platform::yawRotation(platform::yawOf(car().position() - place)));
        auto* walker = found->get<copCharacterInput>();
        walker->activateCharacter();
        return *walker;
    }
    float gap(const copCharacterInput& walker) { return glm::distance(walker.object().position(), car().position()); }
};

TEST_F(OfficerOnFoot, WalksToTheDoorOfWhoHasStoppedAndArrestsHim) {
    // Behind the car and to its left. Either door will do, as the test doesn't say which one he
    // chooses.
    copCharacterInput& walker = officer("police", -7, -3);
    EXPECT_TRUE(until([&] { return manager->isGameOver; }, 6));
    EXPECT_LT(gap(walker), 3);
    const auto isOpen = [&](const char* door) {
        return car().findTagged(door)->localRotation() != platform::noRotation;
    };
    EXPECT_TRUE(until([&] { return isOpen("leftDoor") || isOpen("rightDoor"); }, 3));
    const vec3 way = platform::level(car().position() - walker.object().position());
    EXPECT_GT(glm::dot(walker.object().forward(), way), 0.7f) << "he turns his back to the driver";
}

TEST_F(OfficerOnFoot, ArrestsNobodyWhoseWheelsRollForwardsOrBackwards) {
    auto& body = *car().get<platform::RigidBody>();
    const vec3 place = car().position();
    const quat heading = car().rotation();
    const copCharacterInput& walker = officer("police", -4, -3);
    // SetUp froze the car, and a frozen body could not have the speed this test is about.
    body.release();
    for (const float speed : {7.0f, -7.0f}) {
        bool wasAtTheDoor = false;
        for (float time = 0; time < 4; time += frameTime) {
            // The car is put back each frame but keeps its velocity, so it rolls at 7 and yet
            // remains within his reach. Both signs are tried because driving backwards must
            // protect as well as driving forwards.
            car().setPose(place, heading);  // so that he keeps up
            body.setVelocity(car().forward() * speed);
            frames(1);
            wasAtTheDoor |= gap(walker) < 2.5f;
        }
        // Without this the test would also pass if he had simply never come near enough to arrest.
        EXPECT_TRUE(wasAtTheDoor) << speed;
        EXPECT_FALSE(manager->isGameOver) << speed;
    }
}

TEST_F(OfficerOnFoot, ReachesTheDoorFromBesideItAtARun) {
    copCharacterInput& walker = officer("police", -6, 3);
    // Undoes the turn towards the car: he looks along it, with the door to his side, and must not
    // run past or circle it.
    walker.object().setRotation(car().rotation());
    EXPECT_TRUE(until([&] { return manager->isGameOver; }, 5));
}

TEST_F(OfficerOnFoot, ShootsFromADistanceWhileAnotherArrests) {
    // The first officer asked for becomes the main one, so he has to be taken before the guard. He
    // is not activated and stays 25 units behind, which leaves the guard with the role of
    // shooting.
    SceneObject& inHisCar = *police().getCharacter("police", false);
    inHisCar.setPosition(car().toWorld({0, 0, -25}));
    EXPECT_TRUE(inHisCar.get<copCharacterInput>()->mainOfficer);
    copCharacterInput& guard = officer("police", 5);
    // The guard stands in front of the car and looks the same way as it does, so he starts with
    // his back to it. The first bullet must still fly within about 26 degrees of the car.
    guard.object().setRotation(car().rotation());
    EXPECT_FALSE(guard.mainOfficer);
    ASSERT_TRUE(until([&] { return !scene().all<bulletScript>().empty(); }, 15));
    const vec3 way = platform::normalized(car().position() - guard.object().position());
    EXPECT_GT(glm::dot(scene().all<bulletScript>().front()->object().forward(), way), 0.9f) << "he turns round first";
    EXPECT_GT(gap(guard), 1.5f);
    // The end of the run has to stop him at once, without another frame.
    manager->gameOver(RunEnd::done);
    EXPECT_FALSE(guard.isShooting);
}

TEST_F(OfficerOnFoot, GetsUpAfterAFallAndGoesOn) {
    copCharacterInput& walker = officer("police", -12);
    seconds(0.5f);
    walker.makeRagdoll(false);
    seconds(1.5f);
    // He is still down two seconds into the test, so nobody is arrested by a man on the ground.
    // After that he must rise and finish the arrest by himself.
    EXPECT_TRUE(walker.characterDisabled);
    EXPECT_FALSE(manager->isGameOver);
    EXPECT_TRUE(until([&] { return !walker.characterDisabled; }, 3));
    EXPECT_TRUE(until([&] { return manager->isGameOver; }, 8));
}

TEST_F(OfficerOnFoot, FallsWhenACarPushesHimAlongTooFast) {
    car().get<healthManager>()->isInvinsible = true;
    copCharacterInput& walker = officer("swat", 2);
    // As a guard he doesn't go for the door and stays in front of the car.
    walker.mainOfficer = false;
    seconds(1);
    // Standing close to a car at rest must not knock him over; only then does the fall below prove
    // anything.
    ASSERT_FALSE(walker.characterDisabled);
    auto* body = car().get<platform::RigidBody>();
    // Gives back the movement that SetUp froze. The car starts from rest and gains its speed from
    // the key alone, so he is pushed along and not hit at full speed.
    body->setFreedom(vec3(1), vec3(1));
    body->setVelocity(vec3(0));
    engine.input.pressKey(platform::Key::upArrow);
    EXPECT_TRUE(until([&] { return walker.characterDisabled; }, 3));
    EXPECT_LT(car().get<vehiclePhysics>()->speed(), 8);
}

TEST_F(OfficerOnFoot, GoesOnWhenHeWasKnockedDownAtTheDoorOfHisCar) {
    SceneObject* unit =
        scene().spawn(engine.resources.load("police/policeCar"), car().toWorld({0, 0, -7}), car().rotation());
    // Waits until the officer has left his car, then knocks him down a few frames later, right
    // beside its door.
    ASSERT_TRUE(until([&] { return !unit->get<driveCopCar>()->copInCar; }, 8));
    frames(5);
    scene().find<copCharacterInput>("policeCharacter")->makeRagdoll(false);
    EXPECT_TRUE(until([&] { return manager->isGameOver; }, 12));
}

TEST_F(OfficerOnFoot, ComesNearerWhicheverSideHeKeepsTo) {
    std::vector<SceneObject*> officers;
    const Template swat = engine.resources.loadAll("officers/swat").front();
    for (int i = 0; i < 10; ++i) {
        // Two rows of five, at 12 and 13 units ahead, since i / 5 is a whole number. They begin at
        // the car's middle and reach 3.2 units to its right.
        officers.push_back(scene().spawn(swat, car().toWorld({0.8f * static_cast<float>(i % 5), 0.1f, 12.0f + i / 5})));
        officers.back()->get<copCharacterInput>()->activateCharacter();
    }
    seconds(8);
    const auto isNear = [&](const SceneObject* one) { return gap(*one->get<copCharacterInput>()) < 9; };
    EXPECT_GT(std::ranges::count_if(officers, isNear), 5) << "who runs past him is replaced";
}

TEST_F(OfficerOnFoot, IsLeftBehindOutOfSight) {
    copCharacterInput& walker = officer("police", -30);
    // The gap grows from 30 to 50 units at one stroke, and he is switched off.
    car().setPosition(car().position() + car().forward() * 20.0f);
    EXPECT_TRUE(until([&] { return !walker.object().isActive(); }, 2));
}

}  // namespace
