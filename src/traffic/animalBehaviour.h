#pragma once

#include <string>

#include "core/game.h"

namespace game {

class Grid;
class Run;

/// An animal on a meadow: hops about, flees from the player, and is flat for a moment when a vehicle runs
/// over it. It faces its own -x.
class animalBehaviour : public Component {
public:
    std::string animalType;      ///< scene value: the name of its cry
    Ref<SceneObject> figure;     ///< scene value: what one sees of it
    float jumpDistance = 1.25f;  ///< units
    float speed = 1;             ///< hops per second, and how fast each is
    bool running = false;        ///< flees, until its piece is laid anew
    bool isFlat = false;         ///< a vehicle has run over it

    void jump();
    void beStressy();
    void recover();

    void onEnable() override { run(resetAnimal()); }
    void onDisable() override { cancelDelayed(); }
    void onFrame() override;
    void onTrigger(Collider& other) override;

private:
    Routine resetAnimal();
    void turn(int quarters);
    void move();
    void stopMove();

    int direction_ = 0;         // 0..3: towards +x, -z, -x, +z
    float targetRotation_ = 0;  // degrees
    bool isMoving_ = false;     // a hop is under way
    vec3 from_{0}, to_{0};
    float sinceStart_ = 0;  // s of this hop
    Ref<Run> manager_;
    Ref<Grid> map_;
};

}  // namespace game
