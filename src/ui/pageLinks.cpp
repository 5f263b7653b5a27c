/*
 * Shows the button at each place only while the GUI is in its settings phase and the link of the
 * same place is not empty, deciding anew in each frame.
 */
#include "ui/pageLinks.h"

#include "services/sharedSettings.h"
#include "ui/gameGUI.h"

namespace game {

void pageLinks::onFrame() {
    const auto* gui = find<gameGUI>("mainGui");
    const auto* settings = find<sharedSettings>("gameSettings");
    if (!gui || !settings) return;
    const std::string* pages[] = {&settings->socialLink1, &settings->socialLink2, &settings->socialLink3,
                                  &settings->socialLink4};
    for (size_t i = 0; i < std::size(pages) && i < object().children().size(); ++i)
        object().child(i)->setActive(gui->gamePhase == Phase::settings && !pages[i]->empty());
}

}  // namespace game
