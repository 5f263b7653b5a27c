#include "content/content.h"

#include "content/scenes/streetCorner.h"

namespace content {

void addContent(platform::Engine& engine) {
    addStreetCorner(engine);
}

}  // namespace content
