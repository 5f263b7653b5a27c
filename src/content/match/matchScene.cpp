#include "content/match/matchScene.h"

#include "content/match/matchObjects.h"
#include "content/prizes.h"
#include "content/scenes/daylight.h"
#include "content/scenes/persistent.h"
#include "content/scenes/scenes.h"
#include "content/screens/animations.h"
#include "content/screens/elements.h"
#include "content/screens/screens.h"
#include "content/things.h"
#include "online/arrowManager.h"
#include "online/matchBoard.h"
#include "online/matchFlow.h"
#include "online/nameTagManager.h"
#include "online/networkMainData.h"
#include "online/scoreParticles.h"
#include "platform/animation/animator.h"
#include "platform/render/camera.h"
#include "platform/render/particleSystem.h"
#include "platform/widgets/canvas.h"
#include "run/gameManager.h"
#include "services/inputControllerTransitionScene.h"
#include "ui/gameGUI.h"
#include "ui/pijlScript.h"
#include "ui/policeKeys.h"
#include "world/building/lightManagerNew.h"

namespace content {

using game::SceneObject;

namespace {

constexpr int mostWanted = 4;  // of sixteen players
constexpr const char *matchScene = "gameSceneRoyale", *transitionScene = "transitionScene";

/// One towards each wanted player, and towards the place where he has lost his role.
void addArrows(game::Scene& scene, SceneObject& eye) {
    auto& arrows = scene.makeTagged("arrowManager").add<game::arrowManager>();
    for (int i = 0; i < mostWanted; ++i) {
        SceneObject& holder = scene.make("wantedArrow");
        holder.setActive(false);
        auto& arrow = holder.add<game::pijlScript>();
        arrow.mpArrow = true;
        arrow.pijlObj = makePointer(holder);
        arrow.mainCamera = eye.get<platform::Camera>();
        arrows.wantedArrow.emplace_back(holder);
    }
}

/// A name above each player, which keeps its size on the screen.
void addNameTags(game::Scene& scene, SceneObject& eye) {
    SceneObject& holder = scene.make("nameTags");
    auto& tags = holder.add<game::nameTagManager>();
    tags.mainCamera = eye.get<platform::Camera>();
    const Element look{.kind = ElementKind::image,
                       .name = "bgObj",
                       .place = platform::fill(),
                       .sprite = "card",
                       .children = {picture("iconObj", at({0, 0.5f}, {50, 4}, {74, 74}), "rank.0"),
                                    label("nameObj", platform::fill(90, 16, 8, 16), 60, ""),
                                    hidden(picture("crownObj", at({1, 0.5f}, {48, 4}, {84, 84}), "icon.crown"))}};
    for (int i = 0; i < game::networkMainData::slots; ++i) {
        SceneObject& tag = scene.make("nameTag", &holder);
        SceneObject& card = scene.make("card", &tag);
        auto& canvas = card.add<platform::Canvas>();
        canvas.place = platform::Canvas::Place::world;
        canvas.rect().setSizeDelta({440, 104});
        card.setLocalPosition({0, 0, -600});  // towards the eye, or it would stand inside of a high vehicle
        platform::buildElement(card, look);
        tag.setActive(false);
        tags.nameTags.emplace_back(tag);
    }
}

void addScoreParticles(SceneObject& run) {
    auto& sparks = run.scene().make("scoreParticles").add<platform::ParticleSystem>();
    sparks.emitting = false;
    sparks.rate = 34;
    sparks.lifetime = {0.6f, 1.2f};
    sparks.speed = {2.5f, 5};
    sparks.size = {0.3f, 0.55f};
    sparks.spread = 12;
    sparks.area = {2.4f, 4.2f, 0.4f};  // of a car, as seen by what looks upwards
    sparks.glows = 1;
    auto& particles = run.add<game::scoreParticles>();
    particles.sparks = sparks;
    // None of them looks like fire, which tells of a wreck.
    particles.particlesColor = {
        {1, 0.85f, 0.25f, 1}, {0.2f, 0.95f, 0.75f, 1}, {1, 0.35f, 0.8f, 1}, {0.65f, 0.35f, 1, 1}};
}

/// After a match the lobby opens over nothing; while the next match loads, there is only the dark.
void buildTransitionScene(game::Scene& scene) {
    addPersistentObjects(scene);
    addDaylight(scene).setmpLight();
    addPresents(scene);  // the season pass gives some for what the match has brought
    auto& keys = scene.makeTagged("controllerManager").add<game::inputControllerTransitionScene>();
    SceneObject& dark = addScreen(scene.makeTagged("mainCanvas"), "dark", 0, {loadingScreen()}, keys);
    dark.get<platform::Canvas>()->place = platform::Canvas::Place::cameras;
    cover()(dark);
    dark.get<platform::Animator>()->setTrigger("fadeOut");  // the lobby shows; it covers the screen when that goes
}

}  // namespace

void addMatch(game::Scene& scene, game::gameManager& manager, SceneObject& eye) {
    manager.object().add<game::matchFlow>();
    scene.find<game::lightManagerNew>("lightPivot")->setmpLight();  // or it could be night for some and day for others
    addArrows(scene, eye);
    addNameTags(scene, eye);
    addScoreParticles(manager.object());
    auto& gui = *scene.find<game::gameGUI>("mainGui");
    SceneObject& interface = gui.object();
    for (const char* name : {"menu", "score", "gameOverPanel"}) interface.findNamed(name)->setActive(false);
    interface.add<game::policeKeys>();
    interface.add<game::matchBoard>();
    addMatchScreen(gui);
}

void addMatchScenes(game::Engine& engine) {
    addMatchObjects(engine);
    engine.scene.define(matchScene, [](game::Scene& scene) {
        scene.isMatch = true;
        buildGameScene(scene);
    });
    engine.scene.define(transitionScene, buildTransitionScene);
    engine.network.rooms.matchScenes = {matchScene};
}

}  // namespace content
