/*
 * Finds the sound manager anew by its tag on each call, so callers keep no pointer to it.
 * playTagged goes past the manager and starts the tagged source with whatever settings that source
 * has.
 */
#include "services/sounds.h"

#include "services/soundManager.h"

namespace game {

void playSound(const Scene& scene, std::string_view name, float pitch) {
    if (auto* sounds = scene.find<soundManager>("soundManager")) sounds->playSingle(name, pitch);
}

void playSoundAt(const Scene& scene, const vec3& place, std::string_view name) {
    if (auto* sounds = scene.find<soundManager>("soundManager")) sounds->playClipAtLocation(place, name);
}

void playSoundAt(const SceneObject& source, std::string_view name) {
    playSoundAt(source.scene(), source.position(), name);
}

void playTagged(const Scene& scene, std::string_view tag) {
    if (auto* source = scene.find<platform::AudioSource>(tag)) source->play();
}

}  // namespace game
