#include <algorithm>

#include "managers/daylight.h"
#include "managers/gameManager.h"
#include "services/soundManager.h"

namespace game {

namespace {

constexpr double shortestPlay = 50;  ///< s; a song that ends earlier is played again
constexpr float ambientVolume = 0.2f;

}  // namespace

void soundManager::switchToSong(std::string_view type) {
    if (type == "menu" && lastType == "menu") {  // from one menu to the next the song goes on
        if (musicSource && !musicSource->isPlaying()) musicSource->play();
        return;
    }
    cancelDelayed();
    endRoutine(co);
    endRoutine(fade);
    const bool sameType = type == lastType;
    playFromRandom = fastSwitch = false;
    lastType = type;
    songTime = engine().clock.now();
    engine().log.information(type);
    if (type == "stop") {
        fade = run(fadeOutMusic());
        return;
    }

    Clip song = nullptr;
    volumeToPlayAt = 1;
    auto rotate = [&](SongList levels::*list) {
        song = pickSongFromArray(list);
        playFromRandom = !sameType;
    };
    auto event = [&](std::string_view clip, std::string_view afterwards) {
        song = clipOf(clip, 0);
        lastType = afterwards;
    };
    if (type == "menu") {
        if (!musicAll.menu.empty())
            song = musicAll.menu[static_cast<size_t>(engine().random.range(0, static_cast<int>(musicAll.menu.size())))];
    } else if (type == "ambient") {
        fastSwitch = true;
        volumeToPlayAt = ambientVolume;
        if (atBeach) {
            song = clipOf("ambientBeach", 0);
        } else if (atPretPark) {
            song = clipOf("pretparkSong", 0);
            volumeToPlayAt = 0.8f;
        } else if (isNight()) {
            song = clipOf("ambientNight", 0);
            delay(&soundManager::hoothoot, static_cast<float>(engine().random.range(2, 5)));
        } else {
            song = clipOf(currentRegion == 0   ? "ambientCity"
                          : currentRegion == 1 ? "ambientCitySkirt"
                                               : "ambientRural",
                          0);
        }
    } else if (type == "casual") {
        rotate(&levels::casual);
    } else if (type == "taxi") {
        rotate(&levels::taxi);
    } else if (type == "sport" || type == "mainCar" || type == "suv") {
        rotate(&levels::sport);
    } else if (type == "bus") {
        rotate(&levels::bus);
    } else if (type == "vanOrTruck") {
        rotate(&levels::vanOrTruck);
    } else if (type == "bankRob") {
        event("bankRoberyTrack", "sport");
    } else if (type == "zombies") {
        event("zombieMissionTrack", "suv");
    } else if (type == "zombiesFail") {
        event("zombieMissionFailTrack", "stop");
        playZombieFail = false;
    } else if (type == "pretPark") {
        song = clipOf("pretparkSong", 0);
    } else {
        engine().log.error("wrong type, typo?, " + std::string(type));
    }
    co = run(changeSong(song));
}

/// The level's own songs come first, in their order, as long as none of the whole collection was played less often;
/// then the least played songs of the collection fill in.
soundManager::Clip soundManager::pickSongFromArray(SongList levels::*type) {
    SongList& all = musicAll.*type;
    if (all.songs.empty()) return nullptr;
    const int lowest = *std::min_element(all.counter.begin(), all.counter.end());
    if (activeLevelNumber >= 0 && activeLevelNumber < static_cast<int>(musicLevel.size())) {
        SongList& own = musicLevel[static_cast<size_t>(activeLevelNumber)].*type;
        for (size_t i = 0; i < own.songs.size(); ++i) {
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
    musicSource->volume -= engine().clock.frameTime();
}

Routine soundManager::changeSong(Clip newClip) {
    if (!musicSource) co_return;
    if (!fastSwitch) {
        if (!musicSource->isPlaying()) musicSource->volume = 0;
        while (musicSource && musicSource->volume > 0) {
            lowerMusic();
            co_await endOfFrame();
        }
    }
    if (!musicSource) co_return;
    musicSource->volume = 0;
    musicSource->play(newClip);
    if (playFromRandom && newClip)
        musicSource->setSamplePosition(
            static_cast<size_t>(engine().random.range(0.0f, 0.8f) * static_cast<float>(newClip->samples)));
    isSwitching = false;
    while (musicSource && musicSource->volume < volumeToPlayAt) {
        musicSource->volume += 2 * engine().clock.frameTime();
        co_await endOfFrame();
    }
    if (musicSource) musicSource->volume = volumeToPlayAt;
}

Routine soundManager::fadeOutMusic() {
    endRoutine(co);
    while (musicSource && musicSource->volume > 0) {
        lowerMusic();
        co_await endOfFrame();
    }
}

void soundManager::onFrame() {
    if (!musicSource || !musicSource->isLive() || musicSource->isPlaying() || isSwitching || isRunning(co) ||
        lastType.empty())
        return;
    if (engine().clock.now() - songTime > shortestPlay) {
        isSwitching = true;
        switchToSong(std::string(lastType));
    } else {
        musicSource->play();
    }
}

void soundManager::gameOver() {
    endRoutine(fade);
    fade = run(fadeOutMusic());
    if (playZombieFail) switchToSong("zombiesFail");
}

void soundManager::levelOrRegionSwap() {
    const auto* controller = find<game::gameManager>("gameManager");
    if (controller && !controller->Person && !lastType.empty()) switchToSong(std::string(lastType));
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
    if (isNight()) delay(&soundManager::hoothoot, static_cast<float>(engine().random.range(5, 15)));
}

bool soundManager::isNight() const {
    return lightManager && lightManager->isNight();
}

}  // namespace game
