/*
 * Turns a canvas into the online mode and builds a small stage of models for it. addOnlineMode
 * adds the rules first, then the screens, then the stage, and binds named widgets last. The stage
 * lies far below the world with its own camera, and lobbyPreviews holds the references to its
 * places. Stage and music hang below the canvas, so they are switched on and off with it.
 */
#include "content/scenes/lobby.h"

#include "content/match/podium.h"
#include "content/screens/lobbyScreen.h"
#include "content/sounds/soundScene.h"
#include "online/chatManager.h"
#include "online/matchScores.h"
#include "online/networkMainData.h"
#include "online/networkManagerRooms.h"
#include "online/networkObjectManager.h"
#include "online/networkUIManager.h"
#include "platform/engine.h"
#include "platform/network/networkView.h"
#include "ui/screenLabels.h"

namespace content {

using game::lobbyPreviews;
using platform::SceneObject;
using platform::vec3;

namespace {

constexpr int viewOfMatch = 1;                   // the same in every game
constexpr vec3 farAway(0, -2000, 0);             // no other camera sees so deep
constexpr float stageYaw = 48, stagePitch = 24;  // degrees: models show their front and their side

SceneObject& place(SceneObject& stage, const char* name, const vec3& position) {
    SceneObject& spot = stage.scene().make(name, &stage);
    spot.setLocalPosition(position);
    return spot;
}

void addStage(SceneObject& canvas, lobbyPreviews& previews) {
    SceneObject& stage = canvas.scene().make("lobbyStage", &canvas);
    stage.setPose(farAway, platform::rotationOf(stagePitch, stageYaw));
    for (auto& tile : previews.itemPos) tile = place(stage, "itemPos", {0, 0, 5});
    previews.single = addSpot(stage, {0, -0.4f, 12}, 1, 2);
    previews.member1 = addSpot(stage, {-4.3f, -0.4f, 12}, 0.75f, 1.5f);
    previews.member2 = addSpot(stage, {4.3f, -0.4f, 12}, 0.75f, 1.5f);

    // Looks along the stage's z from -20: the spots at 12 are 32 units away, well within the far
    // plane of 60.
    SceneObject& eye = place(stage, "mpCam", {0, 0, -20});
    auto& camera = eye.add<platform::Camera>();
    camera.orthographic = true;
    camera.order = 60;  // after the backdrop
    // Only depth is cleared, so the backdrop drawn before stays visible behind the models.
    camera.clear = platform::Camera::Clear::depth;
    camera.farPlane = 60;
    camera.shadows = false;
    camera.countsAsEye = false;
    previews.mpCam = camera;
    addPodium(canvas, stage, previews);
}

void addMusic(SceneObject& canvas) {
    SceneObject& music = canvas.scene().make("lobbyMusic", &canvas);
    auto& source = addSource(music, "lobbyMusic", 0.5f, 0);
    // The canvas starts switched off, so the music begins when the canvas is switched on.
    source.loop = source.playOnEnable = true;
}

}  // namespace

lobbyPreviews::Spot addSpot(SceneObject& stage, const vec3& position, float vehicleScale, float characterScale) {
    // The offsets grow with the vehicle's scale. At 0.75 around x = -4.3 the vehicle stands at
    // about -4.71 and the character at -3.66, and the character is 1.875 nearer to the stage's
    // camera.
    SceneObject& vehicle = place(stage, "vehicle", position + vec3(-0.55f * vehicleScale, 0, 0));
    SceneObject& character =
        place(stage, "character", position + vec3(0.85f * vehicleScale, -0.2f * vehicleScale, -2.5f * vehicleScale));
    // A rotation in the world, not below the stage, whose tilt would otherwise lean both models.
    for (SceneObject* object : {&vehicle, &character}) object->setRotation(platform::yawRotation(-90));
    return {vehicle, character, vehicleScale, characterScale};
}

void addOnlineMode(SceneObject& canvas) {
    canvas.add<platform::NetworkView>().id = viewOfMatch;
    auto& lobby = canvas.add<game::networkManagerRooms>();
    auto& previews = canvas.add<lobbyPreviews>();
    canvas.add<game::networkMainData>();
    canvas.add<game::matchScores>();
    canvas.add<game::networkObjectManager>();
    auto& chat = canvas.add<game::chatManager>();
    canvas.add<game::networkUIManager>();
    previews.screen = addLobbyScreens(lobby, chat);
    // Found by name in the screens, so it has to follow the line that makes them.
    previews.playerPlace = canvas.findNamed("playerPlace");
    addPassScreen(canvas);
    canvas.add<game::screenLabels>();
    addStage(canvas, previews);
    addMusic(canvas);
    for (auto* owner : canvas.allInChildren<game::LayoutFields>(true))
        for (const std::string& name : owner->bindFields(canvas))
            canvas.engine().log.error("the layout of the lobby lacks " + name);
}

}  // namespace content
