#pragma once

#include <array>
#include <string>
#include <vector>

#include "core/game.h"

namespace platform {
class MeshRenderer;
class RigidBody;
}  // namespace platform

namespace game {

class healthManager;
class person;
class vehiclePhysics;

/// What a vehicle does when it bumps into something: it sounds, knocks people over, and gets up from its side.
class vehicleBumber : public Component {
public:
    std::string vehicleType;  ///< scene value: "casual", "suv", "sport", "vanOrTruck", "bus", "taxi"...: handling, song
    bool isTraffic = false;   ///< scene value: a traffic car, which also gets up from its side
    bool useCOMBackup = false;   ///< scene value: gets up from its side; always so for traffic
    Ref<SceneObject> COMObject;  ///< scene value: marks the centre of mass; made for traffic
    vec3 impactForce{0};         ///< impulse of the last collision

    void onStart() override;
    void onPhysicsStep() override;
    void onContact(const Contact& contact) override;

private:
    void recover();
    void leanWithFinger(float tilt);
    void warnPedestrians();
    void soundImpact(const Contact& contact);
    void pushPerson(SceneObject& person);
    void knockDown(person& touched);
    float speed() const;  // units/s, whichever way it goes
    bool isTooFastFor(const person& touched) const;
    bool isHardBlow(const person& touched) const;
    bool isOutOfTheWay(const person& touched) const;
    bool isTouching(const person& touched) const;
    int steerDirection() const;
    bool isMainCar() const;

    Ref<platform::RigidBody> body_;
    Ref<vehiclePhysics> physics_;
    Ref<healthManager> health_;
    Ref<platform::MeshRenderer> visibleBody_;
    std::array<vec3, 4> frameSpeed_{};  // of the last steps, the newest first
    std::vector<Ref<person>> pushed_;   // touched by it and on their feet: they fall once it is too fast for them
    vec3 comBase_{0};
    float timer_ = 0;  // s on its side
    bool isTipped_ = false, canSetCOM_ = false, hasMovedCOM_ = false;
};

}  // namespace game
