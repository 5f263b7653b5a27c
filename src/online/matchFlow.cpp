#include "online/matchFlow.h"

#include <algorithm>
#include <cmath>

#include "core/onlinePart.h"
#include "core/timeSince.h"
#include "online/arrowManager.h"
#include "online/matchGrid.h"
#include "online/matchScores.h"
#include "online/networkMainData.h"
#include "online/podium.h"
#include "platform/render/camera.h"
#include "platform/widgets/rectTransform.h"
#include "platform/widgets/text.h"
#include "police/copsManager.h"
#include "progression/pickupManager.h"
#include "run/gameManager.h"
#include "services/cameraScript.h"
#include "services/localStringsMP.h"
#include "services/sharedSettings.h"
#include "services/soundManager.h"
#include "services/sounds.h"
#include "services/translate.h"
#include "ui/gameGUI.h"
#include "ui/map/worldMapScreen.h"

namespace game {

namespace {

constexpr int steps = 5;        // of the wanted level in a match
constexpr float patience = 10;  // s that this game waits for the others
constexpr float askAgain = 3;   // s

std::string textOf(const Scene& scene, std::string localStringsMP::*text) {
    const auto* texts = scene.find<localStringsMP>("gameSettings");
    return texts ? texts->*text : localStringsMP().*text;
}

}  // namespace

gameManager& matchFlow::run() const {
    return *get<gameManager>();
}
networkMainData* matchFlow::match() const {
    return onlinePart<networkMainData>(scene());
}
double matchFlow::now() const {
    return isShared_ ? engine().network.rooms.now() : engine().clock.now();
}

void matchFlow::onStart() {
    if (const auto* settings = find<sharedSettings>("gameSettings"))
        copLevelAfterSeconds_ = std::max(settings->copLevelUpTimer, 1);
    length_ = steps * copLevelAfterSeconds_;
    isShared_ = engine().network.rooms.isInRoom();
    showTime(length_);
    delay(&matchFlow::invokedStart, patience);
}

// --- before the match

void matchFlow::imReady() {
    if (networkMainData* online = match()) online->ready();
    if (isCountingDown_) return;  // he was the last
    showReadyLine(textOf(scene(), &localStringsMP::waitingForString));
}

/// Not over the panel of a lost connection, whose title has the same place.
void matchFlow::showReadyLine(const std::string& text) {
    getReadyObj.show(!disconnectPanel.isShown());
    waitingForText.write(text);
}

/// Whoever is master begins without those who are not ready yet; they come in later. Alone, nobody has to be asked.
void matchFlow::invokedStart() {
    if (isCountingDown_) return;
    if (!engine().network.rooms.isInRoom() || !match()) return begin(now() + steps);
    match()->allReady();
    delay(&matchFlow::invokedStart, askAgain);
}

void matchFlow::allReady() {
    begin(match()->startsAt);
}

void matchFlow::begin(double startsAt) {
    if (std::exchange(isCountingDown_, true)) return;
    startsAt_ = startsAt;
    Component::run(countdownRoyale());
}

Routine matchFlow::countdownRoyale() {
    showReadyLine(textOf(scene(), &localStringsMP::startingInString) + "#");
    int shown = 0;
    const auto secondsLeft = [this] { return static_cast<int>(std::ceil(std::clamp(startsAt_ - now(), 0.0, 5.0))); };
    for (int left; (left = secondsLeft()) > 0; co_await nextFrame())
        if (left != std::exchange(shown, left)) showCounter(left);
    hideCounter();
    play();
}

void matchFlow::play() {
    run().startGame();
    run().resetCharHealth();
    if (networkMainData* online = match()) online->startGame(startsAt_, length_);
    if (auto* arrows = find<arrowManager>("arrowManager")) {
        arrows->enableArrowVisuals();
        arrows->checkIfCurrentlyWanted();
    }
    mpTimer();
}

// --- the clock

/// Once a second. The first one counts at once, so that a match of 2:30 begins with 2:29.
void matchFlow::mpTimer() {
    if (run().mpFinished) return;
    const double played = std::max(now() - startsAt_, 0.0);
    for (const int second = static_cast<int>(std::min(played + 1, 1.0 * length_)); passed_ < second;)
        if (auto* police = find<copsManager>("copsManager"); ++passed_ % copLevelAfterSeconds_ == 0 && police)
            police->nextRoyale();
    const int left = length_ - passed_;
    if (left < 1) return finishMultiplayer();
    if (left <= 10) {
        playSound(scene(), "secondSound");
        mpTimerObj.trigger("pop");
        if (left == 10) moveTimerMiddle();
    }
    showTime(left);
    if (run().isInVehicle() && !run().isGameOver) checkVehicle();
    delay(&matchFlow::mpTimer, static_cast<float>(1.001 - std::fmod(played, 1)));
}

/// It may have gone with its owner. Or somebody has taken it who doesn't get in, which would throw the player out: then
/// it obeys no pedals.
void matchFlow::checkVehicle() {
    constexpr int longest = 6;   // s, in which the news of who got in arrives on any line
    constexpr double pause = 5;  // s between two new cars: the others believe no more
    const SceneObject* vehicle = run().carPlayer;
    takenFor_ = vehicle && !platform::isMine(*vehicle) ? takenFor_ + 1 : 0;
    if ((vehicle && takenFor_ <= longest) || now() < replaced_ + pause) return;
    takenFor_ = 0;
    replaced_ = now();
    respawnRoyale(false, nullptr);
}

void matchFlow::showTime(int left) {
    mpTimerText.write(left <= 10 ? std::to_string(left) : clockText(left));
}

void matchFlow::moveTimerMiddle() {
    timerIcon.show(false);
    auto* place = mpTimerObj ? mpTimerObj->get<platform::RectTransform>() : nullptr;
    if (!place) return;
    constexpr float above = 100 / 450.0f;  // of the screen's height: over the name on his car, upright too
    place->setAnchors({0.5f, 0.5f + above});
    place->setAnchoredPosition(vec2(0));
    if (auto* news = questNotyAnimator ? questNotyAnimator->get<platform::RectTransform>() : nullptr)
        news->setAnchoredPosition(news->anchoredPosition() - vec2(0, 50));  // it would show in the same place
    if (!mpTimerText) return;
    mpTimerText->get<platform::RectTransform>()->setAnchoredPosition(vec2(0));  // no icon beside it
    mpTimerText->get<platform::Text>()->size = 30;
}

// --- the end

void matchFlow::finishMultiplayer() {
    if (std::exchange(run().mpFinished, true)) return;
    playSound(scene(), "secondSound");
    Component::run(endGameRoutine());
}

Routine matchFlow::endGameRoutine() {
    gameManager& game = run();
    platform::Clock& clock = engine().clock;
    if (networkMainData* online = match()) online->endGame();
    closeMap();
    co_await endOfFrame();
    hideCounter();
    mpTimerObj.show(false);
    stars.show(false);
    zoom(5, 3, true);
    game.isGameOver = true;
    clock.clearScales();
    for (float scale = 1; scale >= 0.4f; co_await endOfFrame()) clock.setScale("game over", scale -= clock.frameTime());
    co_await seconds(0.4f);
    gameOverText.write(textOf(scene(), &localStringsMP::timeUpString));
    gameOverText.show(true);
    playSound(scene(), "gameOver");
    co_await seconds(1);
    clock.clearScale("game over");
    gameOverText.show(false);
    auto* sounds = find<soundManager>("soundManager");
    if (sounds && sounds->musicSource) sounds->musicSource->switchOn(false);
    if (auto* police = find<copsManager>("copsManager")) police->disableActiveCops();
    for (const LayoutField* screen : {&hud, &matchScreen}) screen->show(false);
    if (auto* best = onlinePart<podium>(scene())) best->moveUpPodiums();
}

/// For good: what comes now has the screen.
void matchFlow::closeMap() {
    auto* gui = find<gameGUI>("mainGui");
    if (!gui) return;
    gui->gameIsOver = true;
    gui->get<worldMapScreen>()->closeAtOnce();
}

/// The match goes on beneath it, to its end and the player's reward.
void matchFlow::showDisconnectPanel(const std::string& cause) {
    if (run().mpFinished) return;
    disconnectReason.write(translatedNow(engine(), "reason") + "# " + translatedNow(engine(), cause));
    disconnectPanel.show(true);
    getReadyObj.show(false);
}

// --- back into the match

void matchFlow::respawn() {
    Component::run(respawnRoutine());
}

Routine matchFlow::respawnRoutine() {
    gameManager& game = run();
    if (auto* scores = onlinePart<matchScores>(scene())) ++scores->deathCount;
    co_await endOfFrame();
    if (auto* held = find<pickupManager>("pickupManager")) held->resetItems();
    if (!game.mpFinished) {
        assistFalse();  // they share a place
        showReadyLine(textOf(scene(), &localStringsMP::startingInString) + "#");
    }
    for (int left = 5; left > 0 && !game.mpFinished; --left) {
        showCounter(left);
        co_await seconds(1);
    }
    if (game.mpFinished) co_return;
    hideCounter();
    game.isGameOver = false;
    zoom(8, 10, false);
    respawnRoyale(false, nullptr);
}

void matchFlow::respawnRoyale(bool atTransform, SceneObject* locationObj) {
    run().resetCharHealth();
    if (auto* world = find<matchGrid>("gridManager")) world->respawn(atTransform, locationObj);
}

void matchFlow::showCounter(int left) {
    transparentLayerPause.show(true);
    pauseCounter.write(std::to_string(left));
}
void matchFlow::hideCounter() {
    transparentLayerPause.show(false);
    getReadyObj.show(false);
}

void matchFlow::zoom(float size, float speed, bool isOver) {
    auto* camera = find<cameraScript>("MainCamera");
    if (!camera) return;
    camera->targetSize = size;
    camera->zoomSpeed = speed;
    if (auto* eye = camera->get<platform::Camera>()) {
        eye->effects.grade.on = isOver;
        if (!isOver) eye->effects.vignette.on = false;
    }
}

void matchFlow::showAssist() {
    assistObj.show(true);
    cancelDelayed(&matchFlow::assistFalse);
    delay(&matchFlow::assistFalse, 3);
}

}  // namespace game
