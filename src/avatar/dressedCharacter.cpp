/*
 * Turns a collection pick into a Dress with its stored skin, spawns the matching figure and gives
 * its skinned parts one shared material. makeCharacter finishes through putOn.
 */
#include "avatar/dressedCharacter.h"

#include <algorithm>
#include <string>

#include "platform/render/meshRenderer.h"
#include "platform/store/store.h"

namespace game {

Dress storedCharacter(const platform::Store& store, const CollectionPick& pick) {
    return {pick.rarity, pick.number, store.getInt(keys::robberSkin(pick.rarity, pick.number))};
}

SceneObject* makeCharacter(Scene& scene, const Dress& dress) {
    const int rarity = std::clamp(dress.rarity, 0, keys::rarities - 1);
    const std::string path = "characters/" + std::string(keys::rarityLowerWord[rarity]);
    // Resource names count from 1: number 0 loads the one that ends in 1.
    SceneObject* figure = scene.spawn(scene.engine().resources.load(path + std::to_string(dress.number + 1)));
    if (figure) putOn(*figure, dress);
    return figure;
}

void putOn(SceneObject& figure, const Dress& dress) {
    const auto& skins = figure.engine().tables.get<CharacterSkins>();
    const auto look = skins.material ? skins.material(figure.engine().stage, dress) : nullptr;
    // Without a material for this dress the figure keeps the look it has.
    if (!look) return;
    for (auto* part : figure.allInChildren<platform::SkinnedRenderer>(true)) part->setSharedMaterial(look);
}

}  // namespace game
