/*
 * Builds the screen where a vehicle and a character are chosen, as two halves made by the same
 * functions from a constant Side. A half has a root of its own with a selectionHalf on it, and
 * below that a card, a sign for the finished choice, a description, an amount and a workshop.
 * addSelectionScreen makes the hub with its gui, then both halves, links them to each other,
 * treats all keys alike and hides everything behind a curtain. Fields are bound last, by name, and
 * for each owner apart, as the halves repeat the same names.
 */
#include "content/screens/selectionScreen.h"

#include "collection/selection/carSelector.h"
#include "collection/selection/characterSelectGui.h"
#include "collection/selection/inputControllerSelect.h"
#include "collection/selection/personSelector.h"
#include "collection/selection/selectionHalf.h"
#include "content/interface/style.h"
#include "content/screens/animations.h"
#include "content/screens/elements.h"
#include "content/screens/workshop.h"
#include "platform/engine.h"
#include "platform/widgets/button.h"
#include "platform/widgets/canvas.h"
#include "platform/widgets/spriteImage.h"
#include "ui/btnSelect.h"
#include "ui/makeGuiSafe.h"
#include "ui/screenLabels.h"

namespace content {

using game::selectionHalf;
using platform::SceneObject;
using platform::vec3;

namespace {

/// The whole screen, but for what the case covers.
SceneObject& addSafeArea(SceneObject& canvas, const char* name) {
    SceneObject& area = platform::buildElement(canvas, group(name, fill(), {}));
    area.add<game::makeGuiSafe>();
    return area;
}

// --- the card of what is selected

/// What the vehicle or character can do now, and behind it, paler, what upgrades can add.
Element statBar(int number, const char* icon, vec4 colour) {
    // Opacity here scales the colour itself while alpha stays 1: at 0.5 red, green and blue are
    // halved, and nothing behind the bar shines through.
    const auto bar = [&](const std::string& name, float opacity) {
        Element slider{.kind = ElementKind::slider,
                       .name = name + std::to_string(number),
                       .place = fill(),
                       .colour = vec4(vec3(colour) * opacity, 1),
                       .gauge = true};
        return slider;
    };
    Element now = bar("stat", 1);
    // This bar comes second and covers the one for upgrades, so its empty part is made clear;
    // otherwise the longer bar below would not be seen.
    now.setUp = [](SceneObject& slider) {  // lies on the other one
        slider.findNamed("bar")->get<platform::SpriteImage>()->colour.a = 0;
    };
    // Counts from the foot upwards: bar 2 lies at 9, bar 1 at 24.5, bar 0 at 40. Bars are 14 high,
    // which leaves 1.5 between them, and the top one ends at 47 of the 50 that "stats" has.
    const float y = 9 + 15.5f * static_cast<float>(2 - number);
    return group("", {{0, 0}, {1, 0}, middle, {0, y}, {0, 14}},
                 {picture("", at(left, {8, 0}, {17, 17}), icon),
                  group("", fill(22, 0, 1, 1), {bar("extra", 0.5f), std::move(now)})});
}

// What differs between the halves. The pictures in stats go with the bars 0 to 2 in this order,
// and column gives the middle of the half as a share of the screen's width.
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
    // Lies where the choose key lies, to stand in for it. Upright, the card is 348 wide and this
    // key 322, from 13 to 335: it covers the choose key, 13 to 263, and the workshop key beside
    // it, 273 to 335.
    Element lost = hidden(menuKey("notOwned", choose.place, "buttonGrey", "icon.lock", ""));
    lost.setUp = [](SceneObject& key) { key.get<platform::Button>()->interactable = false; };
    // The sign of a step towards the middle of the screen: to the right for vehicles, to the left
    // for characters.
    const float inwards = side.isRight ? -1 : 1;
    // The side towards the middle gives up 72 for the workshop key, which is 66 wide, so 6 stay
    // free between them.
    Element board{.kind = ElementKind::image,
                  .place = side.isRight ? fill(72, 0, 0, 0) : fill(0, 72, 0, 0),
                  .sprite = "panel",
                  .children = {upright(std::move(title), edge(topLeft, {14, -6}, {180, 52}), 1.2f),
                               upright(std::move(stats), edge(bottomLeft, {14, 84}, {320, 50})),
                               upright(std::move(choose), at(bottom, {-36 * inwards, 42}, {250, 62})),
                               upright(std::move(lost), at(bottom, {0, 42}, {322, 62}))}};

    Element workshop = iconButton("popupToggle", edge(side.isRight ? left : right, {0, 0}, {66, 66}), side.workshop,
                                  "toggleUpgradePopup");
    workshop = reaching(std::move(workshop), vec2(9));
    // Added to what iconButton made, since assigning the children could lose the icon.
    workshop.children.push_back(hidden(group("upgradeNotyObj", at(topRight, {-5, -5}, {28, 28}),
                                             {picture("", fill(), "badge"), label("", fill(2, 2, 2, 2), 16, "1")})));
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

// --- the whole

selectionHalf& addHalf(SceneObject& canvas, const Side& side, game::modelList& list) {
    // The component comes before the parts, because they are built with it as their owner.
    SceneObject& root = addSafeArea(canvas, side.isRight ? "characterHalf" : "vehicleHalf");
    auto& half = root.add<selectionHalf>();
    half.list = list;
    platform::buildElement(root, selectedCard(side), &half);
    platform::buildElement(root, chosen(side), &half);
    Element description = label("characterNameDescription", at({side.column(), 0}, {0, 138}, {360, 26}), 17, "");
    platform::buildElement(root, upright(std::move(description), at({side.column(), 0}, {0, 256}, {340, 40}), 1.1f),
                           &half);
    // Both amounts hang from the outer top corner, but the left one has to clear the return key,
    // which starts 16 below the top and is 56 high: it ends at 72, and the amount begins at 84.
    // Upright, where that key is grown, the amount begins at 108.
    const vec2 corner(side.isRight ? 1 : 0, 1);
    Element own = group("unlockedAmount", edge(corner, {side.isRight ? -16 : 16, side.isRight ? -16 : -84}, {120, 36}),
                        {rightText(label("unlockedAmountText", fill(0, 38, 0, 0), 22, "")),
                         picture("", at(right, {-16, 0}, {32, 32}), side.isRight ? "icon.shirt" : "icon.garage")});
    // Has to be worked out before own is moved away in the next call.
    const Place below = edge(corner, {own.place.position.x, side.isRight ? -16 : -108}, own.place.size);
    platform::buildElement(root, upright(std::move(own), below, 1.2f), &half);

    const char* const skin[] = {side.workshop};  // all that people gain
    // The whole call is chosen rather than its last argument: the arrays have one and three
    // entries, and a conditional between them would leave a bare pointer without the length.
    side.isRight ? addWorkshop(root, true, skin) : addWorkshop(root, false, side.stats);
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
    // Components without layout fields are passed over. A name that bindFields gives back is a
    // part it did not find; it is logged, and the binding goes on with the rest.
    for (const auto& part : owner.components())
        if (auto* fields = dynamic_cast<game::LayoutFields*>(part.get()))
            for (const std::string& name : fields->bindFields(owner))
                owner.engine().log.error("the selection screen lacks " + name);
}

}  // namespace

void addSelectionScreen(game::carSelector& vehicles, game::personSelector& characters) {
    platform::Scene& scene = vehicles.scene();
    // Named so that it lives to the end of the function and spans all that is made and bound
    // below; a temporary would be gone after this line.
    const platform::Scene::Birth birth(scene);
    SceneObject& hub = scene.makeTagged("characterSelectGui");
    auto& gui = hub.add<game::characterSelectGui>();
    hub.add<game::inputControllerSelect>();
    SceneObject& screen = addScreen(hub, "selectionScreen", 0, {}, gui);
    // At this width a half has 400, so a card of 380 leaves 10 on either side.
    screen.get<platform::Canvas>()->reference = {800, 450};  // a card and a panel of the workshop fit side by side
    platform::buildElement(screen, {.kind = ElementKind::image,
                                    .name = "divider",
                                    .place = {{0.5f, 0}, {0.5f, 1}, middle, {0, 0}, {5, 0}},
                                    .colour = vectorOf(ink::dark)});
    gui.vehicles = addHalf(screen, vehicleSide, vehicles);
    gui.characters = addHalf(screen, characterSide, characters);
    // The halves refer to each other, so both have to exist before either link can be set.
    gui.vehicles->other = gui.characters;
    gui.characters->other = gui.vehicles;
    platform::buildElement(addSafeArea(screen, "back"),
                           grown(iconButton("returnButton", edge(topLeft, {16, -16}, {56, 56}), "icon.back", "goBack")),
                           &gui);
    // Runs after the halves and the return key are built, so that it meets the keys of the
    // workshops too. The curtain belongs to the hub, not to this screen, and stays out of it. Keys
    // that show just an icon may have no text, hence the test.
    for (auto* key : screen.allInChildren<platform::Button>(true)) {
        key->object().add<game::btnSelect>();
        if (SceneObject* text = key->object().findNamed("text"))
            text->get<platform::Text>()->wraps = false;  // it shrinks
    }
    screen.add<game::screenLabels>();
    addCurtain(gui);
    // Comes last, since a field can be bound only to a part that is already there. The hub is
    // searched for the gui, and each half from its own root, so that a name leads to the part on
    // the right side.
    for (SceneObject* owner : {&hub, &gui.vehicles->object(), &gui.characters->object()}) bindParts(*owner);
}

}  // namespace content
