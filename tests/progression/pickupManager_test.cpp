/*
 * Runs the pickups in a live world, from the two slots that hold them to the helicopter that
 * brings them. Most tests put items straight into the slots with addItem, then read the effect
 * from the vehicle, the walking player or the widgets. Entering and leaving a vehicle switches
 * effects on and off, while the slots keep their items. The last two tests follow crates through
 * the world's physics instead, so they wait for events within a time limit rather than for a fixed
 * frame.
 */
#include "progression/pickupManager.h"

#include "avatar/characterAddOnManager.h"
#include "avatar/characterInput.h"
#include "heard.h"
#include "platform/physics/collider.h"
#include "platform/physics/rigidBody.h"
#include "platform/render/meshRenderer.h"
#include "platform/widgets/canvasGroup.h"
#include "platform/widgets/slider.h"
#include "platform/widgets/spriteImage.h"
#include "platform/widgets/text.h"
#include "police/copsManager.h"
#include "progression/pickups/careHeliBehaviour.h"
#include "progression/pickups/kratjeCollission.h"
#include "progression/pickups/pickupItemTrigger.h"
#include "ui/gameGUI.h"
#include "ui/pijlScriptItem.h"
#include "vehicles/healthManager.h"
#include "vehicles/vehiclePhysics.h"
#include "weapons/carWeaponManager.h"
#include "world/cells.h"
#include "worldFixture.h"

using namespace game;

namespace {

using Kind = pickupManager::Item;

// Starts each test in a fresh run with the active cops disabled. The pickup manager belongs to the
// scene, so it can be looked up only after startRun.
class Pickups : public WorldTest {
protected:
    pickupManager* pickups = nullptr;

    void SetUp() override {
        startRun(7);
        find<copsManager>("copsManager").disableActiveCops();
        pickups = &find<pickupManager>("pickupManager");
    }
    // Hides the walking figure in the same call, so a test can check the vehicle at once without
    // running frames.
    void getIn(SceneObject& vehicle) {
        manager->enterCar(vehicle);
        manager->playerCharacter->setActive(false);
    }
};

TEST_F(Pickups, FillTwoSlotsAndImproveWhatIsHeld) {
    // What both slots should hold after one more item is taken. Kinds and levels share an index,
    // and a first copy has level 0.
    struct Step {
        Kind taken;
        std::array<int, 2> kinds, levels;
    };
    constexpr int none = Kind::none;
    // The second armour raises its own slot to level 1 rather than filling the other. Speed comes
    // when both slots are taken by other kinds, so it changes nothing, while another turret still
    // improves the one held.
    const Step steps[] = {
        {Kind::armour, {Kind::armour, none}, {0, 0}},         {Kind::armour, {Kind::armour, none}, {1, 0}},
        {Kind::turret, {Kind::armour, Kind::turret}, {1, 0}}, {Kind::speed, {Kind::armour, Kind::turret}, {1, 0}},
        {Kind::turret, {Kind::armour, Kind::turret}, {1, 1}},
    };
    for (const Step& step : steps) {
        pickups->addItem(step.taken);
        EXPECT_EQ(pickups->chosenItem, step.kinds) << step.taken;
        EXPECT_EQ(pickups->itemLevel, step.levels) << step.taken;
    }
    EXPECT_EQ(pickups->armorAmount, 2);
    EXPECT_EQ(find<carWeaponManager>("equipment").reloadTime, 11);

    pickups->resetItems();
    // Four armours bring the first slot to levels 0, 1, 2 and 3. The fifth finds it full and
    // starts the second slot at level 0.
    for (int i = 0; i < 5; ++i) pickups->addItem(Kind::armour);
    EXPECT_EQ(pickups->chosenItem, (std::array<int, 2>{Kind::armour, Kind::armour}));
    EXPECT_EQ(pickups->itemLevel, (std::array<int, 2>{3, 0})) << "a second slot, once the first is at its best";

    pickups->chosenItem = {Kind::armour, Kind::turret};
    for (const int worse : {0, 1}) {
        // One slot is at the top level 3 and the other at 1, so only the kind in the lower one can
        // still be improved, and the package must bring that one.
        pickups->itemLevel = {worse == 0 ? 1 : 3, worse == 1 ? 1 : 3};
        pickups->careHelicopter->setActive(false);
        pickups->initiateCarePackage();
        pickups->instantiateItem(car().position() + vec3(0, 0, 20));
        frames(1);
        ASSERT_EQ(scene().all<pickupItemTrigger>().size(), 1u);
        EXPECT_EQ(scene().all<pickupItemTrigger>().front()->itemID, pickups->chosenItem[worse]) << "of no use to him";
        // The next pass expects exactly one item in the scene, so this one has to be gone by then.
        seconds(2.1f);
    }
}

TEST_F(Pickups, MakeTheWalkerFasterAndStronger) {
    const auto& walker = *manager->playerCharacter->get<characterInput>();
    const auto& hands = find<characterAddOnManager>("equipment");
    // power is a reference and follows the live value, while first and second are worked out here,
    // before anything is taken. Speed is thus measured from the walker's unimproved value: one
    // more after the first item, two more after the second.
    const struct {
        Kind kind;
        const float& power;
        float first, second;
    } cases[] = {{Kind::speed, walker.maxSpeed, walker.maxSpeed + 1, walker.maxSpeed + 2},
                 {Kind::boxing, hands.boxingForce, 1, 2},
                 {Kind::jetpack, walker.jetPackSpeed, 7, 8}};
    for (const auto& item : cases) {
        // Empties the slots, as three kinds would not fit into two.
        pickups->resetItems();
        for (const float power : {item.first, item.second}) {
            pickups->addItem(item.kind);
            EXPECT_EQ(item.power, power) << item.kind;
        }
    }
}

TEST_F(Pickups, EachArmourSparesTheVehicleMore) {
    auto& health = *car().get<healthManager>();
    frames(5);
    // Hits the vehicle with 0, 1, 2 and 3 armours held, always with the same damage. Starting last
    // at 40, above the 30 dealt, lets the first hit pass; after that each loss must be at least
    // one whole point smaller than the one before.
    for (int held = 0, last = 40; held < 4; ++held) {
        const int before = health.currentHealth;
        health.doDamage(30);
        const int lost = before - health.currentHealth;
        EXPECT_GT(lost, 0);
        EXPECT_LT(lost, last) << held;
        last = lost;
        pickups->addItem(Kind::armour);
    }
}

TEST_F(Pickups, WorkInEveryVehicleAndStopWhereThePlayerGetsOut) {
    // Taken before any item, as the base for all later comparisons.
    const float force = car().get<vehiclePhysics>()->maxDriveForce;
    pickups->addItem(Kind::enginePower);
    pickups->addItem(Kind::turret);
    EXPECT_NEAR(car().get<vehiclePhysics>()->maxDriveForce, 1.1f * force, 1);
    EXPECT_TRUE(find<carWeaponManager>("equipment").isMounted());
    frames(2);
    EXPECT_TRUE(isShown("heliShootObj"));

    SceneObject& vehicle = car();
    manager->exitCar();
    frames(2);
    EXPECT_NEAR(vehicle.get<vehiclePhysics>()->maxDriveForce, force, 1);
    EXPECT_FALSE(find<carWeaponManager>("equipment").isMounted());
    EXPECT_FALSE(isShown("heliShootObj"));
    getIn(vehicle);
    EXPECT_TRUE(find<carWeaponManager>("equipment").isMounted());
    pickups->addItem(Kind::enginePower);
    // Both increases are reckoned from the original force: 1000 would become 1100 and then 1200,
    // whereas compounding would give 1210.
    EXPECT_NEAR(vehicle.get<vehiclePhysics>()->maxDriveForce, 1.2f * force, 1) << "each one counts from the last";
    manager->exitCar();
    EXPECT_NEAR(vehicle.get<vehiclePhysics>()->maxDriveForce, force, 1);
    getIn(vehicle);

    const auto& health = *vehicle.get<healthManager>();
    EXPECT_FALSE(health.hasBullBar);
    // The engine and turret items fill both slots, so a bull bar would find no room without this.
    pickups->resetItems();
    pickups->addItem(Kind::bullBar);
    EXPECT_TRUE(health.hasBullBar);
    EXPECT_EQ(health.bullBarPower, 2);
    manager->exitCar();
    // Leaving takes the bar off the vehicle but not out of the slot, so getting in again puts it
    // back.
    EXPECT_FALSE(health.hasBullBar);
    getIn(vehicle);
    EXPECT_TRUE(health.hasBullBar);
}

TEST_F(Pickups, TheirKeyShowsWhatItDoesAndWhetherItCan) {
    // Runs two frames so the key can catch up, then requires it to be visible with the given face
    // and icon. Sprites are compared with the ones found by name in the interface.
    const auto looks = [&](const char* face, const char* icon) {
        frames(2);
        SceneObject& key = widget("heliShootButton");
        const auto shows = [&](const SceneObject& object, const char* sprite) {
            return object.get<platform::SpriteImage>()->sprite == engine.interface.sprites.find(sprite);
        };
        return isShown("heliShootObj") && shows(key, face) && shows(*key.findNamed("icon"), icon);
    };
    auto& gui = find<gameGUI>("mainGui");
    pickups->addItem(Kind::turret);
    pickups->addItem(Kind::jetpack);
    EXPECT_TRUE(looks("buttonGrey", "icon.shoot")) << "there is nobody to shoot at";
    // Both items are held all along; the key shows the turret in a vehicle and the jetpack on
    // foot.
    manager->exitCar();
    EXPECT_TRUE(looks("buttonRed", "icon.item.jetpack"));
    const float ground = manager->controlled()->position().y;
    gui.useShootButton();
    EXPECT_TRUE(looks("buttonGrey", "icon.item.jetpack"));
    // Use drains the slider almost to nothing and turns the key grey. It must turn red again
    // within 15 seconds.
    EXPECT_LT(gui.shootSlider->get<platform::Slider>()->value(), 0.1f);
    EXPECT_TRUE(until([&] { return manager->controlled()->position().y > ground + 2; }, 3)) << "it carries nobody";
    EXPECT_TRUE(until([&] { return looks("buttonRed", "icon.item.jetpack"); }, 15));
}

TEST_F(Pickups, ShowWhatTheyAreHowGoodAndWhetherTheyWork) {
    // Sums up one slot as text: the kind by its icon, the ring in quarters, and "works" if the
    // frame is nearly opaque. A turret with its ring at 0.25 in a vehicle reads "rocket 1 works",
    // and at 0.5 "rocket 2 works". An unknown icon gives a text that matches no expectation.
    const auto look = [&](const char* frame, const char* icon, const char* ring) {
        const auto& picture = *widget(icon).get<platform::SpriteImage>();
        for (const char* kind : {"none", "rocket", "jetpack"})
            if (picture.sprite == engine.interface.sprites.find(std::string("icon.item.") + kind))
                return std::string(kind) + " " +
                       std::to_string(std::lround(4 * widget(ring).get<platform::SpriteImage>()->fillAmount)) +
                       (widget(frame).get<platform::CanvasGroup>()->alpha > 0.9f ? " works" : "");
        return std::string("something else");
    };
    const auto looks = [&] {
        seconds(1.2f);  // until its icon has arrived
        return look("itemAnimator", "item1", "itemOutline1") + ", " + look("itemAnimator2", "item2", "itemOutline2");
    };
    const auto news = [&] { return widget("questNotyText").get<platform::Text>()->text; };
    EXPECT_TRUE(isShown("itemAnimator") && isShown("itemAnimator2")) << "so one knows what the crates are for";
    EXPECT_EQ(looks(), "none 0, none 0");
    pickups->addItem(Kind::turret);
    EXPECT_EQ(news(), "rocket turret");
    pickups->addItem(Kind::jetpack);
    EXPECT_EQ(news(), "jetpack");
    EXPECT_EQ(looks(), "rocket 1 works, jetpack 1");
    // Switches the whole panel off and on again; what it shows must survive that.
    for (const bool on : {false, true}) {
        widget("itemObjectsGUI").setActive(on);
        frames(3);
    }
    EXPECT_EQ(looks(), "rocket 1 works, jetpack 1") << "after a bonus was counted in their place";
    pickups->addItem(Kind::turret);
    EXPECT_EQ(news(), "rockets reload faster");
    // Getting out swaps which of the two works, but leaves both levels as they were.
    manager->exitCar();
    EXPECT_EQ(looks(), "rocket 2, jetpack 1 works");
    getIn(car());
    EXPECT_EQ(looks(), "rocket 2 works, jetpack 1");
    // The second reset finds nothing to clear and must leave the display just as empty.
    for (const char* time : {"once", "twice"}) {
        pickups->resetItems();
        EXPECT_EQ(looks(), "none 0, none 0") << time;
    }
    pickups->addItem(Kind::turret);
    EXPECT_EQ(looks(), "rocket 1 works, none 0");
}

TEST_F(Pickups, FallFromAHelicopterWhereThePlayerGetsAtThem) {
    car().get<platform::RigidBody>()->freeze();
    // Fixes what the crate holds, so the item can be checked by kind further down.
    pickups->forceItem = true;
    pickups->forcedItemId = Kind::turret;
    pickups->avarageCarePackageTime = 6;
    pickups->deviationTimeCarePackage = 2;
    Ears& ears = Ears::in(scene());
    const SceneObject &helicopter = *pickups->careHelicopter, &mark = *pickups->uitroepteken;
    ASSERT_TRUE(until([&] { return helicopter.isActive(); }, 32)) << "a run begins with one";
    EXPECT_GT(glm::distance(helicopter.position(), car().position()), 25) << "it appears out of nothing";
    frames(2);
    EXPECT_TRUE(ears.heard("attentionSound"));
    EXPECT_TRUE(mark.isActive());
    EXPECT_GT(mark.position().y, car().position().y + 1);
    // The car jumps 8 units, so a mark that did not follow would be out of the 5 allowed.
    car().setPosition(car().position() + car().forward() * 8.0f);
    frames(1);
    EXPECT_LT(glm::distance(mark.position(), car().position()), 5) << "it stays behind";
    EXPECT_TRUE(until([&] { return pickups->showArrow->pijlObj->localPosition().z > 2; }, 5)) << "it covers the car";
    EXPECT_FALSE(mark.isActive());
    for (const SceneObject* sign : {pickups->showArrow->pijlObj.get(), pickups->showArrow->targetCircle.get()})
        EXPECT_EQ(sign->getInChildren<platform::MeshRenderer>()->material().colour, pickups->rarity.back());
    const SceneObject& arrow = pickups->showArrow->object();
    const vec3 way = pickups->careHelicopter->position() - arrow.position();
    // Only x and z are compared, so the helicopter's height does not count. A dot product above
    // 0.95 means the arrow points within about 18 degrees of it.
    EXPECT_GT(glm::dot(glm::normalize(vec2(arrow.forward().x, arrow.forward().z)), glm::normalize(vec2(way.x, way.z))),
              0.95f);
    const auto& hatch = *pickups->careHelicopter->get<careHeliBehaviour>()->luikPivot;
    // Closed means the hatch points within about 8 degrees of the helicopter's own direction.
    const auto isClosed = [&] { return glm::dot(hatch.forward(), helicopter.forward()) > 0.99f; };
    ASSERT_TRUE(until([&] { return !scene().all<kratjeCollission>().empty(); }, 30));
    EXPECT_FALSE(isClosed());
    const Ref<SceneObject> crate = scene().all<kratjeCollission>().front()->object();
    const vec3 thrownFrom = crate->position();
    frames(15);
    // A crate dropped straight down would not move along the helicopter's heading at all; it has
    // to keep some of the forward speed.
    EXPECT_GT(glm::dot(crate->position() - thrownFrom, helicopter.forward()), 0.5f) << "it falls out like a stone";
    ASSERT_TRUE(until([&] { return !scene().all<pickupItemTrigger>().empty(); }, 30));
    frames(1);
    EXPECT_TRUE(ears.heard("crackWood"));
    const Ref<pickupItemTrigger> item = scene().all<pickupItemTrigger>().front();
    EXPECT_EQ(item->itemID, Kind::turret);
    EXPECT_LT(glm::distance(item->object().position(), car().position()), 25);
    EXPECT_LT(item->object().position().y, 3) << "its crate breaks in the air";
    seconds(1);
    // The item may already have been taken during the last second, so the reference is tested
    // before it is used.
    if (item) item->object().root().setPosition(car().position() + vec3(0, 1.5f, 0));  // it has fallen beside him
    EXPECT_TRUE(until([&] { return pickups->chosenItem[0] == Kind::turret; }, 3));
    EXPECT_TRUE(scene().all<pickupItemTrigger>().empty());
    EXPECT_TRUE(ears.heard("titleLetter"));
    EXPECT_TRUE(until([&] { return !helicopter.isActive(); }, 20));
    EXPECT_TRUE(isClosed()) << "it flies off with its hatch open";
    for (const char* which : {"second", "third"}) {
        ASSERT_TRUE(until([&] { return helicopter.isActive(); }, 12)) << which;
        EXPECT_TRUE(until([&] { return !scene().all<kratjeCollission>().empty(); }, 30)) << which << " brings nothing";
        EXPECT_TRUE(until([&] { return scene().all<kratjeCollission>().empty(); }, 12));
        // Switched off by hand, so that the next wait for an active helicopter can be met only by
        // a new one.
        pickups->careHelicopter->setActive(false);
    }

    // What nobody takes bounces within reach, until he has left it behind.
    const Ref<SceneObject> left =
        scene().spawn(engine.resources.load("pickups/heart"), car().position() + car().right() * 6.0f + vec3(0, 1, 0));
    float highest = 0;
    // Watches for 100 steps of 0.1 seconds, ten in all. The heart must still exist and stay below
    // 3 at each step, and rise above 1.5 at least once.
    for (int i = 0; i < 100; ++i, seconds(0.1f)) {
        ASSERT_TRUE(left && left->position().y < 3);
        highest = std::max(highest, left->position().y);
    }
    EXPECT_GT(highest, 1.5f);

    // A crate slides down from a roof.
    SceneObject& roof = scene().make("roof");
    roof.setPosition(car().position() + vec3(0, 6, 12));
    roof.add<platform::BoxCollider>(vec3(5, 1, 5));
    scene().spawn(engine.resources.load("pickups/crate"), roof.position() + vec3(0, 1.5f, 0));
    seconds(2);
    EXPECT_FALSE(scene().all<kratjeCollission>().empty()) << "nobody gets at it up there";
    EXPECT_TRUE(until([&] { return scene().all<kratjeCollission>().empty(); }, 12)) << "it stays up there";
    // Takes the car 80 units away from the heart, which must then be gone within three frames.
    car().setPosition(car().position() + vec3(0, 0, 80));
    frames(3);
    EXPECT_FALSE(left);
}

}  // namespace

TEST_F(Pickups, FloatUntilSomebodySailsThere) {
    // Asks for river at a cell and at its diagonal neighbour, so a single wet entry is not enough.
    const auto isWet = [&](int i, int j) { return world->riverMatrix(i, j) && world->riverMatrix(i + 1, j + 1); };
    const Cell here = cellAt(car().position());
    Cell wet = here;
    // Searches 60 by 60 cells around the car, from -30 to 29 each way: n = 0 tries (-30, -30) and
    // n = 61 tries (-29, -29). The loop stops before testing its very last candidate, so the
    // assertion below does that.
    for (int n = 0; n < 3600 && !isWet(wet.i, wet.j); ++n) wet = {here.i + n % 60 - 30, here.j + n / 60 - 30};
    ASSERT_TRUE(isWet(wet.i, wet.j));
    car().get<platform::RigidBody>()->freeze();
    // The frozen car hangs 12 above the river, and the crate starts 8 below it, at a height of 4
    // over the cell.
    car().setPosition(middleOf(wet) + vec3(4, 12, 4));
    seconds(2);
    scene().spawn(engine.resources.load("pickups/crate"), car().position() - vec3(0, 8, 0));
    ASSERT_TRUE(until([&] { return scene().all<kratjeCollission>().empty(); }, 5));
    // Leaves the item time to sink. It must still be there afterwards and lie low, below 2.
    seconds(5);
    const auto items = scene().all<pickupItemTrigger>();
    ASSERT_EQ(items.size(), 1u) << "it is lost with its crate";
    EXPECT_LT(items.front()->object().position().y, 2);
}
