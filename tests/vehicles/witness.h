/*
 * Stands in for the interface, quest, activity and camera listeners of a scene, so that a test can
 * compare what the player is told as plain text. The constructor adds one listener to each tagged
 * object, and they all append to the same page, in the order in which the calls come. Asking with
 * told hands the page over and empties it, so each answer covers the time since the last one.
 * Sounds are not written down but counted from the sources that are playing.
 */
#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "content/sounds/soundScene.h"
#include "core/activities.h"
#include "core/deeds.h"
#include "core/moments.h"
#include "core/runScreen.h"

namespace game {

/// What a player of a scene without an interface is told and hears: writes down in words what would show.
class Witness {
public:
    // The listeners keep a pointer to this object's page, so none of them may be called once the
    // Witness is gone.
    explicit Witness(Scene& scene) : scene_(scene) {
        content::makeSoundManager(scene);
        scene.makeTagged("mainGui").add<Screen>().page = &page_;
        scene.makeTagged("questManager").add<Quests>().page = &page_;
        scene.makeTagged("activityEventManager").add<Events>().page = &page_;
        // A scene that already has a main camera keeps it and gets the listener added; otherwise
        // one is made.
        SceneObject* view = scene.findTagged("MainCamera");
        (view ? *view : scene.makeTagged("MainCamera")).add<View>().page = &page_;
    }
    // A copy would have a page of its own while the listeners went on writing to the first one.
    Witness(const Witness&) = delete;

    /// All that he was told since the last question, such as "2 coins. ".
    std::string told() { return std::exchange(page_, {}); }
    /// How many of the sounds with this name play at the moment.
    int hears(std::string_view sound) const { return static_cast<int>(playing(sound).size()); }
    /// The same, and they fall silent.
    int heard(std::string_view sound) {
        // The list is made before anything is stopped, so the count includes the sources silenced
        // here.
        const auto all = playing(sound);
        for (auto* source : all) source->stop();
        return static_cast<int>(all.size());
    }

private:
    // The page must be set straight after the component is added, because write uses it without a
    // check. Each line ends in a full stop and a space, so two messages read "2 coins. get out. ".
    struct Writer : Component {
        std::string* page = nullptr;
        void write(const std::string& line) const { *page += line + ". "; }
    };
    struct Screen : Writer, RunScreen {
        int points = 0;

        void checkPhase() override {}
        void playGame() override {}
        void gameOver(std::string reason) override { write(reason); }
        // Small scores are added up silently, while big ones are also written down. finishCounting
        // returns the sum and leaves it standing.
        void addScore(int amount, SceneObject*) override { points += amount; }
        void addScoreBig(int amount, SceneObject*) override {
            points += amount;
            write(std::to_string(amount) + " points");
        }
        int finishCounting() override { return points; }
        void addMoney(int amount, bool) override { write(std::to_string(amount) + " coins"); }
        void almostWrecked() override { write("get out"); }
        void showStuntGui() override { write("do a stunt"); }
        void exitVehicle() override { write("out of the vehicle"); }
    };
    struct Quests : Writer, DeedListener {
        void onDeed(int mainQuest) override { write("main quest " + std::to_string(mainQuest)); }
        void addSideQuestProgress(int quest, int amount) override {
            // Progress in distance and points is left out, so that the text holds single deeds
            // only. This needs the distance quests to have consecutive numbers from distanceDriven
            // to distanceSailed.
            const bool isWay = quest >= sideQuests::distanceDriven && quest <= sideQuests::distanceSailed;
            if (!isWay && quest != sideQuests::pointsScored)
                write("quest " + std::to_string(quest) + " +" + std::to_string(amount));
        }
        void showNotification(std::string text, bool) override { write(text); }
    };
    struct Events : Writer, Activities {
        // No activity is ever running, yet any may begin, so code that asks first is not held
        // back.
        bool runs(Activity) const override { return false; }
        bool begin(Activity, SceneObject&) override { return true; }
        void doDeed(Activity) override { write("event done"); }
        void endWithRun() override {}
        void smashZombie() override { write("zombie smashed"); }
        void failZombies() override {}
        void addCopDestroyedByTank() override { write("police wrecked"); }
        void stopRobbers() override { write("robbers stopped"); }
    };
    struct View : Writer, Moments {
        void rotateCamEffect(Colour, std::string text, bool, int score) override {
            // A text of "big air" with a score of 150 becomes "big air +150. ".
            write(text + " +" + std::to_string(score));
        }
    };

    std::vector<platform::AudioSource*> playing(std::string_view sound) const {
        auto all = scene_.all<platform::AudioSource>();
        std::erase_if(all, [&](const auto* source) {
            // A source at volume 0 counts as silent even while it plays. The test for a missing
            // clip has to come before its name is read.
            return !source->isPlaying() || source->volume == 0 || !source->clip || source->clip->name != sound;
        });
        return all;
    }

    Scene& scene_;
    std::string page_;
};

}  // namespace game
