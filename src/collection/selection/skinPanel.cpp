/*
 * Keeps the wardrobe in step with the selected character while the workshop is open. onFrame
 * notices another character or level and sets locks and frames anew; another character also has
 * all the skins filmed into one picture. Buttons and keys both end in pick, which checks the skin,
 * stores it and has the list dress its model from the store.
 */
#include "collection/selection/skinPanel.h"

#include <algorithm>

#include "avatar/dressedCharacter.h"
#include "collection/selection/selectionHalf.h"
#include "core/extent.h"
#include "platform/render/camera.h"
#include "platform/widgets/rawImage.h"

namespace game {

namespace {

constexpr vec4 closedTint(0.32f, 0.36f, 0.55f, 1);
constexpr float tallest = 1.3f;  // units that a slot shows of a figure

}  // namespace

skinPanel::skinPanel() {
    offer("pickBSkin", &skinPanel::pickBSkin);
    offer("pickLESkin", &skinPanel::pickLESkin);
}

void skinPanel::onStart() {
    half_ = get<selectionHalf>();
}

void skinPanel::onFrame() {
    if (!half_->isPopupToggled || half_->list->isDice()) return;
    const auto [rarity, number] = half_->list->selected;
    const int level = engine().store.getInt(keys::characterLevel(rarity, number));
    const bool isNew = half_->list->selected != shown_;
    // The store holds a new level before the bar has finished filling. Waiting for isUpgrading to
    // end keeps the lock from opening ahead of the animation.
    if (!isNew && (level == level_ || half_->list->isUpgrading)) return;
    shown_ = half_->list->selected;
    level_ = level;
    refresh();
    // A new level changes the locks but not the picture, which already shows the closed skins too.
    if (isNew) run(film());
}

// --- the slots

std::string skinPanel::keyOf(Side side) const {
    return side == robber ? keys::robberSkin(shown_.rarity, shown_.number)
                          : keys::policeSkin(shown_.rarity, shown_.number);
}

bool skinPanel::isOpen(int skin) const {
    // Skin 0 comes with the character; skin 2, for one, needs level 2.
    return skin == 0 ? half_->isOwned() : skin <= level_;
}

void skinPanel::refresh() {
    const LayoutField* rows[sides] = {&BSkins, &LESkins};
    const LayoutField* frames[sides] = {&BSelector, &LESelector};
    for (const Side side : {robber, police}) {
        for (int skin = 0; skin < skins; ++skin) {
            SceneObject* slot = (*rows[side])->child(skin);
            if (!slot) continue;
            slot->findNamed("lock")->setActive(!isOpen(skin));
            slot->getInChildren<platform::RawImage>(true)->colour = isOpen(skin) ? vec4(1) : closedTint;
        }
        // A stored number outside the row would find no slot to hang the frame on, so it is
        // brought into 0 to 3.
        const int chosen = std::clamp(engine().store.getInt(keyOf(side)), 0, skins - 1);
        (*frames[side])->setParent((*rows[side])->child(chosen), false);
    }
}

void skinPanel::pick(Side side, int skin) {
    // Steps by key rely on this check: a step past either end or onto a closed skin changes
    // nothing, and the row doesn't wrap around.
    if (half_->list->isDice() || skin < 0 || skin >= skins || !isOpen(skin)) return;
    engine().store.set(keyOf(side), skin);
    half_->list->redress();
    refresh();
}

void skinPanel::pickBSkin(int skin) {
    pick(robber, skin);
}
void skinPanel::pickLESkin(int skin) {
    pick(police, skin);
}
void skinPanel::step(int way) {
    const auto& selection = engine().interface.selection;
    for (const Side side : {robber, police})
        if (selection.is(side == robber ? BSkins : LESkins))
            return pick(side, engine().store.getInt(keyOf(side)) + way);
}

// --- their pictures

Routine skinPanel::film() {
    if (figures_) figures_->destroy();
    figures_ = scene().make("figures", &charRenderer->object());
    for (const Side side : {robber, police})
        for (int skin = 0; skin < skins; ++skin) {
            SceneObject* figure = makeCharacter(scene(), {shown_.rarity, shown_.number, skin, side == police});
            if (!figure) continue;
            // Times distance, the four columns stand at -2.25, -0.75, 0.75 and 2.25, and the rows
            // at 0.12 and -1.38, so neighbours are 1.5 apart both ways.
            const float x = static_cast<float>(skin) - 1.5f, y = side == robber ? 0.08f : -0.92f;
            figure->setParent(figures_, false);
            // A figure 2 units tall is scaled to 0.65; one below 1.3 keeps its size.
            const float fit = std::min(tallest / extentOf(*figure).max.y, 1.0f);
            figure->setLocal(vec3(x, y, 5) * vec3(distance, distance, 1), platform::yawRotation(205), vec3(fit));
        }
    co_await nextFrame();  // they take up their pose
    charRenderer->requestPicture();
    while (charRenderer->takesPicture()) co_await nextFrame();
    if (figures_) figures_->destroy();
}

}  // namespace game
