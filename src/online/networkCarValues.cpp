/*
 * Dresses a vehicle by its owner's choice when it is created, and by its driver's role while the
 * match runs. At creation a player's own vehicle is registered with the networkMainData, which
 * afterwards tells who drives it. Each frame compares driver and role with those it was last
 * dressed for, and does the costly work only when one of them has changed.
 */
#include "online/networkCarValues.h"

#include "avatar/setupPerson.h"
#include "core/onlinePart.h"
#include "online/networkMainData.h"
#include "online/playerValue.h"
#include "platform/render/meshRenderer.h"
#include "vehicles/air/helicopterHandler.h"
#include "vehicles/drivingInput.h"
#include "vehicles/healthManager.h"
#include "vehicles/setupVehicle.h"

namespace game {

networkMainData* networkCarValues::match() const {
    return onlinePart<networkMainData>(scene());
}

/// Before the vehicle's own set-up, which builds what it finds written here.
void networkCarValues::onCreate() {
    // The room's vehicles have no player whose choice could be applied, and they are not entered
    // as anybody's car.
    if (!isMainCar) return;
    const auto* owner = get<platform::NetworkView>()->owner();
    if (auto* car = owner ? get<setupVehicle>() : nullptr) {
        const playerValue value = valueOf(*owner);
        car->dressSet = {value.rarity, value.number, value.upgradeNumber, value.colorID};
    }
    // True only in the game of the player who owns it; in the others the same vehicle is a
    // stranger's.
    if (auto* health = get<healthManager>()) health->currentMainCar = platform::isMine(object());
    if (networkMainData* online = match()) online->addCar(object());
}

void networkCarValues::onFrame() {
    networkMainData* online = match();
    if (!online) return;
    const std::string_view driver = online->driverOf(object());
    if (auto* car = get<drivingInput>()) car->noCharInCar = driver.empty();
    if (const auto* looks = get<setupVehicle>(); looks && looks->helm) looks->helm->setActive(!driver.empty());
    const auto* health = get<healthManager>();
    if (driver.empty() || (health && health->destroyed)) return;  // it stays as it was
    const bool isCop = !online->isPlayerCurrentlyWanted(driver);
    // Either change is enough: a new driver, or the same one whose role has moved. The first
    // driver always differs from the empty id at the beginning.
    if (driver == driver_ && isCop == isCop_) return;
    // Both are stored before showDriver, which reads them.
    driver_ = driver;
    isCop_ = isCop;
    if (auto* car = get<setupVehicle>()) car->setupVehicleAfterEnter(isCop);
    showDriver();
    if (auto* flier = get<helicopterHandler>()) flier->isCopRoyale = isCop;
    // Only parts that wear the other side's material are repainted; whatever has a material of its
    // own keeps it.
    const auto &look = isCop ? copLook : wantedLook, &before = isCop ? wantedLook : copLook;
    for (auto* part : object().allInChildren<platform::MeshRenderer>(true))
        if (look && part->sharedMaterial() == before) part->setSharedMaterial(look);
}

/// In an open vehicle, in the clothes of his role.
void networkCarValues::showDriver() {
    const auto* car = get<setupVehicle>();
    // Without a helm the driver isn't shown. The match needs no test here, as onFrame has already
    // made sure of it.
    SceneObject* character = car && car->helm ? match()->getCharacterWithUserID(driver_) : nullptr;
    auto* person = character ? character->get<setupPerson>() : nullptr;
    if (!person) return;
    person->setWantedTexture(!isCop_);
    person->sitIn(object());
}

}  // namespace game
