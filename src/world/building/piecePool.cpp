/*
 * Makes copies of templates ahead of need and hands them out by switching them on. There is no
 * call to give a copy back: it is free again as soon as it is inactive, which takeOnly checks each
 * time. The other take methods are built on that check.
 */
#include "world/building/piecePool.h"

#include <algorithm>

namespace game {

void PiecePool::add(Scene& scene, Template variant) {
    SceneObject* copy = scene.spawn(variant);
    if (!copy) return;
    copy->setActive(false);
    copies_.emplace_back(copy);
}

// A count of zero or less adds nothing.
void PiecePool::fill(Scene& scene, platform::Random& random, int count) {
    if (templates.empty()) return;
    for (int n = 0; n < count; ++n) add(scene, templates[random.range(0, static_cast<int>(templates.size()))]);
}

void PiecePool::fillEach(Scene& scene, int copies) {
    for (Template variant : templates)
        for (int n = 0; n < copies; ++n) add(scene, variant);
}

SceneObject* PiecePool::takeOnly(int number) {
    SceneObject* copy = number < size() ? copies_[number].get() : nullptr;
    if (!copy || copy->isActive()) return nullptr;
    copy->setParent(nullptr);  // it may still hang under the piece that it stood on last
    copy->setActive(true);
    return copy;
}

SceneObject* PiecePool::take(int start) {
    // Wraps around: with 5 copies and a start of 3 the order is 3, 4, 0, 1, 2.
    for (int n = 0; n < size(); ++n)
        if (SceneObject* copy = takeOnly((start + n) % size())) return copy;
    return nullptr;
}

SceneObject* PiecePool::takeAny(platform::Random& random) {
    return take(random.range(0, std::max(size() - 1, 1)));
}

SceneObject* PiecePool::takeOrGrow(Scene& scene, platform::Random& random) {
    if (SceneObject* copy = take()) return copy;
    int before = size();
    fill(scene, random, 1);
    // Starts at the new copy, which has the old size as its number.
    return size() > before ? take(before) : nullptr;
}

std::vector<Ref<SceneObject>> PiecePool::dissolve() {
    std::vector<Ref<SceneObject>> standing;
    for (const Ref<SceneObject>& copy : copies_) {
        if (!copy) continue;
        if (copy->isActive())
            standing.push_back(copy);
        else
            copy->destroy();
    }
    copies_.clear();
    return standing;
}

}  // namespace game
