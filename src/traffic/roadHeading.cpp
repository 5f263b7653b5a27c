/*
 * Picks the next cell and heading for a car from the road cells around it: first which ways are
 * open, then one of them by lane and chance.
 */
#include "traffic/roadHeading.h"

#include "platform/random.h"
#include "world/generation/Grid.h"

namespace game {

RoadTarget nextRoadTarget(const Grid& grid, const RoadTarget& from, bool inLeftLane, platform::Random& random) {
    const Cell here = from.cell, ahead = from.heading.ahead(), toRight = from.heading.right().ahead();
    const Cell farLeft = here - toRight - toRight;
    const auto isRoad = [&](Cell cell) { return bool(grid.wegMatrix(cell.i, cell.j)); };

    // Roads are two cells wide: one to the right begins beside this cell, one to the left beyond the other lane.
    const bool canLeft = isRoad(farLeft) && !isRoad(farLeft + ahead);
    // A turn must end in the right lane of the other road. Heading 0 at (10, 10), right needs road
    // at (9, 10) but none at (9, 11); left needs (12, 10) without (12, 9).
    const bool canRight = isRoad(here + toRight) && !isRoad(here + toRight - ahead);
    const bool canStraight =
        isRoad(here + ahead + ahead) || (isRoad(here + ahead) && (!isRoad(here + toRight) || !isRoad(here - toRight)));
    const int count = canLeft + canRight + canStraight;
    const auto isLikely = [&] { return random.range(0, 100) <= 50; };

    // The lane's own turn stands unless a branch below replaces it; with only left and right open
    // it is certain.
    enum { left, right, straight } turn = inLeftLane ? left : right;
    if (count == 1) {
        turn = canLeft ? left : canRight ? right : straight;
    } else if (count == 2 && canStraight) {
        const bool ownTurn = inLeftLane ? canLeft : canRight;
        if (!ownTurn || isLikely()) turn = straight;
    } else if (count != 2 && !isLikely()) {
        turn = straight;
    }
    if (turn == straight) return {here + ahead, from.heading};
    if (turn == right) return {here + toRight, from.heading.right()};
    return {farLeft, from.heading.left()};
}

}  // namespace game
