#include "collection/selection/inputControllerSelect.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "collection/selection/characterSelectGui.h"
#include "collection/selection/paintPanel.h"
#include "collection/selection/selectionHalf.h"
#include "collection/selection/skinPanel.h"
#include "collection/selection/upgradePanel.h"
#include "platform/widgets/selectable.h"
#include "services/inputReminder.h"

namespace game {

namespace {

constexpr float firstInterval = 0.3f, shorter = 0.05f, shortest = 0.05f;  // s
constexpr float threshold = 0.8f;                                         // of the stick
constexpr int rows = 8;                                                   // of the paints

/// Left and right lead from one to the other.
void join(SceneObject* left, SceneObject* right) {
    auto* first = left ? left->get<platform::Selectable>() : nullptr;
    auto* second = right ? right->get<platform::Selectable>() : nullptr;
    if (!first || !second) return;
    first->navigation.right = second;
    second->navigation.left = first;
}

SceneObject* firstShown(std::initializer_list<const LayoutField*> fields) {
    for (const LayoutField* field : fields)
        if (field->isShown()) return field->get();
    return nullptr;
}

}  // namespace

void inputControllerSelect::onCreate() {
    inputRouter::onCreate();
    gui_ = get<characterSelectGui>();
    if (inputReminder) hasUsedController = inputReminder->lsaInput;
    const auto actions = controls->gameplay();
    actions.startAlternativeInput().performed.add([this](const auto&) { setControllerMode(true); });
    actions.cancel().performed.add([this](const auto&) { gui_->goBack(); });
    listenTo(actions.moveLeft(), {-1, 0});
    listenTo(actions.moveRight(), {1, 0});
    listenTo(actions.moveTop(), {0, 1});
    listenTo(actions.moveBottom(), {0, -1});
}

void inputControllerSelect::onStart() {
    // Up and down belong to the columns.
    for (auto* widget : object().allInChildren<platform::Selectable>(true)) widget->navigation.automatic = false;
}

/// Keys drive the half in which something is selected, as long as both are open.
selectionHalf& inputControllerSelect::half() const {
    for (selectionHalf* half : {gui_->vehicles.get(), gui_->characters.get()})
        if (half->isPopupToggled || half->other->isConfirmed) return *half;
    const SceneObject* selected = engine().interface.selection.get();
    auto* half = selected ? selected->getInParents<selectionHalf>() : nullptr;
    if (half) return *half;
    const bool isOnlyDriverNew = gui_->characters->list->hasPrizes() && !gui_->vehicles->list->hasPrizes();
    return isOnlyDriverNew ? *gui_->characters : *gui_->vehicles;
}

void inputControllerSelect::onFrame() {
    if (!engine().input.touches().empty() && hasUsedController) {
        setControllerMode(false);
        isInGrid_ = false;
        engine().interface.selection.clear();
    }
    if (!hasUsedController || half().isConfirmed) return taps_.clear();
    link();
    keepFocus();
    followWays();
}

// --- directions

void inputControllerSelect::listenTo(platform::InputAction& key, const vec2& way) {
    key.performed.add([this, way](const auto&) { taps_.push_back(way); });
}

vec2 inputControllerSelect::heldWay() {
    const auto actions = controls->gameplay();
    const vec2 stick = actions.move().value();
    const auto isHeld = [&](const platform::InputAction& key, float along) {
        return key.pressed() || along > threshold;
    };
    const vec2 way(isHeld(actions.moveRight(), stick.x) - isHeld(actions.moveLeft(), -stick.x),
                   isHeld(actions.moveTop(), stick.y) - isHeld(actions.moveBottom(), -stick.y));
    return way.y != 0 ? vec2(0, way.y) : way;
}

/// A key counts however short it was pressed, and a stick when it leans over. Whoever keeps holding goes faster and
/// faster.
void inputControllerSelect::followWays() {
    std::vector<vec2> steps = std::exchange(taps_, {});
    const vec2 way = heldWay();
    const bool hasChanged = std::exchange(way_, way) != way;
    if (steps.empty() && hasChanged && way != vec2(0)) steps = {way};
    if (hasChanged || !steps.empty()) {
        interval_ = wait_ = firstInterval;
    } else if (way != vec2(0) && (wait_ -= engine().clock.frameTime()) <= 0) {
        interval_ = std::max(interval_ - shorter, shortest);
        wait_ += interval_;
        steps = {way};
    }
    for (const vec2& step : steps) act(step);
}

void inputControllerSelect::act(const vec2& way) {
    selectionHalf& half = this->half();
    if (isInGrid_) return moveInGrid(way);
    if (!half.isPopupToggled) {
        if (way.y != 0) way.y > 0 ? half.list->moveUp() : half.list->moveDown();
        return;
    }
    if (auto* skins = half.get<skinPanel>(); skins && way.x != 0) skins->step(static_cast<int>(way.x));
    if (half.get<paintPanel>() && way.y < 0) enterGrid();
}

// --- what is selected

void inputControllerSelect::link() {
    // One row from edge to edge, in which hidden ones are passed over.
    const selectionHalf &vehicles = *gui_->vehicles, &characters = *gui_->characters;
    const auto besideChoose = [](const selectionHalf& half) -> SceneObject* {
        return half.isPopupToggled ? half.get<upgradePanel>()->upgradeButton : half.popupToggle;
    };
    join(vehicles.unlockedAmount, vehicles.btnPlay);
    join(vehicles.btnPlay, besideChoose(vehicles));
    join(vehicles.popupToggle, characters.popupToggle);
    join(besideChoose(characters), characters.btnPlay);
    join(characters.btnPlay, characters.unlockedAmount);

    const auto under = [](const LayoutField& upper, const LayoutField& lower) {
        auto* first = upper->get<platform::Selectable>();
        auto* second = lower->get<platform::Selectable>();
        first->navigation.down = second;
        second->navigation.up = first;
    };
    const auto& skins = *characters.get<skinPanel>();
    under(characters.btnPlay, skins.BSkins);
    under(characters.get<upgradePanel>()->upgradeButton, skins.BSkins);
    under(skins.BSkins, skins.LESkins);
}

void inputControllerSelect::keepFocus() {
    if (isInGrid_ && !half().isPopupToggled) isInGrid_ = false;
    const selectionHalf& half = this->half();
    auto& selection = engine().interface.selection;
    isMakeshift_ = selection.is(half.unlockedAmount) && (isMakeshift_ || !half.btnPlay.isShown());
    if (isInGrid_ || !(hasNoSelection() || (isMakeshift_ && half.btnPlay.isShown()))) return;
    if (half.isPopupToggled && half.get<paintPanel>() && half.isOwned()) return enterGrid();
    const LayoutField& first = half.isPopupToggled ? half.get<upgradePanel>()->upgradeButton : half.btnPlay;
    selection.set(firstShown({&first, &half.btnPlay, &half.unlockedAmount}));
    confirmFound();
}

// --- the paints

/// Begins at the paint that shows, where a key pressed too often spends no card.
void inputControllerSelect::enterGrid() {
    const auto& paints = *half().get<paintPanel>();
    if (!half().isOwned()) return;
    isInGrid_ = true;
    cposX_ = paints.color() % paintPanel::columns;
    cposY_ = paints.color() / paintPanel::columns;
    engine().interface.selection.set(paints.sprayButton);
}

void inputControllerSelect::leaveGrid(SceneObject* to) {
    isInGrid_ = false;
    half().get<paintPanel>()->resetColor();
    engine().interface.selection.set(to);
}

void inputControllerSelect::moveInGrid(const vec2& way) {
    const int x = cposX_ - static_cast<int>(way.x), y = cposY_ + static_cast<int>(way.y);
    if (x >= paintPanel::columns) return leaveGrid(half().btnPlay);
    if (y >= rows) {
        const LayoutField& above = half().get<upgradePanel>()->upgradeButton;
        if (above.isShown()) leaveGrid(above);
        return;
    }
    cposX_ = std::max(x, 0);
    cposY_ = std::max(y, 0);
    half().get<paintPanel>()->setColor(cposY_ * paintPanel::columns + cposX_);
}

}  // namespace game
