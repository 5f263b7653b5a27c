#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/game.h"
#include "platform/audio/audioSource.h"

namespace game {

class Run;
class Daylight;

/// Every sound effect by name, and the music (tag "soundManager"). There is one for the whole life of the application:
/// it survives changes of scene, and copies in newly loaded scenes remove themselves.
class soundManager : public Component {
public:
    using Clip = const platform::AudioClip*;

    Ref<platform::AudioSource> fxSource;     ///< plays all effects without a place; a new one cuts off the last
    Ref<platform::AudioSource> musicSource;  ///< others switch it off and on
    Ref<Run> gameManager;                    ///< of the current run, which registers itself
    Ref<Daylight> lightManager;              ///< of the current scene, which registers itself

    // --- effects
    /// An effect without a place. The pitch strays by 0.2 around `basePitch`, but for a few names that always play
    /// at 1.
    void playSingle(std::string_view clipName, float basePitch = 1);
    void playClipAtLocation(const vec3& location, std::string_view clipName);
    void playImpactAtLocation(const vec3& location, std::string_view clipName, float volume);
    /// A police voice: "arrest", "openUp", "surrounded", "runChase" or "carChase"; which line, follows the wanted
    /// level.
    void playVoice(std::string_view clipName, float basePitch, const vec3& location, float volume, int gender = 0,
                   int race = 0);
    void playBoxing(const vec3& location);  ///< a punch

    // --- music
    struct SongList {
        std::vector<Clip> songs;
        std::vector<int> counter;  ///< how often each song was played, same length

        void add(Clip song) {
            songs.push_back(song);
            counter.push_back(0);
        }
    };
    struct levels {
        SongList taxi, vanOrTruck, sport, bus, casual;
        std::vector<Clip> menu;
    };
    std::vector<levels> musicLevel;  ///< the songs of each level theme
    levels musicAll;                 ///< those of all themes together

    bool disableMusic = false;  ///< the player has switched the music off: it plays on unheard
    int activeLevelNumber = 0;  ///< level theme under the player, 0..5; 10 on the ocean
    int currentRegion = 0;      ///< under the player: 0 city, 1 town, 2 and 3 countryside
    bool atBeach = false;
    bool atPretPark = false;      ///< in the amusement park
    bool playZombieFail = false;  ///< the end of this run plays the track of the lost outbreak

    std::string lastType;      ///< music type last asked for
    double songTime = 0;       ///< s of game time at the last switch
    float volumeToPlayAt = 1;  ///< where the fade-in ends

    /// Changes the music: "menu", "ambient", "casual", "taxi", "sport", "mainCar", "suv", "bus", "vanOrTruck",
    /// "bankRob", "zombies", "zombiesFail", "pretPark" or "stop".
    void switchToSong(std::string_view type);
    void gameOver();           ///< the run has ended: the music fades
    void levelOrRegionSwap();  ///< the surroundings have changed: on foot the music follows them
    void switchDayNightWhileWalking();
    void disableMusicVoid();
    void enableMusicVoid();
    void hoothoot();  ///< the owl calls, and again later while it is night
    bool isNight() const;

    void onCreate() override;
    void onFrame() override;
    int startPriority() const override { return -100; }

private:
    void playAtPoint(Clip clip, const vec3& position, float volume, float spatialBlend, float basePitch,
                     float pitchRange);
    Clip clipOf(std::string_view field, size_t variant) const;
    Clip randomClipOf(std::string_view field, int from = 0, int dropLast = 0);

    Clip songFor(std::string_view type, bool sameType);
    Clip ambientSong();
    Clip pickSongFromArray(SongList levels::*type);
    Routine changeSong(Clip newClip);
    Routine fadeOutMusic();
    void lowerMusic();

    platform::RoutineId co_ = 0;    // the running change of song
    platform::RoutineId fade_ = 0;  // the running fade-out
    bool fastSwitch_ = false;       // the next change skips the fade-out
    bool playFromRandom_ = false;   // the next song starts somewhere in its first 80 %
    bool isSwitching_ = false;      // the next song was asked for because one ended
};

}  // namespace game
