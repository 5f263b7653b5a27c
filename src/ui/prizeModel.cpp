/*
 * Turns a prize into its name and into a model of uniform size. The model sits scaled and centred
 * inside an empty holder, so callers can move, scale and turn the holder without disturbing that
 * fit. turningPrize does so in each frame, spinning the holder while it grows.
 */
#include "ui/prizeModel.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "avatar/dressedCharacter.h"
#include "core/extent.h"
#include "core/layers.h"
#include "people/characterTable.h"
#include "services/translate.h"
#include "vehicles/dressedVehicle.h"
#include "vehicles/vehicleTable.h"

namespace game {

using platform::lerp;

namespace {

SceneObject* makeModel(Scene& scene, const Prize& prize) {
    switch (prize.kind) {
        case Prize::Kind::vehicle:
            return makeVehicle(scene, storedVehicle(scene.engine().store, prize));
        case Prize::Kind::character:
            return makeCharacter(scene, {prize.rarity, prize.number});
        default:
            return scene.spawn(scene.engine().resources.load("prizes/card" + std::to_string(prize.rarity)));
    }
}

}  // namespace

// A vehicle or character that its table lacks gets an empty name.
std::string nameOf(const Engine& engine, const Prize& prize) {
    if (prize.kind == Prize::Kind::card) return translatedNow(engine, 79, "upgrade");
    if (prize.kind == Prize::Kind::vehicle) {
        const auto* vehicle = engine.tables.get<VehicleTable>().find(prize.rarity, prize.number);
        return vehicle ? vehicle->name : "";
    }
    const auto* character = engine.tables.get<CharacterTable>().find(prize.rarity, prize.number);
    return character ? character->name : "";
}

SceneObject* makePrizeModel(Scene& scene, const Prize& prize) {
    SceneObject* model = makeModel(scene, prize);
    if (!model) return nullptr;
    const platform::Bounds extent = extentOf(*model);
    // Brings the diagonal to 2 units: one of 4 gives the scale 0.5. The lower bound prevents
    // division by zero for a model without extent.
    const float scale = 2 / std::max(glm::length(extent.size()), 0.1f);
    model->each([](SceneObject& part) { part.setLayer(present); });
    SceneObject& holder = scene.make("prize");
    model->setParent(&holder);
    model->setLocalScale(vec3(scale));
    // The offset is scaled too: a centre at height 1 with scale 0.5 needs a shift of -0.5.
    model->setLocalPosition(-extent.centre() * scale);
    return &holder;
}

void turningPrize::onFrame() {
    const float time = engine().clock.realFrameTime();
    // The cap at 1 keeps a long frame from overshooting the goal.
    speed = lerp(speed, restSpeed, std::min(1.0f, calms * time));
    const float now = lerp(object().localScale().x, size, std::min(1.0f, grows * time));
    object().setLocalScale(vec3(now));
    // Multiplied from the left, the turn goes around the world's upright axis, even if the holder
    // is tilted.
    object().setRotation(platform::yawRotation(speed * time) * object().rotation());
}

}  // namespace game
