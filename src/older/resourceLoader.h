#pragma once

#include <array>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "core/game.h"
#include "older/pieceColours.h"
#include "world/building/piecePool.h"

namespace game {

/// Keeps ready-made map pieces for one level theme and hands them out by name, in the theme's colours.
///
/// The running game builds with `moduleBuilderScript` instead; this one acts only for a scene that carries and calls
/// it: set `currentLevelNumber`, then `loadLevel`, `cacheStaticObjects`, `cacheObjects`, and take pieces. Whoever
/// switches a piece off gives it back.
class resourceLoader : public Component {
public:
    using Pools = std::map<std::string, PiecePool, std::less<>>;  ///< by kind of piece
    using Templates = std::map<std::string_view, std::vector<Template>>;

    /// What a level theme brings itself.
    struct levels {
        Templates ofScene;   ///< one each of `singleKinds`
        Templates ofFolder;  ///< of `levelKinds`, as `loadLevel` found them
    };

    // --- scene values
    Pools pools;                ///< of all kinds; templates only of those that every theme shares
    std::vector<levels> level;  ///< by level number
    std::map<std::string_view, std::vector<std::shared_ptr<platform::Texture>>> textures;
    ///< by surface and level number; of "landColor" and "railsBottom" also by `Ground`
    int currentLevelNumber = 0;  ///< whose templates are loaded and copied; its folder's number is one higher
    int activeMatrixSize = 0;    ///< cells along a side

    // --- set before asking for a piece that lies there; the pieces that change by it clear them
    bool haven = false, borders = false, beach = false;

    int newLevelNumber = 0;
    std::vector<std::vector<Template>> activematrix;  ///< for whoever asks

    resourceLoader();
    void onCreate() override;

    void syncLevelnumber() { newLevelNumber = currentLevelNumber; }
    void loadLevel();
    void unloadLevel(int levelNumber);  ///< by the number of its folder; copies stay
    void cacheStaticObjects();
    void cacheObjects();

    /// A free piece in the colours of that level; none, with a line in the log, when there is none of that name.
    SceneObject* getBasic(int levelNumber, std::string_view caseName);
    /// The same for "2" (a small area), "waterBridge", "ocean", and "" (a dirt road), as they are.
    SceneObject* getPart(std::string_view caseName);

    int TotalResourceCount(std::string_view Path) const;  ///< templates in that folder

private:
    enum Ground { plain = -1, border = 8, sandy = 9, harbour = 10 };  // columns of the ground's textures

    SceneObject* take(std::string_view kind);
    SurfaceTextures texturesOf(int level, Ground ground) const;
    void colour(SceneObject& piece, std::string_view caseName, int level);
};

}  // namespace game
