#pragma once

#include <gtest/gtest.h>

#include <cmath>
#include <functional>
#include <glm/geometric.hpp>
#include <string>
#include <vector>

#include "people/person.h"
#include "platform/animation/animator.h"

namespace game {

/// Where somebody goes from now on and what one sees of him, every quarter of a second. Two lives that begin alike are
/// compared by it.
class Walk {
public:
    Walk(person& who, float seconds, const std::function<void(float)>& pass) {
        SceneObject& body = who.object();
        for (float time = 0; time < seconds; time += 0.25f) {
            pass(0.25f);
            moments_.push_back({body.position(), body.angles().y,
                                body.findTagged("pelvis", true)->position().y - body.position().y,
                                body.getInChildren<platform::Animator>()->state()});
        }
    }
    const std::string& lastMove() const { return moments_.back().move; }

    void expectLike(const Walk& other) const {
        for (size_t n = 0; n < moments_.size(); ++n) {
            SCOPED_TRACE("after " + std::to_string(0.25f * static_cast<float>(n + 1)) + " s");
            const Moment &now = moments_[n], &then = other.moments_[n];
            EXPECT_LT(glm::distance(now.place, then.place), 0.3f);
            EXPECT_LT(std::abs(platform::angleBetween(now.yaw, then.yaw)), 15);
            EXPECT_NEAR(now.hips, then.hips, 0.1f);
            const auto goesOn = [&](size_t moment) {  // moves change a little earlier or later
                return moment < moments_.size() && other.moments_[moment].move == then.move;
            };
            if (goesOn(n - 1) && goesOn(n + 1)) EXPECT_EQ(now.move, then.move);
            if (testing::Test::HasFailure()) return;  // what follows is only its consequence
        }
    }

private:
    struct Moment {
        vec3 place;
        float yaw, hips;  // degrees; units above his feet
        std::string move;
    };
    std::vector<Moment> moments_;
};

}  // namespace game
