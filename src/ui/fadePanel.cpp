#include "ui/fadePanel.h"

// Not written yet: these operations do nothing so far.

namespace game {

void fadePanel::fadeMe() {}
void fadePanel::defadeMe() {}

}  // namespace game
