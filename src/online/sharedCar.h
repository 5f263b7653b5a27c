#pragma once

#include <array>
#include <deque>

#include "core/game.h"
#include "online/leaps.h"
#include "platform/network/wire/allowance.h"

namespace platform {
class MessageReader;
class MessageWriter;
class RigidBody;
}  // namespace platform

namespace game {

class vehiclePhysics;

/// Lets a vehicle move alike in all games of a match. Its owner's game tells where it is and what its driver does; in
/// the others it is a free body that is driven by the same pedals, and led gently to where it belongs.
///
/// Nobody decides a collision: each game moves its own car by what it sees. What arrives is compared with where the
/// copy was at that moment, not with now, so that news from before a hit don't undo it.
class sharedCar : public Component {
public:
    void onCreate() override;
    void onPhysicsStep() override;
    void onFrame() override;
    bool isPlaced() const { return told_.time > 0; }  ///< a player's new one is nowhere until he tells of it
    vec3 driversDoor() const;                         ///< as last told: a car that rolls on is further by now

private:
    static constexpr size_t controls = 10;
    struct Motion {
        vec3 place{0}, turn{0};  // units; radians about the world's axes
        vec3 speed{0}, spin{0};  // units/s, radians/s
    };
    struct Moment {
        double time = 0;  // s, the room's
        vec3 place{0};
        quat rotation{1, 0, 0, 0};
        vec3 speed{0}, spin{0};
    };

    void write(platform::MessageWriter& writer);
    void read(platform::MessageReader& reader);
    float fastest() const;
    bool isPossible(const Moment& told);

    void keepTime();
    double stepTime() const;
    Moment now() const;
    Moment at(double time) const;
    void remember();
    void takeOutLead();
    void compare(const Moment& told);
    void workOff();
    void carry();
    void put(const Moment& there);
    float distanceToPlayer() const;

    double gameTime_ = 0;  // s, for which the bodies stand
    Ref<platform::RigidBody> body_;
    Ref<vehiclePhysics> wheels_;         // none: it flies
    std::deque<Moment> past_;            // of the last second, the oldest first
    Moment told_;                        // the last news, or where this game had it
    std::array<int, controls> hands_{};  // what the driver does, in steps
    bool isTold_ = false;                // there has been news since this game lost it
    Motion missing_;                     // what is still to be worked off
    Motion lead_;                        // of it, speed and spin that hold for one step only
    double restTold_ = -1;               // s, when a standing car was last told of

    // What it may still be told of, so that no changed game throws its car at others.
    static constexpr float mostChange = 90;
    platform::Allowance changes_{mostChange, 20};  // of its speed, units/s, that only a crash explains
    leaps leaps_;
};

}  // namespace game
