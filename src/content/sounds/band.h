#pragma once

#include "content/sounds/wave.h"

namespace content {

/// Plays one note: a frequency, held for some seconds; what it sounds on afterwards is part of the wave.
using Instrument = Wave (*)(float hz, float seconds);

/// The musicians that the songs are written for.
namespace band {

// bass
Wave fingerBass(float hz, float seconds);
Wave uprightBass(float hz, float seconds);
Wave synthBass(float hz, float seconds);
Wave tuba(float hz, float seconds);

// chords
Wave organ(float hz, float seconds);
Wave electricPiano(float hz, float seconds);
Wave piano(float hz, float seconds);
Wave guitar(float hz, float seconds);
Wave mutedGuitar(float hz, float seconds);
Wave crunchGuitar(float hz, float seconds);
Wave ukulele(float hz, float seconds);
Wave pad(float hz, float seconds);
Wave strings(float hz, float seconds);
Wave stab(float hz, float seconds);

// melody
Wave trumpet(float hz, float seconds);
Wave saxophone(float hz, float seconds);
Wave clarinet(float hz, float seconds);
Wave flute(float hz, float seconds);
Wave whistler(float hz, float seconds);
Wave accordion(float hz, float seconds);
Wave harmonica(float hz, float seconds);
Wave twangGuitar(float hz, float seconds);
Wave leadGuitar(float hz, float seconds);
Wave vibraphone(float hz, float seconds);
Wave marimbaNote(float hz, float seconds);
Wave steelDrum(float hz, float seconds);
Wave kalimba(float hz, float seconds);
Wave koto(float hz, float seconds);
Wave squareLead(float hz, float seconds);
Wave sawLead(float hz, float seconds);
Wave glassLead(float hz, float seconds);
Wave theremin(float hz, float seconds);
Wave calliope(float hz, float seconds);
Wave bellTower(float hz, float seconds);

// drums; pitch and length are ignored
Wave kick(float, float);
Wave softKick(float, float);
Wave clubKick(float, float);
Wave snare(float, float);
Wave brush(float, float);
Wave clap(float, float);
Wave rim(float, float);
Wave hat(float, float);
Wave openHat(float, float);
Wave ride(float, float);
Wave crash(float, float);
Wave shaker(float, float);
Wave tambourine(float, float);
Wave congaHigh(float, float);
Wave tomHigh(float, float);
Wave tomLow(float, float);
Wave woodBlock(float, float);
Wave anvil(float, float);

}  // namespace band

}  // namespace content
