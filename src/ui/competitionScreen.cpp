/*
 * Rebuilds the competition's list each time it is enabled, merging the player's row into the
 * opponents by rank. Then the view is set below that row and each frame moves it closer, until it
 * arrives or the player scrolls by hand. Once the competition is finished, the player's row
 * becomes the one that claims the reward.
 */
#include "ui/competitionScreen.h"

#include <algorithm>
#include <cmath>

#include "platform/animation/animator.h"
#include "platform/widgets/canvas.h"
#include "platform/widgets/rectTransform.h"
#include "platform/widgets/selectable.h"
#include "ui/dailyCompetition.h"
#include "ui/gameGUI.h"
#include "ui/setupLeaderboardItem.h"

namespace game {

namespace {
constexpr float pitch = 62;  // units from row to row
}

void competitionScreen::setupLeaderboardGui() {
    auto* gui = find<gameGUI>("mainGui");
    auto* competition = gui ? gui->get<dailyCompetition>() : nullptr;
    if (!competition) return;
    const bool isFinished = competition->checkCompFinished();
    const int own = competition->currentRank();
    timeText.write(isFinished ? gui->claimRewardString : gui->timeLeftString + " " + competition->timeLeft());

    // A copy of the list, since destroying rows may change the holder's own children while the
    // loop runs.
    const std::vector<SceneObject*> old = leaderboardHolder->children();
    for (SceneObject* row : old) row->destroy();
    const auto& opponents = competition->opponents();
    // Runs one past the opponents, because the player takes a row too. A player who beats nobody
    // comes last.
    for (int rank = 0; rank <= static_cast<int>(opponents.size()); ++rank) {
        SceneObject* row = addRow(rank == own && isFinished ? "screens/competitionClaim" : "screens/competitionRow");
        auto* item = row ? row->get<setupLeaderboardItem>() : nullptr;
        if (!item) return;
        if (rank != own) {
            // Below the player the ranks are one ahead of the opponents: with own 3, rank 2 shows
            // opponent 2 and rank 4 shows opponent 3.
            item->setupItem(rank, opponents[rank < own ? rank : rank - 1],
                            isFinished ? setupLeaderboardItem::Who::otherAfterwards : setupLeaderboardItem::Who::other);
            continue;
        }
        ownRow_ = row;
        if (isFinished)
            item->setupClaim(rank, gui->claimRewardString);
        else
            item->setupItem(competition->shownRank(),
                            {gui->meString, engine().store.getInt("dailyScore"), {gui->usedRarity, gui->usedNumber}},
                            setupLeaderboardItem::Who::player);
    }
    beginGliding(own);
    if (isFinished && gui->usesController()) engine().interface.selection.set(ownRow_.get());
}

SceneObject* competitionScreen::addRow(const char* path) {
    SceneObject* row = scene().spawn(engine().resources.load(path));
    if (row) row->setParent(leaderboardHolder, false);
    return row;
}

// --- gliding

/// From twenty rows further down up to the player's, which comes to lie in the middle.
void competitionScreen::beginGliding(int rank) {
    if (auto* canvas = object().getInParents<platform::Canvas>()) canvas->layOut();  // the list knows its length then
    auto& view = *leaderboardHolder->getInParents<platform::ScrollView>();
    const float middle = (view.rect().size().y - pitch) / 2;
    // In a view 620 high, middle is 279: rank 10 gives 620 - 279 = 341, while rank 2 would give
    // -155 and stays at the top, 0.
    glidesTo_ = std::clamp(static_cast<float>(rank) * pitch - middle, 0.0f, view.range().y);
    view.setOffset({0, glidesTo_ + 20 * pitch});
    // Read back, as the view may not have taken the offset as asked; a difference would pass for a
    // movement by hand.
    glided_ = view.offset().y;
    isGliding_ = true;
}

void competitionScreen::onFrame() {
    if (!isGliding_) return;
    auto& view = *leaderboardHolder->getInParents<platform::ScrollView>();
    constexpr float near = 31;  // units
    // This is the only writer of glided_, so an offset more than a unit away from it was changed
    // from elsewhere, and the glide yields.
    const bool isMovedByHand = std::abs(view.offset().y - glided_) > 1;
    const float left = glidesTo_ - view.offset().y;
    if (isMovedByHand || std::abs(left) < 1) isGliding_ = false;
    if (!isGliding_) return;
    // Covers a share of what is left, about a thirtieth at 60 frames a second. The cap of 1 keeps
    // a long frame from overshooting.
    view.setOffset({0, view.offset().y + left * std::min(1.0f, 2 * engine().clock.realFrameTime())});
    glided_ = view.offset().y;
    auto* animator = ownRow_ ? ownRow_->get<platform::Animator>() : nullptr;
    // True only in the frame that crosses the threshold, which is half a row, so the row pops
    // once.
    if (animator && std::abs(left) >= near && std::abs(glidesTo_ - glided_) < near) animator->setTrigger("pop");
}

}  // namespace game
