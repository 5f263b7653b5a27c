/*
 * Decides whether the online mode is open, from the flag and the version lists that the settings
 * service returns. A timer asks while the main menu waits, and each answer runs through
 * ApplyRemoteSettings: first the flag, then the supported list, then the disabled list, which can
 * close the mode again. The timer runs on until an answer opens the mode or names this version as
 * disabled. With forceEnableMP set, no request is sent at all.
 */
#include "services/sharedSettings.h"

#include <algorithm>

#include "ui/gameGUI.h"

namespace game {

namespace {

constexpr float firstQuestion = 2, nextQuestion = 5;  // s

// Cuts at commas without trimming, so an entry with a space beside it won't equal a version.
// "1.2,1.3" is visited as "1.2" (from 0, comma 3) and "1.3" (from 4); from is then 8, past the
// size of 7, and the loop ends.
template <class Visit>
void eachVersion(const std::string& list, Visit&& visit) {
    for (size_t from = 0; from <= list.size();) {
        const size_t comma = std::min(list.find(',', from), list.size());
        visit(list.substr(from, comma - from));
        from = comma + 1;
    }
}

}  // namespace

void sharedSettings::onCreate() {
    if (!forceEnableMP) return fetchAgain();
    versionMPSupported = true;
    disableMP = false;
}

/// Once per launch: the first game scene then brings back the chosen language.
void sharedSettings::onStart() {
    engine().store.set("doItAgain", 0);
    delay(&sharedSettings::invokeFetch, firstQuestion);
}

void sharedSettings::fetchAgain() {
    if (forceEnableMP) return;
    // The answer may arrive after this component has gone, so the callback holds a Ref and tests
    // it.
    engine().network.settings.fetch().then([self = Ref<sharedSettings>(*this)](const auto& response) {
        if (self) self->ApplyRemoteSettings(response);
    });
}

void sharedSettings::invokeFetch() {
    auto* gui = find<gameGUI>("mainGui");
    if (gui && gui->gamePhase == Phase::waiting && !scene().isMatch) {
        fetchAgain();
        gui->checkIfMPEnabled();
    }
    // The timer is renewed even when the menu isn't showing, so that asking resumes when the
    // player comes back to it.
    if (canFetch_) delay(&sharedSettings::invokeFetch, nextQuestion);
}

void sharedSettings::ApplyRemoteSettings(const platform::RemoteSettings::Fetched& response) {
    using Origin = platform::RemoteSettings::Origin;
    platform::Log& log = engine().log;
    if (response.origin == Origin::remote) {
        log.information("New settings loaded this session; update values accordingly.");
        disableMP = !response.flag("mpenabled", false);
        supportedVersionsString_ = response.text("supportedVersions", "");
        disabledVersionsString_ = response.text("disabledVersions", "");
        playerLimit = response.number("playerlimit", 0);
        decoupleAndroid = response.flag("decoupleandroid", false);
    } else {
        log.information(response.origin == Origin::cached
                            ? "No settings loaded this session; using cached values from a previous session."
                            : "No settings loaded this session; using default values.");
        // The version lists and the player limit keep what the last remote answer gave; just the
        // mode is closed.
        disableMP = true;
    }
    checkIfMPSupported();
    checkIfVersionDisabled();
    // Must follow both checks, because the disabled list may have set disableMP again.
    if (!disableMP) canFetch_ = false;
}

// Starts from false so that a version taken off the list loses its support. It leaves disableMP
// alone: the two flags are separate.
void sharedSettings::checkIfMPSupported() {
    versionMPSupported = false;
    eachVersion(supportedVersionsString_, [&](const std::string& version) {
        engine().log.information("version " + version + " is supported");
        versionMPSupported |= version == engine().device.version;
    });
}

void sharedSettings::checkIfVersionDisabled() {
    eachVersion(disabledVersionsString_, [&](const std::string& version) {
        engine().log.information("version " + version + " is disabled");
        if (version != engine().device.version) return;
        canFetch_ = false;
        disableMP = true;
    });
}

void sharedSettings::getPrefs() {
    platform::Device& device = engine().device;
    const bool savesBattery = engine().store.getInt("battery") != 0;
    const bool isLarge = device.hasLargeScreen();
    // Saving battery wins over screen size: 30 frames and quality 0 even on a large screen.
    device.targetFrameRate = savesBattery ? 30 : isLarge ? 60 : 40;
    device.qualityLevel = isLarge && !savesBattery ? 1 : 0;
}

}  // namespace game
