/*
 * Connects a component with its scene: delayed calls and routines go into lists of the scene,
 * which carries them out in its frame. The component counts its own pending calls and running
 * routines, so that cancelling or ending costs no search when there are none. Offered operations
 * stay with the component and are found by name.
 */
#include "platform/scene/component.h"

#include <algorithm>

#include "platform/clock.h"
#include "platform/engine.h"
#include "platform/scene/scene.h"

namespace platform {

struct Component::Offers {
    struct Offer {
        std::string name;
        std::function<void(const Values&)> operation;
    };
    std::vector<Offer> all;
};

Component::Component() = default;
Component::~Component() = default;

Scene& Component::scene() const {
    return object_->scene();
}
Engine& Component::engine() const {
    return object_->engine();
}

void Component::switchOn(bool on) {
    if (on_ == on) return;
    on_ = on;
    // Before creation, or while the object is inactive, only the wish is kept; Scene::wake reads
    // it later.
    if (!created_ || !object_->isActive()) return;
    scene().setLive(*this, on);
}

void Component::delay(const DelayedCall& call, float seconds) {
    const Clock& clock = engine().clock;
    auto& queue = scene().delayed_;
    double due = clock.now() + std::max(seconds, 0.0f);
    // The queue is sorted by due time, and upper_bound puts a new call behind those due at the
    // same moment, so equal ones run in the order they were armed.
    auto place = std::upper_bound(queue.begin(), queue.end(), due,
                                  [](double time, const Scene::Pending& pending) { return time < pending.due; });
    // The frame is noted because a call must not run in the frame that armed it, even with 0
    // seconds.
    queue.insert(place, {due, clock.frame(), this, call});
    ++delayedCalls_;
}

void Component::cancelDelayed() {
    if (delayedCalls_ == 0) return;
    std::erase_if(scene().delayed_, [this](const Scene::Pending& pending) { return pending.component == this; });
    delayedCalls_ = 0;
}

void Component::cancelDelayed(const DelayedCall& call) {
    if (delayedCalls_ == 0) return;
    delayedCalls_ -= static_cast<int>(std::erase_if(scene().delayed_, [&](const Scene::Pending& pending) {
        return pending.component == this && pending.call == call;
    }));
}

bool Component::isDelayed(const DelayedCall& call) const {
    if (delayedCalls_ == 0) return false;
    const auto& queue = scene().delayed_;
    return std::any_of(queue.begin(), queue.end(), [&](const Scene::Pending& pending) {
        return pending.component == this && pending.call == call;
    });
}

RoutineId Component::run(Routine routine) {
    if (object_->isDestroyed()) return 0;
    Scene& home = scene();
    Scene::Running& running =
        home.routines_.emplace_back(++home.lastRoutine_, Ref<Component>(this), std::move(routine));
    // Counted before the first step, because advance lowers the count again if the routine ends
    // without waiting.
    ++routines_;
    RoutineId id = running.id;
    home.advance(running);
    return id;
}

void Component::endRoutine(RoutineId routine) {
    // To endRoutinesOf 0 means all routines of the component, so the id that names none must stop
    // here.
    if (routine) scene().endRoutinesOf(*this, routine);
}

void Component::endRoutines() {
    scene().endRoutinesOf(*this);
}

bool Component::isRunning(RoutineId routine) const {
    const auto& routines = scene().routines_;
    // Ended routines stay in the list until the end of the frame, so finding the id is not enough.
    return std::any_of(routines.begin(), routines.end(),
                       [&](const Scene::Running& running) { return running.id == routine && !running.ended; });
}

void Component::offer(std::string name, std::function<void(const Values&)> operation) {
    if (!offers_) offers_ = std::make_unique<Offers>();
    offers_->all.push_back({std::move(name), std::move(operation)});
}

bool Component::call(std::string_view name, const Values& arguments) {
    if (!offers_) return false;
    // The first offer of a name wins; later ones of the same name are not reached.
    for (const Offers::Offer& offer : offers_->all)
        if (offer.name == name) {
            offer.operation(arguments);
            return true;
        }
    return false;
}

}  // namespace platform
