#pragma once

namespace game {
class carSelector;
class personSelector;
}  // namespace game

namespace content {

/// All that is flat on the selection screen, with the components that work it.
void addSelectionScreen(game::carSelector& vehicles, game::personSelector& characters);

}  // namespace content
