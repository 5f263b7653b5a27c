#pragma once

namespace platform {
class Sprites;
}

namespace content {

/// The badges of the five rarities, and the presents of the five levels, which bear the same colours and shapes:
/// "reward.0" to "reward.4".
void addRewardPictures(platform::Sprites& sprites);

}  // namespace content
