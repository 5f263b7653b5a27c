#pragma once

#include <optional>
#include <vector>

#include "core/game.h"

namespace game {

class Grid;

/// Plays a run as a person does: by keys alone, and from what the screen and the streets ahead show. It looks, chooses
/// a way, holds keys, and sees nothing new until its next look. Works in any engine that plays `gameScene`.
class RobotPlayer {
public:
    /// What tells one player from another.
    struct Skill {
        float reaction;   ///< s from one look to the next
        float foresight;  ///< units of the way ahead that are thought about
    };
    static constexpr Skill beginner{0.5f, 24}, good{0.2f, 40};

    explicit RobotPlayer(platform::Engine& engine, const Skill& skill = good, uint64_t seed = 1)
        : engine_(engine), skill_(skill), random_(seed) {}

    std::vector<Ref<SceneObject>> hunters;  ///< flees from them while they show on the screen
    bool followsArrow = false;              ///< goes where the arrow of an event points
    Ref<SceneObject> prey;                  ///< would like to get to it, wherever it is

    void play();   ///< before each frame
    void letGo();  ///< takes the hands off the keys
    void stop();   ///< brakes, until the vehicle stands

private:
    /// Straight on for a while, then along a street.
    struct Way {
        float heading = 0, bend = 0, street = 0;  // degrees, units until the bend, degrees
        float worth = -1e9f;
    };
    /// Holds one key at most.
    struct Hand {
        platform::Key key = platform::Key::other;  // other: none
        double until = 0;                          // s of game time at which it lets go
    };

    void pressOn();

    // --- eyes
    void look(const SceneObject& vehicle);
    void lookForHunters();
    float freeWay(const SceneObject& vehicle, const vec3& from, float heading) const;
    bool isWet(const vec3& place, const vec3& side) const;
    float ground(const vec3& place) const;

    // --- head
    Way chooseWay(const SceneObject& vehicle);
    float gain(const vec3& from, const vec3& to) const;
    void changeMood();
    float taste(const Way& way, float ahead) const;
    float missesGoal(const vec3& place, const Way& way) const;
    float judge(const vec3& from, float heading, float length) const;
    bool isStuck(const SceneObject& vehicle);
    bool standsBeforeWater(const SceneObject& vehicle) const;

    // --- hands
    void drive(const SceneObject& vehicle, const Way& way);
    bool slidesIntoWater(const vec3& place, const vec3& velocity) const;
    void backOut(const SceneObject& vehicle, const Way& way);
    void hold(Hand& hand, platform::Key key, float time);
    void letGo(Hand& hand);

    platform::Engine& engine_;
    Skill skill_;
    platform::Random random_;  // its own, so that it changes nothing in the game
    Hand pedals_, wheel_;
    double nextLook_ = 0;  // s of game time, as all that follow

    Ref<Grid> map_;
    std::vector<vec3> seenHunters_, seenMines_;  // where they are
    std::optional<vec3> goal_;                   // where the arrow points

    float street_ = 0;  // degrees: the heading after the next bend, so that it keeps to what it has chosen
    int mood_ = 0;      // -1 would like to turn left, 1 right, 0 to go on
    double moodEnds_ = 0;

    vec3 lastPlace_{0};    // where it last got on
    double lastMove_ = 0;  // and when
    double lastBacked_ = 0;
    int attempts_ = 0;  // to get out of the same corner
};

}  // namespace game
