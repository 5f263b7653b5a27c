#pragma once

#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace platform {

/// A language that the game speaks.
struct Locale {
    std::string code;  ///< "en", "zh-CN"
    std::string name;  ///< in the language itself, for the language screen
};

/// The game's texts in every language: tables of entries, looked up in the selected locale.
class Texts {
public:
    /// None when the table has no such entry: the asker then keeps the text that it has.
    using Found = std::optional<std::string>;

    /// The first locale is the one whose texts stand in for missing ones. Selects it.
    void setLocales(std::vector<Locale> locales);
    void add(std::string_view table, std::string_view entry, std::string_view localeCode, std::string_view text);

    const std::vector<Locale>& locales() const { return locales_; }
    const Locale& selected() const;
    /// An index outside the list changes nothing.
    void select(int index);
    /// The locale whose code matches best ("de_AT.UTF-8" finds "de"); without any match nothing changes.
    void selectBest(std::string_view systemLocale);

    /// The entry in the selected locale, else in the first one.
    Found look(std::string_view table, std::string_view entry) const;

private:
    using Entry = std::map<std::string, std::string, std::less<>>;  // by locale code
    using Table = std::map<std::string, Entry, std::less<>>;

    std::map<std::string, Table, std::less<>> tables_;
    std::vector<Locale> locales_;
    int selected_ = 0;
};

}  // namespace platform
