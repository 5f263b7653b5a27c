/*
 * Notes the texts and placeholders below its object, each with the wording it had then, and writes
 * translations into the same fields. That first wording stays the key, so a third language is not
 * looked up by the words of the second.
 */
#include "ui/screenLabels.h"

#include "platform/widgets/text.h"
#include "platform/widgets/textInput.h"

namespace game {

namespace {

/// The string table has numbers for keys: 30 coins are no text to look up.
bool isCounter(const std::string& text) {
    return text.find_first_not_of("0123456789") == std::string::npos;
}

}  // namespace

void screenLabels::collect() {
    for (auto* label : object().allInChildren<platform::Text>(true)) note(*label, label->text);
    for (auto* input : object().allInChildren<platform::TextInput>(true)) note(*input, input->placeholder);
}

void screenLabels::note(Component& owner, std::string& text) {
    if (!text.empty() && !isCounter(text)) labels_.push_back({&owner, &text, text});
}

void screenLabels::onEnable() {
    if (!language_.empty() && language_ != engine().texts.selected().code) translateStrings();
}

void screenLabels::translateStrings() {
    // Once translated, the fields hold other words, which would be noted as wrong keys.
    if (labels_.empty()) collect();
    language_ = engine().texts.selected().code;
    for (const Label& label : labels_)
        if (const auto found = engine().texts.look("string table", label.english); found && label.owner)
            *label.text = *found;
}

}  // namespace game
