#include "ui/screenLabels.h"

#include "platform/widgets/text.h"

namespace game {

namespace {

/// The string table has numbers for keys: 30 coins are no text to look up.
bool isCounter(const std::string& text) {
    return text.find_first_not_of("0123456789") == std::string::npos;
}

}  // namespace

void screenLabels::collect() {
    for (auto* text : object().allInChildren<platform::Text>(true))
        if (!text->text.empty() && !isCounter(text->text)) labels.push_back({text, text->text});
}

void screenLabels::translateStrings() {
    if (labels.empty()) collect();
    for (const Label& label : labels)
        engine()
            .texts.find("string table", label.english)
            .then([text = label.text](const platform::Texts::Found& found) {
                if (text && found) text->text = *found;
            });
}

}  // namespace game
