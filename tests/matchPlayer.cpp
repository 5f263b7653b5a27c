#include "matchPlayer.h"

#include <glm/geometric.hpp>

#include "avatar/characterInput.h"
#include "content/content.h"
#include "content/scenes/persistent.h"
#include "online/arrowManager.h"
#include "online/dontDestroyV2.h"
#include "online/networkMainData.h"
#include "online/networkManagerRooms.h"
#include "online/wantedItem.h"
#include "platform/physics/rigidBody.h"
#include "run/gameManager.h"
#include "services/localStrings.h"
#include "services/sharedSettings.h"

namespace game {

namespace {

constexpr float reach = 9, slow = 5;    // units, units/s: whom it can catch on foot
constexpr float besideCar = 3;          // units from its middle
constexpr float near = 25, rolls = 15;  // units, units/s: a role that lies so near is fetched on foot
constexpr double patience = 7;          // s on foot, until it takes another car

}  // namespace

void loadLobby(platform::Engine& engine) {
    content::addContent(engine);
    engine.store.set("tutCompleted", 1);
    engine.scene.define("lobby", [](platform::Scene& scene) {
        content::addPersistentObjects(scene);
        scene.make("texts").add<localStrings>();
    });
    engine.scene.load("lobby");
}

void MatchPlayer::play() {
    if (pressed_ != platform::Key::other) engine_.input.releaseKey(std::exchange(pressed_, platform::Key::other));
    const auto* match = onlinePart<networkMainData>(engine_.scene);
    if (!match || !engine_.scene.isMatch) return findMatch();
    const auto* run = engine_.scene.find<gameManager>("gameManager");
    const bool isPlaying = run && match->isPlaying && !run->isGameOver;
    if (!isPlaying || run->isInVehicle()) walkTowards(vec3(0));
    if (!isPlaying) return driver_.letGo();
    run->isInVehicle() ? drive() : walk();
}

void MatchPlayer::findMatch() {
    if (engine_.clock.now() < nextThought_) return;
    nextThought_ = engine_.clock.now() + 1;
    auto* online = engine_.scene.find<dontDestroyV2>("networkManager");
    auto* lobby = onlinePart<networkManagerRooms>(engine_.scene);
    if (!online || !lobby) return;
    auto* settings = engine_.scene.find<sharedSettings>("gameSettings");
    if (settings && !settings->versionMPSupported) return settings->fetchAgain();  // the host may start later than he
    if (!online->multiplayerCanvas->isActive())
        online->connectToMultiplayer();
    else if (lobby->object().findNamed("btnRandom")->isActive())  // it also leads back when the service was gone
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
    if (!prey) return;
    const auto speedOf = [](const SceneObject& vehicle) {
        const auto* body = vehicle.get<platform::RigidBody>();
        return body ? glm::length(body->velocity()) : 0;
    };
    const bool isRole = !prey->get<platform::RigidBody>();
    if (glm::distance(prey->position(), own->position()) > (isRole ? near : reach) ||
        speedOf(isRole ? *own : *prey) > (isRole ? rolls : slow))
        return;
    gotOut_ = engine_.clock.now();
    driver_.letGo();
    press(platform::Key::e);
}

/// To a role that lies near, or to the vehicle of somebody wanted, which is the nearest then: he gets into that.
void MatchPlayer::walk() {
    const double now = engine_.clock.now();
    const auto* run = engine_.scene.find<gameManager>("gameManager");
    const SceneObject* prey = this->prey();
    const vec3 way = prey ? prey->position() - run->playerCharacter->position() : vec3(0);
    const bool isThere = prey && !prey->get<wantedItem>() && glm::length(way) < besideCar;
    const bool fetches = prey && !isThere && glm::length(way) < near + besideCar && now < gotOut_ + patience;
    walkTowards(fetches ? wayRound(way) : vec3(0));
    const auto* walker = run->playerCharacter->get<characterInput>();
    const bool getsIn = walker && walker->selectedCar;
    if (fetches || now < nextThought_ + (getsIn ? patience : 0)) return;
    nextThought_ = now + 1;
    // A police car comes neither for who is wanted nor beside a lost role, on which another car may stand.
    const auto& match = *onlinePart<networkMainData>(engine_.scene);
    const bool takesAny = now < gotOut_ + patience || match.isCurrentlyWanted() || match.isNearWantedPickup();
    press(getsIn ? platform::Key::q : takesAny ? platform::Key::e : platform::Key::space);
}

/// Aside for a moment, whenever he gets no further.
vec3 MatchPlayer::wayRound(const vec3& way) {
    constexpr double look = 0.6;  // s
    const vec3 place = engine_.scene.find<gameManager>("gameManager")->playerCharacter->position();
    if (engine_.clock.now() >= nextLook_) {
        nextLook_ = engine_.clock.now() + look;
        const bool isStuck = glm::distance(std::exchange(stood_, place), place) < 1;
        aside_ = !isStuck ? 0 : aside_ == 90 ? -90 : 90;
    }
    return platform::yawRotation(aside_) * way;
}

/// By the keys that point there on the screen; none of them for no way.
void MatchPlayer::walkTowards(const vec3& way) {
    using platform::Key;
    const SceneObject* eye = engine_.scene.findTagged("MainCamera");
    if (!eye) return;
    const vec3 right = eye->rotation() * vec3(1, 0, 0), ahead(-right.z, 0, right.x);
    const std::pair<Key, vec3> keys[] = {{Key::w, ahead}, {Key::s, -ahead}, {Key::d, right}, {Key::a, -right}};
    for (const auto& [key, direction] : keys) {
        const bool points = glm::dot(way, direction) > 0.4f * glm::length(way);
        if (points == engine_.input.isHeld(key)) continue;
        points ? engine_.input.pressKey(key) : engine_.input.releaseKey(key);
    }
}

void MatchPlayer::press(platform::Key key) {
    engine_.input.pressKey(key);
    pressed_ = key;
}

}  // namespace game
