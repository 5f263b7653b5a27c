/*
 * Plays the "winVehicle" scene through its buttons, keys, pad and touches, and follows a turn from
 * the push of the button over wheels and boxes to the last label. A turn books coins and prizes at
 * once and shows them later, so the store can be checked right after use(), whereas the screen has
 * to be waited for with until(). Money goes into the store before the scene is loaded, because the
 * buttons on offer depend on it. Where a test needs a certain prize, it sets the force fields of
 * the machine's draw before the turn.
 */
#include <glm/geometric.hpp>
#include <map>

#include "collection/prizes/prizeBox.h"
#include "collection/prizes/slotManager.h"
#include "collection/prizes/slotWheel.h"
#include "core/ownedEntries.h"
#include "core/purse.h"
#include "gameFixture.h"
#include "heard.h"
#include "people/characterTable.h"
#include "platform/audio/audioSource.h"
#include "platform/render/camera.h"
#include "platform/widgets/graphic.h"
#include "platform/widgets/selectable.h"
#include "platform/widgets/text.h"
#include "ui/adsManager.h"
#include "ui/presentBox.h"
#include "ui/prizeModel.h"
#include "vehicles/vehicleTable.h"

namespace {

using platform::Key;

class PrizeMachine : public GameTest {
protected:
    // May be called again within a test: it loads the scene anew, which is how a change of money
    // or videos reaches the buttons.
    void open(int money) {
        store().set("money", money);
        load("winVehicle");
    }
    platform::SceneObject& part(const char* name) { return *scene().findTagged("slotManager")->findNamed(name); }
    bool shows(const char* name) { return part(name).isActive(); }
    // Calls the button's action directly, without a pointer or the selection, so it also reaches
    // one that is hidden.
    void use(const char* name) { part(name).get<platform::Selectable>()->onUse(); }
    // Counts vehicles and characters together. Cards aren't among them, so a turn of three prizes
    // adds at most two.
    int owned() {
        return countOwned(store(), game::vehicleEntries, engine.tables.get<game::VehicleTable>().counts()) +
               countOwned(store(), game::characterEntries, engine.tables.get<game::CharacterTable>().counts());
    }
};

/// A video that ends at once.
class shortVideo : public game::videoProvider {
public:
    bool isWatched = true;
    void load(bool) override {}
    bool isLoaded() const override { return true; }
    // Answers before it returns, so the result of a video can be checked on the line after the
    // button is used.
    void show(const game::VideoPay&, std::function<void(bool)> closed) override { closed(isWatched); }
};

TEST_F(PrizeMachine, GivesThePrizesBeforeItShowsThem) {
    // Enough for two turns at 25, with 10 left over.
    open(60);
    ASSERT_TRUE(shows("spinButton"));
    // A novelty from before this visit, which the label must leave out.
    store().set(game::keys::vehicleNew(game::keys::mystery, 2), 1);
    EXPECT_FALSE(shows("newAmountText")) << "it counts what turns bring";
    use("spinButton");
    use("spinButton2");  // the lever too: one turn at a time
    EXPECT_EQ(owned(), 2) << "whoever is thrown out now has them";
    // One price is gone, not two, so the lever did nothing.
    EXPECT_EQ(game::coins(engine), 35);
    EXPECT_FALSE(shows("spinButton") || shows("playBtn") || shows("garageBtn"));
    ASSERT_TRUE(until([&] { return shows("playBtn"); }, 16));
    EXPECT_TRUE(shows("nameText1") && shows("nameText2") && shows("nameText3") && shows("newAmountText"));
    EXPECT_EQ(owned(), 2);

    // The first key after a while without keys marks a button and uses nothing, which the
    // unchanged coins prove.
    press(Key::rightArrow);  // only shows where the keys are
    EXPECT_TRUE(engine.interface.selection.is(&part("spinButton")));
    EXPECT_EQ(game::coins(engine), 35);
    press(Key::upArrow);
    EXPECT_FALSE(engine.interface.selection.is(&part("spinButton2"))) << "nobody would see it";
    // Down returns to the spin button and enter starts the second turn: 35 - 25 = 10.
    for (const Key key : {Key::downArrow, Key::enter}) press(key);  // back again
    EXPECT_EQ(game::coins(engine), 10);
    press(Key::escape);  // away in the middle of a turn
    EXPECT_TRUE(until([&] { return scene().activeName() == "gameScene"; }, 2));
    // The turn that was broken off has been counted as well.
    EXPECT_GE(store().getInt("spinTimes"), 2);
}

TEST_F(PrizeMachine, WheelPurrsUntilItsClicksCanBeCounted) {
    open(25);
    const platform::Ref<platform::AudioSource> click =
        scene().find<game::slotManager>("slotManager")->categorySpinner->get<platform::AudioSource>();
    ASSERT_TRUE(click);
    use("spinButton");
    // The volume has to be read early, while the wheel is fast and its clicks run into one sound.
    // Later they come one by one and louder.
    frames(2);
    EXPECT_TRUE(click->isPlaying());
    const float whirling = click->volume;
    EXPECT_TRUE(until([&] { return !click->isPlaying(); }, 10)) << "a pause between two clicks";
    EXPECT_GT(click->volume, 1.5f * whirling);
}

/// One thing of each kind, then another pair of them: each wheel stops where it did for the same.
TEST_F(PrizeMachine, ShowsWhatIsWonOnItsWheelsAndInItsBoxes) {
    open(200);
    auto& machine = *scene().find<game::slotManager>("slotManager");
    machine.draw.forceItem = true;
    // The last pair joins a rarity and a kind that were both seen before, but in different turns.
    // Each wheel must then find its old stop independently of the other.
    const std::pair<int, int> turns[] = {{1, 1}, {2, 2}, {3, 3}, {4, 4}, {2, 3}};  // rarity and what, from 1
    // For each wheel, the direction it faced for each number shown so far.
    std::map<int, platform::vec3> stops[2];
    for (const auto& [rarity, what] : turns) {
        SCOPED_TRACE(testing::Message() << rarity << ", " << what);
        machine.draw.forceRarity = rarity;
        machine.draw.forceResult = what;
        use("spinButton");
        // The fourth kind is the full set of three; the others bring one thing.
        const size_t prizes = what == 4 ? 3 : 1;
        // The radius of 0 means that the middle of each thing has to be in the picture, and the
        // right number of things at the same moment.
        const auto areSeen = [&](const std::vector<platform::SceneObject*>& things) {
            return things.size() == prizes && std::ranges::all_of(things, [&](const platform::SceneObject* thing) {
                       return machine.presentCamera->frustum().touches(thing->position(), 0);
                   });
        };
        // Finds the boxes still closed that have the look of this rarity. The children count from
        // 0, the forced rarity from 1.
        const auto boxes = [&] {
            std::vector<platform::SceneObject*> closed;
            for (const auto& slot : machine.slots)
                if (slot.present->boxes->isActive() && slot.present->boxes->child(rarity - 1)->isActive())
                    closed.push_back(slot.present->boxes.get());
            return closed;
        };
        EXPECT_TRUE(until([&] { return machine.presentCamera->isOn() && areSeen(boxes()); }, 16));
        ASSERT_TRUE(until([&] { return shows("playBtn"); }, 16));
        std::vector<platform::SceneObject*> won;
        for (auto* prize : scene().all<game::turningPrize>()) won.push_back(&prize->object());
        EXPECT_TRUE(areSeen(won));
        EXPECT_TRUE(boxes().empty());
        seconds(2);
        const std::pair<int, platform::SceneObject&> wheels[] = {{rarity, machine.raritySpinner->object()},
                                                                 {what, machine.categorySpinner->object()}};
        for (size_t wheel : {0, 1}) {
            const platform::vec3 side = wheels[wheel].second.forward();
            // Works both ways: the same number must stop at the same side, and another number
            // elsewhere. Between directions of length 1, a distance of 0.2 is about 11 degrees.
            for (const auto& [shown, stop] : stops[wheel])
                EXPECT_EQ(glm::distance(side, stop) < 0.2f, shown == wheels[wheel].first) << "wheel " << wheel;
            // Kept after the comparison, or a stop would be compared with itself.
            stops[wheel][wheels[wheel].first] = side;
        }
    }
}

/// A rare vehicle and a rare character that the player has already, and a card.
TEST_F(PrizeMachine, ATurnIsSeenHeardAndCleanedUpForTheNext) {
    // Index 1 is what forceRarity below calls 2, since the forced rarity counts from 1. The number
    // 3 is the same in both, as it counts from 0.
    store().set(game::keys::vehicleOwned(1, 3), 1);
    open(100);
    auto& machine = *scene().find<game::slotManager>("slotManager");
    machine.draw.forceItem = true;
    machine.draw.forceRarity = 2;
    machine.draw.forceResult = 4;
    machine.draw.forceNumber = 3;
    // The knob and the machine are measured at rest, as everything below is compared with these
    // places.
    seconds(1);
    const auto knob = [&] { return machine.buttonObj->localPosition().y; };
    const float up = knob();
    const platform::vec3 place = machine.machine->position();
    const auto& blur = machine.mainCamera->effects.blur;
    const auto& paper = *part("colorPlane").get<platform::Graphic>();
    const auto text = [&](const char* name) { return part(name).getInChildren<platform::Text>(true)->text; };
    // True when nothing of a former turn is left: no blur, no labels, no prizes on show.
    const auto areAtRest = [&] {
        return !blur.on && !shows("nameText1") && !shows("nameText3") && !shows("newText2") && !shows("newText3") &&
               scene().all<game::turningPrize>().empty();
    };
    EXPECT_TRUE(areAtRest());
    Ears& ears = Ears::in(scene());
    // The first turn makes the character owned, so in the second both he and the vehicle are
    // duplicates.
    for (int turn = 0; turn < 2; ++turn) {
        use("spinButton");
        // Checked without a frame in between: the knob goes down with the push itself.
        EXPECT_LT(knob(), up - 0.2f);
        EXPECT_TRUE(areAtRest()) << "what was won before is gone";
        // Forgetting first makes sure that the sounds below belong to this part of the turn and
        // not to an earlier one.
        ears.forget();
        seconds(0.8f);
        EXPECT_EQ(knob(), up);
        for (const char* sound : {"btnPress", "btnRelease"}) EXPECT_TRUE(ears.heard(sound)) << sound;
        EXPECT_LT(glm::distance(machine.machine->position(), place), 1) << "it is back";

        const auto& box = *machine.slots[0].flight;
        // The flight is caught at its start, small and near the machine. A second later the same
        // box must have grown and reached its first stop.
        ASSERT_TRUE(until([&] { return machine.slots[0].present->boxes->isActive(); }, 16));
        EXPECT_LT(glm::distance(box.object().position(), box.begin), 0.4f) << "it comes out of the machine";
        EXPECT_LT(box.object().localScale().x, 0.3f);
        seconds(1);
        EXPECT_LT(glm::distance(box.object().position(), machine.slots[0].moveLocFirst), 0.2f);
        EXPECT_GT(box.object().localScale().x, 0.6f);
        // The blur marks the moment when the boxes are about to open, and the four sounds have to
        // fall into the 2.4 s after it.
        ASSERT_TRUE(until([&] { return blur.on; }, 3));
        ears.forget();
        seconds(2.4f);
        for (const char* sound : {"wooshSound", "balloon", "openSound", "balloonPop"})
            EXPECT_TRUE(ears.heard(sound)) << sound;
        EXPECT_FALSE(shows("playBtn")) << "a duplicate still turns into a card";
        EXPECT_GT(blur.intensity, 2);
        EXPECT_GT(glm::distance(machine.machine->position(), place), 8) << "it makes room";
        EXPECT_LT(glm::distance(paper.colour, machine.ColorSet[1]), 0.05f);
        // A duplicate first appears under its own name and changes to "upgrade" later, so this has
        // to be read before the play button returns.
        EXPECT_EQ(text("nameText2"), engine.tables.get<game::VehicleTable>()[1][3].name);
        ASSERT_TRUE(until([&] { return shows("playBtn"); }, 16));
        EXPECT_EQ(text("nameText2"), "upgrade");
        EXPECT_EQ(text("nameText1"), "upgrade");
        // New in the first turn and a duplicate in the second.
        EXPECT_EQ(text("nameText3"), turn ? "upgrade" : engine.tables.get<game::CharacterTable>()[1][3].name);
        // Still 1 after the second turn, which brought nothing new.
        EXPECT_EQ(text("newAmountText"), "1") << "the character";
        EXPECT_EQ(scene().all<game::turningPrize>().size(), 3u);
    }
    // A key brings up the mark, so that the tap below has something to remove.
    press(Key::rightArrow);
    const auto& ways = part("garageBtn").get<platform::Selectable>()->navigation;
    EXPECT_EQ(ways.right, part("spinButton").get<platform::Selectable>());
    tap(0.5f, 0.99f);
    EXPECT_FALSE(engine.interface.selection.get()) << "a finger needs no mark";
    use("garageBtn");
    EXPECT_TRUE(until([&] { return scene().activeName() == "characterSelectScene"; }, 1));
}

TEST_F(PrizeMachine, OffersTheNextTurnWithTheLastPrize) {
    open(200);
    game::PrizeDraw& draw = scene().find<game::slotManager>("slotManager")->draw;
    draw.forceItem = true;
    // The first two turns force the same prize, so it is new once and then a duplicate, whose
    // change into a card delays the button by about a second. The last one asks for a rarity of 5,
    // beyond the four there are, and wins nothing.
    const struct {
        int rarity, result, number;
        const char* last;  // label that comes with the last prize; none when nothing was won
        float lasts;       // s that a duplicate still turns into a card
    } turns[] = {{4, 2, 0, "nameText2", 0}, {4, 2, 0, "nameText2", 1.1f}, {4, 4, 1, "nameText3", 0}, {5, 4, 1, {}, 0}};
    // Announced before the turns, for the one whose rarity doesn't exist.
    expectWarning("wrong with");
    for (const auto& turn : turns) {
        SCOPED_TRACE(testing::Message() << turn.rarity << ", " << turn.result << ", " << turn.number);
        draw.forceRarity = turn.rarity;
        draw.forceResult = turn.result;
        draw.forceNumber = turn.number;
        use("spinButton");
        // Without a last label there is nothing to wait for but the button itself.
        EXPECT_TRUE(until([&] { return shows(turn.last ? turn.last : "spinButton"); }, 16));
        if (turn.result == 2) {
            EXPECT_EQ(part("newText2").child(0)->isActive(), turn.lasts == 0) << "new, or a duplicate";
        }
        seconds(turn.lasts);
        // A few frames of grace, as the button may follow the label a little later.
        frames(3);
        EXPECT_TRUE(shows("spinButton"));
    }
    // Four turns at 25, so the one that won nothing was paid for too.
    EXPECT_EQ(game::coins(engine), 100);
}

TEST_F(PrizeMachine, IsLeftByGamepadToo) {
    open(60);
    engine.input.connectPad(0);
    // East does for the pad what escape does for the keys.
    engine.input.pressButton(0, platform::PadButton::east);
    EXPECT_TRUE(until([&] { return scene().activeName() == "gameScene"; }, 2));
}

TEST_F(PrizeMachine, TakesAVideoForWhatIsMissing) {
    open(24);
    // Used across several loads below, so it relies on the adsManager staying alive when the scene
    // is replaced.
    auto& videos = *scene().find<game::adsManager>("adsManager");
    videos.provider = nullptr;
    // The offer is made while the scene loads, so it has to be opened again after each change of
    // provider.
    open(24);
    EXPECT_FALSE(shows("spinButton") || shows("spinAdButton")) << "nobody has videos";
    auto& provider = videos.object().add<shortVideo>();
    videos.provider = provider;
    open(24);
    ASSERT_TRUE(shows("spinAdButton"));
    EXPECT_EQ(part("adRestMoney").getInChildren<platform::Text>(true)->text, "24") << "what is there";
    open(0);
    EXPECT_FALSE(shows("spinAdButton")) << "a turn for nothing";
    open(24);
    // The provider reports a video that was closed early, and such a turn must cost nothing.
    provider.isWatched = false;
    use("spinAdButton");
    EXPECT_EQ(game::coins(engine), 24) << "not watched to the end";
    open(24);
    provider.isWatched = true;
    use("spinAdButton");
    EXPECT_EQ(game::coins(engine), 0);
    // Of the two attempts, the one watched to the end counts.
    EXPECT_EQ(store().getInt("spinTimes"), 1);
}

TEST_F(PrizeMachine, GivesNothingForCoinsThatAnotherGameHasSpent) {
    open(25);
    // The purse shrinks behind the back of the open scene, whose button still stands for 25 coins.
    // The turn has to look at the store again, and must leave a way out when it is refused.
    store().set("money", 3);
    use("spinButton");
    EXPECT_EQ(owned(), 0);
    EXPECT_EQ(game::coins(engine), 3);
    EXPECT_FALSE(shows("spinButton"));
    EXPECT_TRUE(shows("playBtn"));
}

TEST_F(PrizeMachine, KeysLeadOnAfterAVideoThatWasLeft) {
    open(24);
    const auto& videos = *scene().find<game::adsManager>("adsManager");
    // With 24 coins the selected button is the one for the video, so enter starts it.
    press(Key::enter);
    ASSERT_TRUE(videos.isShowing());
    for (int key = 0; key < 2; ++key) {  // it asks whether one is sure
        press(Key::escape);
        // The first escape must leave the video open, as it just brings up the question. The
        // second may close it at once, so nothing is demanded until the loop is over.
        EXPECT_TRUE(key || videos.isShowing());
        seconds(0.5f);
    }
    EXPECT_FALSE(videos.isShowing());
    seconds(1);
    // The escapes were meant for the video and mustn't leave the scene as well. The selection has
    // to land on a button that can be used, or the keys would lead nowhere.
    EXPECT_EQ(scene().activeName(), "winVehicle");
    EXPECT_TRUE(engine.interface.selection.is(&part("playBtn")));
}

}  // namespace
