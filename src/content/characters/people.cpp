/*
 * Registers paths for playable characters, officers, pedestrians, the zombie, the duellist and two
 * effects, each with a function that furnishes the root object it is given. Looks and clips of the
 * playable characters and officers are picked while registering and captured, whereas a
 * pedestrian's are worked out when his function runs. Officers, pedestrians and the zombie get a
 * walker's body first and then the input component that steers them. The playable characters are
 * bodies with footprints only, as the controller and input sit on the separate player object.
 * Skins go another way: `skinOf` is put into the engine's tables and makes a material for a given
 * dress.
 */
#include "content/characters/people.h"

#include <string>

#include "avatar/characterInput.h"
#include "avatar/rockThrower.h"
#include "avatar/setupPerson.h"
#include "content/characters/body.h"
#include "content/characters/looks.h"
#include "content/characters/skins.h"
#include "content/police/policeTables.h"
#include "content/weapons/weapons.h"
#include "content/world/themes.h"
#include "core/layers.h"
#include "people/impactReceiver.h"
#include "platform/audio/audioSource.h"
#include "platform/engine.h"
#include "platform/physics/characterController.h"
#include "platform/render/meshRenderer.h"
#include "platform/render/particleSystem.h"
#include "platform/render/stage.h"
#include "platform/resources.h"
#include "police/copCharacterInput.h"
#include "traffic/peasantInput.h"
#include "traffic/peasantManager.h"
#include "traffic/zombieInput.h"

namespace content {

using platform::SceneObject;
using platform::vec4;

namespace {

// The number is appended without a separator or padding, so a folder has to bring its own slash:
// "officers/x/" and 0 give "officers/x/0".
std::string numbered(std::string folder, size_t number) {
    return folder + std::to_string(number);
}

void addCharacters(platform::Resources& resources) {
    for (int rarity = 0; rarity < game::keys::rarities; ++rarity)
        for (size_t number = 0; number < characterRows(rarity).size(); ++number) {
            const CharacterRow& row = characterRows(rarity)[number];
            const auto path = numbered("characters/" + std::string(game::keys::rarityLowerWord[rarity]), number + 1);
            // The clips depend on the height of the hips, so they are made per build: with another
            // body's clips the feet would slide over the ground.
            const auto moves = playerMoves(hipHeight(row.outfit.build));
            // `row` is captured by reference and has to outlive the registration, so the rows must
            // not move or be freed. `path` and `moves` are locals of this turn of the loop and are
            // therefore copied.
            resources.add(path, [&row, path, moves](SceneObject& root) {
                addFootprints(addBody(root, path, {row.outfit, row.colours}, moves));
            });
        }
}

// Gives null for a character that the table doesn't have, before the row is looked up by index.
// `dress.number` counts from 0, while the paths count from 1: number 0 is the character whose path
// ends in 1.
std::shared_ptr<platform::Material> skinOf(platform::Stage& stage, const game::Dress& dress) {
    if (!characterTable().has(dress.rarity, dress.number)) return nullptr;
    // The key has to name everything the palette depends on, or two different dresses would share
    // one material. Rarity 1, number 4, skin 2 as police gives "skin 1 4 2 police"; the spaces
    // keep 1 and 12 apart from 11 and 2.
    const std::string key = "skin " + std::to_string(dress.rarity) + " " + std::to_string(dress.number) + " " +
                            std::to_string(dress.skin) + (dress.asPolice ? " police" : "");
    return stage.material(key, [&] {
        const CharacterRow& row = characterRows(dress.rarity)[dress.number];
        return platform::makeMaterial(paletteOf(skinned(row, dress.skin, dress.asPolice)));
    });
}

/// The player on foot, as the character that he has selected.
void buildPlayer(SceneObject& root) {
    root.setTag("mainCharacter");
    root.setLayer(game::character);
    root.add<platform::CharacterController>(0.2f, 1.2f);
    root.add<platform::AudioSource>().volume = 0.25f;  // his steps
    root.add<game::impactReceiver>();
    root.add<game::characterInput>();
    root.add<game::setupPerson>();
    auto& rocks = root.add<game::rockThrower>();
    // Loaded while the player is being built, so "weapons/rock" must be registered by then.
    rocks.rockPrefab = root.engine().resources.load("weapons/rock");
    rocks.switchOn(false);  // few have any
}

void addOfficers(platform::Resources& resources) {
    for (const Force& force : forces()) {
        // The result of the search is used at once, so every force needs an entry of its type
        // among the officers. The builder keeps a reference to that entry, and `officer.kind` its
        // address, so the table has to stay where it is.
        const game::Officer& kind = *officers().find(force.type);
        for (size_t number = 0; number < force.looks.size(); ++number) {
            const Look& look = force.looks[number];
            const auto path = numbered("officers/" + force.type + "/", number);
            const auto moves = officerMoves(hipHeight(look.outfit.build));
            resources.add(path, [&kind, &look, number, path, moves](SceneObject& root) {
                addFootprints(addWalker(root, path, look, moves, "policeCharacter", game::character));
                auto& officer = root.add<game::copCharacterInput>();
                officer.gender = look.voice;
                // The first look of a force, number 0, stays silent; the others shout.
                officer.shouts = number > 0;
                officer.kind = &kind;
                officer.isRocketMan = kind.type == "rocketMan";
                addOfficerWeapon(root, kind);
            });
        }
    }
}

void addPedestrians(platform::Resources& resources) {
    for (int theme = 0; theme < themeCount; ++theme)
        for (int region = 0; region < game::peasantManager::zones; ++region)
            for (int number = 0; number < pedestrians; ++number) {
                // Levels count from 1 in the path, regions and numbers from 0: theme 0, region 2,
                // number 3 is "building modules/level1/region2/peasants/3".
                const auto path = numbered("building modules/level" + std::to_string(theme + 1) + "/region" +
                                               std::to_string(region) + "/peasants/",
                                           static_cast<size_t>(number));
                // Everything is captured by value, because the loop variables are gone or changed
                // when the function runs.
                resources.add(path, [=](SceneObject& root) {
                    const Look look = pedestrian(theme, region, number);
                    addWalker(root, path, look, pedestrianMoves(hipHeight(look.outfit.build)), "peasant",
                              game::peasant);
                    auto& walker = root.add<game::peasantInput>();
                    walker.gender = look.voice;
                    // Five speeds from 1.3 to 1.7, so that neighbours in the numbering don't walk
                    // in step: number 7 leaves 2 and gets 1.5.
                    walker.baseSpeed = 1.3f + 0.1f * static_cast<float>(number % 5);
                    // Numbers divisible by 3 get 1 and the others -1, so about two in three go the
                    // same way.
                    walker.laneDirection = number % 3 ? -1 : 1;
                });
            }
}

/// What a swimmer stirs up.
void buildRipples(SceneObject& root) {
    auto& drops = root.add<platform::ParticleSystem>();
    root.setRotation(platform::rotationOf(-90, 0));
    drops.rate = 14;
    drops.lifetime = 0.5f;
    drops.speed = {1, 2.2f};
    drops.size = {0.05f, 0.13f};
    drops.gravity = 8;
    drops.spread = 50;
    drops.area = {0.5f, 0.9f, 0};
    drops.colourA = {vec4(0.85f, 0.95f, 1, 1), vec4(0.6f, 0.8f, 0.9f, 1)};
    drops.colourB = {vec4(1), vec4(0.75f, 0.9f, 0.95f, 1)};
}

/// The green puff in which a zombie vanishes.
void buildZombieBurst(SceneObject& root) {
    auto& puff = root.add<platform::ParticleSystem>();
    puff.looping = false;
    // No steady flow: the 26 particles of the burst are all there is, and without looping they
    // come once.
    puff.rate = 0;
    puff.burst = 26;
    puff.lifetime = {0.4f, 0.9f};
    puff.speed = {1, 3.5f};
    puff.spread = 180;
    puff.size = {0.15f, 0.4f};
    puff.drag = 2;
    puff.gravity = -0.8f;
    puff.colourA = {vec4(0.5f, 0.72f, 0.38f, 1), vec4(0.3f, 0.45f, 0.25f, 1)};
    puff.colourB = {vec4(0.75f, 0.85f, 0.6f, 1), vec4(0.4f, 0.5f, 0.35f, 1)};
    // Longer than the 0.9 s that a particle lives at most, so the puff has faded before its object
    // goes.
    root.destroyAfter(2);
}

}  // namespace

void addPeople(platform::Engine& engine) {
    engine.tables.set(characterTable());
    engine.tables.set(game::CharacterSkins{skinOf});
    addCharacters(engine.resources);
    addOfficers(engine.resources);
    addPedestrians(engine.resources);
    engine.resources.add("gebieden/zombieItems/zombieMan", [](SceneObject& root) {
        // The clips are made for the default build here, not for the one in the outfit as above.
        // Should `zombie()` get another build, its hip height has to be passed instead.
        addWalker(root, "zombie", zombie(), zombieMoves(hipHeight({})), "zombie", game::character);
        auto& voice = root.add<platform::AudioSource>();
        voice.spatialBlend = 1;
        voice.volume = 0.6f;
        root.add<game::zombieInput>();
    });
    engine.resources.add("effects/ripples", buildRipples);
    engine.resources.add("effects/zombieBurst", buildZombieBurst);
    engine.resources.add("people/player", buildPlayer);
    engine.resources.add("people/cowboy", [](SceneObject& root) {
        // Only a body, lowered by 0.4 against its root; this function adds no input or controller,
        // so whoever uses it has to move it.
        addBody(root, "cowboy", cowboy(), duellistMoves(hipHeight({}))).setLocalPosition({0, -0.4f, 0});
    });
}

}  // namespace content
