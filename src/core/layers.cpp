#include "core/layers.h"

namespace game {

void applyLayers(platform::Physics& physics) {
    const auto pass = [&](ObjectLayer a, ObjectLayer b) { physics.setCollides(a, b, false); };
    pass(character, train);  // people stand on the stand-in, which does not push them
    pass(character, floater);
    pass(swimming, floater);
    pass(swimming, character);
    pass(train, train);
    pass(trainCollider, train);
    // A stand-in lies exactly in the vehicle that it stands for, so nothing but people may touch it.
    // Who looks for a vehicle to get into asks where its zone is; nobody waits for it to be entered.
    for (int layer = 0; layer < 32; ++layer) {
        physics.setCollides(trainCollider, layer, layer == character || layer == peasant);
        physics.setCollides(carSelect, layer, false);
    }
}

}  // namespace game
