/*
 * Turns the ship each frame by a share of what is left to 30 degrees, so it slows towards either
 * end. Turning back at 29 keeps it from creeping there.
 */
#include "world/building/schipKantel.h"

#include <cmath>

namespace game {

void schipKantel::onFrame() {
    constexpr float highest = 30, turnsBack = 29, homeward = 5;  // degrees
    SceneObject& ship = object();
    eulerangles = platform::anglesOf(ship.localRotation()).z;
    if (eulerangles > 180) eulerangles -= 360;
    if (direction == 1 && eulerangles > turnsBack)
        direction = -1;
    else if (direction != 1 && eulerangles < -turnsBack)
        direction = 1;
    float left = highest - std::abs(eulerangles);
    // Past 30 degrees the rest would be negative and drive the ship further over.
    if (left < 0) left = homeward;
    float turn = left * speed * engine().clock.frameTime() * static_cast<float>(direction);
    ship.setLocalRotation(ship.localRotation() * platform::rotationOf(0, 0, turn));
}

}  // namespace game
