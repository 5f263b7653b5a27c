#include "content/content.h"

#include "content/interface/style.h"
#include "content/scenes/streetCorner.h"
#include "content/vehicles/cars.h"
#include "content/vehicles/vehicleModels.h"
#include "platform/engine.h"

namespace content {

void addContent(platform::Engine& engine) {
    addInterfaceStyle(engine.interface);
    addVehicleModels(engine.resources);
    addCars(engine);
    addStreetCorner(engine);
}

}  // namespace content
