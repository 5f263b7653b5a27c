/*
 * Shows the open tab of the quest book as a list of cards. Every change, be it a tab, a claimed
 * reward or a turned screen, goes through build(), which destroys the old rows, sets up the grid,
 * adds cards in order of their state and then links the keys. Which tab is open is kept in the
 * questManager, so onEnable() must find that before anything is built. The first ready card met
 * while listing is remembered, and leadKeys() gives it the focus.
 */
#include "progression/questScreen.h"

#include <algorithm>
#include <utility>

#include "platform/widgets/canvas.h"
#include "platform/widgets/gridLayout.h"
#include "platform/widgets/layout.h"
#include "platform/widgets/scrollView.h"
#include "platform/widgets/selectable.h"
#include "progression/questManager.h"
#include "progression/timedGifts.h"
#include "services/inputRouter.h"
#include "ui/gameGUI.h"

namespace game {

namespace {

constexpr std::string_view secretName = "^ ^ ^", secretProgress = "^ ^ ^ * ^ ^ ^";

// Serves main and side quests alike. With a progress of 3 and a target of 4 the card reads "3* 4"
// and its bar is 0.75 full.
template <class Quest>
QuestCard cardOf(const Engine& engine, const Quest& quest, const QuestStanding& standing) {
    QuestCard card{.name = nameOf(engine, quest),
                   .progress = std::to_string(standing.progress) + "* " + std::to_string(standing.target),
                   .share = static_cast<float>(standing.progress) / static_cast<float>(standing.target),
                   .rewardLevel = quest.rewardLevel};
    switch (standing.state) {
        case QuestStanding::ready:
            card.look = QuestCard::ready;
            break;
        case QuestStanding::claimed:
            card.look = QuestCard::claimed;
            // The bar is full whatever progress the book reports for a claimed quest.
            card.share = 1;
            card.progress = translatedNow(engine, 357, "claimed");
            break;
        case QuestStanding::toCome:
        // Quests to come and secret ones look the same: name and numbers are hidden, and just the
        // reward level is left to see.
        case QuestStanding::secret:
            card.look = QuestCard::secret;
            card.share = 0;
            card.name = secretName;
            card.progress = secretProgress;
            break;
        // A counting quest keeps what was set above, as counting is the look that a card begins
        // with.
        default:
            break;
    }
    return card;
}

}  // namespace

questScreen::questScreen() {
    offer("goToMainQuests", &questScreen::goToMainQuests);
    offer("goToSideQuests", &questScreen::goToSideQuests);
}

void questScreen::onEnable() {
    quests_ = find<questManager>("questManager");
    quests_->checkNotification();  // driving about before a run has gone on counting
    build();
}

void questScreen::goToMainQuests() {
    openTab(true);
}
void questScreen::goToSideQuests() {
    openTab(false);
}
// The choice is written to the manager, where build() reads it and where it outlasts this screen.
void questScreen::openTab(bool mainQuests) {
    quests_->isOnMainQuests = mainQuests;
    build();
}

void questScreen::build() {
    const QuestBook book(engine());
    showTab(mainQuestButton, notyMain, quests_->isOnMainQuests, book.readyMainQuests());
    showTab(sideQuestButton, notySide, !quests_->isOnMainQuests, book.readySideQuests() + book.readyGifts());

    SceneObject& list = *questContentHolder;
    // A copy, so that destroying rows can't disturb the list that the loop walks through.
    const std::vector<SceneObject*> old = list.children();
    for (SceneObject* row : old) row->destroy();
    arrangeCards(*list.get<platform::GridLayout>());
    // Must be empty before the lists are made, because add() fills it just once. Otherwise it
    // would still stand for a card of the old list.
    firstReady_ = nullptr;
    quests_->isOnMainQuests ? listMainQuests(book) : listSideQuests(book);
    if (auto* canvas = object().getInParents<platform::Canvas>()) canvas->layOut();  // the list knows its length then
    // Back to the top, after the layout has measured the new rows.
    list.getInParents<platform::ScrollView>()->setOffset(vec2(0));
    leadKeys();
}

/// Upright, everything is larger and stands in one column.
void questScreen::arrangeCards(platform::GridLayout& grid) {
    // Side quests on a wide screen stand in two columns of 250. Main quests there have one column
    // of 500, moved in by 28, and an upright screen has one of 474. A square screen counts as
    // wide.
    const vec2 screen = engine().interface.screenSize();
    isUpright_ = screen.y > screen.x;
    const bool inPairs = !quests_->isOnMainQuests && !isUpright_;
    grid.columns = inPairs ? 2 : 1;
    grid.cellSize = {inPairs ? 250 : isUpright_ ? 474 : 500, 60};
    grid.padding.left = quests_->isOnMainQuests && !isUpright_ ? 28 : 0;
}

/// The player may turn his screen.
void questScreen::onFrame() {
    const vec2 screen = engine().interface.screenSize();
    // build() stores the new orientation through arrangeCards(), so one turn of the screen
    // rebuilds the list once and not in each frame.
    if (isUpright_ != (screen.y > screen.x)) build();
}

/// Keys that follow a hand begin at the way back, as on other screens. Who has come for a present isn't led out.
void questScreen::onLateFrame() {
    // The exchange yields the state of the last frame while storing the present one, so the rest
    // happens just in the frame in which keys take over.
    const bool hadKeys = std::exchange(usesKeys_, usesKeys());
    const LayoutField* back = usesKeys_ && !hadKeys ? wayBack() : nullptr;
    // The focus moves only if it lies on the way back. A selection that the player has put
    // elsewhere stays.
    if (back && engine().interface.selection.is(back->get())) leadKeys();
}

bool questScreen::usesKeys() const {
    const auto* input = find<inputRouter>("controllerManager");
    return input && input->hasUsedController;
}

const LayoutField* questScreen::wayBack() const {
    auto* gui = find<gameGUI>("mainGui");
    return gui ? gui->field("returnBtn") : nullptr;
}

// The open tab is 10 taller and sits 5 lower. With the pivot in its middle, one edge stays in
// place: 34.5 + 40 and 39.5 + 35 are both 74.5.
void questScreen::showTab(const LayoutField& tab, const LayoutField& badge, bool isOpen, int waiting) {
    auto& rect = *tab->get<platform::RectTransform>();
    rect.setSize({160, isOpen ? 80 : 70});
    rect.setAnchoredPosition({rect.anchoredPosition().x, isOpen ? 34.5f : 39.5f});
    platform::setFace(*tab->get<platform::Selectable>(), isOpen ? "tab.open" : "tab");
    badge.count(waiting);
}

/// What is ready has the focus, else the way back. From both, keys come to the tab that isn't open.
void questScreen::leadKeys() {
    // The tab that is closed now, as the open one needs no way to it.
    platform::Selectable& other =
        *(quests_->isOnMainQuests ? sideQuestButton : mainQuestButton)->get<platform::Selectable>();
    const LayoutField* back = wayBack();
    if (auto* way = back ? (*back)->get<platform::Selectable>() : nullptr)
        way->navigation.down = way->navigation.right = other;
    // Without a ready card this sets an empty link, which also removes one to a card of the former
    // list.
    for (const LayoutField* tab : {&mainQuestButton, &sideQuestButton})
        (*tab)->get<platform::Selectable>()->navigation.down = firstReady_;
    if (firstReady_) firstReady_->navigation.up = firstReady_->navigation.left = other;
    // The links above are made in any case, so they are there when keys come into use later. The
    // focus is moved just for players who use keys now.
    if (!usesKeys()) return;
    if (firstReady_)
        engine().interface.selection.set(firstReady_.get());
    else if (back)
        back->select();
}

// --- lists

void questScreen::listMainQuests(const QuestBook& book) {
    using State = QuestStanding::State;
    const auto& quests = book.table().mainQuests;
    // Looks before a heading is added, so that "coming soon" doesn't stand over nothing.
    const auto has = [&](State state) {
        for (size_t id = 0; id < quests.size(); ++id)
            if (book.main(static_cast<int>(id)).state == state) return true;
        return false;
    };
    const auto list = [&](State state) {
        for (int id = 0; id < static_cast<int>(quests.size()); ++id)
            if (const QuestStanding standing = book.main(id); standing.state == state)
                add(cardOf(engine(), quests[id], standing), id, true);
    };
    // Each call goes through all quests and picks one state, so within a group the cards stand by
    // their numbers.
    list(State::ready);
    list(State::counting);
    if (has(State::toCome)) addRow("screens/comingSoon");
    list(State::toCome);
    if (has(State::ready) || has(State::claimed)) addRow("screens/claimed");  // where the ready ones will go
    list(State::claimed);
}

// Called once for the ready gifts and once for the others, so that quests can be listed in
// between.
void questScreen::listGifts(bool ready) {
    for (const auto& [gift, id] : {std::pair{&dailyGift, dailyGiftCard}, {&hourlyGift, hourlyGiftCard}}) {
        if (gift->isReady(engine()) != ready) continue;
        // A ready gift counts as full, since the very first one is ready without its time having
        // passed. An hourly gift after 15 of 60 minutes fills 0.25 of its bar.
        const int passed = ready ? gift->minutes : gift->minutesPassed(engine());
        add({.name = translatedNow(engine(), gift->textID, gift->name),
             .progress = gift->progress(engine()),
             .share = static_cast<float>(passed) / static_cast<float>(gift->minutes),
             .rewardLevel = gift->level,
             .look = ready ? QuestCard::ready : QuestCard::counting},
            id, false);
    }
}

void questScreen::listSideQuests(const QuestBook& book) {
    const auto list = [&](QuestStanding::State state, const std::vector<int>& order) {
        for (const int id : order)
            if (const QuestStanding standing = book.side(id); standing.state == state)
                add(cardOf(engine(), book.table().sideQuests[id], standing), id, false);
    };
    // Ready quests are sorted by number, while counting and secret ones keep the order that the
    // book gives.
    std::vector<int> byNumber = book.sideQuestsInOrder();
    std::ranges::sort(byNumber);
    listGifts(true);
    list(QuestStanding::ready, byNumber);
    listGifts(false);
    list(QuestStanding::counting, book.sideQuestsInOrder());
    list(QuestStanding::secret, book.sideQuestsInOrder());
}

SceneObject* questScreen::addRow(const std::string& path) {
    SceneObject* row = scene().spawn(engine().resources.load(path));
    if (row) row->setParent(questContentHolder, false);
    return row;
}

// A row that can't be spawned, or has no card script, is left out without stopping the list.
void questScreen::add(QuestCard card, int id, bool isMain) {
    card.id = id;
    card.isMain = isMain;
    SceneObject* row = addRow("screens/questCard");
    auto* quest = row ? row->get<setupQuestScript>() : nullptr;
    if (!quest) return;
    quest->setupQuest(card);
    // Ready entries are listed first on both tabs, so this is the topmost key that opens a
    // present.
    if (card.look == QuestCard::ready && !firstReady_) firstReady_ = quest->canClaimButton->get<platform::Selectable>();
}

}  // namespace game
