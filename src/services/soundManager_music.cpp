/*
 * Chooses the music and fades from one song to the next. switchToSong ends whatever change is
 * running, lets songFor pick a clip and starts changeSong, which fades out, swaps the clip and
 * fades in over several frames. songFor also sets the start position flag, the fast switch and the
 * target volume that changeSong reads. When a song ends, onFrame asks again for lastType, which
 * therefore decides what comes next.
 */
#include <algorithm>
#include <utility>

#include "core/daylight.h"
#include "core/run.h"
#include "services/soundManager.h"

namespace game {

namespace {

constexpr double shortestPlay = 50;  ///< s; a song that ends earlier is played again
constexpr float ambientVolume = 0.2f;

/// Types whose songs take turns.
struct Rotation {
    std::string_view type;
    soundManager::SongList soundManager::levels::*songs;
};
constexpr Rotation rotations[] = {
    {"casual", &soundManager::levels::casual},
    {"taxi", &soundManager::levels::taxi},
    {"sport", &soundManager::levels::sport},
    {"mainCar", &soundManager::levels::sport},
    {"suv", &soundManager::levels::sport},
    {"bus", &soundManager::levels::bus},
    {"vanOrTruck", &soundManager::levels::vanOrTruck},
};

/// Types with one track of their own, and the type that follows it.
struct Track {
    // `afterwards` is the type asked for when the track ends: after "bankRob" comes "sport", while
    // "pretPark" repeats itself.
    std::string_view type, clip, afterwards;
};
constexpr Track tracks[] = {
    {"bankRob", "bankRoberyTrack", "sport"},
    {"zombies", "zombieMissionTrack", "suv"},
    {"zombiesFail", "zombieMissionFailTrack", "stop"},
    {"pretPark", "pretparkSong", "pretPark"},
};

}  // namespace

void soundManager::switchToSong(std::string_view type) {
    if (type == "menu" && lastType == "menu") {  // from one menu to the next the song goes on
        if (musicSource && !musicSource->isPlaying()) musicSource->play();
        return;
    }
    // Also drops an owl call that is still waiting. This must come before songFor, which may
    // schedule a new one.
    cancelDelayed();
    endRoutine(co_);
    endRoutine(fade_);
    // Has to be compared before lastType is overwritten.
    const bool sameType = type == lastType;
    playFromRandom_ = fastSwitch_ = false;
    lastType = type;
    songTime = engine().clock.now();
    engine().log.information(type);
    if (type == "stop") {
        // The fade lowers the volume but doesn't stop the source.
        fade_ = run(fadeOutMusic());
        return;
    }

    volumeToPlayAt = 1;
    co_ = run(changeSong(songFor(type, sameType)));
}

soundManager::Clip soundManager::songFor(std::string_view type, bool sameType) {
    if (type == "menu") {
        const int songs = static_cast<int>(musicAll.menu.size());
        return songs ? musicAll.menu[static_cast<size_t>(engine().random.range(0, songs))] : nullptr;
    }
    if (type == "ambient") return ambientSong();
    for (const Rotation& rotation : rotations) {
        if (rotation.type != type) continue;
        const Clip song = pickSongFromArray(rotation.songs);
        // The first song after a change of type starts somewhere inside; later ones of the same
        // type start at the beginning. "mainCar" after "sport" counts as a change, though both
        // share their songs.
        playFromRandom_ = !sameType;
        return song;
    }
    for (const Track& track : tracks) {
        if (track.type != type) continue;
        // Replaces the type that switchToSong has just stored, so that onFrame goes on with the
        // follower.
        lastType = track.afterwards;
        return clipOf(track.clip, 0);
    }
    engine().log.error("wrong type, typo?, " + std::string(type));
    return nullptr;
}

/// What one hears around oneself on foot.
soundManager::Clip soundManager::ambientSong() {
    // Ambient sound comes in without waiting for the old song to fade. The beach goes before the
    // park, and the park before night and region.
    fastSwitch_ = true;
    volumeToPlayAt = ambientVolume;
    if (atBeach) return clipOf("ambientBeach", 0);
    if (atPretPark) {
        volumeToPlayAt = 0.8f;
        return clipOf("pretparkSong", 0);
    }
    if (isNight()) {
        delay(&soundManager::hoothoot, static_cast<float>(engine().random.range(2, 5)));
        return clipOf("ambientNight", 0);
    }
    return clipOf(currentRegion == 0 ? "ambientCity" : currentRegion == 1 ? "ambientCitySkirt" : "ambientRural", 0);
}

/// The level's own songs come first, in their order, as long as none of the whole collection was played less often;
/// then the least played songs of the collection fill in.
soundManager::Clip soundManager::pickSongFromArray(SongList levels::*type) {
    SongList& all = musicAll.*type;
    // The minimum below needs at least one element.
    if (all.songs.empty()) return nullptr;
    const int lowest = *std::min_element(all.counter.begin(), all.counter.end());
    // A number without a theme, such as 10 on the ocean when there are fewer themes, goes straight
    // to the whole collection.
    if (activeLevelNumber >= 0 && activeLevelNumber < static_cast<int>(musicLevel.size())) {
        SongList& own = musicLevel[static_cast<size_t>(activeLevelNumber)].*type;
        for (size_t i = 0; i < own.songs.size(); ++i) {
            // With lowest = 0 and own counters {1, 0}, the second song is played and the counters
            // become {1, 1}. The next call finds both above 0 and falls through to the collection,
            // whose counters are separate.
            if (own.counter[i] > lowest) continue;
            ++own.counter[i];
            return own.songs[i];
        }
    }
    std::vector<size_t> leastPlayed;
    for (size_t i = 0; i < all.songs.size(); ++i)
        if (all.counter[i] == lowest) leastPlayed.push_back(i);
    const size_t chosen =
        leastPlayed[static_cast<size_t>(engine().random.range(0, static_cast<int>(leastPlayed.size())))];
    ++all.counter[chosen];
    return all.songs[chosen];
}

void soundManager::lowerMusic() {
    // Full volume takes one second to reach 0. Callers must have checked musicSource.
    musicSource->volume -= engine().clock.frameTime();
}

Routine soundManager::changeSong(Clip newClip) {
    if (!musicSource) co_return;
    if (!fastSwitch_) {
        // A song that has already ended needs no fade: at volume 0 the loop is skipped.
        if (!musicSource->isPlaying()) musicSource->volume = 0;
        while (musicSource && musicSource->volume > 0) {
            lowerMusic();
            co_await endOfFrame();
        }
    }
    // The source can vanish while the routine waits, so it is tested again after each wait.
    if (!musicSource) co_return;
    musicSource->volume = 0;
    musicSource->play(newClip);
    if (playFromRandom_ && newClip)
        musicSource->setSamplePosition(
            static_cast<size_t>(engine().random.range(0.0f, 0.8f) * static_cast<float>(newClip->samples)));
    // Cleared when the new song has started, so that onFrame asks for a successor just once.
    isSwitching_ = false;
    while (musicSource && musicSource->volume < volumeToPlayAt) {
        // Rises by 2 per second: 0.5 s up to 1, 0.1 s up to the ambient 0.2. The last step may
        // overshoot, hence the exact value after the loop.
        musicSource->volume += 2 * engine().clock.frameTime();
        co_await endOfFrame();
    }
    if (musicSource) musicSource->volume = volumeToPlayAt;
}

Routine soundManager::fadeOutMusic() {
    // Otherwise a running fade-in would raise the volume against this fade.
    endRoutine(co_);
    while (musicSource && musicSource->volume > 0) {
        lowerMusic();
        co_await endOfFrame();
    }
}

void soundManager::onFrame() {
    if (!musicSource || !musicSource->isLive() || musicSource->isPlaying() || isSwitching_ || isRunning(co_) ||
        lastType.empty())
        return;
    // A 30 s track ends first at about 30 s and is played again; at about 60 s the limit of 50 is
    // passed and the next song is chosen.
    if (engine().clock.now() - songTime > shortestPlay) {
        isSwitching_ = true;
        // Passes a copy, because switchToSong and songFor assign to lastType while they still hold
        // the view.
        switchToSong(std::string(lastType));
    } else {
        musicSource->play();
    }
}

void soundManager::gameOver() {
    endRoutine(fade_);
    fade_ = run(fadeOutMusic());
    // The switch ends the fade just started and does its own. The flag is reset, so it counts for
    // one run.
    if (std::exchange(playZombieFail, false)) switchToSong("zombiesFail");
}

void soundManager::levelOrRegionSwap() {
    const auto* controller = find<Run>("gameManager");
    // Asking for the same type again makes ambientSong look anew at beach, park, night and region.
    if (controller && !controller->isInVehicle() && !lastType.empty()) switchToSong(std::string(lastType));
}

void soundManager::switchDayNightWhileWalking() {
    switchToSong("ambient");
}

void soundManager::disableMusicVoid() {
    disableMusic = true;
    if (musicSource) musicSource->mute = true;
}

void soundManager::enableMusicVoid() {
    disableMusic = false;
    if (musicSource) musicSource->mute = false;
}

void soundManager::hoothoot() {
    playSingle("hoothoot", 1);
    // The chain ends by itself at the first call made by day.
    if (isNight()) delay(&soundManager::hoothoot, static_cast<float>(engine().random.range(5, 15)));
}

bool soundManager::isNight() const {
    return lightManager && lightManager->isNight();
}

}  // namespace game
