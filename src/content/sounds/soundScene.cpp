#include "content/sounds/soundScene.h"

#include <algorithm>

#include "content/sounds/soundTable.h"
#include "platform/engine.h"
#include "services/soundManager.h"

namespace content {

void addSounds(platform::Audio& audio) {
    for (const Sound& sound : soundTable()) {
        platform::AudioClip clip;
        clip.name = sound.name;
        clip.samples = static_cast<size_t>(sound.seconds * sampleRate + 0.5f);
        clip.read = [&sound](size_t from, std::span<float> frames) {
            const Wave wave = render(sound);
            std::copy_n(wave.samples().begin() + static_cast<long>(from), frames.size(), frames.begin());
        };
        audio.add(std::move(clip));
    }
}

platform::SceneObject& makeSoundManager(platform::Scene& scene) {
    const platform::Scene::Birth birth(scene);
    platform::SceneObject& object = scene.make("soundManager");
    object.setTag("soundManager");
    auto& manager = object.add<game::soundManager>();
    const platform::AudioMixer* mixer = scene.engine().audio.mixer("masterMixer");
    for (auto* source : {&manager.fxSource, &manager.musicSource}) {
        *source = object.add<platform::AudioSource>();
        (*source)->output = mixer->find("Master");
    }
    return object;
}

}  // namespace content
