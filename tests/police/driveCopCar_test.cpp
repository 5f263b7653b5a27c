/*
 * Puts police cars into fixed situations and reads which throttle, brake, steering and grip
 * driveCopCar gives to their vehiclePhysics. It covers cars that the player has taken, through
 * enter(), touches and steerAlternative(), as well as those that hunt him, with their crews, guns,
 * lights and sirens. The inputs are the result of the last frame, so a test sets pose and speed,
 * runs some time and reads them before anything else moves. Loops that reuse one scene destroy
 * their unit, and clear away its officers or bullets where the next round would count them.
 */
#include "police/driveCopCar.h"

#include <algorithm>

#include "platform/audio/audioSource.h"
#include "police/policeGround.h"
#include "police/policeLightsScript.h"
#include "testTown.h"
#include "vehicles/vehicleDoor.h"
#include "weapons/bulletScript.h"

namespace game {

/// What the player's hands do to a police car that he took, as it rolls at some speed.
TEST(TakenPoliceCar, CornersWithLittleThrottleAndBrakesWithoutItsHandbrake) {
    // The order counts: values up to twoFingers are touches, and the value plus one is the number
    // of fingers.
    enum Hands { finger, twoFingers, key, keyAndBrake };
    struct {
        float speed;
        Hands with;  // all to the left
        // A grip of 0 stands for the car's usual friction, and any other number is the friction
        // expected.
        float throttle, brake, handbrake, steer, grip;
    } cases[] = {
        {5, finger, 0.8f, 0, 0, -1, 0},       {12, finger, 0.3f, 0.08f, 0, -1, 0},
        {17, finger, 0.5f, 0.11f, 0, -1, 0},  {22, finger, 0.2f, 0.15f, 0.5f, -1, 0},
        {12, twoFingers, 0, 1, 0, 0, 3},      {-1, twoFingers, -1, 0, 0, -1, 3},
        {12, key, 0.3f, 0.08f, 0, -1, 0},     {22, keyAndBrake, -0.5f, 1, 0, -1, 3},
        {0, keyAndBrake, -0.5f, 0, 0, -1, 3},
    };
    TestGround ground;
    SceneObject& unit = *ground.engine.scene.spawn(ground.engine.resources.load("police/swatBus"), {120, 0.1f, 60});
    vehicleController& driver = *unit.get<driveCopCar>();
    auto& car = *unit.get<vehiclePhysics>();
    // Read before he gets in, so that it is the car's own value and not one that his driving has
    // changed.
    const float usualGrip = car.tireFriction;
    driver.enter();
    EXPECT_EQ(car.maxDriveForce, 5000);
    for (const auto& c : cases) {
        SCOPED_TRACE(testing::Message() << c.speed << " units/s, hands " << c.with);
        const bool isTouch = c.with <= twoFingers;
        // Puts the car back and renews its speed before the frame, so the controls answer to the
        // speed of the case and not to one that braking has already lowered.
        const auto roll = [&] {
            unit.setPose({120, 0.1f, 60}, platform::noRotation);
            unit.get<platform::RigidBody>()->setVelocity({0, 0, c.speed});
            ground.engine.frame(0.02f);
        };
        const int fingers = isTouch ? c.with + 1 : 0;
        // The first finger lands at x = 100 and steers left. The second lands at 1000, and
        // together they brake at 12 units/s but reverse at -1.
        for (int i = 0; i < fingers; ++i)
            ground.engine.input.touch(i, platform::TouchPhase::began, {100.0f + 900.0f * static_cast<float>(i), 300});
        roll();
        roll();
        // No frame follows before the checks, so the inputs are still those of the fingers held
        // down.
        for (int i = 0; i < fingers; ++i) ground.engine.input.touch(i, platform::TouchPhase::ended, {100, 300});
        if (!isTouch) {
            // Full throttle is what the keys start from, and steerAlternative() cuts it down at
            // once, without a frame. At 12 units/s this ends at 0.3 with a brake of 0.08, just as
            // with one finger.
            car.throttleInput = 1;
            car.brakeInput = car.handbrakeInput = 0;
            driver.steerAlternative(-1, c.with == keyAndBrake);
        }
        EXPECT_NEAR(car.throttleInput, c.throttle, 0.01f);
        EXPECT_NEAR(car.brakeInput, c.brake, 0.02f);
        EXPECT_NEAR(car.handbrakeInput, c.handbrake, 0.01f);
        EXPECT_EQ(car.steerInput, c.steer);
        EXPECT_EQ(car.tireFriction, c.grip > 0 ? c.grip : usualGrip);
        // Lets the lifted fingers take effect before the next case begins.
        ground.run(0.1f);
    }
}

TEST(PoliceCar, ShootsPastNobodyAndTurnsToWhomItHasPassed) {
    TestGround ground;
    auto& police = ground.engine.scene.makeTagged("copsManager").add<copsManager>();
    police.gameManager = *ground.engine.scene.find<gameManager>("gameManager");
    police.disableCops = true;
    ground.place({200, 0.1f, 70}, 0);
    SceneObject& unit = *ground.engine.scene.spawn(ground.engine.resources.load("police/policeCar"), {200, 0.1f, 40});
    ground.run(0.2f);
    // He is 30 units ahead. At 5 against 20 units/s the police would be upon him in 2 seconds and
    // must stay off the gas; at 18 it would take them 15, so they go on accelerating.
    for (const auto& [players, its] : {std::pair{5.0f, 20.0f}, {18.0f, 20.0f}}) {
        ground.place({200, 0.1f, 70}, 0, players);
        unit.setPose({200, 0.1f, 40}, platform::noRotation);
        unit.get<platform::RigidBody>()->setVelocity({0, 0, its});
        ground.run(0.05f);
        EXPECT_EQ(unit.get<vehiclePhysics>()->throttleInput > 0, players > 10) << players;
    }
    for (const float side : {-1.0f, 1.0f}) {  // it has passed him
        // He is now 20 units behind the car and 9 to one side. Positive steering is to the right,
        // so multiplied by side it must be above 0 both times.
        ground.place({200 + 9 * side, 0.1f, 40}, 0);
        unit.setPose({200, 0.1f, 60}, platform::noRotation);
        unit.get<platform::RigidBody>()->setVelocity({0, 0, 6});
        ground.run(0.05f);
        EXPECT_GT(unit.get<vehiclePhysics>()->steerInput * side, 0) << "it turns away from him";
    }
}

TEST(PoliceCar, FlashesByTurnsAndShoutsAtWhoDrivesOn) {
    for (const char* type : {"police/policeCar", "police/swatSUV"}) {
        SCOPED_TRACE(type);
        TestGround ground;
        platform::Scene& scene = ground.engine.scene;
        auto& police = scene.makeTagged("copsManager").add<copsManager>();
        police.gameManager = *scene.find<gameManager>("gameManager");
        police.disableCops = true;
        content::makeSoundManager(scene);
        ground.place({200, 0.1f, 60}, 0, 14);
        ground.run(0.1f);
        SceneObject& unit = *scene.spawn(ground.engine.resources.load(type), {203, 0.1f, 60});
        const SceneObject &red = *unit.findTagged("redLight", true), &blue = *unit.findTagged("blueLight", true);
        int reds = 0, blues = 0, both = 0, shouts = 0;
        ground.run(20, 60, [&] {
            // Both are put back side by side in each frame, so he counts as driving at 14 units/s
            // without either getting away from the other.
            ground.place({200, 0.1f, 60}, 0, 14);
            unit.setPose({203, 0.1f, 60}, platform::noRotation);
            unit.get<platform::RigidBody>()->setVelocity({0, 0, 14});
            reds += red.isActive();
            blues += blue.isActive();
            both += red.isActive() && blue.isActive();
            shouts += isHeard(ground.engine, "carChase");
            return false;
        });
        // There are 1200 frames in 20 seconds. Each colour must be lit in more than 200 of them,
        // and not one may show both.
        EXPECT_GT(reds, 200);
        EXPECT_GT(blues, 200);
        EXPECT_EQ(both, 0);
        EXPECT_GT(shouts, 0);
    }
}

TEST(TakenPoliceCar, StopsAtTheEndOfTheRun) {
    TestGround ground;
    SceneObject& unit = *ground.engine.scene.spawn(ground.engine.resources.load("police/policeCar"), {120, 0.1f, 60});
    const auto& car = *unit.get<vehiclePhysics>();
    unit.get<driveCopCar>()->enter();
    // Nobody touches the controls, yet the car gathers speed by itself. That makes the later
    // standstill the work of isGameOver.
    ground.run(2);
    ASSERT_GT(car.speed(), 8);
    ground.engine.scene.find<gameManager>("gameManager")->isGameOver = true;
    ground.run(3);
    EXPECT_NEAR(car.speed(), 0, 0.1f);
}

/// One car of the police at a time.
class PoliceOnWheels : public PoliceGround {
protected:
    /// Holds it so far from him for a while, at some speed. He stands, or drives beside it.
    void hold(SceneObject& unit, const vec3& away, float speed, float time, bool isBeside = false) {
        // The heading is read once, so what the car steers meanwhile can't turn it. Pose and speed
        // are renewed in each frame while its timers run on, which shows its decisions for one
        // unchanging situation. The offset counts from home, not from wherever he is.
        const quat heading = unit.rotation();
        if (isBeside) ground.body().release();
        ground.run(time, 60, [&] {
            if (isBeside) ground.place(home, 0, speed);
            unit.setPose(home + away, heading);
            unit.get<platform::RigidBody>()->setVelocity(unit.forward() * speed);
            return false;
        });
    }
    static vehiclePhysics& wheels(const SceneObject& unit) { return *unit.get<vehiclePhysics>(); }
};

TEST_F(PoliceOnWheels, StepOnTheGasTheMoreTheFartherAndTheStrongerTheyAre) {
    SceneObject &police = send("policeCar", {0, 0, -30}), &swat = send("swatSUV", {0, 0, -30});
    const auto gas = [&](SceneObject& unit, float away, float yaw = 0) {
        // Must come before hold(), which keeps the heading it finds.
        unit.setRotation(platform::yawRotation(yaw));
        hold(unit, {0, 0, -away}, 5, 0.1f);
        return wheels(unit).throttleInput;
    };
    const float far = gas(police, 40), near = gas(police, 20);
    EXPECT_GT(far, near + 0.05f);
    EXPECT_LT(gas(police, 40, 70), near / 2) << "it turns to him first";
    swat.setActive(true);
    // The police car was last held at the very place where the other is measured now, so it has to
    // go.
    police.setActive(false);
    EXPECT_NEAR(gas(swat, 40), far + 0.1f, 0.03f);
}

TEST_F(PoliceOnWheels, OnlyTheArmyRamsHim) {
    const struct {
        const char* type;
        bool rams;
    } kinds[] = {{"policeCar", false}, {"swatSUV", false}, {"tliCar", true}, {"armyJeep", true}};
    for (const auto& [type, rams] : kinds) {
        SCOPED_TRACE(type);
        SceneObject& unit = send(type, {3, 0, 0});
        const auto& driving = unit.get<driveCopCar>()->unit->driving;
        player.setPosition(home);
        // The second life starts after 0.2 seconds of the first, while a ram would still be
        // wearing off. Being switched off must end it, or the new life couldn't ram him afresh.
        for (const char* life : {"the first", "the next, begun while it still recovers"}) {
            unit.setActive(false);
            unit.setActive(true);
            hold(unit, {2.5f, 0, 0}, 12, 0.2f, true);
            EXPECT_EQ(wheels(unit).tireFriction, rams ? 3 : driving.tireFriction) << life;
        }
        // Beside him each kind gets its arrestPower, whether it rams or not. Where that is 0, it
        // keeps its usual motor force.
        EXPECT_EQ(wheels(unit).maxDriveForce, driving.arrestPower > 0 ? driving.arrestPower : driving.copMotorForce);
        // Longer than the second a ram lasts and 30 units behind him, so that no new one begins.
        hold(unit, {2.5f, 0, -30}, 12, 1.1f, true);
        EXPECT_EQ(wheels(unit).tireFriction, driving.tireFriction) << "it is over";
        EXPECT_EQ(wheels(unit).maxDriveForce, driving.copMotorForce);
        unit.destroy();
    }
}

TEST_F(PoliceOnWheels, SlipForTwoSecondsAfterTheLastDrop) {
    SceneObject& unit = send("armyJeep", {3.3f, 0, 0});
    hold(unit, {2.5f, 0, 0}, 12, 0.1f, true);  // it rams him, and would have its grip back after a second
    auto& driver = *unit.get<driveCopCar>();
    // The ram would give the grip back after about a second. At 1.3 seconds it must still be 0, so
    // the slip has to outlast that older timer.
    driver.makeSlip();
    hold(unit, {0, 0, -30}, 12, 1.3f);
    EXPECT_EQ(wheels(unit).tireFriction, 0);
    // Starts the two seconds anew. After another 1.7 the first slip is 3 seconds old, yet the car
    // still slides; 0.5 more makes 2.2 since the last one, and the grip is back.
    driver.makeSlip();
    hold(unit, {0, 0, -30}, 12, 1.7f);
    EXPECT_EQ(wheels(unit).tireFriction, 0);
    hold(unit, {0, 0, -30}, 12, 0.5f);
    EXPECT_EQ(wheels(unit).tireFriction, driver.unit->driving.tireFriction);
}

/// Tanks and buses have brakes as strong as they are heavy.
TEST_F(PoliceOnWheels, StopWithinTheSameWayHoweverHeavyTheyAre) {
    for (const PoliceUnit& unit : content::policeUnits()) {
        if (unit.kind != PoliceUnit::car) continue;
        SCOPED_TRACE(unit.type);
        SceneObject& car = send(std::string(unit.type), {0, 0, 20});
        seconds(0.3f);
        // Set before the car gets its speed, so it brakes from the first frame on. Stopping from
        // 12 units/s within 7 units takes an average of about 10 units/s², whatever the car
        // weighs.
        car.get<driveCopCar>()->stopTheCar = true;
        const vec3 from = car.position();
        car.get<platform::RigidBody>()->setVelocity(car.forward() * 12.0f);
        EXPECT_TRUE(until([&] { return speedOf(car) < 0.5f; }, 3));
        EXPECT_LT(glm::distance(car.position(), from), 7);
        car.destroy();
    }
}

TEST_F(PoliceOnWheels, TurnAwayFromWhatIsBesideThemAndFromWallsAhead) {
    SceneObject& unit = send("policeCar", {0, 0, -40});
    const auto steersBeside = [&](const vec3& place, const vec3& size, float speed) {
        SceneObject& wall = ground.block(home + vec3(0, 0, -40) + place, size, content::brick);
        hold(unit, {0, 0, -40}, speed, 0.1f);
        // The wall goes before the next one is built, but the steering stays as the last frame
        // left it, since none runs until it is read.
        wall.destroy();
        return wheels(unit).steerInput;
    };
    const vec3 post(0.5f, 3, 0.5f);
    // The post stands at the front left, at 45 degrees, so the car steers right by 0.3. At this
    // speed it need not brake.
    EXPECT_NEAR(steersBeside({-2.3f, 0, 2.3f}, post, 8), 0.3f, 0.01f);
    EXPECT_EQ(wheels(unit).brakeInput, 0);
    EXPECT_TRUE(wheels(unit).tractionControl);
    EXPECT_EQ(wheels(unit).maxDriveSlip, 0) << "it would slide into it";
    EXPECT_NEAR(steersBeside({2.3f, 0, 2.3f}, post, 18), -0.3f, 0.01f);
    EXPECT_GT(wheels(unit).brakeInput, 0.5f) << "it was fast";
    // A wall straight ahead leaves both ways open, so only the amount of steering is checked.
    EXPECT_NEAR(std::abs(steersBeside({0, 0, 8}, {6, 3, 1}, 8)), 0.3f, 0.01f);
    EXPECT_LT(std::abs(steersBeside({0, 0, 30}, post, 8)), 0.25f) << "far away";
    EXPECT_FALSE(wheels(unit).tractionControl);
    EXPECT_GT(wheels(unit).maxDriveSlip, 0);

    const float usual = wheels(unit).handlingBias;
    SceneObject& other = send("policeCar", vec3(0));
    // This is 2.4 units to the right of the held car and as far ahead of it.
    other.setPosition(home + vec3(2.4f, 0, -37.6f));
    hold(unit, {0, 0, -40}, 8, 0.1f);
    EXPECT_LT(wheels(unit).handlingBias, usual) << "among others it drives with care";
    other.destroy();
    // The care wears off with time, so the second car has to be gone for a while before the usual
    // value returns.
    hold(unit, {0, 0, -40}, 8, 1.2f);
    EXPECT_EQ(wheels(unit).handlingBias, usual);
}

TEST_F(PoliceOnWheels, TurnRoundOnceTheyHavePassedHim) {
    SceneObject& unit = send("policeCar", {4, 0, 20});
    hold(unit, {4, 0, 20}, 6, 0.1f);
    // He is behind it and to its left. At 6 units/s it turns straight towards him, at 16 it brakes
    // and steers the other way.
    EXPECT_EQ(wheels(unit).steerInput, -1);
    EXPECT_EQ(wheels(unit).brakeInput, 0);
    hold(unit, {4, 0, 20}, 16, 0.1f);
    EXPECT_EQ(wheels(unit).steerInput, 1) << "fast, it swings out first";
    EXPECT_EQ(wheels(unit).brakeInput, 1);
}

TEST_F(PoliceOnWheels, BackOutWhereTheyDontGetOn) {
    SceneObject& unit = send("policeCar", {0, 0, -40});
    // Held at a standstill, it still tries to go forward after 0.8 seconds and backs out by 1.2.
    hold(unit, {0, 0, -40}, 0, 0.8f);
    EXPECT_GT(wheels(unit).throttleInput, 0);
    hold(unit, {0, 0, -40}, 0, 0.4f);
    EXPECT_EQ(wheels(unit).throttleInput, -1);
    EXPECT_EQ(wheels(unit).brakeInput, 0);
    unit.setActive(false);  // into its pool, and out of it
    unit.setActive(true);
    // The time it stood still must not survive the pool. Otherwise it would reverse at once here,
    // instead of after another 1.1 seconds.
    hold(unit, {0, 0, -40}, 0, 0.1f);
    EXPECT_GT(wheels(unit).throttleInput, 0);
    hold(unit, {0, 0, -40}, 0, 1.1f);
    EXPECT_EQ(wheels(unit).throttleInput, -1);
    // Now it does move backwards, and after a second of that it must drive on.
    hold(unit, {0, 0, -40}, -3, 1);
    EXPECT_GT(wheels(unit).throttleInput, 0) << "for ever";
}

TEST_F(PoliceOnWheels, OpenTheDoorsOutOfWhichTheirCrewCame) {
    for (const auto& [type, doors] :
         {std::pair{"policeCar", std::vector{"leftDoor"}}, {"swatBus", std::vector{"backDoorLeft", "backDoorRight"}}}) {
        SCOPED_TRACE(type);
        SceneObject& unit = send(type, {4, 0, -2});
        const auto isOpen = [&](const char* door) {
            // A closed door has no rotation of its own against the car, so any other counts as
            // open.
            return unit.findTagged(door)->localRotation() != platform::noRotation;
        };
        EXPECT_FALSE(isOpen(doors[0]));
        ASSERT_TRUE(until([&] { return !unit.get<driveCopCar>()->copInCar; }, 3));
        seconds(0.3f);
        for (const char* door : doors) EXPECT_TRUE(isOpen(door)) << door;
        SceneObject* officer = scene.findTagged("policeCharacter");
        ASSERT_TRUE(officer);
        EXPECT_LT(glm::distance(officer->position(), unit.position()), 4);
        EXPECT_NEAR(officer->position().y, 0, 0.2f);
        EXPECT_EQ(wheels(unit).brakeInput, 1);
        // With its officer gone and the player 40 units ahead, the car stays for 2.5 seconds and
        // is put away by 3.3.
        officer->setActive(false);
        player.setPosition(unit.position() + vec3(0, 0, 40));  // it is out of his sight
        seconds(2.5f);
        EXPECT_TRUE(unit.isActive());
        seconds(0.8f);
        EXPECT_FALSE(unit.isActive()) << "without a crew it is of no use there";
        // The next type is placed around home and has to find him there.
        player.setPosition(home);
        unit.destroy();
    }
}

TEST_F(PoliceOnWheels, LetTheirCrewOutBesideWhoeverIsSlowOrWalks) {
    const struct {
        const char *type, *who;
        float speed, away;  // his, in units/s, and units to their car
        bool getOut;
    } cases[] = {
        {"policeCar", "stands", 0, 4, true},
        {"policeCar", "rolls", 8, 4, true},
        {"policeCar", "drives past", 13, 4, false},
        {"policeCar", "stands far away", 0, 10, false},
        {"policeCar", "walks", 0, 4, true},
        {"swatSUV", "walks", 0, 4, true},
        {"policeCar", "walks far away", 0, 10, false},
        {"armyJeep", "walks", 0, 4, false},
    };
    ground.body().release();
    for (const auto& [type, who, speed, away, getOut] : cases) {
        SCOPED_TRACE(testing::Message() << type << ", he " << who);
        const bool walks = std::string_view(who).starts_with("walks");
        // He gets out once and doesn't get in again, so the rows in which he walks must come after
        // those in which he drives.
        if (walks && run.isInVehicle()) putOnFoot();
        SceneObject& unit = send(type, {away, 0, 0});
        // The two bindings are copied by name, since not every compiler lets a lambda capture
        // structured bindings directly.
        ground.run(1.5f, 60, [&, speed = speed, away = away] {
            // Put back at home in each frame, he keeps his speed but not his way. That leaves
            // speed and distance as what decides: at 4 units they get out for 8 units/s, but not
            // for 13.
            if (!walks) ground.place(home, 0, speed);
            unit.setPose(home + vec3(away, 0, 0), platform::noRotation);
            unit.get<platform::RigidBody>()->setVelocity(vec3(0));
            return false;
        });
        EXPECT_EQ(scene.findTagged("policeCharacter") != nullptr, getOut);
        // Officers left over from this row would make the next one look as if its crew had got
        // out.
        police.disableActiveCops();
        unit.destroy();
    }
}

TEST_F(PoliceOnWheels, LetTheirCrewOutForGood) {
    SceneObject& jeep = send("armyJeep", {0, 0, -20});
    // It has to come close first, or staying inside would prove nothing.
    EXPECT_TRUE(until([&] { return gap(jeep) < 10; }, 3));
    seconds(3);
    EXPECT_TRUE(jeep.get<driveCopCar>()->copInCar) << "soldiers stay in their vehicles";
    jeep.destroy();

    SceneObject& sentAway = send("policeCar", {0, 0, -20});
    // Set before its first frame, so the car never begins to hunt him: after 6 seconds it must be
    // over 15 units away with its crew inside.
    sentAway.get<driveCopCar>()->driveAway = true;
    seconds(6);
    EXPECT_TRUE(sentAway.get<driveCopCar>()->copInCar);
    EXPECT_GT(gap(sentAway), 15);
    sentAway.destroy();

    SceneObject& unit = send("policeCar", {0, 0, -20});
    ASSERT_TRUE(until([&] { return !unit.get<driveCopCar>()->copInCar; }, 6));
    const vec3 place = unit.position();
    // He moves on once the crew is out. The empty car must neither take it back nor follow him.
    player.setPosition(home + vec3(0, 0, 15));
    seconds(2);
    EXPECT_FALSE(unit.get<driveCopCar>()->copInCar);
    EXPECT_LT(glm::distance(unit.position(), place), 1);
}

TEST_F(PoliceOnWheels, CallToWhomTheyHaveSurrounded) {
    police.maxTotalCopCharsActive = 0;  // nobody gets out
    SceneObject& unit = send("policeSUV", {4, 0, 0});
    bool isCalled = false;
    // The call may be long in coming, so he waits up to four minutes. At 15 frames a second these
    // take 3600 frames instead of 14400, and the run ends with the first call heard.
    ground.run(240, 15, [&] {
        unit.setPose(home + vec3(4, 0, 0), platform::noRotation);
        unit.get<platform::RigidBody>()->setVelocity(vec3(0));
        return isCalled |= isHeard(engine, "surrounded");
    });
    EXPECT_TRUE(isCalled);
}

TEST_F(PoliceOnWheels, StopAtTheWaterAndComeBackFromIt) {
    auto& map = scene.makeTagged("gridManager").add<TestTown>();
    seconds(0.1f);
    for (int i = 0; i < 120; ++i)
        for (int j = 24; j < 120; ++j) map.waterMatrix.set(i, j, true);  // from z = 188 on
    SceneObject& unit = send("policeCar", {0, 0, -42});
    hold(unit, {0, 0, -42}, 18, 0.1f);
    EXPECT_EQ(wheels(unit).brakeInput, 0);
    float farthest = 0;
    ground.run(5, 60, [&] {
        // Keeps the farthest point and not the last, because the car may have turned back by the
        // end. It must come near the shore at 188 but go no more than half a unit beyond it.
        farthest = std::max(farthest, unit.position().z);
        return false;
    });
    EXPECT_GT(farthest, 165);
    EXPECT_LT(farthest, 188.5f);
}

TEST_F(PoliceOnWheels, TurnTheirGunToHimAndAheadAgain) {
    SceneObject& jeep = send("armyJeepOpen", {8, 0, 0});
    const SceneObject& gun = *jeep.findTagged("gunPivot");
    hold(jeep, {8, 0, 0}, 0, 1);
    // The jeep looks along z and he is on its left, so the gun must point along -x, to within
    // about 18 degrees.
    EXPECT_LT(gun.forward().x, -0.95f);
    // Goes on holding the jeep in steps of a tenth of a second until the first bullet exists, for
    // 5 seconds at most.
    for (int n = 0; n < 50 && scene.all<bulletScript>().empty(); ++n) hold(jeep, {8, 0, 0}, 0, 0.1f);
    ASSERT_FALSE(scene.all<bulletScript>().empty());
    EXPECT_EQ(scene.all<bulletScript>().front()->damage, jeep.get<driveCopCar>()->unit->shotDamage);
    // Without a car to aim at, the gun has to swing back to the front within a second.
    run.carPlayer = nullptr;
    hold(jeep, {8, 0, 0}, 0, 1);
    EXPECT_GT(glm::dot(gun.forward(), jeep.forward()), 0.95f);
}

TEST_F(PoliceOnWheels, FireNoGunWithoutACrew) {
    const auto fires = [&](auto&& change) {
        SceneObject& jeep = send("armyJeepOpen", {0, 0, 9}, 180);
        // The change comes before the first frame, so the jeep has no chance to shoot beforehand.
        change(*jeep.get<driveCopCar>());
        bool hasFired = false;
        ground.run(4.5f, 60, [&] {
            jeep.setPose(home + vec3(0, 0, 9), platform::yawRotation(180));
            return hasFired |= !scene.all<bulletScript>().empty();
        });
        jeep.destroy();
        // Gives bullets still in flight time to go, for the next call takes any in the scene for
        // its own.
        seconds(2.1f);
        return hasFired;
    };
    // An unchanged jeep does fire in this time, which gives the three refusals below their
    // meaning.
    EXPECT_TRUE(fires([](driveCopCar&) {}));
    EXPECT_FALSE(fires([](driveCopCar& driver) { driver.copInCar = false; }));
    EXPECT_FALSE(fires([](driveCopCar& driver) { driver.driveAway = true; }));
    EXPECT_FALSE(fires([](driveCopCar& driver) { driver.stopTheCar = true; }));
}

TEST_F(PoliceOnWheels, FlashInTheirOwnRhythmAndFallSilent) {
    for (const auto& [type, shortest] : {std::pair{"policeCar", 0.3f}, {"swatSUV", 0.04f}}) {
        SceneObject& unit = send(type, {0, 0, -40});
        const SceneObject& red = *unit.findTagged("redLight", true);
        // The start of 9 is longer than the 2 seconds watched, so the first flash that ends
        // replaces it.
        float lit = 0, least = 9;
        int flashes = 0;
        for (int i = 0; i < 100; ++i) {
            ground.run(0.02f, 50);
            // Adds up the lit frames and counts the flash once the light goes out; one still lit
            // at the end is left out. Three lit frames make 0.06 seconds, enough for the swatSUV
            // but far too short for the policeCar.
            if (red.isActive())
                lit += 0.02f;
            else if (lit > 0)
                ++flashes, least = std::min(least, std::exchange(lit, 0));
        }
        EXPECT_GT(least, shortest);
        // Within 2 seconds only the quick rhythm of the swatSUV may give more than 4 flashes.
        EXPECT_EQ(flashes > 4, shortest < 0.1f) << flashes;
        auto& lights = *unit.getInChildren<policeLightsScript>();
        const auto& siren = *lights.get<platform::AudioSource>();
        EXPECT_GT(siren.volume, 0.3f);
        lights.fadeSound();
        seconds(0.1f);
        // The siren must still be heard after a tenth of a second and be silent after half a
        // second, so it fades and doesn't break off.
        EXPECT_GT(siren.volume, 0.1f) << "at once";
        seconds(0.4f);
        EXPECT_EQ(siren.volume, 0);
        lights.lightsEnabled = false;
        const bool wasRed = red.isActive();
        // Switching the lights off freezes them as they are: a red one that was lit stays lit. The
        // run ends early if it changes.
        ground.run(1, 60, [&] { return red.isActive() != wasRed; });
        EXPECT_EQ(red.isActive(), wasRed);
        unit.destroy();
    }
}

TEST_F(PoliceOnWheels, FallSilentWhenTheRunIsOver) {
    const auto siren = [&] {
        // Each call sends another car, so the last check is about one that arrives after the run
        // has ended.
        return send("policeCar", {0, 0, -40}).findTagged("sirene")->get<platform::AudioSource>();
    };
    const auto& atTheEnd = *siren();
    EXPECT_TRUE(atTheEnd.isPlaying());
    run.gameOver(RunEnd::done);
    seconds(1);
    EXPECT_EQ(atTheEnd.volume, 0);
    EXPECT_EQ(siren()->volume, 0) << "who comes later";
}

}  // namespace game
