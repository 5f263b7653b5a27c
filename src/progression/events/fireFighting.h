#pragma once

#include <vector>

#include "progression/events/activityEvent.h"

namespace game {

/// Six fires in the industry, and a fire engine whose cannon finds the nearest by itself.
class fireFighting : public activityEvent {
public:
    fireFighting();

    Template firePrefab = nullptr;  ///< scene value: burns as long as its particles come

    int duration() const override { return 60; }
    bool canBegin() const override;
    void begin() override;
    void play() override;
    SceneObject* goal() override { return fireTarget_; }
    void end() override;

private:
    std::vector<vec3> pickPlaces() const;
    bool isWithinReach(std::vector<vec3> places) const;
    SceneObject* findClosestFireTarget() const;
    void spray(bool on);
    void aim(const vec3& at, float quick);  ///< 1/s
    void douse(SceneObject& fire);
    int fireOutCount() const;

    std::vector<Ref<SceneObject>> fireObjects_;  // the six, burning or out
    Ref<SceneObject> fireTarget_;                // the nearest that burns
    vec3 aim_{0};                                // where the cannon points
};

}  // namespace game
