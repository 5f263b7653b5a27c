/*
 * Builds a test screen in one of three pages: working widgets, the sprites that widgets use in
 * their states, or the icons with their names. Each page is first written down as a plain list of
 * Elements, and addGallery then has the platform build them under a page object of fixed size on a
 * new canvas. Only the widgets page needs a second pass, which fills the list of cards and sets
 * what is changed on the built components, so it has to come after the elements exist.
 */
#include "content/interface/gallery.h"

#include "content/interface/anchors.h"
#include "content/interface/style.h"
#include "platform/engine.h"
#include "platform/widgets/canvas.h"
#include "platform/widgets/gridLayout.h"
#include "platform/widgets/layout.h"
#include "platform/widgets/scrollView.h"
#include "platform/widgets/spriteImage.h"

namespace content {

using platform::at;
using platform::edge;
using platform::Element;
using platform::ElementKind;
using platform::fill;
using platform::SceneObject;
using platform::Text;
using namespace anchors;

namespace {

Element button(const char* name, vec2 place, vec2 size, const char* sprite, const char* text, const char* icon = "") {
    return {.kind = ElementKind::button,
            .name = name,
            .place = at(topLeft, place, size),
            .sprite = sprite,
            .icon = icon,
            .text = text,
            .textSize = 22};
}

std::vector<Element> widgets() {
    // addGallery looks up "cards", "locked" and "reload" by these names once the page is built and
    // uses the results directly, so a name changed here must be changed there as well. The
    // overlong label and the texts in other scripts are there to show how fitting and fonts
    // behave.
    std::vector<Element> all = {
        {.kind = ElementKind::text,
         .place = edge(top, {0, -8}, {600, 54}),
         .colour = vectorOf(ink::yellow),
         .text = "Every widget",
         .textSize = 44},
        button("play", {110, -92}, {180, 60}, "buttonGreen", "Play", "icon.play"),
        button("long", {110, -160}, {180, 50}, "button", "A rather long text that has to fit"),
        button("locked", {110, -222}, {180, 50}, "button", "Locked", "icon.lock"),
        button("small", {46, -284}, {52, 52}, "buttonRed", "", "icon.close"),
        button("gift", {106, -284}, {52, 52}, "buttonPurple", "", "icon.gift"),
        button("gear", {166, -284}, {52, 52}, "buttonYellow", "", "icon.settings"),
        {.kind = ElementKind::toggle,
         .name = "sound",
         .place = at(topLeft, {330, -84}, {200, 34}),
         .text = "Sound",
         .value = 1},
        {.kind = ElementKind::toggle, .name = "music", .place = at(topLeft, {330, -126}, {200, 34}), .text = "Музыка"},
        {.kind = ElementKind::slider, .name = "volume", .place = at(topLeft, {330, -172}, {200, 32}), .value = 0.7f},
        {.kind = ElementKind::slider,
         .name = "health",
         .place = at(topLeft, {330, -208}, {200, 20}),
         .colour = vectorOf(ink::green),
         .value = 0.45f,
         .gauge = true},
        {.kind = ElementKind::dropdown,
         .name = "language",
         .place = at(topLeft, {330, -252}, {200, 44}),
         .textSize = 18,
         .options = {"English", "Русский", "日本語", "한국어"}},
        {.kind = ElementKind::textInput,
         .name = "name",
         .place = at(topLeft, {330, -304}, {200, 40}),
         .text = "Your name",
         .textSize = 18},
        {.kind = ElementKind::image,
         .name = "reload",
         .place = at(topLeft, {484, -104}, {64, 64}),
         .sprite = "icon.timer",
         .radial = true},
        {.kind = ElementKind::image,
         .place = edge(topRight, {-16, -70}, {226, 250}),
         .sprite = "panel",
         .children = {{.kind = ElementKind::scrollView,
                       .name = "cards",
                       .place = fill(10, 10, 10, 10),
                       .setUp =
                           [](SceneObject& view) {
                               // The grid goes on the content that the view scrolls, not on the
                               // view, because addGallery later puts the cards under that same
                               // content. A cell has the size that card() gives. Nine cards in one
                               // column take 9 * 56 + 8 * 6 = 552 units, more than the 230 left in
                               // the panel, so there is something to scroll.
                               auto& grid =
                                   view.get<platform::ScrollView>()->content->object().add<platform::GridLayout>();
                               grid.columns = 1;
                               grid.cellSize = {190, 56};
                               grid.spacing = {0, 6};
                           }}}},
    };
    // Each rarity takes 128 units of the bottom row: the badge at x + 10 and its word at x + 76,
    // which is 30 and 96 for the first and 158 and 224 for the second.
    float x = 20;
    for (const RarityStyle& rarity : rarityStyles) {
        all.push_back({.kind = ElementKind::image,
                       .place = at(topLeft, {x + 10, -344}, {24, 24}),
                       .sprite = rarity.badge,
                       .keepShape = true});
        all.push_back({.kind = ElementKind::text,
                       .place = at(topLeft, {x + 76, -344}, {100, 24}),
                       .colour = vectorOf(rarity.colour),
                       .text = rarity.word,
                       .textSize = 17,
                       .across = Text::Across::left});
        x += 128;
    }
    return all;
}

Element card(int number) {
    // Only a size is given, since the grid of the list lays out the places. Numbers count from 0
    // but the text from 1: card(0) reads "Quest 1" and has the quests icon, card(1) reads "Quest
    // 2" and has the coin.
    return {.kind = ElementKind::button,
            .name = "card",
            .place = {.size = {190, 56}},
            .sprite = "entry",
            .icon = number % 2 ? "icon.coin" : "icon.quests",
            .text = "Quest " + std::to_string(number + 1),
            .textSize = 20};
}

/// One row for each sprite that widgets are made of, one column for each state.
std::vector<Element> looks(const platform::Sprites& sprites) {
    std::vector<Element> all;
    const char* names[] = {"button", "buttonGreen", "buttonYellow", "buttonRed", "buttonPurple", "dropdown",
                           "toggle", "entry",       "slider",       "panel",     "card"};
    const char* states[] = {"", ".highlighted", ".pressed", ".selected", ".disabled"};
    // The first sprite stands at {90, -22}. With five states the columns run to x = 698, and with
    // eleven names the rows run to y = -422, so the table stays within the page of 800 by 450;
    // further names or states have to be fitted into that room.
    float y = -22;
    for (const char* name : names) {
        float x = 90;
        for (const char* state : states) {
            // A state without a sprite of its own is left out.
            if (sprites.has(std::string(name) + state))
                all.push_back({.kind = ElementKind::button,
                               .name = std::string(name) + state,
                               .place = at(topLeft, {x, y}, {140, 34}),
                               .sprite = std::string(name) + state,
                               .text = std::string(name) + state,
                               .textSize = 12});
            // The step is taken even when nothing was added, so a gap stays in the row and each
            // column keeps its state.
            x += 152;
        }
        y -= 40;
    }
    return all;
}

std::vector<Element> pictures() {
    std::vector<Element> all;
    const std::vector<std::string> names = iconNames();
    for (size_t i = 0; i < names.size(); ++i) {
        // Eleven icons to a row. The row is a whole-number division made before the cast: icon 12
        // falls in column 1 of row 1, at x = 44 + 71 = 115 and y = -34 - 56 = -90.
        vec2 place(44 + static_cast<float>(i % 11) * 71, -34 - static_cast<float>(i / 11) * 56);
        all.push_back({.kind = ElementKind::image, .place = at(topLeft, place, {42, 42}), .sprite = names[i]});
        // The caption sits 27 lower and drops the first five characters, the "icon." that sprite
        // names begin with, so "icon.play" reads "play". A name shorter than that would make
        // substr throw.
        all.push_back({.kind = ElementKind::text,
                       .place = at(topLeft, place - vec2(0, 27), {70, 11}),
                       .text = names[i].substr(5),
                       .textSize = 9});
    }
    return all;
}

}  // namespace

SceneObject& addGallery(platform::Scene& scene, GalleryPage page) {
    SceneObject& gallery = scene.make("gallery");
    gallery.add<platform::Canvas>();
    // The background is built before the page, so that the page's elements come after it.
    platform::buildElement(gallery, {.kind = ElementKind::image, .place = fill(), .colour = vectorOf(0x4E9BD8)});
    SceneObject& safe = platform::buildElement(
        gallery, {.name = "page", .place = at(middle, {0, 0}, {800, page == GalleryPage::widgets ? 366 : 450})});
    const auto elements = page == GalleryPage::widgets ? widgets()
                          : page == GalleryPage::looks ? looks(scene.engine().interface.sprites)
                                                       : pictures();
    for (const Element& element : elements) platform::buildElement(safe, element);
    // The lookups below find their objects on the widgets page alone, so the other pages have to
    // leave here.
    if (page != GalleryPage::widgets) return gallery;

    SceneObject& list = *gallery.findNamed("cards");
    for (int i = 0; i < 9; ++i) platform::buildElement(list.get<platform::ScrollView>()->content->object(), card(i));
    // These are set on the finished components to show a button that cannot be used and a radial
    // image filled to 0.7.
    gallery.findNamed("locked")->get<platform::Selectable>()->interactable = false;
    gallery.findNamed("reload")->get<platform::SpriteImage>()->fillAmount = 0.7f;
    return gallery;
}

}  // namespace content
