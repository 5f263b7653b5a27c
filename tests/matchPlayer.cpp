#include "matchPlayer.h"

#include <glm/geometric.hpp>

#include "avatar/characterInput.h"
#include "managers/arrowManager.h"
#include "managers/dontDestroyV2.h"
#include "managers/gameManager.h"
#include "managers/networkMainData.h"
#include "managers/networkManagerRooms.h"
#include "platform/physics/rigidBody.h"

namespace game {

namespace {

constexpr float reach = 9, slow = 5;  // units, units/s: whom it can catch on foot
constexpr double patience = 7;        // s on foot, until it takes another car

}  // namespace

void MatchPlayer::play() {
    if (pressed_ != platform::Key::other) engine_.input.releaseKey(std::exchange(pressed_, platform::Key::other));
    const auto* match = onlinePart<networkMainData>(engine_.scene);
    if (!match || !engine_.scene.isMatch) return findMatch();
    const auto* run = engine_.scene.find<gameManager>("gameManager");
    if (!run || !match->isPlaying || run->isGameOver) return driver_.letGo();
    run->Person ? drive() : walk();
}

void MatchPlayer::findMatch() {
    if (engine_.clock.now() < nextThought_) return;
    nextThought_ = engine_.clock.now() + 1;
    auto* online = engine_.scene.find<dontDestroyV2>("networkManager");
    auto* lobby = onlinePart<networkManagerRooms>(engine_.scene);
    if (!online || !lobby) return;
    if (!online->multiplayerCanvas->isActive())
        online->connectToMultiplayer();
    else if (lobby->isInLobby())
        lobby->joinRandom();
}

/// Whoever is wanted, or a role that lies on the ground: the nearest.
SceneObject* MatchPlayer::prey() const {
    const auto& match = *onlinePart<networkMainData>(engine_.scene);
    const auto* roles = engine_.scene.find<arrowManager>("arrowManager");
    const SceneObject* own = match.currentControllingObject;
    SceneObject* nearest = nullptr;
    for (const std::string& holder : roles ? roles->wantedIDs : std::vector<std::string>()) {
        SceneObject* target = match.slotOf(holder) < 0 ? match.getWantedItemByID(holder) : match.whereIs(holder);
        if (target && own &&
            (!nearest ||
             glm::distance(own->position(), target->position()) < glm::distance(own->position(), nearest->position())))
            nearest = target;
    }
    return nearest;
}

void MatchPlayer::drive() {
    const auto& match = *onlinePart<networkMainData>(engine_.scene);
    const auto& lobby = *onlinePart<networkManagerRooms>(engine_.scene);
    const SceneObject* own = match.currentControllingObject;
    const bool flees = match.isCurrentlyWanted();
    driver_.hunters.clear();
    for (const std::string& userID : lobby.playerIDs)
        if (SceneObject* other = flees ? match.whereIs(userID) : nullptr; other && other != own)
            driver_.hunters.emplace_back(other);
    driver_.prey = flees ? nullptr : this->prey();
    driver_.play();
    const SceneObject* prey = driver_.prey;
    const auto* body = prey ? prey->get<platform::RigidBody>() : nullptr;
    if (!body || glm::distance(prey->position(), own->position()) > reach || glm::length(body->velocity()) > slow)
        return;
    gotOut_ = engine_.clock.now();
    driver_.letGo();
    press(platform::Key::e);
}

/// Gets into the nearest vehicle, which is the wanted player's if all goes well.
void MatchPlayer::walk() {
    const double now = engine_.clock.now();
    const auto* run = engine_.scene.find<gameManager>("gameManager");
    const auto* walker = run->playerCharacter->get<characterInput>();
    if (now < nextThought_ || (walker && walker->selectedCar)) return;
    nextThought_ = now + 1;
    press(now < gotOut_ + patience ? platform::Key::e : platform::Key::space);
}

void MatchPlayer::press(platform::Key key) {
    engine_.input.pressKey(key);
    pressed_ = key;
}

}  // namespace game
