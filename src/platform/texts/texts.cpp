/*
 * Keeps texts by table, entry and locale code, and looks them up for the selected locale. The
 * selection is an index into the locale list, while the texts are filed by code, so they may be
 * added before or after the locales are set.
 */
#include "platform/texts/texts.h"

#include <algorithm>

namespace platform {

namespace {

std::string_view language(std::string_view code) {
    return code.substr(0, code.find_first_of("-_.@"));
}

/// "zh_HK.UTF-8" as "zh-HK".
std::string plainCode(std::string_view systemLocale) {
    std::string code(systemLocale.substr(0, systemLocale.find_first_of(".@")));
    std::replace(code.begin(), code.end(), '_', '-');
    return code;
}

}  // namespace

void Texts::setLocales(std::vector<Locale> locales) {
    locales_ = std::move(locales);
    // An index kept from a longer list could point past the end of the new one.
    selected_ = 0;
}

void Texts::add(std::string_view table, std::string_view entry, std::string_view localeCode, std::string_view text) {
    tables_[std::string(table)][std::string(entry)][std::string(localeCode)] = text;
}

const Locale& Texts::selected() const {
    static const Locale none{"en", "English"};
    return locales_.empty() ? none : locales_[static_cast<size_t>(selected_)];
}

void Texts::select(int index) {
    if (index >= 0 && index < static_cast<int>(locales_.size())) selected_ = index;
}

void Texts::selectBest(std::string_view systemLocale) {
    const std::string wanted = plainCode(systemLocale);
    auto found =
        std::find_if(locales_.begin(), locales_.end(), [&](const Locale& each) { return each.code == wanted; });
    // Without an exact match the first locale of the same language wins: "de_AT.UTF-8" becomes
    // "de-AT", then finds "de" or "de-CH", whichever is listed earlier.
    if (found == locales_.end())
        found = std::find_if(locales_.begin(), locales_.end(),
                             [&](const Locale& each) { return language(each.code) == language(wanted); });
    if (found != locales_.end()) selected_ = static_cast<int>(found - locales_.begin());
}

Texts::Found Texts::look(std::string_view table, std::string_view entry) const {
    const auto inTable = tables_.find(table);
    if (inTable == tables_.end()) return {};
    const auto texts = inTable->second.find(entry);
    if (texts == inTable->second.end()) return {};
    // Tries the selected code, then the first locale's. An empty text counts as found and does not
    // fall through.
    for (const std::string& code : {selected().code, locales_.empty() ? "en" : locales_.front().code})
        if (const auto text = texts->second.find(code); text != texts->second.end()) return text->second;
    return {};
}

}  // namespace platform
