#include "progression/questScreen.h"

#include <algorithm>

#include "platform/widgets/canvas.h"
#include "platform/widgets/gridLayout.h"
#include "platform/widgets/layout.h"
#include "platform/widgets/scrollView.h"
#include "platform/widgets/selectable.h"
#include "progression/timedGifts.h"
#include "services/inputRouter.h"

namespace game {

namespace {

constexpr std::string_view secretName = "^ ^ ^", secretProgress = "^ ^ ^ * ^ ^ ^";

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
            card.share = 1;
            card.progress = translatedNow(engine, 357, "claimed");
            break;
        case QuestStanding::toCome:
        case QuestStanding::secret:
            card.look = QuestCard::secret;
            card.share = 0;
            card.name = secretName;
            card.progress = secretProgress;
            break;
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
    const QuestBook book(engine());
    isOnMainQuests = book.readyMainQuests() > 0 || book.readySideQuests() + book.readyGifts() == 0;
    build();
}

void questScreen::goToMainQuests() {
    isOnMainQuests = true;
    build();
}
void questScreen::goToSideQuests() {
    isOnMainQuests = false;
    build();
}

void questScreen::build() {
    const QuestBook book(engine());
    showTab(mainQuestButton, notyMain, isOnMainQuests, book.readyMainQuests());
    showTab(sideQuestButton, notySide, !isOnMainQuests, book.readySideQuests() + book.readyGifts());

    SceneObject& list = *questContentHolder;
    const std::vector<SceneObject*> old = list.children();
    for (SceneObject* row : old) row->destroy();
    arrangeCards(*list.get<platform::GridLayout>());
    firstReady_ = nullptr;
    isOnMainQuests ? listMainQuests(book) : listSideQuests(book);
    if (auto* canvas = object().getInParents<platform::Canvas>()) canvas->layOut();  // the list knows its length then
    list.getInParents<platform::ScrollView>()->setOffset(vec2(0));
    leadKeys();
}

/// Main quests say what to do for them. Upright, everything is larger and stands in one column.
void questScreen::arrangeCards(platform::GridLayout& grid) {
    const vec2 screen = engine().interface.screenSize();
    isUpright_ = screen.y > screen.x;
    const bool inPairs = !isOnMainQuests && !isUpright_;
    grid.columns = inPairs ? 2 : 1;
    grid.cellSize = {inPairs ? 250 : isUpright_ ? 474 : 500, isOnMainQuests ? 82 : 60};
    grid.padding.left = isOnMainQuests && !isUpright_ ? 28 : 0;
}

/// The player may turn his screen.
void questScreen::onFrame() {
    const vec2 screen = engine().interface.screenSize();
    if (isUpright_ != (screen.y > screen.x)) build();
}

void questScreen::showTab(const LayoutField& tab, const LayoutField& badge, bool isOpen, int waiting) {
    auto& rect = *tab->get<platform::RectTransform>();
    rect.setSize({160, isOpen ? 80 : 70});
    rect.setAnchoredPosition({rect.anchoredPosition().x, isOpen ? 34.5f : 39.5f});
    platform::setFace(*tab->get<platform::Selectable>(), isOpen ? "tab.open" : "tab");
    badge.count(waiting);
}

/// From a tab down to what is ready, which has the focus.
void questScreen::leadKeys() {
    for (const LayoutField* tab : {&mainQuestButton, &sideQuestButton})
        (*tab)->get<platform::Selectable>()->navigation.down = firstReady_;
    if (!firstReady_) return;
    firstReady_->navigation.up = (isOnMainQuests ? mainQuestButton : sideQuestButton)->get<platform::Selectable>();
    const auto* input = find<inputRouter>("controllerManager");
    if (input && input->hasUsedController) engine().interface.selection.set(firstReady_.get());
}

// --- lists

void questScreen::listMainQuests(const QuestBook& book) {
    constexpr std::pair<QuestStanding::State, const char*> sections[] = {{QuestStanding::ready, nullptr},
                                                                         {QuestStanding::counting, nullptr},
                                                                         {QuestStanding::toCome, "screens/comingSoon"},
                                                                         {QuestStanding::claimed, "screens/claimed"}};
    for (const auto& [state, header] : sections) {
        bool isHeaded = !header;
        for (int id = 0; id < static_cast<int>(book.table().mainQuests.size()); ++id) {
            const QuestStanding standing = book.main(id);
            if (standing.state != state) continue;
            if (!std::exchange(isHeaded, true)) addRow(header);
            const mainQuest& quest = book.table().mainQuests[id];
            QuestCard card = cardOf(engine(), quest, standing);
            card.hint = translatedNow(engine(), quest.hint);
            add(std::move(card), id, true);
        }
    }
}

void questScreen::listGifts(bool ready) {
    for (const auto& [gift, id] : {std::pair{&dailyGift, dailyGiftCard}, {&hourlyGift, hourlyGiftCard}}) {
        if (gift->isReady(engine()) != ready) continue;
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
    listGifts(true);
    for (const auto state : {QuestStanding::ready, QuestStanding::counting, QuestStanding::secret}) {
        if (state == QuestStanding::counting) listGifts(false);
        for (const int id : book.sideQuestsInOrder())
            if (const QuestStanding standing = book.side(id); standing.state == state)
                add(cardOf(engine(), book.table().sideQuests[id], standing), id, false);
    }
}

SceneObject* questScreen::addRow(const std::string& path) {
    SceneObject* row = scene().spawn(engine().resources.load(path));
    if (row) row->setParent(questContentHolder, false);
    return row;
}

void questScreen::add(QuestCard card, int id, bool isMain) {
    card.id = id;
    card.isMain = isMain;
    SceneObject* row = addRow("screens/questCard");
    auto* quest = row ? row->get<setupQuestScript>() : nullptr;
    if (!quest) return;
    quest->setupQuest(card);
    if (card.look == QuestCard::ready && !firstReady_) firstReady_ = quest->canClaimButton->get<platform::Selectable>();
}

}  // namespace game
