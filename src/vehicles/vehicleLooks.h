#pragma once

#include <memory>

#include "core/game.h"

namespace platform {
struct Material;
}

namespace game {

/// Shows the parts of one upgrade level and hides those of all others. False when the model has none of that level.
bool showUpgradeParts(SceneObject& model, int level, int layer);

/// The colours of a vehicle's painted parts.
struct Paintwork {
    vec4 light{1}, dark{1};
    std::shared_ptr<platform::Material> material;  ///< what the parts are made of; none: what they are made of now
};
/// The paint of that index; one that doesn't exist is the first.
Paintwork paintwork(const Engine& engine, int colorID);
void paintModel(SceneObject& model, const Paintwork& paint);

}  // namespace game
