#pragma once

#include <string_view>

#include "content/world/propBuilder.h"

namespace content {

/// A building in the manner of its theme: the same plan gets the roofs, windows and awnings of its island.
///
/// On a wall, x runs along it, y up from its foot and z out of it.
class BuildingBuilder : public PropBuilder {
public:
    using PropBuilder::PropBuilder;

    int tiles = roof;  ///< colour of the roofs to come

    static constexpr float base = 0.25f;  ///< stacked buildings hover above the ground; their walls reach down to it

    /// Draws on the side of a box that looks towards `yaw`.
    void onWall(vec3 foot, vec3 size, float yaw, const std::function<void(float width)>& draw);
    void onAllWalls(vec3 foot, vec3 size, const std::function<void(float width)>& draw);

    // --- on a wall
    void windows(float width, float y, vec2 size, int count);
    void entrance(float x, vec2 size = {1.1f, 2.1f});
    void shopWindow(float x, float width, float height);
    void shade(float x, float y, float width);  ///< an awning, a porch, a veranda
    void signboard(float x, float y, vec2 size, int colour = sign, std::string_view text = "");

    // --- on top
    /// A roof over a house of that span (x) and length (z), with its ridge along z; returns its height.
    float roofOver(vec3 foot, vec2 plan, int wallSlot = wall, float yaw = 0);
    /// A flat roof to stand on, behind a low wall.
    void deck(vec3 foot, vec2 plan, int rim = cornice, int floor = flatRoof);
    void chimney(vec3 foot, float height);
    void turret(vec3 foot, float radius, float height, int wallSlot = wall);

private:
    // the roofs of the themes, each of which returns its height
    float tiledRoof(vec2 plan, int wallSlot);
    float beamedRoof(vec2 plan, int wallSlot);
    float snowyRoof(vec2 plan, int wallSlot);
    float palmRoof(vec2 plan);
    float tinRoof(vec2 plan, int wallSlot);
    float curledRoof(vec2 plan, int wallSlot);

    void roofRoom(vec2 plan, int wallSlot);
    void chevron(int slot, vec2 span, float rise, float length, float thickness, float eaves);
};

}  // namespace content
