#pragma once

#include <memory>
#include <vector>

#include "platform/random.h"
#include "platform/render/model.h"
#include "platform/scene/component.h"

namespace platform {

/// A number drawn anew for each particle.
struct Spread {
    float from = 0, to = 0;
    Spread(float value = 0) : from(value), to(value) {}
    Spread(float from, float to) : from(from), to(to) {}
    float pick(Random& random) const { return from + (to - from) * random.fraction(); }
};

/// A colour that changes from the begin of a life to its end.
struct Fade {
    vec4 from{1}, half{1}, to{1};
    constexpr Fade() = default;
    constexpr Fade(const vec4& from, const vec4& to) : from(from), half((from + to) * 0.5f), to(to) {}
    constexpr Fade(const vec4& from, const vec4& half, const vec4& to) : from(from), half(half), to(to) {}
    vec4 at(float part) const {
        return part < 0.5f ? from + (half - from) * (2 * part) : half + (to - half) * (2 * part - 1);
    }
};

/// Small things that fly off: smoke, sparks, splinters, drops, footprints. Runs on game time, also without graphics.
class ParticleSystem : public Component {
public:
    enum class Shape { block, ball, plate };
    /// What it throws on the ground around it after each `play`.
    struct Flash {
        vec3 colour{0};
        float reach = 0;  ///< units
        float lasts = 0;  ///< s
    };

    // --- how many
    bool emitting = true;
    float rate = 10;      ///< particles per second
    bool looping = true;  ///< false: emits for `duration` after each `play`
    float duration = 1;   ///< s
    int burst = 0;        ///< particles at once with each `play`
    int most = 200;       ///< alive at once
    float delay = 0;      ///< s from `play` to the burst
    bool playOnEnable = true;

    // --- how they start; the object's +z is ahead
    Spread lifetime = 1;  ///< s
    Spread speed = 2;     ///< units/s
    Spread size = 0.2f;   ///< units
    float spread = 20;    ///< degrees to each side of straight ahead; 180 is all round
    vec3 area{0};         ///< they start anywhere in a box of this size
    vec4 startColour{1};  ///< multiplies the colour over life

    // --- how they live
    Fade colourA, colourB;     ///< each particle's colour over life lies somewhere between these two
    float endSize = 0;         ///< part of the first size that is left at the end
    float gravity = 0;         ///< units/s² downwards; negative rises
    float drag = 0;            ///< part of the speed lost per second
    float spin = 180;          ///< degrees/s at most
    bool transparent = false;  ///< false: fading shows as shrinking, and draws faster
    float stretch = 0;         ///< a streak as long as its flight in so many seconds
    float bounce = 0;          ///< part of the speed with which it leaves the ground again
    float glows = 0;           ///< how far it shows its colour at night too, 0 .. 1
    Flash light;
    bool inWorld = true;        ///< what has flown off stays behind when the object moves
    bool unscaledTime = false;  ///< goes on while the game is paused
    Shape shape = Shape::block;
    std::shared_ptr<const Mesh> mesh;  ///< in place of the shape

    void play();
    void stop() { playing_ = false; }  ///< emits no more; what flies lives on
    void clear() { particles_.clear(); }
    bool isPlaying() const { return playing_; }
    bool isAlive() const { return playing_ || !particles_.empty(); }
    void emit(int count);
    /// One particle at a place of the world, with (pitch, yaw, roll) in degrees.
    void emitAt(const vec3& position, const vec3& angles, const vec4& colour);
    /// Goes on by some seconds at once; `alsoBelow` takes the systems of all children along.
    void advance(float seconds, bool alsoBelow = false);

    struct Particle {
        vec3 position, velocity;
        quat rotation;
        vec3 axis;   // of its spin
        float spin;  // degrees/s
        float size, age, lifetime;
        float mix;  // between colour A and B
        vec4 colour;
    };
    const std::vector<Particle>& particles() const { return particles_; }
    vec4 colourOf(const Particle& particle) const;
    float sizeOf(const Particle& particle) const;
    /// How much of its light is left, 0 .. 1.
    float flashing() const { return playedFor_ < light.lasts ? 1 - playedFor_ / light.lasts : 0; }

    void onEnable() override;
    void onFrame() override;
    void onDisable() override;

private:
    Particle& add();
    void move(Particle& particle, float seconds) const;

    std::vector<Particle> particles_;
    Random random_;
    bool playing_ = false, burstIsDue_ = false;
    float playedFor_ = 1e9f, owed_ = 0;  // s, particles
    float ground_ = 0;                   // the height at which parts bounce
};

}  // namespace platform
