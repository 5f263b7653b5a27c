#pragma once

#include <memory>

#include "platform/animation/stateMachine.h"

/// Which move follows which, and what tells the rules of it. One set serves all whose hips are as high, in units.
namespace content {

using MoveSet = std::shared_ptr<const platform::StateMachine>;

/// Besides what the rules ask for, it can `play` "sit", "wave", "talk", "wait" and "dance0" to "dance3".
MoveSet playerMoves(float hip);
MoveSet officerMoves(float hip);
MoveSet pedestrianMoves(float hip);
MoveSet zombieMoves(float hip);
MoveSet duellistMoves(float hip);

}  // namespace content
