#pragma once

namespace game {

inline constexpr int rankCount = 13;  ///< online ranks: 0 bronze i .. 12 diamond

}  // namespace game
