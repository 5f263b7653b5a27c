/*
 * Drives the widgets as a player would and checks what reaches their owner. The fixture sets up a
 * canvas on a 1600 by 900 screen; the tests add elements to it, feed mouse, wheel, keys and text
 * into engine.input and run frames so that the input is handled. An element names its operation as
 * a string, and the Screen component that offers this name counts or keeps what arrives. Pointer
 * positions are in pixels while places and sizes of elements are in units, two pixels to one unit
 * unless a test resizes the screen.
 */
#include <gtest/gtest.h>

#include "platform/engine.h"
#include "platform/widgets/button.h"
#include "platform/widgets/canvas.h"
#include "platform/widgets/canvasGroup.h"
#include "platform/widgets/dropdown.h"
#include "platform/widgets/gridLayout.h"
#include "platform/widgets/layout.h"
#include "platform/widgets/scrollView.h"
#include "platform/widgets/slider.h"
#include "platform/widgets/spriteImage.h"
#include "platform/widgets/textInput.h"
#include "platform/widgets/toggle.h"
#include "platform/widgets/typeface.h"
#include "platform/widgets/uprightPlace.h"

using namespace platform;

namespace {

/// A screen with an owner whose operations the widgets call.
class Screen : public Component {
public:
    // An element refers to these names in `.click` or `.changed`, so the strings here and in the
    // tests have to match.
    Screen() {
        offer("play", &Screen::play);
        offer("setVolume", &Screen::setVolume);
        offer("rename", &Screen::rename);
    }
    void play() { ++plays; }
    void setVolume(float value) { volume = value; }
    void rename(std::string text) { name = std::move(text); }

    // The tests read these back: how many clicks arrived, and the last value or text that was
    // sent. Toggles and dropdowns report to volume as well, as 1 for a set toggle and as the index
    // of a choice.
    int plays = 0;
    float volume = 0;
    std::string name;
};

struct InterfaceTest : testing::Test {
    Engine engine;
    // Both point at components of an object that the scene made; the fixture deletes neither.
    Canvas* canvas;
    Screen* screen;

    InterfaceTest() {
        engine.log.printFrom = Log::Level::error;
        // This leaves a canvas of 800 by 450 units, and the pixel positions in the tests rest on
        // it: a button placed at {100, 100} is clicked at {200, 200}, and if it is 80 units wide
        // it reaches from pixel 120 to 280.
        engine.device.setScreenSize(1600, 900);  // 2 pixels to a unit
        SceneObject& object = engine.scene.make("canvas");
        canvas = &object.add<Canvas>();
        screen = &object.add<Screen>();
        // One plain white picture stands under the name of each widget part, so the tests need no
        // image files.
        for (const char* name : {"button", "toggle", "toggle.mark", "slider", "slider.fill", "slider.knob", "dropdown",
                                 "dropdown.arrow", "panel", "entry", "textInput", "scrollBar", "scrollBar.handle"})
            engine.interface.sprites.add(name, [] { return spriteOf(Image(8, 8, {255, 255, 255, 255}), 3); });
        frame();
    }

    // A fiftieth of a second. Tests about quick or slow presses measure their pauses in these
    // steps.
    void frame() { engine.frame(0.02f); }
    // Builds the element below the canvas with `screen` as the owner of its operations, then runs
    // a frame so that it can be touched at once. Elements that a test puts into another object
    // with buildElement don't get that frame.
    SceneObject& make(const Element& element) {
        SceneObject& object = buildElement(canvas->object(), element, screen);
        frame();
        return object;
    }
    // Takes the centre of the element's own rectangle to the world and from there through the
    // canvas to pixels, so it works for nested elements and on any screen size, and the result can
    // be fed to the mouse as it is.
    vec2 middleOf(SceneObject& object) {
        return canvas->toScreen(object.toWorld(vec3(object.get<RectTransform>()->local().centre(), 0)));
    }
    // Press and release fall into different frames, as with a real finger, and one more frame
    // passes before the caller looks at the outcome. A click therefore lasts three frames, or 0.06
    // seconds.
    void click(vec2 point) {
        engine.input.mouseButton(false, true, point);
        frame();
        engine.input.mouseButton(false, false, point);
        frame();
        frame();
    }
    // Moves in five equal steps with a frame after each, so that widgets see a movement and not a
    // jump. The finger then rests for one frame before it lets go at `to`.
    void drag(vec2 from, vec2 to) {
        engine.input.mouseButton(false, true, from);
        frame();
        for (int i = 1; i <= 5; ++i) {
            engine.input.mouseMoved(from + (to - from) * (static_cast<float>(i) / 5));
            frame();
        }
        frame();
        engine.input.mouseButton(false, false, to);
        frame();
    }
    // Takes two frames, one with the key down and one after its release.
    void press(Key key) {
        engine.input.pressKey(key);
        frame();
        engine.input.releaseKey(key);
        frame();
    }
};

}  // namespace

TEST_F(InterfaceTest, WidgetsKeepTheirPlaceAtTheAnchorOnEveryScreen) {
    // The canvas covers at least 800 by 450 units and grows along the side that has room to spare.
    // At 1024 by 768 the width decides: 1024 / 800 = 1.28 pixels to a unit, and 768 / 1.28 = 600
    // units of height. At 2560 by 1080 the height decides: 1080 / 450 = 2.4, and 2560 / 2.4 =
    // 1066.667 units of width.
    struct {
        int width, height;
        vec2 units;
    } screens[] = {{1024, 768, {800, 600}}, {1280, 720, {800, 450}}, {2560, 1080, {1066.667f, 450}}};
    // Anchored to the lower right corner, so its middle stays 50 units from the right edge and 40
    // above the bottom, however wide the screen is.
    SceneObject& corner = make({.place = at({1, 0}, {-50, 40}, {80, 60})});
    // The margins are left, right and top in this order, as the checks below show: the width
    // shrinks by 10 + 20 = 30 units, and the upper edge lies 30 below that of the canvas.
    SceneObject& wide = make({.place = fill(10, 20, 30, 40)});
    for (auto& [width, height, units] : screens) {
        engine.device.setScreenSize(width, height);
        frame();
        EXPECT_NEAR(canvas->size().x, units.x, 0.01f);
        EXPECT_NEAR(canvas->size().y, units.y, 0.01f);
        // Dividing by the scale turns pixels back into units, so that one expectation fits all
        // three screens.
        vec2 middle = middleOf(corner) / canvas->scale();
        EXPECT_NEAR(middle.x, units.x - 50, 0.01f);
        EXPECT_NEAR(middle.y, 40, 0.01f);
        // Measured from the middle of the canvas, which is why half its size appears in the
        // expected edges.
        Rect inner = wide.get<RectTransform>()->within(canvas->object());
        EXPECT_NEAR(inner.min.x, -units.x / 2 + 10, 0.01f);
        EXPECT_NEAR(inner.max.y, units.y / 2 - 30, 0.01f);
        EXPECT_NEAR(inner.size().x, units.x - 30, 0.01f);
    }
}

TEST_F(InterfaceTest, RectanglesAndLocalPositionsAgree) {
    auto& panel = *make({.place = at({0, 0}, {200, 100}, {200, 100})}).get<RectTransform>();
    auto& child = *buildElement(panel.object(), {.place = edge({1, 1}, {-10, -10}, {50, 20})}).get<RectTransform>();
    // The panel's upper right corner lies at (100, 50) from its middle, and the child's pivot is
    // 10 units inside of it on both axes.
    EXPECT_EQ(vec2(child.object().localPosition()), vec2(90, 40));  // pivot at its corner
    // Setting the local position has to change the anchored one too: the panel's middle, seen from
    // its corner at (100, 50), is (-100, -50).
    child.object().setLocalPosition({0, 0, 0});
    EXPECT_EQ(child.anchoredPosition(), vec2(-100, -50));
    panel.setSize({300, 100});  // the right edge moves by 50
    // The anchored position is what a widget keeps when its parent changes size. The corner is now
    // at (150, 50), so the local position becomes (150 - 100, 50 - 50).
    EXPECT_EQ(child.anchoredPosition(), vec2(-100, -50));
    EXPECT_EQ(vec2(child.object().localPosition()), vec2(50, 0));
    // With anchors at opposite corners the offsets are margins and the size follows from the
    // parent: 300 - 100 - 30 = 170 wide and 100 - 20 - 0 = 80 high.
    child.setAnchors({0, 0}, {1, 1});
    child.setOffsets({100, 20}, {-30, 0});
    EXPECT_EQ(child.size(), vec2(170, 80));
    EXPECT_EQ(child.offsetMin(), vec2(100, 20));

    SceneObject& other = make({.place = at({1, 1}, {-100, -100}, {10, 10})});
    vec3 before = child.object().position();
    child.setAnchors(vec2(0.5f));
    // Taken after the anchors have changed, so that the comparison below covers the change of
    // parent alone.
    before = child.object().position();
    child.object().setParent(&other);  // stays where it is in the world
    // Lets the rectangle work out its place under the new parent. If the anchored position had not
    // been converted, this would move the child away from where it was in the world.
    child.follow();
    EXPECT_LT(glm::distance(child.object().position(), before), 0.01f);
}

TEST_F(InterfaceTest, AClickNeedsPressAndReleaseOnTheSameUsableButton) {
    SceneObject& button =
        make({.kind = ElementKind::button, .place = at({0, 0}, {100, 100}, {80, 40}), .click = "play"});
    auto& component = *button.get<Button>();
    // The four signals are told apart: press and release tell of the finger, refused tells that
    // the button can't be used, and click, which is tied to "play", needs all to be well.
    int presses = 0, releases = 0, refusals = 0;
    component.press.listen([&](const Value&) { ++presses; });
    component.release.listen([&](const Value&) { ++releases; });
    component.refused.listen([&](const Value&) { ++refusals; });

    click({200, 200});
    EXPECT_EQ(screen->plays, 1);
    // Press and release are both reported, as the button was touched, but without a click because
    // the finger is far outside when it lets go.
    drag({200, 200}, {800, 200});  // let go elsewhere
    EXPECT_EQ(screen->plays, 1);
    EXPECT_EQ(presses, 2);
    EXPECT_EQ(releases, 2);
    // The button ends at pixel 280, so this touches nothing and none of the counters move.
    click({300, 200});  // beside it
    EXPECT_EQ(screen->plays, 1);

    component.interactable = false;
    click({200, 200});
    EXPECT_EQ(refusals, 1);
    EXPECT_EQ(releases, 3) << "who waits for the finger to let go hears it in any case";
    engine.interface.selection.set(&button);
    // Submitting by key goes the same way as a finger: an unusable button refuses and still
    // reports a release.
    engine.interface.selection.submit();
    EXPECT_EQ(refusals, 2);
    EXPECT_EQ(releases, 4);
    component.interactable = true;
    // The button itself is usable again, but a group on an object above it switches it off along
    // with everything below the canvas.
    canvas->object().add<CanvasGroup>().interactable = false;
    click({200, 200});
    EXPECT_EQ(screen->plays, 1);
    // It was selected above and remains so; being selected and being disabled show together in one
    // state.
    EXPECT_EQ(component.state(), Selectable::State::selectedDisabled);
}

/// The first button makes way for another one at the same place.
TEST_F(InterfaceTest, ASecondQuickPressIsForTheSameButton) {
    // Both lie at the same place and only one is active at a time. The uses are counted by a
    // listener per button, since the owner couldn't tell them apart.
    Button* buttons[2];
    int uses[2] = {0, 0};
    for (int i = 0; i < 2; ++i) {
        buttons[i] = make({.kind = ElementKind::button, .place = at({0, 0}, {100, 100}, {80, 40})}).get<Button>();
        buttons[i]->click.listen([&uses, i](const Value&) { ++uses[i]; });
    }
    Selection& selection = engine.interface.selection;
    // Selects the shown button too, so that enter would reach it without an arrow key first.
    const auto show = [&](int shown) {
        for (int i = 0; i < 2; ++i) buttons[i]->object().setActive(i == shown);
        selection.set(buttons[shown]);
    };
    // 20 frames are 0.4 seconds, long enough for a press to count as a new decision and not as the
    // tail of the last one.
    const auto wait = [&] {
        for (int i = 0; i < 20; ++i) frame();
    };
    // The rule has to hold for both kinds of input, so the same steps run once with enter and once
    // with the mouse. The counters start from zero each time.
    for (const bool byKeys : {true, false}) {
        SCOPED_TRACE(byKeys ? "keys" : "mouse");
        const auto use = [&] { byKeys ? press(Key::enter) : click({200, 200}); };
        uses[0] = uses[1] = 0;
        show(0);
        // Quick presses on one and the same button all count; the pause is asked for only when
        // another button has taken its place.
        for (int i = 0; i < 3; ++i) use();
        EXPECT_EQ(uses[0], 3) << "as fast as he likes";
        show(1);
        use();
        EXPECT_EQ(uses[1], 0);
        // The hold must end although the presses never pause. The loop stops at the first use that
        // counts, so the exact delay is left open, but ten more presses have to be enough.
        for (int i = 0; i < 10 && uses[1] == 0; ++i) use();
        EXPECT_EQ(uses[1], 1) << "whoever goes on pressing has seen it by now";
        show(0);
        // An arrow key or a click somewhere else shows that the player has turned to something
        // new, which lifts the hold at once: the next use raises the count from 3 to 4.
        byKeys ? press(Key::leftArrow) : click({900, 200});
        use();
        EXPECT_EQ(uses[0], 4) << "the hand has moved on";
        // Keeps the presses of this round from holding up the first ones of the next.
        wait();
    }
    // Enter is pressed while nothing is selected, and then a button appears under it. uses[1] is
    // still 1 from the mouse round, so the press right after show(1) must not raise it, and the
    // one after the wait must.
    selection.clear();
    press(Key::enter);
    show(1);
    press(Key::enter);
    EXPECT_EQ(uses[1], 1) << "it has come under a key that had nothing to press";
    wait();
    press(Key::enter);
    EXPECT_EQ(uses[1], 2);
    show(0);
    wait();
    // Now no button is left at this place, so a finger there counts as free and may steer. A
    // button that appears under such tapping is held back in the same way.
    buttons[0]->object().setActive(false);
    engine.input.mouseButton(false, true, {200, 200});
    frame();
    EXPECT_EQ(engine.interface.freeFingers().size(), 1u);
    engine.input.mouseButton(false, false, {200, 200});
    frame();
    show(0);
    // Five clicks take 0.3 seconds and are all ignored. One of the next five has to get through,
    // and the loop ends with it, so exactly one use is added.
    for (int i = 0; i < 5; ++i) click({200, 200});
    EXPECT_EQ(uses[0], 4) << "it has come under a finger that steers";
    for (int i = 0; i < 5 && uses[0] == 4; ++i) click({200, 200});
    EXPECT_EQ(uses[0], 5) << "and doesn't stay out of reach because he goes on tapping";
    wait();
    click({200, 200});
    // The reverse case: the button vanishes after a click, and a second tap that was meant for it
    // must not become a free finger.
    buttons[0]->object().setActive(false);
    engine.input.mouseButton(false, true, {200, 200});
    frame();
    EXPECT_TRUE(engine.interface.freeFingers().empty()) << "nor does the second click steer";
}

TEST_F(InterfaceTest, SmallNeighboursArePressedAsFastAsOneLikes) {
    // 20 units are 40 pixels, so the buttons touch: one covers pixels 180 to 220 and the other 220
    // to 260. Changing between them quickly must not be taken for a button that replaced another,
    // because both were there all along.
    for (const float x : {100.0f, 120.0f})
        make({.kind = ElementKind::button, .place = at({0, 0}, {x, 100}, {20, 20}), .click = "play"});
    for (const float x : {210.0f, 230.0f, 210.0f}) click({x, 200});
    EXPECT_EQ(screen->plays, 3);
    // The click is still on the second button and the press, 5 pixels past its edge, is not. The
    // finger is free although a button was used just before and very near.
    click({255, 200});
    engine.input.mouseButton(false, true, {265, 200});
    frame();
    EXPECT_EQ(engine.interface.freeFingers().size(), 1u) << "beside them one steers";
}

TEST_F(InterfaceTest, WhoeverMovesAListMayPressAtOnceWhatComes) {
    SceneObject& list = make({.kind = ElementKind::scrollView,
                              .place = at({0.5f, 0.5f}, {0, 0}, {200, 200}),
                              .setUp = [](SceneObject& view) {
                                  // The grid belongs to the content and is in place before the
                                  // cards are added, so it can lay them out in one column.
                                  auto& grid = view.get<ScrollView>()->content->object().add<GridLayout>();
                                  grid.columns = 1;
                                  grid.cellSize = {200, 50};
                              }});
    for (int i = 0; i < 30; ++i)
        buildElement(list.get<ScrollView>()->content->object(), {.kind = ElementKind::button, .click = "play"}, screen);
    frame();
    // 50 pixels are 25 units above the middle of the list, which is the middle of the second card
    // while nothing is scrolled. After each movement another button lies under this point.
    const vec2 place = middleOf(list) + vec2(0, 50);
    click(place);
    EXPECT_EQ(screen->plays, 1);
    engine.input.mouseMoved(place);
    // Two notches move the list by 120 units, so that a new card comes under the pointer. Unlike a
    // button that is exchanged, it was brought there by the player himself and is usable at once.
    engine.input.mouseWheel(-2);
    frame();
    click(place);
    EXPECT_EQ(screen->plays, 2) << "after the wheel";
    drag(place - vec2(0, 120), place);
    click(place);
    EXPECT_EQ(screen->plays, 3) << "after a pull";
}

TEST_F(InterfaceTest, FingersTouchTheTopmostElementThatTakesThem) {
    // A filter that refuses each point, which makes its object invisible to fingers.
    struct Never : PointerFilter {
        bool accepts(vec2) const override { return false; }
    };
    SceneObject& below =
        make({.kind = ElementKind::button, .place = at({0, 0}, {100, 100}, {80, 80}), .click = "play"});
    // It covers the whole canvas and was made later, so it lies on top and comes first in the
    // list. It takes the click although it has no operation of its own.
    SceneObject& cover = make({.kind = ElementKind::image, .place = fill(), .touchable = true});
    EXPECT_EQ(engine.interface.elementsAt({200, 200}), (std::vector<SceneObject*>{&cover, &below}));
    click({200, 200});
    EXPECT_EQ(screen->plays, 0);

    // Checks two places: over the button the finger must find the button alone, and at {900, 600},
    // where there is just the cover, it must find nothing.
    auto letsThrough = [&](const char* how) {
        EXPECT_EQ(engine.interface.elementsAt({200, 200}), std::vector<SceneObject*>{&below}) << how;
        EXPECT_FALSE(engine.interface.isOver({900, 600})) << how;
    };
    auto& image = *cover.get<SpriteImage>();
    image.touchable = false;
    letsThrough("decoration");
    // Each way is undone before the next is tried, so that a pass can't come from the one before.
    image.touchable = true;
    auto& group = cover.add<CanvasGroup>();
    group.blocksTouches = false;
    letsThrough("group");
    group.blocksTouches = true;
    cover.add<Never>();
    letsThrough("filter");
}

TEST_F(InterfaceTest, KeysFollowLinksThatChangeAndElseTheNearestWidget) {
    Button* buttons[4];  // a row of three and one below the middle
    vec2 places[] = {{100, 200}, {200, 200}, {300, 200}, {200, 100}};
    for (int i = 0; i < 4; ++i)
        buttons[i] = make({.kind = ElementKind::button, .place = at({0, 0}, places[i], {80, 80}), .click = "play"})
                         .get<Button>();
    Selection& selection = engine.interface.selection;
    // The index of the selected button, or 4 when none of them is selected.
    auto selected = [&] {
        return std::find_if(buttons, buttons + 4, [&](Button* b) { return selection.is(&b->object()); }) - buttons;
    };

    // Without a selection the keys do nothing; they neither pick a first widget nor press one.
    press(Key::rightArrow);
    press(Key::enter);
    EXPECT_EQ(selection.get(), nullptr);
    EXPECT_EQ(screen->plays, 0);
    selection.set(buttons[0]);
    press(Key::rightArrow);
    EXPECT_EQ(selected(), 1);
    press(Key::downArrow);
    EXPECT_EQ(selected(), 3);
    selection.set(buttons[2]);
    // From the last of the row, down leads to the lone button below. On the way back the middle
    // one is nearer, 100 units against 141, but the widget he came from wins.
    press(Key::downArrow);
    press(Key::upArrow);
    EXPECT_EQ(selected(), 2);  // where he came from, though another is nearer
    press(Key::downArrow);
    // A link set by hand goes before both the way back and the nearest widget.
    buttons[3]->navigation.up = buttons[0];
    press(Key::upArrow);
    EXPECT_EQ(selected(), 0);
    buttons[0]->navigation.right = buttons[1];
    buttons[1]->navigation.right = buttons[3];
    // The chain is 0 to 1 to 3. As 1 is hidden, the key follows its link on to 3, and doesn't fall
    // back on the visible neighbour 2.
    buttons[1]->object().setActive(false);  // the link leads on through what is hidden
    press(Key::rightArrow);
    EXPECT_EQ(selected(), 3);

    press(Key::enter);
    EXPECT_EQ(screen->plays, 1);
    // There is no frame between the two calls, so the pair adds one play and not two.
    selection.submit();
    selection.submit();  // once a frame, whoever asks
    EXPECT_EQ(screen->plays, 2);
    buttons[3]->object().setActive(false);
    frame();
    // The selection stays on the hidden button, but submitting it has no effect.
    selection.submit();
    EXPECT_EQ(screen->plays, 2);
    EXPECT_TRUE(selection.is(&buttons[3]->object()));  // a hidden widget may stay selected
}

TEST_F(InterfaceTest, SlidersAndTogglesTellTheirNewValue) {
    auto& slider = *make({.kind = ElementKind::slider,
                          .place = at({0, 0}, {200, 100}, {200, 30}),
                          .changed = "setVolume",
                          .max = 10})
                        .get<Slider>();
    slider.wholeNumbers = true;
    // Takes the knob 20 pixels left of its middle and lets go at the middle of the slider, which
    // is half of `max`.
    drag(middleOf(slider.knob->object()) - vec2(20, 0), {400, 200});  // by its outer half
    EXPECT_FLOAT_EQ(screen->volume, 5);
    // The filled part is 85 units wide at half the value, so a full one has 170 of the slider's
    // 200 units.
    EXPECT_NEAR(slider.filled->size().x, 85, 0.1f);
    engine.interface.selection.set(&slider);
    // With whole numbers one press of the arrow is one step, from 5 to 6.
    press(Key::rightArrow);
    EXPECT_FLOAT_EQ(screen->volume, 6);
    // Values beyond the range are held at its end.
    slider.setValue(99);
    EXPECT_FLOAT_EQ(slider.value(), 10);

    auto& toggle =
        *make({.kind = ElementKind::toggle, .place = at({0, 0}, {200, 200}, {200, 30}), .changed = "setVolume"})
             .get<Toggle>();
    // The toggle spans pixels 200 to 600, so a click near its left end, away from the middle, sets
    // it too.
    click({250, 400});
    EXPECT_TRUE(toggle.isSet());
    EXPECT_FLOAT_EQ(screen->volume, 1);
}

TEST_F(InterfaceTest, ListsScrollByFingerWheelAndSelection) {
    SceneObject& object = make({.kind = ElementKind::scrollView,
                                .place = at({0.5f, 0.5f}, {0, 0}, {200, 200}),
                                .setUp = [](SceneObject& view) {
                                    auto& grid = view.get<ScrollView>()->content->object().add<GridLayout>();
                                    grid.columns = 1;
                                    grid.cellSize = {200, 50};
                                }});
    auto& view = *object.get<ScrollView>();
    std::vector<SceneObject*> cards;
    for (int i = 0; i < 10; ++i)
        cards.push_back(&buildElement(view.content->object(), {.kind = ElementKind::button, .click = "play"}, screen));
    frame();
    // Ten cards of 50 units make 500, and the window shows 200, which leaves 300 to scroll.
    EXPECT_EQ(view.range(), vec2(0, 300));

    drag({800, 400}, {800, 500});    // 50 units up
    EXPECT_GT(view.offset().y, 50);  // it runs on a little
    // Ends the movement that the drag left behind; without it the offset would not stay at 50 for
    // the checks that follow.
    view.stop();
    view.setOffset({0, 50});
    EXPECT_EQ(screen->plays, 0);  // the finger scrolled, it did not click
    click({800, 450});
    EXPECT_EQ(screen->plays, 1);
    engine.input.mouseWheel(-1);
    frame();
    // One notch of the wheel is 60 units: 50 + 60 = 110.
    EXPECT_NEAR(view.offset().y, 110, 0.1f);
    // The window ends at pixel 650. The 110 units scrolled out at the top reach beyond that, so a
    // card does lie at this point but is cut off, and a finger must not find it.
    EXPECT_FALSE(engine.interface.isOver({800, 700}));  // cards outside the window are not there

    engine.interface.selection.set(cards[5]);
    // From card 5 there are four steps to the last one; the other presses must neither leave the
    // list nor wrap around. The list scrolls along until it is at its end.
    for (int i = 0; i < 9; ++i) press(Key::downArrow);
    EXPECT_TRUE(engine.interface.selection.is(cards[9]));
    EXPECT_NEAR(view.offset().y, 300, 0.1f);

    // Scrolls the selected last card out of the window. The first enter brings it back into view
    // without pressing it, and the second presses it.
    view.setOffset({0, 0});
    press(Key::enter);
    EXPECT_EQ(screen->plays, 1) << "nobody has seen it";
    EXPECT_NEAR(view.offset().y, 300, 0.1f);
    press(Key::enter);
    EXPECT_EQ(screen->plays, 2);

    // A window of 400 units leaves 500 - 400 = 100 to scroll, so the old offset of 300 has to be
    // pulled back.
    object.get<RectTransform>()->setSize({200, 400});  // the screen was turned
    frame();
    EXPECT_NEAR(view.offset().y, 100, 0.1f);
}

TEST_F(InterfaceTest, ADropdownOpensOverOthersAndClosesWithAChoice) {
    auto& dropdown = *make({.kind = ElementKind::dropdown,
                            .place = at({0, 1}, {200, -50}, {200, 40}),
                            .changed = "setVolume",
                            .options = {"one", "two", "three"}})
                          .get<Dropdown>();
    // Stands right below the dropdown, where the open list needs its room. A click that fell
    // through the list would show up in plays.
    make({.kind = ElementKind::button, .place = at({0, 1}, {200, -120}, {200, 60}), .click = "play"});
    click(middleOf(dropdown.object()));
    ASSERT_TRUE(dropdown.isOpen());
    click(middleOf(*dropdown.list->child(1)));
    EXPECT_EQ(screen->plays, 0);
    EXPECT_EQ(dropdown.choice(), 1);
    // The owner is told the index of the option and not its text.
    EXPECT_FLOAT_EQ(screen->volume, 1);
    EXPECT_FALSE(dropdown.isOpen());
    click(middleOf(dropdown.object()));
    // A click far away closes the list.
    click({1500, 50});
    EXPECT_FALSE(dropdown.isOpen());

    engine.interface.selection.set(&dropdown);
    // Enter opens the list, the arrow moves from the present choice 1 to 2, and enter takes it.
    // The selection then has to return from the list, which closes, to the dropdown itself.
    for (Key key : {Key::enter, Key::downArrow, Key::enter}) press(key);
    EXPECT_EQ(dropdown.choice(), 2);
    EXPECT_TRUE(engine.interface.selection.is(&dropdown.object()));
}

TEST_F(InterfaceTest, ATextFieldTakesTheKeysUntilItIsLeft) {
    auto& field =
        *make({.kind = ElementKind::textInput, .place = at({0, 0}, {200, 100}, {200, 40}), .changed = "rename"})
             .get<TextInput>();
    field.limit = 5;
    click({400, 200});
    ASSERT_TRUE(field.isEditing());
    // The backspace removes the whole first "ë", although it takes two bytes, and the limit counts
    // letters too: of "Zoëlla" five remain, which are six bytes.
    engine.input.typeText("Zoë\bëlla");
    frame();
    EXPECT_EQ(screen->name, "Zoëll");
    // Enter arrives both as a key and as text. The field has to close, and neither the line break
    // nor the key still held down may open it again.
    engine.input.pressKey(Key::enter);
    engine.input.typeText("\n");
    frame();
    engine.input.releaseKey(Key::enter);
    frame();
    EXPECT_FALSE(field.isEditing());
    EXPECT_FALSE(engine.input.textInput());
    click({400, 200});
    press(Key::escape);
    EXPECT_FALSE(field.isEditing());
}

TEST_F(InterfaceTest, SignsOfTheRulesStayWhatThePlayerTyped) {
    Typeface& typeface = engine.interface.typeface();
    typeface.add("/usr/share/fonts/truetype/manrope/Manrope-ExtraBold.ttf");
    // Read before the rule is set, since afterwards '#' is measured as the sign that is shown for
    // it.
    const float hash = typeface.advance('#'), star = typeface.advance('*');
    typeface.showAs('#', '.');
    EXPECT_NE(typeface.advance('#'), hash);
    // Turns the text into letters that the rules leave alone, so '#' has its own width again. '*'
    // has no rule and must come out unchanged in width as well.
    const std::u32string typed = lettersOf(typeface.asTyped("#*"));
    EXPECT_EQ(typeface.advance(typed[0]), hash);
    EXPECT_EQ(typeface.advance(typed[1]), star);
}

TEST_F(InterfaceTest, KeysStayInTheWindowThatLiesOverAList) {
    make({.kind = ElementKind::scrollView,
          .place = fill(),
          .children = {{.kind = ElementKind::button, .name = "row", .place = at({0, 0}, {200, 40}, {200, 50})}}});
    SceneObject& row = *canvas->object().findNamed("row");
    EXPECT_TRUE(engine.interface.isReachable(*row.get<Selectable>()));
    SceneObject& window =
        make({.kind = ElementKind::image,
              .place = fill(),
              .touchable = true,
              .children = {{.kind = ElementKind::button, .name = "ok", .place = at({0, 0}, {200, 200}, {80, 50})}}});
    // The row is still active; it can't be reached because the touchable window covers it.
    EXPECT_FALSE(engine.interface.isReachable(*row.get<Selectable>()));
    engine.interface.selection.set(window.findNamed("ok"));
    // The row lies straight below "ok" and would be the nearest widget, but it is outside the
    // window.
    press(Key::downArrow);
    EXPECT_TRUE(engine.interface.selection.is(window.findNamed("ok")));

    engine.interface.selection.set(&row);  // as it was when the window came
    // "ok" lies above the row and not to its left: from a covered widget any arrow has to lead
    // into the window, whatever its direction.
    press(Key::leftArrow);
    EXPECT_TRUE(engine.interface.selection.is(window.findNamed("ok")));
}

TEST_F(InterfaceTest, TheWheelMovesAListThatLiesOnItsSide) {
    auto& view =
        *make({.kind = ElementKind::scrollView, .place = fill(), .contentSize = {2000, 450}, .scrollAcross = true})
             .get<ScrollView>();
    engine.input.mouseMoved({800, 450});
    // This list has no height to scroll, 450 units in a canvas of 450, so the wheel moves it
    // sideways, by the usual 60 units a notch.
    engine.input.mouseWheel(-2);
    frame();
    EXPECT_NEAR(view.offset().x, 120, 0.1f);
}

TEST_F(InterfaceTest, AWidgetMayLieElsewhereOnAnUprightScreen) {
    SceneObject& object =
        make({.place = at({0, 0}, {100, 100}, {80, 40}), .setUp = [](SceneObject& made) {
                  made.add<UprightPlace>(at({0, 0}, {100, 100}, {80, 40}), at({0.5f, 1}, {0, -50}, {80, 40}), 1.5f);
              }});
    const vec2 lying = middleOf(object);
    // The width now decides the scale, 800 / 800 = 1 pixel to a unit. Hence the upright place, 50
    // units below the middle of the upper edge, is at pixel (400, 1600 - 50).
    engine.device.setScreenSize(800, 1600);
    // Two frames, which leaves the new place one frame to settle after the canvas has its new
    // size.
    frame();
    frame();
    EXPECT_NEAR(middleOf(object).x, 400, 0.1f);
    EXPECT_NEAR(middleOf(object).y, 1550, 0.1f);
    engine.device.setScreenSize(1600, 900);
    frame();
    frame();
    EXPECT_EQ(middleOf(object), lying);
}
