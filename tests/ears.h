/*
 * Looks late in each frame at all sources that are playing and remembers the names of their clips
 * until forget() empties the set.
 */
#pragma once

#include <set>
#include <string>

#include "platform/audio/audioSource.h"
#include "platform/scene/scene.h"

/// Notes which sounds a game plays, whoever makes them and however short they are.
class Ears : public platform::Component {
public:
    static Ears& in(platform::Scene& scene) {
        platform::SceneObject& object = scene.make("ears");
        // Keeps the listener through a change of scene, so names gathered before it still count
        // after it.
        object.keepAcrossScenes();
        return object.add<Ears>();
    }
    bool heard(const std::string& clip) const { return heard_.contains(clip); }
    void forget() { heard_.clear(); }

    void onLateFrame() override {
        for (const auto* source : scene().all<platform::AudioSource>())
            if (source->isPlaying() && source->clip) heard_.insert(source->clip->name);
    }

private:
    std::set<std::string> heard_;
};
