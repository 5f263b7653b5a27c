#include "content/screens/selectionScreen.h"

#include <span>

#include "collection/selection/carSelector.h"
#include "collection/selection/characterSelectGui.h"
#include "collection/selection/inputControllerSelect.h"
#include "collection/selection/paintPanel.h"
#include "collection/selection/personSelector.h"
#include "collection/selection/selectionHalf.h"
#include "collection/selection/skinPanel.h"
#include "collection/selection/upgradePanel.h"
#include "content/interface/style.h"
#include "content/screens/animations.h"
#include "content/screens/elements.h"
#include "content/vehicles/vehicleRow.h"
#include "platform/engine.h"
#include "platform/render/camera.h"
#include "platform/widgets/button.h"
#include "platform/widgets/canvas.h"
#include "platform/widgets/canvasGroup.h"
#include "platform/widgets/rawImage.h"
#include "platform/widgets/spriteImage.h"
#include "services/fadePanel.h"
#include "ui/btnSelect.h"
#include "ui/makeGuiSafe.h"
#include "ui/screenLabels.h"

namespace content {

using game::paintPanel;
using game::selectionHalf;
using game::skinPanel;
using game::upgradePanel;
using platform::SceneObject;
using platform::Text;
using platform::vec3;

namespace {

/// The whole screen, but for what the case covers.
SceneObject& addSafeArea(SceneObject& canvas, const char* name) {
    SceneObject& area = platform::buildElement(canvas, group(name, fill(), {}));
    area.add<game::makeGuiSafe>();
    return area;
}

Element leftText(Element text) {
    text.across = Text::Across::left;
    return text;
}

/// What something costs: a card of the vehicle's or character's rarity, on a dark tag.
Element price(const Place& place) {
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

// --- the card of what is selected

/// What the vehicle or character can do now, and behind it, paler, what upgrades can add.
Element statBar(int number, const char* icon, vec4 colour) {
    const auto bar = [&](const std::string& name, float opacity) {
        Element slider{.kind = ElementKind::slider,
                       .name = name + std::to_string(number),
                       .place = fill(),
                       .colour = vec4(vec3(colour) * opacity, 1),
                       .gauge = true};
        return slider;
    };
    Element now = bar("stat", 1);
    now.setUp = [](SceneObject& slider) {  // lies on the other one
        slider.findNamed("bar")->get<platform::SpriteImage>()->colour.a = 0;
    };
    const float y = 9 + 15.5f * static_cast<float>(2 - number);
    return group("", {{0, 0}, {1, 0}, middle, {0, y}, {0, 14}},
                 {picture("", at(left, {8, 0}, {17, 17}), icon),
                  group("", fill(22, 0, 1, 1), {bar("extra", 0.5f), std::move(now)})});
}

struct Side {
    bool isRight;
    const char* stats[3];
    const char* workshop;
    float column() const { return isRight ? 0.75f : 0.25f; }
};
constexpr Side vehicleSide{false, {"icon.boost", "icon.steering", "icon.heart"}, "icon.spray"};
constexpr Side characterSide{true, {"icon.runner", "icon.swimmer", "icon.heart"}, "icon.shirt"};

/// Beside it, towards the middle of the screen, lies the way to the workshop; upright, on it.
Element selectedCard(const Side& side) {
    const vec4 yellow = vectorOf(ink::yellow), sky = vectorOf(ink::sky), red = vectorOf(ink::red);
    Element title = group("", edge(topLeft, {14, -5}, {180, 52}),
                          {leftText(label("characterName", edge(topLeft, {0, 0}, {180, 30}), 25, "")),
                           picture("rarityIcon", edge(topLeft, {0, -30}, {16, 16}), "rarity.common"),
                           leftText(label("rarityText", edge(topLeft, {20, -28}, {150, 20}), 17, ""))});
    Element stats =
        group("stats", edge(bottomLeft, {14, 8}, {176, 50}),
              {statBar(0, side.stats[0], yellow), statBar(1, side.stats[1], sky), statBar(2, side.stats[2], red)});
    Element choose = styled(button("btnPlay", edge(right, {-8, 0}, {102, 64}), "choose", "playBtn"), "buttonGreen");
    choose.textSize = 22;
    Element lost = hidden(picture("notOwned", edge(right, {-38, 0}, {42, 42}), "icon.lock"));
    const float inwards = side.isRight ? -1 : 1;
    Element board{.kind = ElementKind::image,
                  .place = side.isRight ? fill(72, 0, 0, 0) : fill(0, 72, 0, 0),
                  .sprite = "panel",
                  .children = {upright(std::move(title), edge(topLeft, {14, -6}, {180, 52}), 1.2f),
                               upright(std::move(stats), edge(bottomLeft, {14, 84}, {320, 50})),
                               upright(std::move(choose), at(bottom, {-36 * inwards, 42}, {250, 62})),
                               upright(std::move(lost), at(bottom, {-36 * inwards, 42}, {52, 52}))}};

    Element workshop = iconButton("popupToggle", edge(side.isRight ? left : right, {0, 0}, {66, 66}), side.workshop,
                                  "toggleUpgradePopup");
    workshop.children = {hidden(group("upgradeNotyObj", at(topRight, {-5, -5}, {28, 28}),
                                      {picture("", fill(), "badge"), label("", fill(2, 2, 2, 2), 16, "1")}))};
    return upright(group("card", at({side.column(), 0}, {0, 66}, {380, 112}),
                         {upright(std::move(board), fill()),
                          upright(std::move(workshop),
                                  at(side.isRight ? bottomLeft : bottomRight, {-44 * inwards, 42}, {62, 62}))}),
                   at({side.column(), 0}, {0, 124}, {348, 200}), 1.12f);
}

/// What remains of the card when the choice is made.
Element chosen(const Side& side) {
    Element sign = hidden(group("chosen", at({side.column(), 0}, {0, 74}, {360, 80}),
                                {label("chosenName", at(top, {0, -20}, {350, 40}), 34, ""),
                                 picture("", at(bottom, {-46, 18}, {34, 34}), "toggle.mark"),
                                 leftText(label("chosenRarity", at(bottom, {104, 18}, {250, 28}), 22, ""))}));
    sign.setUp = popIn();
    return upright(std::move(sign), at({side.column(), 0.5f}, {0, -250}, {360, 80}), 1.1f);
}

// --- the workshop

Element faded(Element panel) {
    panel.setUp = [before = std::move(panel.setUp)](SceneObject& object) {
        if (before) before(object);
        object.add<platform::CanvasGroup>().alpha = 0;
        object.add<game::fadePanel>();
    };
    return panel;
}

constexpr float panelWidth = 388;  // of the workshop: half a screen

Element cards() {
    constexpr float width = 72;  // the way back lies beside them
    Element row = group("panel1", edge(topRight, {-6, -18}, {4 * width, 34}), {});
    constexpr const char* names[] = {"commonUpgradeValue", "rareUpgradeValue", "epicUpgradeValue",
                                     "legendaryUpgradeValue"};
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
    for (float x = width / 2; x < 3 * width; x += width) {
        Element empty = picture("", at(left, {x, 0}, {13, 13}), "ring"), mark = empty;
        empty.colour = vectorOf(ink::steel);
        mark.sprite = "slider.knob";
        places.children.push_back(std::move(empty));
        marks.children.push_back(std::move(mark));
    }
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
    for (float x = 34; const char* gain : gains) {
        progress.children.push_back(picture("", at(right, {x, 0}, {20, 20}), gain));
        x += 23;
    }
    Element key = styled(button("upgradeButton", at(right, {-68, 0}, {116, 50}), "upgrade", "upgrade"), "buttonYellow");
    key.textSize = 20;
    key.children = {price()};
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
Element paints() {
    constexpr float width = 28.4f, height = 27.5f;
    Element field = group("colorPicker", edge(bottom, {0, 10}, {13 * width, 8 * height}), {});
    const game::Paints& colours = paintColours();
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
    Element frame = picture("colorSelector", at(middle, {0, 0}, {33, 31}), "paint.frame");
    frame.keepShape = false;
    field.children.push_back(std::move(frame));
    field.setUp = [](SceneObject& paints) { paints.add<platform::Selectable>(); };
    Element spray = hidden(styled(button("sprayButton", edge(topRight, {-14, -8}, {150, 42}), "spray", "purchaseColor"),
                                  "buttonYellow", "icon.spray"));
    spray.textSize = 20;
    spray.children = {price()};
    Element closed{.kind = ElementKind::image,
                   .name = "colorPickerDisabled",
                   .place = fill(4, 4, 50, 4),
                   .active = false,
                   .colour = vectorOf(ink::navy, 0.75f),
                   .touchable = true};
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
    for (int skin = 0; skin < skinPanel::skins; ++skin) {
        Element slot{.kind = ElementKind::button,
                     .name = "skin",
                     .place = at(left, {46 + 92 * static_cast<float>(skin), 0}, {86, 96}),
                     .sprite = "entry",
                     .click = click,
                     .arguments = {skin}};
        slot.children = {
            {.kind = ElementKind::rawImage, .name = "figure", .place = fill(6, 6, 6, 6)},
            hidden(group("lock", fill(),
                         {picture("", at(middle, {0, 10}, {34, 34}), "icon.lock"),
                          label("", at(bottom, {0, 16}, {76, 22}), 16, skin ? "level " + std::to_string(skin) : "")}))};
        row.children.push_back(std::move(slot));
    }
    Element mark{.kind = ElementKind::image, .name = frame, .place = fill(-2, -2, -2, -2), .sprite = "card.frame"};
    mark.children = {picture("", at(topRight, {-14, -14}, {24, 24}), "toggle.mark")};
    row.children.front().children.push_back(std::move(mark));
    row.setUp = [frame](SceneObject& row) {
        auto& choice = row.add<platform::Selectable>();
        choice.face = row.findNamed(frame)->get<platform::SpriteImage>();
        choice.looks.selected = row.engine().interface.sprites.find("card.frame.selected");
    };
    return row;
}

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
    SceneObject& eye = skins.scene().make("charRenderer");
    eye.setPosition({0, 500, 0});
    auto& camera = eye.add<platform::Camera>();
    camera.orthographic = true;
    camera.size = skinPanel::distance;
    camera.farPlane = 12;
    camera.onRequest = true;
    camera.countsAsEye = camera.shadows = false;
    camera.background = vectorOf(0x33407E);
    camera.target = platform::Texture::forCamera(4 * side, 2 * side);
    skins.charRenderer = camera;
    int number = 0;
    for (auto* picture : skins.object().allInChildren<platform::RawImage>(true)) {
        const vec2 from(static_cast<float>(number % 4) / 4, number < 4 ? 0.5f : 0);
        picture->texture = camera.target;
        picture->part = {from, from + vec2(0.25f, 0.5f)};
        ++number;
    }
}

// --- the whole

selectionHalf& addHalf(SceneObject& canvas, const Side& side, game::modelList& list) {
    SceneObject& root = addSafeArea(canvas, side.isRight ? "characterHalf" : "vehicleHalf");
    auto& half = root.add<selectionHalf>();
    auto& upgrading = root.add<upgradePanel>();
    half.list = list;
    upgrading.burst = root.engine().resources.load("collection/sparks");
    if (side.isRight) upgrading.stepSound = "upgradeChar", upgrading.levelSound = "uitbouwPerson";

    const float x = side.isRight ? 1 : 0;
    platform::buildElement(root, selectedCard(side), &half);
    platform::buildElement(root, chosen(side), &half);
    Element description = label("characterNameDescription", at({side.column(), 0}, {0, 138}, {360, 26}), 17, "");
    platform::buildElement(root, upright(std::move(description), at({side.column(), 0}, {0, 256}, {340, 40}), 1.1f),
                           &half);
    const vec2 corner(x, 1);
    Element own = group("unlockedAmount", edge(corner, {side.isRight ? -16 : 16, side.isRight ? -16 : -84}, {120, 36}),
                        {across(label("unlockedAmountText", fill(0, 38, 0, 0), 22, ""), Text::Across::right),
                         picture("", at(right, {-16, 0}, {32, 32}), side.isRight ? "icon.shirt" : "icon.garage")});
    const Place below = edge(corner, {own.place.position.x, side.isRight ? -16 : -108}, own.place.size);
    platform::buildElement(root, upright(std::move(own), below, 1.2f), &half);

    SceneObject& panels = platform::buildElement(
        root, upright(hidden(group("panels", {{0.5f - x / 2, 0}, {1 - x / 2, 1}, top, {0, 0}, {0, 0}}, {})),
                      edge(top, {0, -66}, {panelWidth, 450}), 1.65f));
    platform::buildElement(panels, cards(), &upgrading);
    const char* const skin[] = {side.workshop};  // all that people gain
    platform::buildElement(panels, side.isRight ? upgrades(skin) : upgrades(side.stats), &upgrading);
    if (side.isRight) {
        auto& wardrobe = root.add<skinPanel>();
        platform::buildElement(panels, skins(), &wardrobe);
        addSkinPictures(wardrobe);
    } else {
        auto& colours = root.add<paintPanel>();
        SceneObject& board = platform::buildElement(panels, paints(), &colours);
        for (SceneObject* field : board.findNamed("colorPicker")->children())
            if (field->name == "paint") colours.colorButton.emplace_back(field);
    }
    return half;
}

/// Hides the change of scenes.
void addCurtain(game::characterSelectGui& gui) {
    Element turning = picture("", at(bottomRight, {-54, 54}, {60, 60}), "icon.hubcap");
    turning.setUp = spin();
    cover()(addScreen(gui.object(), "canvasLoad", 100,
                      {{.kind = ElementKind::image,
                        .place = fill(),
                        .colour = vec4(0.04f, 0.05f, 0.1f, 1),
                        .children = {std::move(turning)}}},
                      gui));
}

/// Both halves have parts of the same names, so each component looks below its own object.
void bindParts(SceneObject& owner) {
    for (const auto& part : owner.components())
        if (auto* fields = dynamic_cast<game::LayoutFields*>(part.get()))
            for (const std::string& name : fields->bindFields(owner))
                owner.engine().log.error("the selection screen lacks " + name);
}

}  // namespace

void addSelectionScreen(game::carSelector& vehicles, game::personSelector& characters) {
    platform::Scene& scene = vehicles.scene();
    const platform::Scene::Birth birth(scene);
    SceneObject& hub = scene.makeTagged("characterSelectGui");
    auto& gui = hub.add<game::characterSelectGui>();
    hub.add<game::inputControllerSelect>();
    SceneObject& screen = addScreen(hub, "selectionScreen", 0, {}, gui);
    screen.get<platform::Canvas>()->reference = {800, 450};  // a card and a panel of the workshop fit side by side
    platform::buildElement(screen, {.kind = ElementKind::image,
                                    .name = "divider",
                                    .place = {{0.5f, 0}, {0.5f, 1}, middle, {0, 0}, {5, 0}},
                                    .colour = vectorOf(ink::dark)});
    gui.vehicles = addHalf(screen, vehicleSide, vehicles);
    gui.characters = addHalf(screen, characterSide, characters);
    gui.vehicles->other = gui.characters;
    gui.characters->other = gui.vehicles;
    platform::buildElement(addSafeArea(screen, "back"),
                           grown(iconButton("returnButton", edge(topLeft, {16, -16}, {56, 56}), "icon.back", "goBack")),
                           &gui);
    for (auto* key : screen.allInChildren<platform::Button>(true)) {
        key->object().add<game::btnSelect>();
        if (SceneObject* text = key->object().findNamed("text")) text->get<Text>()->wraps = false;  // it shrinks
    }
    screen.add<game::screenLabels>();
    addCurtain(gui);
    for (SceneObject* owner : {&hub, &gui.vehicles->object(), &gui.characters->object()}) bindParts(*owner);
}

}  // namespace content
