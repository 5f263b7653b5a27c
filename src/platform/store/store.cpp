#include "platform/store/store.h"

#include <sqlite3.h>

#include <cstdlib>
#include <optional>
#include <stdexcept>
#include <utility>

#include "platform/log.h"

namespace platform {

namespace fs = std::filesystem;

namespace {

/// The file's contents are not a sound database; everything else that goes wrong leaves the file alone.
struct Broken : std::runtime_error {
    using std::runtime_error::runtime_error;
};

constexpr const char* base64Digits = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";

std::string toBase64(std::string_view bytes) {
    std::string text;
    for (size_t i = 0; i < bytes.size(); i += 3) {
        unsigned group = 0;
        for (size_t j = 0; j < 3; ++j)
            group = group << 8 | (i + j < bytes.size() ? static_cast<unsigned char>(bytes[i + j]) : 0);
        for (size_t j = 0; j < 4; ++j) text += i + j <= bytes.size() ? base64Digits[group >> (18 - 6 * j) & 63] : '=';
    }
    return text;
}

std::optional<std::string> fromBase64(std::string_view text) {
    if (text.size() % 4 != 0) return {};
    while (text.ends_with('=')) text.remove_suffix(1);
    std::string bytes;
    unsigned group = 0, bits = 0;
    for (char c : text) {
        const size_t digit = std::string_view(base64Digits).find(c);
        if (digit == std::string_view::npos) return {};
        group = group << 6 | static_cast<unsigned>(digit);
        bits += 6;
        if (bits < 8) continue;
        bits -= 8;
        bytes += static_cast<char>(group >> bits & 255);
    }
    return bytes;
}

bool startsCharacter(char c) {
    return (static_cast<unsigned char>(c) & 0xC0) != 0x80;
}

size_t countCharacters(std::string_view utf8) {
    size_t count = 0;
    for (char c : utf8) count += startsCharacter(c);
    return count;
}

/// Cuts the first `count` characters off `utf8`; none when there are fewer.
std::optional<std::string> takeCharacters(std::string_view& utf8, size_t count) {
    size_t end = 0;
    while (end < utf8.size() && (count > 0 || !startsCharacter(utf8[end]))) count -= startsCharacter(utf8[end++]);
    if (count > 0) return {};
    std::string taken(utf8.substr(0, end));
    utf8.remove_prefix(end);
    return taken;
}

constexpr char textListMark = 3;  // first byte of the header of a text list
constexpr size_t longestEntry = 255;

std::optional<std::vector<std::string>> parseTexts(std::string_view stored) {
    const size_t bar = stored.find('|');
    if (bar == std::string_view::npos) return {};
    const auto header = fromBase64(stored.substr(0, bar));
    if (!header || header->empty() || header->front() != textListMark) return {};
    std::string_view joined = stored.substr(bar + 1);
    std::vector<std::string> texts;
    for (size_t i = 1; i < header->size(); ++i) {
        auto entry = takeCharacters(joined, static_cast<unsigned char>((*header)[i]));
        if (!entry) return {};
        texts.push_back(std::move(*entry));
    }
    if (!joined.empty()) return {};
    return texts;
}

}  // namespace

/// The file behind the store: one table of keys and values.
class Store::Database {
public:
    using Values = std::map<std::string, Value, std::less<>>;

    explicit Database(const fs::path& file) {
        try {
            check(sqlite3_open(file.c_str(), &connection_));
            std::error_code ignored;  // it may be somebody else's
            fs::permissions(file, fs::perms::owner_read | fs::perms::owner_write, ignored);  // it holds the online key
            if (sqlite3_db_readonly(connection_, "main") == 1) throw std::runtime_error("it is write-protected");
            sqlite3_busy_timeout(connection_, 2000);  // several games may run on one desk
            if (holdsSomethingElse()) throw Broken("it holds no progress");
            run("PRAGMA journal_mode=WAL; PRAGMA synchronous=NORMAL;"
                "CREATE TABLE IF NOT EXISTS progress (key TEXT PRIMARY KEY, value) WITHOUT ROWID;");
            if (Statement verdict(*this, "PRAGMA quick_check(1)"); !verdict.step() || verdict.text(0) != "ok")
                throw Broken("it fails its own check");
            write_ = Statement(*this, "INSERT OR REPLACE INTO progress VALUES (?1, ?2)");
            add_ = Statement(*this,
                             "INSERT INTO progress VALUES (?1, ?2) ON CONFLICT (key) DO UPDATE SET value = "
                             "CASE typeof(value) WHEN 'integer' THEN value + ?2 ELSE ?2 END RETURNING value");
            remove_ = Statement(*this, "DELETE FROM progress WHERE key = ?1");
            version_ = Statement(*this, "PRAGMA data_version");
        } catch (...) {
            close();
            throw;
        }
    }
    ~Database() { close(); }

    /// What a file holds that can't be written, without leaving a trace beside it.
    static Values read(const fs::path& file) {
        const std::string address = "file:" + escaped(fs::absolute(file).string());
        // A file that another game left in a hurry has companions, which must be read too; without any, the library
        // would want to make some unless it hears that nobody changes the file.
        for (const char* manner : {"?mode=ro", "?immutable=1"}) {
            Database database;
            try {
                database.check(sqlite3_open_v2((address + manner).c_str(), &database.connection_,
                                               SQLITE_OPEN_READONLY | SQLITE_OPEN_URI, nullptr));
                return database.load();
            } catch (const std::runtime_error&) {
            }
        }
        return {};
    }

    Values load() {
        Values values;
        Statement rows(*this, "SELECT key, value FROM progress");
        while (rows.step()) {
            switch (sqlite3_column_type(rows.get(), 1)) {
                case SQLITE_INTEGER:
                    values[rows.text(0)] = sqlite3_column_int(rows.get(), 1);
                    break;
                case SQLITE_FLOAT:
                    values[rows.text(0)] = static_cast<float>(sqlite3_column_double(rows.get(), 1));
                    break;
                default:
                    values[rows.text(0)] = rows.text(1);
            }
        }
        return values;
    }

    /// Another game has changed the file since the last question.
    bool hasChanged() {
        version_.step();
        const int version = sqlite3_column_int(version_.get(), 0);
        version_.finish();
        return std::exchange(seen_, version) != version;
    }

    void write(std::string_view key, const Value& value) {
        write_.bind(1, key);
        if (const int* whole = std::get_if<int>(&value))
            sqlite3_bind_int(write_.get(), 2, *whole);
        else if (const float* real = std::get_if<float>(&value))
            sqlite3_bind_double(write_.get(), 2, *real);
        else
            write_.bind(2, std::get<std::string>(value));
        write_.finish();
    }

    /// The new sum.
    int add(std::string_view key, int amount) {
        add_.bind(1, key);
        sqlite3_bind_int(add_.get(), 2, amount);
        add_.step();
        const int sum = sqlite3_column_int(add_.get(), 0);
        add_.finish();
        return sum;
    }

    void remove(std::string_view key) {
        remove_.bind(1, key);
        remove_.finish();
    }

    void run(const char* sql) { check(sqlite3_exec(connection_, sql, nullptr, nullptr, nullptr)); }

private:
    /// A prepared command, freed with its scope.
    class Statement {
    public:
        Statement() = default;
        Statement(Database& database, const char* sql) : database_(&database) {
            database.check(sqlite3_prepare_v2(database.connection_, sql, -1, &statement_, nullptr));
        }
        Statement(Statement&& other) noexcept { *this = std::move(other); }
        Statement& operator=(Statement&& other) noexcept {
            std::swap(database_, other.database_);
            std::swap(statement_, other.statement_);
            return *this;
        }
        ~Statement() { sqlite3_finalize(statement_); }

        sqlite3_stmt* get() const { return statement_; }
        bool step() {
            const int result = sqlite3_step(statement_);
            if (result != SQLITE_ROW) database_->check(result);
            return result == SQLITE_ROW;
        }
        void finish() {
            const int result = sqlite3_step(statement_);
            sqlite3_reset(statement_);
            database_->check(result);
        }
        void bind(int place, std::string_view text) {
            sqlite3_bind_text(statement_, place, text.data(), static_cast<int>(text.size()), SQLITE_TRANSIENT);
        }
        std::string text(int column) const {
            const auto* bytes = reinterpret_cast<const char*>(sqlite3_column_text(statement_, column));
            return std::string(bytes ? bytes : "", static_cast<size_t>(sqlite3_column_bytes(statement_, column)));
        }

    private:
        Database* database_ = nullptr;
        sqlite3_stmt* statement_ = nullptr;
    };

    void check(int result) {
        if (result == SQLITE_OK || result == SQLITE_DONE) return;
        const std::string reason = sqlite3_errmsg(connection_);
        if ((result & 255) == SQLITE_CORRUPT || (result & 255) == SQLITE_NOTADB) throw Broken(reason);
        throw std::runtime_error(reason);
    }

    Database() = default;

    bool holdsSomethingElse() {
        Statement tables(*this, "SELECT count(*), total(name = 'progress') FROM sqlite_schema WHERE type = 'table'");
        return tables.step() && sqlite3_column_int(tables.get(), 0) > 0 && sqlite3_column_int(tables.get(), 1) == 0;
    }

    static std::string escaped(const std::string& path) {
        std::string result;
        for (char c : path) result += c == '%' ? "%25" : c == '?' ? "%3f" : c == '#' ? "%23" : std::string(1, c);
        return result;
    }

    void close() {
        write_ = {};
        add_ = {};
        remove_ = {};
        version_ = {};
        sqlite3_close(connection_);
        connection_ = nullptr;
    }

    sqlite3* connection_ = nullptr;
    Statement write_, add_, remove_, version_;
    int seen_ = 0;  // the file's version
};

namespace {

/// Gives a broken file another name, so that a player (or we) may still save something out of it.
fs::path keepAside(const fs::path& file) {
    fs::path aside;
    for (int number = 1; aside.empty() || fs::exists(aside); ++number) {
        aside = file;
        aside += ".broken" + std::to_string(number);
    }
    fs::rename(file, aside);
    for (const char* ending : {"-wal", "-shm"}) {
        fs::path companion = file, companionAside = aside;
        companion += ending;
        companionAside += ending;
        if (fs::exists(companion)) fs::rename(companion, companionAside);
    }
    return aside;
}

}  // namespace

Store::Store(Log& log, const fs::path& file) : log_(log) {
    if (file.empty()) return;
    try {
        open(file);
    } catch (const std::exception& fault) {
        log_.error("Progress will not be stored in " + file.string() + ": " + fault.what());
        losesProgress_ = true;
        database_.reset();
        values_ = Database::read(file);
    }
}

void Store::open(const fs::path& file) {
    if (file.has_parent_path()) fs::create_directories(file.parent_path());
    try {
        database_ = std::make_unique<Database>(file);
        values_ = database_->load();
    } catch (const Broken& fault) {
        database_.reset();
        const fs::path aside = keepAside(file);
        log_.error("The stored progress is broken (" + std::string(fault.what()) + "); kept as " + aside.string() +
                   ", starting anew");
        hasLostProgress_ = true;
        database_ = std::make_unique<Database>(file);
    }
}

Store::~Store() = default;

fs::path Store::defaultFile() {
    const char* data = std::getenv("XDG_DATA_HOME");
    const char* home = std::getenv("HOME");
    fs::path folder;
    if (data && fs::path(data).is_absolute())  // a relative one is to be ignored, says the standard of these folders
        folder = data;
    else
        folder = fs::path(home ? home : ".") / ".local" / "share";
    return folder / "hubcap-heat" / "progress.db";
}

int Store::getInt(std::string_view key, int fallback) const {
    const auto found = values_.find(key);
    const int* value = found == values_.end() ? nullptr : std::get_if<int>(&found->second);
    return value ? *value : fallback;
}

float Store::getFloat(std::string_view key, float fallback) const {
    const auto found = values_.find(key);
    const float* value = found == values_.end() ? nullptr : std::get_if<float>(&found->second);
    return value ? *value : fallback;
}

std::string Store::getText(std::string_view key, std::string_view fallback) const {
    const auto found = values_.find(key);
    const std::string* value = found == values_.end() ? nullptr : std::get_if<std::string>(&found->second);
    return value ? *value : std::string(fallback);
}

std::vector<std::string> Store::getTexts(std::string_view key) const {
    if (!has(key)) return {};
    auto texts = parseTexts(getText(key));
    if (!texts) log_.error("The stored list \"" + std::string(key) + "\" is corrupt");
    return texts.value_or(std::vector<std::string>{});
}

bool Store::has(std::string_view key) const {
    return values_.contains(key);
}

bool Store::setTexts(std::string_view key, const std::vector<std::string>& texts) {
    std::string header(1, textListMark), joined;
    for (const std::string& text : texts) {
        const size_t length = countCharacters(text);
        if (length > longestEntry) {
            log_.error("The list \"" + std::string(key) + "\" has too long an entry and is not stored");
            return false;
        }
        header += static_cast<char>(length);
        joined += text;
    }
    set(key, toBase64(header) + "|" + joined);
    return true;
}

void Store::write(std::string_view key, Value value) {
    const auto place = values_.find(key);
    if (place != values_.end() && place->second == value) return;
    change([&] { database_->write(key, value); });
    if (place != values_.end())
        place->second = std::move(value);
    else
        values_.emplace(key, std::move(value));
}

void Store::add(std::string_view key, int amount) {
    int sum = getInt(key) + amount;
    change([&] { sum = database_->add(key, amount); });
    values_.insert_or_assign(std::string(key), sum);
}

void Store::remove(std::string_view key) {
    const auto place = values_.find(key);
    if (place == values_.end()) return;
    change([&] { database_->remove(key); });
    values_.erase(place);
}

void Store::clear() {
    change([&] { database_->run("DELETE FROM progress"); });
    values_.clear();
}

template <class Action>
void Store::change(const Action& action) {
    if (!database_) return;
    try {
        action();
    } catch (const std::exception& fault) {
        log_.once(Log::Level::error, "Progress could not be stored: " + std::string(fault.what()));
        losesProgress_ = true;
    }
}

Store::Group::Group(Store& store) : store_(store) {
    if (store_.groups_++ > 0) return;
    store_.change([&] {
        store_.database_->run("BEGIN IMMEDIATE");
        if (store_.database_->hasChanged()) store_.values_ = store_.database_->load();
    });
}

Store::Group::~Group() {
    if (--store_.groups_ == 0) store_.change([&] { store_.database_->run("COMMIT"); });
}

}  // namespace platform
