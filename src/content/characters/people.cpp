#include "content/characters/people.h"

#include <string>

#include "content/characters/characterRow.h"
#include "content/characters/moveSets.h"
#include "content/characters/skins.h"
#include "people/animatorScript.h"
#include "platform/animation/animator.h"
#include "platform/engine.h"
#include "platform/render/meshRenderer.h"
#include "platform/render/modelBuilder.h"
#include "platform/render/particleSystem.h"
#include "platform/resources.h"

namespace content {

using platform::SceneObject;

namespace {

/// Flat prints that stay for a while.
void addFootprints(SceneObject& figure) {
    auto& prints = figure.add<platform::ParticleSystem>();
    prints.rate = 0;
    prints.lifetime = 5;
    prints.speed = 0;
    prints.spin = 0;
    prints.size = 0.16f;
    prints.endSize = 0.6f;
    prints.mesh = figure.engine()
                      .stage
                      .model("footprint",
                             [] {
                                 platform::ModelBuilder m;
                                 m.panel({0, -0.5f, 0}, {0.6f, 1});
                                 return m.build();
                             })
                      ->parts[0]
                      .mesh;
    figure.add<game::animatorScript>();
}

/// The body as a child of its own, whose parts the animator moves.
SceneObject& addFigure(SceneObject& root, const std::string& key, const Outfit& outfit, const Colours& colours,
                       const MoveSet& moves) {
    auto& stage = root.engine().stage;
    const auto model = stage.model(key, [&] { return drawPerson(outfit); });
    const auto material = stage.material(key, [&] { return platform::makeMaterial(paletteOf(colours)); });
    SceneObject& figure = root.scene().make("figure", &root);
    platform::showModel<platform::SkinnedRenderer>(figure, *model, material);
    figure.add<platform::Animator>(moves);
    return figure;
}

}  // namespace

void addPeople(platform::Engine& engine) {
    engine.tables.set(characterTable());
    for (int rarity = 0; rarity < game::keys::rarities; ++rarity)
        for (size_t number = 0; number < characterRows(rarity).size(); ++number) {
            const std::string path =
                "characters/" + std::string(game::keys::rarityLowerWord[rarity]) + std::to_string(number + 1);
            const CharacterRow& row = characterRows(rarity)[number];
            engine.resources.add(path,
                                 [&row, path, moves = playerMoves(hipHeight(row.outfit.build))](SceneObject& root) {
                                     addFootprints(addFigure(root, path, row.outfit, row.colours, moves));
                                 });
        }
}

}  // namespace content
