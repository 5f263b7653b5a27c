/*
 * Puts the games of a run's activity events and their manager on one tagged object, and gives the
 * games the prefabs they spawn. The prefabs are loaded by name at once, so addContent must have
 * registered them before this runs.
 */
#include "content/events/activityEvents.h"

#include "platform/engine.h"
#include "progression/events/bankRobbery.h"
#include "progression/events/circuitRace.h"
#include "progression/events/fireFighting.h"
#include "progression/events/tankContract.h"
#include "progression/events/zombieOutbreak.h"

namespace content {

void addActivityEvents(platform::Scene& scene) {
    auto& resources = scene.engine().resources;
    platform::SceneObject& events = scene.makeTagged("activityEventManager");
    events.add<game::tankContract>();
    events.add<game::circuitRace>();
    events.add<game::fireFighting>().firePrefab = resources.load("gebieden/industrieItems/fire");
    events.add<game::bankRobbery>().bankSirene = resources.load("gebieden/bankItems/alarm");
    auto& outbreak = events.add<game::zombieOutbreak>();
    outbreak.zombieChar = resources.load("gebieden/zombieItems/zombieMan");
    outbreak.zombieFence = resources.load("gebieden/zombieItems/fence");
    outbreak.zombieBomb = resources.load("gebieden/zombieItems/bomb");
    // Added last, when the five games are already on the same object.
    events.add<game::ActivityEventManager>();
}

}  // namespace content
