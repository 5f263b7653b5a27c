/*
 * Looks up the texts of the online mode by their entry numbers and hands each field to the
 * translation together with its number. One table ties fields to entries, so this is the place to
 * change when a text is added or its entry moves.
 */
#include "services/localStringsMP.h"

#include <utility>

#include "services/translate.h"

namespace game {

void localStringsMP::translateStrings() {
    // The pairs hold references, so the fields themselves are passed on and not copies. The
    // numbers follow neither the order of the fields nor that of the ranks: bronze is 211, while
    // silver to diamond are 169 to 172. A field without a row here would keep its English default.
    const std::pair<std::string&, int> texts[]{{creditsString, 174},
                                               {yourIDString, 182},
                                               {invitedString, 185},
                                               {startingInString, 188},
                                               {meString, 190},
                                               {unlimitedString, 196},
                                               {waitingForString, 179},
                                               {inviteString, 197},
                                               {ingameString, 198},
                                               {offlineString, 199},
                                               {invitedStatusString, 205},
                                               {timeUpString, 206},
                                               {partyFullString, 203},
                                               {gameAlreadyStarted, 204},
                                               {gameStartingInString, 201},
                                               {secondsString, 202},
                                               {bronze, 211},
                                               {silver, 169},
                                               {gold, 170},
                                               {platinum, 171},
                                               {diamond, 172}};
    for (const auto& [text, entry] : texts) translate(*this, text, entry);
}

}  // namespace game
