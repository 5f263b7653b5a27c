#pragma once

#include <algorithm>
#include <string_view>

#include "platform/clock.h"

namespace game {

/// What the player fires with the shoot key. A shot empties it, and it loads again by itself.
class keyWeapon {
public:
    virtual ~keyWeapon() = default;

    float reloadTime = 5;  ///< s

    virtual bool isMounted() const = 0;                             ///< the player has it at hand now
    virtual bool canShoot() const = 0;                              ///< loaded, and there is something to shoot at
    virtual void shoot() = 0;                                       ///< does nothing when it can't
    virtual std::string_view icon() const { return "icon.shoot"; }  ///< on the key

    bool hasAmmo(const platform::Clock& clock) const { return clock.now() - fillZeroTime_ > reloadTime; }
    float loaded(const platform::Clock& clock) const {  ///< 0..1
        return std::clamp(static_cast<float>(clock.now() - fillZeroTime_) / reloadTime, 0.0f, 1.0f);
    }
    void ammoFilled() { fillZeroTime_ = -1e9; }  ///< at once
    void zeroAmmo(const platform::Clock& clock) { fillZeroTime_ = clock.now(); }

private:
    double fillZeroTime_ = -1e9;  // s of game time, when it was emptied
};

}  // namespace game
