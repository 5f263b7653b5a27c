/*
 * Plays the on-foot part of a run on the loaded main screen: getting out of and into vehicles,
 * walking, swimming, being hurt and dying. The fixture starts a run at the wheel, and a test then
 * gets the player out, sets up a situation by moving or spawning objects, lets game time pass and
 * checks positions, flags, hearts or widgets. State hangs on the game manager, which holds the
 * current vehicle and the walking character, so the order of getting out, moving and entering
 * matters. Waits are part of the checks, since a hit has no effect just after he got out.
 */
#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>

#include "avatar/characterInput.h"
#include "avatar/setupPerson.h"
#include "content/world/breakables.h"
#include "core/keys.h"
#include "emptyStreets.h"
#include "gameFixture.h"
#include "platform/animation/animator.h"
#include "platform/physics/characterController.h"
#include "platform/physics/rigidBody.h"
#include "platform/render/camera.h"
#include "platform/render/meshRenderer.h"
#include "police/copCharacterInput.h"
#include "police/copsManager.h"
#include "run/gameManager.h"
#include "run/playerHearts.h"
#include "services/cameraScript.h"
#include "traffic/driveTrafficCar.h"
#include "vehicles/drivingInput.h"
#include "vehicles/healthManager.h"
#include "vehicles/vehicleController.h"
#include "world/Grid.h"
#include "world/building/dryLand.h"

using namespace game;
using platform::Key;

namespace {

// One key serves both ways: at the wheel it gets him out, on foot it sends him to a vehicle.
constexpr Key doorKey = Key::e;

// A test starts in the car with invinsible on, so that a stray hit can't disturb it. Tests that
// count hearts switch it off themselves.
class OnFoot : public GameTest {
protected:
    gameManager* run = nullptr;

    void SetUp() override {
        loadMainScreen();
        // Looked up after the screen is loaded, because the manager belongs to that scene. A
        // second SetUp therefore has to fetch it again.
        run = &find<gameManager>("gameManager");
        run->invinsible = true;
        press(Key::w);
        run->startGame();
        emptyStreets(*run);
        seconds(0.5f);
    }
    copsManager& police() { return find<copsManager>("copsManager"); }
    SceneObject& character() { return *run->playerCharacter; }
    /// A car of the streets that waits where the player's own stands, which goes away.
    SceneObject& replace(SceneObject& own) {
        const vec3 place = own.position();
        // Moved 60 away first, so that the two cars don't overlap and his own is no longer the
        // near one. run->carPlayer still points to it until he enters another.
        own.setPosition(place + vec3(0, 0, 60));
        const std::string recipe = "building modules/level1/traffic/cat1/0";
        SceneObject* car = scene().spawn(engine.resources.load(recipe), place, own.rotation());
        car->get<vehicleController>()->stopTheCar = true;
        return *car;
    }
    // A failed assertion in here ends this helper, not the test that called it.
    void getOut() {
        press(doorKey);
        ASSERT_FALSE(run->isInVehicle());
    }
    /// In the middle of five cells by three.
    vec3 atSea() {
        // Starts at the cell of the current vehicle and goes down in i until the whole block is
        // water. There is no limit, so sea must lie in that direction. As it reads carPlayer,
        // tests call it before they switch vehicles.
        const Grid& map = find<Grid>("gridManager");
        auto [i, j] = cellAt(run->carPlayer->position());
        const auto isWater = [&] {
            // n runs through the block column by column: n = 0 is (i - 2, j - 1), n = 14 is (i +
            // 2, j + 1). The lambda holds i by reference and so sees each step of the loop below.
            for (int n = 0; n < 15; ++n)
                if (isDryLand(map, i - 2 + n / 3, j - 1 + n % 3)) return false;
            return true;
        };
        while (!isWater()) --i;
        return middleOf({i, j});
    }
};

TEST_F(OnFoot, GetsOutWalksByKeysAndDrivesOnInAnotherCar) {
    police().disableActiveCops();  // or one of their cars may stand in his way
    // The assignment yields the effect itself, so corners refers to the live setting of the
    // camera. The last check of the test reads it to see that changing vehicles left it on.
    const auto& corners = find<cameraScript>("MainCamera").get<platform::Camera>()->effects.vignette =
        platform::ScreenEffect{true, 0.3f};  // of the highest wanted level
    SceneObject& first = *run->carPlayer;
    getOut();
    ASSERT_TRUE(character().isActive());
    EXPECT_LT(glm::distance(character().position(), first.position()), 4);
    EXPECT_EQ(find<cameraScript>("MainCamera").mainCar, &character());

    const vec3 before = character().position();
    seconds(1);
    EXPECT_LT(glm::distance(character().position(), before), 0.5f) << "he runs without a key";
    // Returns the way he went as a vector, so that both its length and its direction can be
    // checked.
    const auto walk = [&](Key key) {
        const vec3 from = character().position();
        hold(key);
        seconds(1);
        release(key);
        return character().position() - from;
    };
    const vec3 up = walk(Key::w), down = walk(Key::s);
    EXPECT_GT(glm::length(up), 2);
    // The dot product of two unit vectors is -1 for exactly opposite ways; -0.8 lets them be about
    // 37 degrees off.
    EXPECT_LT(glm::dot(platform::normalized(up), platform::normalized(down)), -0.8f) << "he doesn't turn";

    SceneObject& other = replace(first);
    seconds(0.3f);
    ASSERT_TRUE(isShown("enterVehicleBtn"));
    press(doorKey);
    // The key only sends him off: he has to walk to the door and get in, hence the wait of up to 8
    // seconds.
    ASSERT_TRUE(until([&] { return run->isInVehicle(); }, 8));
    EXPECT_EQ(run->carPlayer, &other);
    EXPECT_FALSE(character().isActive());
    const vec3 start = other.position();
    hold(Key::w);
    seconds(2);
    EXPECT_GT(glm::distance(other.position(), start), 4) << "it doesn't drive";
    EXPECT_TRUE(corners.on);
}

// The walls stay up from case to case, so the free places run out in a fixed order: left, right,
// behind, ahead, and at last the roof.
TEST_F(OnFoot, GetsOutWhereverThereIsRoom) {
    SceneObject& car = *run->carPlayer;
    // Keeps the car in its place while walls appear beside it and he is moved about, as the
    // expected places are measured from it.
    car.get<platform::RigidBody>()->freeze();
    const vec3 left(-2.2f, 0, 0), right(2.2f, 0, 0), behind(0, 0, -3.2f), ahead(0, 0, 3.2f);
    // A case holds the wall to add and the side where he must then appear. The first has a zero
    // vector, which means no wall yet.
    struct {
        vec3 wall, getsOut;
    } const cases[] = {{{}, left}, {left, right}, {right, behind}, {behind, ahead}, {ahead, {0, 3, 0}}};
    for (const auto& [wall, getsOut] : cases) {  // one more each time
        if (wall != vec3(0)) {
            SceneObject& barrier = scene().make("wall");
            barrier.setPose(car.toWorld(wall), car.rotation());
            // Walls at the sides are long in the direction of the car, those behind and ahead lie
            // across it.
            barrier.add<platform::BoxCollider>(wall.x != 0 ? vec3(1, 3, 7) : vec3(4, 3, 1));
        }
        run->exitCar();
        const vec3 place = character().position();
        // Measures how far he stands from the middle of the car towards the expected side. For the
        // left, a local place of (-2, 0, 0) gives 2; for the roof it is his height above the car.
        EXPECT_GT(glm::dot(car.toLocal(place), platform::normalized(getsOut)), 1);
        // Ten steps of 0.1 make 1 where nothing is in his way, so more than 0.8 means that he can
        // walk off.
        for (int n = 0; n < 10; ++n)
            character().get<platform::CharacterController>()->move(character().forward() * 0.1f);
        EXPECT_GT(glm::distance(character().position(), place), 0.8f) << "he is wedged";
        // Puts him back without the walk to the door, and hides the figure as it is after an entry
        // by key, ready for the next case.
        run->enterCar(car);
        character().setActive(false);
    }
    // All four walls still stand here, so above is the one way left, now with the car turned over.
    car.setPose(car.position() + vec3(0, 0.4f, 0), car.rotation() * platform::rotationOf(0, 0, 180));
    run->exitCar();
    EXPECT_GT(character().position().y, car.position().y) << "he is under the car that lies on its roof";
}

TEST_F(OnFoot, GetsInOnTheSideThatIsFree) {
    police().disableActiveCops();  // or one of their cars may stand in his way
    SceneObject& car = *run->carPlayer;
    getOut();
    for (const float side : {-1.0f, 1.0f}) {
        SceneObject& hut = scene().make("hut");
        // With side = -1 the hut stands at x = -2.6 and he at x = -0.5, so the blocked left door
        // is the nearer one and he has to choose the right.
        hut.setPose(car.toWorld({2.6f * side, 1, 0}), car.rotation());
        hut.add<platform::BoxCollider>(vec3(3, 3, 5));
        character().setPosition(car.toWorld({0.5f * side, 0.1f, 5}));  // the door there is nearer
        seconds(0.2f);
        press(doorKey);
        EXPECT_TRUE(until([&] { return run->isInVehicle(); }, 4)) << "side " << side;
        run->exitCar();
        // Removed before the next pass, or both sides would be blocked.
        hut.destroy();
    }
}

TEST_F(OnFoot, LandsToGetInAndIsSafeAtTheDoor) {
    run->invinsible = false;
    auto& walker = *character().get<characterInput>();
    const auto& hearts = *run->get<playerHearts>();
    getOut();
    // Outlasts the time after getting out in which he can't be hit. Otherwise the hit below would
    // prove nothing about the door.
    seconds(2);
    const int before = hearts.currentHealth;
    const vec3 car = run->carPlayer->position();
    // Keeps the direction in which he stands from the car and sets the distance to 4.
    character().setPosition(car + platform::normalized(character().position() - car) * 4.0f);  // he lands on his way
    walker.useJetpack();
    seconds(1);
    ASSERT_GT(character().position().y, 1);
    press(doorKey);
    EXPECT_FALSE(walker.hasJetPack);
    // Both together mean that he has reached the door but isn't in yet, which is the moment to be
    // hit.
    ASSERT_TRUE(until([&] { return walker.goToSelectedCar && !walker.isAutoWalking; }, 10));
    EXPECT_LT(character().position().y, 0.3f);
    // A strong push on top of the hit: it may neither stop him from getting in nor cost a heart.
    walker.impactForce = {9000, 0, 0};
    walker.hitByVehicle();
    EXPECT_TRUE(until([&] { return run->isInVehicle(); }, 3));
    EXPECT_EQ(hearts.currentHealth, before);
}

TEST_F(OnFoot, IsSeenAtTheWheelOfAnOpenVehicle) {
    police().disableActiveCops();
    SceneObject& own = *run->carPlayer;
    const vec3 place = own.position();
    own.setPosition(place + vec3(0, 0, 60));
    SceneObject& kart = *scene().spawn(engine.resources.load("harbour/golfKart"), place, own.rotation());
    // The object on the kart that shows the driver; it is active only while the player drives, and
    // its one child is his figure.
    const SceneObject& seat = *kart.findTagged("Helm", true);
    getOut();
    EXPECT_FALSE(seat.isActive());
    character().setPosition(kart.position() - kart.right() * 3.0f);
    character().get<characterInput>()->selectCar(&kart);
    ASSERT_TRUE(until([&] { return run->isInVehicle(); }, 8));
    EXPECT_TRUE(seat.isActive());
    EXPECT_EQ(seat.children().size(), 1u);
    run->exitCar();
    EXPECT_FALSE(seat.isActive());
    // Seats him a second time on the same kart. The new figure has to replace the old one, which
    // gives one child and not two.
    character().get<setupPerson>()->sitIn(kart);
    frames(1);
    EXPECT_EQ(seat.children().size(), 1u) << "who sat there before is gone";
}

TEST_F(OnFoot, ComesUpAgainWhereHeFellThroughTheGround) {
    police().disableActiveCops();
    getOut();
    const vec3 place = character().position();
    // Once below the ground and once far above it. Four frames are too short to fall from 30 to
    // under 15.5, so he passes only if he is put back.
    for (const float height : {-6.0f, 30.0f}) {
        character().setPosition({place.x, height, place.z});
        frames(4);
        EXPECT_GT(character().position().y, -0.5f);
        EXPECT_LT(character().position().y, 15.5f);
        EXPECT_LT(glm::distance(character().position(), place), 17);
    }
}

TEST_F(OnFoot, NothingHurtsHimInTheSecondAfterHeGotOut) {
    police().disableActiveCops();
    run->invinsible = false;
    getOut();
    auto& walker = *character().get<characterInput>();
    const auto& hearts = *run->get<playerHearts>();
    const int whole = hearts.currentHealth;
    // Not a mere question: it hits him and tells whether that took effect.
    const auto isHit = [&] {
        walker.hitByVehicle();
        return walker.characterDisabled;
    };
    seconds(0.8f);
    EXPECT_FALSE(isHit());
    // Now 1.2 seconds since he got out, against 0.8 at the first hit; the limit lies between them.
    seconds(0.4f);
    EXPECT_TRUE(isHit());
    // One heart less after two hits, so the first cost nothing.
    EXPECT_EQ(hearts.currentHealth, whole - 1);
}

TEST_F(OnFoot, GoesOnToHisVehicleOnceHeIsUpAgain) {
    police().disableActiveCops();  // or one of their cars may stand in his way
    getOut();
    character().setPosition(run->carPlayer->position() - run->carPlayer->right() * 6.0f);
    seconds(1.5f);  // nobody is hit before
    // The key picks the car before he is knocked down. No second press follows, so the choice has
    // to outlast the fall.
    press(doorKey);
    character().get<characterInput>()->hitByVehicle();
    ASSERT_TRUE(character().get<characterInput>()->characterDisabled);
    EXPECT_TRUE(until([&] { return run->isInVehicle(); }, 8));
}

TEST_F(OnFoot, GetsInHoweverOftenHisPlayerPressesTheKey) {
    police().disableActiveCops();  // or one of their cars may stand in his way
    getOut();
    seconds(1);
    const auto presses = [&] {
        press(doorKey);
        seconds(0.2f);
    };
    // At most 40 presses, 0.2 seconds apart, which is 8 seconds. Those on the way must not call
    // off his entry for good.
    for (int n = 0; n < 40 && !run->isInVehicle(); ++n) presses();
    ASSERT_TRUE(run->isInVehicle());
    // Comes right after he got in, when the same key would mean getting out.
    presses();
    EXPECT_TRUE(run->isInVehicle()) << "the last press led out again";
}

TEST_F(OnFoot, SwimsWhenHeLeavesABoat) {
    SceneObject& boat = *scene().spawn(engine.resources.load("boats/0"), atSea() - vec3(0, 1.3f, 0));
    getOut();
    run->enterCar(boat);
    character().setActive(false);
    seconds(1);
    getOut();
    const auto* moves = character().getInChildren<platform::Animator>();
    EXPECT_TRUE(until([&] { return moves->state() == "swim"; }, 1));
    // Looks again later, since he may begin to swim and then change to another state.
    seconds(1.5f);
    EXPECT_EQ(moves->state(), "swim") << "he stands in the water";

    boat.destroy();
    const vec3 beside = character().position() + vec3(0, 0, 4);
    SceneObject& officer = *scene().spawn(engine.resources.loadAll("officers/police").front(), beside);
    officer.get<copCharacterInput>()->activateCharacter();
    float highest = -10;
    // Keeps the highest point of all the frames, because an officer who climbs up and slides off
    // would be missed at the end. The first value is the height where he is spawned, so the
    // swimmer himself must be lower than -1.
    for (int i = 0; i < 60 * 8; ++i, frames(1)) highest = std::max(highest, officer.position().y);
    EXPECT_LT(highest, -1) << "an officer climbs onto him";
}

TEST_F(OnFoot, ClimbsBackOnBoardOfEachBoat) {
    // Worked out once, while carPlayer is still the car on land.
    const vec3 sea = atSea() - vec3(0, 1.3f, 0);
    getOut();
    // Leaves the spawned boat as the one to board, so that the key can't pick another nearby.
    for (SceneObject* other : scene().allTagged("yacht")) other->setActive(false);
    for (int number = 0; number < 4; ++number) {
        SceneObject& boat = *scene().spawn(engine.resources.load("boats/" + std::to_string(number)), sea);
        run->enterCar(boat);
        character().setActive(false);
        run->exitCar();
        seconds(1);
        press(doorKey);
        EXPECT_TRUE(until([&] { return run->isInVehicle(); }, 5)) << "boat " << number;
        run->exitCar();
        boat.destroy();
    }
}

TEST_F(OnFoot, SwimsAwayFromOfficersAndFlotsamAllAroundHim) {
    getOut();
    const vec3 place = atSea() - vec3(0, 1.5f, 0);
    character().setPosition(place);
    // Five directions 72 degrees apart close the circle: officers at 1.5, and crates behind them
    // at 2.5.
    for (int n = 0; n < 5; ++n) {
        SceneObject& officer = *scene().spawn(engine.resources.loadAll("officers/police").front(),
                                              place + platform::yawDirection(72.0f * n) * 1.5f);
        officer.get<copCharacterInput>()->activateCharacter();
        SceneObject& crate = scene().make("crate");
        crate.setPosition(place + platform::yawDirection(72.0f * n) * 2.5f);
        content::letFall(crate, 20, {2.5f, 1, 2.5f});
    }
    seconds(2);
    ASSERT_TRUE(character().get<characterInput>()->isInWater);
    const vec3 before = character().position();
    hold(Key::w);
    seconds(2);
    // More than the 2.5 at which the crates were set down, so he has to get out through the ring.
    EXPECT_GT(glm::distance(character().position(), before), 4);
}

TEST_F(OnFoot, LosesHeartsWithoutBreathAndGetsItBackAshore) {
    police().disableActiveCops();
    run->invinsible = false;
    const auto& corners = find<cameraScript>("MainCamera").get<platform::Camera>()->effects.vignette;
    const auto& hearts = *run->get<playerHearts>();
    const float breath = character().get<setupPerson>()->stats().swimTime;
    const vec3 sea = atSea() - vec3(0, 1.5f, 0);
    getOut();
    const vec3 shore = character().position();
    seconds(4);  // which gives him no more than he has room for
    // Gives the seconds until the next heart is lost. The count is taken anew at each call, so
    // calls in a row measure one loss after another.
    const auto untilHurt = [&] {
        const double begin = engine.clock.now();
        EXPECT_TRUE(until([&, before = hearts.currentHealth] { return hearts.currentHealth < before; }, 20));
        return static_cast<float>(engine.clock.now() - begin);
    };
    character().setPosition(sea);
    // A full breath lasts swimTime, and the first heart goes about a second after it is used up.
    EXPECT_NEAR(untilHurt(), breath + 1, 0.5f);
    EXPECT_TRUE(isShown("swimBalkje"));
    EXPECT_TRUE(corners.on);
    EXPECT_LT(untilHurt(), 3.1f);

    character().setPosition(shore);
    frames(3);
    EXPECT_FALSE(isShown("swimBalkje"));
    seconds(4);
    EXPECT_FALSE(corners.on);
    character().setPosition(sea);
    // 4 seconds ashore give back 2 of breath, and 1 more passes until the loss: 3.
    EXPECT_NEAR(untilHurt(), 3, 0.5f) << "half of the time ashore, and the second without";
    run->enterCar(*run->carPlayer);
    character().setActive(false);
    // Checked with no frame in between: entering itself has to clear the bar and the corners.
    EXPECT_FALSE(isShown("swimBalkje"));
    EXPECT_FALSE(corners.on);
}

/// A finger only turns him.
TEST_F(OnFoot, RunsToTheSideOfTheFinger) {
    getOut();
    police().disableActiveCops();
    const float width = static_cast<float>(engine.device.screenWidth());
    for (const float side : {-1.0f, 1.0f}) {
        // The finger lies at 0.2 or 0.8 of the width, well to one side of the middle.
        engine.input.touch(0, platform::TouchPhase::began, {width * (0.5f + 0.3f * side), 300});
        frames(2);
        const float before = character().angles().y;
        seconds(0.2f);
        // Multiplied by side, a turn towards the finger is positive both times.
        EXPECT_GT(platform::angleBetween(before, character().angles().y) * side, 45);
        engine.input.touch(0, platform::TouchPhase::ended, {width / 2, 300});
        frames(2);
        const vec3 place = character().position();
        const float yaw = character().angles().y;
        seconds(0.5f);
        // Exactly equal on purpose: once the finger is lifted he runs straight on, without turning
        // back.
        EXPECT_EQ(character().angles().y, yaw);
        EXPECT_GT(glm::dot(character().position() - place, character().forward()), 1.5f);
    }
}

/// Whenever that is, both he and the driver of the car go on as before.
TEST_F(OnFoot, ChangesHisMindOnHisWayIn) {
    police().disableActiveCops();
    auto& walker = *character().get<characterInput>();
    const SceneObject& figure = character().getInChildren<platform::Animator>(true)->object();
    SceneObject& car = replace(*run->carPlayer);
    const auto& camera = *find<cameraScript>("MainCamera").get<platform::Camera>();
    getOut();
    // Three moments between reaching the door and sitting inside; the assertion below makes sure
    // that he isn't in yet.
    for (const float after : {0.1f, 0.5f, 0.9f}) {
        SCOPED_TRACE(after);
        character().setPosition(car.position() - car.right() * 4.0f);
        walker.selectCar(&car);
        ASSERT_TRUE(until([&] { return !walker.isAutoWalking; }, 4));
        seconds(after);
        ASSERT_FALSE(run->isInVehicle());
        if (after > 0.3f) EXPECT_EQ(camera.subject, &car) << "one looks through it while it closes around him";
        run->cancelEnter();
        frames(1);
        EXPECT_EQ(camera.subject, &character());
        EXPECT_FALSE(car.get<driveTrafficCar>()->steppingIn);
        EXPECT_EQ(figure.localScale(), vec3(1));
        // Long enough for the broken-off entry to have finished, had any of it been left running.
        seconds(1.5f);
        EXPECT_FALSE(run->isInVehicle());
        const vec3 place = character().position();
        hold(Key::s);
        seconds(1);
        release(Key::s);
        EXPECT_GT(glm::distance(character().position(), place), 2);
    }
}

class InAHovercraft : public OnFoot {
protected:
    void SetUp() override {
        // Stored before the base SetUp, which loads the screen and starts the run with the chosen
        // vehicle.
        store().set(keys::selectedRarity, int{keys::epic});
        store().set(keys::selectedNumber, 1);
        OnFoot::SetUp();
    }
};

TEST_F(InAHovercraft, GetsBackOnBoardAtOnceFromTheWater) {
    SceneObject& craft = *run->carPlayer;
    craft.setPosition(atSea());
    seconds(2);
    getOut();
    const auto& walker = *character().get<characterInput>();
    ASSERT_TRUE(until([&] { return walker.isInWater; }, 2));
    for (SceneObject* boat : scene().allTagged("yacht")) boat->setActive(false);
    press(doorKey);
    ASSERT_TRUE(until([&] { return !walker.isAutoWalking; }, 4));
    // Two frames must do, whereas getting into a car takes longer than 0.9 seconds at the door.
    frames(2);
    EXPECT_TRUE(run->isInVehicle());
}

TEST_F(OnFoot, IsNotSafeFromThePoliceBehindHisCar) {
    scene().findTagged("thunder")->destroy();  // it strikes who stays in a place
    police().addStar();
    seconds(3);
    getOut();
    run->invinsible = false;
    const auto& hearts = *run->get<playerHearts>();
    const int before = hearts.currentHealth;
    EXPECT_TRUE(until([&] { return hearts.currentHealth < before; }, 75)) << "they walk round it";
}

TEST_F(OnFoot, SeesWhatAHitHasCost) {
    store().set(keys::selectedNumberPerson, 9);  // who has more hearts than the first
    // GoogleTest has already called SetUp once. This loads the screen again with the chosen person
    // and points run at the new manager, so nothing may be fetched from the scene before it.
    SetUp();
    run->invinsible = false;
    getOut();
    seconds(1.5f);
    const auto shown = [&](const char* row) {
        const auto& icons = widget(row).children();
        return std::ranges::count_if(icons, [](const SceneObject* icon) { return icon->isActive(); });
    };
    const auto* skin = character().getInChildren<platform::SkinnedRenderer>();
    const auto usual = skin->sharedMaterial();
    const auto whole = shown("hearths");
    EXPECT_EQ(whole, character().get<setupPerson>()->stats().health);
    for (int lost = 1; lost <= 2; ++lost) {
        SCOPED_TRACE(lost);
        // Two calls cost one heart: after the first pass one is lost, after the second two.
        for (int i = 0; i < 2; ++i) run->removeHearth(false, true);  // the second within the grace
        EXPECT_EQ(shown("hearths"), whole - lost);
        EXPECT_EQ(shown("lostHearths"), lost);
        EXPECT_NE(skin->sharedMaterial(), usual) << "his character blinks";
        // Lets both the blinking and the grace run out, or the next pass would lose nothing.
        seconds(2.5f);
        EXPECT_EQ(skin->sharedMaterial(), usual) << "and looks as before";
    }
    for (int i = 0; i < 2; ++i) run->addHearth();
    EXPECT_EQ(shown("lostHearths"), 0);
}

TEST_F(OnFoot, NoBulletFliesThroughHim) {
    getOut();
    seconds(1);
    const vec3 chest = character().position() + vec3(0, 0.55f, 0);
    // The starting distances spread over one whole step, so that his body is met at different
    // points between two positions of the bullet.
    for (float away = 3; away < 3.4f; away += 0.05f) {  // one step of its flight is 0.4
        platform::Ref<SceneObject> bullet =
            scene().spawn(engine.resources.load("weapons/bullet"), chest - vec3(0, 0, away));
        bullet->get<platform::RigidBody>()->setVelocity({0, 0, 20});
        // The reference turns empty when the bullet is destroyed. In half a second it would fly
        // 10, far beyond him.
        EXPECT_TRUE(until([&] { return !bullet; }, 0.5f)) << "fired from " << away;
    }
}

TEST_F(OnFoot, IsShotByWhoStandsRightBeforeHim) {
    getOut();
    police().disableActiveCops();
    run->invinsible = false;
    seconds(1.5f);
    // Stands at 0.42 in front and is turned by 180 degrees to face him, so a shot has hardly any
    // room before it meets him.
    SceneObject& officer = *scene().spawn(engine.resources.loadAll("officers/police").front(),
                                          character().position() + vec3(0, 0, 0.42f), platform::yawRotation(180));
    officer.get<copCharacterInput>()->activateCharacter();
    const auto& hearts = *run->get<playerHearts>();
    const int before = hearts.currentHealth;
    EXPECT_TRUE(until([&] { return hearts.currentHealth < before; }, 3));
}

TEST_F(OnFoot, LiesWhereHeDied) {
    run->invinsible = false;
    getOut();
    seconds(1.5f);
    const SceneObject& hips = *character().findNamed("pelvis");
    ASSERT_GT(hips.up().y, 0.8f);
    run->gameOver(RunEnd::done);
    seconds(4);
    // The y of the up direction is 1 when he is upright and 0 when he lies flat; below 0.5 he is
    // tilted by more than 60 degrees.
    EXPECT_LT(std::abs(hips.up().y), 0.5f);
}

TEST_F(OnFoot, DriftsWhereHeDrowned) {
    run->invinsible = false;
    getOut();
    // Set by hand where he stands, so that the end of the run treats him as a swimmer without a
    // trip to the sea.
    character().get<characterInput>()->isInWater = true;
    const vec3 place = character().position();
    run->gameOver(RunEnd::done);
    seconds(4);
    const SceneObject& hips = *character().findNamed("pelvis");
    EXPECT_LT(std::abs(hips.up().y), 0.5f);
    EXPECT_LT(glm::distance(hips.position(), place), 1) << "he sank";
    EXPECT_FALSE(isShown("swimBalkje"));
}

}  // namespace
