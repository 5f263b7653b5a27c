#pragma once

#include <optional>

#include "core/game.h"
#include "world/generation/worldMap.h"

namespace game {

class Grid;
class Run;
struct PoliceUnit;

/// How a unit appears.
struct UnitPlace {
    vec3 position;
    quat rotation = platform::noRotation;
    vec3 velocity{0};
};

/// Finds where a unit may appear near the player: out of his sight, on ground or water that carries it, with nothing
/// in the way.
class unitPlaces : public Component {
public:
    std::optional<UnitPlace> placeFor(const PoliceUnit& unit);  ///< none where no place is good now

    bool leadsToPlayer(const vec3& place) const;  ///< false if he stands behind a river

    std::optional<vec3> behindWalker();     ///< for an officer who comes by himself after a player on foot
    std::optional<vec3> aheadOfAircraft();  ///< for a rocket man

    void onCreate() override;

private:
    std::optional<UnitPlace> onLand(const PoliceUnit& unit);
    std::optional<UnitPlace> acrossStreet();
    std::optional<UnitPlace> onWater(const PoliceUnit& unit);
    std::optional<UnitPlace> inTheAir(const PoliceUnit& unit);
    std::optional<vec3> onFoot(float ahead, float aside) const;
    float nextSide();
    bool isClear(const vec3& place) const;
    bool carriesCar(Cell cell) const;
    bool isGoodForCar(const vec3& place, const vec3& ahead) const;
    bool hasRunOut(const vec3& place) const;
    vec3 pastWater(const vec3& place, const vec3& ahead) const;
    bool isSeen(const vec3& place, float size = 3.5f) const;
    template <class Fits>
    std::optional<Cell> onEdge(Fits&& fits);
    template <class Fits>
    std::optional<Cell> onEdge(const Cell& low, int size, Fits&& fits);

    const Grid& map() const;
    const SceneObject& player() const;
    vec3 playersVelocity() const;

    Ref<Run> manager_;
    int sidePositioner_ = -6;  // units beside the player's line, for the last one who came
};

}  // namespace game
