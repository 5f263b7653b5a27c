/*
 * Operates the widget gallery through simulated input and checks that its widgets can be reached,
 * react and keep their places. The fixture builds the gallery in an engine of its own and listens
 * to the signals of the widgets, which gather in `used`. The tests for keys and mouse go through
 * the usable widgets, handle each with use() and compare the size of `used` with usable(). The
 * remaining tests lengthen the texts and look up letters of several scripts in the typeface.
 */
#include "content/interface/gallery.h"

#include <gtest/gtest.h>

#include <set>

#include "content/interface/style.h"
#include "platform/engine.h"
#include "platform/widgets/button.h"
#include "platform/widgets/canvas.h"
#include "platform/widgets/dropdown.h"
#include "platform/widgets/rectTransform.h"
#include "platform/widgets/scrollView.h"
#include "platform/widgets/slider.h"
#include "platform/widgets/text.h"
#include "platform/widgets/textInput.h"
#include "platform/widgets/toggle.h"
#include "platform/widgets/typeface.h"

using namespace platform;

namespace {

/// The gallery, with a list of what the player has used in it.
struct GalleryTest : testing::Test {
    Engine engine;
    SceneObject* gallery;
    std::set<std::string> used;

    GalleryTest() {
        content::addInterfaceStyle(engine.interface);
        gallery = &content::addGallery(engine.scene);
        engine.frame(0.02f);
        for (auto* button : gallery->allInChildren<Button>()) note(button->click, button->object());
        for (auto* toggle : gallery->allInChildren<Toggle>()) note(toggle->changed, toggle->object());
        for (auto* slider : gallery->allInChildren<Slider>()) note(slider->changed, slider->object());
        for (auto* dropdown : gallery->allInChildren<Dropdown>()) note(dropdown->changed, dropdown->object());
        for (auto* input : gallery->allInChildren<TextInput>()) note(input->changed, input->object());
    }
    // The sibling index keeps widgets of the same name apart. As `used` is a set, repeated signals
    // count once, but two widgets with equal name and index would also count as one and make the
    // totals differ.
    void note(Signal& signal, SceneObject& object) {
        signal.listen(
            [this, name = object.name + std::to_string(object.siblingIndex())](const Value&) { used.insert(name); });
    }
    size_t usable() {
        size_t count = 0;
        // Sliders that serve as gauges are left out, so they may be usable by their own account
        // without being expected in `used`.
        for (auto* widget : gallery->allInChildren<Selectable>())
            if (auto* slider = dynamic_cast<Slider*>(widget); widget->isUsable() && !(slider && slider->isGauge))
                ++count;
        return count;
    }
    void frames(int count) {
        while (count-- > 0) engine.frame(0.02f);
    }
    // A frame runs after the press and another after the release, so the engine sees them as
    // separate events.
    void press(Key key) {
        engine.input.pressKey(key);
        frames(1);
        engine.input.releaseKey(key);
        frames(1);
    }
    /// What a player does with the widget once it is reached.
    void use(Selectable& widget, const std::function<void()>& touch) {
        // Dropdowns and text fields need more than a touch: a field gets text typed into it, and a
        // list must be open afterwards. Callers pick an entry themselves, since keys and mouse do
        // that differently.
        const bool isList = dynamic_cast<Dropdown*>(&widget), isField = dynamic_cast<TextInput*>(&widget);
        touch();
        if (isField) {
            engine.input.typeText("Ann\n");
            frames(2);
        }
        EXPECT_TRUE(!isList || static_cast<Dropdown&>(widget).isOpen());
    }
};

}  // namespace

TEST_F(GalleryTest, KeysAloneReachAndUseEveryWidget) {
    engine.interface.selection.set(gallery->findNamed("play"));
    std::set<SceneObject*> seen;
    // Walks like a player who tries every direction from every widget.
    std::vector<SceneObject*> toTry{engine.interface.selection.get()};
    // A search in depth: where an arrow key leads is put on the stack, and `seen` skips what was
    // visited before. That ends the walk, also when a key leaves the selection where it was.
    while (!toTry.empty()) {
        SceneObject* from = toTry.back();
        toTry.pop_back();
        if (!seen.insert(from).second) continue;
        auto& widget = *from->get<Selectable>();
        engine.interface.selection.set(from);
        if (auto* list = from->getInParents<ScrollView>()) list->show(widget.rect());  // as the keys that led here do
        use(widget, [&] { press(Key::enter); });
        if (auto* dropdown = dynamic_cast<Dropdown*>(&widget)) {
            // Opening a list changes nothing yet. Moving down and confirming picks an entry, which
            // also has to close the list.
            press(Key::downArrow);
            press(Key::enter);
            EXPECT_FALSE(dropdown->isOpen());
        }
        for (Key key : {Key::leftArrow, Key::rightArrow, Key::upArrow, Key::downArrow}) {
            // The key before may have moved the selection, so each direction starts from the same
            // widget again.
            engine.interface.selection.set(from);
            press(key);
            toTry.push_back(engine.interface.selection.get());
        }
    }
    // Equal counts in both lines mean that the arrows reached as many widgets as are usable, and
    // that as many have reported a change.
    EXPECT_EQ(seen.size(), usable());
    EXPECT_EQ(used.size(), usable());
}

TEST_F(GalleryTest, TheMouseAloneUsesEveryWidget) {
    auto& canvas = *gallery->get<Canvas>();
    auto& list = *gallery->findNamed("cards")->get<ScrollView>();
    // Counted before the clicks, which could alter what is usable.
    const size_t expected = usable();
    for (auto* widget : gallery->allInChildren<Selectable>()) {
        if (!widget->isUsable()) continue;
        vec2 point = canvas.toScreen(widget->object().toWorld(vec3(widget->rect().local().centre(), 0)));
        auto click = [&](vec2 at) {
            engine.input.mouseButton(false, true, at);
            frames(1);
            engine.input.mouseButton(false, false, at);
            frames(2);
        };
        // Turns the wheel until something lies under the point, for widgets within a scroll view.
        // The pointer is put on the list first, and the point is computed anew after each turn
        // because the widget moves along. The limit of 20 keeps a widget that never appears from
        // hanging the test.
        for (int turns = 0;
             widget->object().getInParents<ScrollView>() && !engine.interface.isOver(point) && turns < 20; ++turns) {
            engine.input.mouseMoved(canvas.toScreen(list.object().position()));
            engine.input.mouseWheel(-1);
            frames(1);
            point = canvas.toScreen(widget->object().toWorld(vec3(widget->rect().local().centre(), 0)));
        }
        use(*widget, [&] { click(point); });
        if (auto* dropdown = dynamic_cast<Dropdown*>(widget)) {
            // Child indices start at 0, so this is the third child of the open list. Its click has
            // to make the dropdown report a change.
            SceneObject& entry = *dropdown->list->child(2);
            click(canvas.toScreen(entry.position()));
        }
    }
    EXPECT_EQ(used.size(), expected);
}

TEST_F(GalleryTest, NothingMovesOrSpillsWhenTextsGrow) {
    // Rectangles are taken relative to the gallery and compared exactly, so a small shift of a
    // single widget is enough to fail.
    auto places = [&] {
        std::vector<Rect> places;
        for (auto* widget : gallery->allInChildren<Widget>()) places.push_back(widget->rect().within(*gallery));
        return places;
    };
    const std::vector<Rect> before = places();
    for (auto* text : gallery->allInChildren<Text>()) text->text += " und noch viel mehr, 更長的文字";
    frames(2);
    EXPECT_TRUE(places() == before);
    // Longer texts may shrink to fit their place, but not below the size set as their smallest.
    for (auto* text : gallery->allInChildren<Text>()) EXPECT_GE(text->shownSize(), text->smallestSize);
}

TEST_F(GalleryTest, EveryScriptHasLetters) {
    // A missing letter is reported by its code as a number, which stays readable where the letter
    // itself can't be printed.
    for (char32_t letter : lettersOf("AzßéñŁ„“€ЖяЁ遊戲游戏ゲーム게임한"))
        EXPECT_TRUE(engine.interface.typeface().has(letter)) << static_cast<uint32_t>(letter);
}
