/*
 * Spins a coin and, when the player touches it, pays him and hides the coin from its root down,
 * which frees it for moneyManager's pool.
 */
#include "progression/moneyTrigger.h"

#include "run/gameManager.h"
#include "vehicles/setupVehicle.h"

namespace game {

void moneyTrigger::onCreate() {
    gameManager_ = find<game::gameManager>("gameManager");
}

void moneyTrigger::onFrame() {
    constexpr float turn = 140;  // degrees/s
    object().setRotation(object().rotation() * platform::yawRotation(turn * engine().clock.frameTime()));
}

void moneyTrigger::onTrigger(Collider& collider) {
    if (!gameManager_ || !gameManager_->isPlayer(collider)) return;
    // Rarity 3 pays 4, or 8 when doubled. If both reasons in paysDouble() hold, it is still
    // doubled only once.
    gameManager_->addMoney((rarity + 1) * (paysDouble(collider) ? 2 : 1), true);
    object().root().setActive(false);
}

/// The money transporter, or the player who owns it.
bool moneyTrigger::paysDouble(const Collider& collider) const {
    const auto* vehicle = collider.object().root().get<setupVehicle>();
    return (vehicle && vehicle->stats().can(talents::doublesCoins)) || chosenCan(engine(), talents::doublesCoins);
}

}  // namespace game
