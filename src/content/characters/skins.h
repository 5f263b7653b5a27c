#pragma once

#include <memory>

#include "content/characters/characterRow.h"
#include "platform/render/texture.h"

namespace content {

std::shared_ptr<platform::Texture> paletteOf(const Colours& colours, float hatGlow = 0, float skinGlow = 0);

/// The colours of a character's skins 0 to 3, of its own clothes or of a uniform.
Colours skinned(const CharacterRow& character, int skin, bool asPolice);

}  // namespace content
