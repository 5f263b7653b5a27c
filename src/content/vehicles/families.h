#pragma once

#include "content/vehicles/carKit.h"

/// Cars that need only their measures; more is added to what they return.
namespace content {

struct Details {
    Lights front = Lights::square, rear = Lights::square;
    Rims rims = Rims::plain;
    int bumper = trim;
    bool upgrades = true;
};

/// Windows all round, two doors, upgrades.
CarKit saloon(const CarShape& shape, const Details& details = {});
/// The same with a painted cabin: estates, vans, off-roaders.
CarKit wagon(const CarShape& shape, std::initializer_list<vec2> windows, const Details& details = {});
/// Without a roof: two seats, and a rider while it is driven.
CarKit roadster(const CarShape& shape, float seats, const Details& details = {});
/// A cab over its front wheels and a bare frame behind. Call `upgrades` when it is loaded.
CarKit truck(float length, float cabLength, float height, const Details& details = {});
/// One long box with a row of windows. Call `upgrades` when its roof is finished.
CarKit bus(float length, float height, const Details& details = {});

}  // namespace content
