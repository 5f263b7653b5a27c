#pragma once

#include "core/game.h"
#include "platform/widgets/signal.h"

namespace platform {
class AudioSource;
}

namespace game {

/// Shows the player's coins in the text of its object. New ones tinkle in one after the other.
class purseCounter : public Component {
public:
    int step = 1;              ///< coins that come in at once
    platform::Signal changed;  ///< sends the coins that it shows

    int shown() const { return shown_; }
    void catchUp();  ///< shows all of them at once

    void onEnable() override { catchUp(); }
    void onFrame() override;

private:
    void show(int amount);
    bool isSeen() const;
    void tinkle();

    Ref<platform::AudioSource> addCoinSound_;
    int shown_ = 0;
    float untilNext_ = 0;   // s
    int burst_ = 0;         // coins that have come in one after the other
    double lastCoin_ = -1;  // s of game time
};

}  // namespace game
