/*
 * Logs the function named by `place`, through `log.once` and at information level.
 */
#include "core/game.h"

#include <string>

namespace game {

void notBuilt(const Component& component, std::source_location place) {
    component.engine().log.once(platform::Log::Level::information, std::string("not built: ") + place.function_name());
}

}  // namespace game
