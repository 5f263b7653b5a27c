// Buildings: stacked from blocks, or large ones that cover two by two cells.

#include <algorithm>

#include "core/run.h"
#include "platform/render/meshRenderer.h"
#include "world/building/moduleBuilderScript.h"
#include "world/cells.h"

namespace game {

// The row of cells picks the building type, and tileRandom picks height and colour. Blocks are
// then stacked from the bottom up under a new holder.
SceneObject* moduleBuilderScript::buildSimpleBuildingAtLocation(int r, int i, int j, const vec3& rotation) {
    // Until the first theme is loaded there are no blocks, so plain ground is put straight on the
    // cell.
    if (!levelCached) return scene().spawn(landPrefab, middleOf({i, j}));

    const levelRegionValues& values = level[loadedLevel_][r];
    BuildingRegion& region = buildingRegion_[r];
    platform::Random& random = engine().tileRandom;
    int yaw = static_cast<int>(rotation.y);
    // At a yaw of 90 or 270 the row is j, otherwise i, so buildings that share it share a type.
    // The remainder keeps long maps inside the list.
    int row = (yaw == 90 || yaw == 270 ? j : i) % static_cast<int>(randomFloatList_.size());
    int types = static_cast<int>(values.types.size());
    if (types == 0) return nullptr;
    // With 3 types a value of 0.7 gives 2.1 and so type 2. The minimum keeps a value of 1 inside
    // the list.
    int type = std::min(static_cast<int>(randomFloatList_[row] * types), types - 1);
    const levelRegionValues::Type& look = values.types[type];
    BuildingType& blocks = region.buildingType[type];

    int lowest = r == Region::city ? std::max(values.minBuildingHeight + 1, 1) : 1;
    // The upper end is left out, hence the + 1. With a buildingHeight of 2, regions other than the
    // city get 1 or 2 storeys.
    int storeys = random.range(lowest, values.buildingHeight + 1);
    // Drawn once before the loop, so that all blocks of a building match.
    int colour = random.range(0, static_cast<int>(look.buildingColor.size()));
    // High houses would hide the street from the angled view, and stand in the way of whoever flies.
    bool isAngledCity = r == Region::city && engine().store.getInt("angleView") == 1;
    if (scene().isMatch || isAngledCity || (gameManager && gameManager->isFlying())) storeys = 1;

    SceneObject& holder = scene().make("building");
    holder.setTag(std::string(buildingHolder));
    constexpr float unit = 2.5f / 20;  // of the blocks' heights
    float height = 0.2f;
    for (int n = 0; n <= storeys; ++n) {
        // Three storeys give bottom, middle, middle, top; one gives bottom and top. A type without
        // middle blocks goes from bottom to top at once.
        bool isTop = n > 0 && (n == storeys || look.buildingTypeHeight == 0);
        PiecePool& pool = n == 0 ? blocks.bottomSym : isTop ? blocks.topCommon : blocks.middleSym;
        if (SceneObject* block = pool.takeOrGrow(scene(), random)) {
            vec3 aside = r == Region::city ? vec3(4, 0, -4) : vec3(0);  // a city building fills two by two cells
            block->setParent(&holder, false);
            block->setLocal(vec3(0, height, 0) + aside, platform::yawRotation(180));
            if (!look.buildingColor.empty())
                for (auto* renderer : block->allInChildren<platform::MeshRenderer>())
                    if (renderer->object().hasTag("colorObject"))
                        renderer->setSharedMaterial(look.buildingColor[colour]);
        }
        // Grows even when a block was missing. From 0.2, a bottom block of 20 puts the next one at
        // 2.7, and a middle block of 20 the one after at 5.2.
        height += unit * (n == 0 ? look.buildingTypeBottemHeight : look.buildingTypeHeight);
        if (isTop || (n == 0 && look.buildingTypeBottemHeight == 0)) break;
    }
    return &holder;
}

SceneObject* moduleBuilderScript::build2x2AtLocation(int r, int, int, const vec3&) {
    // Taken before the holder is made, so that an exhausted pool leaves no empty holder behind.
    SceneObject* building = buildingRegion_[r].type2x2.takeAny(engine().tileRandom);
    if (!building) return nullptr;
    SceneObject& holder = scene().make("large building");
    holder.setTag(std::string(buildingHolder));
    building->setParent(&holder, false);
    if (r == Region::city)
        building->setLocal(vec3(-4, 0, 4), platform::noRotation);
    else
        building->setLocal(vec3(0), platform::yawRotation(180));
    return &holder;
}

}  // namespace game
