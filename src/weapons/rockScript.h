#pragma once

#include "weapons/shot.h"

namespace game {

/// A rock out of the sky, which bursts on vehicles and officers, in water, or by itself.
class rockScript : public shot {
public:
    void enterWater() { burst(blasts::rock); }  ///< it fell in

    void onStart() override;
    void onContact(const Contact& contact) override;

private:
    void burstAlone() { burst(blasts::rock); }
};

}  // namespace game
