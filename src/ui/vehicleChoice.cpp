/*
 * Keeps one chosen vehicle for a character on foot, and sets the keys, lines and sign for it in
 * each late frame. enteringVehicle() and swapVehicle() pick from vehiclesInReach() through
 * nextOf() and tell the character's input; goal() gives the choice only while he walks there by
 * himself. onLateFrame() first ends a prompt or a choice that no longer holds and then shows what
 * is left, so the order of its steps matters. exitVehicle() leads out, and ends the slow motion
 * that a prompt has begun.
 */
#include "ui/vehicleChoice.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "avatar/characterInput.h"
#include "core/deeds.h"
#include "core/layers.h"
#include "core/onlinePart.h"
#include "online/networkMainData.h"
#include "platform/physics/physics.h"
#include "platform/render/camera.h"
#include "platform/render/lineRenderer.h"
#include "police/driveCopCar.h"
#include "police/helicopterBehaviour.h"
#include "run/gameManager.h"
#include "services/translate.h"
#include "ui/gameGUI.h"
#include "vehicles/air/planeHandler.h"
#include "vehicles/eventVehicleInput.h"
#include "vehicles/healthManager.h"
#include "vehicles/setupVehicle.h"

namespace game {

namespace {

// The second limit is wider so that a choice lasts: a vehicle chosen at 9 units that rolls on to
// 15 stays chosen, and is lost only beyond 25.
constexpr float reach = 10, lostBeyond = 25;  // units
constexpr size_t mostChoices = 3;
constexpr std::string_view slowMotion = "get out";

/// In a match only what all games have can be taken. A police player may arrest whoever is wanted at his own wheel.
bool isFreeInMatch(const SceneObject& vehicle) {
    const auto* match = onlinePart<networkMainData>(vehicle.scene());
    if (!match || !platform::isShared(vehicle)) return false;
    const std::string_view driver = match->driverOf(vehicle);
    return driver.empty() ||
           (match->isPlayerCurrentlyWanted(driver) && !match->isCurrentlyWanted() && !vehicle.hasTag("helicopter"));
}

bool canBeEntered(const SceneObject& vehicle, bool isMatch) {
    const auto* health = vehicle.get<healthManager>();
    if (health && (health->disableEntering || health->destroyed)) return false;
    if (isMatch) return isFreeInMatch(vehicle);
    const auto* police = vehicle.get<driveCopCar>();
    return !police || !police->copInCar;
}

// Picks the colour of the hint line. A rarity set on the vehicle comes first; kinds without one
// have a fixed worth of 4, 3 or 0. showLines() clamps the result to the five colours.
int worthOf(const SceneObject& vehicle) {
    if (const auto* setup = vehicle.get<setupVehicle>()) return setup->raritySet;
    if (const auto* police = vehicle.get<driveCopCar>()) return police->raritySet;
    if (vehicle.get<eventVehicleInput>() || vehicle.get<planeHandler>()) return 4;
    return vehicle.get<helicopterBehaviour>() ? 3 : 0;
}

}  // namespace

gameManager* vehicleChoice::manager() const {
    return get<gameGUI>()->gameManager;
}

// True only if there is a run with a character, so code that has asked this first may use
// manager() and playerCharacter without a test of its own.
bool vehicleChoice::mayChange() const {
    const auto& gui = *get<gameGUI>();
    const gameManager* run = manager();
    return run && run->playerCharacter && !run->isGameOver && !run->mpFinished && !gui.pause &&
           (scene().isMatch || (gui.gamePhase == Phase::playing && !gui.classicMode));
}

// --- which vehicle

/// The nearest three that somebody can get into, nearest first.
std::vector<SceneObject*> vehicleChoice::vehiclesInReach() const {
    const vec3 place = manager()->playerCharacter->position();
    std::vector<SceneObject*> result;
    for (const Collider* zone :
         engine().physics.overlapSphere(place, reach, platform::layerBit(carSelect), platform::Triggers::seen)) {
        // The zone may sit on a part, so the vehicle is the root above it. With two zones in the
        // sphere it is still listed once.
        SceneObject& vehicle = zone->object().root();
        if (zone->object().hasTag("selectCollider") && canBeEntered(vehicle, scene().isMatch) &&
            std::find(result.begin(), result.end(), &vehicle) == result.end())
            result.push_back(&vehicle);
    }
    // Sorted before the list is cut, or the three kept would be the first found and not the
    // nearest.
    std::sort(result.begin(), result.end(), [&](const SceneObject* a, const SceneObject* b) {
        return glm::distance(a->position(), place) < glm::distance(b->position(), place);
    });
    if (result.size() > mostChoices) result.resize(mostChoices);
    return result;
}

void vehicleChoice::enteringVehicle() {
    // With both forgotten, nextOf() takes the first of the list, which is the nearest.
    currentClosest_ = previousClosest_ = nullptr;
    swapVehicle();
}

/// Two take turns; of three each has its turn.
SceneObject* vehicleChoice::nextOf(const std::vector<SceneObject*>& choices) const {
    // Of A, B and C, nearest first, presses take A, B, C and then A again, as long as that order
    // holds. Of two, only the current one is passed over: barring the previous as well would leave
    // none, and front() could give the current one again.
    const auto isNew = [&](const SceneObject* vehicle) {
        return vehicle != currentClosest_ && (choices.size() == 2 || vehicle != previousClosest_);
    };
    const auto next = std::find_if(choices.begin(), choices.end(), isNew);
    return next != choices.end() ? *next : choices.empty() ? nullptr : choices.front();
}

void vehicleChoice::swapVehicle() {
    if (!mayChange() || manager()->isInVehicle()) return;
    SceneObject* next = nextOf(vehiclesInReach());
    if (!next) return;
    previousClosest_ = std::exchange(currentClosest_, next);
    if (auto* walker = manager()->playerCharacter->get<characterInput>()) walker->selectCar(next);
}

void vehicleChoice::cancelEnter() {
    currentClosest_ = previousClosest_ = nullptr;
    if (gameManager* run = manager()) run->cancelEnter();
}

/// Once he stands at its door, he gets in.
const SceneObject* vehicleChoice::goal() const {
    const gameManager* run = manager();
    const auto* walker = run && run->playerCharacter ? run->playerCharacter->get<characterInput>() : nullptr;
    return walker && walker->isAutoWalking ? currentClosest_.get() : nullptr;
}

// Needs a character, which onLateFrame() has made sure of. A choice is also lost when the
// character's input has another vehicle selected, or none.
bool vehicleChoice::isLost(const SceneObject& vehicle) const {
    const SceneObject& character = *manager()->playerCharacter;
    const auto* walker = character.get<characterInput>();
    return glm::distance(vehicle.position(), character.position()) > lostBeyond ||
           !canBeEntered(vehicle, scene().isMatch) || (walker && walker->selectedCar != &vehicle);
}

// --- out

/// Among zombies nobody gets out.
bool vehicleChoice::mayExit() const {
    return mayChange() && manager()->isInVehicle() && !get<gameGUI>()->zombieActive;
}

void vehicleChoice::exitVehicle() {
    gameManager* run = manager();
    if (!run || run->mpFinished) return;
    // Has to come before endPrompt(), which clears both flags.
    if (isPrompting_ && doStunt_) {
        engine().store.set("didStunt", 1);
        tellDeed(scene(), mainQuests::performAStunt);
    }
    endPrompt();
    engine().store.set("wreckedTut", 1);
    currentClosest_ = previousClosest_ = nullptr;
    run->exitCar();
}

void vehicleChoice::almostWrecked() {
    prompt(false);
}

void vehicleChoice::showStuntGui() {
    // prompt() asks mayExit() only when the delay is over, so nothing shows if the player has left
    // the vehicle by then.
    delay(&vehicleChoice::invokedStunt, 0.2f);
}

void vehicleChoice::invokedStunt() {
    prompt(true);
}

void vehicleChoice::prompt(bool isStunt) {
    // The first prompt stays until it ends; a second one changes neither its picture nor doStunt_.
    if (!mayExit() || isPrompting_) return;
    isPrompting_ = true;
    doStunt_ = isStunt;
    wreckedImage.show(!isStunt);
    stuntImage.show(isStunt);
    almostWreckedPanel.show(true);
    // endPrompt() has to clear the scale under this same name.
    engine().clock.setScale(slowMotion, 0.1f);
    getOutAnimator.trigger("getOut");
}

void vehicleChoice::endPrompt() {
    if (!isPrompting_) return;
    isPrompting_ = doStunt_ = false;
    almostWreckedPanel.show(false);
    engine().clock.clearScale(slowMotion);
}

// --- what shows

void vehicleChoice::onLateFrame() {
    const gameManager* run = manager();
    if (!run || !run->playerCharacter) return showKeys(false);
    const bool walks = mayChange() && !run->isInVehicle();
    if (run->isGameOver || !run->isInVehicle() || get<gameGUI>()->zombieActive) endPrompt();  // there is no key for it
    // If he is no longer free to walk, as when he has got in, the choice is just forgotten. If he
    // still walks but the vehicle is lost, cancelEnter() tells the run as well.
    if (currentClosest_ && (!walks || isLost(*currentClosest_)))
        walks ? cancelEnter() : void(currentClosest_ = previousClosest_ = nullptr);
    const bool mayChoose = walks && (!currentClosest_ || goal());
    const auto inReach = mayChoose ? vehiclesInReach() : std::vector<SceneObject*>();
    const SceneObject* next = nextOf(inReach);
    showKeys(!inReach.empty());
    // With a single vehicle in reach nextOf() gives back the chosen one, which needs no hint line.
    showLines(next == currentClosest_ ? nullptr : next);
    showSign();
    if (!targetCircle) return;
    targetCircle->setActive(goal());
    if (goal()) targetCircle->setPosition(goal()->position() + vec3(0, 0.1f, 0));
}

/// All that these keys depend on is asked for here, so that no other has to think of them.
void vehicleChoice::showKeys(bool canEnter) {
    constexpr float settles = 0.9f;  // s, or a press too many at the door would lead out again
    const double now = engine().clock.now();
    // Moves along with the clock while he is on foot, then stands still: if he gets in at 20 s,
    // the exit key shows after 20.9 s. A prompt does not wait for that.
    if (!manager() || !manager()->isInVehicle()) getsIn_ = now;
    exitCarBtn.show(mayExit() && (isPrompting_ || now - getsIn_ > settles));
    // Before a choice there is only the enter key; on the way to a vehicle, swap and cancel take
    // its place.
    enterVehicleBtn.show(canEnter && !currentClosest_);
    swapVehicleBtn.show(goal());
    cancelBtn.show(goal());
}

/// To the chosen vehicle, and a thin one to what the key would take next.
void vehicleChoice::showLines(const SceneObject* next) {
    const auto lay = [&](platform::LineRenderer* line, const SceneObject* vehicle) {
        if (!line) return;
        line->object().setActive(vehicle);
        if (!vehicle) return;
        constexpr vec3 knee(0, 0.5f, 0);
        line->points = {manager()->playerCharacter->position() + knee, vehicle->position() + knee};
    };
    if (next && hintLine)
        hintLine->startColour = hintLine->endColour = lijnInstapColor[std::clamp(worthOf(*next), 0, 4)];
    lay(hintLine, next);
    lay(targetLine, goal());
}

/// It keeps its size, however far the camera zooms out.
void vehicleChoice::showSign() {
    const auto* camera = goal() ? find<platform::Camera>("MainCamera") : nullptr;
    vehicleSign.show(camera);
    if (!camera) return;
    // One to five marks, a full round each second: at 2.3 s, 11 % 5 + 1 gives two.
    const auto dots = static_cast<size_t>(engine().clock.now() * 5) % 5 + 1;
    enteringText.write(translatedNow(engine(), 59, "entering") + "\n" + std::string(dots, '_'));
    constexpr float inFront = 15;  // units, of houses and trees
    const float side = camera->nearestEdge(), width = camera->size * camera->currentAspect();  // units
    // Where it is still whole, below the score and the stars, and on a wide screen beside the map.
    const float margin = width > side ? 1.2f : 0.55f;
    // With a width of 16 and both side and size at 9, the sign stays within 5.2 units of the
    // middle sideways and 1.98 up and down. max() keeps the sideways bound from turning negative,
    // which would set the clamp's lower limit above its upper one.
    const vec2 edge(std::max(width - margin * side, 0.0f), camera->size - 0.78f * side);
    const SceneObject& eye = camera->object();
    // In the camera's own space the clamp follows the edges of the view, however the camera is
    // turned.
    const vec3 seen = eye.toLocal(goal()->position());
    const vec2 place = glm::clamp(vec2(seen) + vec2(0, 0.32f * side), -edge, edge);
    vehicleSign->setPose(eye.toWorld({place, seen.z - inFront}), eye.rotation());
    vehicleSign->setLocalScale(vec3(side / 195));
}

}  // namespace game
