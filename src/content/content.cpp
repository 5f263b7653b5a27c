/*
 * Fills one engine with the game's content in a single pass. Style, physics layers, templates,
 * texts, sounds and data tables go in first, then the vehicle, people, weapon and world modules
 * offer what they have, and near the end scenes are tied to names. The engine is the state that
 * the calls share: some receive it whole, others just its resources, texts, audio or interface.
 */
#include "content/content.h"

#include "content/air/aircraft.h"
#include "content/air/carePackage.h"
#include "content/characters/people.h"
#include "content/collection/selectionThings.h"
#include "content/effects.h"
#include "content/events/eventThings.h"
#include "content/events/eventVehicles.h"
#include "content/interface/style.h"
#include "content/match/matchScene.h"
#include "content/models/lampLights.h"
#include "content/playerNames.h"
#include "content/police/policeTables.h"
#include "content/police/roadBlocks.h"
#include "content/police/units.h"
#include "content/prizes.h"
#include "content/quests.h"
#include "content/scenes/landscape.h"
#include "content/scenes/scenes.h"
#include "content/scenes/streetCorner.h"
#include "content/screens/lobbyScreen.h"
#include "content/screens/screens.h"
#include "content/sounds/soundScene.h"
#include "content/texts/stringTable.h"
#include "content/things.h"
#include "content/vehicles/boats.h"
#include "content/vehicles/cars.h"
#include "content/vehicles/harbourVehicles.h"
#include "content/vehicles/trains.h"
#include "content/vehicles/vehicleModels.h"
#include "content/vehicles/vehicleRow.h"
#include "content/weapons/equipment.h"
#include "content/weapons/weapons.h"
#include "content/world/buildingSets.h"
#include "content/world/specialPieces.h"
#include "content/world/worldPieces.h"
#include "core/layers.h"
#include "platform/engine.h"

namespace content {

void addContent(platform::Engine& engine) {
    addInterfaceStyle(engine.interface);
    game::applyLayers(engine.physics);
    addGameClip(engine.resources);
    addQuestTemplates(engine.resources);
    addCompetitionTemplates(engine.resources);
    addLobbyTemplates(engine.resources);
    addPassTemplates(engine.resources);
    addStringTable(engine.texts);
    addSounds(engine.audio);
    // The tables go in ahead of the modules below, so a module that looks one up while it
    // registers relies on this order.
    engine.tables.set(lampLights());
    engine.tables.set(vehicleTable());
    engine.tables.set(paintColours());
    engine.tables.set(policeUnits());
    engine.tables.set(officers());
    engine.tables.set(questTable());
    engine.tables.set(nameWords());
    addVehicleModels(engine);
    addCars(engine);
    addBoats(engine);
    addTrains(engine);
    addHarbourVehicles(engine);
    addPeople(engine);
    addWeapons(engine);
    addThrownThings(engine);
    addAircraft(engine);
    addPoliceUnits(engine);
    // The builder of the getaway car loads the money bag, which the next call registers. Nothing
    // may therefore be built from these names until both calls are through.
    addEventVehicles(engine);
    addEventThings(engine);
    addRoadBlocks(engine);
    addThings(engine);
    addTitleLetters(engine);
    addPickups(engine);
    addSelectionThings(engine);
    addPrizes(engine);
    addEffects(engine);
    addWorldPieces(engine.resources);
    addBuildings(engine.resources);
    addSpecialPieces(engine.resources);
    addStreetCorner(engine);

    // The builders are handed over here, not called. Scene names are plain strings that the
    // compiler can't check, so renaming one means searching for the places that ask for it.
    engine.scene.define("SceneBeforeBoot", buildSceneBeforeBoot);
    engine.scene.define("splashScene", buildSplashScene);
    engine.scene.define("gameScene", buildGameScene);
    engine.scene.define("winVehicle", buildWinVehicle);
    engine.scene.define("characterSelectScene", buildSelectionScene);
    addMatchScenes(engine);
    addLandscape(engine);
}

}  // namespace content
