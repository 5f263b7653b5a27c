#pragma once

#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "platform/audio/audioSource.h"
#include "platform/engine.h"

/// What is heard at this moment, wherever it comes from: all, or what has this name.
inline std::vector<platform::AudioSource*> sounding(const platform::Scene& scene, std::string_view name = {}) {
    auto all = scene.all<platform::AudioSource>();
    std::erase_if(all, [&](const platform::AudioSource* source) {
        return !source->isPlaying() || source->volume <= 0 || source->mute || !source->clip ||
               (!name.empty() && source->clip->name != name);
    });
    return all;
}
inline bool isHeard(const platform::Engine& engine, std::string_view name) {
    return !sounding(engine.scene, name).empty();
}
/// How many sounds of this name are heard. They fall silent, so that each counts once.
inline int takeSounds(const platform::Engine& engine, std::string_view name) {
    const auto all = sounding(engine.scene, name);
    for (auto* source : all) source->stop();
    return static_cast<int>(all.size());
}

/// Notes all that is heard from now on, in whatever scene and however short it is. One pair does for a whole test.
class Ears : public platform::Component {
public:
    static Ears& in(platform::Scene& scene) {
        platform::SceneObject& object = scene.make("ears");
        object.keepAcrossScenes();
        return object.add<Ears>();
    }
    bool heard(const std::string& name) const { return heard_.contains(name); }
    void forget() { heard_.clear(); }

    void onLateFrame() override {
        for (const auto* source : sounding(scene())) heard_.insert(source->clip->name);
    }

private:
    std::set<std::string> heard_;
};
