#pragma once

#include "core/game.h"

namespace game {

/// A heap of garbage on the road: any vehicle of the collection that runs into it takes it away.
class trashTrigger : public Component {
public:
    void onTrigger(Collider& collider) override;
};

}  // namespace game
