/*
 * Checks soundManager with the game's real sound content: single effects, sounds at a place,
 * voices, music and surroundings, along with the global fade and the echo of houses. Each test
 * gets a fresh engine and manager from the fixture, calls the manager, lets simulated time pass
 * and reads the audio sources. Effects are read from fxSource, music from musicSource, and sounds
 * at a place from temporary objects that the fixture finds by name. Much depends on time, as music
 * fades over many frames, so the lengths given to pass matter.
 */
#include "services/soundManager.h"

#include <gtest/gtest.h>

#include <set>

#include "content/sounds/soundScene.h"
#include "core/daylight.h"
#include "run/gameManager.h"
#include "services/echoOfHouses.h"
#include "services/fadeSound.h"
#include "services/sounds.h"
#include "world/building/lightManagerNew.h"

using namespace game;
using platform::AudioSource;

namespace {

struct SoundManagerTest : testing::Test {
    Engine engine;
    soundManager* sounds = nullptr;

    void SetUp() override {
        // The sounds go in before the manager is made, so that it finds them from its first
        // moment.
        content::addSounds(engine.audio);
        sounds = content::makeSoundManager(engine.scene).get<soundManager>();
    }

    void pass(float seconds) {
        // Taking away 0.05 again and again leaves a tiny rest. The bound of 0.001 keeps that from
        // becoming an extra frame: 0.1 s is two frames, not three.
        for (; seconds > 0.001f; seconds -= 0.05f) engine.frame(0.05f);
    }

    gameManager& addRun() {
        SceneObject& object = engine.scene.make("run");
        object.setTag("gameManager");
        auto& run = object.add<gameManager>();
        sounds->gameManager = &run;
        return run;
    }

    /// The sounds that play at a place now.
    std::vector<AudioSource*> placed() {
        std::vector<AudioSource*> found;
        for (AudioSource* source : engine.scene.all<AudioSource>())
            if (source->object().name == "TempAudio") found.push_back(source);
        return found;
    }
    /// The one that the call just made started; none when it made no sound.
    AudioSource* fresh() {
        const auto all = placed();
        // Takes the last of the list, so it relies on the scene listing sources in the order they
        // were made. Without a clear() beforehand, an older sound could pass for a new one when
        // the call stayed silent.
        return all.empty() ? nullptr : all.back();
    }
    void clear() {
        // Tests play and look again without a frame between, so the destroyed sources must be gone
        // from the scene's list at once.
        for (AudioSource* source : placed()) source->object().destroy();
    }
};

TEST_F(SoundManagerTest, EffectsHaveTheirVolumeAndPitch) {
    sounds->playSingle("lockSound", 2);
    EXPECT_FLOAT_EQ(sounds->fxSource->pitch, 1);
    EXPECT_FLOAT_EQ(sounds->fxSource->volume, 0.35f);
    // The pitch varies from call to call within a tenth of the 2 asked for, hence many tries;
    // lockSound above keeps to 1 although it is given the same 2.
    for (int i = 0; i < 50; ++i) {
        sounds->playSingle("tik", 2);
        EXPECT_GE(sounds->fxSource->pitch, 1.8f);
        EXPECT_LE(sounds->fxSource->pitch, 2.2f);
        EXPECT_FLOAT_EQ(sounds->fxSource->volume, 1);
    }
    const auto* before = sounds->fxSource->clip;
    // Lets the last tik run out, or isPlaying below would speak of it and not of the unknown name.
    pass(0.5f);
    sounds->playSingle("typo", 1);
    EXPECT_TRUE(engine.log.contains("not defined typo"));
    EXPECT_EQ(sounds->fxSource->clip, before);
    EXPECT_FALSE(sounds->fxSource->isPlaying());
}

TEST_F(SoundManagerTest, EveryNameThatTheRulesUseHasASound) {
    for (const char* name :
         {"btnPop",     "hoothoot",    "zuchtF",       "zuchtM",        "hearth1",     "hearth2",    "bleep",
          "balloonPop", "balloon",     "sprayVeh",     "copBoostSound", "cheerSound",  "uitbouw",    "uitbouwPerson",
          "lockSound",  "titleLetter", "playerJoin",   "slide",         "upgradeChar", "upgradeVeh", "rankUpgrade",
          "getUpgrade", "spaceWarp",   "rocketLaunch", "raceCount",     "secondSound", "gameOver",   "thunder",
          "podiumUp",   "openDoor",    "closeDoor",    "duplicateExp",  "tik",         "thud",       "munt",
          "crackWood",  "failMission", "attention",    "notification"}) {
        // Without this, the sound of the name before would still be playing and hide a missing
        // one.
        sounds->fxSource->stop();
        sounds->playSingle(name);
        EXPECT_TRUE(sounds->fxSource->isPlaying()) << name;
    }
    for (const char* name : {"sheep",
                             "goat",
                             "horse",
                             "deer",
                             "camel",
                             "cow",
                             "vehWater",
                             "waterSplash",
                             "waterShoot",
                             "bubbels",
                             "diveWater",
                             "zombieDmg",
                             "zombieHit",
                             "zombieExp",
                             "tankerExplode",
                             "explode",
                             "explodeRock",
                             "explodeAlien",
                             "jetPackExplosion",
                             "clownWoosh",
                             "clownBoom",
                             "taxiWoman",
                             "taxiMan",
                             "angryWoman",
                             "angryMan",
                             "carHorn",
                             "fluit",
                             "hitChar",
                             "alienBullet",
                             "alienLaser",
                             "rocketLaunch",
                             "tankShoot",
                             "bullet",
                             "bulletImpact",
                             "crackWood",
                             "booster"}) {
        clear();
        sounds->playClipAtLocation(vec3(1, 2, 3), name);
        ASSERT_TRUE(fresh()) << name;
        EXPECT_TRUE(fresh()->isPlaying());
        EXPECT_EQ(fresh()->object().position(), vec3(1, 2, 3));
    }
    for (const char* name : {"hit0", "hit1", "carHit", "boomHit", "newpHit", "bikeHit", "trashHit", "lpHit"}) {
        clear();
        sounds->playImpactAtLocation(vec3(0), name, 1);
        EXPECT_TRUE(fresh()) << name;
    }
    clear();
    sounds->playBoxing(vec3(0));
    EXPECT_TRUE(fresh());
}

TEST_F(SoundManagerTest, ObjectsHaveTheirOwnSources) {
    content::makeTaggedSounds(engine.scene,
                              {"tikSound", "btnPress", "btnPressError", "btnRelease", "addCoinSound", "slideInSound",
                               "boomSound", "commonSound", "rareSound", "epicSound", "legendarySound"});
    auto* tick = engine.scene.find<AudioSource>("tikSound");
    EXPECT_FALSE(tick->isPlaying());
    // Sources that belong to objects wait silently until somebody plays them.
    tick->play();
    EXPECT_TRUE(tick->isPlaying());
    // These go on for as long as their object does something, so they have to loop; for the names
    // after them it is enough that a clip exists.
    for (const char* name : {"sirene", "sireneHiLo", "bankSirene", "heliSound", "apacheSound", "planeSound",
                             "boatSound", "trainSound", "jetpackSound", "waterJet", "skid", "offRoad"})
        EXPECT_TRUE(content::addSource(engine.scene.make("thing"), name).loop) << name;
    for (const char* name : {"concrete1",         "grass",         "sand",        "swim",         "treinHorn",
                             "bullBarSound",      "oilDrip",       "bombFall",    "wantedSound",  "policeSirenSound",
                             "wantedPickupSound", "podiumFanfare", "rankUpSound", "addRubySound", "wooshSound",
                             "openSound",         "westernShort",  "westernShot", "zombieNoises", "clownSound",
                             "lobbyMusic"})
        EXPECT_TRUE(engine.audio.clip(name)) << name;
}

TEST_F(SoundManagerTest, ASoundAtAPlaceGoesWhenItIsOver) {
    // A known name may have no sound: nothing plays and nothing is logged, unlike with a name that
    // is unknown. It has to come before the typo, whose message stays in the log.
    sounds->playClipAtLocation(vec3(0), "roep");
    EXPECT_FALSE(fresh());
    EXPECT_FALSE(engine.log.contains("not defined"));
    sounds->playClipAtLocation(vec3(0), "typo");
    EXPECT_FALSE(fresh());
    EXPECT_TRUE(engine.log.contains("not defined typo"));

    // Two equal sounds started together get a source each; the second does not cut off the first.
    sounds->playClipAtLocation(vec3(0), "sheep");
    sounds->playClipAtLocation(vec3(0), "sheep");
    EXPECT_EQ(placed().size(), 2u);
    pass(fresh()->clip->length() + 0.2f);
    EXPECT_FALSE(fresh());
}

TEST_F(SoundManagerTest, ASoundComesFromItsPlace) {
    addRun();
    const vec3 there(20, 0, -8);
    // Different ways to make a sound at a place, all held to the same rules. In the messages,
    // &call - calls is the index of the entry, so 4 means playSoundAt.
    const std::function<void()> calls[] = {
        [&] { sounds->playClipAtLocation(there, "carHorn"); },
        [&] { sounds->playImpactAtLocation(there, "carHit", 0.8f); },
        [&] { sounds->playVoice("arrest", 1, there, 1, 0, 0); },
        [&] { sounds->playBoxing(there); },
        [&] {
            SceneObject& source = engine.scene.make("source");
            source.setPosition(there);
            playSoundAt(source, "bullet");
        },
    };
    for (const auto& call : calls) {
        clear();
        pass(0.1f);
        call();
        ASSERT_TRUE(fresh()) << &call - calls;
        EXPECT_EQ(fresh()->object().position(), there) << &call - calls;
        EXPECT_GE(fresh()->spatialBlend, 0.8f) << &call - calls;
        // 0.3 is as loud as a carHit gets, so the bound cannot be higher for all of them.
        EXPECT_GE(fresh()->volume, 0.3f) << &call - calls;
        EXPECT_NE(fresh()->pitch, 1) << "no two are quite the same";
    }
}

TEST_F(SoundManagerTest, ImpactsAreCapped) {
    // The limit goes by the name: at a force of 0.8 carHit is held at 0.3 while bikeHit keeps its
    // 0.8, and a force of 35 still ends at 1.
    sounds->playImpactAtLocation(vec3(0), "carHit", 0.8f);
    EXPECT_FLOAT_EQ(fresh()->volume, 0.3f);
    sounds->playImpactAtLocation(vec3(0), "bikeHit", 0.8f);
    EXPECT_FLOAT_EQ(fresh()->volume, 0.8f);
    sounds->playImpactAtLocation(vec3(0), "bikeHit", 35);
    EXPECT_FLOAT_EQ(fresh()->volume, 1);
}

TEST_F(SoundManagerTest, VoicesFollowTheWantedLevel) {
    gameManager& run = addRun();
    // Gathers the different clips heard in 60 calls. The choice varies, so one call proves little;
    // that many make it very likely that each possible line has come up, and make an absent one
    // telling.
    auto lines = [&](const char* name, int race = 0) {
        std::set<const platform::AudioClip*> heard;
        for (int i = 0; i < 60; ++i) {
            clear();
            sounds->playVoice(name, 1, vec3(0), 0.6f, 0, race);
            if (fresh()) heard.insert(fresh()->clip);
        }
        return heard;
    };
    const auto& audio = engine.audio;
    run.currentCopLevel = 2;
    EXPECT_EQ(lines("openUp").size(), audio.clips("openUp").size());
    EXPECT_TRUE(lines("surrounded").contains(audio.clip("surrounded", 0)));
    EXPECT_TRUE(lines("carChase").contains(audio.clip("carChase", 2)));
    // At level 3 some lines fall away: openUp has none left, while surrounded and carChase only
    // lose the clips named here.
    run.currentCopLevel = 3;
    EXPECT_TRUE(lines("openUp").empty());
    EXPECT_FALSE(lines("surrounded").contains(audio.clip("surrounded", 0)));
    EXPECT_FALSE(lines("carChase").contains(audio.clip("carChase", 2)));
    EXPECT_TRUE(lines("runChase").contains(audio.clip("runChase1", 0)));
    // The last argument picks the collection: 0 leads to runChase1 and 1 to runChase2.
    EXPECT_TRUE(lines("runChase", 1).contains(audio.clip("runChase2", 0)));
}

TEST_F(SoundManagerTest, EachLevelPlaysItsOwnSongsFirstThenTheLeastPlayed) {
    sounds->activeLevelNumber = 2;
    const auto songs = engine.audio.clips("bus");
    ASSERT_GE(songs.size(), 3u);
    // Two seconds are enough for the old song to fade out and the new one to begin, so the clip
    // read here is the one just chosen.
    auto next = [&] {
        sounds->switchToSong("bus");
        pass(2);
        return sounds->musicSource->clip;
    };
    EXPECT_EQ(next(), songs[2]);
    std::set<const platform::AudioClip*> others;
    // With three songs the order is song 2 as the level's own, then all three once in some order,
    // then song 2 again: the level's turn does not count as a turn in the whole collection.
    for (size_t i = 0; i < songs.size(); ++i) others.insert(next());
    EXPECT_EQ(others.size(), songs.size()) << "the whole collection before any song comes again";
    EXPECT_EQ(next(), songs[2]);

    sounds->activeLevelNumber = 10;  // the ocean has no songs of its own
    EXPECT_TRUE(next());
    // With no song left for the type the clip becomes null; the last one does not linger.
    sounds->musicAll.bus = {};
    EXPECT_FALSE(next());
}

TEST_F(SoundManagerTest, MusicFadesOverToAnotherTypeSomewhereInTheSong) {
    sounds->switchToSong("sport");
    pass(1);
    EXPECT_FLOAT_EQ(sounds->musicSource->volume, 1);
    const auto* first = sounds->musicSource->clip;
    sounds->switchToSong("taxi");
    // Half a second in, the old song still plays at about half its volume; only when it has faded
    // out is the clip changed. At 1.6 s the new one has its full volume.
    pass(0.5f);
    EXPECT_EQ(sounds->musicSource->clip, first);
    EXPECT_NEAR(sounds->musicSource->volume, 0.5f, 0.1f);
    pass(1.1f);
    EXPECT_NE(sounds->musicSource->clip, first);
    EXPECT_FLOAT_EQ(sounds->musicSource->volume, 1);

    sounds->switchToSong("taxi");  // the same type again: from the beginning
    pass(1.2f);
    // Had the song gone on instead, it would be well past this point; here it has only just begun.
    EXPECT_LT(sounds->musicSource->samplePosition(), 44100u);
}

TEST_F(SoundManagerTest, SurroundingsFollowPlaceAndTime) {
    auto& light = engine.scene.make("light").add<lightManagerNew>();
    sounds->lightManager = &light;
    auto ambience = [&] {
        sounds->switchToSong("ambient");
        // Shorter than the wait for a change between songs, as surroundings start at once and only
        // have to grow louder.
        pass(0.6f);
        return sounds->musicSource->clip->name;
    };
    EXPECT_EQ(ambience(), "ambientCity");
    EXPECT_FLOAT_EQ(sounds->musicSource->volume, 0.2f);
    sounds->currentRegion = 3;
    EXPECT_EQ(ambience(), "ambientRural");
    light.night = true;
    EXPECT_EQ(ambience(), "ambientNight");
    pass(4.2f);
    ASSERT_TRUE(sounds->fxSource->clip);
    EXPECT_EQ(sounds->fxSource->clip->name, "hoothootSound");
    // Night is still set, so this also shows that the beach goes before the night.
    sounds->atBeach = true;
    EXPECT_EQ(ambience(), "ambientBeach");
    // Emptied so that any later call of an owl would leave its clip here.
    sounds->fxSource->clip = nullptr;
    pass(16);
    EXPECT_FALSE(sounds->fxSource->clip) << "a switch sends the owl away";
    sounds->switchToSong("sport");
    pass(2);
    EXPECT_FLOAT_EQ(sounds->musicSource->volume, 1) << "in a vehicle music is loud again";
}

TEST_F(SoundManagerTest, WhatSurroundsThePlayerComesUpSoftlyOutOfSilence) {
    sounds->switchToSong("sport");
    pass(1);
    sounds->atPretPark = true;
    for (const char* place : {"pretparkSong", "ambientCity"}) {
        sounds->switchToSong("ambient");
        // One short frame shows both halves of the rule: the clip has changed already, while the
        // volume has hardly left zero. Between songs the old one would fade out first.
        engine.frame(0.01f);
        EXPECT_EQ(sounds->musicSource->clip->name, place) << "at once";
        EXPECT_LT(sounds->musicSource->volume, 0.15f);
        pass(0.6f);
        // Read before the flag changes below: the first round ends at 0.8 for the park, the second
        // at 0.2 for the city.
        EXPECT_FLOAT_EQ(sounds->musicSource->volume, sounds->atPretPark ? 0.8f : 0.2f);
        sounds->atPretPark = false;
    }
}

TEST_F(SoundManagerTest, MenusShareOneSong) {
    sounds->switchToSong("menu");
    pass(2);
    const auto* song = sounds->musicSource->clip;
    const size_t place = sounds->musicSource->samplePosition();
    ASSERT_TRUE(song);
    // Asking for menu again leaves the song running, whereas taxi asked for twice begins anew.
    sounds->switchToSong("menu");
    pass(0.1f);
    EXPECT_EQ(sounds->musicSource->clip, song);
    EXPECT_GT(sounds->musicSource->samplePosition(), place) << "it goes on";
    sounds->musicSource->stop();  // as a match does
    // Once the source has been stopped, the same call does start it, and at once, without a frame
    // between.
    sounds->switchToSong("menu");
    EXPECT_TRUE(sounds->musicSource->isPlaying());
}

/// What follows the track of an event is the music of the vehicle that the player sits in by then.
TEST_F(SoundManagerTest, TracksOfEventsPlayOnce) {
    for (const auto& [type, track] : {std::pair("bankRob", "bankRoberyTrack"), {"zombies", "zombieMissionTrack"}}) {
        sounds->switchToSong(type);
        pass(2);
        EXPECT_EQ(sounds->musicSource->clip->name, track);
        EXPECT_LT(sounds->musicSource->samplePosition(), 3u * platform::AudioClip::rate) << "from its beginning";
        // A track is repeated until 50 s have passed, so a shorter one is given 52 s; the 60 s
        // after that take the test well into what follows.
        pass(std::max(sounds->musicSource->clip->length(), 52.0f) + 60);
        const auto& next = sounds->musicAll.sport.songs;
        EXPECT_TRUE(std::ranges::count(next, sounds->musicSource->clip)) << sounds->musicSource->clip->name;
    }
}

TEST_F(SoundManagerTest, OwlsCallAllNight) {
    // Night is switched by hand here. lightManager accepts any Daylight, so no real light manager
    // is needed.
    struct Sky : Daylight {
        bool isDark = true;
        bool isNight() const override { return isDark; }
    };
    auto& sky = engine.scene.make("sky").add<Sky>();
    sounds->lightManager = &sky;
    sounds->switchToSong("ambient");
    int calls = 0;
    // 1200 steps of 0.05 s make a minute. A call is counted when the source goes from silent to
    // playing, so a long hoot counts once; 3 to 13 calls mean one every 5 to 20 s or so.
    for (int i = 0; i < 1200; ++i) {
        const bool wasSilent = !sounds->fxSource->isPlaying();
        pass(0.05f);
        calls += wasSilent && sounds->fxSource->isPlaying();
    }
    EXPECT_GE(calls, 3);
    EXPECT_LE(calls, 13);
    sky.isDark = false;
    // A call that was already on its way may still come in these 16 s. Only then is the clip
    // emptied, and the next 16 s have to leave it so.
    pass(16);
    sounds->fxSource->clip = nullptr;
    pass(16);
    EXPECT_FALSE(sounds->fxSource->clip) << "by day they sleep";
}

TEST_F(SoundManagerTest, AllSoundFadesBeforeTheNextRun) {
    struct Leaving : Component {
        // The fade is a routine that needs a component to run it, and it begins when that
        // component starts.
        void onStart() override { run(fadeSound(engine())); }
    };
    // Another share of the volume is lowered first, so that the fade is tried together with it and
    // not from full volume alone.
    engine.audio.volume.set("pause", 0.5f);
    engine.scene.make("screen").add<Leaving>();
    float before = engine.audio.volume.value();
    // Falling but above zero after 0.2 s, and zero after 0.5 s: the fade has to be gradual and
    // still be over soon.
    for (int i = 0; i < 4; ++i) {
        pass(0.05f);
        EXPECT_LT(engine.audio.volume.value(), before);
        EXPECT_GT(engine.audio.volume.value(), 0);
        before = engine.audio.volume.value();
    }
    pass(0.3f);
    EXPECT_EQ(engine.audio.volume.value(), 0);
}

TEST_F(SoundManagerTest, HousesThrowSoundBackWhereTheyStandDense) {
    SceneObject& player = engine.scene.make("player");
    auto& ears = player.add<platform::AudioListener>();
    const auto& houses = player.add<echoOfHouses>();
    const auto echoAt = [&](float x) {
        player.setPosition({x, 0, 0});
        pass(0.05f);
        return ears.echo;
    };
    // No middle exists yet. Those made afterwards must still count, so the echo may not look for
    // them only once at the start.
    EXPECT_EQ(echoAt(0), 0) << "open land";
    for (const float x : {0.0f, 1000.0f}) {
        SceneObject& middle = engine.scene.make("middle");
        middle.setTag("reverb");
        middle.setPosition({x, 0, 0});
    }
    // Full strength reaches at least 90 units from a middle and weakens by 120; at 500, halfway
    // between the two, nothing is left.
    for (const float x : {0.0f, 90.0f, 1000.0f}) EXPECT_EQ(echoAt(x), houses.strongest) << x;
    EXPECT_TRUE(echoAt(120) > 0 && echoAt(120) < houses.strongest) << "it fades at the edge";
    EXPECT_EQ(echoAt(500), 0);
}

TEST_F(SoundManagerTest, AnEndedSongIsFollowedByAnother) {
    platform::AudioClip clip;
    clip.name = "short";
    clip.samples = 30 * platform::AudioClip::rate;
    engine.audio.add(clip);
    // Without the level's own songs and with a single short one in the collection, whatever comes
    // next has to be that clip again.
    sounds->musicLevel.clear();
    sounds->musicAll.taxi = {};
    sounds->musicAll.taxi.add(engine.audio.clip("short"));
    sounds->switchToSong("taxi");
    sounds->musicSource->stop();
    sounds->switchToSong("taxi");
    // The clip lasts 30 s, so the three looks at 31, 62 and 93 s each fall just after an end, with
    // no switch in between.
    pass(31);
    EXPECT_TRUE(sounds->musicSource->isPlaying()) << "again, until 50 s have passed";
    EXPECT_LT(sounds->songTime, 1);
    pass(31);
    EXPECT_TRUE(sounds->musicSource->isPlaying());
    EXPECT_GT(sounds->songTime, 50);
    pass(31);
    EXPECT_TRUE(sounds->musicSource->isPlaying()) << "and so on";
}

TEST_F(SoundManagerTest, TheEndOfARunFadesTheMusicAndANewRunIsHeard) {
    sounds->switchToSong("sport");
    pass(1);
    sounds->gameOver();
    // Half a second leaves the fade of the ended run unfinished, which is the case that matters
    // here.
    pass(0.5f);
    sounds->switchToSong("sport");  // a quick restart: the old fade must not drag the new song down
    pass(3);
    EXPECT_FLOAT_EQ(sounds->musicSource->volume, 1);

    sounds->playZombieFail = true;
    sounds->gameOver();
    pass(3);
    EXPECT_EQ(sounds->musicSource->clip->name, "zombieMissionFailTrack");
    EXPECT_FLOAT_EQ(sounds->musicSource->volume, 1);
    pass(sounds->musicSource->clip->length() + 60);
    EXPECT_FALSE(sounds->musicSource->isPlaying()) << "silence until the next switch";
    sounds->switchToSong("sport");
    pass(1);
    // The test does not reset playZombieFail itself; gameOver has used it up, so this ending no
    // longer gets the track.
    sounds->gameOver();
    pass(3);
    EXPECT_NE(sounds->musicSource->clip->name, "zombieMissionFailTrack") << "only after that run";
}

TEST_F(SoundManagerTest, MusicTypesThatDoNotExistAreSilent) {
    sounds->switchToSong("tractor");
    // Long enough for a change of music to be over, so the silence is not just the gap between two
    // songs.
    pass(2);
    EXPECT_TRUE(engine.log.contains("wrong type, typo?, tractor"));
    EXPECT_FALSE(sounds->musicSource->isPlaying());
}

TEST_F(SoundManagerTest, OnFootTheMusicFollowsTheRegionInAVehicleItStays) {
    gameManager& run = addRun();
    sounds->switchToSong("ambient");
    pass(1);
    sounds->currentRegion = 1;
    sounds->levelOrRegionSwap();
    // The region has changed, but with Person as it was at the start the old sound stays. Only
    // after Person is set to false does the same call bring ambientCitySkirt.
    pass(1);
    EXPECT_EQ(sounds->musicSource->clip->name, "ambientCity");
    run.Person = false;
    sounds->levelOrRegionSwap();
    pass(1);
    EXPECT_EQ(sounds->musicSource->clip->name, "ambientCitySkirt");
}

TEST_F(SoundManagerTest, TheFirstManagerSurvivesAndCopiesRemoveThemselves) {
    // The next scene brings a manager of its own, as a real one may, so for a moment there are
    // two.
    engine.scene.define("next", [](Scene& scene) { content::makeSoundManager(scene); });
    engine.scene.load("next");
    pass(0.1f);
    EXPECT_EQ(engine.scene.allTagged("soundManager").size(), 1u);
    // The pointer from before the load is compared: the old manager has to outlive its scene, and
    // the newcomer is the one to go.
    EXPECT_EQ(engine.scene.find<soundManager>("soundManager"), sounds);
}

}  // namespace
