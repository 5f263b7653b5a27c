/*
 * Turns keys, gamepad and stick into steps through the column, focus on the buttons and a choice
 * of paint, for whichever half has its turn. Input callbacks mostly leave marks in ways_, which
 * followWays picks up in the next frame and passes on to act. After that, and only in controller
 * mode, link sets the neighbours of the buttons anew and keepFocus sees to it that one of them is
 * selected. Being in the paint grid is no state of its own: it holds while the spray button is
 * selected in an open workshop.
 */
#include "collection/selection/inputControllerSelect.h"

#include <algorithm>
#include <glm/geometric.hpp>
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
constexpr int firstColumn = 6, firstRow = 3;                              // in their middle

// Null for a missing object or one without a Selectable. join and putUnder write that null as the
// neighbour, which also removes an older link.
platform::Selectable* widgetOf(const SceneObject* object) {
    return object ? object->get<platform::Selectable>() : nullptr;
}

/// Left and right lead from one to the other; to nowhere from one that is alone.
void join(SceneObject* left, SceneObject* right) {
    if (auto* widget = widgetOf(left)) widget->navigation.right = widgetOf(right);
    if (auto* widget = widgetOf(right)) widget->navigation.left = widgetOf(left);
}

/// From left to right. What is hidden at the moment is passed by.
void joinRow(std::initializer_list<SceneObject*> row) {
    // Four objects give three joins. The row must hold at least one, since next + 1 is formed
    // before the first test.
    for (auto next = row.begin(); next + 1 != row.end(); ++next) join(next[0], next[1]);
}

void putUnder(SceneObject* upper, SceneObject* lower) {
    if (auto* widget = widgetOf(upper)) widget->navigation.down = widgetOf(lower);
    if (auto* widget = widgetOf(lower)) widget->navigation.up = widgetOf(upper);
}

// The order of the fields is their priority. Null if none is shown.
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
    actions.cancel().performed.add([this](const auto&) { gui_->closeWorkshop(); });
    ways_ = {{{{0, 1}, &actions.moveTop()},
              {{0, -1}, &actions.moveBottom()},
              {{-1, 0}, &actions.moveLeft()},
              {{1, 0}, &actions.moveRight()}}};
    for (Way& way : ways_) {
        // The callback keeps a reference into ways_, so the array must not be replaced by one that
        // lies elsewhere; it is filled before this loop.
        way.key->performed.add([&way](const auto&) { way.isNew = true; });
        // Letting go of one key ends the repeats of all four directions. Another key that is still
        // held has to be pressed anew to go on.
        way.key->canceled.add([this](const auto&) { stopRepeats(); });
    }
}

void inputControllerSelect::onStart() {
    // Up and down belong to the columns.
    for (auto* widget : object().allInChildren<platform::Selectable>(true)) widget->navigation.automatic = false;
}

/// Keys drive the vehicles until one is chosen, then the characters.
selectionHalf& inputControllerSelect::half() const {
    // An open character workshop gets the keys even before a vehicle is chosen.
    const bool isAtCharacters = gui_->vehicles->isConfirmed || gui_->characters->isPopupToggled;
    return isAtCharacters ? *gui_->characters : *gui_->vehicles;
}

void inputControllerSelect::onFrame() {
    if (!engine().input.touches().empty() && hasUsedController) {
        setControllerMode(false);
        // Without this, keepFocus would later take the workshop for one just closed and move the
        // focus to its toggle.
        workshop_ = nullptr;
        engine().interface.selection.clear();
    }
    if (half().isConfirmed) return;
    // Comes before the test for controller mode, so direction keys move the column even when no
    // button is to be focused.
    followWays();
    if (!hasUsedController) return;
    link();
    keepFocus();
}

// --- directions

void inputControllerSelect::stopRepeats() {
    for (Way& way : ways_) way.wait = 0;
}

/// A key counts however short it was pressed, and a stick when it leans over. Whoever keeps holding goes faster and
/// faster.
void inputControllerSelect::followWays() {
    const vec2 stick = controls->gameplay().move().value();
    for (Way& way : ways_) {
        // Over 0.8 along one axis, a stick within the unit circle can't lean two ways at once. A
        // full diagonal of about (0.7, 0.7) counts as none.
        const bool leans = glm::dot(stick, way.step) > threshold;
        if (leans && !way.leans) {
            // The old direction stops before the new one starts, so that a stick swung round
            // doesn't repeat both.
            stopRepeats();
            way.isNew = true;
        }
        way.leans = leans;
    }
    for (Way& way : ways_) {
        if (std::exchange(way.isNew, false)) {
            // A new press acts at once and sets the first wait of 0.3 s. While it is held, the
            // waits after that are 0.25, 0.2, 0.15, 0.1 and then 0.05 s each.
            way.interval = way.wait = firstInterval;
        } else {
            // A wait of 0 or less means that no repeat is running. If the direction is no longer
            // held when its wait runs out, the wait stays there and the repeat ends.
            if (way.wait <= 0 || (way.wait -= engine().clock.frameTime()) > 0) continue;
            if (!way.leans && !way.key->pressed()) continue;
            way.interval = way.wait = std::max(way.interval - shorter, shortest);
        }
        act(way.step);
    }
}

void inputControllerSelect::act(const vec2& way) {
    selectionHalf& half = this->half();
    if (isInGrid()) return moveInGrid(way);
    // The column moves only while the workshop is closed. Left and right do nothing here then; the
    // links between the buttons serve them.
    if (!half.isPopupToggled && way.y != 0) way.y > 0 ? half.list->moveUp() : half.list->moveDown();
    if (auto* skins = half.get<skinPanel>(); skins && half.isPopupToggled) skins->step(static_cast<int>(way.x));
}

// --- what is selected

/// In a workshop the way back lies between "choose" and all else, and otherwise to the left of it.
void inputControllerSelect::link() {
    // Done each frame, because ownership, an open workshop and the upgrade button's visibility
    // decide who is whose neighbour.
    const selectionHalf& half = this->half();
    SceneObject* const back = gui_->returnButton;
    if (!half.isPopupToggled)
        return half.list->isRight ? joinRow({back, half.popupToggle, half.btnPlay, half.notOwned})
                                  : joinRow({back, half.btnPlay, half.notOwned, half.popupToggle});
    const LayoutField& upgrade = half.get<upgradePanel>()->upgradeButton;
    if (const auto* paints = half.get<paintPanel>()) {
        // Paints can be reached only for an owned entry; otherwise the null cuts the link to them.
        SceneObject* const grid = half.isOwned() ? paints->colorPicker.get() : nullptr;
        join(half.btnPlay, back);
        join(back, upgrade.isShown() ? upgrade.get() : grid);
        putUnder(upgrade, grid);
    } else if (const auto* skins = half.get<skinPanel>()) {
        join(upgrade, half.btnPlay);
        // Must follow the join above: both set what lies left of btnPlay, and the later one wins,
        // so left leads to the way back.
        join(back, half.btnPlay);
        putUnder(back, upgrade);
        putUnder(upgrade, skins->BSkins);
        putUnder(skins->BSkins, skins->LESkins);
    }
}

void inputControllerSelect::keepFocus() {
    selectionHalf& half = this->half();
    auto& selection = engine().interface.selection;
    // Read before workshop_ is overwritten, since the difference between the two shows that the
    // workshop has just closed. The update comes ahead of the branches because they can return
    // early.
    const bool wasWorking = workshop_.get() == &half;
    workshop_ = half.isPopupToggled ? &half : nullptr;
    if (half.isPopupToggled) {
        // The picker is only a doorway: once navigation selects it, the focus passes on to the
        // spray button.
        if (const auto* paints = half.get<paintPanel>(); paints && selection.is(paints->colorPicker)) enterGrid();
        SceneObject* const next = firstShown({&half.get<upgradePanel>()->upgradeButton, &gui_->returnButton});
        if (isInGrid() && hasNoSelection()) tryPaint();  // it has sprayed, and may do so again
        if (half.list->isUpgrading || !hasNoSelection()) return;
        selection.set(next);
    } else if (wasWorking) {
        selection.set(firstShown({&half.popupToggle, &half.btnPlay}));
    } else {
        if (!hasNoSelection()) return;
        selection.set(firstShown({&half.btnPlay, &half.notOwned}));
    }
    confirmFound();
}

// --- the paints

/// The spray can is selected there.
bool inputControllerSelect::isInGrid() const {
    const auto* paints = half().get<paintPanel>();
    return paints && half().isPopupToggled && engine().interface.selection.is(paints->sprayButton);
}

void inputControllerSelect::enterGrid() {
    auto& paints = *half().get<paintPanel>();
    cposX_ = firstColumn;
    cposY_ = firstRow;
    // Shows the spray button before it is selected.
    tryPaint();
    engine().interface.selection.set(paints.sprayButton);
}

/// The can stays at hand, also over the paint that the car has already.
void inputControllerSelect::tryPaint() {
    auto& paints = *half().get<paintPanel>();
    paints.setColor(cposY_ * paintPanel::columns + cposX_);
    // Must come after setColor, which hides the button when the paint is the stored one; the grid
    // would lose its selection.
    paints.sprayButton.show(true);
}

void inputControllerSelect::leaveGrid(SceneObject* to) {
    // Drops the paint that was only tried, so the model shows the stored one again.
    half().get<paintPanel>()->resetColor();
    engine().interface.selection.set(to);
}

void inputControllerSelect::moveInGrid(const vec2& way) {
    // Columns count from the right, so a step to the right lowers x: from column 6 to 5. Past the
    // left edge lies the return button, past the top row the upgrade button if it is shown. The
    // right and lower edges hold at 0.
    const int x = cposX_ - static_cast<int>(way.x), y = cposY_ + static_cast<int>(way.y);
    if (x >= paintPanel::columns) return leaveGrid(gui_->returnButton);
    if (y >= rows) {
        const LayoutField& above = half().get<upgradePanel>()->upgradeButton;
        if (above.isShown()) leaveGrid(above);
        return;
    }
    cposX_ = std::max(x, 0);
    cposY_ = std::max(y, 0);
    tryPaint();
}

}  // namespace game
