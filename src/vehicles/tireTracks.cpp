/*
 * Two particle systems, made once per vehicle, serve all its wheels: one for smoke and dust, one
 * for flat marks. Each frame the slip, surface and contact point of each wheel decide how much of
 * both it leaves. Two arrays carry state per wheel between frames: the fraction of a puff still
 * owed, and the point where its last mark ended, with the zero vector meaning that there is none.
 */
#include "vehicles/tireTracks.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "platform/render/particleSystem.h"
#include "vehicles/groundTable.h"
#include "vehicles/vehiclePhysics.h"

namespace game {

namespace {

constexpr float markingSlip = 3.2f;  ///< units/s
constexpr float smokingSlip = 5;     ///< units/s
constexpr float mostPuffs = 45;      ///< per second and wheel
constexpr float markLength = 0.5f, markWidth = 0.2f;
constexpr float markHeight = 0.03f;  ///< clears the colours that lie on streets and pavements

/// A flat strip along +z.
std::shared_ptr<const platform::Mesh> strip() {
    // Built on the first call and then shared by all vehicles.
    static const auto mesh = [] {
        platform::Mesh strip;
        const float x = markWidth / 2, z = markLength / 2;
        for (const vec3& corner : {vec3(-x, 0, -z), vec3(-x, 0, z), vec3(x, 0, z), vec3(x, 0, -z)})
            strip.vertices.push_back({corner});
        strip.indices = {0, 1, 2, 0, 2, 3};
        strip.measure();
        return std::make_shared<const platform::Mesh>(std::move(strip));
    }();
    return mesh;
}

}  // namespace

void tireTracks::onCreate() {
    auto& smoke = scene().make("tyre smoke", &object()).add<platform::ParticleSystem>();
    // Neither system emits by itself; particles come from the explicit calls in follow and puff.
    smoke.emitting = false;
    smoke.lifetime = {0.5f, 1};
    smoke.size = {0.22f, 0.42f};
    smoke.endSize = 3;
    smoke.shape = platform::ParticleSystem::Shape::ball;
    smoke.colourA = smoke.colourB = {vec4(1), vec4(1), vec4(1, 1, 1, 0)};
    smoke.speed = {0.2f, 1.4f};
    smoke.spread = 180;
    smoke.area = {0.35f, 0.1f, 0.35f};
    smoke.gravity = -1.2f;
    smoke.drag = 1;
    smoke_ = smoke;

    auto& marks = scene().make("tyre marks", &object()).add<platform::ParticleSystem>();
    marks.emitting = false;
    marks.lifetime = {7, 9};
    marks.size = marks.endSize = 1;
    marks.most = 400;
    marks.transparent = true;
    marks.colourA = marks.colourB = {vec4(1), vec4(1, 1, 1, 0)};
    marks.mesh = strip();
    marks_ = marks;
}

void tireTracks::onFrame() {
    const auto* car = get<vehiclePhysics>();
    const float time = engine().clock.frameTime();
    if (!car || !car->tireEffects || !smoke_ || !marks_ || time <= 0) return;
    // The arrays per wheel hold four entries, so the index must stay below 4.
    for (size_t wheel = 0; wheel < car->wheels.size(); ++wheel) follow(wheel, *car, time);
}

void tireTracks::follow(size_t index, const vehiclePhysics& car, float time) {
    const auto& wheel = car.wheels[index];
    const bool hard = isHard(wheel.surface);
    const float least = hard ? smokingSlip : 2;
    // The lower threshold counts: 3.2 on hard ground, 2 on soft. Between 3.2 and 5 a hard surface
    // gets marks without smoke. Below the threshold the trail is broken off, so the next slide
    // starts a new one.
    if (!wheel.isGrounded || wheel.slip < std::min(markingSlip, least)) {
        lastMark_[index] = vec3(0);
        return;
    }

    // Dust flies from soft ground as soon as a wheel slides; smoke from hard ground takes more.
    owedSmoke_[index] += mostPuffs * std::clamp((wheel.slip - least) / 6, 0.0f, 1.0f) * time;
    // Whole puffs are emitted and the rest is carried over. A slip of 8 on hard ground owes 22.5
    // puffs a second, or 0.45 in a frame of 0.02 s; the third frame reaches 1.35, emits one and
    // keeps 0.35.
    if (const int puffs = static_cast<int>(owedSmoke_[index]); puffs > 0) {
        owedSmoke_[index] -= static_cast<float>(puffs);
        puff(wheel, puffs);
    }

    if (!hard || wheel.slip < markingSlip) return;
    vec3& last = lastMark_[index];
    // A gap of more than 4 units, as after a sudden change of place, starts a new trail instead of
    // drawing a line across it.
    if (last == vec3(0) || glm::distance(last, wheel.contact) > 4) last = wheel.contact;
    const vec3 way = platform::normalized(wheel.contact - last) * markLength;
    // A contact 1.2 units ahead gets two strips, each centred on its half unit, and the remaining
    // 0.2 waits for later frames. Opacity rises with slip, from about 0.18 at 3.2 to its limit of
    // 0.55 at 6.25.
    for (; glm::distance(last, wheel.contact) >= markLength; last += way)
        marks_->emitAt(last + way * 0.5f + vec3(0, markHeight, 0), platform::anglesOf(platform::lookRotation(way)),
                       {0.1f, 0.1f, 0.11f, std::min(0.55f, 0.12f * wheel.slip - 0.2f)});
}

void tireTracks::puff(const vehiclePhysics::Wheel& wheel, int count) {
    const Colour dust = wheel.surface ? wheel.surface->dust : Colour{214, 214, 214};
    // The wheels share one system, so position and colour must be set before each emission.
    smoke_->object().setPosition(wheel.contact + vec3(0, 0.15f, 0));
    smoke_->startColour = vec4(vec3(dust.red, dust.green, dust.blue) / 255.0f, 1);
    smoke_->emit(count);
}

void tireTracks::raiseDust() {
    const auto* car = get<vehiclePhysics>();
    if (!car || !car->tireEffects || !smoke_) return;
    // Slip and hardness play no part here: each wheel gives 14 puffs at once.
    for (const auto& wheel : car->wheels) puff(wheel, 14);
}

}  // namespace game
