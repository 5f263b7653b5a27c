/*
 * On contact with anything, places a coin at the bag's x and z and destroys the whole bag from its
 * root.
 */
#include "progression/events/moneyInstantiater.h"

#include "progression/moneyManager.h"

namespace game {

void moneyInstantiater::onContact(const platform::Contact&) {
    const vec3 place = object().position();
    if (auto* coins = find<moneyManager>("moneyManager")) coins->placeMoneyAt(place.x, place.z);
    object().root().destroy();
}

}  // namespace game
