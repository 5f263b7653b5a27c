/*
 * Plays single rules of a run on the bare test ground: hearts, changing cars, points, the end, the
 * messages of a match, the first lesson and the storm. The tests call the manager directly and let
 * frames pass with seconds and until, so what is expected right after a call has to happen within
 * it. The fixtures build on one another through SetUp: FirstRun fills the store beforehand,
 * RunInAStorm adds a watch, a cloud and a light. Tests that go on foot call makeCharacter before
 * exitCar.
 */
#include <cmath>
#include <glm/geometric.hpp>

#include "core/quests.h"
#include "platform/network/networkView.h"
#include "platform/render/lineRenderer.h"
#include "platform/render/meshRenderer.h"
#include "police/copCharacterInput.h"
#include "run/runGround.h"
#include "run/runWatch.h"
#include "vehicles/healthManager.h"
#include "world/building/lightManagerNew.h"
#include "world/building/thunderCloud.h"

namespace game {

namespace {

class RunAlone : public RunGround {
protected:
    /// The layer on which rays meet it, or don't.
    int layerOf(SceneObject& vehicle) { return vehicle.findTagged("vehicleCollider")->layer(); }
};

// The two flags of removeHearth are told apart by what they let through. With false first, a
// second hit 0.05 s after the first takes nothing; with true first, hits count with no time
// between them. With false second, no heart is lost.
TEST_F(RunAlone, AHeartIsLostWithAllSenses) {
    characterInput& walker = makeCharacter();
    // Read after makeCharacter, because that calls resetCharHealth. The reset near the end has to
    // lead back to the same number.
    const int whole = hearts.currentHealth;
    run.removeHearth(true, true);
    EXPECT_EQ(hearts.currentHealth, whole) << "in his car";
    run.exitCar();
    run.removeHearth(true, false);
    EXPECT_EQ(hearts.currentHealth, whole) << "another player's";
    EXPECT_FALSE(camera.effects.hurt.on);
    const auto* skin = walker.object().getInChildren<platform::SkinnedRenderer>();
    const auto usual = skin->sharedMaterial();

    run.removeHearth(false, true);
    EXPECT_EQ(icons("hearths"), whole - 1);
    EXPECT_EQ(icons("lostHearths"), 1);
    seconds(0.05f);
    EXPECT_TRUE(camera.effects.hurt.on);
    EXPECT_EQ(sounds().fxSource->clip, engine.audio.clip("hearth", 0));
    EXPECT_NE(skin->sharedMaterial(), usual);
    run.removeHearth(false, true);
    EXPECT_EQ(hearts.currentHealth, whole - 1) << "within the grace";
    EXPECT_TRUE(until([&] { return !camera.effects.hurt.on; }, 0.5f));
    EXPECT_EQ(sounds().fxSource->clip, engine.audio.clip("hearth", 1));
    EXPECT_EQ(camera.effects.hurt.intensity, 0);
    seconds(1.9f);
    // At most about 0.05 + 0.5 + 1.9 = 2.45 s have gone by since the first loss, and by then the
    // grace has to be over.
    run.removeHearth(false, true);
    EXPECT_EQ(hearts.currentHealth, whole - 2);
    seconds(2.5f);
    EXPECT_EQ(skin->sharedMaterial(), usual);
    run.addHearth();
    EXPECT_EQ(icons("hearths"), whole - 1);
    EXPECT_EQ(icons("lostHearths"), 1);
    // From whole - 1, nine more would make whole + 8, but the count stops at 10, as many as there
    // are icons in a row.
    for (int n = 0; n < 9; ++n) run.addHearth();
    EXPECT_EQ(hearts.currentHealth, 10);

    run.resetCharHealth();
    EXPECT_EQ(hearts.currentHealth, whole);
    // No frame is played in here, so the loop ends only because true as the first flag gets past
    // the grace; with false it would go round for ever. Game over is looked at before each hit, so
    // it has to come with the last heart and no earlier.
    while (hearts.currentHealth > 0) {
        EXPECT_FALSE(run.isGameOver);
        run.removeHearth(true, true);
    }
    EXPECT_TRUE(run.isGameOver);
    EXPECT_TRUE(walker.characterDisabled);
    EXPECT_EQ(icons("hearths") + icons("lostHearths"), 0) << "the title comes there";
}

TEST_F(RunAlone, TheCarIsHisAsLongAsHeSitsInIt) {
    makeCharacter();
    auto& health = *car.get<healthManager>();
    SceneObject& other = *scene.spawn(engine.resources.load("cars/extraTraffic"), {200, 0.1f, 220});
    // The opacity of the first heart. It is read 0.7 s after he gets out and again 0.1 + 0.6 s
    // after he gets in, which gives the hearts time to fade.
    const auto shown = [&] { return layout.findNamed("hearths")->child(0)->get<platform::SpriteImage>()->colour.a; };
    run.exitCar();
    EXPECT_FALSE(health.currentMainCar);
    EXPECT_NEAR(health.gotOutTimer, engine.clock.now(), 0.1);
    EXPECT_EQ(engine.audio.volume.value(), 1);
    EXPECT_EQ(camera.get<cameraScript>()->mainCar, run.playerCharacter);
    EXPECT_EQ(sounds().fxSource->clip, engine.audio.clip("openDoor"));
    EXPECT_EQ(sounds().lastType, "ambient");
    EXPECT_FALSE(car.get<vehicleController>()->characterInCar);
    seconds(0.7f);
    EXPECT_EQ(shown(), 1);
    run.exitCar();  // nothing happens
    EXPECT_TRUE(run.playerCharacter->isActive());

    // Taken before he gets in, since enterCar moves the collider to ignoreRays and exitCar has to
    // give back exactly this layer.
    const int layer = layerOf(other);
    run.enterCar(other);
    run.playerCharacter->setActive(false);
    EXPECT_EQ(layerOf(other), ignoreRays);
    EXPECT_EQ(run.carPlayer, &other);
    EXPECT_TRUE(other.get<healthManager>()->currentMainCar);
    EXPECT_TRUE(other.get<vehicleController>()->characterInCar);
    EXPECT_FLOAT_EQ(engine.audio.volume.value(), run.inCarVolume);
    EXPECT_EQ(camera.get<cameraScript>()->mainCar, &other);
    EXPECT_NE(sounds().lastType, "ambient");
    seconds(0.1f);
    // The ray starts 6 units before the car's centre and reaches 2 beyond it. The layer
    // vehicleBoxes is masked out and the tagged collider ignores rays by now, so something else
    // under the same root has to stop it.
    const auto seen = engine.physics.raycast(other.position() + vec3(0, 0.9f, -6), {0, 0, 1}, 8,
                                             platform::seenLayers & ~vehicleBoxes);
    ASSERT_TRUE(seen);
    EXPECT_EQ(&seen.collider->object().root(), &other) << "the traffic doesn't see him";
    seconds(0.6f);
    EXPECT_EQ(shown(), 0) << "hearts are for who walks";
    run.enterCar(car);
    EXPECT_EQ(run.carPlayer, &other) << "he sits already";
    run.exitCar();
    EXPECT_EQ(layerOf(other), layer);
    run.enterCar(car);
    EXPECT_EQ(layerOf(other), layer);
    // Set on the run while he sits in a car, it has to reach the health of the next car he enters.
    run.invinsible = true;
    run.exitCar();
    run.enterCar(other);
    EXPECT_TRUE(other.get<healthManager>()->isInvinsible);
}

// No frame is played between sinking the car and getting out, so its place is known: he stands
// about 2.5 units above its origin and more than 1 unit to its left, measured in the car's own
// axes. angleBetween makes 340 degrees count as -20.
TEST_F(RunAlone, ClimbsOutOntoWhatIsThere) {
    makeCharacter();
    car.setPosition({200, -4, 200});  // it sinks
    run.exitCar();
    EXPECT_NEAR(run.playerCharacter->position().y, -1.5f, 0.3f);
    EXPECT_LT(car.toLocal(run.playerCharacter->position()).x, -1);
    EXPECT_LT(std::abs(platform::angleBetween(run.playerCharacter->angles().y, -20)), 2) << "he looks away from it";
}

// Small sums go to the score at once, 40 + 20 = 60. The 100 points wait with the screen, while
// tankPoints adds 600 directly. The end collects what waits: 660 + 100 = 760, and that sum is what
// the store and the quests get.
TEST_F(RunAlone, TheEndIsBookedOnceAndNobodyShootsAnyMore) {
    auto& officer = *scene.spawn(engine.resources.load("officers/swat/0"))->get<copCharacterInput>();
    officer.isShooting = true;
    run.score = 40;
    // The screen keeps a count of its own, so both have to begin from the same 40.
    screen.points = 40;
    run.addScore(20);
    EXPECT_EQ(run.score, 60);
    EXPECT_EQ(screen.told.back(), "20");
    run.addScore(100);
    EXPECT_EQ(run.score, 60) << "the screen counts it";
    EXPECT_EQ(screen.told.back(), "100 points");
    run.addScore(gameManager::tankPoints);
    EXPECT_EQ(run.score, 660);
    run.addMoney(7, true);
    EXPECT_EQ(screen.told.back(), "7 coins");
    EXPECT_EQ(deeds.progress[sideQuests::cashEarned], 7);

    run.invinsible = true;
    run.gameOver(RunEnd::done);
    EXPECT_FALSE(run.isGameOver);
    run.invinsible = false;
    run.gameOver(RunEnd::wrecked);
    // The second end is ignored: the reason stays wrecked and the 760 points are not booked again.
    run.gameOver(RunEnd::done);
    EXPECT_EQ(run.score, 760);
    EXPECT_EQ(engine.store.getInt("bestScore"), 760);
    EXPECT_EQ(engine.store.getInt(keys::sideQuestProgress(sideQuests::pointsFromRecords)), 760);
    EXPECT_EQ(deeds.progress[sideQuests::pointsScored], 760);
    EXPECT_EQ(screen.end, RunEnd::wrecked);
    EXPECT_FALSE(officer.isShooting);
    EXPECT_FALSE(layout.findNamed("swimBalkje")->isActive());
    EXPECT_TRUE(camera.effects.grade.on);
    EXPECT_EQ(camera.get<cameraScript>()->targetSize, 5) << "it looks closer";
    run.addScore(20);
    EXPECT_EQ(run.score, 760) << "too late";
}

TEST_F(RunAlone, PointsComeBySecondsAndMoreOfThemTheMoreHeIsWanted) {
    auto& events = ToldActivities::in(scene);
    run.isGameStarted = false;
    run.object().add<runWatch>().bindFields(layout);
    // Points per second, taken over 2 s. The integer division forgives one point more: 2 or 3
    // points both give 1, 100 or 101 both give 50.
    const auto earned = [&] {
        const int before = run.score;
        seconds(2);
        return (run.score - before) / 2;
    };
    EXPECT_EQ(earned(), 0);
    run.canStart = false;
    run.startGame();
    EXPECT_FALSE(run.isGameStarted);
    run.canStart = true;
    run.startGame();
    // Starting twice must not announce the run twice, which the count of "run" below shows.
    run.startGame();
    EXPECT_TRUE(camera.get<cameraScript>()->gameStarted);
    EXPECT_TRUE(car.get<vehicleController>()->characterInCar);
    EXPECT_EQ(std::ranges::count(screen.told, "run"), 1);
    EXPECT_EQ(run.currentCopLevel, 1);
    EXPECT_EQ(earned(), 1);
    run.currentCopLevel = 6;
    EXPECT_EQ(earned(), 10);
    run.alienActive = true;
    EXPECT_EQ(earned(), 50);
    // An event suspends the points by seconds without touching the aliens' rate, so 50 comes back
    // as soon as the event is over.
    events.eventActive = true;
    EXPECT_EQ(earned(), 0);
    events.eventActive = false;
    EXPECT_EQ(earned(), 50) << "and they go on after it";
}

TEST_F(RunAlone, TheOthersOfAMatchHearOfIt) {
    auto& match = ToldMatch::in(scene);
    characterInput& walker = makeCharacter();
    run.mpFinished = true;
    car.add<platform::NetworkView>();
    SceneObject& next = *scene.spawn(engine.resources.load("cars/extraTraffic"), {200, 0.1f, 220});
    // Hands over the messages and leaves the list empty, so each call returns what came since the
    // last one. The bare call after it throws away what the preparations told.
    const auto heard = [&] { return std::exchange(match.told, {}); };
    heard();
    // The order matters here: the walker's message comes before the car's, both when he gets out
    // and when he gets in.
    run.exitCar();
    EXPECT_EQ(heard(), (std::vector<std::string>{"is on foot", "gets out"}));
    run.enterCar(car);
    EXPECT_EQ(heard(), (std::vector<std::string>{"is hidden", "gets in"}));

    run.setupRoyaleItem(next);  // he was wrecked, and has a new one
    EXPECT_EQ(run.carPlayer, &next);
    EXPECT_FALSE(car.get<vehicleController>()->characterInCar);
    EXPECT_TRUE(next.get<vehicleController>()->characterInCar);
    EXPECT_EQ(camera.get<cameraScript>()->mainCar, &next);
    EXPECT_EQ(layerOf(next), ignoreRays);
    run.exitCar();
    run.setupRoyaleItem(car);  // from where he walked
    EXPECT_TRUE(run.isInVehicle());
    EXPECT_FLOAT_EQ(engine.audio.volume.value(), run.inCarVolume);

    run.exitCar();
    // Drops the messages of getting out, so that the front of the list belongs to the hit.
    heard();
    run.removeHearth(false, true);
    EXPECT_EQ(heard().front(), "has 0 hearts");
    run.removeHearth(true, true);
    EXPECT_EQ(heard().front(), "has 0 hearts") << "hit again where he lies";
    EXPECT_TRUE(run.isGameOver);
    EXPECT_TRUE(walker.characterDisabled);
    EXPECT_TRUE(screen.told.empty()) << "nobody is out of a match before its end";
    EXPECT_EQ(engine.store.getInt("bestScore"), 0);

    run.setupRoyaleCharacter(walker.object());
    EXPECT_EQ(run.playerCharacter, &walker.object());
    // Both flags are cleared by hand, so that it is arrestedMP that has to set them again.
    run.isGameOver = walker.characterDisabled = false;
    run.arrestedMP();
    EXPECT_TRUE(run.isGameOver);
    EXPECT_TRUE(walker.characterDisabled);
}

// The store is filled before the base SetUp, because the run takes the best score and the open
// lesson from it while that SetUp runs. Values set afterwards would come too late.
class FirstRun : public RunAlone {
protected:
    void SetUp() override {
        engine.store.set("tutCompleted", 0);
        engine.store.set("bestScore", 90);
        RunAlone::SetUp();
    }
};

TEST_F(FirstRun, BeginsWithALessonAndAGift) {
    EXPECT_EQ(engine.store.getInt("money"), 100);
    EXPECT_EQ(run.bestScore, 90);
    EXPECT_LT(engine.audio.volume.value(), run.volumeTarget) << "it begins with a bang";
    // True if exactly this one of the three steps is visible and the lesson around them too; two
    // steps shown together make it false.
    const auto shows = [&](const char* step) {
        for (const char* other : {"leftTut", "rightTut", "bothTut"})
            if (isShown(other) != (other == std::string(step))) return false;
        return isShown("tutMain");
    };
    EXPECT_TRUE(shows("leftTut"));
    run.isGameStarted = false;
    // With the scene loaded and the run not begun, only the open lesson is left to refuse the tap
    // that follows.
    run.sceneLoaded = true;
    run.onTouchBegin();
    EXPECT_FALSE(run.isGameStarted);
    run.rightToucht();
    run.touchBoth();
    EXPECT_TRUE(shows("leftTut")) << "one after the other";
    run.leftTouch();
    EXPECT_TRUE(shows("rightTut"));
    // A left touch during the right-hand step must neither skip it nor go back, so that the right
    // touch alone leads on to the step for both.
    run.leftTouch();
    run.rightToucht();
    EXPECT_TRUE(shows("bothTut"));
    run.touchBoth();
    EXPECT_FALSE(isShown("tutMain"));
    EXPECT_EQ(engine.store.getInt("tutCompleted"), 1);
    EXPECT_EQ(screen.told, std::vector<std::string>{"phase"});
    // The lesson is done now, so this refusal comes from the scene that isn't loaded; the same tap
    // works once it is.
    run.sceneLoaded = false;
    run.onTouchBegin();
    EXPECT_FALSE(run.isGameStarted);
    run.sceneLoaded = true;
    run.onTouchBegin();
    EXPECT_TRUE(run.isGameStarted);
    seconds(0.5f);
    EXPECT_FLOAT_EQ(engine.audio.volume.value(), run.volumeTarget);
}

// The watch, the cloud and the light are members, so they stand in the scene before SetUp begins.
// The watch gets its widgets and its bolt before the base SetUp, since that already plays 0.2 s of
// frames. The body is frozen afterwards, so the car stays put until a test moves it with
// setPosition.
class RunInAStorm : public RunAlone {
protected:
    runWatch& watch = run.object().add<runWatch>();
    thunderCloud& storm = scene.makeTagged("thunder").add<thunderCloud>();
    lightManagerNew& sun = scene.makeTagged("lightPivot").add<lightManagerNew>();

    void SetUp() override {
        watch.bindFields(layout);
        watch.lightning = scene.make("bolt");
        watch.lightning->add<platform::LineRenderer>();
        watch.lightning->setActive(false);
        RunAlone::SetUp();
        ground.body().freeze();
        seconds(0.1f);
    }
};

// The cloud sets out between 7 and 8 s of standing. Moving 7 units calls it off and starts the
// count anew: nothing strikes up to 14.6 s after the move, and the bolt falls within the next
// second.
TEST_F(RunInAStorm, StrikesWhoStaysAndNobodyElse) {
    seconds(7);
    EXPECT_FALSE(storm.goToTarget);
    seconds(1);
    EXPECT_TRUE(storm.goToTarget);
    EXPECT_TRUE(sun.lerpToLightning);
    EXPECT_LT(sun.lightningColorFloat, 0.2f);
    EXPECT_LT(glm::distance(storm.targetPos, car.position()), 5);
    seconds(5);
    EXPECT_GT(sun.lightningColorFloat, 0.6f);
    car.setPosition(car.position() + vec3(0, 0, 7));
    seconds(0.1f);
    EXPECT_FALSE(storm.goToTarget || sun.lerpToLightning);
    seconds(14.5f);
    EXPECT_FALSE(run.electrified);
    EXPECT_TRUE(until([&] { return run.electrified; }, 1));
    EXPECT_TRUE(storm.didThunder);
    EXPECT_TRUE(isHeard(engine, "thunder"));
    const vec3 ambient = engine.stage.ambient;
    EXPECT_GT(ambient.x + ambient.y + ambient.z, 2.5f) << "no flash";
    ASSERT_TRUE(watch.lightning->isActive());
    const auto& bolt = watch.lightning->get<platform::LineRenderer>()->points;
    // An assertion, since the last of the eight points is read below. The bolt runs from cloud to
    // car, with up to 3 units of play at both ends.
    ASSERT_EQ(bolt.size(), 8u);
    EXPECT_LT(glm::distance(bolt[0], storm.object().position()), 3);
    EXPECT_LT(glm::distance(bolt[7], car.position()), 3);
    ASSERT_TRUE(until([&] { return run.isGameOver; }, 1.5f));
    EXPECT_FALSE(watch.lightning);
    EXPECT_EQ(screen.end, RunEnd::debugged);
    EXPECT_LT(engine.stage.ambient.x, 1);
    seconds(0.1f);
    EXPECT_FALSE(storm.goToTarget) << "it goes";
}

// The warning comes between 3.8 and 4.2 s above the street. Flying as a helicopter clears the
// count, so after the tag is back the wreck takes from 13.7 to 14.3 s, with the earlier seconds
// not added.
TEST_F(RunInAStorm, WarnsWhoIsTooHighAndPaysWhoDrivesATanker) {
    run.invinsible = true;
    storm.object().destroy();  // it would come too
    const vec3 street = car.position();
    car.setPosition(street + vec3(0, 3, 0));
    seconds(3.8f);
    EXPECT_FALSE(isShown("restrictedPanel"));
    seconds(0.4f);
    EXPECT_TRUE(isShown("restrictedPanel"));
    car.setTag("helicopter");
    seconds(0.1f);
    EXPECT_FALSE(isShown("restrictedPanel")) << "he may fly";
    car.setTag("mainCar");
    seconds(13.7f);
    EXPECT_TRUE(isShown("restrictedPanel"));
    EXPECT_GE(car.get<healthManager>()->currentHealth, 1);
    seconds(0.6f);
    EXPECT_LT(car.get<healthManager>()->currentHealth, 1);
    EXPECT_FALSE(isShown("restrictedPanel"));
    car.get<healthManager>()->currentHealth = 1000;
    car.setPosition(street);
    seconds(0.1f);
    EXPECT_FALSE(isShown("restrictedPanel"));

    EXPECT_FALSE(isShown("tankerSlider"));
    car.get<healthManager>()->tanker = true;
    seconds(1);
    EXPECT_TRUE(isShown("tankerSlider"));
    // The slider counts seconds: after 1 s in the tanker it stands at about 1.
    EXPECT_NEAR(layout.findNamed("tankerSlider")->get<platform::Slider>()->value(), 1, 0.1f);
    car.get<healthManager>()->tanker = false;  // he gets out
    seconds(0.1f);
    EXPECT_FALSE(isShown("tankerSlider"));
    // The time in the tanker starts from nothing. Had the first second been kept, 1 + 29.5 s would
    // have brought the pay before the points are read, and the 500 would be missing from the
    // difference.
    car.get<healthManager>()->tanker = true;
    seconds(29.5f);
    const int before = screen.points;
    seconds(1);
    EXPECT_EQ(screen.points, before + 500);
    EXPECT_EQ(deeds.deeds[mainQuests::livingOnTheEdge], 1);
    // He still drives the tanker, but the 500 points are paid once.
    seconds(2);
    EXPECT_EQ(screen.points, before + 500);
    EXPECT_FALSE(isShown("tankerSlider"));
}

// The delay after zero health lies between 0.4 and 0.7 s and starts anew when the car recovers. If
// the first 0.3 s still counted, 0.3 + 0.4 s would already have ended the run.
TEST_F(RunInAStorm, EndsALittleAfterTheWreck) {
    auto& health = *car.get<healthManager>();
    health.currentHealth = 0;
    seconds(0.3f);
    health.currentHealth = 5;
    seconds(0.1f);
    health.currentHealth = 0;
    seconds(0.4f);
    EXPECT_FALSE(run.isGameOver);
    seconds(0.3f);
    EXPECT_TRUE(run.isGameOver);
    EXPECT_EQ(screen.end, RunEnd::wrecked);
}

}  // namespace

}  // namespace game
