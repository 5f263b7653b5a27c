#include "collection/selection/modelList.h"

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>
#include <glm/geometric.hpp>

#include "core/extent.h"
#include "core/silhouette.h"
#include "platform/render/camera.h"
#include "platform/render/meshRenderer.h"
#include "services/sounds.h"

namespace game {

namespace {

using platform::Touch;
using platform::TouchPhase;

constexpr float slotHeight = 2;        // units
constexpr float cameraHeight = 2.75f;  // units above what it looks at
constexpr float cameraPitch = 24;      // degrees
constexpr float reach = 3.5f;          // slots from the middle that can be seen

constexpr float slotsPerScreen = 5;  // that a finger moves from the lower edge to the upper one
constexpr float throwing = 1.4f;     // how much faster the column runs than the finger that threw it
constexpr float slowsDown = 5;       // 1/s
constexpr float slowest = 0.6f;      // slots/s; then it settles
constexpr float settles = 2, follows = 10, turnsBack = 20;  // 1/s

constexpr float haloLight = 1.35f;  // as bright as the backdrop

constexpr float restHeading = 225, turnSpeed = 45;        // degrees, degrees/s
constexpr float spinSpeed = 1350;                         // degrees/s, of what was chosen
constexpr float neighbourSize = 0.56f, lostSize = 0.42f;  // of what is owned, and of what isn't
constexpr float diceSize = 0.8f;                          // they fill their whole height, and are to touch no hat

/// One step of a damped spring.
float smoothed(float from, float to, float& speed, float smoothTime, float time) {
    const float rate = 2 / smoothTime, decay = std::exp(-rate * time), way = from - to;
    const float push = (speed + rate * way) * time;
    speed = (speed - rate * push) * decay;
    return to + (way + push) * decay;
}

}  // namespace

// --- what there is

void modelList::onStart() {
    auto& store = engine().store;
    const platform::Store::Group together(store);
    entries_.push_back({.pick = {0, keys::dice}, .slot = -1});
    int slot = 0;
    for (int rarity = 0; rarity < keys::rarities; ++rarity, ++slot)
        for (int number = 0; number < counts()[rarity]; ++number, ++slot) {
            const std::string mark = keysOfEntries().isNew(rarity, number);
            entries_.push_back({.pick = {rarity, number}, .slot = slot, .isNew = store.getInt(mark) == 1});
            if (entries_.back().isNew) store.set(mark, 0);  // it is new on one visit only
        }
    selected = {store.getInt(keysOfEntries().selectedRarity), store.getInt(keysOfEntries().selectedNumber)};
    target_ = slotOf(selected);
    selected = entryAt(target_)->pick;
    focus_ = static_cast<float>(target_);
    if (selected.number != 0) feel();  // it has moved there from the first one
    if (camera) camera->background = colours[selected.rarity];
}

/// The dice stand for whatever isn't there.
int modelList::slotOf(const CollectionPick& pick) const {
    const auto found = std::ranges::find(entries_, pick, &Entry::pick);
    return found == entries_.end() ? -1 : found->slot;
}

const modelList::Entry* modelList::entryAt(int slot) const {
    const auto found = std::ranges::lower_bound(entries_, slot, {}, &Entry::slot);
    return found == entries_.end() || found->slot != slot ? nullptr : &*found;
}

bool modelList::owns(const CollectionPick& pick) const {
    return pick.number == keys::dice || engine().store.getInt(keysOfEntries().owned(pick.rarity, pick.number)) == 1;
}

SceneObject* modelList::selectedModel() const {
    const Entry* entry = entryAt(slotOf(selected));
    return entry && entry->place ? entry->place->child(0) : nullptr;
}

void modelList::redress() {
    SceneObject* model = selectedModel();
    if (model && !isDice() && owns(selected)) dress(*model, selected);
}

void modelList::confirm() {
    isConfirmed = true;
    spinLeft_ = 720 + std::fmod(restHeading - heading_ + 720, 360.0f);
    const Entry& chosen = *entryAt(slotOf(selected));
    for (Entry& entry : entries_) {
        if (entry.mark) entry.mark->setActive(false);
        if (entry.place && &entry != &chosen) entry.place->setActive(false);
    }
    SceneObject* model = selectedModel();
    SceneObject* stand = model ? scene().spawn(plate) : nullptr;
    if (!stand) return;
    const platform::Bounds extent = extentOf(*model);
    const float radius = std::max(glm::length(vec2(extent.size().x, extent.size().z)) / 2, 0.3f * usualSize);
    stand->setParent(chosen.place, false);
    stand->setLocal({0, -extent.size().y / 2, 0}, platform::noRotation, vec3(radius));
    for (auto* rim : stand->allTagged("color"))
        rim->get<platform::MeshRenderer>()->material().colour = colours[selected.rarity];
}

// --- the player's hands

void modelList::onFrame() {
    followHands();
    if (finger_ < 0) move(engine().clock.realFrameTime());
    if (!isConfirmed && !isUpgrading) select();
    film();
    heading_ = std::fmod(heading_ + turnSpeed * engine().clock.frameTime(), 360.0f);
    for (Entry& entry : entries_)
        if (!isConfirmed || entry.pick == selected) show(entry);
}

bool modelList::isMine(vec2 place) const {
    const int half = engine().device.screenWidth() / 2;
    return isRight ? place.x > static_cast<float>(half) : place.x < static_cast<float>(half);
}

void modelList::followHands() {
    const auto& input = engine().input;
    if (isLocked || isConfirmed) {
        finger_ = -1;
        return;
    }
    for (const Touch& touch : input.touches()) drag(touch);
    if (input.wheel() != 0 && isMine(input.pointer()) && !engine().interface.isOver(input.pointer()))
        step(input.wheel() > 0 ? -1 : 1);
}

/// Let go, the column runs on as fast as the finger's last step, however long it has rested since.
void modelList::drag(const Touch& touch) {
    if (touch.phase == TouchPhase::began && isMine(touch.position) && !engine().interface.isOver(touch.position)) {
        finger_ = touch.finger;
        speed_ = 0;
        isLed_ = false;
    }
    if (touch.finger != finger_) return;
    if (touch.phase == TouchPhase::ended) {
        finger_ = -1;
        speed_ *= throwing;
    } else if (touch.phase == TouchPhase::moved && !isUpgrading) {
        const float way = touch.delta.y / static_cast<float>(engine().device.screenHeight()) * slotsPerScreen;
        focus_ += way;
        speed_ = way / std::max(engine().clock.realFrameTime(), 0.001f);
    }
}

void modelList::step(int way) {
    if (isConfirmed || isUpgrading) return;
    const auto from = std::ranges::find(entries_, isLed_ ? target_ : slotOf(selected), &Entry::slot);
    const auto place = std::clamp<long>(from - entries_.begin() + way, 0, std::ssize(entries_) - 1);
    target_ = entries_[place].slot;
    isLed_ = true;
    speed_ = 0;
}

// --- the column

void modelList::move(float time) {
    const auto ease = [&](float to, float rate) { focus_ = platform::lerp(focus_, to, rate * time); };
    if (isLed_ && !isConfirmed) {
        ease(static_cast<float>(target_), follows);
    } else if (speed_ != 0 && !isUpgrading && !isConfirmed) {
        focus_ += speed_ * time;
        speed_ *= std::exp(-slowsDown * time);
        if (std::abs(speed_) < slowest) speed_ = 0;
    } else {
        ease(static_cast<float>(slotOf(selected)), settles);
    }
    const float inside = std::clamp(focus_, -1.0f, static_cast<float>(entries_.back().slot) + 0.125f);
    if (inside != focus_) ease(inside, turnsBack);
}

void modelList::select() {
    const Entry* entry = entryAt(static_cast<int>(std::lround(focus_)));
    if (!entry || entry->pick == selected) return;
    redress();  // what was only tried on goes
    selected = entry->pick;
    feel();
}

/// A small click for each entry that comes to the middle.
void modelList::feel() {
    playTagged(scene(), "tikSound");
    engine().device.haptic(platform::Haptic::light);
}

/// Both halves show equally much, whatever the screen's shape. What stands at x 0 keeps its place on the screen while
/// its half grows; on upright screens it makes room for the workshop above it.
void modelList::film() {
    if (!camera) return;
    const auto& device = engine().device;
    const float width = static_cast<float>(device.screenWidth()), height = static_cast<float>(device.screenHeight());
    const float grown = viewportWidth - 0.5f;
    const bool isUpright = height > width;
    const float aside = isUpright ? 0 : grown * width / height;
    camera->size = 3 + 3 * height / width;
    const float below = isUpright ? 0.7f * grown * camera->size : 0;
    camera->viewport = {isRight ? 1 - viewportWidth : 0, 0, viewportWidth, 1};
    const float x = camera->size * (isRight ? -aside : aside);
    const float away = cameraHeight / std::tan(cameraPitch * platform::degreesToRadians);
    const platform::quat view = platform::rotationOf(cameraPitch, 0);
    const vec3 place(x, cameraHeight - slotHeight * focus_, -away);
    camera->object().setLocal(place + view * vec3(0, below, 0), view);
    const float share = std::min(8 * engine().clock.realFrameTime(), 1.0f);
    camera->background = glm::mix(camera->background, colours[selected.rarity], share);
    if (!halo) return;
    halo->setLocalPosition({-x, -below, halo->localPosition().z});
    halo->get<platform::MeshRenderer>()->material().colour = camera->background * haloLight;
}

void modelList::show(Entry& entry) {
    const float away = std::abs(static_cast<float>(entry.slot) - focus_);
    const bool isNear = away < reach;
    if (!entry.place && isNear) build(entry);
    if (!entry.place) return;
    if (entry.place->isSwitchedOn() != isNear) entry.place->setActive(isNear);
    if (entry.mark) entry.mark->setActive(isNear && !isConfirmed);
    if (!isNear) return;

    const bool isSelected = entry.pick == selected;
    const float size = isConfirmed ? chosenSize() : isSelected ? 1 : owns(entry.pick) ? neighbourSize : lostSize;
    entry.size = smoothed(entry.size, size, entry.growth, 0.06f, engine().clock.frameTime());
    turn(entry);
}

/// Larger than before, as far as its half of the screen has room for the plate.
float modelList::chosenSize() const {
    const auto& device = engine().device;
    const float shape = static_cast<float>(device.screenWidth()) / static_cast<float>(device.screenHeight());
    return std::min(1.3f, 0.8f * camera->size * shape / shownSize);
}

void modelList::turn(Entry& entry) {
    float heading = owns(entry.pick) ? heading_ : restHeading;
    if (isConfirmed) {
        spinLeft_ = std::max(spinLeft_ - std::min(spinSpeed, 6 * spinLeft_ + 20) * engine().clock.frameTime(), 0.0f);
        heading = restHeading - spinLeft_;
    }
    entry.place->setLocal(entry.place->localPosition(), platform::yawRotation(heading), vec3(entry.size * entry.fit));
}

/// What isn't owned keeps in the background, or a few owned ones would be lost among so many.
std::shared_ptr<platform::Material> modelList::shadeOf(int rarity) const {
    return engine().stage.material("silhouette." + std::to_string(rarity), [&] {
        auto shade = std::make_shared<platform::Material>();
        shade->colour = vec4(vec3(colours[rarity]) * 0.7f, 1);
        shade->lit = false;
        return shade;
    });
}

/// The model's middle lies on the column, so that it turns about itself.
void modelList::build(Entry& entry) {
    const vec3 position(0, -slotHeight * static_cast<float>(entry.slot), 0);
    SceneObject& place = scene().make("place", &object());
    place.setLocalPosition(position);
    entry.place = place;
    entry.size = neighbourSize;
    SceneObject* model = entry.pick.number == keys::dice ? scene().spawn(dice) : make(entry.pick);
    if (!model) return;
    const platform::Bounds extent = extentOf(*model);
    const vec3 size = extent.size();
    const float largest = std::max({glm::length(vec2(size.x, size.z)), 1.6f * size.y, 0.1f});
    entry.fit = shownSize / usualSize * std::pow(usualSize / largest, 0.65f);
    if (entry.pick.number == keys::dice) entry.fit *= diceSize;
    model->setParent(&place, false);
    model->setLocalPosition(-extent.centre());
    if (!owns(entry.pick)) model->add<silhouette>(shadeOf(entry.pick.rarity));
    if (!entry.isNew) return;
    entry.mark = scene().spawn(newMark);
    if (!entry.mark) return;
    entry.mark->setParent(&object(), false);
    entry.mark->setLocalPosition(position + vec3(1.35f, 1.75f, -2));
}

}  // namespace game
