#pragma once

#include <array>
#include <glm/geometric.hpp>

#include "core/game.h"
#include "world/generation/worldMap.h"

namespace game {

class copsManager;

/// The ways to whom the police hunt, from everywhere around him: along the streets, not through yards. One search
/// serves all who drive.
class chaseWays : public Component {
public:
    static constexpr int reach = 8;  ///< cells to each side of the hunted that are known

    /// Units to drive from a place; infinite where no way leads from there.
    float length(const vec3& from) const;
    /// Where to steer from there: the farthest place of the way that can be reached straight ahead.
    vec3 next(const vec3& from) const;
    /// Nothing but open ground lies between two places.
    bool isOpen(const vec3& from, const vec3& to) const;
    /// Units from a place to the water in a direction; infinite when it is farther away than asked.
    float dryWay(const vec3& from, const vec3& direction, float farthest) const;

    /// Units/s at which the hunted gets on, taken over some time: who only shunts to and fro has stopped.
    float headway() const { return glm::length(pace); }
    /// He plays for the first time and has not driven off yet: he may stand and read how, as long as he likes.
    bool isNewcomer() const { return isNew; }

    void onCreate() override;
    void onFrame() override;

private:
    static constexpr int side = 2 * reach + 1;

    bool isWet(const vec3& place) const;
    int indexOf(const vec3& place) const;  // of its cell; -1 for those that are not known
    vec3 placeOf(int index) const;         // the middle of that cell
    void search(const vec3& goal);

    Ref<copsManager> police;
    vec3 pace{0};                           // his mean velocity
    bool isNew = false;                     // still a newcomer
    Cell middle{-1000, -1000};              // cell of the hunted
    std::array<float, side * side> effort;  // units of street that a unit of way through each cell is worth
    std::array<float, side * side> way;     // units of street from each cell
    std::array<int, side * side> after;     // the cell that follows on the way
};

}  // namespace game
