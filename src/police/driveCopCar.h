#pragma once

#include <optional>

#include "police/hunter.h"
#include "vehicles/carController.h"

namespace platform {
class MeshRenderer;
}

namespace game {

class copsManager;
class Grid;
struct PoliceUnit;

/// A police, army or special-unit vehicle on wheels: hunts the player, or is driven by the player who took it.
///
/// It drives straight at a place ahead of him, past whatever its feeler rays meet. Beside somebody slow it stops, and
/// its crew gets out.
class driveCopCar : public carController, public hunter {
public:
    const PoliceUnit* unit = nullptr;  ///< scene value: its row
    bool copInCar = false;             ///< its crew sits in it
    bool driveAway = false;            ///< outdated: drives off and releases itself
    bool roadBlockItem = false;        ///< stands in a road block until the player takes it
    int raritySet = 0;                 ///< 0 common .. 4 mystery; colours the line that leads to it

    void sendAway() override { driveAway = true; }
    void makeSlip();  ///< oil or water under its wheels: no grip until 2 s later

    /// Whether there is room to brake before the next water.
    static bool canStop(const Grid& map, const vec3& place, const vec3& way, float speed);

    void enter() override;
    void steerAlternative(float inputAmount, bool isBraking) override;
    void onCreate() override;
    void onEnable() override;
    void onFrame() override;

protected:
    // driveCopCar_player.cpp
    Cornering cornering(float side, bool byKeys) const override;
    void steerByTouch() override;

private:
    /// Whom it hunts, as it sees him in this frame.
    struct Target {
        const SceneObject* prey = nullptr;  // none: it only drives off
        vec3 position{0}, ahead{0, 0, 1};
        float distance = 0;  // units to a place a little ahead of him
        float surplus = 0;   // units/s that it is faster than he
    };

    bool canCome() const;
    bool release(const SceneObject& player);
    void sink();
    Target target();
    vec3 awayPoint();
    void driveCop();
    void chase(const Target& target);
    void closeIn(const Target& target);
    void steerAt(const Target& target);
    void watchStandstill(float distance);
    void brake(float force);
    void ram();
    void switchSide() { side_ = -side_; }
    void resetRam();
    void endSlip();

    // driveCopCar_crew.cpp
    bool hasCaught(const Target& target);
    void surround();
    bool needToStop() const;
    bool canLeave() const;
    void playVoice(std::string_view type, float timer);
    Routine instantiateCharacters();
    Routine instantiateSingleCharacter();
    void openDoors();

    // driveCopCar_senses.cpp
    void sensor();
    void stayDry();
    void tempHandling(float handling);
    void resetTempHandling() { canSetTempHandling_ = true; }

    static constexpr float copDriveSlip = 5;  // the slip limit of its wheels

    Ref<copsManager> police_;
    Ref<const Grid> map_;
    Ref<platform::MeshRenderer> visibleBody_;
    std::optional<vec3> away_;        // where it drives to when it hunts nobody
    float newSteer_ = 0;              // -1 left .. 1 right
    int side_ = -1, sideAmount_ = 0;  // of its target at which it aims, and how far beside him
    bool canRam_ = true;              // it may ram again
    bool canSetTempHandling_ = true;  // no other car makes it drive carefully
    float standsFor_ = 0;             // s that it hasn't got on
    float visibleCounter_ = 0;        // s that nobody has seen it without its crew or a way to the player
    float surroundTimer_ = 0;         // s beside somebody who stands
};

}  // namespace game
