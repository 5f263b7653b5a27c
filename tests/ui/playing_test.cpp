/*
 * Plays short runs and checks what the screen tells the player: scores, special moments, the end,
 * hints, the choice of vehicles, the arrow and the rows of icons. The fixture loads the menu,
 * starts a run without police and keeps pointers to the run and its screen. Tests then call the
 * game's own methods or move objects directly, and let time pass before reading the widgets. Much
 * of what is checked is order in time, so the waits between the checks matter as much as the
 * values.
 */
#include <glm/geometric.hpp>
#include <set>

#include "avatar/characterInput.h"
#include "core/moments.h"
#include "emptyStreets.h"
#include "gameFixture.h"
#include "heard.h"
#include "platform/physics/rigidBody.h"
#include "platform/render/camera.h"
#include "platform/render/lineRenderer.h"
#include "platform/widgets/canvas.h"
#include "platform/widgets/canvasGroup.h"
#include "platform/widgets/rectTransform.h"
#include "platform/widgets/selectable.h"
#include "platform/widgets/text.h"
#include "police/copsManager.h"
#include "run/gameManager.h"
#include "ui/gameGUI.h"
#include "ui/pijlScript.h"
#include "ui/pointGui.h"
#include "ui/vehicleChoice.h"
#include "vehicles/healthManager.h"

using namespace game;
using platform::Key;

namespace {

/// What shows while the player drives or walks. Nobody else does.
class Playing : public GameTest {
protected:
    gameManager* run = nullptr;
    gameGUI* gui = nullptr;

    void SetUp() override { start(); }
    void start() {
        loadMainScreen();
        run = &find<gameManager>("gameManager");
        gui = &find<gameGUI>("mainGui");
        // Both flags are up before the run starts, so police or damage can't end it in the middle
        // of a check. The test of the ending takes the protection back first.
        run->invinsible = find<copsManager>("copsManager").disableCops = true;
        run->startGame();
        emptyStreets(*run);
        frames(2);
    }
    std::string text(const char* name) { return widget(name).getInChildren<platform::Text>(true)->text; }
    int number(const char* name) { return std::stoi(text(name)); }
};

}  // namespace

TEST_F(Playing, ABigBonusIsShownThenCounted) {
    // The car is held in place, so that driving doesn't mix into the scores compared below.
    run->carPlayer->get<platform::RigidBody>()->freeze();
    run->addScore(7, run->carPlayer);
    // Read after the 7 points were given, so that the differences below belong to the bonus alone.
    const int before = gui->scoreAmount;
    gui->addScoreBig(500, run->carPlayer);
    frames(1);
    // A set, because the order in which the scene returns the pop-ups doesn't matter.
    std::set<std::string> popUps;
    for (const auto* one : scene().all<scoreGuiEffect>())
        popUps.insert(one->object().getInChildren<platform::Text>()->text);
    EXPECT_EQ(popUps, (std::set<std::string>{"7", "500"}));
    // The wait stands in the loop's step, so the checks fall at 0 and 0.8 seconds and the loop
    // ends at 1.6. Until then the bonus is whole and the score has hardly moved.
    for (int i = 0; i < 2; ++i, seconds(0.8f)) {
        EXPECT_TRUE(isShown("bonusScore"));
        EXPECT_FALSE(isShown("itemObjectsGUI")) << "there is one place for both";
        EXPECT_EQ(number("bonusScore"), 500);
        EXPECT_LT(gui->scoreAmount, before + 5);
    }
    Ears& ears = Ears::in(scene());
    seconds(0.5f);
    EXPECT_TRUE(ears.heard("tik"));
    const int left = number("bonusScore");
    // Caught in the middle of counting. What has left the bonus must have reached the score: with
    // 200 left, it has grown by about 300.
    EXPECT_TRUE(left > 100 && left < 350) << left;
    EXPECT_NEAR(gui->scoreAmount - before, 500 - left, 10);
    EXPECT_EQ(number("score"), gui->scoreAmount);
    seconds(2);
    EXPECT_NEAR(gui->scoreAmount, before + 500, 12);
    EXPECT_EQ(run->score, gui->scoreAmount);
    EXPECT_FALSE(isShown("bonusScore"));
    EXPECT_TRUE(isShown("itemObjectsGUI"));

    const int second = gui->scoreAmount;
    // This one is counted without the long showing first. After half a second part of the 200 has
    // already moved over, and the rest still stands on the board.
    gui->addExtraScore(200);  // an event has ended
    frames(30);
    EXPECT_NEAR(number("activityScore"), 200 - (gui->scoreAmount - second), 10);
    seconds(2);
    EXPECT_NEAR(gui->scoreAmount, second + 200, 10);
    EXPECT_EQ(run->score, gui->scoreAmount);
    EXPECT_EQ(number("activityScore"), 0);
    const int single = gui->scoreAmount;
    // Doubling pays the present score once more, so it ends near twice the amount.
    gui->doubleScore();
    seconds(2.5f);
    EXPECT_NEAR(gui->scoreAmount, 2 * single, 30);
}

/// The view turns once around the player, while time and light fade and return.
TEST_F(Playing, ASpecialMomentTurnsTheViewOnce) {
    auto& moment = find<Moments>("MainCamera");
    const auto& eye = find<platform::Camera>("MainCamera");
    const auto& corners = eye.effects.vignette;
    const float yaw = eye.object().angles().y;
    moment.rotateCamEffect({0, 255, 0}, "first", true, 100);
    frames(3);
    EXPECT_FALSE(isShown("stars") || isShown("itemObjectsGUI"));
    const int before = gui->scoreAmount;
    // The extremes are gathered over the whole turn, as time and light have returned to normal by
    // its end.
    float turned = 0, darkest = 0, slowest = 1, aside = 0;
    const float middle = eye.toScreen(run->controlled()->position()).x;
    // The last yaw is taken before the frame and renewed after it. Adding up the small differences
    // counts a full turn as 360, where comparing start and end would give 0.
    for (float last = eye.object().angles().y; moment.isRotating; last = eye.object().angles().y) {
        // The second moment comes while the first is well under way. Once its words replace
        // "first" the condition fails, so it is asked for a single time.
        if (darkest > 0.3f && text("eventTextObj") == "first") moment.rotateCamEffect({0, 255, 0}, "second", true, 50);
        frames(1);
        turned += std::abs(platform::angleBetween(last, eye.object().angles().y));
        // The darkness counts only while the effect is on, since a value left in a switched-off
        // effect isn't seen.
        if (corners.on) darkest = std::max(darkest, corners.intensity);
        slowest = std::min(slowest, engine.clock.scale());
        aside = std::max(aside, std::abs(eye.toScreen(run->controlled()->position()).x - middle));
    }
    // Two moments, but one turn: the second joined the one that was running. A turn of its own
    // would have brought the sum near 720.
    EXPECT_NEAR(turned, 360, 25);
    EXPECT_LT(aside, 20) << "pixels: it turns around him";
    EXPECT_NEAR(darkest, 0.5f, 0.1f);
    EXPECT_NEAR(slowest, 0.2f, 0.05f);
    EXPECT_NEAR(platform::angleBetween(eye.object().angles().y, yaw), 0, 1);
    EXPECT_FALSE(corners.on);
    EXPECT_EQ(text("eventTextObj"), "second");
    EXPECT_FALSE(isShown("stars")) << "the words stand there still";
    ASSERT_TRUE(until([&] { return isShown("stars"); }, 3));
    // The second words were shown within the first display. They must not wait in a queue and
    // appear once more, so the canvas has to stay invisible for three whole seconds.
    for (float time = 0; time < 3; time += frameTime, frames(1))
        ASSERT_EQ(widget("eventCanvas").get<platform::CanvasGroup>()->alpha, 0) << "they came again after " << time;
    EXPECT_TRUE(isShown("itemObjectsGUI"));
    // The first moment pays 100 and the second 50, though they shared one turn.
    EXPECT_GE(gui->scoreAmount, before + 150) << "both are paid";
}

TEST_F(Playing, TheEndComesSlowlyAndSaysWhy) {
    const int runs = store().getInt("gamesPlayed");
    run->invinsible = false;
    run->gameOver(RunEnd::arrested);
    frames(60);
    // Time is slowed but not stopped, and the keys of the run have gone before the reason is
    // shown.
    EXPECT_TRUE(engine.clock.scale() > 0.3f && engine.clock.scale() < 0.8f);
    for (const char* gone : {"clearPauseBtn", "map", "stars", "itemObjectsGUI", "gameOverText", "restartBtn"})
        EXPECT_FALSE(isShown(gone)) << gone;
    // The stages follow each other: first the reason with the restart key, then the bars in its
    // place at normal speed, and at last the best score with the title. Each wait starts where the
    // one before it ended.
    ASSERT_TRUE(until([&] { return isShown("gameOverText"); }, 4));
    EXPECT_EQ(text("gameOverText"), "arrested");
    EXPECT_TRUE(isShown("restartBtn") && !isShown("bars"));
    ASSERT_TRUE(until([&] { return isShown("bars"); }, 4));
    EXPECT_FALSE(isShown("gameOverText"));
    EXPECT_EQ(engine.clock.scale(), 1);
    ASSERT_TRUE(until([&] { return isShown("bestText"); }, 3));
    EXPECT_TRUE(isShown("gameName1") && isShown("settingsBtn"));
    EXPECT_EQ(widget("gameName1").get<platform::Text>()->colour.a, 1);
    // The run counts once, although the ending goes through several stages.
    EXPECT_EQ(store().getInt("gamesPlayed"), runs + 1);
}

TEST_F(Playing, HintsGoWhenTheyHaveBeenPractised) {
    auto& body = *run->carPlayer->get<platform::RigidBody>();
    // The speed is set anew in each frame and changes sign every 30 frames: backward in frames 0
    // to 29, forward in 30 to 59. So the car is truly moving but stays near its place.
    const auto drive = [&](float time, float speed) {  // to and fro
        for (int i = 0; static_cast<float>(i) < 60 * time; ++i, frames(1))
            body.setVelocity(run->carPlayer->forward() * (i / 30 % 2 ? speed : -speed));
    };
    // Nine seconds at rest don't count as practice. The same nine seconds in motion, split below
    // into 5 and 4, are enough, so the time driven adds up.
    drive(9, 0);
    EXPECT_TRUE(isShown("mainLR") && isShown("handHints")) << "he hasn't driven yet";
    EXPECT_FALSE(isShown("drivingKeys") || isShown("flyingKeys"));
    // The first key pressed changes the hints from hands to keys.
    press(Key::w);
    EXPECT_TRUE(isShown("drivingKeys"));
    EXPECT_FALSE(isShown("handHints"));
    drive(5, 6);
    EXPECT_TRUE(isShown("mainLR"));
    drive(4, 6);
    EXPECT_FALSE(isShown("mainLR"));
}

/// Three cars stand around him: the nearest is offered, and each of them has its turn.
TEST_F(Playing, OnFootHeChoosesAmongTheVehiclesAround) {
    auto& choice = *gui->get<vehicleChoice>();
    SceneObject& own = *run->carPlayer;
    gui->zombieActive = true;
    frames(1);
    EXPECT_FALSE(isShown("exitCarBtn")) << "among zombies nobody gets out";
    gui->zombieActive = false;
    frames(1);
    ASSERT_TRUE(isShown("exitCarBtn"));
    widget("exitCarBtn").get<platform::Selectable>()->onUse();
    ASSERT_FALSE(run->isInVehicle());
    EXPECT_EQ(store().getInt("wreckedTut"), 1);
    SceneObject& character = *run->playerCharacter;
    auto& walker = *character.get<characterInput>();
    // The cars are placed around this point, and he is put back on it in each round below.
    const vec3 place = character.position();
    std::vector<SceneObject*> cars{&own};
    for (const float away : {6.0f, -8.0f})
        cars.push_back(scene().spawn(engine.resources.load("building modules/level1/traffic/cat1/0"),
                                     place + own.forward() * away, own.rotation()));
    for (size_t i = 0; i < cars.size(); ++i) {
        // The cars stand 4, 6 and 8 units away: one at the side, one ahead, one behind. No two
        // distances are equal, so the order of the turns is certain.
        cars[i]->setPosition(place + std::vector{own.right() * 4.0f, own.forward() * 6.0f, own.forward() * -8.0f}[i]);
        // Held still, so that neither slopes nor bumps change who is nearest.
        cars[i]->get<platform::RigidBody>()->freeze();
    }
    // A line leads to a car when it is active, begins at the character and ends at the car, each
    // within 1.5 units.
    const auto leadsTo = [&](const platform::LineRenderer& line, const SceneObject& car) {
        return line.object().isActive() && glm::distance(line.points[0], character.position()) < 1.5f &&
               glm::distance(line.points[1], car.position()) < 1.5f;
    };
    frames(2);
    // Before any choice is made the nearest car is only hinted at, without the circle and the keys
    // for changing.
    EXPECT_TRUE(isShown("enterVehicleBtn") && leadsTo(*choice.hintLine, own));
    EXPECT_FALSE(isShown("exitCarBtn") || isShown("swapVehicleBtn") || isShown("cancelBtn"));
    EXPECT_FALSE(choice.targetLine->object().isActive() || choice.targetCircle->isActive());

    press(Key::e);
    std::set<std::string> words;
    // After the third car the turn comes back to the first, which is why the list goes on with 0
    // and 1.
    for (const int turn : {0, 1, 2, 0, 1}) {
        SCOPED_TRACE(turn);
        // He may have moved towards the chosen car. Back on his place the distances are 4, 6 and 8
        // again.
        character.setPosition(place);
        frames(2);
        const SceneObject& car = *cars[static_cast<size_t>(turn)];
        EXPECT_EQ(walker.selectedCar, &car);
        EXPECT_TRUE(leadsTo(*choice.targetLine, car));
        EXPECT_LT(glm::distance(choice.targetCircle->position(), car.position()), 1);
        EXPECT_TRUE(isShown("swapVehicleBtn") && isShown("cancelBtn") && isShown("vehicleSign"));
        EXPECT_FALSE(isShown("enterVehicleBtn"));
        words.insert(text("enteringText"));
        widget("swapVehicleBtn").get<platform::Selectable>()->onUse();
    }
    for (const std::string& word : words) EXPECT_TRUE(word.starts_with("entering\n_")) << word;
    // Giving up a choice takes away its signs and offers a vehicle again, so this holds only while
    // some car can still be entered.
    const auto isOver = [&] {
        frames(2);
        return !walker.selectedCar && !isShown("vehicleSign") && !isShown("cancelBtn") &&
               !choice.targetCircle->isActive() && isShown("enterVehicleBtn");
    };
    press(Key::q);
    EXPECT_TRUE(isOver());

    press(Key::e);
    EXPECT_FALSE(isOver());
    own.get<healthManager>()->disableEntering = true;  // it sinks, or somebody else has it
    EXPECT_TRUE(isOver());
    // His own car is out of the choice, so the hint passes to the next nearest, 6 units away.
    EXPECT_TRUE(leadsTo(*choice.hintLine, *cars[1]));
    press(Key::e);
    // At 40 units the chosen car is out of reach. The third one, 8 away, is still there to be
    // offered.
    cars[1]->setPosition(place + vec3(0, 0, 40));
    EXPECT_TRUE(isOver()) << "it has driven away";
    // Now one car is barred, one is far off and one is gone, so nothing may be offered or pointed
    // at.
    cars[2]->destroy();
    frames(2);
    EXPECT_FALSE(isShown("enterVehicleBtn") || choice.hintLine->object().isActive());
}

TEST_F(Playing, TheBoardOfAnEventLeavesTheArrowToItsTargetInSight) {
    auto& arrow = find<pijlScript>("targetArrow");
    SceneObject& target = scene().make("target");
    arrow.lookatTarget = target;
    widget("activityGuiObj").setActive(true);
    const auto& board = *widget("activityGuiObj").get<platform::RectTransform>();
    // The right edge of the board in pixels. Its corner goes from the board's own space to the
    // world and then through the canvas to the screen, so it can be compared with the arrow as the
    // arrow's camera sees it.
    const auto edge = [&] {
        return board.object()
            .getInParents<platform::Canvas>()
            ->toScreen(board.object().toWorld(vec3(board.local().max, 0)))
            .x;
    };
    // The target goes around the car in 24 steps, 200 units away. A second for each lets the arrow
    // turn before its distance from the board is measured.
    for (int yaw = 0; yaw < 360; yaw += 15) {
        target.setPosition(run->carPlayer->position() + platform::yawDirection(static_cast<float>(yaw)) * 200.0f);
        seconds(1);
        EXPECT_GT(arrow.mainCamera->toScreen(arrow.pijlObj->position()).x, edge() + 20) << yaw;
    }
}

TEST_F(Playing, TheHealthiestHasHisHeartsBesideTheStars) {
    run->setHealthLevel(10);
    for (int level = 0; level < 5; ++level) find<copsManager>("copsManager").addStar();
    seconds(4);  // the new ones blink
    const auto reachOf = [&](const char* row) {
        // Starts with left and right the wrong way round, so that the first icon replaces both: x
        // keeps the smallest left edge, y the largest right one.
        vec2 reach(1e9f, -1e9f);  // pixels from the left
        for (SceneObject* icon : widget(row).children()) {
            // Hidden icons take no room that can be seen, so they don't count for the reach.
            if (!icon->isActive()) continue;
            const platform::Rect box = icon->get<platform::RectTransform>()->local();
            const auto* canvas = icon->getInParents<platform::Canvas>();
            reach.x = std::min(reach.x, canvas->toScreen(icon->toWorld(vec3(box.min, 0))).x);
            reach.y = std::max(reach.y, canvas->toScreen(icon->toWorld(vec3(box.max, 0))).x);
        }
        return reach;
    };
    // A tall, a nearly square and a wide window. In each the last heart must end before the first
    // star begins.
    for (const auto& [width, height] : {std::pair{720, 1280}, {1024, 768}, {1280, 720}}) {
        engine.device.setScreenSize(width, height);
        frames(2);
        EXPECT_LT(reachOf("hearths").y, reachOf("stars").x) << width;
    }
}
