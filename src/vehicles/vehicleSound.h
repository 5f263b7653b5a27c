#pragma once

#include "core/game.h"
#include "platform/audio/audioSource.h"
#include "vehicles/vehiclePhysics.h"

namespace game {

class Run;

/// The engine's turns as one hears them: up through the gears with the speed, and down again.
struct Gearbox {
    float rpm = 0;
    int gear = 1;

    /// `load` is 0 off the throttle .. 1 full.
    void turn(const vehiclePhysics::EngineSound& engine, float wheelRpm, float load, float seconds);
};

/// What a vehicle sounds like: its engine as it climbs through the gears, and its tyres. Stands beside vehiclePhysics,
/// whose settings (`engineSound`, `tireSound`) say how.
class vehicleSound : public Component {
public:
    void stopTires();  ///< silences them at once

    void onCreate() override;
    void onFrame() override;

private:
    platform::AudioSource& addLoop(const char* clip);
    void turnEngine(const vehiclePhysics& car, float frameTime);
    void hearTires(const vehiclePhysics& car, float frameTime);

    Ref<Run> run_;
    Ref<platform::AudioSource> engine_, skid_, offRoad_, road_;
    size_t clip_ = 0;  // which engine
    Gearbox gearbox_;
};

}  // namespace game
