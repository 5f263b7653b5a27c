#pragma once

#include "core/game.h"

namespace game {

/// A letter of the game's title. The player collects them one by one, in their order.
class titleLetterTrigger : public Component {
public:
    static constexpr std::string_view titleLetters = "HUBCAPHEAT";

    void onFrame() override;
    void onTrigger(Collider& collider) override;
};

}  // namespace game
