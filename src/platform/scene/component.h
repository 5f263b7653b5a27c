#pragma once

#include <cstring>
#include <memory>
#include <string>
#include <string_view>
#include <type_traits>

#include "platform/ref.h"
#include "platform/scene/routine.h"
#include "platform/value.h"

namespace platform {

class Collider;
class Engine;
class Scene;
class SceneObject;
struct Contact;

/// Who moved an object: the rules (a body then teleports) or the physics.
enum class Mover { rules, physics };

/// A member operation without its type, for calls that wait in a queue.
struct DelayedCall {
    static constexpr size_t size = 16;  // a member pointer
    void (*invoke)(class Component&, const std::byte*) = nullptr;
    alignas(8) std::byte operation[size] = {};

    bool operator==(const DelayedCall& other) const {
        return invoke == other.invoke && std::memcmp(operation, other.operation, size) == 0;
    }
};

/// Behaviour attached to a scene object. A component overrides the calls that it wants; the others cost nothing.
///
/// Order of a life: onCreate (once, when the object is first active), onEnable (at each activation), onStart (once,
/// before the first frame), then the calls of each frame; onDisable (at each deactivation), onRemove.
class Component : public Referable {
public:
    Component();
    virtual ~Component();

    virtual void onCreate() {}
    virtual void onEnable() {}
    virtual void onStart() {}
    virtual void onPhysicsStep() {}  ///< every Clock::physicsStep of game time, before the bodies move
    virtual void onFrame() {}
    virtual void onLateFrame() {}  ///< after all frame calls and delayed calls
    virtual void onDisable() {}
    virtual void onRemove() {}

    virtual void onContact(const Contact&) {}  ///< two solid colliders begin to touch
    virtual void onTrigger(Collider&) {}       ///< a collider enters a trigger of this object, or the reverse
    virtual void onTriggerExit(Collider&) {}
    virtual void onApplicationPause(bool) {}      ///< the application goes to the background, or returns
    virtual void onMoved(SceneObject&, Mover) {}  ///< this object was moved, by a change of the given object's pose
    virtual void onLayerChange() {}
    virtual void onNewParent() {}  ///< this object, or one above it, hangs elsewhere; told to those that hear of moves

    /// Starts run in this order, the lowest first; equal ones in order of creation.
    virtual int startPriority() const { return 0; }

    SceneObject& object() const { return *object_; }
    Scene& scene() const;
    Engine& engine() const;

    /// The component's own switch; it is live when its object is active too.
    void switchOn(bool on);
    bool isOn() const { return on_; }
    bool isLive() const { return live_; }

    /// Calls a member operation after some seconds of game time; 0 means the next frame. Goes on while the object is
    /// switched off, may be pending several times, dies with the object.
    template <class C>
    void delay(void (C::*operation)(), float seconds) {
        delay(callOf(operation), seconds);
    }
    template <class C>
    void cancelDelayed(void (C::*operation)()) {
        cancelDelayed(callOf(operation));
    }
    void cancelDelayed();  ///< all of this component
    template <class C>
    bool isDelayed(void (C::*operation)()) const {
        return isDelayed(callOf(operation));
    }

    /// Starts a routine on this component.
    RoutineId run(Routine routine);
    void endRoutine(RoutineId routine);
    void endRoutines();
    bool isRunning(RoutineId routine) const;

    /// Offers an operation under a name, for calls that arrive from outside: animation events, buttons, other players.
    template <class C, class... Args>
    void offer(std::string name, void (C::*operation)(Args...)) {
        offer(std::move(name), byValues(static_cast<C*>(this), operation));
    }
    /// Calls an offered operation; false when there is none of that name.
    bool call(std::string_view name, const Values& arguments = {});

    /// The component on the first active object with this tag; none where there is none.
    template <class T>
    T* find(std::string_view tag) const;
    /// Another component of the same object.
    template <class T>
    T* get() const;

private:
    friend class Scene;
    friend class SceneObject;

    enum Calls : unsigned { physicsCall = 1, frameCall = 2, lateCall = 4, moveCall = 8 };
    /// Which of the frequent calls T or one of its bases overrides: such an operation has another class in its type.
    template <class T>
    static constexpr unsigned overriddenCalls() {
        using Plain = void (Component::*)();
        using Moved = void (Component::*)(SceneObject&, Mover);
        return (std::is_same_v<decltype(&T::onPhysicsStep), Plain> ? 0u : physicsCall) |
               (std::is_same_v<decltype(&T::onFrame), Plain> ? 0u : frameCall) |
               (std::is_same_v<decltype(&T::onLateFrame), Plain> ? 0u : lateCall) |
               (std::is_same_v<decltype(&T::onMoved), Moved> ? 0u : moveCall);
    }

    template <class C>
    static DelayedCall callOf(void (C::*operation)()) {
        static_assert(sizeof operation <= DelayedCall::size);
        DelayedCall call{[](Component& component, const std::byte* bytes) {
            void (C::*target)();
            std::memcpy(&target, bytes, sizeof target);
            (static_cast<C&>(component).*target)();
        }};
        std::memcpy(call.operation, &operation, sizeof operation);
        return call;
    }
    void delay(const DelayedCall& call, float seconds);
    void cancelDelayed(const DelayedCall& call);
    bool isDelayed(const DelayedCall& call) const;
    void offer(std::string name, std::function<void(const Values&)> operation);

    struct Offers;

    SceneObject* object_ = nullptr;
    std::unique_ptr<Offers> offers_;
    unsigned calls_ = 0;    // which of the frequent calls the class overrides
    int delayedCalls_ = 0;  // pending now
    int routines_ = 0;      // running now
    bool on_ = true, created_ = false, started_ = false, startQueued_ = false, live_ = false;
};

}  // namespace platform

#include "platform/scene/sceneObject.h"  // the operations above that look at objects
