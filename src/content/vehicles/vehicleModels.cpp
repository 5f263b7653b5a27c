#include "content/vehicles/vehicleModels.h"

#include <map>

#include "collection/keys.h"
#include "content/models/palette.h"
#include "content/vehicles/vehicleRow.h"
#include "core/layers.h"
#include "platform/render/meshRenderer.h"
#include "platform/resources.h"

namespace content {

namespace {

platform::Colour darkened(platform::Colour colour) {
    auto less = [](uint8_t channel) { return static_cast<uint8_t>(channel > 30 ? channel - 30 : 0); };
    return {less(colour.red), less(colour.green), less(colour.blue), 255};
}

}  // namespace

const platform::Model& vehicleModel(int rarity, int number) {
    static std::map<std::pair<int, int>, platform::Model> models;  // drawing is slow, and a model never changes
    auto [entry, isNew] = models.try_emplace({rarity, number});
    if (isNew) entry->second = vehicleRows(rarity).at(number).draw();
    return entry->second;
}

void addVehicleModels(platform::Resources& resources) {
    for (int rarity = 0; rarity < game::keys::rarities; ++rarity)
        for (size_t number = 0; number < vehicleRows(rarity).size(); ++number) {
            const platform::Colour colour = game::paintColours()[vehicleRows(rarity)[number].stats.paint];
            auto material = platform::makeMaterial(makePalette({{paint, colour}, {paintDark, darkened(colour)}}));
            std::string path = "vehicles/" + std::string(game::keys::rarityLowerWord[rarity]);
            resources.add(path + std::to_string(number + 1), [=](platform::SceneObject& root) {
                platform::showModel(root, vehicleModel(rarity, static_cast<int>(number)), material);
                root.each([](platform::SceneObject& part) {
                    if (part.tag().starts_with("update")) part.setLayer(game::ignore);  // until it is won
                });
                if (auto* rider = root.findTagged("Helm")) rider->setActive(false);  // until somebody drives
            });
        }
}

}  // namespace content
