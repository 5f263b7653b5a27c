/*
 * Once a frame, onFrame finds the object under control and passes it to watchers that each count
 * time for one danger or task. A counter starts anew when its condition ends, so only an unbroken
 * stretch counts. Height and lightning don't end a drive directly: wreckPlayer empties the
 * vehicle's health, and watchWreck notices that and calls gameOver after a short delay. On foot
 * they go through the hearts instead.
 */
#include <cmath>

#include "avatar/characterInput.h"
#include "avatar/helicopterHandler.h"
#include "avatar/planeHandler.h"
#include "managers/gameManager.h"
#include "managers/lightManagerNew.h"
#include "managers/questManager.h"
#include "managers/thunderCloud.h"
#include "platform/render/lineRenderer.h"
#include "services/localStrings.h"
#include "services/soundManager.h"
#include "services/translate.h"
#include "vehicles/healthManager.h"

/// What the run watches in every frame: heights, standing still, the fuel tanker, and the wreck of the player's
/// vehicle.
namespace game {

SceneObject* gameManager::controlled() const {
    return Person ? carPlayer : playerCharacter;
}

void gameManager::onFrame() {
    SceneObject* object = controlled();
    if (!object) return;
    const bool mayFly = Person && (object->get<helicopterHandler>() || object->get<planeHandler>());
    watchHeight(*object, mayFly, Person ? 2.5f : 3.0f);
    countStuck(*object);
    // From here on the object is carPlayer and was found above, which is why watchWreck can use it
    // without a check.
    if (!Person) return;
    watchTanker();
    watchWreck();
}

void gameManager::watchHeight(SceneObject& object, bool mayFly, float limit) {
    if (!mayFly && object.position().y > limit) {
        countRestriced();
        return;
    }
    // A single frame below the limit clears both the grace time and the countdown.
    restrictedPanel.show(false);
    restrictedCounter = 0;
    countDown = 10;
}

void gameManager::countRestriced() {
    if (isGameOver) return;
    constexpr float grace = 4;  // s
    restrictedCounter += engine().clock.frameTime();
    if (restrictedCounter < grace) return;

    restrictedPanel.show(true);
    // Adding 1 after cutting the fraction makes the display count whole seconds still begun: 9.98
    // shows 10 and 0.4 shows 1.
    restrictedCounterObj.write(std::to_string(static_cast<int>(countDown) + 1));
    countDown -= engine().clock.frameTime();
    if (countDown >= 0) return;

    restrictedPanel.show(false);
    if (Person)
        wreckPlayer();
    else
        loseLastHearth();
}

void gameManager::wreckPlayer() {
    if (!carPlayer) return;
    if (auto* health = carPlayer->get<healthManager>()) {
        health->currentHealth = 0;
        health->doDamage(100);
    }
}

// --- standing still draws a storm

void gameManager::countStuck(SceneObject& currentActiveObj) {
    // The null checks also cover lightningStrike, which uses the cloud without asking again.
    if (isRoyale || !thunderCloud || !lightManager) return;
    if (isGameOver || !isGameStarted) {
        stuckCounter = 0;
        lightManager->lerpToLightning = false;
        thunderCloud->goToTarget = false;
        return;
    }
    // Measured from the remembered place, not from the last frame: driving in small circles within
    // 5 units still counts as standing still.
    if (glm::distance(currentActiveObj.position(), stuckPosition) > 5) {
        stuckPosition = currentActiveObj.position();
        stuckCounter = 0;
        lightManager->lerpToLightning = false;
        lightManager->lightningColorFloat = 0;
        thunderCloud->goToTarget = false;
    }
    constexpr float stormBegins = 7.5f, strikes = 15;  // s
    stuckCounter += engine().clock.frameTime();
    if (stuckCounter > stormBegins) {
        lightManager->lerpToLightning = true;
        // Runs from 0 at 7.5 s to 1 at 15 s; at 11.25 s it is 3.75 / 7.5 = 0.5.
        lightManager->lightningColorFloat = (stuckCounter - stormBegins) / (strikes - stormBegins);
        thunderCloud->goToTarget = true;
        thunderCloud->targetPos = stuckPosition;
        thunderCloud->distanceFloat = stuckCounter;
    }
    if (stuckCounter > strikes && !didLightning) {
        // Set before the routine starts, because the counter stays above the limit in the next
        // frames and would start more strikes.
        didLightning = true;
        run(lightningStrike());
    }
}

Routine gameManager::lightningStrike() {
    thunderCloud->didThunder = true;
    // Must be set before the damage at the end, since gameOver looks at it to choose the ending.
    electrified = true;
    if (soundManager) soundManager->playSingle("thunder", 1);

    vec3& ambient = engine().stage.ambient;
    // A copy, as ambient is a reference into the stage and turns white below.
    const vec3 usualAmbient = ambient;
    for (int flash = 0; flash < 3; ++flash) {
        // Asked anew for each flash, because the player may change vehicles during the 0.6 s of
        // the strike.
        SceneObject* target = controlled();
        if (auto* bolt = lightning && target ? lightning->get<platform::LineRenderer>() : nullptr) {
            const vec3 from = thunderCloud->object().position() + vec3(1, 0, -1);
            const vec3 way = target->position() - from;
            bolt->points.resize(8);
            for (int i = 0; i < 8; ++i) {
                bolt->points[i] = from + way * (static_cast<float>(i) / 8);
                // The two ends stay in place; the six points between them are shifted by up to
                // half a unit on each axis, which gives the jagged line.
                if (i == 0 || i == 7) continue;
                for (int axis = 0; axis < 3; ++axis) bolt->points[i][axis] += engine().random.range(-0.5f, 0.5f);
            }
            lightning->setActive(true);
        }
        ambient = vec3(1);
        co_await seconds(0.1f);
        ambient = usualAmbient;
        co_await seconds(0.1f);
    }
    if (lightning) lightning->destroy();
    if (Person) {
        wreckPlayer();
    } else {
        currentHealth = 0;
        // Forced, so that a hit within the last 2 s can't hold it off. Health goes from 0 to -1,
        // which still counts as below 1.
        removeHearth(true, true);
    }
}

// --- the fuel tanker

void gameManager::watchTanker() {
    constexpr float target = 30;  // s
    if (!isInTanker) {
        tankerTimeCurrent = 0;
        return;
    }
    tankerTimeCurrent += engine().clock.frameTime();
    tankerSlider.value(tankerTimeCurrent);
    if (tankerTimeCurrent < target) return;

    addScore(500, carPlayer);
    // Ends the ride as a task, so the points come once; the next frame then sets the time back to
    // 0.
    isInTanker = false;
    tankerSlider.show(false);
    // The stored value outlasts the run: later rides bring points but no second notice.
    if (engine().store.getInt("mainQuestProgress22") != 0) return;
    engine().store.set("mainQuestProgress22", 1);
    auto* quests = find<questManager>("questManager");
    auto* texts = find<localStrings>("localStrings");
    if (quests && texts) quests->showNotification(texts->livingString + " " + texts->completedString, true);
}

// --- the wreck

void gameManager::watchWreck() {
    const auto* health = carPlayer->get<healthManager>();
    // Health back at 1 or more cancels the delay. A vehicle wrecked at 12.0 s ends the run in the
    // first frame after 12.5 s.
    if (!health || health->currentHealth >= 1) {
        isTiming = false;
    } else if (!isTiming) {
        isTiming = true;
        timer = engine().clock.now();
    } else if (!isGameOver && engine().clock.now() - timer > 0.5) {
        isTiming = false;
        gameOver(translatedNow(engine(), 4, "wrecked"));
    }
}

}  // namespace game
