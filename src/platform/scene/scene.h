#pragma once

#include <climits>
#include <deque>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "platform/scene/component.h"
#include "platform/scene/routine.h"
#include "platform/scene/sceneObject.h"

namespace platform {

/// A template: a recipe that builds a fresh object with its parts and references. Recipes live as long as the engine;
/// a null template is "none".
struct Recipe {
    std::string path;
    std::function<void(SceneObject& root)> build;
};
using Template = const Recipe*;

/// All living objects of one game, their calls in order, and the named scenes they come from.
class Scene {
public:
    explicit Scene(Engine& engine) : engine_(engine) {}
    ~Scene();

    Engine& engine() const { return engine_; }

    /// A new object, active, without components.
    SceneObject& make(std::string name, SceneObject* parent = nullptr);
    /// The same for what others find by its tag, which serves as its name too.
    SceneObject& makeTagged(const std::string& tag, SceneObject* parent = nullptr);

    /// Builds a template at a place. `setUp` sets the maker's fields (identity, owner, network id) before anything of
    /// the new object runs. None gives none.
    SceneObject* spawn(Template recipe, const vec3& position = vec3(0), const quat& rotation = noRotation,
                       const std::function<void(SceneObject&)>& setUp = {});

    /// While a Birth stands, new objects only take shape; when the outermost ends, their creation steps run, then their
    /// enable steps.
    class Birth {
    public:
        explicit Birth(Scene& scene) : scene_(scene) { ++scene_.births_; }
        ~Birth() { scene_.endBirth(); }
        Birth(const Birth&) = delete;

    private:
        Scene& scene_;
    };

    // --- searches: active objects only, in order of creation
    SceneObject* findTagged(std::string_view tag) const;
    std::vector<SceneObject*> allTagged(std::string_view tag) const;
    template <class T>
    T* find(std::string_view tag) const {
        SceneObject* object = findTagged(tag);
        return object ? object->get<T>() : nullptr;
    }
    template <class T>
    std::vector<T*> all() const {
        std::vector<T*> found;
        for (const auto& object : objects_)
            if (object->isActive() && !object->isDestroyed())
                for (const auto& component : object->components())
                    if (T* match = dynamic_cast<T*>(component.get())) found.push_back(match);
        return found;
    }
    size_t objectCount() const { return objects_.size(); }

    // --- named scenes
    void define(std::string name, std::function<void(Scene&)> recipe);
    bool isDefined(const std::string& name) const { return scenes_.count(name) > 0; }
    /// Replaces all objects but the kept ones, at the end of this frame.
    void load(std::string name);
    /// Prepares a scene while play goes on; nothing of it exists before `activatePrepared`.
    void prepare(std::string name);
    void activatePrepared() { load(prepared_); }
    bool isMatch = false;  ///< several games share this scene in an online match; set by its recipe
    bool isLoading() const { return !next_.empty(); }              ///< this scene goes at the end of the frame
    const std::string& activeName() const { return activeName_; }  ///< name of the scene that stands

    // --- called by the engine, in this order each frame
    void physicsCalls();
    void afterPhysicsStep();
    void frameCalls();
    void lateCalls();
    void endFrame();
    void applicationPause(bool paused);

private:
    friend class Component;
    friend class SceneObject;

    struct Pending {
        double due;  // s of game time
        long frame;  // of the arming; a call never runs in the same frame
        Ref<Component> component;
        DelayedCall call;
    };
    struct Running {
        RoutineId id;
        Ref<Component> component;
        Routine routine;
        double due = 0;
        long frame = 0;
        unsigned long waitNumber = 0;  // waits of one kind end in the order in which they began
        bool ended = false;
    };
    /// Components in the order of their enabling; a gap is closed after the round in which it came about.
    struct CallList {
        std::vector<Component*> components;
        bool hasGaps = false;
        void add(Component* component) { components.push_back(component); }
        void remove(Component* component);
        template <class Call>
        void callAll(Call&& call);
    };

    void endBirth();
    void wake(const std::vector<Ref<Component>>& components);
    void setLive(Component& component, bool live);
    void runStarts();
    void runDelayedCalls();
    void advance(Running& running);
    template <class IsDue>
    void resumeRoutines(IsDue&& isDue);
    void endRoutinesOf(Component& component, RoutineId only = 0);
    void changeScene();
    void bury();
    void index(SceneObject& object);
    void unindex(SceneObject& object);

    Engine& engine_;
    std::vector<std::unique_ptr<SceneObject>> objects_;       // in order of creation
    std::vector<std::unique_ptr<Component>> deadComponents_;  // removed from objects that live on
    unsigned long created_ = 0;
    static constexpr unsigned long nobody = ULONG_MAX;
    unsigned long oldestDead_ = nobody;  // the number of the first object that is to be buried
    std::map<std::string, std::vector<SceneObject*>, std::less<>> tags_;

    int births_ = 0;
    std::vector<Ref<Component>> newborn_;
    std::vector<Ref<Component>> toStart_;
    CallList physicsList_, frameList_, lateList_;

    std::vector<Pending> delayed_;
    std::deque<Running> routines_;  // a deque: a routine may start others while it runs
    RoutineId lastRoutine_ = 0;
    unsigned long waits_ = 0;

    std::unordered_map<std::string, std::function<void(Scene&)>> scenes_;
    std::string activeName_, next_, prepared_;
};

template <class T>
T* Component::find(std::string_view tag) const {
    return scene().find<T>(tag);
}

}  // namespace platform
