#pragma once

#include "content/vehicles/vehicleRow.h"
#include "platform/engine.h"

/// Makes the player somebody who has played before: no lesson, no welcome gift, and his first car has its paint.
inline void letHimKnowTheGame(platform::Store& store) {
    for (const char* known : {"tutCompleted", "bonus-0", "gamesPlayed", "firstMap"}) store.set(known, 1);
    store.set("commonColor0", content::vehicleTable()[0][0].paint + 1);  // as the splash screen does
}
