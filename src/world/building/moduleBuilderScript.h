#pragma once

#include <array>
#include <string_view>

#include "core/game.h"

namespace game {

class gameManager;

/// Hands out the pieces that the world is laid with: pools them, dresses them and colours them by level theme.
/// Found by the tag "moduleBuilder".
class moduleBuilderScript : public Component {
public:
    int activeLevel = 0;                      ///< level theme whose pieces are loaded; set before loadInitial
    std::array<int, 2> gebiedID = {};         ///< MissionArea::Kind of the two mission areas; set before loadInitial
    std::array<int, 2> specialGebiedID = {};  ///< Special::Kind of the two city specials; set before loadInitial
    bool allowExtraInstantiate = true;        ///< an exhausted pool may grow during play
    bool levelCached = false;                 ///< the level theme's pools are full
    bool isRoyale = false;                    ///< the scene is an online match
    Ref<game::gameManager> gameManager;
    Ref<SceneObject> waterPlane;  ///< the sea, coloured by level theme

    void loadInitial();               ///< the first load, for activeLevel
    void switchToLevel(int levelNr);  ///< the player crossed into another level theme

    /// A piece of that name, active, for its caller to place; none when there is no such piece or all are laid.
    /// `continentNumber` is the cell's level theme, which gives the colours; `hasHeli` keeps small objects off it.
    SceneObject* getGlobalItem(int continentNumber, int regioNumber, std::string_view caseName, bool hasHeli, int posX,
                               int posZ);
    /// A piece of a special area; none when there is no such piece or all are laid.
    SceneObject* getGebiedItem(std::string_view caseName);
    /// A small object of that kind from region r, active: "land", "stoep" and so on.
    SceneObject* getObjectFromList(int r, std::string_view type);
    /// A large building of region r under a holder that its caller places; none when all are laid.
    SceneObject* build2x2AtLocation(int r, int i, int j, const vec3& rotation);
    /// A building stacked from blocks, under a holder that its caller places. Cell and yaw pick its looks.
    SceneObject* buildSimpleBuildingAtLocation(int r, int i, int j, const vec3& rotation);
};

}  // namespace game
