/*
 * Builds the model that shows a prize and gives it its name and its motion. makePrizeModel makes a
 * vehicle, character or card, measures its meshes and hangs it, scaled and centred, under a new
 * holder, which it returns. Since the holder's origin is the middle of the model, turning or
 * scaling the holder, as turningPrize does with its own object, keeps the prize in place.
 */
#include "progression/prizeModel.h"

#include <algorithm>
#include <glm/mat3x3.hpp>

#include "avatar/dressedCharacter.h"
#include "core/layers.h"
#include "people/characterTable.h"
#include "platform/render/meshRenderer.h"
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

/// The box around all that shows of a model at the origin.
platform::Bounds extentOf(const SceneObject& model) {
    // Starts inside out, so that the first mesh sets both corners.
    platform::Bounds all{vec3(1e9f), vec3(-1e9f)};
    for (const auto* part : model.allInChildren<platform::MeshRenderer>()) {
        if (!part->mesh) continue;
        const vec3 middle = part->object().toWorld(part->mesh->bounds.centre());
        const glm::mat3 turn(part->object().matrix());
        const vec3 half = part->mesh->bounds.size() * 0.5f;
        // The absolute matrix columns, weighted by the half sizes, give the upright box around a
        // turned one: half sizes (2, 1, 1) after a quarter turn about z reach (1, 2, 1).
        const vec3 reach = abs(turn[0]) * half.x + abs(turn[1]) * half.y + abs(turn[2]) * half.z;
        all.min = min(all.min, middle - reach);
        all.max = max(all.max, middle + reach);
    }
    return all;
}

}  // namespace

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
    // Brings the box's diagonal to 2 units: a diagonal of 5 gives a scale of 0.4. The lower limit
    // of 0.1 keeps a tiny model from being enlarged more than 20 times.
    const float scale = 2 / std::max(glm::length(extent.size()), 0.1f);
    model->each([](SceneObject& part) { part.setLayer(present); });
    SceneObject& holder = scene.make("prize");
    model->setParent(&holder);
    model->setLocalScale(vec3(scale));
    // The centre was measured before scaling, so it has to be scaled as well.
    model->setLocalPosition(-extent.centre() * scale);
    return &holder;
}

void turningPrize::onFrame() {
    const float time = engine().clock.realFrameTime();
    // The spin settles towards restSpeed by a share of the difference per frame, capped at 1 so
    // that a long frame lands on the target instead of passing it.
    speed = lerp(speed, restSpeed, std::min(1.0f, calms * time));
    const float now = lerp(object().localScale().x, size, std::min(1.0f, grows * time));
    object().setLocalScale(vec3(now));
    object().setRotation(platform::yawRotation(speed * time) * object().rotation());
}

}  // namespace game
