#pragma once

namespace platform {
class Sprites;
}

namespace content {

/// The shields of the online ranks, "rank.0" to "rank.12": bronze, silver, gold and platinum with one to three chevrons
/// each, then the diamond. "hubcap" turns while the player waits; "plus" invites somebody.
void addOnlinePictures(platform::Sprites& sprites);

}  // namespace content
