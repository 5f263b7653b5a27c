#pragma once

#include <vector>

#include "progression/events/activityEvent.h"

namespace game {

/// The ruin wakes up. The player has its monster truck and little more than a minute to run over forty of them.
class zombieOutbreak : public activityEvent {
public:
    zombieOutbreak();

    // --- scene values
    Template zombieChar = nullptr;
    Template zombieFence = nullptr;  ///< stands around the ruin; they come through its parts tagged "zombiePosition"
    Template zombieBomb = nullptr;
    vec3 zombieTargetColor{0.42f, 0.34f, 0.62f};  ///< of the light meanwhile, against which they show

    int duration() const override { return 70; }
    void begin() override;
    bool isWonByTime() const override;
    void end() override;

    void smashZombie();

private:
    Routine spamZombies();
    void throwBomb();
    void sendZombie();
    Routine sinkFence();

    vec3 ruin_{0};                        // its piece may be laid elsewhere meanwhile
    quat facing_ = platform::noRotation;  // of all who come out
    Ref<SceneObject> tempFence_;
    std::vector<vec3> zombieSpawnPosition_;
    std::vector<Ref<SceneObject>> zombieCharList_;  // those who are hidden are free
    platform::RoutineId spawning_ = 0;
};

}  // namespace game
