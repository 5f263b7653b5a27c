#pragma once

#include <filesystem>

#include "platform/audio/audio.h"
#include "platform/clock.h"
#include "platform/device/device.h"
#include "platform/input/input.h"
#include "platform/log.h"
#include "platform/network/network.h"
#include "platform/physics/physics.h"
#include "platform/random.h"
#include "platform/render/stage.h"
#include "platform/resources.h"
#include "platform/scene/scene.h"
#include "platform/store/store.h"
#include "platform/tables.h"
#include "platform/texts/texts.h"
#include "platform/widgets/interface.h"

namespace platform {

/// One running game with all that it owns. Nothing is global, so a test runs several games in one process, on clocks
/// that it turns by hand.
class Engine {
public:
    /// Without a file the player's progress is kept in memory only.
    explicit Engine(const std::filesystem::path& progress = {});
    ~Engine();

    Log log;
    Clock clock;
    Device device{log};
    Store store;
    Texts texts;
    Input input;
    Audio audio{log};
    Random mapRandom;   ///< the world map, from its seed alone
    Random tileRandom;  ///< what stands on the tiles; online re-seeded by cell
    Random random;      ///< the play
    Resources resources{log};
    Tables tables;
    Stage stage{*this};             ///< what there is to see
    Interface interface { *this };  ///< buttons and texts, and what the player's hands do to them
    Physics physics{*this};         ///< what there is to touch
    Network network{*this};         ///< other players
    Scene scene{*this};

    /// One frame: input, physics steps, frame calls, delayed calls and waits, late calls, end-of-frame waits.
    void frame(float realSeconds);

private:
    float unsteppedTime_ = 0;  // s of game time that the physics has not reached yet
};

}  // namespace platform
