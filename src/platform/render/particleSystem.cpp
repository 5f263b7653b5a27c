/*
 * Simulates short-lived particles and keeps them in one vector, oldest first. play() restarts the
 * clock and arms the burst; each frame advance() emits what is due, moves the particles and drops
 * those past their lifetime, while colourOf() and sizeOf() work out the look from the age on
 * demand. Once playing_ is false, particles already out still move and die. Positions and
 * velocities count in the world if inWorld is set, otherwise in the object's space.
 */
#include "platform/render/particleSystem.h"

#include <algorithm>
#include <cmath>
#include <glm/gtc/quaternion.hpp>

#include "platform/engine.h"

namespace platform {

void ParticleSystem::play() {
    playing_ = true;
    playedFor_ = owed_ = 0;
    ground_ = object().root().position().y;  // where things burst, they stand
    burstIsDue_ = delay > 0;
    if (!burstIsDue_) emit(burst);
}

ParticleSystem::Particle& ParticleSystem::add() {
    // At the limit the oldest makes room, so a new particle is not refused. The returned reference
    // holds only until the next add(), which may move the vector's contents.
    if (static_cast<int>(particles_.size()) >= std::max(most, 1)) particles_.erase(particles_.begin());
    Particle& particle = particles_.emplace_back();
    particle = {vec3(0),
                vec3(0),
                noRotation,
                vec3(0, 1, 0),
                0,
                size.pick(random_),
                0,
                std::max(lifetime.pick(random_), 0.01f),
                random_.fraction(),
                startColour};
    return particle;
}

void ParticleSystem::emit(int count) {
    quat turned = inWorld ? object().rotation() : noRotation;
    for (int i = 0; i < std::min(count, most); ++i) {
        Particle& particle = add();
        vec3 place = area * vec3(random_.fraction() - 0.5f, random_.fraction() - 0.5f, random_.fraction() - 0.5f);
        // The root spreads directions over the disc instead of crowding them in the middle: with
        // spread 20, a draw of 0.25 gives 10 degrees off, not 5.
        float off = spread * std::sqrt(random_.fraction()), around = random_.range(0.0f, 360.0f);
        vec3 direction = rotationOf(0, 0, around) * (yawRotation(off) * vec3(0, 0, 1));
        particle.position = inWorld ? object().toWorld(place) : place;
        particle.velocity = turned * direction * speed.pick(random_);
        particle.rotation = rotationOf(random_.range(0.0f, 360.0f), random_.range(0.0f, 360.0f));
        particle.axis = normalized(vec3(random_.fraction() - 0.5f, 0.3f, random_.fraction() - 0.5f));
        particle.spin = random_.range(-spin, spin);
    }
}

void ParticleSystem::emitAt(const vec3& position, const vec3& angles, const vec4& colour) {
    Particle& particle = add();
    particle.position = inWorld ? position : object().toLocal(position);
    particle.rotation = rotationOf(angles.x, angles.y, angles.z);
    particle.colour = colour;
}

void ParticleSystem::move(Particle& particle, float seconds) const {
    particle.age += seconds;
    particle.velocity.y -= gravity * seconds;
    // Clamped so that a long step stops a particle instead of throwing it back: drag 3 over 0.5 s
    // would give a factor of -0.5.
    particle.velocity *= std::max(0.0f, 1 - drag * seconds);
    particle.position += particle.velocity * seconds;
    if (particle.spin != 0)
        particle.rotation =
            glm::angleAxis(particle.spin * seconds * degreesToRadians, particle.axis) * particle.rotation;
    const float rest = ground_ + particle.size * 0.1f;
    // One that already rises is left alone, or the factor -bounce would push it down again.
    // Falling at 5 with bounce 0.4, it leaves at 2.
    if (bounce <= 0 || particle.position.y > rest || particle.velocity.y > 0) return;
    particle.position.y = rest;
    particle.velocity *= vec3(0.6f, -bounce, 0.6f);
    particle.spin *= 0.4f;
}

void ParticleSystem::advance(float seconds, bool alsoBelow) {
    playedFor_ += seconds;
    if (burstIsDue_ && playedFor_ >= delay) {
        burstIsDue_ = false;
        emit(burst);
    }
    if (playing_ && emitting) {
        owed_ += rate * std::min(seconds, lifetime.to);  // what was emitted earlier would be gone by now
        int count = static_cast<int>(owed_);
        // The fraction is carried over: at rate 10 and 60 frames a second, about every sixth frame
        // emits one.
        owed_ -= static_cast<float>(count);
        emit(count);
    }
    if (!looping && playedFor_ >= duration) playing_ = false;

    for (Particle& particle : particles_) move(particle, seconds);
    std::erase_if(particles_, [](const Particle& particle) { return particle.age >= particle.lifetime; });

    if (!alsoBelow) return;
    for (ParticleSystem* system : object().allInChildren<ParticleSystem>())
        if (system != this) system->advance(seconds);
}

vec4 ParticleSystem::colourOf(const Particle& particle) const {
    float part = particle.age / particle.lifetime;
    vec4 a = colourA.at(part), b = colourB.at(part);
    return (a + (b - a) * particle.mix) * particle.colour;
}

float ParticleSystem::sizeOf(const Particle& particle) const {
    float part = particle.age / particle.lifetime;
    float size = particle.size * (1 + (endSize - 1) * part * part);
    // Without blending, alpha turns into size; the root makes the visible area follow it, so alpha
    // 0.25 halves the width.
    return transparent ? size : size * std::sqrt(std::clamp(colourOf(particle).a, 0.0f, 1.0f));
}

void ParticleSystem::onEnable() {
    engine().stage.particles.push_back(this);
    // Comes after push_back, so that systems enabled one after another in a frame get different
    // seeds, and before play(), which may draw numbers at once.
    random_.reseed(static_cast<uint64_t>(engine().clock.frame()) << 16 ^ engine().stage.particles.size());
    if (playOnEnable) play();
}

void ParticleSystem::onFrame() {
    advance(unscaledTime ? engine().clock.realFrameTime() : engine().clock.frameTime());
}

void ParticleSystem::onDisable() {
    std::erase(engine().stage.particles, this);
    playing_ = burstIsDue_ = false;
    particles_.clear();
}

}  // namespace platform
