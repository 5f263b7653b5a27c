#pragma once

#include <functional>
#include <string>

#include "core/game.h"

namespace game {

/// What a video pays, as the player sees it while it runs.
struct VideoPay {
    std::string text, icon;
};

/// Shows videos for which the player is paid. Whoever has such videos to offer builds one of these.
class videoProvider : public Component {
public:
    /// Gets the next video ready; `personal`: it may be chosen by what is known of the player.
    virtual void load(bool personal) = 0;
    virtual bool isLoaded() const = 0;
    /// `closed` hears once whether the player has earned it.
    virtual void show(const VideoPay& pay, std::function<void(bool earned)> closed) = 0;
    /// Its sound is the game's own. All other videos come with theirs, and the game falls silent.
    virtual bool usesGameSound() const { return false; }
};

/// Rewarded videos (tag "adsManager", kept across scenes). Without a provider there are none, and nobody offers any.
class adsManager : public Component {
public:
    Ref<videoProvider> provider;  ///< scene value

    bool checkIfAdLoaded();  ///< if none is ready, begins to load one
    /// `reward` is called once, after the video has closed, if it was earned.
    void showAd(const VideoPay& pay, std::function<void()> reward);

    bool isShowing() const { return isShowing_; }

    void onStart() override { checkIfAdLoaded(); }

private:
    bool isShowing_ = false;
};

}  // namespace game
