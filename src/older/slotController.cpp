/*
 * Runs one turn of a prize machine, from payment to the prize on show. `unlockNewCharacter` takes
 * the coins, draws and stores the prize, and after a delay `makeSpin` turns the wheel to the stop
 * for its rarity; when the wheel settles, `showPrize` plays the box and the model. The wheel
 * decides nothing, as `won_` is fixed before it moves. `isBusy_` spans the whole chain.
 */
#include "older/slotController.h"

#include "collection/prizes/prizeBox.h"
#include "collection/prizes/slotWheel.h"
#include "core/purse.h"
#include "ui/prizeModel.h"
#include "vehicles/vehicleTable.h"

namespace game {

slotController::slotController() {
    offer("unlockNewCharacter", &slotController::unlockNewCharacter);
}

void slotController::onStart() {
    spinningObj->settles.listen([this](const auto&) { run(showPrize()); });
    offerTurn();
}

void slotController::offerTurn() {
    const bool canPay = coins(engine()) >= price;
    winBtn.show(canPay);
    winGreyBtn.show(!canPay);
    playBtn.show(true);
}

/// Price and prize are stored together, before anything turns: nobody pays for nothing.
void slotController::unlockNewCharacter() {
    const platform::Store::Group together(engine().store);
    // The busy test comes first, so that a press during a turn spends nothing.
    if (isBusy_ || !spend(engine(), price)) return;
    isBusy_ = true;
    const int rarity = chances.drawRarity(engine());
    const int count = engine().tables.get<VehicleTable>().counts()[rarity];
    won_ = {{rarity, engine().random.range(0, count)}, Prize::Kind::vehicle};
    const std::string owned = keys::vehicleOwned(won_.rarity, won_.number);
    // Has to be read before the next line stores 1, or every prize would be "try again". A vehicle
    // already owned still costs the full price.
    resultText = engine().store.getInt(owned) == 1 ? "try again" : "new";
    engine().store.set(owned, 1);
    engine().store.set("car", won_.number);

    if (character_) character_->destroy();
    for (LayoutField* shown : {&winBtn, &winGreyBtn, &playBtn, &characterNameGui, &transparantLayer})
        shown->show(false);
    button->setLocalPosition({button->localPosition().x, 1.15f, button->localPosition().z});
    delay(&slotController::makeSpin, 0.5f);
}

void slotController::makeSpin() {
    // Indexed by rarity, which must be 0 to 3: a rarity of 2 stops at 180. The way is 29 full
    // turns.
    constexpr float stops[] = {-90, 90, 180, 0}, way = 10440;  // degrees
    button->setLocalPosition({button->localPosition().x, 1.55f, button->localPosition().z});
    spinningObj->turnTo(stops[won_.rarity], way);
}

Routine slotController::showPrize() {
    co_await seconds(0.5f);
    Ref<SceneObject> present = scene().spawn(kadootjes[won_.rarity], kadoSpawn, platform::yawRotation(160));
    // Without a box the pauses still run, so the turn finishes and the machine is freed.
    auto* box = present ? &present->add<prizeBox>() : nullptr;
    if (box) box->begin = kadoSpawn;
    co_await seconds(0.5f);
    if (box) box->comeOut(kadoTarget);
    co_await seconds(0.8f);
    if (box) box->flyTo(secondTarget);
    co_await seconds(1.2f);
    if (present) present->destroy();
    character_ = makePrizeModel(scene(), won_);
    if (character_) {
        character_->setPose(secondTarget, platform::yawRotation(160));
        auto& turning = character_->add<turningPrize>();
        turning.speed = 2000;
        turning.restSpeed = 50;
        turning.calms = 2;
        turning.size = 2;
        turning.grows = 3;
    }
    characterNameGui.write(nameOf(engine(), won_) + "\n" + resultText);
    characterNameGui.show(true);
    transparantLayer.show(true);
    // Freed only now, 3 seconds after the wheel settled; the model stays until the next paid turn
    // destroys it.
    isBusy_ = false;
    offerTurn();
}

}  // namespace game
