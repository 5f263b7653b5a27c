#pragma once

#include <string>
#include <string_view>

#include "core/game.h"

namespace platform {
class AudioSource;
}

namespace game {

class gameManager;
class lightManagerNew;

/// Every sound and song by name (tag "soundManager"). Kept across scenes.
class soundManager : public Component {
public:
    Ref<game::gameManager> gameManager;      ///< of the present scene; registers itself
    Ref<lightManagerNew> lightManager;       ///< of the present scene; registers itself
    Ref<platform::AudioSource> musicSource;  ///< switched off while another scene plays its own music
    int activeLevelNumber = 0;               ///< level theme under the player; picks the songs
    int currentRegion = 0;                   ///< under the player: 0 city, 1 town, 2 and 3 countryside
    bool atBeach = false;                    ///< the player is near a beach
    bool atPretPark = false;                 ///< the player is in the amusement park
    bool playZombieFail = false;             ///< the end of the run plays the song of the lost outbreak

    // --- sounds. `basePitch` 1 is the usual pitch, which varies a little
    void playSingle(std::string_view clipName, float basePitch = 1);  ///< the same everywhere
    void playClipAtLocation(const vec3& location, std::string_view clipName);
    void playImpactAtLocation(const vec3& location, std::string_view clipName, float volume);
    void playVoice(std::string_view clipName, float basePitch, const vec3& location, float volume, int gender,
                   int race);
    void playBoxing(const vec3& location);

    // --- music: "menu", "ambient", a vehicle's type, "bankRob", "zombies", "pretPark", "stop"
    void switchToSong(std::string type);
    void gameOver();           ///< the run is over: fades out
    void levelOrRegionSwap();  ///< the player has come to another place
    void switchDayNightWhileWalking();
    void disableMusicVoid();
    void enableMusicVoid();
};

}  // namespace game
