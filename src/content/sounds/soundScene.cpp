/*
 * Registers short sounds, music and surroundings with the audio engine, and builds the objects
 * that play them. Registration hands over a name, a length and a `read` function for each clip;
 * samples are made when `read` is called, so `addSounds` itself renders nothing. Streamed clips
 * share one shelf of finished scores, while a short sound is rendered anew on each read. The other
 * functions look clips up by name, so they depend on `addSounds` having run.
 */
#include "content/sounds/soundScene.h"

#include <algorithm>
#include <deque>

#include "content/sounds/soundTable.h"
#include "content/sounds/surroundings.h"
#include "content/sounds/tune.h"
#include "platform/engine.h"
#include "services/soundManager.h"

namespace content {

namespace {

using platform::AudioClip;

size_t framesOf(float seconds) {
    return static_cast<size_t>(seconds * sampleRate);
}

/// The scores that were played last. A score holds some megabytes of notes, and one song is heard at a time.
class Shelf {
public:
    template <class Piece>
    Score& scoreOf(const Piece& piece) {
        // A piece is known by its address, so it must stay in place for as long as its clip can be
        // read. The plain pointer lets tunes and surroundings share one deque.
        const auto held =
            std::find_if(scores_.begin(), scores_.end(), [&](const auto& entry) { return entry.first == &piece; });
        if (held != scores_.end()) return held->second;
        // The score made first goes, even if it was read a moment ago: with A and B held, C pushes
        // out A. It goes before `perform` runs, so the shelf never holds more than two.
        if (scores_.size() == 2) scores_.pop_front();
        return scores_.emplace_back(&piece, perform(piece)).second;
    }

private:
    std::deque<std::pair<const void*, Score>> scores_;
};

template <class Piece>
void addStream(platform::Audio& audio, const std::shared_ptr<Shelf>& shelf, const Piece& piece, float seconds) {
    AudioClip clip;
    clip.name = piece.name;
    clip.samples = framesOf(seconds);
    clip.channels = 2;
    clip.streamed = clip.loops = true;
    clip.read = [shelf, &piece](size_t from, std::span<float> frames, int) {
        shelf->scoreOf(piece).read(from, frames);
    };
    audio.add(std::move(clip));
}

}  // namespace

void addSounds(platform::Audio& audio) {
    for (const Sound& sound : soundTable()) {
        AudioClip clip;
        clip.name = sound.name;
        clip.samples = framesOf(sound.seconds);
        clip.loops = sound.loops;
        clip.takes = sound.make.takes;
        clip.read = [&sound](size_t from, std::span<float> frames, int take) {
            // The whole sound is made and the wanted part copied. `render` cuts to the same
            // truncated length as `framesOf`, so a range within `clip.samples` is also within the
            // wave.
            const Wave wave = render(sound, take);
            std::copy_n(wave.samples().begin() + static_cast<long>(from), frames.size(), frames.begin());
        };
        audio.add(std::move(clip));
    }
    const auto shelf = std::make_shared<Shelf>();
    for (const Tune& tune : songBook()) addStream(audio, shelf, tune, lengthOf(tune));
    for (const Surroundings& place : surroundings()) addStream(audio, shelf, place, place.seconds);
}

platform::AudioSource& addSource(platform::SceneObject& object, std::string_view sound, float volume,
                                 float spatialBlend) {
    auto& source = object.add<platform::AudioSource>();
    source.clip = object.engine().audio.clip(sound);
    // When the lookup gives null, `loop` is false and the source is still returned.
    source.loop = source.clip && source.clip->loops;
    source.volume = volume;
    source.spatialBlend = spatialBlend;
    return source;
}

void makeTaggedSounds(platform::Scene& scene, std::initializer_list<const char*> tags) {
    for (const char* tag : tags) addSource(scene.makeTagged(tag), tag, 1, 0);
}

platform::SceneObject& makeSoundManager(platform::Scene& scene) {
    const platform::Scene::Birth birth(scene);
    platform::SceneObject& object = scene.makeTagged("soundManager");
    auto& manager = object.add<game::soundManager>();
    const platform::Audio& audio = scene.engine().audio;
    for (auto* source : {&manager.fxSource, &manager.musicSource}) {
        *source = object.add<platform::AudioSource>();
        (*source)->output = audio.mixer("masterMixer")->find("Master");
    }

    // Every music type has one song for each of the six level themes.
    using levels = game::soundManager::levels;
    manager.musicLevel.resize(6);
    const std::pair<const char*, game::soundManager::SongList levels::*> types[] = {{"taxi", &levels::taxi},
                                                                                    {"vanOrTruck", &levels::vanOrTruck},
                                                                                    {"sport", &levels::sport},
                                                                                    {"bus", &levels::bus},
                                                                                    {"casual", &levels::casual}};
    for (const auto& [name, list] : types) {
        const auto songs = audio.clips(name);
        // Songs are dealt out in turn: song 0 goes to level 0, song 7 to level 1. With fewer than
        // six songs the last levels get none of this type.
        for (size_t i = 0; i < songs.size(); ++i) {
            (manager.musicAll.*list).add(songs[i]);
            (manager.musicLevel[i % manager.musicLevel.size()].*list).add(songs[i]);
        }
    }
    manager.musicAll.menu = audio.clips("menu");
    return object;
}

}  // namespace content
