#pragma once

namespace game {

/// Whoever hunts the player in something: on wheels, afloat or in the air. The police manager knows no more of them.
class hunter {
public:
    virtual ~hunter() = default;

    virtual void sendAway() = 0;  ///< stronger forces take over: leaves, and releases itself
};

}  // namespace game
