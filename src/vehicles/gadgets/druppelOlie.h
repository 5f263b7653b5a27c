#pragma once

#include "vehicles/gadgets/gadget.h"

namespace game {

/// Lets a drop of oil fall behind a vehicle, every two seconds.
class druppelOlie : public gadget {
public:
    Template oilDropPrefab = nullptr;  ///< scene value

    void onEnable() override;

private:
    void invokedDrop();
};

}  // namespace game
