// Follows the player through the world: around its edges, into other level themes, cities and sounds.

#include "core/deeds.h"
#include "core/moments.h"
#include "core/run.h"
#include "platform/physics/rigidBody.h"
#include "platform/render/camera.h"
#include "services/cameraProjectionChange.h"
#include "services/cameraScript.h"
#include "services/soundManager.h"
#include "world/Grid.h"
#include "world/building/moduleBuilderScript.h"
#include "world/gridListener.h"
#include "world/roadHeading.h"

namespace game {

void Grid::onCreate() {
    constexpr float widest = 32.0f / 17;  // width by height that 10 cells still fill
    const platform::Device& device = engine().device;
    if (static_cast<float>(device.screenWidth()) / device.screenHeight() > widest) gridSizeCar = 12;
}

void Grid::onFrame() {
    if (!initialGenerated) return;
    const SceneObject* player = this->player();
    if (!player) {
        if (gameManager && !gameManager->isGameOver)
            engine().log.once(platform::Log::Level::error, "ERROR in grid update");
        return;
    }
    // The angled view looks past a player high in the air, so the window runs ahead of him.
    auto* eye = mainCamera ? mainCamera->get<platform::Camera>() : nullptr;
    auto* effect = mainCamera ? mainCamera->get<Moments>() : nullptr;
    bool isAngled = eye && eye->orthographic && !(effect && effect->isRotating);
    followPlayer(isAngled ? 0.5f * player->position().y : 0);
}

/// Near the edge of the map the player comes in on the other side: returns by how much, in units.
float Grid::wrap(float place, int cells, bool alongX) {
    int cell = static_cast<int>(place / cellSize);
    if (cell >= gridSizeCar && cell <= cells - gridSizeCar) return 0;
    const int wayInCells = (cell < gridSizeCar ? 1 : -1) * (cells - 2 * gridSizeCar);
    const float way = wayInCells * cellSize;
    const vec3 move = alongX ? vec3(way, 0, 0) : vec3(0, 0, way);
    SceneObject& player = *this->player();
    player.setPosition(player.position() + move);
    if (auto* driver = player.get<laneFollower>()) {  // or a car that drives itself would turn back
        (alongX ? driver->xPos : driver->yPos) += wayInCells;
        driver->currentTarget += move;
    }
    if (!scene().isMatch) {
        for (GridListener* one : listeners_) one->onCarriedRound(move);
        (alongX ? roundsX_ : roundsY_) += way > 0 ? -1 : 1;
    }
    return way;
}

void Grid::followPlayer(float viewOffset) {
    const SceneObject* player = this->player();
    const vec3 before = player->position();
    const int cellX = static_cast<int>((before.x + extraPositie - viewOffset) / cellSize);
    const int cellZ = static_cast<int>((before.z + extraPositie + viewOffset) / cellSize);
    bool wrapped = wrap(before.x + extraPositie - viewOffset, gridSizeX, true) != 0;
    wrapped = wrap(before.z + extraPositie + viewOffset, gridSizeY, false) != 0 || wrapped;

    const vec3 at = player->position();
    auto enterCell = [&](int& known, float place) {
        int now = static_cast<int>(place);
        if (known / cellSize == now / cellSize) return;
        known = now;
        maakMatrix(xPositie, zPositie);
        const int i = xPositie / cellSize, j = zPositie / cellSize;
        checkContinent(i, j);
        checkIfInCity(i, j);
        checkRegion(i, j);
    };
    enterCell(xPositie, at.x + extraPositie - viewOffset);
    enterCell(zPositie, at.z + extraPositie + viewOffset);

    if (startX_ == 0) {
        startX_ = cellX;
        startY_ = cellZ;
    }
    if (!dontCheckAround && !(wrapped && !scene().isMatch)) checkAroundWorld(cellX, cellZ);
}

/// Switches to the level theme that fills the window more than twice as much as the loaded one.
void Grid::checkContinent(int p, int q) {
    std::array<int, levelThemes> count = {};
    for (int i = p - gridSizeCar / 2; i < p + gridSizeCar / 2; ++i)
        for (int j = q - gridSizeCar / 2; j < q + gridSizeCar / 2; ++j)
            if (int level = continentNumber(i, j); level < levelThemes) ++count[level];
    int winner = activeLevelInt;
    for (int level = 0; level < levelThemes; ++level)
        if (count[level] > 2 * count[winner]) winner = level;
    if (winner == activeLevelInt) return;
    activeLevelInt = winner;
    if (moduleBuilder) moduleBuilder->switchToLevel(winner);
    for (GridListener* one : listeners_) one->onTheme(winner, false);
}

/// Deep between high houses the view goes up and looks straight down.
void Grid::checkIfInCity(int i, int j) {
    constexpr double leastStay = 5;  // s
    auto* eye = mainCamera ? mainCamera->get<platform::Camera>() : nullptr;
    auto* views = mainCamera ? mainCamera->get<cameraProjectionChange>() : nullptr;
    if (!eye || !views) return;
    if (cityZoneMatrix(i + 3, j - 3) && sureToChange(i + 3, j - 3)) {
        if (!eye->orthographic) return;
        changeViewTime_ = engine().clock.now();
        views->changeView();
    } else if (!eye->orthographic && engine().clock.now() > changeViewTime_ + leastStay) {
        views->changeView();
    }
}

bool Grid::sureToChange(int i, int j) const {
    for (int di = -1; di <= 1; ++di)
        for (int dj = -1; dj <= 1; ++dj)
            if ((di || dj) && !(cityZoneMatrix(i + di, j + dj) && gebied(i + di, j + dj) < Area::firstSpecial))
                return false;
    return true;
}

/// Tells the music where the player is.
void Grid::checkRegion(int i, int j) {
    auto* sounds = find<soundManager>("soundManager");
    if (!sounds) return;
    const int here = region(i, j);
    sounds->currentRegion = here;

    bool nearBeach = false;
    for (int di = -1; di <= 1; ++di)
        for (int dj = -1; dj <= 1; ++dj) nearBeach = nearBeach || gebied(i + di, j + dj) == Area::beach;
    const int area = gebied(i, j);
    const bool inPark = area >= Area::firstAmusementPark && area <= Area::lastAmusementPark;

    if (nearBeach || inPark) {
        bool& known = nearBeach ? atBeach : atPretPark;
        if (!known) {
            (nearBeach ? sounds->atBeach : sounds->atPretPark) = true;
            sounds->levelOrRegionSwap();
        }
        known = true;
    } else {
        const bool leftSpecial = atBeach || atPretPark;
        sounds->atBeach = sounds->atPretPark = false;
        const bool otherRegion = here <= Region::town ? lastRegion_ != here : lastRegion_ <= Region::town;
        if (leftSpecial || otherRegion) sounds->levelOrRegionSwap();
        atBeach = atPretPark = false;
    }
    lastRegion_ = here;
}

/// The world is round: whoever left over one edge and is past the start again has been around it.
void Grid::checkAroundWorld(int xPos, int yPos) {
    bool isAround = (roundsX_ >= 1 && xPos > startX_) || (roundsX_ <= -1 && xPos < startX_) ||
                    (roundsY_ >= 1 && yPos > startY_) || (roundsY_ <= -1 && yPos < startY_);
    if (!isAround) return;
    dontCheckAround = true;
    tellDeed(scene(), mainQuests::aroundTheWorld);
}

}  // namespace game
