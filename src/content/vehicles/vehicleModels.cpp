#include "content/vehicles/vehicleModels.h"

#include <map>

#include "collection/keys.h"
#include "content/models/palette.h"
#include "content/vehicles/vehicleRow.h"
#include "platform/render/meshRenderer.h"
#include "platform/resources.h"

namespace content {

const platform::Model& vehicleModel(int rarity, int number) {
    static std::map<std::pair<int, int>, platform::Model> models;  // drawing is slow, and a model never changes
    auto [entry, isNew] = models.try_emplace({rarity, number});
    if (isNew) entry->second = vehicleRows(rarity).at(number).draw();
    return entry->second;
}

void addVehicleModels(platform::Resources& resources) {
    auto material = platform::makeMaterial(makePalette());
    for (int rarity = 0; rarity < game::keys::rarities; ++rarity)
        for (size_t number = 0; number < vehicleRows(rarity).size(); ++number) {
            std::string path = "vehicles/" + std::string(game::keys::rarityLowerWord[rarity]);
            resources.add(path + std::to_string(number + 1), [=](platform::SceneObject& root) {
                platform::showModel(root, vehicleModel(rarity, static_cast<int>(number)), material);
            });
        }
}

}  // namespace content
