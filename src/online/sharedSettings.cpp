#include "managers/sharedSettings.h"

namespace game {

/// Once per launch: the first game scene then brings back the chosen language.
void sharedSettings::onStart() {
    engine().store.set("doItAgain", 0);
}

void sharedSettings::fetchAgain() {
    notBuilt(*this);
}
void sharedSettings::invokeFetch() {
    notBuilt(*this);
}

void sharedSettings::getPrefs() {
    platform::Device& device = engine().device;
    const bool savesBattery = engine().store.getInt("battery") != 0;
    const bool isLarge = device.screenWidth() >= 1600 || device.screenHeight() >= 1600;
    device.targetFrameRate = savesBattery ? 30 : isLarge ? 60 : 40;
    device.qualityLevel = isLarge && !savesBattery ? 1 : 0;
}

}  // namespace game
