#include "ui/screenLabels.h"

#include "platform/widgets/text.h"

namespace game {

void screenLabels::translateStrings() {
    if (labels.empty())
        for (auto* text : object().allInChildren<platform::Text>(true))
            if (!text->text.empty()) labels.push_back({text, text->text});
    for (const Label& label : labels)
        engine().texts.find("string table", label.english).then([text = label.text](const platform::Texts::Found& found) {
            if (text && found) text->text = *found;
        });
}

}  // namespace game
