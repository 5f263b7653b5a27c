/*
 * Picks six fires for a route from one to the next, and lets the engine's cannon put them out.
 * Each frame play() takes the nearest burning one, which is also the arrow's goal, and within 10
 * units aims, sprays and lowers the emission rate of its particles. Those rates are the only
 * record of whether a fire burns: it is out when they are all zero. The sixth one out wins; more
 * than 150 units from the nearest loses.
 */
#include "progression/events/fireFighting.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>

#include "core/quests.h"
#include "core/run.h"
#include "platform/audio/audioSource.h"
#include "platform/render/particleSystem.h"

namespace game {

namespace {

constexpr int fires = 6, pointsEach = 50;
constexpr float reach = 10, lost = 150;  // units
// A rate of 25 is gone after 2.5 s in reach. All systems of a fire fall together, so the highest
// rate decides how long it takes.
constexpr float quenching = 10;          // particles per second, each second

void quench(SceneObject& fire, float byRate) {
    for (auto* flames : fire.allInChildren<platform::ParticleSystem>())
        flames->rate = std::max(flames->rate - byRate, 0.0f);
}

/// When it is out, its last flames and smoke still rise.
bool burns(const SceneObject& fire) {
    return std::ranges::any_of(fire.allInChildren<platform::ParticleSystem>(),
                               [](const auto* flames) { return flames->rate > 0; });
}

}  // namespace

fireFighting::fireFighting()
    : activityEvent({.activity = Activity::fires, .title = "fire fighter", .quest = mainQuests::fireFighter}) {}

bool fireFighting::canBegin() const {
    return events().firePositionsList.size() >= fires;
}

void fireFighting::begin() {
    fireObjects_.clear();
    for (const vec3& place : pickPlaces()) fireObjects_.emplace_back(scene().spawn(firePrefab, place));
    // Without a start ahead of the engine, the cannon would first swing in from an old or zero
    // point.
    aim_ = vehicle->position() + vehicle->forward() * reach;
    events().showProgress("0*" + std::to_string(fires));
}

/// Anywhere in the industry, but none so far from the others that its engine would lose it on the way.
std::vector<vec3> fireFighting::pickPlaces() const {
    constexpr int mostDraws = 50;  // for whoever brings the engine from far away, there are none
    std::vector<vec3> places;
    int draws = 0;
    // The fiftieth draw is taken even if its fires lie too far apart.
    do {
        places = events().firePositionsList;
        // Slot i swaps with an entry from i on, so no entry is taken twice. The list must hold at
        // least six, which canBegin() checks.
        for (int i = 0; i < fires; ++i)
            std::swap(places[i], places[engine().random.range(i, static_cast<int>(places.size()))]);
        places.resize(fires);
    } while (!isWithinReach(places) && ++draws < mostDraws);
    return places;
}

/// For whoever always goes on to the nearest.
bool fireFighting::isWithinReach(std::vector<vec3> places) const {
    vec3 at = vehicle->position();
    while (!places.empty()) {
        const auto next =
            std::ranges::min_element(places, {}, [&](const vec3& place) { return glm::distance(place, at); });
        // The engine can put out a fire from 10 units away, on the side away from the next one. A
        // gap of 140 between fires may thus be 150 for the engine, just what play() allows.
        if (glm::distance(*next, at) > lost - reach) return false;
        at = *next;
        places.erase(next);
    }
    return true;
}

void fireFighting::play() {
    fireTarget_ = findClosestFireTarget();
    if (!fireTarget_) return;
    const float distance = glm::distance(fireTarget_->position(), vehicle->position());
    if (distance > lost) return events().failMission();
    const auto* run = find<Run>("gameManager");
    const bool isInReach = distance < reach && run && run->controlled() == vehicle;
    // Called out of reach too, since that is what stops the water.
    spray(isInReach);
    if (!isInReach) return aim(vehicle->position() + vehicle->forward() * reach, 6);
    aim(fireTarget_->position(), 3);
    douse(*fireTarget_);
}

SceneObject* fireFighting::findClosestFireTarget() const {
    SceneObject* closest = nullptr;
    const auto distance = [&](const SceneObject& fire) { return glm::distance(fire.position(), vehicle->position()); };
    for (SceneObject* fire : fireObjects_)
        if (burns(*fire) && (!closest || distance(*fire) < distance(*closest))) closest = fire;
    return closest;
}

void fireFighting::douse(SceneObject& fire) {
    quench(fire, quenching * engine().clock.frameTime());
    // findClosestFireTarget() passes over what is out, so each fire scores once and six bring 300
    // points.
    if (burns(fire)) return;
    events().addScore(pointsEach);
    events().showProgress(std::to_string(fireOutCount()) + "*" + std::to_string(fires));
    if (fireOutCount() == fires) events().succeedMission();
}

int fireFighting::fireOutCount() const {
    return static_cast<int>(std::ranges::count_if(fireObjects_, [](const auto& fire) { return !burns(*fire); }));
}

// --- the cannon

void fireFighting::spray(bool on) {
    SceneObject* cannon = vehicle ? vehicle->findTagged("waterCanon") : nullptr;
    auto* water = cannon ? cannon->getInChildren<platform::ParticleSystem>() : nullptr;
    // Leaving when nothing changes keeps the hiss from starting anew each frame.
    if (!water || water->emitting == on) return;
    water->emitting = on;
    if (auto* hiss = water->get<platform::AudioSource>()) on ? hiss->play() : hiss->stop();
}

void fireFighting::aim(const vec3& at, float quick) {
    // The cap keeps a long frame from overshooting: 6/s over 0.25 s would be 1.5 of the way.
    aim_ = platform::lerp(aim_, at, std::min(quick * engine().clock.frameTime(), 1.0f));
    SceneObject* cannon = vehicle->findTagged("waterCanon");
    if (!cannon) return;
    const vec3 back = cannon->position() - aim_;  // its nozzle looks back while the engine drives
    cannon->setRotation(platform::yawRotation(platform::yawOf(back)));
}

void fireFighting::end() {
    spray(false);
    constexpr float lastSmoke = 3;  // s
    for (SceneObject* fire : fireObjects_) {
        quench(*fire, INFINITY);
        fire->destroyAfter(lastSmoke);
    }
    fireObjects_.clear();
    fireTarget_ = nullptr;
}

}  // namespace game
