#pragma once

#include "core/game.h"
#include "platform/audio/audioSource.h"

namespace game {

class vehiclePhysics;

/// What a vehicle sounds like: its engine as it climbs through the gears, and its tyres. Stands beside vehiclePhysics,
/// whose settings (`engineSound`, `tireSound`) say how.
class vehicleSound : public Component {
public:
    void stopTires();  ///< silences them at once

    float rpm() const { return rpm_; }
    int gear() const { return gear_; }  ///< 1..

    void onCreate() override;
    void onFrame() override;

private:
    platform::AudioSource& addLoop(const char* clip);
    void turnEngine(const vehiclePhysics& car, float frameTime);
    void hearTires(const vehiclePhysics& car, float frameTime);

    Ref<platform::AudioSource> engine_, skid_, offRoad_;
    size_t clip_ = 0;  // which engine
    float rpm_ = 0;
    int gear_ = 1;
};

}  // namespace game
