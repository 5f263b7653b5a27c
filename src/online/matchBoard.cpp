#include "online/matchBoard.h"

#include <algorithm>
#include <string>
#include <utility>

#include "core/onlinePart.h"
#include "online/arrowManager.h"
#include "online/matchScores.h"
#include "online/networkMainData.h"
#include "online/networkManagerRooms.h"
#include "online/playerValue.h"
#include "platform/widgets/rectTransform.h"
#include "platform/widgets/text.h"
#include "run/gameManager.h"
#include "services/localStringsMP.h"
#include "ui/gameGUI.h"

namespace game {

namespace {

const vec4 meColor(1, 0.8f, 0.2f, 1), othersColor(1);
constexpr float totalSizeBar = 177.0349f;  // units
constexpr double taskShows = 5;            // s after the start, or after it has changed
constexpr int timesToTell = 2;             // what the police do; roles can change hands every few seconds

/// Marks cut a bar into equal parts, one for each of a side. One alone needs none.
void cut(const LayoutField& bar, int players, float way) {
    const auto& marks = bar->children();
    for (int k = 0; k < static_cast<int>(marks.size()); ++k) {
        marks[k]->setActive(k + 1 < players);
        if (k + 1 >= players) continue;
        const float place = totalSizeBar * static_cast<float>(k + 1) / static_cast<float>(players);
        marks[k]->get<platform::RectTransform>()->setAnchoredPosition({way * place, 0});
    }
}

}  // namespace

/// Counted here: on a slow machine the match may load before the lobby is through with its show.
void matchBoard::onStart() {
    const auto* lobby = onlinePart<networkManagerRooms>(scene());
    if (!lobby) return;
    const auto players = static_cast<int>(engine().network.rooms.players().size());
    const auto wanted = static_cast<int>(lobby->publicWantedIDs.size());
    cut(copBars, players - wanted, 1);
    cut(wantedBars, wanted, -1);
}

void matchBoard::onFrame() {
    const auto* match = onlinePart<networkMainData>(scene());
    for (const LayoutField* shown : {&mpPanel, &teams}) shown->show(match && match->isPlaying);
    if (!match) return;
    showTask(*match);
    if (match->isPlaying) showScores();
}

/// First on a large card, so that nobody has to find out what he is by being chased, and again when he waits for a new
/// vehicle because he was caught; later in a line, when it has changed. The police go for what the largest arrow points
/// at: a wanted player, or a role that lies on the ground.
void matchBoard::showTask(const networkMainData& match) {
    const double now = engine().clock.now();
    const auto* run = find<gameManager>("gameManager");
    const auto* roles = find<arrowManager>("arrowManager");
    const bool isWanted = match.isCurrentlyWanted();
    const bool isHidden = !run || run->mpFinished || get<gameGUI>()->pause;  // behind the map
    const bool isCaught = std::exchange(wasWanted_, isWanted) && !isWanted;
    hasLostRole_ = run && run->isGameOver && (hasLostRole_ || isCaught);
    const bool isOnCard = !match.isPlaying || (hasLostRole_ && timerIcon.isShown());
    roleOfWanted.show(isOnCard && !isHidden && isWanted);
    roleOfPolice.show(isOnCard && !isHidden && !isWanted);
    const LayoutField* task = isWanted                                ? &taskAsWanted
                              : roles && roles->closestIsWantedItem() ? &taskToFetch
                                                                      : &taskAsPolice;
    if (match.isPlaying && task != std::exchange(task_, task)) {
        taskSince_ = now;
        ++timesTold_[task];
    }
    if (hasLostRole_) taskSince_ = now;
    const bool isNews = now < taskSince_ + taskShows && (isWanted || timesTold_[task] <= timesToTell);
    const bool isShown = !isOnCard && !isHidden && isNews;
    for (const LayoutField* each : {&taskAsWanted, &taskAsPolice, &taskToFetch}) each->show(isShown && each == task);
}

void matchBoard::showScores() {
    const auto& scores = *onlinePart<matchScores>(scene());
    shownScore_ += (static_cast<float>(scores.myScore) - shownScore_) * std::min(4 * engine().clock.frameTime(), 1.0f);
    myScoreMP.write(std::to_string(static_cast<int>(shownScore_ + 0.5f)));

    const auto* texts = find<localStringsMP>("gameSettings");
    const platform::RoomPlayer* me = engine().network.rooms.me();
    const auto& rows = scoreGuiItems->children();
    const auto write = [&](size_t row, size_t place) {
        const matchScores::Row& entry = scores.table[place];
        const bool isMine = me && entry.userID == me->userID;
        auto* text = rows[row]->getInChildren<platform::Text>(true);
        text->text = std::to_string(place + 1) + " " +
                     (isMine && texts ? texts->meString : shownName(engine(), entry.name)) + " " +
                     std::to_string(isMine ? scores.myScore : entry.score);
        text->colour = isMine ? meColor : othersColor;
        rows[row]->setActive(true);
        return isMine;
    };
    constexpr size_t best = 3;
    bool isAmongThem = false;
    for (size_t place = 0; place < std::min(best, scores.table.size()); ++place) isAmongThem |= write(place, place);
    rows[best]->setActive(false);
    for (size_t place = best; place < scores.table.size() && !isAmongThem; ++place)
        if (me && scores.table[place].userID == me->userID) write(best, place);
    crownIcon.show(!scores.table.empty());
    const auto* leader = rows[0]->get<platform::Text>();
    if (auto* place = leader && crownIcon ? crownIcon->get<platform::RectTransform>() : nullptr)
        place->setAnchoredPosition({leader->shownWidth() + 14, place->anchoredPosition().y});
}

}  // namespace game
