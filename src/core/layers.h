#pragma once

#include "platform/physics/physics.h"

namespace game {

/// The layer of an object says what it touches, which rays meet it and which cameras draw it.
enum ObjectLayer : int {
    defaultLayer = 0,                    ///< the world and all that has no layer of its own
    ignore = 1,                          ///< parts that no camera draws
    ignoreRays = platform::unseenLayer,  ///< the vehicle that the player drives, and volumes that sensors must not meet
    character = 3,                       ///< people on foot: the player, officers
    peasant = 4,                         ///< pedestrians
    autos = 5,                           ///< bodies of the collection's cars
    traffic = 6,                         ///< colliders below a traffic car
    trafficParent = 7,                   ///< the root of a traffic car
    train = 9,                           ///< the moving body of a train
    trainCollider = 10,                  ///< stand-ins that follow a train or the player's vehicle for rays and people
    stoplicht = 11,                      ///< traffic lights, seen by traffic only
    carSelect = 12,                      ///< zones in which a person can enter a vehicle
    climb = 13,                          ///< surfaces that can be climbed
    players = 14,                        ///< marks at figures in the collection
    present = 15,                        ///< prizes, drawn over the blurred view
    paintedMap = 16,                     ///< the ground of the whole world, as maps show it
    globe = 17,                          ///< the same world as a ball
    mapMarks = 18,                       ///< what lies on the map of the pause
    miniMapMarks = 19,                   ///< what lies on the small one of a run
    floater = 20,                        ///< loose things afloat, and what carries a hovercraft: people swim through
    swimming = 21,                       ///< the player in the water: officers, who swim after him, can't hold him
};

/// The boxes around whole vehicles. Drivers look past them, since they know a vehicle by the body inside.
inline constexpr platform::LayerMask vehicleBoxes =
    platform::layerBit(autos) | platform::layerBit(trafficParent) | platform::layerBit(carSelect);

/// Tells the physics which layers pass through each other. Applied once, when a game starts.
void applyLayers(platform::Physics& physics);

}  // namespace game
