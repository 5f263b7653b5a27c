#pragma once

#include <map>
#include <string>
#include <vector>

#include "core/activities.h"
#include "core/deeds.h"
#include "core/match.h"
#include "core/onlinePart.h"
#include "core/run.h"
#include "core/runScreen.h"

/// Those whom the low rooms tell what happens, in place of the real ones: they write it down.
namespace game {

class ToldRun : public Run {
public:
    int hearts = 0, score = 0;  ///< lost; won
    std::string end;            ///< why the run is over

    void gameOver(std::string reason) override { end = std::move(reason); }
    void addScore(int amount, SceneObject*) override { score += amount; }
    void removeHearth(bool, bool fromLocal) override { hearts += fromLocal; }
    void enterCar(SceneObject& car) override { carPlayer = car; }
    void exitCar() override { Person = false; }
};

class ToldScreen : public Component, public RunScreen {
public:
    std::vector<std::string> shown;
    int counted = 0, coins = 0;  ///< points that come bit by bit; all coins

    void checkPhase() override { shown.emplace_back("phase"); }
    void playGame() override { shown.emplace_back("run"); }
    void gameOver(std::string reason) override { shown.push_back("end: " + reason); }
    void addScore(int amount, SceneObject*) override { shown.push_back(std::to_string(amount)); }
    void addScoreBig(int amount, SceneObject*) override { counted += amount; }
    int finishCounting() override { return points + counted; }
    void addMoney(int amount, bool) override { coins += amount; }
    void almostWrecked() override {}
    void showStuntGui() override {}
    void exitVehicle() override {}

    int points = 0;  ///< that it shows when the run ends, beside those

    static ToldScreen& in(Scene& scene) { return scene.makeTagged("mainGui").add<ToldScreen>(); }
};

class ToldDeeds : public Component, public DeedListener {
public:
    std::map<int, int> deeds, progress;  ///< by quest
    std::vector<std::string> news;

    void onDeed(int mainQuest) override { ++deeds[mainQuest]; }
    void addSideQuestProgress(int quest, int amount) override { progress[quest] += amount; }
    void showNotification(std::string text, bool) override { news.push_back(std::move(text)); }

    static ToldDeeds& in(Scene& scene) { return scene.makeTagged("questManager").add<ToldDeeds>(); }
};

class ToldActivities : public Component, public Activities {
public:
    int zombies = 0, robberies = 0;  ///< knocked down; ended

    bool runs(Activity) const override { return eventActive; }
    bool begin(Activity, SceneObject&) override { return false; }
    void doDeed(Activity) override {}
    void endWithRun() override {}
    void smashZombie() override { ++zombies; }
    void failZombies() override {}
    void addCopDestroyedByTank() override {}
    void stopRobbers() override { ++robberies; }

    static ToldActivities& in(Scene& scene) { return scene.makeTagged("activityEventManager").add<ToldActivities>(); }
};

/// The others of a match.
class ToldMatch : public Component, public Match {
public:
    bool isWanted = false;            ///< the local player
    std::vector<std::string> others;  ///< what they have heard

    bool isCurrentlyWanted() const override { return isWanted; }
    bool isPlayerCurrentlyWanted(std::string_view) const override { return isWanted; }
    bool isSpared() const override { return false; }
    void inCar(bool isIn, int) override { others.emplace_back(isIn ? "gets in" : "gets out"); }
    void enableMyChar(bool isShown) override { others.emplace_back(isShown ? "is on foot" : "is hidden"); }
    void setMyHealth(int, int) override {}
    void setMyCharHealth(int hearts) override { others.push_back("has " + std::to_string(hearts) + " hearts"); }
    void disableInstap(int) override {}
    void makeMeRagdoll() override { others.emplace_back("falls"); }
    void shootBulletFrom() override { others.emplace_back("shoots"); }
    void shootHeli(int, SceneObject*) override {}
    void dropWanted(std::string_view who, const vec3&) override { others.push_back(std::string(who) + " is caught"); }

    /// From now on the scene is one of a match.
    static ToldMatch& in(Scene& scene) {
        scene.isMatch = true;
        SceneObject& mode = scene.makeTagged("networkManager");
        mode.add<OnlineMode>().multiplayerCanvas = mode;
        return mode.add<ToldMatch>();
    }
};

}  // namespace game
