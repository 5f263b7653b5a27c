#include "content/world/buildingSets.h"

#include "world/building/moduleBuilderScript.h"

namespace content {

void setUpBuildings(game::moduleBuilderScript&) {}

}  // namespace content
