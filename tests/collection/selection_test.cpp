/*
 * Drives the collection screen, with its vehicle and character columns, and checks what it shows,
 * what it stores and what the next run takes from it. A test first writes ownership, choices,
 * levels and cards into the store, then loads the scene, since the screen opens with what it finds
 * there. It then acts by calling the screen's methods or by sending touches, keys, wheel or
 * gamepad presses. Time has to pass between an action and most checks, because columns glide, bars
 * fill and scenes change over several frames. The store carries over when the scene is loaded
 * again, so a later load shows what an earlier visit left behind.
 */
#include <numeric>

#include "avatar/setupPerson.h"
#include "collection/selection/characterSelectGui.h"
#include "collection/selection/paintPanel.h"
#include "collection/selection/selectionHalf.h"
#include "collection/selection/skinPanel.h"
#include "collection/selection/upgradePanel.h"
#include "core/silhouette.h"
#include "gameFixture.h"
#include "heard.h"
#include "people/characterTable.h"
#include "platform/render/camera.h"
#include "platform/render/meshRenderer.h"
#include "platform/render/particleSystem.h"
#include "platform/widgets/button.h"
#include "platform/widgets/selectable.h"
#include "platform/widgets/slider.h"
#include "platform/widgets/spriteImage.h"
#include "platform/widgets/text.h"
#include "run/gameManager.h"
#include "ui/btnSelect.h"
#include "vehicles/setupVehicle.h"
#include "vehicles/vehicleTable.h"

using namespace game;
using platform::Key;

namespace {

// Shared steps for both columns. The accessors search the scene at every call instead of keeping a
// pointer, because loading the scene again replaces the objects. A reference taken from them must
// not be used after another load.
class SelectionTest : public GameTest {
protected:
    // Marks an entry as owned without choosing it. choose() does the reverse: it stores the pick
    // but no ownership, which is how tests open the screen at a locked entry.
    void own(const EntryKeys& entries, CollectionPick pick) { store().set(entries.owned(pick.rarity, pick.number), 1); }
    void choose(const EntryKeys& entries, CollectionPick pick) {
        store().set(entries.selectedRarity, pick.rarity);
        store().set(entries.selectedNumber, pick.number);
    }
    // Owns the first entry of both columns before loading, so neither is without something that
    // can be chosen. Further ownership has to be stored before this call if the screen is to open
    // with it. It may be called again in the same test to see the screen after a change in the
    // store.
    void open() {
        for (const EntryKeys& entries : {vehicleEntries, characterEntries}) own(entries, {0, 0});
        load("characterSelectScene");
        seconds(1);
    }
    characterSelectGui& gui() { return find<characterSelectGui>("characterSelectGui"); }
    selectionHalf& vehicles() { return *gui().vehicles; }
    selectionHalf& characters() { return *gui().characters; }

    // The name must exist below the half: a search without a hit gives null, which is used here
    // unchecked. The same holds for text().
    bool shows(selectionHalf& half, const char* name) { return half.object().findNamed(name)->isActive(); }
    std::string text(selectionHalf& half, const char* name) {
        return half.object().findNamed(name)->getInChildren<platform::Text>(true)->text;
    }
    /// The slot that the column's camera looks at, from the top.
    float focus(selectionHalf& half) { return -half.list->camera->object().localPosition().y / 2; }

    // Positions are fractions of the screen: x below 0.5 is the vehicles' half, and y grows
    // upwards. From 0.4 to 0.8 the finger passes 0.467, 0.533 and so on, one step a frame, which
    // gives the column a speed to keep after release. With equal ends it is a mere tap. The three
    // seconds at the end let the column run out.
    void flick(float x, float from, float to) {
        const vec2 screen(engine.device.screenWidth(), engine.device.screenHeight());
        engine.input.touch(0, platform::TouchPhase::began, screen * vec2(x, from));
        for (int step = 1; step <= 6; ++step) {
            frames(1);
            engine.input.touch(0, platform::TouchPhase::moved,
                               screen * vec2(x, from + (to - from) * static_cast<float>(step) / 6));
        }
        // The last move gets a frame of its own, so that moving and lifting do not fall into the
        // same one.
        frames(1);
        engine.input.touch(0, platform::TouchPhase::ended, screen * vec2(x, to));
        seconds(3);
    }
};

}  // namespace

TEST_F(SelectionTest, AFingerFlicksOnlyItsOwnColumnAndTheCollectionEnds) {
    choose(vehicleEntries, {0, 3});
    choose(characterEntries, {0, 3});
    open();
    EXPECT_EQ(vehicles().list->selected, (CollectionPick{0, 3})) << "it opens at what was chosen last";
    EXPECT_TRUE(engine.device.takeHaptic()) << "where it clicks into place";
    flick(0.3f, 0.4f, 0.8f);
    EXPECT_GT(vehicles().list->selected.number, 4) << "thrown upwards, later ones come";
    EXPECT_EQ(vehicles().list->selected.rarity, 0) << "it runs on and on";
    EXPECT_EQ(characters().list->selected, (CollectionPick{0, 3}));
    flick(0.7f, 0.8f, 0.3f);
    // The dice are the slot above entry 0, so a throw downwards ends there and not at number 0.
    EXPECT_EQ(characters().list->selected.number, keys::dice) << "beyond the first end";
    flick(0.7f, 0.3f, 0.3f);
    EXPECT_EQ(characters().list->selected.number, keys::dice) << "only tapped";
    // This one starts at the lower edge, where the card lies over the column. The card must let
    // the drag through.
    flick(0.7f, 0.05f, 0.3f);
    EXPECT_GT(characters().list->selected.number, 0) << "from the card too";

    // More steps than needed: the selection has to stop at the last entry of the last rarity. The
    // single step up afterwards must count at once, which it would not if the surplus steps had
    // been saved up.
    for (int step = 0; step < 100; ++step) vehicles().list->moveDown();
    seconds(2);
    const auto& table = engine.tables.get<VehicleTable>();
    EXPECT_EQ(vehicles().list->selected, (CollectionPick{4, static_cast<int>(table[4].size()) - 1}));
    vehicles().list->moveUp();
    seconds(1);
    EXPECT_EQ(vehicles().list->selected.number, static_cast<int>(table[4].size()) - 2);
}

TEST_F(SelectionTest, EveryKeyIsWholeOnAnyShapeOfScreen) {
    choose(vehicleEntries, {0, 0});
    choose(characterEntries, {0, 0});
    open();
    // Wide, nearly square and upright, since the width left for a column is what differs most
    // between them.
    constexpr std::pair<int, int> sizes[] = {{1280, 800}, {1024, 768}, {720, 1280}};
    for (auto [width, height] : sizes) {
        engine.device.setScreenSize(width, height);
        frames(3);
        for (const selectionHalf* half : {&vehicles(), &characters()}) {
            const modelList& list = *half->list;
            // The model's parent is the place in the column, so its position is the middle of what
            // is shown, wherever the model's own origin lies.
            const vec3 middle = list.selectedModel()->parent()->position();
            // The characters' half begins in the middle of the screen, at 640 for a width of 1280.
            // Taking that away lets both columns be tested against the same range, 0 to 640.
            const float begin = half == &vehicles() ? 0 : static_cast<float>(width) / 2;
            for (const float side : {-0.5f, 0.5f}) {
                // Projects the left and right edge of the model, half its shown size from the
                // middle. If both fall inside the half, the model is not cut off and does not
                // reach into the other column.
                const float x = list.camera->toScreen(middle + vec3(side * list.shownSize, 0, 0)).x - begin;
                EXPECT_TRUE(x > 0 && x < static_cast<float>(width) / 2) << width << ": " << x;
            }
        }
        int keys = 0;
        for (const auto* key : scene().all<platform::Button>()) {
            const auto* canvas = key->object().getInParents<platform::Canvas>();
            // Keys that cannot be used at the moment are left out, as they may be hidden or
            // covered.
            if (!canvas || !key->isUsable()) continue;
            const platform::Rect place = key->rect().within(canvas->object());
            // The canvas has its origin in the middle, so the farther edge of the key decides. On
            // a canvas 1000 wide, a key from -480 to -300 reaches out to 480, which is less than
            // 500 and therefore whole.
            EXPECT_LT(std::max(-place.min.x, place.max.x), canvas->size().x / 2) << width << ": " << key->object().name;
            EXPECT_TRUE(engine.interface.isReachable(*key)) << width << ": " << key->object().name;
            ++keys;
        }
        // Without this count the loop would also pass if it had found no key to test.
        EXPECT_GE(keys, 5);
    }
}

TEST_F(SelectionTest, WhatWasChosenPaintedAndUpgradedIsDrivenAndWalksInTheNextRun) {
    const CollectionPick car{1, 4}, walker{2, 1};
    own(vehicleEntries, car);
    own(characterEntries, walker);
    choose(vehicleEntries, car);
    choose(characterEntries, walker);
    // The rare cards go to the car: two for its first level and one for its paint. The two epic
    // ones pay for the walker's first level. Both counts must therefore end at exactly 0, which
    // shows that calls made too early took nothing.
    store().set(keys::cards(keys::rare), 3);
    store().set(keys::cards(keys::epic), 2);
    store().set("tutCompleted", 1);
    open();

    vehicles().toggleUpgradePopup();
    auto& upgrades = *vehicles().get<upgradePanel>();
    auto& paints = *vehicles().get<paintPanel>();
    for (int card = 0; card < 2; ++card) {
        upgrades.upgrade();
        upgrades.upgrade();  // too early: the bar still fills
        seconds(1);
    }
    paints.setColor(70);
    paints.purchaseColor();
    paints.setColor(30);  // only tried on
    // Confirming while paint 30 is only tried on must not keep it; the run below has to show the
    // bought 70.
    vehicles().playBtn();
    characters().toggleUpgradePopup();
    for (int card = 0; card < 2; ++card) {
        characters().get<upgradePanel>()->upgrade();
        seconds(1);
    }
    characters().get<skinPanel>()->pickBSkin(3);  // still locked
    // Reaching level 1 has put the new skin on by itself, and the locked pick before this line has
    // changed nothing.
    EXPECT_EQ(store().getInt(keys::policeSkin(2, 1)), 1);
    characters().get<skinPanel>()->pickLESkin(0);
    EXPECT_EQ(store().getInt(keys::policeSkin(2, 1)), 0);
    EXPECT_EQ(store().getInt(keys::cards(keys::rare)), 0);
    EXPECT_EQ(store().getInt(keys::cards(keys::epic)), 0);
    // The second confirmation, after that of the vehicle, is what starts the change to the run.
    characters().playBtn();
    ASSERT_TRUE(until([&] { return scene().activeName() == "gameScene"; }));
    seconds(1);

    const auto& run = find<gameManager>("gameManager");
    const auto& driven = *run.carPlayer->get<setupVehicle>();
    EXPECT_EQ((CollectionPick{driven.raritySet, driven.numberSet}), car);
    EXPECT_TRUE(run.carPlayer->findTagged("update1"));
    const auto* painted = run.carPlayer->findTagged("color")->get<platform::MeshRenderer>();
    EXPECT_EQ(painted->look().colour, tint(engine.tables.get<Paints>()[70], false));
    const auto& person = *run.playerCharacter->get<setupPerson>();
    EXPECT_EQ((CollectionPick{person.raritySet, person.numberSet}), walker);
    // The police skin was set back to 0 above, so this 1 comes from the robber skin, which the new
    // level had raised as well.
    EXPECT_EQ(person.skinIDSet, 1) << "a new level brings its skin";
}

TEST_F(SelectionTest, WhoWasChosenIsSeenInAnOpenVehicle) {
    choose(vehicleEntries, {keys::epic, 2});
    choose(characterEntries, {keys::epic, 4});
    loadMainScreen();
    const SceneObject* rider = find<gameManager>("gameManager").carPlayer->findTagged("Helm");
    ASSERT_TRUE(rider);
    // Exactly one child rules out both an empty seat and a second figure on top of the first.
    EXPECT_EQ(rider->children().size(), 1u);
}

TEST_F(SelectionTest, CardsBuyStepsUntilTheTop) {
    choose(vehicleEntries, {0, 0});
    // The three levels cost 2, 4 and 6 cards, 12 together. With 14 there are two left over, so the
    // last tries fail because the top is reached and not for want of cards.
    store().set(keys::cards(keys::common), 14);
    store().set(keys::vehicleLevel(0, 0), -7);  // spoilt
    open();
    vehicles().toggleUpgradePopup();
    auto& upgrades = *vehicles().get<upgradePanel>();
    const auto* progress = vehicles().object().findNamed("progressSlider")->getInChildren<platform::Text>(true);
    // Each row is one call of upgrade(). The second card completes 2 of 2, so the level becomes 1
    // and the count starts anew at "0* 4"; four more lead to level 2 and "0* 6". The last two rows
    // repeat level 3, where further tries must change nothing.
    const std::pair<int, const char*> levels[] = {// after each try, and what is done of the next
                                                  {0, "1* 2"}, {1, "0* 4"}, {1, "1* 4"}, {1, "2* 4"}, {1, "3* 4"},
                                                  {2, "0* 6"}, {2, "1* 6"}, {2, "2* 6"}, {2, "3* 6"}, {2, "4* 6"},
                                                  {2, "5* 6"}, {3, ""},     {3, ""},     {3, ""}};
    for (const auto& [level, done] : levels) {
        upgrades.upgrade();
        // Long enough for the bar to finish, since a try made while it still fills is ignored.
        seconds(0.5f);
        // The stored level may still be the negative one until the first level is reached. It
        // counts as 0, so it is raised to 0 before the comparison.
        EXPECT_EQ(std::max(store().getInt(keys::vehicleLevel(0, 0)), 0), level);
        // At level 3 there is no next step to count towards, so the text is not compared.
        EXPECT_TRUE(level == 3 || progress->text == done) << progress->text;
    }
    EXPECT_EQ(store().getInt(keys::cards(keys::common)), 2) << "the top takes no more cards";
    // The quest counts the cards paid, 12, and not the 14 tries.
    EXPECT_EQ(store().getInt("sideQuestProgress12"), 12);
}

// A mark is one more child of the list. The first visit shows it and uses it up, so the second has
// one child fewer in each column.
TEST_F(SelectionTest, WhatIsNewHasItsMarkOnOneVisit) {
    const auto parts = [&](const selectionHalf& half) { return half.list->object().children().size(); };
    store().set(vehicleEntries.isNew(0, 0), 1);
    store().set(characterEntries.isNew(0, 0), 1);
    open();
    // Kept as plain numbers, because the lists themselves are replaced by the second load.
    const size_t ofVehicles = parts(vehicles()), ofCharacters = parts(characters());
    open();
    EXPECT_EQ(parts(vehicles()), ofVehicles - 1);
    EXPECT_EQ(parts(characters()), ofCharacters - 1);
}

TEST_F(SelectionTest, BarsFillUpToWhatUpgradesPromise) {
    open();
    // Stores the level and has the entry described anew, without loading the scene again. Each
    // call leaves its level in the store, so every reading must set its own.
    const auto bars = [&](int level) {
        store().set(keys::vehicleLevel(0, 0), level);
        return vehicles().list->describe({0, 0}).stats;
    };
    const auto promised = bars(0);
    for (const int level : {1, 2, 3})
        for (size_t i = 0; i < promised.size(); ++i) {
            const float before = bars(level - 1)[i].value;
            const auto bar = bars(level)[i];
            EXPECT_GT(bar.value, before) << level;
            // The filled part and the promised part must add up to the same end at every level. A
            // bar at 0.5 with 0.3 promised would have to end at 0.8 with nothing left to promise
            // at level 3.
            EXPECT_FLOAT_EQ(bar.value + bar.extra, promised[i].value + promised[i].extra) << level;
            EXPECT_EQ(bar.extra > 0, level < 3) << level;
        }
}

TEST_F(SelectionTest, WhatWasOnlyTriedOnGoesAndWhatIsNotOwnedStaysDark) {
    choose(vehicleEntries, {0, 0});
    open();
    const auto colour = [&] {
        SceneObject* painted = vehicles().list->selectedModel()->findTagged("color");
        return painted->get<platform::MeshRenderer>()->look().colour;
    };
    // A copy, so it still holds the first colour after the model has been painted.
    const vec4 own = colour();
    // The frame is an object that hangs below the button of the current paint, so finding it there
    // tells which paint is marked. It takes a frame to move over, hence the wait before looking.
    const auto isFramed = [&](int paint) {
        frames(1);
        return vehicles().get<paintPanel>()->colorButton[static_cast<size_t>(paint)]->findNamed("colorSelector") !=
               nullptr;
    };
    // No paint has been bought in this test, so the one from the vehicle's table entry has to be
    // marked.
    const int ownPaint = engine.tables.get<VehicleTable>()[0][0].paint;
    vehicles().toggleUpgradePopup();
    EXPECT_TRUE(isFramed(ownPaint) && !shows(vehicles(), "sprayButton") && !shows(vehicles(), "colorPickerDisabled"));
    vehicles().get<paintPanel>()->setColor(70);
    EXPECT_TRUE(isFramed(70) && shows(vehicles(), "sprayButton"));
    EXPECT_NE(colour(), own);
    // Closing the workshop without buying takes the paint off again, from the model as well as
    // from the marked button.
    vehicles().toggleUpgradePopup();
    EXPECT_EQ(colour(), own);
    // The panels are closed by now, so shows() could not tell. The key's own switch says whether
    // it would appear when they open again.
    EXPECT_TRUE(isFramed(ownPaint) && !vehicles().object().findNamed("sprayButton")->isSwitchedOn());
    vehicles().toggleUpgradePopup();
    // Tried on once more, this time to leave by moving to the next entry instead of closing. That
    // entry is not owned and therefore dark.
    vehicles().get<paintPanel>()->setColor(70);

    vehicles().list->moveDown();
    seconds(1);
    const vec4 dark = colour();
    vehicles().toggleUpgradePopup();
    // Putting back the old paint must act on the vehicle that was painted. Applied to the one now
    // selected, it would show the colours of a locked entry.
    EXPECT_EQ(colour(), dark) << "leaving the workshop gives a secret away";
    vehicles().list->moveUp();
    seconds(1);
    EXPECT_EQ(colour(), own);
}

TEST_F(SelectionTest, AnUpgradeTakesNoPaintAwayThatIsTriedOn) {
    store().set(keys::cards(keys::common), 2);
    // One of the two cards needed for level 1 is already paid. The first card in hand completes
    // the level and the second buys the paint.
    store().set(keys::vehicleProgress(0, 0), 1);
    open();
    vehicles().toggleUpgradePopup();
    auto& paints = *vehicles().get<paintPanel>();
    paints.setColor(70);
    // Reaching a level changes the model while paint 70 is only tried on. The paint has to survive
    // that, or the purchase below would pay for something else than what is seen.
    vehicles().get<upgradePanel>()->upgrade();
    seconds(1);
    paints.purchaseColor();
    EXPECT_EQ(store().getInt(keys::vehicleLevel(0, 0)), 1);
    // A bought paint is stored as its index plus one, so 70 becomes 71.
    EXPECT_EQ(store().getInt(keys::paint(0, 0)), 71);
    const auto* painted = vehicles().list->selectedModel()->findTagged("color")->get<platform::MeshRenderer>();
    EXPECT_EQ(painted->look().colour, tint(engine.tables.get<Paints>()[70], false)) << "what was paid for shows";
}

TEST_F(SelectionTest, AWorkshopForUpgradesClosesWhereThereAreNone) {
    // Both are owned, so a lock cannot be the reason why the workshop closes below.
    for (const int number : {0, 1}) own(vehicleEntries, {keys::mystery, number});
    // The last legendary entry, because the next step down from it crosses into the mystery
    // rarity, which has no upgrades.
    const int last = engine.tables.get<VehicleTable>().counts()[keys::legendary] - 1;
    own(vehicleEntries, {keys::legendary, last});
    choose(vehicleEntries, {keys::legendary, last});
    open();
    const auto moveDown = [&] {
        vehicles().list->moveDown();
        seconds(1);
    };
    vehicles().toggleUpgradePopup();
    moveDown();
    EXPECT_EQ(vehicles().list->selected, (CollectionPick{keys::mystery, 0}));
    EXPECT_FALSE(vehicles().isPopupToggled);
    // Opened on a mystery entry itself, the workshop offers only paint. Moving on to another one
    // of that kind loses nothing, so it stays open, unlike after the step from the legendary
    // entry.
    vehicles().toggleUpgradePopup();  // for its paint
    moveDown();
    EXPECT_EQ(vehicles().list->selected, (CollectionPick{keys::mystery, 1}));
    EXPECT_TRUE(vehicles().isPopupToggled);
}

TEST_F(SelectionTest, BothWorkshopsCountTheSameCards) {
    store().set(keys::cards(keys::common), 1);
    open();
    // Held for the whole test: the price belongs to the vehicles' panel and must follow a payment
    // made in the other half.
    const platform::SceneObject& price =
        *vehicles().get<upgradePanel>()->upgradeButton->allTagged("priceCard", true).front();
    const auto shows = [&](const char* card) {
        return price.get<platform::SpriteImage>()->sprite == engine.interface.sprites.find(card);
    };
    EXPECT_TRUE(shows("rarity.common"));
    characters().toggleUpgradePopup();
    // Spends the single common card on the character. The vehicles' panel is told nothing directly
    // and has to show the new count when it opens.
    characters().get<upgradePanel>()->upgrade();
    seconds(1);
    characters().toggleUpgradePopup();
    vehicles().toggleUpgradePopup();
    frames(2);
    EXPECT_TRUE(shows("icon.buyMore")) << "the driver has taken the last one";
}

TEST_F(SelectionTest, WhatIsNotOwnedCanNeitherBeChosenNorWorkedOn) {
    choose(vehicleEntries, {3, 1});
    // Cards of the right rarity are at hand, so a refusal below can only come from the missing
    // ownership.
    store().set(keys::cards(keys::legendary), 5);
    open();
    vehicles().toggleUpgradePopup();
    EXPECT_FALSE(vehicles().isPopupToggled);
    // The methods are called directly although the workshop did not open. They must refuse by
    // themselves instead of relying on hidden keys.
    vehicles().get<upgradePanel>()->upgrade();
    vehicles().get<paintPanel>()->setColor(8);
    vehicles().get<paintPanel>()->purchaseColor();
    vehicles().playBtn();
    EXPECT_FALSE(vehicles().isConfirmed);
    EXPECT_EQ(store().getInt(keys::cards(keys::legendary)), 5);

    // Leaving by the return key keeps the stored choice, even one that could not be confirmed
    // here.
    gui().returnButton->get<platform::Selectable>()->onUse();
    ASSERT_TRUE(until([&] { return scene().activeName() == "gameScene"; }));
    EXPECT_EQ(store().getInt(keys::selectedRarity), 3) << "whoever goes back changes nothing";
}

/// What the screen can be told by keys or by a gamepad.
struct Control {
    Key key;
    platform::PadButton button;
};
using platform::PadButton;
// Both sides of a pair must mean the same to the screen, because one script of taps is played
// twice, first with keys and then with buttons.
constexpr Control up{Key::upArrow, PadButton::up}, down{Key::downArrow, PadButton::down},
    left{Key::leftArrow, PadButton::left}, right{Key::rightArrow, PadButton::right}, use{Key::enter, PadButton::south},
    cancel{Key::q, PadButton::east};

TEST_F(SelectionTest, IsDrivenByKeysOrAGamepadAlone) {
    for (const bool byPad : {false, true}) {
        SCOPED_TRACE(byPad ? "gamepad" : "keys");
        // Press and release happen with no frame between them, so the screen has to notice the
        // press itself and not ask whether the key is down. The wait afterwards lets the column or
        // the panel settle before the next tap.
        const auto tap = [&](const Control& control) {  // too short for any frame to see it held
            byPad ? engine.input.pressButton(0, control.button) : hold(control.key);
            byPad ? engine.input.releaseButton(0, control.button) : release(control.key);
            seconds(0.7f);
        };
        // The first round leaves its purchases and choices in the store. They are written again
        // for each round, so that both start alike.
        choose(vehicleEntries, {0, keys::dice});
        choose(characterEntries, {0, 0});
        own(vehicleEntries, {0, 1});
        // Level 1 opens the second skin, which the robber puts on further down.
        store().set(keys::characterLevel(0, 0), 1);
        store().set(keys::cards(keys::common), 2);
        store().set(keys::robberSkin(0, 0), 0);
        // Paint index 0, stored as 1.
        store().set(keys::paint(0, 1), 1);
        open();
        tap(down);
        EXPECT_EQ(vehicles().list->selected, (CollectionPick{0, 0})) << "from the first press";
        tap(down);
        EXPECT_EQ(vehicles().list->selected, (CollectionPick{0, 1}));
        // The entry is owned, so the focus is on the key that chooses it.
        EXPECT_TRUE(engine.interface.selection.is(vehicles().btnPlay));

        const auto& selection = engine.interface.selection;
        const auto& paints = *vehicles().get<paintPanel>();
        for (const Control& control : {right, use}) tap(control);  // into the workshop
        EXPECT_TRUE(selection.is(vehicles().get<upgradePanel>()->upgradeButton));
        tap(down);
        // Paints are numbered row by row, so this is column 6 of row 3.
        EXPECT_EQ(paints.color(), 3 * paintPanel::columns + 6) << "in the middle of the paints";
        // The columns run on towards the left. From column 6 all taps but the last walk to the
        // final column, and the last one leaves the paints for the return key.
        for (int column = 6; column < paintPanel::columns; ++column) tap(left);
        EXPECT_TRUE(selection.is(gui().returnButton)) << "beside the last one";
        // A focused paint is tried on. When the focus leaves the paints, the colour goes back to
        // the bought one, here index 0.
        EXPECT_EQ(paints.color(), store().getInt(keys::paint(0, 1)) - 1) << "nothing is tried on any more";
        for (const Control& control : {right, down, up, use}) tap(control);
        // Row 4, column 6, plus one for the way a paint is stored.
        EXPECT_EQ(store().getInt(keys::paint(0, 1)), 4 * paintPanel::columns + 6 + 1);
        EXPECT_TRUE(selection.is(paints.sprayButton)) << "a second press would buy an upgrade";
        tap(use);
        // Two cards less one for the paint. The focus has stayed on the spray key, where the
        // second press finds nothing to buy.
        EXPECT_EQ(store().getInt(keys::cards(keys::common)), 1);
        tap(cancel);
        EXPECT_FALSE(vehicles().isPopupToggled);
        EXPECT_TRUE(selection.is(vehicles().popupToggle)) << "the way back in";
        // With the workshop already closed, this does not leave the screen: the taps that follow
        // still confirm the vehicle.
        tap(cancel);
        for (const Control& control : {left, use}) tap(control);
        EXPECT_TRUE(vehicles().isConfirmed);

        // The characters' half mirrors the vehicles', so its workshop lies to the left of the key
        // that chooses and its skins are walked towards the right.
        for (const Control& control : {left, use, down, right, down, right}) tap(control);
        EXPECT_EQ(store().getInt(keys::robberSkin(0, 0)), 1) << "the next skin";
        EXPECT_EQ(store().getInt(keys::policeSkin(0, 0)), 1);
        // Closes the wardrobe, goes back to the key that chooses and confirms. As the vehicle is
        // confirmed already, the run begins.
        for (const Control& control : {cancel, right, use}) tap(control);
        EXPECT_TRUE(characters().isConfirmed);
        ASSERT_TRUE(until([&] { return scene().activeName() == "gameScene"; }));
        EXPECT_EQ(store().getInt(keys::selectedNumber), 1);
    }
}

/// Most of the collection is locked at first. Whoever has only keys sees what they act on there, too, and gets away.
TEST_F(SelectionTest, ALockTakesTheFocusWhereNothingCanBeChosen) {
    own(vehicleEntries, {0, 2});
    open();
    const auto& selection = engine.interface.selection;
    const auto tap = [&](Key key) {
        press(key);
        seconds(0.7f);
    };
    for (selectionHalf* half : {&vehicles(), &characters()}) {
        SCOPED_TRACE(half->list->isRight ? "characters" : "vehicles");
        tap(Key::downArrow);
        // The step down from the first entry has reached number 1, which is not owned. The rest of
        // the round depends on that, so the test stops here if it fails.
        ASSERT_FALSE(half->isOwned());
        EXPECT_TRUE(half->notOwned.isShown() && selection.is(half->notOwned));
        // The lock shows the focus although it cannot be used. Without such a state a player with
        // keys alone would not see where they are.
        EXPECT_EQ(half->notOwned->get<platform::Selectable>()->state(), platform::Selectable::State::selectedDisabled);
        tap(Key::enter);
        EXPECT_FALSE(half->isConfirmed);
        tap(Key::leftArrow);
        EXPECT_TRUE(selection.is(gui().returnButton));
        tap(Key::rightArrow);
        EXPECT_TRUE(selection.is(half->notOwned));
        tap(Key::upArrow);
        EXPECT_TRUE(selection.is(half->btnPlay)) << "what can be chosen has it back";
        // Confirming the vehicle also hands the keys over to the characters, which is why the
        // second round can steer them without further steps.
        tap(Key::enter);
        EXPECT_TRUE(half->isConfirmed);
    }
}

TEST_F(SelectionTest, KeysRunFasterAndFasterUntilAnyOfThemIsLetGo) {
    open();
    // Gives the number of entries passed in the given time. The selection must stay within one
    // rarity meanwhile, as the numbers start anew in the next.
    const auto run = [&](float time) {
        const int before = vehicles().list->selected.number;
        seconds(time);
        return vehicles().list->selected.number - before;
    };
    hold(Key::downArrow);
    // The first step comes at once. The two seconds after it bring more than 15, so the pace has
    // to grow well beyond the four a second seen here.
    EXPECT_EQ(run(0.25f), 1);
    EXPECT_GT(run(2), 15);
    // Another key is tapped while the first stays down. Letting it go stops the run, and the
    // second that follows lets the column come to rest before measuring.
    hold(Key::leftArrow);
    release(Key::leftArrow);
    seconds(1);
    EXPECT_EQ(run(1), 0) << "all rest, though one is still held";
}

TEST_F(SelectionTest, TrialsOwnAllOrNothing) {
    const auto owned = [&](const EntryKeys& entries, const EntryCounts& counts) {
        return countOwned(store(), entries, counts);
    };
    const EntryCounts cars = engine.tables.get<VehicleTable>().counts();
    open();
    store().set(keys::cards(keys::common), 5);
    // These are reached by their names, through call(), which reports whether it knows the name.
    for (const char* operation : {"unlockAll", "unlockAllPersons", "giveUpgradesRandom"}) {
        EXPECT_TRUE(gui().call(operation));
        seconds(0.5f);
    }
    // The random gift replaces the 5 common cards with none and gives at least 5 of each of the
    // other three.
    EXPECT_EQ(store().getInt(keys::cards(keys::common)), 0);
    for (const int rarity : {keys::rare, keys::epic, keys::legendary})
        EXPECT_GE(store().getInt(keys::cards(rarity)), 5);
    EXPECT_TRUE(gui().call("giveUpgrades"));
    seconds(0.5f);
    EXPECT_EQ(owned(vehicleEntries, cars), std::accumulate(cars.begin(), cars.end(), 0));
    vehicles().list->moveDown();
    seconds(1);
    EXPECT_TRUE(vehicles().btnPlay.isShown());
    EXPECT_EQ(store().getInt(keys::cards(keys::common)), 800);
    // The plain gift sets the counts instead of adding to them: there were at least 5 legendary
    // cards before, and now there are 3.
    EXPECT_EQ(store().getInt(keys::cards(keys::legendary)), 3);
    gui().deleteAll();
    seconds(0.5f);
    EXPECT_EQ(owned(vehicleEntries, cars), 0);
    // Only the vehicles are taken away; the characters unlocked above remain, more than the single
    // one that open() gives.
    EXPECT_GT(owned(characterEntries, characters().list->counts()), 1);
}

TEST_F(SelectionTest, AChoiceIsKeptOnlyWithTheOther) {
    choose(vehicleEntries, {0, 0});
    own(vehicleEntries, {0, 1});
    open();
    vehicles().list->moveDown();
    seconds(1);
    // Confirms the vehicle alone. The choice is held back until the character is confirmed too, so
    // leaving now must keep number 0 in the store.
    vehicles().playBtn();
    EXPECT_FALSE(vehicles().btnPlay.isShown());
    characters().toggleUpgradePopup();  // one leaves from there too
    press(Key::escape);
    // Remembers the lowest volume seen on the way out, because the fade is over by the time the
    // next scene is there.
    float volume = 1;
    ASSERT_TRUE(until([&] {
        volume = std::min(volume, engine.audio.volume.value());
        return scene().activeName() == "gameScene";
    }));
    EXPECT_LT(volume, 0.2f) << "the music of the menu fades";
    EXPECT_EQ(store().getInt(keys::selectedNumber), 0);
}

TEST_F(SelectionTest, NoRunBeginsWhileAKeyIsHeldUnlessItVanishes) {
    loadMainScreen();
    auto& run = find<gameManager>("gameManager");
    platform::SceneObject& key = widget("settingsBtn");
    key.add<btnSelect>();
    auto& finger = *key.get<platform::Selectable>();
    // Four cases: a press that is accepted or refused, ended by letting go or by the key
    // vanishing. A vanished key sends no release, so the block on starting has to be lifted by its
    // disappearance.
    for (const bool vanishes : {false, true})
        for (const platform::Signal* press : {&finger.press, &finger.refused}) {
            // Needed from the second vanishing case on, since the one before has switched the key
            // off.
            key.setActive(true);
            press->send(finger);
            EXPECT_FALSE(run.canStart);
            vanishes ? key.setActive(false) : finger.release.send(finger);
            EXPECT_TRUE(run.canStart);
        }
}

TEST_F(SelectionTest, EachEntryIsDescribedAndOnlyWhatIsOwnedCanBeChosen) {
    own(vehicleEntries, {keys::rare, 2});
    own(characterEntries, {keys::mystery, 0});
    store().set(keys::cards(keys::rare), 7);
    // These tables hide the fixture's methods of the same names, which is why the halves are
    // reached through this-> below.
    const auto& vehicles = engine.tables.get<VehicleTable>();
    const auto& characters = engine.tables.get<CharacterTable>();
    const EntryCounts counts = vehicles.counts();
    const int all = std::accumulate(counts.begin(), counts.end(), 0);
    // One row is one visit. The dice count as owned without being stored as such. An entry that is
    // not owned still shows its name and stats, except in the mystery rarity, where both stay a
    // secret.
    const struct {
        CollectionPick car, walker;
        std::string carName, walkerName;
        const char *carRarity, *cards;
        bool ownsCar, ownsWalker, knowsCar;
    } cases[] = {{{0, keys::dice}, {0, 0}, "random", characters[0][0].name, "common", "0", true, true, false},
                 {{1, 2}, {1, 2}, vehicles[1][2].name, characters[1][2].name, "rare", "7", true, false, true},
                 {{3, 1}, {4, 0}, vehicles[3][1].name, characters[4][0].name, "legendary", "0", false, true, true},
                 {{4, 0}, {4, 1}, "unknown", "unknown", "mystery", "0", false, false, false}};
    for (const auto& one : cases) {
        SCOPED_TRACE(one.carName + ", " + one.walkerName);
        choose(vehicleEntries, one.car);
        choose(characterEntries, one.walker);
        open();
        EXPECT_EQ(text(this->vehicles(), "characterName"), one.carName);
        EXPECT_EQ(text(this->characters(), "characterName"), one.walkerName);
        EXPECT_EQ(text(this->vehicles(), "rarityText"), one.carRarity);
        EXPECT_EQ(text(this->vehicles(), "upgradeNotyObj"), one.cards);
        EXPECT_EQ(shows(this->vehicles(), "stats"), one.knowsCar) << "a secret";
        // Two vehicles are owned in each round: the first, from open(), and number 2 of the rare
        // ones.
        EXPECT_EQ(text(this->vehicles(), "unlockedAmountText"), "2*" + std::to_string(all));
        // The lower bound keeps a weak entry's bar visible, and the upper one keeps it inside its
        // frame.
        for (const EntryCard::Stat& stat : this->characters().list->describe({1, 2}).stats)
            EXPECT_TRUE(stat.value > 0.05f && stat.value <= 1);
        const std::pair<selectionHalf&, bool> halves[] = {{this->vehicles(), one.ownsCar},
                                                          {this->characters(), one.ownsWalker}};
        for (const auto& [half, isOwned] : halves) {
            EXPECT_EQ(shows(half, "btnPlay"), isOwned);
            EXPECT_EQ(shows(half, "notOwned"), !isOwned);
            // The dice can be chosen but have no workshop, as they stand for no particular entry.
            EXPECT_EQ(shows(half, "popupToggle"), isOwned && !half.list->isDice());
            // The silhouette is a component on the model that is there exactly while the entry is
            // locked.
            EXPECT_EQ(half.list->selectedModel()->get<silhouette>() != nullptr, !isOwned);
            EXPECT_FALSE(shows(half, "chosen"));
        }
    }
    choose(characterEntries, {0, 0});
    open();
    this->characters().list->moveUp();
    seconds(1);
    EXPECT_EQ(text(this->characters(), "characterName"), "random");
    EXPECT_EQ(text(this->characters(), "characterNameDescription"), characters[0][0].description) << "the last one's";
}

TEST_F(SelectionTest, AWorkshopTakesTheWholeScreenAndGivesItBack) {
    choose(vehicleEntries, {0, 0});
    choose(characterEntries, {0, 0});
    open();
    const auto& divider = *gui().object().findNamed("divider");
    for (selectionHalf* half : {&vehicles(), &characters()}) {
        selectionHalf& other = *half->other;
        // Opened and then closed again, so the second half starts from the divided screen.
        for (const bool isOpen : {true, false}) {
            half->toggleUpgradePopup();
            seconds(1);
            EXPECT_EQ(divider.isActive(), !isOpen);
            EXPECT_EQ(shows(*half, "panels"), isOpen);
            EXPECT_EQ(shows(*half, "popupToggle"), !isOpen);
            EXPECT_TRUE(shows(*half, "card"));
            for (const char* part : {"card", "unlockedAmount", "characterNameDescription"})
                EXPECT_EQ(shows(other, part), !isOpen) << part;
            // The width of the camera's view as a share of the screen: all of it while the
            // workshop is open, otherwise one half.
            EXPECT_NEAR(half->list->camera->viewport.z, isOpen ? 1 : 0.5f, 0.01f);
            EXPECT_EQ(other.list->camera->isOn(), !isOpen) << "nobody sees it";
            EXPECT_TRUE(half->list->camera->isOn());
            if (!isOpen) continue;
            const float before = focus(other);
            // The flick is made at the outer edge on the other column's side. With the workshop
            // above it, that column must not move, or it would have another selection when it
            // comes back.
            flick(half == &vehicles() ? 0.98f : 0.02f, 0.4f, 0.8f);
            EXPECT_NEAR(focus(other), before, 0.01f) << "it lies below";
        }
    }
}

TEST_F(SelectionTest, AWorkshopLeavesWhatIsWorkedOnInSight) {
    choose(vehicleEntries, {0, 0});
    choose(characterEntries, {0, 0});
    open();
    for (selectionHalf* half : {&vehicles(), &characters()}) {
        half->toggleUpgradePopup();
        for (auto [width, height] : {std::pair{1280, 720}, {1024, 768}, {768, 1024}, {720, 1280}}) {
            engine.device.setScreenSize(width, height);
            seconds(1);
            const vec3 model = half->list->selectedModel()->parent()->position();
            // Tests a point half a unit above the middle of the model and one half a unit below
            // it. Neither may lie under a part of the interface in any of the four screen shapes.
            for (const float up : {-0.5f, 0.5f})
                EXPECT_FALSE(engine.interface.isOver(vec2(half->list->camera->toScreen(model + vec3(0, up, 0)))))
                    << width << " x " << height;
        }
        half->toggleUpgradePopup();
    }
}

TEST_F(SelectionTest, TheColumnStaysUnderTheFingerAndComesToRestAtAnEntry) {
    own(vehicleEntries, {0, 3});
    choose(vehicleEntries, {0, 3});
    open();
    seconds(2);
    // Gives the keys the focus first, so that the touch below has something to take away.
    press(Key::rightArrow);
    EXPECT_TRUE(engine.interface.selection.get());
    const vec2 screen(engine.device.screenWidth(), engine.device.screenHeight());
    const float before = focus(vehicles());
    engine.input.touch(0, platform::TouchPhase::began, screen * vec2(0.3f, 0.4f));
    frames(1);
    // Forty moves of 0.008 cover 0.32 of the screen. At a fifth of the screen for each entry that
    // makes 1.6 entries, which the column has to follow without lagging behind.
    for (int step = 1; step <= 40; ++step) {
        engine.input.touch(0, platform::TouchPhase::moved,
                           screen * vec2(0.3f, 0.4f + 0.008f * static_cast<float>(step)));
        frames(1);
    }
    EXPECT_NEAR(focus(vehicles()) - before, 1.6f, 0.1f) << "a fifth of the screen for each";
    EXPECT_FALSE(engine.interface.selection.get()) << "keys are not in use any more";
    const auto size = [&] { return vehicles().list->selectedModel()->parent()->localScale().x; };
    // The finger holds still before it lifts, so the column is released without a throw and has
    // only to find the nearest resting place.
    seconds(0.5f);
    const float large = size();
    engine.input.touch(0, platform::TouchPhase::ended, screen * vec2(0.3f, 0.72f));
    seconds(4);
    const float rest = focus(vehicles());
    // The way from start to rest must be a whole number of entries, whichever neighbour it has
    // settled on.
    EXPECT_NEAR(rest - before, std::round(rest - before), 0.02f);
    EXPECT_NEAR(size(), large, 0.5f * large);
    // Kept from before the step, so that it still points to the same model when another one is
    // selected.
    const SceneObject* middle = vehicles().list->selectedModel();
    const float own = size();
    vehicles().list->moveDown();
    // Set up after the step was asked for but before time passes, so the tick of the passing entry
    // is still to come.
    Ears& ears = Ears::in(scene());
    seconds(2);
    EXPECT_TRUE(ears.heard("tikSound"));
    EXPECT_LT(middle->parent()->localScale().x, 0.6f * own) << "what is not selected steps back";

    // The wheel acts on the column below the pointer, so the mouse is placed over the vehicles
    // first.
    engine.input.mouseMoved(screen * vec2(0.3f, 0.5f));
    for (const int way : {1, -1}) {
        const int number = vehicles().list->selected.number;
        engine.input.mouseWheel(static_cast<float>(way));
        frames(1);
        // Back to zero after one frame, so that the turn counts as a single step and not once a
        // frame.
        engine.input.mouseWheel(0);
        seconds(1);
        EXPECT_EQ(vehicles().list->selected.number, number - way);
    }
}

TEST_F(SelectionTest, WhatIsChosenStandsAloneOnAPlateAndFacesThePlayer) {
    own(vehicleEntries, {keys::rare, 2});
    choose(vehicleEntries, {keys::rare, 2});
    choose(characterEntries, {0, 0});
    open();
    // Counts the places that are switched on. The list has other children too, such as marks and
    // the camera's helpers may be, so the name is compared.
    const auto entries = [&] {
        int count = 0;
        for (const SceneObject* part : vehicles().list->object().children())
            count += part->name == "place" && part->isActive();
        return count;
    };
    EXPECT_GT(entries(), 3);
    const SceneObject& place = *vehicles().list->selectedModel()->parent();
    const size_t parts = place.children().size();
    const float size = place.localScale().x;
    vehicles().playBtn();
    seconds(3);
    EXPECT_EQ(entries(), 1);
    // The number of parts was taken before confirming, so the one that is added must have come
    // with the choice.
    EXPECT_EQ(place.children().size(), parts + 1) << "the plate";
    EXPECT_GT(place.localScale().x, 1.05f * size);
    // Compares the turn about the upright axis with 225 degrees and allows two either way.
    EXPECT_NEAR(platform::angleBetween(place.angles().y, 225), 0, 2);
    EXPECT_TRUE(shows(vehicles(), "chosen"));
    EXPECT_FALSE(shows(vehicles(), "card") || shows(vehicles(), "btnPlay"));
    EXPECT_EQ(text(vehicles(), "chosenName"), engine.tables.get<VehicleTable>()[1][2].name);
    EXPECT_EQ(text(vehicles(), "chosenRarity"), "rare");
    // After confirming, the column must ignore further steps, or another entry than the confirmed
    // one would end up on the plate.
    vehicles().list->moveDown();
    seconds(1);
    EXPECT_EQ(vehicles().list->selected, (CollectionPick{keys::rare, 2})) << "the choice is made";
    EXPECT_FALSE(shows(characters(), "chosen"));
}

TEST_F(SelectionTest, AnUpgradeIsSeenAndHeardStepByStep) {
    choose(vehicleEntries, {0, 0});
    store().set(keys::cards(keys::common), 2);
    load("winVehicle");  // the sounds come along from there
    open();
    vehicles().toggleUpgradePopup();
    seconds(1);
    const auto& bar = *vehicles().object().findNamed("progressSlider")->get<platform::Slider>();
    const auto own = [&] { return text(vehicles(), "currentStageObj") + " " + text(vehicles(), "nextStageObj"); };
    EXPECT_EQ(own(), "street tuned");
    Ears& ears = Ears::in(scene());
    // Level 1 costs two cards. The first round fills half the bar, the second fills it up, and
    // only then do the sound of the new level and the sparks follow.
    for (const bool isFull : {false, true}) {
        const size_t before = scene().all<platform::ParticleSystem>().size();
        vehicles().get<upgradePanel>()->upgrade();
        EXPECT_EQ(text(vehicles(), "commonUpgradeValue"), isFull ? "0" : "1") << "it is paid at once";
        // The key is gone while the bar fills, so a second payment cannot be made in that time.
        EXPECT_FALSE(shows(vehicles(), "upgradeButton"));
        const float first = bar.value();
        ears.forget();
        seconds(0.2f);
        // One card is half of this bar. After 0.2 seconds it must have moved visibly but not yet
        // have covered that half, which shows that it glides instead of jumping.
        EXPECT_TRUE(bar.value() > first + 0.1f && bar.value() < first + 0.5f) << "it fills";
        EXPECT_TRUE(ears.heard("upgradeVeh"));
        ears.forget();
        // 0.7 seconds after paying the bar has finished, and the key is back for the next card.
        seconds(0.5f);
        EXPECT_EQ(ears.heard("uitbouw"), isFull);
        EXPECT_EQ(scene().all<platform::ParticleSystem>().size() > before, isFull) << "sparks";
        EXPECT_TRUE(shows(vehicles(), "upgradeButton"));
    }
    EXPECT_EQ(own(), "tuned racing");
    EXPECT_EQ(text(vehicles(), "progressSlider"), "0* 4");
    store().set(keys::vehicleLevel(0, 0), 3);
    // The level was written straight into the store, so the panel has to be asked to read it
    // again.
    vehicles().get<upgradePanel>()->refresh();
    EXPECT_EQ(text(vehicles(), "currentStageObj"), "champion");
    EXPECT_TRUE(shows(vehicles(), "maxedOutText"));
    for (const char* way : {"nextStageObj", "stageArrow", "progressSlider", "upgradeButton"})
        EXPECT_FALSE(shows(vehicles(), way)) << way;
}

TEST_F(SelectionTest, AWardrobeShowsEachSkinInItsSlotAndOpensThemByLevel) {
    choose(characterEntries, {0, 0});
    // At level 1 the skins 0 and 1 are open and the later ones locked.
    store().set(keys::characterLevel(0, 0), 1);
    store().set(keys::policeSkin(0, 0), 1);
    open();
    auto& skins = *characters().get<skinPanel>();
    characters().toggleUpgradePopup();
    frames(3);
    const SceneObject* figures = skins.charRenderer->object().findNamed("figures");
    ASSERT_TRUE(figures);
    // One figure for each skin of both rows, robbers and police.
    ASSERT_EQ(figures->children().size(), 2u * skinPanel::skins);
    const vec2 picture(4, 2);  // slots
    for (size_t i = 0; i < figures->children().size(); ++i) {
        // Turns the position into slots, with the origin in the middle of the picture. A figure at
        // (-1.5, 0.5) gives column floor(-1.5 + 2) = 0 and row floor(0.5 + 1) = 1, the upper row.
        // Figure 5 belongs in column 1 of row 0.
        const vec3 seen =
            skins.charRenderer->object().toLocal(figures->children()[i]->position()) / skinPanel::distance;
        const int column = static_cast<int>(std::floor(seen.x + picture.x / 2)),
                  row = static_cast<int>(std::floor(seen.y + picture.y / 2));
        EXPECT_EQ(column, static_cast<int>(i) % 4);
        EXPECT_EQ(row, i < 4 ? 1 : 0);
    }
    // The figures are needed only until they have been filmed. The test reports the picture as
    // taken itself and then gives them some frames to go.
    skins.charRenderer->pictureTaken();
    frames(4);
    EXPECT_FALSE(skins.charRenderer->object().findNamed("figures")) << "they are gone with the picture";

    // Adds up the figures of every group with that name, since a search by name would give one
    // group and miss leftovers of another.
    const auto filmed = [&] {
        size_t count = 0;
        for (const SceneObject* part : skins.charRenderer->object().children())
            if (part->name == "figures") count += part->children().size();
        return count;
    };
    for (const bool isBack : {false, true}) {  // a slow machine films nobody before the next one is chosen
        isBack ? characters().list->moveUp() : characters().list->moveDown();
        engine.frame(0.3f);
    }
    frames(2);
    // Two quick changes of character must leave one set of figures and not two on top of each
    // other.
    EXPECT_EQ(filmed(), 2u * skinPanel::skins) << "he stands among those of the last one";
    skins.charRenderer->pictureTaken();
    frames(4);
    EXPECT_EQ(filmed(), 0u);

    // The selector hangs below the chosen skin. Which of the two names to look for is told by the
    // address of the row, so the panel's own field has to be passed and not a copy.
    const auto isChosen = [&](const LayoutField& row, int skin) {
        return row->child(skin)->findNamed(&row == &skins.BSkins ? "BSelector" : "LESelector") != nullptr;
    };
    for (const LayoutField* row : {&skins.BSkins, &skins.LESkins})
        for (int skin = 0; skin < skinPanel::skins; ++skin)
            EXPECT_EQ((*row)->child(skin)->findNamed("lock")->isActive(), skin > 1) << skin;
    EXPECT_TRUE(isChosen(skins.BSkins, 0) && isChosen(skins.LESkins, 1));
    for (const LayoutField* row : {&skins.LESkins, &skins.BSkins}) {
        // Picks the open skin that is not worn: the robbers start at 0 and change to 1, the police
        // start at 1 and change to 0.
        const int other = row == &skins.BSkins ? 1 : 0;
        (*row)->child(other)->get<platform::Selectable>()->onUse();
        EXPECT_TRUE(isChosen(*row, other));
        (*row)->child(3)->get<platform::Selectable>()->onUse();
        // Skin 3 needs a higher level, so using its button must leave the selector where it was.
        EXPECT_TRUE(isChosen(*row, other)) << "still locked";
    }
    EXPECT_EQ(store().getInt(keys::robberSkin(0, 0)), 1);
    EXPECT_EQ(store().getInt(keys::policeSkin(0, 0)), 0);
}
