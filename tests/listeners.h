/*
 * Gives tests doubles of the run, the screen, the quests, the events, the camera effects and the
 * match, which turn calls into short lines or sums. The static in() of a double puts it on an
 * object with the tag of its role, such as mainGui or questManager. Witness makes the set for a
 * scene without an interface, and its told() collects the lines of every Told and clears them. A
 * Witness therefore has to be made before the things happen that it should report.
 */
#pragma once

#include <map>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "content/sounds/soundScene.h"
#include "core/activities.h"
#include "core/deeds.h"
#include "core/match.h"
#include "core/moments.h"
#include "core/onlinePart.h"
#include "core/quests.h"
#include "core/run.h"
#include "core/runScreen.h"

namespace game {

/// Those whom the low rooms tell what happens, in place of the real ones: they write it down.
class Told : public Component {
public:
    std::vector<std::string> told;
};

// Keeps sums instead of lines and is no Told, so nothing it hears turns up in Witness::told().
class ToldRun : public Run {
public:
    int hearts = 0, score = 0;  ///< lost; won

    void gameOver(RunEnd) override {}
    void addScore(int amount, SceneObject*) override { score += amount; }
    // The flag adds 1 or 0, so a call with fromLocal false leaves the count as it is.
    void removeHearth(bool, bool fromLocal) override { hearts += fromLocal; }
    void enterCar(SceneObject& car) override { carPlayer = car; }
    void exitCar() override { Person = false; }
};

class ToldScreen : public Told, public RunScreen {
public:
    // The sum of both kinds of score, which finishCounting() hands back as the final count.
    int points = 0;
    // Empty until gameOver() is called, so a test can tell a run that goes on from any way of
    // ending.
    std::optional<RunEnd> end;

    void checkPhase() override { told.emplace_back("phase"); }
    void playGame() override { told.emplace_back("run"); }
    void gameOver(RunEnd how) override {
        end = how;
        told.emplace_back("end");
    }
    void addScore(int amount, SceneObject*) override {
        points += amount;
        // A bare number, while addScoreBig() adds a word: 50 is written as "50" here and as "50
        // points" there, so a test can tell which way was taken.
        told.push_back(std::to_string(amount));
    }
    void addScoreBig(int amount, SceneObject*) override {
        points += amount;
        told.push_back(std::to_string(amount) + " points");
    }
    int finishCounting() override { return points; }
    void addMoney(int amount, bool) override { told.push_back(std::to_string(amount) + " coins"); }
    void almostWrecked() override { told.emplace_back("get out"); }
    void showStuntGui() override { told.emplace_back("do a stunt"); }
    void exitVehicle() override { told.emplace_back("out of the vehicle"); }

    static ToldScreen& in(Scene& scene) { return scene.makeTagged("mainGui").add<ToldScreen>(); }
};

class ToldDeeds : public Told, public DeedListener {
public:
    // Unlike the lines, progress also counts the quests that move all the time, so a test can
    // still check those by number.
    std::map<int, int> deeds, progress;  ///< by quest

    void onDeed(int mainQuest) override {
        ++deeds[mainQuest];
        told.push_back("main quest " + std::to_string(mainQuest));
    }
    void addSideQuestProgress(int quest, int amount) override {
        progress[quest] += amount;
        // Takes the quests from distanceDriven to distanceSailed as one unbroken range of numbers.
        // A distance quest numbered outside it would fill the lines.
        const bool isWay = quest >= sideQuests::distanceDriven && quest <= sideQuests::distanceSailed;
        if (!isWay && quest != sideQuests::pointsScored)  // those come all the time
            told.push_back("quest " + std::to_string(quest) + " +" + std::to_string(amount));
    }
    void showNotification(std::string text, bool) override { told.push_back(std::move(text)); }

    static ToldDeeds& in(Scene& scene) { return scene.makeTagged("questManager").add<ToldDeeds>(); }
};

class ToldActivities : public Told, public Activities {
public:
    // Set by the test to make runs() true for that activity. begin() agrees to everything but
    // leaves this unchanged, so a begun activity does not run by itself.
    Activity running = Activity::none;

    bool runs(Activity activity) const override { return activity == running; }
    bool begin(Activity, SceneObject&) override { return true; }
    void doDeed(Activity) override { told.emplace_back("event done"); }
    // An empty body like this one leaves no trace, so a test cannot learn from told() that the
    // call came.
    void endWithRun() override {}
    void smashZombie() override { told.emplace_back("zombie smashed"); }
    void failZombies() override {}
    void addCopDestroyedByTank() override { told.emplace_back("police wrecked"); }
    void stopRobbers() override { told.emplace_back("robbers stopped"); }

    static ToldActivities& in(Scene& scene) { return scene.makeTagged("activityEventManager").add<ToldActivities>(); }
};

class ToldMoments : public Told, public Moments {
public:
    // Colour and flag are dropped: "Jump" with a score of 50 becomes "Jump +50".
    void rotateCamEffect(Colour, std::string text, bool, int score) override {
        told.push_back(text + " +" + std::to_string(score));
    }
};

/// The others of a match.
class ToldMatch : public Told, public Match {
public:
    bool isWanted = false;  ///< the local player

    bool isCurrentlyWanted() const override { return isWanted; }
    // The name is not looked at, so whoever is asked about, the answer is the flag of the local
    // player.
    bool isPlayerCurrentlyWanted(std::string_view) const override { return isWanted; }
    bool isSpared() const override { return false; }
    void inCar(bool isIn, int) override { told.emplace_back(isIn ? "gets in" : "gets out"); }
    void enableMyChar(bool isShown) override { told.emplace_back(isShown ? "is on foot" : "is hidden"); }
    void setMyHealth(int, int) override {}
    void setMyCharHealth(int hearts) override { told.push_back("has " + std::to_string(hearts) + " hearts"); }
    void disableInstap(int) override {}
    void makeMeRagdoll() override { told.emplace_back("falls"); }
    void shootBulletFrom() override { told.emplace_back("shoots"); }
    void shootHeli(int, SceneObject*) override {}
    void dropWanted(std::string_view who, const vec3&) override { told.push_back(std::string(who) + " is caught"); }

    /// From now on the scene is one of a match.
    static ToldMatch& in(Scene& scene) {
        scene.isMatch = true;
        SceneObject& mode = scene.makeTagged("networkManager");
        // The object serves as its own canvas, so that code which reads multiplayerCanvas finds an
        // object there.
        mode.add<OnlineMode>().multiplayerCanvas = mode;
        return mode.add<ToldMatch>();
    }
};

/// What a player of a scene without an interface is told.
class Witness {
public:
    explicit Witness(Scene& scene) : scene_(scene) {
        content::makeSoundManager(scene);
        ToldScreen::in(scene);
        ToldActivities::in(scene);
        ToldDeeds::in(scene);
        // Uses a camera that is already there, so that no second object gets its tag.
        SceneObject* view = scene.findTagged("MainCamera");
        (view ? *view : scene.makeTagged("MainCamera")).add<ToldMoments>();
    }
    /// All since the last question, such as "2 coins. ".
    std::string told() {
        std::string all;
        // The exchange empties each list as it is read, so a line is told only once. Lines come
        // listener by listener, which means that their order says nothing about time between two
        // different listeners.
        for (Told* one : scene_.all<Told>())
            for (const std::string& line : std::exchange(one->told, {})) all += line + ". ";
        return all;
    }

private:
    // Only a reference, so the scene must outlive the witness.
    Scene& scene_;
};

}  // namespace game
