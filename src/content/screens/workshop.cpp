/*
 * Describes the panels for cards, upgrades, paints and skins as trees of Element values, which
 * platform::buildElement turns into scene objects. addWorkshop is the way in: it adds the
 * components to the given half, then builds the panels under one hidden group and passes along the
 * component that a panel belongs to. Helpers that return an Element touch no scene; work that
 * needs the real object waits in a setUp lambda. Children later in a list lie on top of earlier
 * ones, so the order of the lists matters.
 */
#include "content/screens/workshop.h"

#include "collection/selection/paintPanel.h"
#include "collection/selection/skinPanel.h"
#include "collection/selection/upgradePanel.h"
#include "content/interface/style.h"
#include "content/screens/elements.h"
#include "platform/engine.h"
#include "platform/render/camera.h"
#include "platform/widgets/canvasGroup.h"
#include "platform/widgets/rawImage.h"
#include "platform/widgets/spriteImage.h"
#include "services/fadePanel.h"
#include "vehicles/vehicleTable.h"

namespace content {

using game::paintPanel;
using game::skinPanel;
using platform::SceneObject;

namespace {

// The field of paints (13 * 28.4 = 369.2) and the rows of skins (368) have to fit into this.
constexpr float panelWidth = 388;  // of the panels: half a screen

/// What something costs: a card of the vehicle's or character's rarity, on a dark tag.
Element price(const Place& place) {
    // The card has no name, so its tag tells it from the other unnamed pictures. Common rarity and
    // a price of 1 are what it shows when newly built.
    Element card = picture("", at(right, {-15, 0}, {17, 17}), "rarity.common");
    card.tag = "priceCard";
    return {.kind = ElementKind::image,
            .place = place,
            .sprite = "textInput",
            .children = {label("", at(left, {14, 0}, {18, 20}), 15, "1"), std::move(card)}};
}
/// At the upper edge of a key.
Element price() {
    return price(at({1, 1}, {-22, 2}, {46, 24}));
}

// Makes a panel start fully transparent, with a fadePanel beside the CanvasGroup whose alpha is to
// change.
Element faded(Element panel) {
    // The old setUp moves into the lambda before the new one takes its place, so both run, the old
    // one first. It may be empty, hence the check.
    panel.setUp = [before = std::move(panel.setUp)](SceneObject& object) {
        if (before) before(object);
        object.add<platform::CanvasGroup>().alpha = 0;
        object.add<game::fadePanel>();
    };
    return panel;
}

// Four pills in cells of 72, each 4 narrower than its cell: they begin at 3, 75, 147 and 219, and
// the last ends at 287 of 288.
Element cards() {
    constexpr float width = 72;  // the way back lies beside them
    Element row = group("panel1", edge(topRight, {-6, -18}, {4 * width, 34}), {});
    // One index picks both the name here and the badge in rarityStyles, so the two must keep the
    // same order.
    constexpr const char* names[] = {"commonUpgradeValue", "rareUpgradeValue", "epicUpgradeValue",
                                     "legendaryUpgradeValue"};
    // A pill has a CanvasGroup of its own, so its opacity can differ from that of the row, which
    // faded() governs.
    for (int rarity = 0; rarity < 4; ++rarity)
        row.children.push_back({.kind = ElementKind::image,
                                .place = edge(left, {width * static_cast<float>(rarity) + 3, 0}, {width - 4, 34}),
                                .sprite = "textInput",
                                .setUp = [](SceneObject& pill) { pill.add<platform::CanvasGroup>(); },
                                .children = {picture("", at(left, {17, 0}, {18, 18}), rarityStyles[rarity].badge),
                                             label(names[rarity], fill(28, 6, 2, 2), 19, "0")}});
    return faded(std::move(row));
}

/// A place for each bar that leads to the top, and a mark on that of the present one.
Element stageMarks(const Place& place) {
    constexpr float width = 15;
    Element places = group("", place, {}), marks = group("stages", fill(), {});
    // Runs three times, with centres at 7.5, 22.5 and 37.5. That fills the width of 45 which
    // upgrades() gives the place.
    for (float x = width / 2; x < 3 * width; x += width) {
        // The mark is copied before the ring turns steel, so it keeps the colour that picture()
        // gave it.
        Element empty = picture("", at(left, {x, 0}, {13, 13}), "ring"), mark = empty;
        empty.colour = vectorOf(ink::steel);
        mark.sprite = "slider.knob";
        places.children.push_back(std::move(empty));
        marks.children.push_back(std::move(mark));
    }
    // Added after the rings, so that the marks lie over them. Both lists have the same order: mark
    // 1 belongs to ring 1.
    places.children.push_back(std::move(marks));
    return places;
}

/// What the next level makes better stands beside the way to it.
Element upgrades(std::span<const char* const> gains) {
    Element progress{.kind = ElementKind::slider,
                     .name = "progressSlider",
                     .place = edge(bottomLeft, {66, 10}, {98, 22}),
                     .colour = vectorOf(ink::sky),
                     .gauge = true,
                     .children = {label("", fill(), 16, ""), label("", at(right, {14, 0}, {18, 22}), 20, "+", gold),
                                  stageMarks(at(left, {-28, 0}, {45, 22}))}};
    // Icons follow to the right of the bar, 23 apart. The bar ends at 66 + 98 = 164, so three
    // icons are centred at 198, 221 and 244 and end at 254, just before the key, which begins at
    // 388 - 68 - 58 = 262. A fourth would run into the key.
    for (float x = 34; const char* gain : gains) {
        progress.children.push_back(picture("", at(right, {x, 0}, {20, 20}), gain));
        x += 23;
    }
    Element key = styled(button("upgradeButton", at(right, {-68, 0}, {116, 50}), "upgrade", "upgrade"), "buttonYellow");
    key.textSize = 20;
    // Assigned, not appended: the price replaces any children the key had. The spray key in
    // paints() appends its price instead.
    key.children = {price()};
    // The hidden maxedOutText spans 16 to 366 of the lower strip, across the bar and the key, so
    // it is meant to show in their stead.
    Element board{.kind = ElementKind::image,
                  .name = "panel2",
                  .place = edge(top, {0, -80}, {panelWidth, 72}),
                  .sprite = "panel",
                  .touchable = true,
                  .children = {picture("Stage", edge(topLeft, {12, -7}, {26, 26}), "stage.0"),
                               leftText(label("currentStageObj", edge(topLeft, {42, -8}, {90, 24}), 20, "")),
                               picture("stageArrow", edge(topLeft, {134, -10}, {18, 18}), "icon.forward"),
                               leftText(label("nextStageObj", edge(topLeft, {156, -8}, {98, 24}), 20, "", gold)),
                               std::move(progress),
                               leftText(hidden(label("maxedOutText", edge(bottomLeft, {16, 8}, {350, 26}), 20,
                                                     "as good as it gets", gold))),
                               std::move(key)}};
    return faded(std::move(board));
}

/// 13 by 8 paints: the first lies at the lower right.
Element paints(const game::Paints& colours) {
    constexpr float width = 28.4f, height = 27.5f;
    Element field = group("colorPicker", edge(bottom, {0, 10}, {13 * width, 8 * height}), {});
    // Counts from right to left, then upwards. With 13 columns, paint 14 falls into column 1 and
    // row 1, centred 42.6 from the right and 41.25 from the bottom. The index is also the argument
    // of setColor, so the order of the colours is part of their meaning.
    for (size_t i = 0; i < colours.size(); ++i) {
        const auto column = static_cast<float>(i % paintPanel::columns),
                   row = static_cast<float>(i / paintPanel::columns);
        field.children.push_back({.kind = ElementKind::button,
                                  .name = "paint",
                                  .place = at(bottomRight, {-(column + 0.5f) * width, (row + 0.5f) * height}, {25, 23}),
                                  .sprite = "paint",
                                  .colour = game::tint(colours[i], false),
                                  .press = "setColor",
                                  .arguments = {static_cast<int>(i)}});
    }
    // The frame is the 25 by 23 of a paint with 4 more on every side, and must be free to stretch
    // to that. It comes after the paints to lie over them.
    Element frame = picture("colorSelector", at(middle, {0, 0}, {33, 31}), "paint.frame");
    frame.keepShape = false;
    field.children.push_back(std::move(frame));
    field.setUp = [](SceneObject& paints) { paints.add<platform::Selectable>(); };
    Element spray = hidden(styled(button("sprayButton", edge(topRight, {-14, -8}, {150, 42}), "spray", "purchaseColor"),
                                  "buttonYellow", "icon.spray"));
    spray.textSize = 20;
    spray = reaching(std::move(spray), {0, 12});  // the paints below it lie on top
    spray.children.push_back(price());
    // Lies last on the board and is touchable, so while it is active it catches the touches meant
    // for the paints beneath.
    Element closed{.kind = ElementKind::image,
                   .name = "colorPickerDisabled",
                   .place = fill(4, 4, 50, 4),
                   .active = false,
                   .colour = vectorOf(ink::navy, 0.75f),
                   .touchable = true};
    // The spray key reaches 8 + 42 + 12 = 62 down from the top, while the field begins at 282 - 10
    // - 220 = 52. The field must therefore stay behind the key in this list, or the upper paints
    // would lose touches to it. The key also covers the price in the corner once it is shown, and
    // so brings its own.
    Element board{.kind = ElementKind::image,
                  .name = "panel3",
                  .place = edge(top, {0, -160}, {panelWidth, 282}),
                  .sprite = "panel",
                  .touchable = true,
                  .children = {leftText(label("paintTitle", edge(topLeft, {16, -12}, {190, 30}), 24, "paint")),
                               price(edge(topRight, {-16, -16}, {46, 24})), std::move(spray), std::move(field),
                               std::move(closed)}};
    return faded(std::move(board));
}

/// Keys select the row as a whole, which one sees at the frame around the chosen skin.
Element skinRow(const char* name, const char* click, const char* frame, float y) {
    Element row = group(name, at(bottom, {0, y}, {368, 100}), {});
    // Slots of 92 are centred at 46, 138, 230 and 322, so four of them fill the row's 368 exactly.
    for (int skin = 0; skin < skinPanel::skins; ++skin) {
        Element slot{.kind = ElementKind::button,
                     .name = "skin",
                     .place = at(left, {46 + 92 * static_cast<float>(skin), 0}, {86, 96}),
                     .sprite = "entry",
                     .click = click,
                     .arguments = {skin}};
        // Skin 0 has no level to name, so the text on its lock stays empty; skin 2 reads "level
        // 2".
        slot.children = {
            {.kind = ElementKind::rawImage, .name = "figure", .place = fill(6, 6, 6, 6)},
            hidden(group("lock", fill(),
                         {picture("", at(middle, {0, 10}, {34, 34}), "icon.lock"),
                          label("", at(bottom, {0, 16}, {76, 22}), 16, skin ? "level " + std::to_string(skin) : "")}))};
        row.children.push_back(std::move(slot));
    }
    Element mark{.kind = ElementKind::image, .name = frame, .place = fill(-2, -2, -2, -2), .sprite = "card.frame"};
    mark.children = {picture("", at(topRight, {-14, -14}, {24, 24}), "toggle.mark")};
    // The frame starts on the first skin. It fills its parent with 2 to spare on each side, so it
    // fits whichever slot it is hung into.
    row.children.front().children.push_back(std::move(mark));
    // Needs the children to exist already, since the result of findNamed is used unchecked. The
    // name is held as a bare pointer, so it must outlive the building, as the literals in skins()
    // do.
    row.setUp = [frame](SceneObject& row) {
        auto& choice = row.add<platform::Selectable>();
        choice.face = row.findNamed(frame)->get<platform::SpriteImage>();
        choice.looks.selected = row.engine().interface.sprites.find("card.frame.selected");
    };
    return row;
}

// Shares the name and place of the board in paints(); a half gets one or the other. The upper row
// picks robbers, the lower one police.
Element skins() {
    return faded({.kind = ElementKind::image,
                  .name = "panel3",
                  .place = edge(top, {0, -160}, {panelWidth, 282}),
                  .sprite = "panel",
                  .touchable = true,
                  .children = {picture("", edge(topLeft, {18, -8}, {22, 22}), "icon.coin"),
                               leftText(label("", edge(topLeft, {46, -8}, {200, 24}), 19, "robber")),
                               skinRow("BSkins", "pickBSkin", "BSelector", 200),
                               picture("", edge(topLeft, {18, -138}, {22, 22}), "icon.policeCar"),
                               leftText(label("", edge(topLeft, {46, -138}, {200, 24}), 19, "police")),
                               skinRow("LESkins", "pickLESkin", "LESelector", 66)}});
}

/// The skins' pictures are parts of one that a camera takes of all of them.
void addSkinPictures(skinPanel& skins) {
    constexpr int side = 160;  // pixels
    // The camera stands at a height of 500 and sees no further than 12, so only what is put close
    // before it gets into the picture.
    SceneObject& eye = skins.scene().make("charRenderer");
    eye.setPosition({0, 500, 0});
    auto& camera = eye.add<platform::Camera>();
    camera.orthographic = true;
    camera.size = skinPanel::distance;
    camera.farPlane = 12;
    camera.onRequest = true;
    camera.countsAsEye = camera.shadows = false;
    camera.background = vectorOf(0x33407E);
    // Four by two figures of 160 pixels each: 640 by 320.
    camera.target = platform::Texture::forCamera(4 * side, 2 * side);
    skins.charRenderer = camera;
    int number = 0;
    for (auto* picture : skins.object().allInChildren<platform::RawImage>(true)) {
        // Numbers 0 to 3 take the upper half of the texture, 4 to 7 the lower. Number 5, for
        // example, shows the part from (0.25, 0) to (0.5, 0.5). The figures have to stand before
        // the camera in the same order as the pictures in the tree.
        const vec2 from(static_cast<float>(number % 4) / 4, number < 4 ? 0.5f : 0);
        picture->texture = camera.target;
        picture->part = {from, from + vec2(0.25f, 0.5f)};
        ++number;
    }
}

}  // namespace

void addWorkshop(SceneObject& half, bool isForPeople, std::span<const char* const> gains) {
    auto& upgrading = half.add<game::upgradePanel>();
    upgrading.burst = half.engine().resources.load("collection/sparks");
    // For vehicles both sounds stay as upgradePanel has them.
    if (isForPeople) upgrading.stepSound = "upgradeChar", upgrading.levelSound = "uitbouwPerson";

    // People get the left half of the parent, 0 to 0.5, and vehicles the right, 0.5 to 1.
    const float left = isForPeople ? 0 : 0.5f;
    // The height of 450 in the upright place holds the lowest board, which ends at 160 + 282 =
    // 442.
    SceneObject& panels = platform::buildElement(
        half, upright(hidden(group("panels", {{left, 0}, {left + 0.5f, 1}, top, {0, 0}, {0, 0}}, {})),
                      edge(top, {0, -66}, {panelWidth, 450}), 1.65f, 16 / 9.0f));  // above the model
    platform::buildElement(panels, cards(), &upgrading);
    platform::buildElement(panels, upgrades(gains), &upgrading);
    if (isForPeople) {
        auto& wardrobe = half.add<skinPanel>();
        platform::buildElement(panels, skins(), &wardrobe);
        // Has to follow the building of the skins, since it looks for their pictures among the
        // children of this half.
        addSkinPictures(wardrobe);
        return;
    }
    auto& colours = half.add<paintPanel>();
    SceneObject& board = platform::buildElement(panels, paints(half.engine().tables.get<game::Paints>()), &colours);
    // Collects the buttons in the order of the paints, so that a position in colorButton is also
    // the index of its colour. The check of the name leaves out the frame, which is a child of the
    // same field.
    for (SceneObject* field : board.findNamed("colorPicker")->children())
        if (field->name == "paint") colours.colorButton.emplace_back(field);
}

}  // namespace content
