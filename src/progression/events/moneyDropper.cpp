#include "progression/events/moneyDropper.h"

#include "managers/ActivityEventManager.h"

namespace game {

void moneyDropper::onEnable() {
    const auto* events = find<ActivityEventManager>("activityEventManager");
    if (events && events->eventActive) dropMoney();
}

void moneyDropper::dropMoney() {
    notBuilt(*this);
}
void moneyDropper::stopDrop() {
    notBuilt(*this);
}

}  // namespace game
