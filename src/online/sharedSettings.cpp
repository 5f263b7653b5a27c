#include "managers/sharedSettings.h"

// Stands in until the bodies are written: only the frame rate is fitted so far.
namespace game {

/// Once per launch: the first game scene then brings back the chosen language.
void sharedSettings::onStart() {
    engine().store.set("doItAgain", 0);
}

void sharedSettings::fetchAgain() {}
void sharedSettings::invokeFetch() {}

void sharedSettings::getPrefs() {
    platform::Device& device = engine().device;
    const bool savesBattery = engine().store.getInt("battery") != 0;
    const bool isLarge = device.screenWidth() >= 1600 || device.screenHeight() >= 1600;
    device.targetFrameRate = savesBattery ? 30 : isLarge ? 60 : 40;
    device.qualityLevel = isLarge && !savesBattery ? 1 : 0;
}

}  // namespace game
