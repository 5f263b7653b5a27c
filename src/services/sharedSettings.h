#pragma once

#include <string>

#include "core/game.h"
#include "platform/network/remoteSettings.h"

namespace game {

/// Settings that may be changed from afar. Kept across scenes, found by the tag "gameSettings".
///
/// Only what the service says now can open the online mode; what it said in an earlier session never does.
class sharedSettings : public Component {
public:
    bool forceEnableMP = false;       ///< for debugging: the online mode is open, whatever the service says
    bool disableMP = true;            ///< the online mode is off
    bool versionMPSupported = false;  ///< this version may go online
    int playerLimit = 2000;           ///< players online from which the server counts as full
    bool decoupleAndroid = false;     ///< these players meet only one another
    int copLevelUpTimer = 30;         ///< s between the wanted steps of a match, which lasts five of them
    bool disableLocalCops = false;    ///< no police units in online matches
    bool showStartupAd = false;       ///< the promotion at the start may be shown
    bool hasLanguage = false;         ///< a game scene has brought back the chosen language
    std::string socialLink1, socialLink2, socialLink3, socialLink4;  ///< pages of the game; empty: none
    std::string adStoreLink, privacyLink, termsLink;                 ///< pages; empty: none

    void onCreate() override;
    void onStart() override;
    void fetchAgain();   ///< asks for the settings; the answer comes later
    void invokeFetch();  ///< asks every 5 s while the menu shows
    void getPrefs();     ///< frame rate and quality for this device

private:
    void ApplyRemoteSettings(const platform::RemoteSettings::Fetched& response);
    void checkIfMPSupported();
    void checkIfVersionDisabled();

    bool canFetch_ = true;                                          // asks on and on, until the online mode is open
    std::string supportedVersionsString_, disabledVersionsString_;  // comma-separated
};

}  // namespace game
