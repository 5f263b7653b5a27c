#pragma once

#include <concepts>
#include <filesystem>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

namespace platform {

class Log;

/// The player's progress: whole numbers and texts by key. Reads come from memory; every write is with the
/// operating system when the call returns, so nothing is lost when the game is killed right after.
class Store {
public:
    /// An empty path keeps everything in memory (tests).
    explicit Store(Log& log, const std::filesystem::path& file = {});
    ~Store();
    Store(const Store&) = delete;
    Store& operator=(const Store&) = delete;

    /// Where a player's progress lies: under XDG_DATA_HOME or ~/.local/share.
    static std::filesystem::path defaultFile();

    /// A missing key, or one that holds another type, reads as the fallback. A text of digits is a number too.
    int getInt(std::string_view key, int fallback = 0) const;
    std::string getText(std::string_view key, std::string_view fallback = {}) const;
    std::vector<std::string> getTexts(std::string_view key) const;
    bool has(std::string_view key) const;

    template <std::integral T>
    void set(std::string_view key, T value) {
        write(key, static_cast<int>(value));
    }
    void set(std::string_view key, std::string_view value) { write(key, std::string(value)); }

    /// Adds to a whole number: coins, counters. What another running game has added to it meanwhile counts too.
    void add(std::string_view key, int amount);

    /// A record: of two whole numbers the higher one stays, whichever game stores it last. True when it is this one.
    bool raise(std::string_view key, int value);

    /// A list of texts under one key. False, and nothing stored, when an entry has 256 or more characters.
    bool setTexts(std::string_view key, const std::vector<std::string>& texts);

    void remove(std::string_view key);
    void clear();

    /// Progress could not be written, so that some of it will be gone after this game.
    bool losesProgress() const { return losesProgress_; }
    /// The file was damaged: it was put aside, and the player goes back to an older copy, or begins anew.
    bool hasLostProgress() const { return hasLostProgress_; }

    /// Groups the writes of a scope into one, all or none of which survive: `Store::Group group(store);` It begins with
    /// what other running games have stored, and they wait for its end: whoever pays or takes asks inside of it whether
    /// he may.
    class Group {
    public:
        explicit Group(Store& store);
        ~Group();
        Group(const Group&) = delete;
        Group& operator=(const Group&) = delete;

    private:
        Store& store_;
    };

private:
    using Value = std::variant<int, std::string>;
    class Database;

    void write(std::string_view key, Value value);
    void open(int patience);                 // ms
    void goBack(const std::string& damage);  // to the older copy of the file, if there is one
    template <class Action>
    void change(const Action& action);  // on the file, if there is one; a failure is logged, the game goes on

    Log& log_;
    std::map<std::string, Value, std::less<>> values_;
    std::unique_ptr<Database> database_;  // none: in memory only
    int groups_ = 0;                      // open groups, nested ones included
    bool losesProgress_ = false, hasLostProgress_ = false;
};

}  // namespace platform
