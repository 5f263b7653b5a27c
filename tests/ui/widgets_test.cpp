/*
 * Tries out small parts of the interface and signs in the streets one at a time, without loading a
 * screen of the game. The fixture supplies a bare canvas on which build sets up the elements that
 * a test describes, and addArrow wires up a pointing arrow. Most tests then let frames or seconds
 * pass and compare sizes, places, pictures or colours, often as ranges. Some repeat their steps,
 * so that nothing left over from the first time goes unnoticed.
 */
#include <fstream>
#include <glm/geometric.hpp>
#include <map>
#include <set>

#include "core/extent.h"
#include "core/layers.h"
#include "gameFixture.h"
#include "ownFolder.h"
#include "platform/render/camera.h"
#include "platform/widgets/layout.h"
#include "platform/widgets/selectable.h"
#include "platform/widgets/spriteImage.h"
#include "platform/widgets/text.h"
#include "run/gameManager.h"
#include "ui/besideText.h"
#include "ui/blinkingButton.h"
#include "ui/flyingCoins.h"
#include "ui/growingButton.h"
#include "ui/pijlScript.h"
#include "ui/pijlScriptItem.h"
#include "ui/playerNames.h"
#include "ui/pointGui.h"
#include "ui/prizeModel.h"
#include "ui/storeWarning.h"

namespace fs = std::filesystem;
using namespace game;
using platform::ElementKind;
using platform::RectTransform;
using platform::vec2;
using platform::vec3;

namespace {

/// Small parts of the screens and signs in the streets, each by itself.
class Widgets : public GameTest {
protected:
    SceneObject& canvas = scene().make("canvas");

    void SetUp() override {
        canvas.add<platform::Canvas>();
        frames(1);
    }
    SceneObject& build(const platform::Element& element) { return platform::buildElement(canvas, element); }
    // The head is a child of the arrow. Any Arrow works that has mainCamera and pijlObj, which
    // serves both arrow types below.
    template <class Arrow>
    Arrow& addArrow(platform::Camera& camera) {
        auto& arrow = scene().make("arrow").add<Arrow>();
        arrow.mainCamera = camera;
        arrow.pijlObj = scene().make("head", &arrow.object());
        return arrow;
    }
};

}  // namespace

TEST_F(Widgets, PicturesStayBesideATextAndBoardsAroundIt) {
    // isBehind is captured by value, because setUp is called when picture has already returned.
    const auto picture = [](bool isBehind) {
        return platform::Element{.place = platform::at(vec2(0.5f), {0, 0}, {20, 20}),
                                 .setUp = [=](SceneObject& object) { object.add<besideText>().behind = isBehind; }};
    };
    SceneObject& label = build({.kind = ElementKind::text,
                                .place = platform::at(vec2(0.5f), {0, 0}, {600, 40}),
                                .text = "30",
                                .children = {picture(false), picture(true)}});
    SceneObject& sign = build({.name = "sign"});
    SceneObject& board = platform::buildElement(sign, {.place = platform::at(vec2(0.5f), {0, 0}, {20, 40})});
    board.add<aroundText>();
    auto& word =
        *platform::buildElement(sign, {.kind = ElementKind::text, .place = platform::at(vec2(0.5f), {0, 0}, {600, 40})})
             .get<platform::Text>();
    float before = 0;
    for (const char* text : {"30", "30000", "30000000000"}) {
        label.get<platform::Text>()->text = word.text = text;
        frames(2);
        const float half = label.get<platform::Text>()->shownWidth() / 2;
        EXPECT_GT(half, before + 5);
        for (const int side : {0, 1}) {
            // Child 0 lies on the left, so its x is turned positive. Pictures are 20 wide, hence
            // place - 10 is the inner edge: with half at 30, a picture at -45 gives 35, which is
            // between 30 and 45.
            const float place = label.child(side)->get<RectTransform>()->anchoredPosition().x * (side ? 1 : -1);
            EXPECT_GT(place - 10, half) << text;
            EXPECT_LT(place - 10, half + 15) << text;
        }
        EXPECT_GT(board.get<RectTransform>()->size().x, 2 * half);
        EXPECT_LT(board.get<RectTransform>()->size().x, 2 * half + 60);
        before = half;
    }
}

TEST_F(Widgets, AKeyThatCallsBlinksAndRestsAsItWas) {
    const auto& key = build({.kind = ElementKind::button, .sprite = "buttonGreen", .setUp = [](SceneObject& object) {
                                 object.add<blinkingButton>();
                             }});
    auto& calls = key.get<blinkingButton>()->calls;
    // face and pressed are references and follow the live fields; own and ownPressed are copies of
    // how the key looks at rest.
    const auto& face = key.get<platform::SpriteImage>()->sprite;
    const auto& pressed = key.get<platform::Selectable>()->looks.pressed;
    frames(2);
    const auto own = face, ownPressed = pressed;
    ASSERT_TRUE(own);
    for (int times = 0; times < 2; ++times) {
        calls = true;
        std::map<platform::SpritePtr, int> seen;
        // Counts the frames of each picture. The two share 132 frames evenly, about 66 each.
        for (int i = 0; i < 132; ++i, frames(1)) ++seen[face];
        EXPECT_EQ(seen.size(), 2u);
        EXPECT_NEAR(seen[own], 66, 3) << "half of the time";
        EXPECT_TRUE(seen.contains(engine.interface.sprites.find("buttonRed")));
        // Stops the call while the other picture is up, the case in which the key has something to
        // put back. The second round would fail if the wrong picture had been kept as its own.
        until([&] { return face != own; }, 2);
        calls = false;
        frames(2);
        EXPECT_EQ(face, own);
        EXPECT_EQ(pressed, ownPressed);
    }
}

TEST_F(Widgets, AGrownKeySaysWhatWaitsUntilItShrinks) {
    const auto& key = build({.place = platform::at(vec2(0.5f), {0, 0}, {80, 80}),
                             .setUp = [](SceneObject& object) { object.add<growingButton>(); },
                             .children = {{.name = "words", .active = false}}});
    auto& grower = *key.get<growingButton>();
    const auto width = [&] { return key.get<RectTransform>()->size().x; };
    const auto speaks = [&] { return key.child(0)->isActive(); };
    for (int times = 0; times < 2; ++times) {
        frames(30);
        EXPECT_EQ(width(), 80);
        grower.grow();
        frames(10);
        EXPECT_TRUE(width() > 90 && width() < 270 && !speaks()) << "on its way there is no room";
        frames(60);
        EXPECT_TRUE(width() > 270 && speaks());
        // Takes effect at once: the test lets no frame pass before it looks.
        grower.shrink();
        EXPECT_TRUE(width() == 80 && !speaks());
    }
}

/// Out of the middle of the screen they leave slowly, each in a direction of its own.
TEST_F(Widgets, CoinsFlyOneAfterTheOtherToTheirPlace) {
    // The coins start in the middle of the screen, which from the holder is (-500, -250), about
    // 559 away. Their local position is therefore the way still to go and shrinks towards 0.
    auto& holder = build({.place = platform::at(vec2(0.5f), {500, 250}, {20, 20}), .children = {{}, {}, {}}});
    auto& coins = holder.add<flyingCoins>();
    for (SceneObject* coin : holder.children()) coin->setActive(false);
    frames(5);
    const auto flying = [&] { return std::ranges::count_if(holder.children(), &SceneObject::isActive); };
    EXPECT_EQ(flying(), 0);
    coins.fly();
    frames(2);
    EXPECT_EQ(flying(), 1);
    const float far = glm::length(holder.child(0)->localPosition());
    frames(8);
    EXPECT_EQ(flying(), 3);
    frames(13);  // half of the time
    // Slow at first and fast later: after 23 frames more than 0.8 of the way is left, after 43
    // less than 0.35.
    EXPECT_GT(glm::length(holder.child(0)->localPosition()), 0.8f * far);
    const vec3 apart = holder.child(0)->localPosition() - holder.child(1)->localPosition();
    EXPECT_GT(glm::length(apart), 30);
    frames(20);
    EXPECT_LT(glm::length(holder.child(0)->localPosition()), 0.35f * far);
    frames(15);
    EXPECT_EQ(flying(), 0);
}

TEST_F(Widgets, WhatIsWrongWithTheProgressIsToldBeforeARun) {
    const OwnFolder folder;
    const fs::path file = folder.path / "progress";
    const auto told = [](const fs::path& progress) {
        // A second engine on its own progress file stands for one start of the game; it is gone
        // when told returns, so the next call meets what this one has left in the file.
        Engine other{progress};
        other.log.printFrom = platform::Log::Level::error;
        other.store.set("money", 1);
        SceneObject& panel = other.scene.make("panel");
        for (const char* name : {"notSaved", "begunAnew"}) other.scene.make(name, &panel);
        panel.add<storeWarning>().bindFields(panel);
        other.frame(0.02f);
        std::string all;
        for (int i = 0; i < 2; ++i)
            if (panel.child(i)->isActive()) all += panel.child(i)->name + " ";
        return all;
    };
    const auto damage = [&] { std::ofstream(file) << std::string(5000, 'x'); };
    EXPECT_EQ(told({}), "");
    // /dev/null is no folder, so nothing can be made below it, whoever runs the test.
    EXPECT_EQ(told("/dev/null/deep/progress"), "notSaved ");
    damage();
    EXPECT_EQ(told(file), "begunAnew ");
    // The start before this one has already begun anew on the same file, so the order of these two
    // checks matters.
    EXPECT_EQ(told(file), "");
}

// --- signs in the streets

/// Each drifts to a side of its own, so that several can be read at once.
TEST_F(Widgets, PointsLeaveTheirPlaceOnAllSides) {
    SceneObject& eye = scene().makeTagged("MainCamera");
    eye.add<platform::Camera>();
    auto& points = scene().make("points").add<pointGui>();
    // Three signs at most can be up at once, which the fourth showScore in a row further down runs
    // into.
    points.cacheAmount = 3;
    SceneObject& place = scene().make("place");
    place.setPosition({50, 0, 50});
    frames(1);
    std::set<std::pair<int, int>> ways;
    for (int i = 0; i < 300; ++i) {
        points.showScore(50, &place);
        const auto shown = scene().all<scoreGuiEffect>();
        ASSERT_EQ(shown.size(), 1u);
        const vec3 begin = shown[0]->object().position();
        frames(3);
        const vec3 way = shown[0]->object().position() - begin;
        // Dividing by the rise takes the time out and leaves the direction. A way of (0.2, 0.6, 0)
        // has a rise of 0.2 and gives 2 and 0; a slanting one of (0.1, 0.6, 0.1) gives 1 and 1.
        // Rounding makes them comparable in a set.
        const float rise = way.y / 3;
        EXPECT_GT(rise, 0.01f);
        ways.emplace(std::lround(2 * way.x / rise), std::lround(2 * way.z / rise));
        shown[0]->object().setActive(false);
    }
    using Ways = std::set<std::pair<int, int>>;
    EXPECT_EQ(ways, (Ways{{-2, 0}, {2, 0}, {0, -2}, {0, 2}, {-1, -1}, {-1, 1}, {1, -1}, {1, 1}}));

    // Size and gold do not follow the amount alone: 22 is large and 50 is not.
    const struct {
        int points;
        const char* text;
        bool isLarge;
    } cases[] = {{50, "50", false}, {22, "smash\n22", true}, {100, "100", true}};
    for (const auto& one : cases) points.showScore(one.points, &place);
    points.showScore(7, &place);  // no room for more
    const auto shown = scene().all<scoreGuiEffect>();
    ASSERT_EQ(shown.size(), 3u);
    frames(30);
    for (size_t i = 0; i < shown.size(); ++i) {
        const auto& label = *shown[i]->object().getInChildren<platform::Text>();
        EXPECT_EQ(label.text, cases[i].text);
        EXPECT_EQ(label.size > 1, cases[i].isLarge);
        EXPECT_EQ(label.colour.b > 0.9f, !cases[i].isLarge) << "gold";
        EXPECT_EQ(label.colour.a, 1);
        EXPECT_EQ(shown[i]->object().localScale(), vec3(1)) << "it has popped up";
    }
    frames(36);
    for (const auto* one : shown) EXPECT_LT(one->object().getInChildren<platform::Text>()->colour.a, 1) << "they fade";
    frames(20);
    EXPECT_TRUE(scene().all<scoreGuiEffect>().empty());
}

TEST_F(Widgets, ArrowsPointFromThePlayerToWhatHeLooksFor) {
    auto& run = scene().makeTagged("gameManager").add<gameManager>();
    SceneObject& player = scene().make("player");
    player.setPosition({100, 0, 100});
    run.carPlayer = player;
    auto& camera = scene().make("eye").add<platform::Camera>();
    camera.size = 10;
    auto& toTarget = addArrow<pijlScript>(camera);
    auto& toItem = addArrow<pijlScriptItem>(camera);
    toItem.targetCircle = scene().make("circle");
    SceneObject &target = scene().make("target"), &pointer = scene().make("pointer");
    pointer.setActive(false);
    toTarget.navigatePointer = pointer;
    // Tells whether the arrow is shown, and if so checks its direction on the ground, leaving out
    // the height of the arrow. A dot product above 0.95 allows about 18 degrees to either side.
    const auto shows = [&](const pointingArrow& arrow, const vec3& at) {
        if (!arrow.pijlObj->isActive()) return false;
        const vec3 way = arrow.pijlObj->position() - player.position();
        EXPECT_GT(glm::dot(platform::normalized(vec3(way.x, 0, way.z)), platform::normalized(at - player.position())),
                  0.95f);
        EXPECT_LT(glm::length(way), 10) << "in the picture";
        return true;
    };
    seconds(1);
    EXPECT_FALSE(toTarget.pijlObj->isActive() || toItem.pijlObj->isActive() || toItem.targetCircle->isActive());
    toTarget.lookatTarget = toItem.helicopter = target;
    // The last place is just 7 away from the player and still has its arrow; at 2 away, further
    // down, the arrow is gone.
    for (const vec3 place : {vec3(200, 0, 100), vec3(100, 0, 20), vec3(93, 0, 100)}) {
        target.setPosition(place);
        seconds(2);
        EXPECT_TRUE(shows(toTarget, place) && shows(toItem, place));
        EXPECT_LT(glm::distance(toItem.targetCircle->position(), place), 3);
    }
    target.setPosition({102, 0, 100});
    seconds(1);
    EXPECT_FALSE(toTarget.pijlObj->isActive() || toItem.pijlObj->isActive()) << "he is there";

    // Without a target the arrow turns to the pointer, but only while that is active.
    toTarget.lookatTarget = nullptr;
    pointer.setPosition({100, 0, 300});
    for (const bool isSet : {true, false}) {
        pointer.setActive(isSet);
        seconds(2);
        EXPECT_EQ(shows(toTarget, pointer.position()), isSet) << "the pointer on the map";
    }
    SceneObject& item = scene().make("item");
    item.setPosition({160, 0, 160});
    toItem.droppedItem = item;
    seconds(2);
    EXPECT_TRUE(shows(toItem, item.position())) << "what it has dropped comes first";
    EXPECT_LT(glm::distance(toItem.targetCircle->position(), item.position()), 1);
}

/// Large or small, it fills the same place, and only the cameras of the prizes see it.
TEST_F(Widgets, PrizesOfAnySizeTurnInTheirMiddle) {
    for (const Prize& prize : {Prize{{0, 1}, Prize::Kind::vehicle}, Prize{{3, 1}, Prize::Kind::vehicle},
                               Prize{{2, 0}, Prize::Kind::character}, Prize{{1, 0}, Prize::Kind::card}}) {
        SCOPED_TRACE(nameOf(engine, prize));
        SceneObject& model = *makePrizeModel(scene(), prize);
        const platform::Bounds extent = extentOf(model);
        // The diagonal of the box around the model is about 2, whatever the prize: a cube would
        // have sides of 1.15.
        EXPECT_NEAR(glm::length(extent.size()), 2, 0.5f);
        EXPECT_LT(glm::length(extent.centre()), 0.2f);
        model.child(0)->each([](const SceneObject& part) { EXPECT_EQ(part.layer(), present); });
        auto& turning = model.add<turningPrize>();
        turning.size = 1.5f;
        model.setLocalScale(vec3(0.01f));
        const auto turned = [&](float time) {
            const float before = model.angles().y;
            seconds(time);
            // For a turn from 350 to 10 degrees a plain difference would give 340 instead of 20.
            return std::abs(platform::angleBetween(before, model.angles().y));
        };
        seconds(3);
        EXPECT_NEAR(model.localScale().x, 1.5f, 0.01f);
        EXPECT_NEAR(turned(1), 20, 5);
        model.destroy();
    }
}

TEST_F(Widgets, MadeUpPlayersAreNamedLikePeople) {
    PlayerNames names(engine.tables.get<NameWords>(), engine.random);
    int numbers = 0, withNumber = 0;
    for (int i = 0; i < 1000; ++i) {
        const std::string name = names.next();
        ASSERT_FALSE(name.empty() || name.ends_with(' '));
        EXPECT_LE(name.size(), 30u);
        // std::isdigit is not defined for most negative values, which a plain char may have, hence
        // the unsigned char.
        const auto digits = std::ranges::count_if(name, [](unsigned char c) { return std::isdigit(c); });
        // A name of digits alone counts in both sums, "Ann12" only in the second. Of 1000 names
        // the limits allow roughly 4 to 15 percent of bare numbers and 30 to 90 percent with a
        // digit somewhere.
        numbers += digits == std::ssize(name);
        withNumber += digits > 0;
    }
    EXPECT_TRUE(numbers > 40 && numbers < 150) << numbers << " had no idea";
    EXPECT_TRUE(withNumber > 300 && withNumber < 900) << withNumber;
}
