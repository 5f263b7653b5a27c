#pragma once

#include <functional>
#include <memory>

#include "core/ownedEntries.h"

namespace platform {
struct Material;
class Stage;
}  // namespace platform

namespace game {

/// What a character of the collection wears: one of his four skins, as a robber or as police.
struct Dress {
    int rarity = 0, number = 0;
    int skin = 0;  ///< 0 to 3
    bool asPolice = false;
};
/// That character in the skin which the player has chosen for him.
Dress storedCharacter(const platform::Store& store, const CollectionPick& pick);

/// How the content colours the characters, in `engine().tables`; none for whom the collection doesn't have.
struct CharacterSkins {
    std::function<std::shared_ptr<platform::Material>(platform::Stage&, const Dress&)> material;
};

/// Puts a character's figure into the scene, dressed.
SceneObject* makeCharacter(Scene& scene, const Dress& dress);
/// Dresses a figure that is there already.
void putOn(SceneObject& figure, const Dress& dress);

}  // namespace game
