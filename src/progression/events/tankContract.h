#pragma once

#include "progression/events/activityEvent.h"

namespace game {

/// Somebody is paid for keeping the army's tank: he has to wreck ten who want it back.
class tankContract : public activityEvent {
public:
    tankContract();

    int duration() const override { return 80; }
    void begin() override;

    void addWreck();

private:
    void showWrecks();

    int contractScore_ = 0;  // police vehicles that it wrecked
};

}  // namespace game
