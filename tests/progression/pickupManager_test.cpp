#include "progression/pickupManager.h"

#include "avatar/characterAddOnManager.h"
#include "avatar/characterInput.h"
#include "platform/physics/rigidBody.h"
#include "platform/widgets/slider.h"
#include "platform/widgets/spriteImage.h"
#include "police/copsManager.h"
#include "progression/pickups/careHeliBehaviour.h"
#include "progression/pickups/pickupItemTrigger.h"
#include "ui/gameGUI.h"
#include "ui/pijlScriptItem.h"
#include "vehicles/healthManager.h"
#include "vehicles/vehiclePhysics.h"
#include "weapons/carWeaponManager.h"
#include "worldFixture.h"

using namespace game;

namespace {

using Kind = pickupManager::Item;

class Pickups : public WorldTest {
protected:
    pickupManager* pickups = nullptr;

    void SetUp() override {
        startRun(7);
        manager->copManager->disableActiveCops();
        pickups = manager->pickupManager;
    }
};

TEST_F(Pickups, FillTwoSlotsAndImproveWhatIsHeld) {
    struct Step {
        Kind taken;
        std::array<int, 2> kinds, levels;
    };
    constexpr int none = Kind::none;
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
    EXPECT_EQ(manager->carWeaponManager->reloadTime, 11);

    pickups->resetItems();
    for (int i = 0; i < 5; ++i) pickups->addItem(Kind::armour);
    EXPECT_EQ(pickups->chosenItem, (std::array<int, 2>{Kind::armour, Kind::armour}));
    EXPECT_EQ(pickups->itemLevel, (std::array<int, 2>{3, 0})) << "a second slot, once the first is at its best";

    pickups->chosenItem = {Kind::armour, Kind::turret};
    for (const int worse : {0, 1}) {
        pickups->itemLevel = {worse == 0 ? 1 : 3, worse == 1 ? 1 : 3};
        pickups->careHelicopter->setActive(false);
        pickups->initiateCarePackage();
        pickups->instantiateItem(car().position() + vec3(0, 0, 20));
        frames(1);
        ASSERT_EQ(scene().all<pickupItemTrigger>().size(), 1u);
        EXPECT_EQ(scene().all<pickupItemTrigger>().front()->itemID, pickups->chosenItem[worse]) << "of no use to him";
        seconds(2.1f);
    }
}

TEST_F(Pickups, MakeTheWalkerFasterAndStronger) {
    const auto& walker = *manager->playerCharacter->get<characterInput>();
    const auto& hands = *manager->characterAddOnManager;
    const struct {
        Kind kind;
        const float& power;
        float first, second;
    } cases[] = {{Kind::speed, walker.maxSpeed, walker.maxSpeed + 1, walker.maxSpeed + 2},
                 {Kind::boxing, hands.boxingForce, 1, 2},
                 {Kind::jetpack, walker.jetPackSpeed, 7, 8}};
    for (const auto& item : cases) {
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
    const float force = car().get<vehiclePhysics>()->maxDriveForce;
    pickups->addItem(Kind::enginePower);
    pickups->addItem(Kind::turret);
    EXPECT_NEAR(car().get<vehiclePhysics>()->maxDriveForce, 1.1f * force, 1);
    EXPECT_TRUE(manager->carWeaponManager->isMounted());
    frames(2);
    EXPECT_TRUE(isShown("heliShootObj"));

    SceneObject& vehicle = car();
    manager->exitCar();
    frames(2);
    EXPECT_NEAR(vehicle.get<vehiclePhysics>()->maxDriveForce, force, 1);
    EXPECT_FALSE(manager->carWeaponManager->isMounted());
    EXPECT_FALSE(isShown("heliShootObj"));
    manager->enterCar(vehicle);
    EXPECT_TRUE(manager->carWeaponManager->isMounted());
}

TEST_F(Pickups, TheirKeyShowsWhatItDoesAndWhetherItCan) {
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
    manager->exitCar();
    EXPECT_TRUE(looks("buttonRed", "icon.item.jetpack"));
    const float ground = manager->controlled()->position().y;
    gui.useShootButton();
    EXPECT_TRUE(looks("buttonGrey", "icon.item.jetpack"));
    EXPECT_LT(gui.shootSlider->get<platform::Slider>()->value(), 0.1f);
    EXPECT_TRUE(until([&] { return manager->controlled()->position().y > ground + 2; }, 3)) << "it carries nobody";
    EXPECT_TRUE(until([&] { return looks("buttonRed", "icon.item.jetpack"); }, 15));
}

TEST_F(Pickups, FallFromAHelicopterWhereThePlayerGetsAtThem) {
    car().get<platform::RigidBody>()->freeze();
    pickups->forceItem = true;
    pickups->forcedItemId = Kind::turret;
    pickups->initiateCarePackage();
    EXPECT_TRUE(pickups->careHelicopter->isActive());
    EXPECT_TRUE(until([&] { return pickups->showArrow->pijlObj->localPosition().z > 2; }, 5)) << "it covers the car";
    const SceneObject& arrow = pickups->showArrow->object();
    const vec3 way = pickups->careHelicopter->position() - arrow.position();
    EXPECT_GT(glm::dot(glm::normalize(vec2(arrow.forward().x, arrow.forward().z)), glm::normalize(vec2(way.x, way.z))),
              0.95f);
    ASSERT_TRUE(until([&] { return !scene().all<pickupItemTrigger>().empty(); }, 30));
    const Ref<pickupItemTrigger> item = scene().all<pickupItemTrigger>().front();
    EXPECT_EQ(item->itemID, Kind::turret);
    EXPECT_LT(glm::distance(item->object().position(), car().position()), 25);
    EXPECT_LT(item->object().position().y, 3) << "its crate breaks in the air";
    seconds(1);
    if (item) item->object().root().setPosition(car().position() + vec3(0, 1.5f, 0));  // it has fallen beside him
    EXPECT_TRUE(until([&] { return pickups->chosenItem[0] == Kind::turret; }, 3));
    EXPECT_TRUE(scene().all<pickupItemTrigger>().empty());
    EXPECT_TRUE(until([&] { return !pickups->careHelicopter->isActive(); }, 20));
    const auto& hatch = *pickups->careHelicopter->get<careHeliBehaviour>()->luikPivot;
    EXPECT_GT(glm::dot(hatch.forward(), pickups->careHelicopter->forward()), 0.99f)
        << "it flies off with its hatch open";

    // What nobody takes bounces within reach.
    const SceneObject& left =
        *scene().spawn(engine.resources.load("pickups/heart"), car().position() + car().right() * 6.0f + vec3(0, 1, 0));
    for (int i = 0; i < 20; ++i, seconds(0.5f)) ASSERT_LT(left.position().y, 3);
}

}  // namespace
