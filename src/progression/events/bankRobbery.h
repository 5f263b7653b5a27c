#pragma once

#include "progression/events/activityEvent.h"

namespace game {

/// The robbers flee from the bank and throw coins behind them; the player hunts them with the car that stood there for
/// the police.
class bankRobbery : public activityEvent {
public:
    bankRobbery();

    Template bankSirene = nullptr;  ///< scene value: the alarm of the bank

    int duration() const override { return 100; }
    bool canBegin() const override;
    void begin() override;
    SceneObject* goal() override { return getaway_; }
    void end() override;

private:
    Ref<SceneObject> getaway_;  // the robbers' car
};

}  // namespace game
