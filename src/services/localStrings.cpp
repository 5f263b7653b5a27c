#include "services/localStrings.h"

#include <utility>

#include "core/translated.h"
#include "services/translate.h"

namespace game {

void localStrings::onStart() {
    const int languageIsSet = engine().store.getInt("doItAgain");
    if (languageIsSet == 1) translateStrings();
    if (languageIsSet != 0) return;
    run(setLanguage());
    engine().store.set("doItAgain", 1);
}

Routine localStrings::setLanguage() {
    while (!engine().texts.initialised().ready()) co_await nextFrame();
    engine().texts.select(engine().store.getInt("taalID") - 1);  // 0: the player never chose, which selects nothing
    translateStrings();
}

void localStrings::translateStrings() {
    for (Translated* owner : scene().all<Translated>()) owner->translateStrings();

    const std::pair<std::string&, int> texts[]{
        {alienMissionString, 29}, {completedString, 12}, {titleString, 26}, {livingString, 42},  {brString, 28},
        {soakedString, 71},       {worldString, 40},     {swimString, 30},  {defuserString, 34}, {hunterString, 88},
        {garbageString, 39},      {roboString, 41},      {stuntString, 33}};
    for (const auto& [text, entry] : texts) translate(*this, text, entry);
}

}  // namespace game
