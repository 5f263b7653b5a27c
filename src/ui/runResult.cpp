/*
 * Follows the purse until the run is over, then shows the points and the difference: 120 coins
 * before and 150 after give "+30".
 */
#include "ui/runResult.h"

#include <algorithm>

#include "core/purse.h"
#include "core/run.h"

namespace game {

void runResult::onFrame() {
    const auto* run = find<Run>("gameManager");
    if (!run || run->isGameOver) return;
    after_ = coins(engine());
    if (!run->isGameStarted) before_ = after_;
}

void runResult::show(int points) {
    resultScore.write(std::to_string(points));
    resultCoins.write("+" + std::to_string(std::max(after_ - before_, 0)));
    result.show(true);
}

}  // namespace game
