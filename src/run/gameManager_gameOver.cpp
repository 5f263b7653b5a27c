#include "avatar/characterInput.h"
#include "core/activities.h"
#include "core/deeds.h"
#include "core/keys.h"
#include "core/runScreen.h"
#include "online/matchFlow.h"
#include "platform/render/camera.h"
#include "police/copCharacterInput.h"
#include "police/policeLightsScript.h"
#include "run/gameManager.h"
#include "run/playerHearts.h"
#include "services/cameraScript.h"
#include "services/soundManager.h"
#include "vehicles/healthManager.h"

namespace game {

/// An officer at the door of the exploding bus sets it off, and the bus survives him.
bool gameManager::blowUpBus() {
    auto* health = carPlayer && !scene().isMatch ? carPlayer->get<healthManager>() : nullptr;
    return health && health->useSecondChance();
}

void gameManager::gameOver(RunEnd end) {
    if (end == RunEnd::arrested && blowUpBus()) return;
    if (isGameOver || invinsible) return;
    if (electrified) end = RunEnd::debugged;
    swimBalkje.show(false);
    auto* sounds = find<soundManager>("soundManager");
    if (sounds && !scene().isMatch) sounds->gameOver();
    if (auto* view = find<cameraScript>("MainCamera")) {
        view->targetSize = 5;
        view->zoomSpeed = 3;
        if (auto* camera = view->get<platform::Camera>()) camera->effects.grade = {true, 0.45f};
    }
    if (scene().isMatch) {  // nobody is out of it before its end
        isGameOver = true;
        if (!mpFinished) get<matchFlow>()->respawn();
        return;
    }

    if (auto* events = find<Activities>("activityEventManager")) events->endWithRun();
    if (screen()) score = screen()->finishCounting();  // the next run may begin before a bonus has been counted up
    const bool isClassic = screen() && screen()->classicMode;  // classic runs have a best score of their own
    if (platform::Store::Group together(engine().store); !isClassic && engine().store.raise("bestScore", score)) {
        bestScore = score;
        engine().store.add(keys::sideQuestProgress(sideQuests::pointsFromRecords), bestScore);
    }
    disableCops();
    for (auto* lights : scene().all<policeLightsScript>()) lights->fadeSound();
    if (auto* hearts = get<playerHearts>()) hearts->setHealthLevel(0);  // the title comes there
    if (screen()) screen()->gameOver(end);
    isGameOver = true;
    tellProgress(scene(), sideQuests::pointsScored, score);
    if (!isInVehicle()) fallForGood();
}

/// Whoever loses on foot doesn't stand there as if nothing had happened.
void gameManager::fallForGood() {
    auto* character = playerCharacter ? playerCharacter->get<characterInput>() : nullptr;
    if (character) character->makeRagdoll(true);
}

void gameManager::disableCops() {
    for (SceneObject* officer : scene().allTagged("policeCharacter"))
        if (auto* controller = officer->get<copCharacterInput>()) controller->isShooting = false;
}

}  // namespace game
