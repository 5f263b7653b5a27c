/*
 * Gives people a visible, animated body, optionally with footprints, or a whole walker around it.
 * Both addBody and addWalker return the figure below the root, not the root, and that figure is
 * what addFootprints takes.
 */
#include "content/characters/body.h"

#include "content/characters/skins.h"
#include "content/world/themes.h"
#include "people/animatorScript.h"
#include "people/impactReceiver.h"
#include "platform/animation/animator.h"
#include "platform/engine.h"
#include "platform/physics/characterController.h"
#include "platform/render/meshRenderer.h"
#include "platform/render/modelBuilder.h"
#include "platform/render/particleSystem.h"

namespace content {

using namespace platform;

namespace {

Model footprint() {
    ModelBuilder m;
    m.panel({0, -0.5f, 0}, {0.6f, 1});
    return m.build();
}

}  // namespace

SceneObject& addBody(SceneObject& root, const std::string& key, const Look& look, const MoveSet& moves) {
    auto& stage = root.engine().stage;
    // The look counts only the first time a key is used. A second look under the same key would
    // show the first one, so different looks need different keys.
    const auto model = stage.model(key, [&] { return drawPerson(look.outfit); });
    const auto material =
        stage.material(key, [&] { return makeMaterial(paletteOf(look.colours, look.hatGlow, look.skinGlow)); });
    SceneObject& body = root.scene().make("figure", &root);
    // Copied once from the root, so the root needs its layer before this call; addWalker keeps
    // that order.
    body.setLayer(root.layer());
    showModel<SkinnedRenderer>(body, *model, material);
    body.add<Animator>(moves);
    return body;
}

void addFootprints(SceneObject& body) {
    auto& prints = body.add<ParticleSystem>();
    // Nothing comes out by itself: a print appears only when code emits one. It then lies still
    // for 5 s, while its colour fades to transparent.
    prints.rate = 0;
    prints.lifetime = 5;
    prints.speed = 0;
    prints.spin = 0;
    prints.size = 0.16f;
    prints.endSize = 1;
    prints.transparent = true;
    prints.colourA = prints.colourB = {vec4(1), vec4(1, 1, 1, 0)};
    prints.mesh = body.engine().stage.model("footprint", footprint)->parts[0].mesh;
    auto& feet = body.add<game::animatorScript>();
    for (int theme = 0; theme < themeCount; ++theme) {
        // A slot is a column of the palette image, so the colours of the prints follow the ground
        // of each theme.
        const Image& palette = themeMaterial(body.engine().stage, theme)->texture->image();
        feet.levelColorGrass[theme] = palette.at(grassDark, 0);
        feet.levelColorGravel[theme] = palette.at(mud, 0);
    }
}

SceneObject& addWalker(SceneObject& root, const std::string& key, const Look& look, const MoveSet& moves,
                       const std::string& tag, int layer) {
    root.setTag(tag);
    root.setLayer(layer);
    root.add<CharacterController>(0.2f, 1.2f);
    root.add<game::impactReceiver>();
    return addBody(root, key, look, moves);
}

}  // namespace content
