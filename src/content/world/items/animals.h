#pragma once

#include "content/world/propBuilder.h"

namespace content {

enum class Animal { sheep, goat, cow, horse, camel, deer };

/// Adds an animal to what stands on a meadow. It lives there, so it is no part of the model.
void addAnimal(PropBuilder& m, Animal animal, platform::vec3 at);

}  // namespace content
