#pragma once

#include <optional>
#include <vector>

#include "police/hunter.h"
#include "vehicles/carController.h"

namespace platform {
class MeshRenderer;
}

namespace game {

class chaseWays;
class copsManager;
struct PoliceUnit;

/// A police, army or special-unit vehicle on wheels: hunts the player, or is driven by the player who took it.
///
/// It follows the streets until it sees the way, overtakes, and then closes the road. Whoever stops is surrounded, and
/// its crew gets out.
class driveCopCar : public carController, public hunter {
public:
    const PoliceUnit* unit = nullptr;  ///< scene value: its row
    bool copInCar = false;             ///< its crew sits in it
    bool driveAway = false;            ///< outdated: drives off and releases itself
    bool roadBlockItem = false;        ///< stands in a road block until the player takes it
    int raritySet = 0;                 ///< 0 common .. 4 mystery; colours the line that leads to it

    void hitByPlayer() override {}  // hunts on
    void sendAway() override { driveAway = true; }
    bool isHunting() const override { return (copInCar || !crew.empty()) && !driveAway; }
    void makeSlip();  ///< oil or water under its wheels: no grip until 2 s later

    void enter() override;
    void onCreate() override;
    void onEnable() override;
    void onFrame() override;
    void onContact(const platform::Contact& contact) override;
    void onDisable() override;

protected:
    Cornering cornering(float side, bool byKeys) const override;
    float backingTime() override;

private:
    /// Where it drives to, and how fast.
    struct Course {
        vec3 aim{0};
        float speed = 0;  // units/s
    };

    /// Where an officer gets out, in the car.
    struct CrewExit {
        vec3 position{0};
        float yaw = 0;  // degrees
    };

    bool releaseWhenLeft();
    void sink();
    bool isSeen() const;
    bool isWedged() const { return backsOut() && attempts > 1; }  // for the third time within seconds
    void driveCop();
    Course leave(const vec3& from) const;
    Course followStreets() const;
    Course closeIn(const SceneObject& prey, const vec3& velocity);
    Course surround(const SceneObject& prey) const;
    float fastestTowards(const SceneObject& prey, const vec3& velocity) const;
    float queueSpeed() const;
    float fastestOnLand() const;
    void beuk();
    void resetBeuk();
    void endSlip();
    void drive(const Course& course);
    void rollBack(float speed);

    // driveCopCar_crew.cpp
    void watchPrey(const SceneObject& prey, float speed);
    void playVoice(std::string_view type, float timer);
    std::optional<CrewExit> findExit() const;
    Routine instantiateCharacters();
    Routine instantiateSingleCharacter();
    void openDoors();
    void watchCrew();
    void letCrewGo();

    // driveCopCar_senses.cpp
    float turnAside(const vec3& aim);
    bool endsInWater(const SceneObject& prey) const;
    float freeWay(float turn, float length, bool* isPolice = nullptr) const;

    Ref<copsManager> police;
    Ref<chaseWays> ways;
    Ref<platform::MeshRenderer> visibleBody;
    float side = 0;                      // of the prey on which it overtakes: -1 left, 1 right, 0 not yet chosen
    bool canBeuk = true;                 // it may ram again
    float visibleCounter = 0;            // s that nobody has seen it without its crew
    std::vector<Ref<SceneObject>> crew;  // officers who got out
    float standsFor = 0;                 // s that the prey stands beside it
    float aside = 0;                     // degrees that it turns past an obstacle
    float behindPolice = INFINITY;       // units to the police car in its way
    bool sparesPrey = false;             // a hit would send the prey into the water
    bool standsOff = false;              // leaves room around a prey that has stopped
    double attacksAt = 0;                // s of game time: when it goes for him again
    double nextLook = 0;                 // s of game time
    double lastBacked = -100;            // s of game time, when it last began to back out
    int attempts = 0;                    // how often it did so shortly after another
};

}  // namespace game
