/*
 * Loads plant templates from numbered resources and spawns inactive copies of them as a pool for
 * each region. A load fills `stoep`, from which `cacheItems` draws at random to fill `stoepList`,
 * so the load has to come first. `deloadObjects` empties the pools but keeps the templates.
 */
#include "older/vegManager.h"

#include <string>

#include "platform/engine.h"

namespace game {

int vegManager::TotalResourceCount(std::string_view Path) const {
    return static_cast<int>(engine().resources.loadAll(Path).size());
}

void vegManager::loadResources(int levelInt) {
    for (size_t region = 0; region < regionItems.size(); ++region) {
        const std::string path =
            "building modules/level" + std::to_string(levelInt) + "/veg/cat" + std::to_string(region) + "/stoep";
        std::vector<Template>& templates = regionItems[region].stoep;
        // The count sets how many numbers are tried, from 0 up, so they must have no gaps: of
        // templates 0, 1 and 3, slot 2 stays null and 3 is not reached.
        templates.assign(TotalResourceCount(path), nullptr);
        for (size_t n = 0; n < templates.size(); ++n) {
            const std::string numbered = path + std::to_string(n);
            if (engine().resources.has(numbered)) templates[n] = engine().resources.load(numbered);
        }
    }
}

void vegManager::loadInitial() {
    loadResources(activeLevel + 1);
    loadedLevel = activeLevel;
}

void vegManager::switchToLevel(int levelNr) {
    deloadObjects();
    loadResources(levelNr + 1);
    activeLevel = loadedLevel = levelNr;
}

void vegManager::deloadObjects() {
    for (regionI& region : regionItems) {
        for (const Ref<SceneObject>& copy : region.stoepList)
            if (copy) copy->destroy();
        region.stoepList.clear();
    }
}

void vegManager::cacheItems() {
    for (regionI& region : regionItems)
        for (int n = 0; n < region.stoepAmount && !region.stoep.empty(); ++n) {
            const int any = engine().random.range(0, static_cast<int>(region.stoep.size()));
            SceneObject* copy = scene().spawn(region.stoep[any]);
            // A failed spawn is not repeated, so a pool may end up smaller than `stoepAmount`.
            if (!copy) continue;
            copy->setActive(false);
            region.stoepList.emplace_back(copy);
        }
}

}  // namespace game
