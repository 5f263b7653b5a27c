#pragma once

namespace platform {
class Sprites;
}

namespace content {

/// Small pictures of all vehicles, for lists: "vehicle.2.5" is number 5 of the epic ones.
void addVehiclePictures(platform::Sprites& sprites);

}  // namespace content
