#pragma once

#include "core/game.h"
#include "platform/widgets/signal.h"

namespace platform {
class AudioSource;
}

namespace game {

/// Shows the player's coins in the text of its object. New ones tinkle in one after the other, many of them in
/// handfuls.
class purseCounter : public Component {
public:
    platform::Signal changed;  ///< sends the coins that it shows

    int shown() const { return shown_; }
    void catchUp();  ///< shows all of them at once

    void onEnable() override { catchUp(); }
    void onFrame() override;

private:
    void show(int amount);
    bool isSeen() const;

    Ref<platform::AudioSource> addCoinSound;
    int shown_ = 0;
    int target_ = 0;       // where the counting ends
    int handful_ = 1;      // coins of one step
    float untilNext_ = 0;  // s of real time
};

}  // namespace game
