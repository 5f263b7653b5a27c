#pragma once

#include <array>
#include <string_view>
#include <vector>

#include "core/game.h"

namespace game {

/// Keeps small plants for the pavements of one level theme, by region.
///
/// The running game has them from `moduleBuilderScript`; this one acts only for a scene that carries and calls it.
class vegManager : public Component {
public:
    struct regionI {
        std::vector<Template> stoep, stoepVB, steeg, stoplicht, land, weg;
        int stoepAmount = 0, stoepVBAmount = 0, steegAmount = 0, stoplichtAmount = 0, landAmount = 0, wegAmount = 0;
        std::vector<Ref<SceneObject>> stoepList;  ///< copies; one that is not active is free
    };

    int activeLevel = 0;   ///< the level theme that `loadInitial` loads
    int loadedLevel = 10;  ///< of the last load; 10: none yet
    std::array<regionI, 3> regionItems;

    void loadInitial();
    void switchToLevel(int levelNr);   ///< the pools stay empty until `cacheItems`
    void loadResources(int levelInt);  ///< by the number of its folder, the level theme + 1
    void deloadObjects();
    void cacheItems();
    int TotalResourceCount(std::string_view Path) const;  ///< templates in that folder
};

}  // namespace game
