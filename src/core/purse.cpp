/*
 * Reads and changes the coin balance under its single store key.
 */
#include "core/purse.h"

#include "core/keys.h"

namespace game {

int coins(const Engine& engine) {
    return engine.store.getInt(keys::money);
}

void earn(Engine& engine, int amount) {
    engine.store.add(keys::money, amount);
}

bool spend(Engine& engine, int price) {
    const platform::Store::Group together(engine.store);
    // The exact price is enough: 25 coins pay for 25 and leave 0.
    if (coins(engine) < price) return false;
    engine.store.add(keys::money, -price);
    return true;
}

}  // namespace game
