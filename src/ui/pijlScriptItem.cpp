/*
 * Each late frame it prefers the dropped item to the helicopter, aims the inherited arrow at it
 * from whatever the player controls, and moves the circle there.
 */
#include "ui/pijlScriptItem.h"

#include <algorithm>

#include "core/run.h"

namespace game {

void pijlScriptItem::onLateFrame() {
    const SceneObject* target = droppedItem ? droppedItem.get() : helicopter.get();
    const auto* run = find<Run>("gameManager");
    const SceneObject* player = run ? run->controlled() : nullptr;
    if (targetCircle) targetCircle->setActive(target);
    if (!target || !player) return hide();

    constexpr float highest = 5;  // a higher target would turn it into the sky
    const vec3 place = target->position();
    // Only the aim is capped, not the circle: a helicopter at height 30 is pointed at as if it
    // flew at 5.
    pointAt(player->position(), {place.x, std::min(place.y, highest), place.z}, {.reach = 0.5f});
    if (!targetCircle) return;
    targetCircle->setPosition(droppedItem ? vec3(place.x, std::max(place.y, -0.8f), place.z) : place - vec3(0, 2, 0));
    targetCircle->setLocalScale(vec3(droppedItem ? 3.0f : 5.0f));
}

}  // namespace game
