/*
 * Shows the state of a running match. onStart cuts the bars of both sides once, by the players in
 * the room at that moment. onFrame shows the panels while the match is on, and only then writes
 * the points and rows, anew in each frame. The rows follow the order of the table in matchScores.
 */
#include "online/matchBoard.h"

#include <algorithm>
#include <string>

#include "core/onlinePart.h"
#include "online/matchScores.h"
#include "online/networkMainData.h"
#include "online/networkManagerRooms.h"
#include "online/playerValue.h"
#include "platform/widgets/canvasGroup.h"
#include "platform/widgets/rectTransform.h"
#include "platform/widgets/text.h"
#include "services/localStringsMP.h"

namespace game {

namespace {

const vec4 meColor(1, 0.8f, 0.2f, 1), othersColor(1);
constexpr float totalSizeBar = 177.0349f;  // units

/// Marks cut a bar into equal parts, one for each of a side. One alone needs none.
void cut(const LayoutField& bar, int players, float way) {
    const auto& marks = bar->children();
    for (int k = 0; k < static_cast<int>(marks.size()); ++k) {
        marks[k]->setActive(k + 1 < players);
        if (k + 1 >= players) continue;
        // Reached only with two players or more, so it never divides by zero. Four players get
        // marks at about 44.3, 88.5 and 132.8; a `way` of -1 mirrors them to the other side.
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
    // Whoever is not among these ids counts for the other side: five players with one wanted make
    // bars of 4 and 1.
    const auto wanted = static_cast<int>(lobby->publicWantedIDs.size());
    cut(copBars, players - wanted, 1);
    cut(wantedBars, wanted, -1);
}

void matchBoard::onFrame() {
    const auto* match = onlinePart<networkMainData>(scene());
    const bool isPlaying = match && match->isPlaying;
    for (const LayoutField* shown : {&mpPanel, &teams}) shown->show(isPlaying);
    if (isPlaying) showScores();
}

void matchBoard::showScores() {
    const auto& scores = *onlinePart<matchScores>(scene());
    myScoreMP.write(std::to_string(static_cast<int>(scores.visualScoreCurrent)));
    auto& list = *scoreGuiItems->get<platform::CanvasGroup>();
    // Fades in within an eighth of a second once the table has two entries; nothing here fades it
    // out again.
    if (scores.table.size() > 1) list.alpha = std::min(list.alpha + 8 * engine().clock.frameTime(), 1.0f);

    const auto* texts = find<localStringsMP>("gameSettings");
    const auto* lobby = onlinePart<networkManagerRooms>(scene());
    const auto& rows = scoreGuiItems->children();
    // Fills a row from a place of the table and tells whether that is the player's own. The number
    // shown is the place's, not the row's.
    const auto write = [&](size_t row, size_t place) {
        const matchScores::Row& entry = scores.table[place];
        const bool isMine = entry.userID == engine().network.userID;
        auto* text = rows[row]->getInChildren<platform::Text>(true);
        text->text = std::to_string(place + 1) + " " +
                     (isMine && texts ? texts->meString : shownName(engine(), lobby->playerWith(entry.userID)->name)) +
                     " " + std::to_string(entry.score);
        text->colour = isMine ? meColor : othersColor;
        rows[row]->setActive(true);
        return isMine;
    };
    constexpr size_t best = 3;
    bool isAmongThem = false;
    for (size_t place = 0; place < std::min(best, scores.table.size()); ++place) isAmongThem |= write(place, place);
    // Hidden first, and shown again by `write` only if the player is below the best three: at
    // index 6 the fourth row begins with 7.
    rows[best]->setActive(false);
    for (size_t place = best; place < scores.table.size() && !isAmongThem; ++place)
        if (scores.table[place].userID == engine().network.userID) write(best, place);
    crownIcon.show(!scores.table.empty());
    const auto* leader = rows[0]->get<platform::Text>();
    // Comes after the rows are written, because the crown stands 14 units beyond the width of the
    // leader's present text. Its height stays.
    if (auto* place = leader && crownIcon ? crownIcon->get<platform::RectTransform>() : nullptr)
        place->setAnchoredPosition({leader->shownWidth() + 14, place->anchoredPosition().y});
}

}  // namespace game
