/*
 * Sets up the world of an online match for one player and puts that player into it. The character
 * is made at creation, the vehicle at the start and again at each respawn, and both are handed to
 * the gameManager as soon as the room has made them. The base Grid generates the world; the
 * overrides here supply its seed and the start cell, taken from the room's data. A start among the
 * other players is tried first, and the general search serves when none is found.
 */
#include "online/matchGrid.h"

#include <cmath>

#include "core/onlinePart.h"
#include "online/arrowManager.h"
#include "online/networkMainData.h"
#include "online/networkManagerRooms.h"
#include "online/networkObjectManager.h"
#include "platform/physics/rigidBody.h"
#include "platform/render/particleSystem.h"
#include "run/gameManager.h"
#include "services/cameraScript.h"
#include "vehicles/freePlace.h"
#include "world/cells.h"

namespace game {

namespace {
constexpr vec3 aboveGround{0, 5, 0};  // where something waits until it has its place
}

void matchGrid::onCreate() {
    Grid::onCreate();
    SceneObject* character = engine().network.rooms.make("royale/CHARACTER_Royale", aboveGround);
    if (auto* run = character ? find<game::gameManager>("gameManager") : nullptr) run->setupRoyaleCharacter(*character);
}

// The order matters: imReady reports that this game's world stands, so it comes after the
// generation and the helicopters. Only the master places these, or each game would add its own
// set.
void matchGrid::onStart() {
    if (playerStart) playerStart->destroy();
    bringVehicle();
    Grid::onStart();
    for (int n = 0; engine().network.rooms.isMaster() && n < royaleHeliAmount; ++n) placeHeli();
    if (auto* run = find<game::gameManager>("gameManager")) run->imReady();
}

SceneObject* matchGrid::bringVehicle() {
    SceneObject* vehicle = engine().network.rooms.make("royale/Royale_Main", aboveGround);
    if (auto* run = vehicle ? find<game::gameManager>("gameManager") : nullptr) run->setupRoyaleItem(*vehicle);
    return vehicle;
}

networkManagerRooms* matchGrid::room() const {
    return onlinePart<networkManagerRooms>(scene());
}

// The room's levelID replaces the drawn number, so that all games of a room build from the same
// seed. Without a room the drawn one counts.
int matchGrid::drawSeed() {
    const int drawn = Grid::drawSeed();
    const auto* rooms = room();
    return rooms ? rooms->levelID : drawn;
}

// An empty answer from startAmongOthers is no failure: it leads to the wider search, which still
// gets the player's position and the number of players if there is a room.
Cell matchGrid::chooseStart() {
    if (const auto place = startAmongOthers()) return *place;
    StartRules rules{.regionMin = regionMin, .regionMax = regionMax, .isRoyale = true};
    if (const auto* rooms = room()) {
        rules.myPosition = rooms->myPosition;
        rules.playersAmount = rooms->playersAmount;
    }
    return findStart(*this, rules, engine().mapRandom, engine().log);
}

/// A match begins in a town, as a chase: far from one another they would never meet before the time is up. Whoever
/// comes back does so near somebody who is wanted.
std::optional<Cell> matchGrid::startAmongOthers() const {
    const auto* match = onlinePart<networkMainData>(scene());
    const auto* rooms = room();
    if (!match || !rooms) return std::nullopt;
    Cell middle = islands.front().points.front();  // its town
    const auto* roles = match->isPlaying ? find<arrowManager>("arrowManager") : nullptr;
    // Each player begins the search at another entry, which spreads those who return over the
    // wanted: with three entries, position 5 looks at 2, then 0, then 1. An entry that is no
    // player's is looked up as an item. The player himself is passed over, and if nobody is left
    // the town stays the middle.
    for (size_t i = 0; roles && i < roles->wantedIDs.size(); ++i) {
        const std::string& holder = roles->wantedIDs[(rooms->myPosition + i) % roles->wantedIDs.size()];
        const int slot = match->slotOf(holder);
        const SceneObject* wanted = slot < 0 ? match->getWantedItemByID(holder) : match->whereIs(holder);
        if (!wanted || slot == rooms->myPosition) continue;
        middle = cellAt(wanted->position());
        break;
    }
    if (!match->isPlaying) return startAround(*this, middle, rooms->myPosition, rooms->publicWantedIDs);
    constexpr int places = 6;  // for those who come back at the same moment: more would reach far down the street
    std::vector<Cell> taken;   // or he would land on somebody's roof
    for (const std::string& userID : rooms->playerIDs)
        if (const SceneObject* player = match->whereIs(userID)) taken.push_back(cellAt(player->position()));
    // A cell that is blocked joins the taken ones, so that the next round looks elsewhere. It ends
    // with a free cell or with none at all, which the caller has to expect.
    for (;;) {
        const auto start = startAround(*this, middle, rooms->myPosition % places, {}, taken);
        if (!start || isFree(*start)) return start;
        taken.push_back(*start);
    }
}

/// Whether nothing solid stands where his car would, or right before its bumper.
bool matchGrid::isFree(Cell start) const {
    constexpr float carLength = 4;  // units
    const vec3 ahead = platform::yawRotation(checkPlayerOrientation(*this, start.i, start.j)) * vec3(0, 0, 1);
    // Two tests, at the cell's middle and 4 units ahead of it, since a car that fits may still
    // face a wall.
    return isFreeForCar(engine(), middleOf(start), ahead) &&
           isFreeForCar(engine(), middleOf(start) + carLength * ahead, ahead);
}

/// Somewhere on the first island, if there is room.
void matchGrid::placeHeli() {
    constexpr int failuresAllowed = 100;
    auto* objects = onlinePart<networkObjectManager>(scene());
    if (!objects) return;
    const Cell centre = islands.front().points.back();
    const int radius = static_cast<int>(std::sqrt(static_cast<double>(islands.front().squaredRadius[1])));
    // The counter is a member and runs on from one helicopter to the next. The 101st refusal ends
    // the search; after that each further helicopter gets a single try.
    do {
        const int i = engine().mapRandom.range(centre.i - radius, centre.i + radius);
        const int j = engine().mapRandom.range(centre.j - radius, centre.j + radius);
        if (canPlaceHeli(*this, i, j)) return objects->placeHelicopter(middleOf({i, j}, 1.125f), false);
    } while (++failHeliCounter_ <= failuresAllowed);
    engine().log.information("failed to place heli 100 times");
}

// The old character is switched off first, as the player goes on in a new vehicle. Without a
// location, or without the wish to use it, a new start is picked.
void matchGrid::respawn(bool atTransform, SceneObject* location) {
    if (SceneObject* character = gameManager ? gameManager->playerCharacter.get() : nullptr)
        character->setActive(false);
    SceneObject* vehicle = bringVehicle();
    if (!vehicle) return;
    if (atTransform && location) {
        appearAt(*vehicle, *location);
    } else {
        pickPlayerStartPosition();
        // Makes the line below generate the surroundings again, now about the new start. A vehicle
        // that appears at an object keeps the world that already stands.
        initialGenerated = false;
    }
    if (!initialGenerated) generateInitial(xPositieOud / cellSize, zPositieOud / cellSize);
}

void matchGrid::appearAt(SceneObject& vehicle, SceneObject& location) {
    constexpr float speed = 10;  // units/s
    // Only the yaw is taken over, so that the vehicle stands level even if the object there is
    // tilted.
    vehicle.setPose(location.position(), platform::yawRotation(location.angles().y));
    if (auto* camera = find<cameraScript>("MainCamera")) camera->setPosition(vehicle);
    if (auto* body = vehicle.get<platform::RigidBody>()) {
        // This has to come before the velocity, which a kinematic body would not take up.
        body->setKinematic(false);
        body->setVelocity(vehicle.forward() * speed);
    }
    SceneObject* sparks = scene().findTagged("copSpawnParticles");
    if (!sparks) return;
    sparks->setPose(location.position(), location.rotation());
    if (auto* particles = sparks->getInChildren<platform::ParticleSystem>()) particles->play();
}

}  // namespace game
