#pragma once

#include "content/sounds/wave.h"

namespace content {

/// Frequency of a note, where 60 is the middle C and 12 make an octave.
float noteHz(float note);

// Small things that ring, added to a wave: the common vocabulary of effects and songs.
void chime(Wave& wave, float note, float at, float seconds, float gain = 1);
void marimba(Wave& wave, float note, float at, float gain = 1);
void brass(Wave& wave, float note, float at, float seconds, float gain = 1);

}  // namespace content
