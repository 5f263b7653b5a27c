#include "ui/dailyCompetition.h"

namespace game {

void dailyCompetition::generateRandomNameListAndSaveWithScores() {
    notBuilt(*this);
}
void dailyCompetition::setupLeaderboardGui() {
    notBuilt(*this);
}
void dailyCompetition::setLeaClaimButton() {
    notBuilt(*this);
}

}  // namespace game
