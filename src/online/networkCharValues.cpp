#include "online/networkCharValues.h"

#include "avatar/setupPerson.h"
#include "core/onlinePart.h"
#include "online/networkMainData.h"
#include "online/playerValue.h"

namespace game {

/// Before the character's own set-up, which builds what it finds written here.
void networkCharValues::onCreate() {
    const auto* owner = get<platform::NetworkView>()->owner();
    if (auto* person = owner ? get<setupPerson>() : nullptr) {
        const playerValue value = valueOf(*owner);
        person->byPrefs = false;
        person->raritySet = value.rarityChar;
        person->numberSet = value.numberChar;
        person->skinIDSet = value.charSkinID;
    }
    if (auto* match = onlinePart<networkMainData>(scene())) match->addChar(object());
}

/// Who has just lost the role lies there as what he was; he comes back as police.
void networkCharValues::onFrame() {
    const auto* match = onlinePart<networkMainData>(scene());
    const auto* owner = get<platform::NetworkView>()->owner();
    auto* person = get<setupPerson>();
    if (!match || !owner || !person || person->royaleHealth < 1) return;
    const bool isCop = !match->isPlayerCurrentlyWanted(owner->userID);
    if (isCop == std::exchange(isCop_, isCop)) return;
    person->setWantedTexture(!isCop);
    person->setCopSpeed(isCop);
}

}  // namespace game
