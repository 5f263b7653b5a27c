/*
 * Builds what lies behind and before a present, as two screens that belong to the given reveal.
 * Behind are a dark sheet that takes touches, a glow for each rarity and the rays; in front are
 * the purse, the texts, three upgrade cards, the keys and a dozen coins. Much of the front starts
 * hidden or lies on the same spot as something else, so it takes the running reveal to choose what
 * shows. The rays are shared with the podium and the prize machine.
 */
#include "content/interface/style.h"
#include "content/screens/animations.h"
#include "content/screens/elements.h"
#include "content/screens/screens.h"
#include "platform/widgets/canvas.h"
#include "ui/besideText.h"
#include "ui/flyingCoins.h"
#include "ui/presentReveal.h"

namespace content {

namespace {

// The glows follow the order of rarityStyles and have no names, so a glow is known by its index,
// which is that of its rarity in the table. They fill the same square and lie on one another.
Element shining(std::string name) {
    Element lights = group(std::move(name), at(middle, {0, 10}, vec2(1100)), {});
    for (const RarityStyle& style : rarityStyles)
        lights.children.push_back(
            {.kind = ElementKind::image, .place = fill(), .sprite = "glow", .colour = vectorOf(style.colour, 0.8f)});
    return lights;
}

/// Three upgrade cards, each with its amount below it.
Element upgradeCards() {
    Element cards = group("presentCards", at(middle, {0, 24}, {2, 2}), {});
    // Places -1, 0 and 1 give -170, 0 and 170 across; cards of 150 leave gaps of 20.
    for (int place = -1; place <= 1; ++place) {
        Element card = hidden(picture("", at(middle, {170 * static_cast<float>(place), 0}, {150, 150}), "upgrade.0"));
        card.children = {label("", at(bottom, {0, -34}, {150, 60}), 54, "")};
        card.setUp = popIn();
        cards.children.push_back(std::move(card));
    }
    return cards;
}

}  // namespace

// Returned by value, so a backdrop that calls this gets an image of its own, with its own turning.
Element rays() {
    Element result{.kind = ElementKind::image,
                   .place = at(middle, {0, 10}, vec2(1300)),
                   .sprite = "rays",
                   .colour = vectorOf(ink::dark, 0.85f)};
    result.setUp = turnSlowly();
    return result;
}

void addPresentScreens(platform::SceneObject& parent, game::presentReveal& reveal) {
    constexpr const char* keys[] = {"buttonGreen", "button", "buttonPurple", "buttonYellow", "buttonPink"};
    Element open = group("openGiftButton", at(bottom, {0, 60}, {226, 74}), {});
    for (const char* key : keys) {
        // The five faces fill the same group and differ in style alone: text, click and the touch
        // area below are equal. The group holds the place, so a face can be swapped without moving
        // the key.
        Element face = styled(button("", fill(), "open", "open"), key);
        face.textSize = 36;
        // Negative margins enlarge the area: 140 more on both sides and 520 upwards make 226 by 74
        // into 506 by 594. It has no colour, so it takes touches unseen.
        face.children = {{.kind = ElementKind::image,  // most fingers go for the box itself
                          .name = "box",
                          .place = fill(-140, -140, -520, 0),
                          .colour = vec4(0),
                          .touchable = true}};
        open.children.push_back(std::move(face));
    }

    // Takes the place of the open key, and the same upright place further down, as one follows the
    // other. It has to be read here, before open is moved into the screen.
    Element goOn = hidden(styled(button("btnGiftRestart", open.place, "continue", "goOn"), "buttonGreen"));

    Element money = label("presentMoney", at(middle, {-44, 10}, {300, 110}), 96, "", gold);
    Element coin = picture("", at(middle, {0, 0}, {84, 84}), "icon.coin");
    coin.setUp = [](platform::SceneObject& object) { object.add<game::besideText>().behind = true; };
    money.children = {std::move(coin)};
    money.setUp = popIn();
    Element name = label("presentName", at(bottom, {0, 54}, {680, 56}), 46, "");
    name.setUp = popIn(0.2f);
    Element coins = group("presentCoins", at(topRight, {-32, -32}, {2, 2}), {});
    // The coins start hidden on one point in the corner, as children of the group that flyingCoins
    // is added to.
    for (int i = 0; i < 12; ++i)
        coins.children.push_back(hidden(picture("", at(middle, {0, 0}, {34, 34}), "icon.coin")));
    coins.setUp = [](platform::SceneObject& object) { object.add<game::flyingCoins>(); };

    auto& back = addScreen(parent, "presentBack", 70,
                           {{.kind = ElementKind::image,
                             .place = fill(-400, -400, -400, -400),
                             .colour = vectorOf(ink::dark, 0.84f),
                             .touchable = true},
                            shining("presentLight"),
                            rays()},
                           reveal);
    back.get<platform::Canvas>()->place = platform::Canvas::Place::cameras;
    Element title = label("presentTitle", edge(top, {0, -18}, {340, 50}), 36, "");  // beside the coins, or below them
    title = upright(std::move(title), edge(top, {0, -90}, {540, 50}), 1.25f);
    addScreen(parent, "presentFront", 90,
              {purse("presentPurse", 12, 5), std::move(title), std::move(money), std::move(name), upgradeCards(),
               upright(std::move(open), at(bottom, {0, 190}, {226, 74}), 1.3f),
               upright(std::move(goOn), at(bottom, {0, 190}, {226, 74}), 1.3f), std::move(coins)},
              reveal);
}

}  // namespace content
