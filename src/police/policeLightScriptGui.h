#pragma once

#include "core/game.h"
#include "platform/widgets/sprite.h"

namespace game {

/// A star of the wanted level: flashes red and blue like a police light, each in its own rhythm.
class policeLightScriptGui : public Component {
public:
    platform::SpritePtr redLight, blueLight;  ///< scene values: the two looks
    platform::SpritePtr alien1, alien2;       ///< scene values: the same when the aliens come

    void turnAlien();  ///< from the next flash on

    void onCreate() override;

private:
    void switchLight();

    bool switchOn_ = false;  // which look is next
};

}  // namespace game
