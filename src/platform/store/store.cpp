#include "platform/store/store.h"

#include <sqlite3.h>

#include <cstdlib>
#include <fstream>
#include <optional>
#include <stdexcept>
#include <utility>

#include "platform/log.h"
#include "platform/store/textList.h"

namespace platform {

namespace fs = std::filesystem;

namespace {

/// The file's contents are not a sound database; everything else that goes wrong leaves the file alone.
struct Broken : std::runtime_error {
    using std::runtime_error::runtime_error;
};

fs::path withEnding(fs::path file, const std::string& ending) {
    return file += ending;
}

/// Progress holds the online key.
void hideFromOthers(const fs::path& file) {
    std::error_code ignored;  // it may be somebody else's
    fs::permissions(file, fs::perms::owner_read | fs::perms::owner_write, ignored);
}

}  // namespace

/// The file behind the store, one table of keys and values, and what it lacks of those in memory.
class Store::Database {
public:
    using Values = std::map<std::string, Value, std::less<>>;

    explicit Database(fs::path file) : file(std::move(file)) {}

    const fs::path file;

    bool isOpen() const { return connection_ != nullptr; }
    void open() {
        try {
            prepare();
        } catch (...) {
            close();
            throw;
        }
    }
    void close() { connection_.reset(); }

    /// What a file holds that can't be written, without leaving a trace beside it.
    static Values read(const fs::path& file) {
        const std::string address = "file:" + escaped(fs::absolute(file).string());
        // A file that another game left in a hurry has companions, which must be read too; without any, the library
        // would want to make some unless it hears that nobody changes the file.
        for (const char* manner : {"?mode=ro", "?immutable=1"}) {
            Database database(file);
            try {
                database.connect(address + manner, SQLITE_OPEN_READONLY | SQLITE_OPEN_URI);
                return database.rows();
            } catch (const std::runtime_error&) {
            }
        }
        return {};
    }

    /// Another game has changed the file since it was loaded.
    bool hasChanged() const { return version() != seen_; }
    /// Takes over what the file holds, but for what it lacks.
    void load(Values& values) {
        const int version = this->version();
        const Values before = std::exchange(values, rows());
        seen_ = version;
        for (const auto& [key, added] : unsaved_) {
            const auto known = before.find(key);
            if (added) {
                const int* stored = std::get_if<int>(&values[key]);
                values[key] = (stored ? *stored : 0) + *added;
            } else if (known != before.end()) {
                values[key] = known->second;
            } else {
                values.erase(key);
            }
        }
    }

    void hasNew(std::string_view key) { unsaved_[std::string(key)].reset(); }
    void hasAdded(std::string_view key, int amount) {
        auto& added = unsaved_.try_emplace(std::string(key), 0).first->second;
        if (added) *added += amount;
    }

    /// From here on no other game writes, until `save` or `rollBack`.
    void begin() { run("BEGIN IMMEDIATE"); }
    bool hasBegun() const { return isOpen() && !sqlite3_get_autocommit(connection()); }
    void rollBack() {
        if (hasBegun()) sqlite3_exec(connection(), "ROLLBACK", nullptr, nullptr, nullptr);
    }
    void save(const Values& values) {
        for (const auto& [key, added] : unsaved_) {
            const auto known = values.find(key);
            known == values.end() ? remove(key) : write(key, known->second);
        }
        run("COMMIT");
        unsaved_.clear();
    }

    /// On a full disk: lets the log begin anew in the room that it has.
    void makeRoom() { sqlite3_wal_checkpoint_v2(connection(), nullptr, SQLITE_CHECKPOINT_RESTART, nullptr, nullptr); }
    /// How long to wait while others write.
    static constexpr int longestWait = 2000;  // ms: several games may run on one desk
    void setPatience(int milliseconds) { sqlite3_busy_timeout(connection(), milliseconds); }

    /// Takes the place of the older copy only when it is whole.
    void copyTo(const fs::path& copy) const {
        const fs::path unfinished = withEnding(copy, ".new");
        std::ofstream(unfinished).close();  // the library fills empty files only
        hideFromOthers(unfinished);
        try {
            Statement copying(*this, "VACUUM INTO ?1");
            copying.bind(1, unfinished.string());
            copying.step();
            fs::rename(unfinished, copy);
        } catch (...) {
            std::error_code ignored;
            fs::remove(unfinished, ignored);
            throw;
        }
    }

private:
    /// A command that ends with its scope, whatever happens in it.
    class Statement {
    public:
        Statement(const Database& database, const char* sql) : database_(database) {
            database.check(sqlite3_prepare_v2(database.connection(), sql, -1, &statement_, nullptr));
        }
        Statement(const Statement&) = delete;
        ~Statement() { sqlite3_finalize(statement_); }

        sqlite3_stmt* get() const { return statement_; }
        /// Whether there is another row.
        bool step() {
            const int result = sqlite3_step(statement_);
            if (result != SQLITE_ROW) database_.check(result);
            return result == SQLITE_ROW;
        }
        void bind(int place, const std::string& text) {
            sqlite3_bind_text(statement_, place, text.data(), static_cast<int>(text.size()), SQLITE_TRANSIENT);
        }
        std::string text(int column) const {
            const auto* bytes = reinterpret_cast<const char*>(sqlite3_column_text(statement_, column));
            return std::string(bytes ? bytes : "", static_cast<size_t>(sqlite3_column_bytes(statement_, column)));
        }

    private:
        const Database& database_;
        sqlite3_stmt* statement_ = nullptr;
    };

    void prepare() {
        connect(file.string(), SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE);
        hideFromOthers(file);
        if (sqlite3_db_readonly(connection(), "main") == 1) throw std::runtime_error("it is write-protected");
        setPatience(longestWait);
        if (holdsSomethingElse()) throw Broken("it holds no progress");
        run("PRAGMA journal_mode=WAL; PRAGMA synchronous=NORMAL;"
            "PRAGMA wal_autocheckpoint=100;"  // pages: beside so little progress, a log of megabytes is a waste
            "CREATE TABLE IF NOT EXISTS progress (key TEXT PRIMARY KEY, value) WITHOUT ROWID;");
        if (Statement verdict(*this, "PRAGMA quick_check(1)"); !verdict.step() || verdict.text(0) != "ok")
            throw Broken("it fails its own check");
    }

    Values rows() const {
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
    void write(const std::string& key, const Value& value) {
        Statement write(*this, "INSERT OR REPLACE INTO progress VALUES (?1, ?2)");
        write.bind(1, key);
        if (const int* whole = std::get_if<int>(&value))
            sqlite3_bind_int(write.get(), 2, *whole);
        else if (const float* real = std::get_if<float>(&value))
            sqlite3_bind_double(write.get(), 2, *real);
        else
            write.bind(2, std::get<std::string>(value));
        write.step();
    }
    void remove(const std::string& key) {
        Statement remove(*this, "DELETE FROM progress WHERE key = ?1");
        remove.bind(1, key);
        remove.step();
    }

    void connect(const std::string& file, int manner) {
        sqlite3* connection = nullptr;
        const int result = sqlite3_open_v2(file.c_str(), &connection, manner, nullptr);
        connection_.reset(connection);
        check(result);
    }
    sqlite3* connection() const { return connection_.get(); }

    void run(const char* sql) const { check(sqlite3_exec(connection(), sql, nullptr, nullptr, nullptr)); }
    void check(int result) const {
        if (result == SQLITE_OK || result == SQLITE_DONE) return;
        const std::string reason = sqlite3_errmsg(connection());
        if ((result & 255) == SQLITE_CORRUPT || (result & 255) == SQLITE_NOTADB) throw Broken(reason);
        throw std::runtime_error(reason);
    }

    int version() const {
        Statement version(*this, "PRAGMA data_version");
        version.step();
        return sqlite3_column_int(version.get(), 0);
    }
    bool holdsSomethingElse() const {
        Statement tables(*this, "SELECT count(*), total(name = 'progress') FROM sqlite_schema WHERE type = 'table'");
        return tables.step() && sqlite3_column_int(tables.get(), 0) > 0 && sqlite3_column_int(tables.get(), 1) == 0;
    }

    static std::string escaped(const std::string& path) {
        std::string result;
        for (char c : path) result += c == '%' ? "%25" : c == '?' ? "%3f" : c == '#' ? "%23" : std::string(1, c);
        return result;
    }

    struct Close {
        void operator()(sqlite3* connection) const { sqlite3_close(connection); }
    };
    std::unique_ptr<sqlite3, Close> connection_;
    int seen_ = -1;  // the file's version when it was loaded
    /// What the file lacks: how much was added to a key, or none where its whole value is new.
    std::map<std::string, std::optional<int>> unsaved_;
};

namespace {

/// Gives a broken file another name, so that a player (or we) may still save something out of it.
fs::path keepAside(const fs::path& file) {
    fs::path aside;
    for (int number = 1; aside.empty() || fs::exists(aside); ++number)
        aside = withEnding(file, ".broken" + std::to_string(number));
    fs::rename(file, aside);
    for (const char* ending : {"-wal", "-shm"})
        if (const fs::path companion = withEnding(file, ending); fs::exists(companion))
            fs::rename(companion, withEnding(aside, ending));
    return aside;
}

}  // namespace

Store::Store(Log& log, const fs::path& file) : log_(log) {
    if (file.empty()) return;
    database_ = std::make_unique<Database>(file);
    change([&] { open(file); });
    if (losesProgress_) values_ = Database::read(file);
}

Store::~Store() {
    if (!losesProgress_) return;
    const Group lastTry(*this);
}

void Store::open(const fs::path& file) {
    if (file.has_parent_path()) fs::create_directories(file.parent_path());
    const fs::path older = withEnding(file, ".older");
    try {
        database_->open();
        database_->load(values_);
    } catch (const Broken& fault) {
        database_->close();
        const fs::path aside = keepAside(file);
        const bool hasCopy = fs::exists(older);
        log_.error("The stored progress is broken (" + std::string(fault.what()) + "); kept as " + aside.string() +
                   (hasCopy ? ", going back to an older copy" : ", starting anew"));
        hasLostProgress_ = true;
        if (hasCopy) fs::rename(older, file);
        return open(file);  // the copy may be broken too
    }
    if (values_.empty()) return;
    try {
        database_->copyTo(older);
    } catch (const std::exception& fault) {
        log_.warning("The stored progress could not be copied: " + std::string(fault.what()));
    }
}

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
    auto texts = splitTexts(getText(key));
    if (!texts) log_.error("The stored list \"" + std::string(key) + "\" is corrupt");
    return texts.value_or(std::vector<std::string>{});
}

bool Store::has(std::string_view key) const {
    return values_.contains(key);
}

bool Store::setTexts(std::string_view key, const std::vector<std::string>& texts) {
    const auto joined = joinTexts(texts);
    if (joined)
        set(key, *joined);
    else
        log_.error("The list \"" + std::string(key) + "\" has too long an entry and is not stored");
    return joined.has_value();
}

void Store::write(std::string_view key, Value value) {
    const auto place = values_.find(key);
    if (place != values_.end() && place->second == value) return;
    const Group together(*this);
    values_.insert_or_assign(std::string(key), std::move(value));
    if (database_) database_->hasNew(key);
}

void Store::add(std::string_view key, int amount) {
    const Group together(*this);
    values_.insert_or_assign(std::string(key), getInt(key) + amount);
    if (database_) database_->hasAdded(key, amount);
}

void Store::remove(std::string_view key) {
    if (!has(key)) return;
    const Group together(*this);
    values_.erase(std::string(key));
    if (database_) database_->hasNew(key);
}

void Store::clear() {
    const Group together(*this);
    if (database_)
        for (const auto& [key, value] : values_) database_->hasNew(key);
    values_.clear();
}

template <class Action>
void Store::change(const Action& action) {
    if (!database_) return;
    try {
        action();
    } catch (const std::exception& fault) {
        database_->rollBack();
        log_.once(Log::Level::error,
                  "Progress could not be stored in " + database_->file.string() + ": " + fault.what());
        losesProgress_ = true;
    }
}

Store::Group::Group(Store& store) : store_(store) {
    if (store_.groups_++ > 0) return;
    store_.change([&] {
        Database& database = *store_.database_;
        if (!database.isOpen()) store_.open(database.file);
        // Who has failed doesn't stand still again: nothing is lost meanwhile.
        database.setPatience(store_.losesProgress_ ? 0 : Database::longestWait);
        if (store_.losesProgress_) database.makeRoom();
        database.begin();
        if (database.hasChanged()) database.load(store_.values_);
    });
}

Store::Group::~Group() {
    if (--store_.groups_ > 0) return;
    store_.change([&] {
        if (!store_.database_->hasBegun()) return;
        store_.database_->save(store_.values_);
        store_.losesProgress_ = false;
    });
}

}  // namespace platform
