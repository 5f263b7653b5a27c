#include "services/soundManager.h"

// Not written yet: these operations do nothing so far.

namespace game {

void soundManager::playSingle(std::string_view, float) {}
void soundManager::playClipAtLocation(const vec3&, std::string_view) {}
void soundManager::playImpactAtLocation(const vec3&, std::string_view, float) {}
void soundManager::playVoice(std::string_view, float, const vec3&, float, int, int) {}
void soundManager::playBoxing(const vec3&) {}
void soundManager::switchToSong(std::string) {}
void soundManager::gameOver() {}
void soundManager::levelOrRegionSwap() {}
void soundManager::switchDayNightWhileWalking() {}
void soundManager::disableMusicVoid() {}
void soundManager::enableMusicVoid() {}

}  // namespace game
