#pragma once

#include <array>
#include <memory>

#include "core/pool.h"
#include "world/gridListener.h"

namespace platform {
class Texture;
}

namespace game {

class copsManager;

/// The coins on the streets (tag "moneyManager"), in a pool.
class moneyManager : public GridListener {
public:
    Template moneyPrefab = nullptr;                               ///< scene value
    int moneyAmount = 60;                                         ///< scene value: size of the pool
    Ref<copsManager> copManager;                                  ///< the more wanted, the better the coins
    std::array<std::shared_ptr<platform::Texture>, 4> rarityTex;  ///< scene value: palettes, common to legendary

    void placeMoneyAt(float i, float j);  ///< world x and z

    void onCreate() override;
    void onFrame() override;
    void onSpawn(const TileSpawn& thing) override;

private:
    int drawRarity();

    Pool moneyList_;
};

}  // namespace game
