/*
 * Assembles the main scene out of small builders, called in order by buildGameScene. Camera and
 * daylight come first, then the interface and the rules, then the screens, and near the end the
 * streets with the player. The parts reach each other in two ways: by references passed along,
 * such as the manager and the eye, and by tags looked up while building. A tag lookup needs its
 * object to be there already, so the order of the calls matters. Widgets are bound by name in one
 * go, after the screens are made.
 */
#include <algorithm>

#include "content/air/carePackage.h"
#include "content/characters/peopleScene.h"
#include "content/events/activityEvents.h"
#include "content/match/matchScene.h"
#include "content/police/policeScene.h"
#include "content/prizes.h"
#include "content/scenes/daylight.h"
#include "content/scenes/persistent.h"
#include "content/scenes/scenes.h"
#include "content/scenes/worldMap.h"
#include "content/screens/screens.h"
#include "content/sounds/soundScene.h"
#include "content/things.h"
#include "content/vehicles/trains.h"
#include "content/weapons/equipment.h"
#include "content/world/worldPieces.h"
#include "platform/audio/audioSource.h"
#include "platform/engine.h"
#include "platform/physics/rigidBody.h"
#include "platform/render/camera.h"
#include "platform/render/lineRenderer.h"
#include "platform/render/meshRenderer.h"
#include "police/copsManager.h"
#include "progression/events/cowboyManager.h"
#include "progression/moneyManager.h"
#include "progression/questManager.h"
#include "progression/trashManager.h"
#include "run/gameManager.h"
#include "run/playerHearts.h"
#include "run/runWatch.h"
#include "services/cameraProjectionChange.h"
#include "services/cameraScript.h"
#include "services/echoOfHouses.h"
#include "services/localStrings.h"
#include "traffic/placedVehicles.h"
#include "traffic/trafficManager.h"
#include "ui/cameraMovementEffect.h"
#include "ui/dailyCompetition.h"
#include "ui/drivingHints.h"
#include "ui/gameGUI.h"
#include "ui/inputController.h"
#include "ui/map/mapHands.h"
#include "ui/map/worldMapScreen.h"
#include "ui/menuSignals.h"
#include "ui/onlineEntry.h"
#include "ui/pijlScript.h"
#include "ui/pointGui.h"
#include "ui/rewardOffers.h"
#include "ui/screenLabels.h"
#include "ui/shootKey.h"
#include "ui/touchListener.h"
#include "ui/vehicleChoice.h"
#include "weapons/mijnenManager.h"
#include "world/Grid.h"
#include "world/building/lightManagerNew.h"
#include "world/building/moduleBuilderScript.h"
#include "world/building/thunderCloud.h"

namespace content {

using namespace game;
using platform::SceneObject;

namespace {

// The eye looks down at 50 degrees, turned by -45. The ears are an object of their own with the
// same turn but no tilt, so left and right in the sound agree with the screen while the listener
// stays level; cameraScript gets a reference to them.
SceneObject& addCamera(Scene& scene) {
    SceneObject& eye = scene.makeTagged("MainCamera");
    eye.setPose({0, 50, 0}, platform::rotationOf(50, -45));
    auto& camera = eye.add<platform::Camera>();
    camera.orthographic = true;
    camera.size = 9;
    camera.farPlane = 200;
    camera.hazeBegin = 3;  // a breath of haze towards the upper edge gives depth
    camera.hazeEnd = 45;
    auto& follow = eye.add<cameraScript>();
    follow.useThisScript = true;
    SceneObject& ears = scene.make("ears");
    ears.setRotation(platform::yawRotation(-45));
    ears.add<platform::AudioListener>();
    ears.add<echoOfHouses>();
    follow.audioListener = ears;
    eye.add<cameraProjectionChange>();
    eye.add<cameraMovementEffect>();
    return eye;
}

/// A yellowish line that rules lay and switch on; less blue makes it warmer.
SceneObject& addBolt(Scene& scene, const char* name, float startWidth, float endWidth, float blue) {
    SceneObject& bolt = scene.make(name);
    auto& line = bolt.add<platform::LineRenderer>();
    line.startWidth = startWidth;
    line.endWidth = endWidth;
    line.startColour = line.endColour = {1, 1, blue, 1};
    bolt.setActive(false);
    return bolt;
}

/// Lines on the ground show what the character on foot could get into, and what he has chosen.
void addChoice(Scene& scene, vehicleChoice& choice) {
    const auto addLine = [&](const char* name, float width) -> platform::LineRenderer& {
        SceneObject& holder = scene.make(name);
        auto& line = holder.add<platform::LineRenderer>();
        line.startWidth = line.endWidth = width;
        holder.setActive(false);
        return line;
    };
    choice.hintLine = addLine("hintLine", 0.08f);
    choice.targetLine = addLine("targetLine", 0.14f);
    auto& circle = addLine("targetCircle", 0.12f);
    // The points below are laid around zero, so they count from the circle's own object and the
    // ring goes wherever that object is put.
    circle.inWorld = false;
    constexpr int corners = 28;
    // One point more than there are sides: 28 steps of about 12.9 degrees reach 360, where the
    // last point falls on the first and closes the ring, 2.3 units from its middle.
    for (int i = 0; i <= corners; ++i)
        circle.points.push_back(platform::yawDirection(360.0f * static_cast<float>(i) / corners) * 2.3f);
    choice.targetCircle = circle.object();
    choice.lijnInstapColor = {vec4(1, 1, 1, 1), vec4(0.35f, 0.75f, 1, 1), vec4(0.8f, 0.45f, 1, 1),
                              vec4(1, 0.8f, 0.2f, 1), vec4(1, 0.4f, 0.35f, 1)};
}

/// The arrow that leads the player to the running event, or to where he wants to go.
void addArrow(Scene& scene, SceneObject& eye) {
    auto& arrow = scene.makeTagged("targetArrow").add<pijlScript>();
    arrow.pijlObj = makePointer(arrow.object());
    arrow.mainCamera = eye.get<platform::Camera>();
}

/// The one that leads a passenger's ride, which shows it.
pijlScript& addTaxiArrow(Scene& scene, SceneObject& eye) {
    // Made without a tag, unlike targetArrow, so the reference returned here is what the quest
    // manager gets. It starts switched off.
    SceneObject& object = scene.make("taxiArrow");
    object.setActive(false);
    auto& arrow = object.add<pijlScript>();
    arrow.taxiArrow = true;
    arrow.pijlObj = makePointer(object);
    arrow.mainCamera = eye.get<platform::Camera>();
    return arrow;
}

/// The storm that comes for those who stand still.
void addStorm(Scene& scene) {
    SceneObject& cloud = scene.makeTagged("thunder");
    cloud.setPosition({-20, 7, -20});
    auto& storm = cloud.add<thunderCloud>();
    storm.look = scene.spawn(scene.engine().resources.load("effects/stormCloud"));
    // Parent first, then place: the position counts from the cloud, which stands at (-20, 7, -20)
    // unturned, so the look hangs at (-21, 7.5, -19).
    storm.look->setParent(&cloud, false);
    storm.look->setLocalPosition({-1, 0.5f, 1});  // beyond the player, who stays in sight below it
    storm.rumble = addSource(cloud, "rumble", 1, 0);
    storm.lml = addBolt(scene, "flicker", 0.08f, 0.08f, 0.8f);
    for (const vec3& place : {vec3(-1.2f, 0, 0.5f), vec3(0, -0.2f, -0.6f), vec3(1.3f, 0.1f, 0.2f)}) {
        SceneObject& anchor = scene.make("anchor", &cloud);
        anchor.setLocalPosition(place);
        storm.lm.emplace_back(anchor);
    }
}

/// The player and his car, which drives itself until the run starts.
void addPlayer(Scene& scene, gameManager& manager, Grid& grid) {
    manager.playerCharacter = scene.spawn(scene.engine().resources.load("people/player"));
    SceneObject& car = *scene.spawn(scene.engine().resources.load("cars/player"));
    car.get<platform::RigidBody>()->setKinematic(true);  // until there is ground below
    grid.playerStart = car;
    manager.carPlayer = car;
    // The camera script is reached through its tag and used without a check, so addCamera must
    // have run first.
    scene.find<cameraScript>("MainCamera")->mainCar = car;
}

/// The world with its traffic, and the player in it. In a match each game brings its own player when the world stands.
void addStreets(Scene& scene, gameManager& manager, SceneObject& eye) {
    Grid& grid = addWorld(scene);
    grid.gameManager = manager;
    grid.mainCamera = eye;
    grid.moduleBuilder->gameManager = manager;
    grid.moduleBuilder->lightManager = scene.find<lightManagerNew>("lightPivot");
    // This place is defined on the spot as an object that gets nothing but a tag. It has to be
    // added before the next line asks for it by the same name.
    scene.engine().resources.add("places/reverb", [](SceneObject& place) { place.setTag("reverb"); });
    grid.reverbPrefab = scene.engine().resources.load("places/reverb");

    addPassersBy(scene);  // before the traffic: both draw from the same dice when the map tells them
    auto& traffic = scene.makeTagged("trafficManager").add<trafficManager>();
    traffic.gameManager = manager;
    traffic.mainCamera = eye;
    addRailways(traffic.object());
    traffic.object().add<placedVehicles>();
    traffic.mainCarItem = scene.engine().resources.load("cars/extraTraffic");
    if (!scene.isMatch) addPlayer(scene, manager, grid);
}

void addQuests(Scene& scene, SceneObject& eye) {
    auto& quests = scene.makeTagged("questManager").add<questManager>();
    quests.taxiArrow = addTaxiArrow(scene, eye);
    // Letters 0 to 9, kept in that order. Their number matches the target of 10 in the quest for
    // the title letters in quests.cpp, so a change to one calls for a change to the other.
    for (int i = 0; i < 10; ++i)
        quests.titleLetters.push_back(scene.engine().resources.load("pickups/titleLetter" + std::to_string(i)));
}

/// What lies or stands in the streets for the player to come across.
void addFinds(Scene& scene) {
    auto& resources = scene.engine().resources;
    SceneObject& streets = scene.makeTagged("moneyManager");
    auto& coins = streets.add<moneyManager>();
    coins.moneyPrefab = resources.load("pickups/coin");
    coins.rarityTex = coinLooks();
    // Looked up at this moment, so the object tagged copsManager has to be in the scene before the
    // finds are added.
    coins.copManager = scene.find<copsManager>("copsManager");
    auto& mines = streets.add<mijnenManager>();
    mines.armyMine = resources.load("weapons/mine");
    mines.alienMine = resources.load("weapons/alienMine");
    auto& garbage = streets.add<trashManager>();
    garbage.trashPrefab = resources.load("pickups/trash");
    streets.add<cowboyManager>().cowboyPrefab = resources.load("people/cowboy");
}

/// Gives the rules the widgets that they name, once all screens are there.
void bindLayout(Scene& scene, gameGUI& gui) {
    // The online mode has already bound its fields to its own canvas. Its owners are listed first,
    // inactive ones too since that canvas starts switched off, and are skipped below; binding them
    // again here would search the wrong screens.
    const auto lobby = scene.findTagged("networkManager")->allInChildren<LayoutFields>(true);  // has its own screens
    for (LayoutFields* owner : scene.all<LayoutFields>()) {
        if (std::ranges::count(lobby, owner)) continue;
        // What comes back are the names for which no widget was found. Each is logged, and binding
        // goes on with the rest.
        for (const std::string& name : owner->bindFields(gui.object()))
            scene.engine().log.error("the layout of the game lacks " + name);
    }
}

}  // namespace

/// The main screen and the runs.
void buildGameScene(Scene& scene) {
    // Must come before bindLayout, which relies on the networkManager that is made here or was
    // kept from an earlier scene.
    addPersistentObjects(scene);
    SceneObject& eye = addCamera(scene);
    addDaylight(scene);

    SceneObject& interface = scene.makeTagged("mainGui");
    auto& gui = interface.add<gameGUI>();
    interface.add<worldMapScreen>();
    interface.add<mapHands>();
    interface.add<onlineEntry>();
    addChoice(scene, interface.add<vehicleChoice>());
    interface.add<dailyCompetition>();
    interface.add<rewardOffers>();
    interface.add<menuSignals>();
    interface.add<shootKey>();
    interface.add<drivingHints>();
    SceneObject& director = scene.makeTagged("gameManager");
    auto& manager = director.add<gameManager>();
    director.add<runWatch>();
    director.add<playerHearts>();
    director.add<touchListener>();

    manager.volumeTarget = manager.inCarVolume = 0.5f;
    manager.currentCopScore = {0, 50, 150, 330, 580, 950, 1500, 2200, 3100, 4200};
    scene.makeTagged("controllerManager").add<inputController>();
    addPolice(scene, manager);
    addActivityEvents(scene);
    addCarePackages(scene);
    addQuests(scene, eye);
    scene.makeTagged("localStrings").add<localStrings>();
    addFinds(scene);
    addStorm(scene);
    addArrow(scene, eye);
    director.get<runWatch>()->lightning = addBolt(scene, "lightning", 0.35f, 0.2f, 0.75f);

    gui.scoreManagerGui = scene.make("scores").add<pointGui>();
    makeTaggedSounds(scene, {"addCoinSound", "slideInSound", "boomSound"});
    addMainScreen(gui);
    addRunScreen(gui);
    addVehicleSign(gui);
    addMapScreen(gui);
    // The parts of a match join before the binding below, so that owners of layout fields among
    // them are bound too.
    if (scene.isMatch) addMatch(scene, manager, eye);
    gui.object().add<screenLabels>();
    // Every owner of layout fields has to be in the scene by now. One that is added further down,
    // with the streets for instance, would stay unbound by this call.
    bindLayout(scene, gui);

    addPresents(scene);
    // Comes late because it draws on much of the above: the manager, the eye, the tagged camera
    // script and the light pivot. Outside a match it also puts the player and his car in.
    addStreets(scene, manager, eye);
    addEquipment(scene);
    addWorldMap(scene);
}

}  // namespace content
