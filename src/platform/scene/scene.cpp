/*
 * Owns the objects of a game and drives the lives of their components through each frame. New
 * components are woken when the outermost birth ends and queued for their start; only live ones
 * are entered in the lists of frequent calls. Callbacks may create, switch off or destroy things
 * in the middle of a round, so removal leaves gaps, flags or empty references that the loops
 * check. Freeing dead objects and changing to a loaded scene wait for endFrame.
 */
#include "platform/scene/scene.h"

#include <algorithm>

#include "platform/clock.h"
#include "platform/engine.h"
#include "platform/log.h"

namespace platform {

Scene::~Scene() {
    // Routines go first, so that their frames and locals are freed while the components they
    // belong to still exist.
    routines_.clear();
    for (size_t i = 0; i < objects_.size(); ++i)
        if (!objects_[i]->parent() && !objects_[i]->isDestroyed()) objects_[i]->destroy();
}

SceneObject& Scene::make(std::string name, SceneObject* parent) {
    std::unique_ptr<SceneObject> object(new SceneObject(*this, std::move(name), ++created_));
    SceneObject& made = *object;
    // Numbers rise and new objects go to the back, so objects_ is sorted by number; bury searches
    // by that.
    objects_.push_back(std::move(object));
    if (parent) made.setParent(parent, false);
    return made;
}

SceneObject& Scene::makeTagged(const std::string& tag, SceneObject* parent) {
    SceneObject& object = make(tag, parent);
    object.setTag(tag);
    return object;
}

SceneObject* Scene::spawn(Template recipe, const vec3& position, const quat& rotation,
                          const std::function<void(SceneObject&)>& setUp) {
    if (!recipe) return nullptr;
    // Holds back onCreate until recipe, pose and setUp are done, so components never wake in a
    // half-built object.
    Birth birth(*this);
    SceneObject& object = make(recipe->path);
    recipe->build(object);
    object.setPose(position, rotation);
    if (setUp) setUp(object);
    return &object;
}

void Scene::endBirth() {
    // Births nest: when a recipe spawns another template, births_ goes from 2 to 1 here and
    // nothing wakes until the outer one ends too.
    if (--births_ > 0) return;
    std::vector<Ref<Component>> newborn;
    // Emptied before waking, since the callbacks may begin births of their own that fill newborn_
    // again.
    newborn.swap(newborn_);
    wake(newborn);
}

// --- switching on and off

/// Brings the components in line with their objects: creation steps, then enable steps, or disable steps.
void Scene::wake(const std::vector<Ref<Component>>& components) {
    // Two passes, so that every component of the group that can be created has had onCreate before
    // the first onEnable. References are checked anew each time, as a callback may destroy a later
    // component.
    for (const auto& component : components) {
        if (!component || component->created_ || births_ > 0 || !component->object().isActive()) continue;
        component->created_ = true;
        component->onCreate();
    }
    for (const auto& component : components)
        if (component && component->created_) setLive(*component, component->on_ && component->object().isActive());
}

void Scene::setLive(Component& component, bool live) {
    // Stands before the test for no change: a component that was switched off by itself is already
    // not live, but may still have routines, and these end only with the activity of its object.
    if (!component.object().isActive()) endRoutinesOf(component);
    if (component.live_ == live) return;
    // Set before the callbacks, so that a nested call with the same value returns at once.
    component.live_ = live;
    const std::pair<unsigned, CallList*> lists[] = {{Component::physicsCall, &physicsList_},
                                                    {Component::frameCall, &frameList_},
                                                    {Component::lateCall, &lateList_}};
    for (auto [call, list] : lists)
        if (component.calls_ & call) live ? list->add(&component) : list->remove(&component);
    if (!live) return component.onDisable();
    // A component switched off and on again before its start is still in the queue and must not
    // enter it twice.
    if (!component.started_ && !component.startQueued_) {
        component.startQueued_ = true;
        toStart_.emplace_back(component);
    }
    component.onEnable();
}

void Scene::runStarts() {
    // A start may bring new components to life; the loop starts them too before the calls of this
    // round begin.
    while (!toStart_.empty()) {
        std::vector<Ref<Component>> starting;
        starting.swap(toStart_);
        // The sort below looks into each component, so empty references must go first.
        std::erase_if(starting, [](const auto& component) { return !component; });
        std::stable_sort(starting.begin(), starting.end(),
                         [](const auto& a, const auto& b) { return a->startPriority() < b->startPriority(); });
        for (const auto& component : starting) {
            // An earlier start in this batch may have destroyed this one.
            if (!component) continue;
            component->startQueued_ = false;
            if (!component->live_) continue;  // its next activation queues it again
            component->started_ = true;
            component->onStart();
        }
    }
}

// --- the calls of a frame

void Scene::CallList::remove(Component* component) {
    auto place = std::find(components.begin(), components.end(), component);
    if (place == components.end()) return;
    *place = nullptr;
    // The place is only emptied, because callAll may be walking the list by index and would skip a
    // component if the rest moved up.
    hasGaps = true;
}

template <class Call>
void Scene::CallList::callAll(Call&& call) {
    size_t count = components.size();  // what is switched on meanwhile has its first turn in the next round
    for (size_t i = 0; i < count; ++i)
        if (components[i]) call(*components[i]);
    if (hasGaps) std::erase(components, nullptr);
    hasGaps = false;
}

void Scene::physicsCalls() {
    runStarts();
    physicsList_.callAll([](Component& component) { component.onPhysicsStep(); });
}

void Scene::afterPhysicsStep() {
    resumeRoutines([](const Running& running) { return running.routine.wait().until == Wait::Until::physicsStep; });
}

void Scene::frameCalls() {
    runStarts();
    frameList_.callAll([](Component& component) { component.onFrame(); });
    runDelayedCalls();
    const Clock& clock = engine_.clock;
    resumeRoutines([&](const Running& running) {
        // A wait that began in this frame cannot end in it. So nextFrame(), which is due at once,
        // begun in frame 10 resumes in frame 11 at the earliest.
        if (running.frame >= clock.frame()) return false;
        Wait::Until until = running.routine.wait().until;
        return (until == Wait::Until::gameTime && clock.now() >= running.due) ||
               (until == Wait::Until::realTime && clock.realNow() >= running.due);
    });
}

void Scene::lateCalls() {
    lateList_.callAll([](Component& component) { component.onLateFrame(); });
}

void Scene::endFrame() {
    resumeRoutines([](const Running& running) { return running.routine.wait().until == Wait::Until::endOfFrame; });
    // Only now, with no routine being resumed, can the ended ones be freed; bury comes after, so
    // their frames go before the dead objects.
    std::erase_if(routines_, [](const Running& running) { return running.ended; });
    bury();
    if (!next_.empty()) changeScene();
}

void Scene::applicationPause(bool paused) {
    for (Component* component : all<Component>()) component->onApplicationPause(paused);
}

// --- delayed calls and routines

void Scene::runDelayedCalls() {
    const Clock& clock = engine_.clock;
    // Each call may arm or cancel others, so the search begins anew after it.
    for (size_t i = 0; i < delayed_.size() && delayed_[i].due <= clock.now();) {
        // Without this a call that arms itself again with 0 seconds would run forever within one
        // frame.
        if (delayed_[i].frame >= clock.frame()) {
            ++i;
            continue;
        }
        // Copied and taken out before it is invoked, because the operation may change the queue
        // and may arm the same call again.
        Pending pending = delayed_[i];
        delayed_.erase(delayed_.begin() + static_cast<long>(i));
        i = 0;
        Component* component = pending.component;
        if (!component) continue;
        --component->delayedCalls_;
        pending.call.invoke(*component, pending.call.operation);
    }
}

/// Runs a routine to its next wait.
void Scene::advance(Running& running) {
    running.routine.resume();
    if (running.routine.done()) {
        // A routine that was ended during its own step has already been taken off the count by
        // endRoutinesOf.
        if (!running.ended && running.component) --running.component->routines_;
        running.ended = true;
        return;
    }
    const Clock& clock = engine_.clock;
    Wait wait = running.routine.wait();
    running.frame = clock.frame();
    running.waitNumber = ++waits_;
    // With seconds(0.5f) at game time 3.0 this is 3.5. Waits for the end of the frame or a physics
    // step are not compared with it.
    running.due = (wait.until == Wait::Until::realTime ? clock.realNow() : clock.now()) + wait.time;
}

template <class IsDue>
void Scene::resumeRoutines(IsDue&& isDue) {
    size_t count = routines_.size();
    // The due ones are gathered first, so that a routine that waits again for the same thing is
    // not resumed twice in one round. The pointers require that routines_ keeps its elements in
    // place when a step starts another routine.
    std::vector<Running*> due;
    for (size_t i = 0; i < count; ++i)
        if (!routines_[i].ended && isDue(routines_[i])) due.push_back(&routines_[i]);
    // Resumed in the order in which their waits began, not by due time.
    std::stable_sort(due.begin(), due.end(), [](auto* a, auto* b) { return a->waitNumber < b->waitNumber; });
    for (Running* running : due)
        if (!running->ended) advance(*running);
}

void Scene::endRoutinesOf(Component& component, RoutineId only) {
    if (component.routines_ == 0) return;
    for (Running& running : routines_) {
        // With only at 0 all routines of the component end, otherwise just the one with that id.
        if (running.ended || running.component != &component || (only && running.id != only)) continue;
        running.ended = true;  // its frame is freed when nothing runs in it any more
        --component.routines_;
    }
}

// --- tags

void Scene::index(SceneObject& object) {
    if (object.tag().empty()) return;
    auto& all = tags_[object.tag()];
    // Kept in order of creation, so findTagged returns the oldest active object with the tag.
    auto place =
        std::upper_bound(all.begin(), all.end(), &object, [](auto* a, auto* b) { return a->number_ < b->number_; });
    all.insert(place, &object);
}

void Scene::unindex(SceneObject& object) {
    // Looks under the tag that the object has now, so this must run before the tag is changed.
    auto known = tags_.find(object.tag());
    if (known != tags_.end()) std::erase(known->second, &object);
}

SceneObject* Scene::findTagged(std::string_view tag) const {
    auto known = tags_.find(tag);
    if (known != tags_.end())
        for (SceneObject* object : known->second)
            if (object->isActive()) return object;
    return nullptr;
}

std::vector<SceneObject*> Scene::allTagged(std::string_view tag) const {
    // The result is a list of its own, so the caller may change tags while walking it.
    std::vector<SceneObject*> found;
    auto known = tags_.find(tag);
    if (known != tags_.end())
        for (SceneObject* object : known->second)
            if (object->isActive()) found.push_back(object);
    return found;
}

// --- named scenes

void Scene::define(std::string name, std::function<void(Scene&)> recipe) {
    scenes_[std::move(name)] = std::move(recipe);
}

void Scene::load(std::string name) {
    // Only notes the name; the change comes in endFrame, and the last of several loads in a frame
    // wins. Unknown names stop here, so that scenes_.at in changeScene finds its recipe.
    if (scenes_.count(name))
        next_ = std::move(name);
    else
        engine_.log.error("There is no scene named " + name);
}

void Scene::prepare(std::string name) {
    prepared_ = std::move(name);
}

void Scene::changeScene() {
    // Kept root objects pass into the next scene. The index stays usable if objects_ grows during
    // destroy.
    for (size_t i = 0; i < objects_.size(); ++i)
        if (!objects_[i]->parent() && !objects_[i]->kept_) objects_[i]->destroy();
    bury();
    activeName_ = std::move(next_);
    // A moved-from string need not be empty, and endFrame would change the scene again. Cleared
    // before the recipe runs, so that a load made by the recipe holds for the next endFrame.
    next_.clear();
    prepared_.clear();
    isMatch = false;
    {
        // The block ends the birth before runStarts, so the whole scene is created and enabled
        // before its first start.
        Birth birth(*this);
        scenes_.at(activeName_)(*this);
    }
    runStarts();
}

/// Who dies is young as a rule, so the thousands of objects of the world before him needn't be looked through.
void Scene::bury() {
    deadComponents_.clear();
    const auto isOlder = [this](const auto& object) { return object->number_ < oldestDead_; };
    // A binary search, possible because numbers rise along objects_. If the oldest dead is number
    // 4990 of 5000, only the objects from there on are checked.
    const auto first = std::partition_point(objects_.begin(), objects_.end(), isOlder);
    objects_.erase(std::remove_if(first, objects_.end(), [](const auto& object) { return object->isDestroyed(); }),
                   objects_.end());
    oldestDead_ = nobody;
}

}  // namespace platform
