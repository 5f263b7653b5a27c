#include "platform/store/store.h"

#include <dirent.h>
#include <sqlite3.h>
#include <sys/file.h>

#include <algorithm>
#include <charconv>
#include <chrono>
#include <cstdlib>
#include <fstream>
#include <limits>
#include <optional>
#include <set>
#include <stdexcept>
#include <thread>
#include <utility>

#include "platform/log.h"
#include "platform/store/textList.h"

namespace platform {

namespace fs = std::filesystem;

namespace {

/// The file's contents are not what was stored; everything else that goes wrong leaves the file alone.
struct Broken : std::runtime_error {
    using std::runtime_error::runtime_error;
};

fs::path withEnding(fs::path file, const std::string& ending) {
    return file += ending;
}

/// Somebody may have stored more than a whole number holds, and earn on.
int withinInt(long number) {
    return static_cast<int>(std::clamp<long>(number, std::numeric_limits<int>::min(), std::numeric_limits<int>::max()));
}

/// A whole number, also as a text: that is how many a tool stores what is typed into it.
std::optional<int> wholeNumber(const std::variant<int, std::string>& value) {
    if (const int* number = std::get_if<int>(&value)) return *number;
    const std::string& text = std::get<std::string>(value);
    int number = 0;
    const auto [end, fault] = std::from_chars(text.data(), text.data() + text.size(), number);
    return fault == std::errc() && end == text.data() + text.size() ? std::optional(number) : std::nullopt;
}

/// Progress holds the online key.
void hideFromOthers(const fs::path& file) {
    std::error_code ignored;  // it may be somebody else's
    fs::permissions(file, fs::perms::owner_read | fs::perms::owner_write, ignored);
}

/// Games that are started in the same moment look after a folder's files one by one: what one finds damaged, another
/// may be replacing, or copying.
class Turn {
public:
    Turn(const fs::path& folder, int patience) : folder_(opendir(folder.c_str()), closedir) {
        while (folder_ && flock(dirfd(folder_.get()), LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK) {
            if (patience-- <= 0) throw std::runtime_error("another game is opening it");
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
    }

private:
    std::unique_ptr<DIR, int (*)(DIR*)> folder_;  // closing it ends the turn
};

}  // namespace

/// The file behind the store, one table of keys and values, and what it lacks of those in memory.
class Store::Database {
public:
    using Values = std::map<std::string, Value, std::less<>>;

    explicit Database(const fs::path& path) : file(fs::absolute(path)), copy(withEnding(file, ".older")) {}

    const fs::path file, copy;  ///< the copy is from the last start, in case the file is damaged

    /// Another game may have found the file damaged and put it aside.
    bool isOpen() const {
        int hasMoved = 0;
        if (connection_) sqlite3_file_control(connection(), "main", SQLITE_FCNTL_HAS_MOVED, &hasMoved);
        return connection_ && !hasMoved;
    }
    /// Tells what is damaged, if anything is; whatever else is in the way is thrown.
    std::optional<std::string> open(int patience) {
        try {
            prepare(patience);
            return {};
        } catch (const Broken& damage) {
            connection_.reset();
            return damage.what();
        } catch (...) {
            connection_.reset();
            throw;
        }
    }

    /// What can't be written is read all the same, or else its copy, without leaving a trace beside them.
    void read(Values& values) {
        // A file that another game left in a hurry has companions, which must be read too; without any, the library
        // would want to make some unless it hears that nobody changes the file.
        for (const fs::path& source : {file, copy})
            for (const char* manner : {"?mode=ro", "?immutable=1"}) {
                Database database(source);
                try {
                    database.connect("file:" + escaped(source.string()) + manner,
                                     SQLITE_OPEN_READONLY | SQLITE_OPEN_URI);
                    database.verify();
                    return take(values, database.rows());
                } catch (const std::runtime_error&) {
                }
            }
    }

    /// Another game has changed the file since it was loaded.
    bool hasChanged() const { return version() != seen_; }
    /// Takes over what the file holds, but for what it lacks.
    void load(Values& values) {
        const int version = this->version();
        take(values, rows());
        seen_ = version;
    }
    /// Loads a file that may have come in the place of another one: it gets what is in memory. What this game has
    /// chosen stays chosen; else the higher of two numbers stays, and of two texts the file's.
    void loadAnew(Values& values) {
        const Values stored = rows();
        if (wasLoaded() || stored.empty()) {  // else memory may hold no more than the older copy
            for (const std::string& key : chosen_) unsaved_[key].reset();
            for (const auto& [key, value] : values)
                if (const int* number = std::get_if<int>(&value))
                    hasRaised(key, *number);
                else if (!stored.contains(key))
                    hasNew(key);
        }
        load(values);
    }
    /// Whatever happens to the file, what it held is in memory.
    bool wasLoaded() const { return seen_ != -1; }

    void hasNew(std::string_view key) {
        unsaved_[std::string(key)].reset();
        chosen_.emplace(key);
    }
    void hasAdded(std::string_view key, int amount) {
        auto& growth = unsaved_.try_emplace(std::string(key), Growth()).first->second;
        if (growth) *growth = {growth->added + amount, growth->least + amount};
    }
    void hasRaised(std::string_view key, int value) {
        auto& growth = unsaved_.try_emplace(std::string(key), Growth()).first->second;
        if (growth) growth->least = std::max<long>(growth->least, value);
    }

    /// From here on no other game writes, until `save` or `rollBack`.
    void begin() { run("BEGIN IMMEDIATE"); }
    bool hasBegun() const { return connection_ && !sqlite3_get_autocommit(connection()); }
    void rollBack() {
        if (hasBegun()) sqlite3_exec(connection(), "ROLLBACK", nullptr, nullptr, nullptr);
    }
    void save(const Values& values) {
        // Older games compare a sum, unless it is 0.
        if (!unsaved_.empty() && number("PRAGMA user_version") != 0) run("PRAGMA user_version=0");
        for (const auto& [key, growth] : unsaved_) {
            const auto known = values.find(key);
            known == values.end() ? remove(key) : write(key, known->second);
        }
        run("COMMIT");
        unsaved_.clear();
    }

    /// On a full disk: lets the log begin anew in the room that it has.
    void makeRoom() { sqlite3_wal_checkpoint_v2(connection(), nullptr, SQLITE_CHECKPOINT_RESTART, nullptr, nullptr); }
    /// How long to wait while others write, since several games may run on one desk.
    static constexpr int waitsAtStart = 1000, waitsInPlay = 100;  // ms
    void setPatience(int milliseconds) { sqlite3_busy_timeout(connection(), milliseconds); }

    /// Takes the place of the older copy only when it is whole.
    void makeCopy() const {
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

    void prepare(int patience) {
        connect(file.string(), SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE);
        hideFromOthers(file);
        if (isReadOnly()) throw std::runtime_error("it is write-protected");
        setPatience(patience);
        run("PRAGMA journal_mode=WAL; PRAGMA synchronous=NORMAL;"
            "PRAGMA wal_autocheckpoint=100");  // pages: beside so little progress, a log of megabytes is a waste
        const bool isNew = number("SELECT count(*) FROM sqlite_schema") == 0 && !fs::exists(copy);
        if (isNew) run("CREATE TABLE IF NOT EXISTS progress (key TEXT PRIMARY KEY, value) WITHOUT ROWID");
        verify();
        if (isReadOnly()) throw Broken("its header forbids writing");
    }
    bool isReadOnly() const { return sqlite3_db_readonly(connection(), "main") == 1; }

    void verify() const {
        run("BEGIN");  // another game may be writing
        if (number("SELECT count(*) FROM sqlite_schema WHERE name = 'progress'") == 0)
            throw Broken("it holds no progress");
        if (Statement verdict(*this, "PRAGMA integrity_check(1)"); !verdict.step() || verdict.text(0) != "ok")
            throw Broken("it fails its own check");
        rows();  // a damaged name of a column passes that check
        run("COMMIT");
    }
    int number(const char* question) const {
        Statement answer(*this, question);
        answer.step();
        return sqlite3_column_int(answer.get(), 0);
    }

    /// Takes over what was stored, but for what is newer.
    void take(Values& values, Values stored) {
        // What was chosen before anything could be read gives way to what the player had.
        if (!std::exchange(isKnown_, true))
            std::erase_if(unsaved_, [&](const auto& entry) { return !entry.second && stored.contains(entry.first); });
        for (const auto& [key, growth] : unsaved_) {
            const auto known = values.find(key);
            if (growth) {
                const int number = wholeNumber(stored[key]).value_or(0);
                stored[key] = withinInt(std::max(number + growth->added, growth->least));
            } else if (known != values.end()) {
                stored[key] = known->second;
            } else {
                stored.erase(key);
            }
        }
        values = std::move(stored);
    }

    Values rows() const {
        Values values;
        Statement rows(*this, "SELECT key, value FROM progress");
        while (rows.step()) {
            const int type = sqlite3_column_type(rows.get(), 1);
            const bool isNumber = type == SQLITE_INTEGER || type == SQLITE_FLOAT;
            values[rows.text(0)] =
                isNumber ? Value(withinInt(sqlite3_column_int64(rows.get(), 1))) : Value(rows.text(1));
        }
        return values;
    }
    void write(const std::string& key, const Value& value) {
        Statement write(*this, "INSERT OR REPLACE INTO progress VALUES (?1, ?2)");
        write.bind(1, key);
        if (const int* whole = std::get_if<int>(&value))
            sqlite3_bind_int(write.get(), 2, *whole);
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

    void run(const std::string& sql) const {
        check(sqlite3_exec(connection(), sql.c_str(), nullptr, nullptr, nullptr));
    }
    void check(int result) const {
        if (result == SQLITE_OK || result == SQLITE_DONE) return;
        const std::string reason = sqlite3_errmsg(connection());
        for (const int damage : {SQLITE_CORRUPT, SQLITE_NOTADB, SQLITE_ERROR})
            if ((result & 255) == damage) throw Broken(reason);
        throw std::runtime_error(reason);
    }

    int version() const { return number("PRAGMA data_version"); }

    static std::string escaped(const std::string& path) {
        std::string result;
        for (char c : path) result += c == '%' ? "%25" : c == '?' ? "%3f" : c == '#' ? "%23" : std::string(1, c);
        return result;
    }

    struct Close {
        void operator()(sqlite3* connection) const { sqlite3_close(connection); }
    };
    std::unique_ptr<sqlite3, Close> connection_;
    int seen_ = -1;         // the file's version when it was loaded
    bool isKnown_ = false;  // what the player had was read

    /// What a whole number becomes, whatever it is by then.
    struct Growth {
        long added = 0, least = std::numeric_limits<int>::min();
    };
    /// What the file lacks: how much a key has grown, or none where its whole value is new.
    std::map<std::string, std::optional<Growth>> unsaved_;
    std::set<std::string> chosen_;  // keys whose whole value came from this game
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
    change([&] { open(Database::waitsAtStart); });
    if (losesProgress_) database_->read(values_);
}

Store::~Store() {
    const Group lastTry(*this);  // the file may have gone meanwhile
}

void Store::open(int patience) {
    const fs::path folder = database_->file.parent_path();
    fs::create_directories(folder);
    const Turn turn(folder, patience);
    while (const auto damage = database_->open(patience)) goBack(*damage);
    database_->loadAnew(values_);
    if (values_.empty()) return;
    try {
        database_->makeCopy();
    } catch (const std::exception& fault) {
        log_.warning("The stored progress could not be copied: " + std::string(fault.what()));
    }
}

void Store::goBack(const std::string& damage) {
    const fs::path aside = keepAside(database_->file);
    const bool hasCopy = fs::exists(database_->copy);
    log_.error("The stored progress is broken (" + damage + "); kept as " + aside.string() +
               (hasCopy ? ", going back to an older copy" : ", starting anew"));
    if (!database_->wasLoaded()) hasLostProgress_ = true;
    if (hasCopy) fs::rename(database_->copy, database_->file);  // it may be broken too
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
    return found == values_.end() ? fallback : wholeNumber(found->second).value_or(fallback);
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
    const Group together(*this);  // another game may have changed it since it was loaded
    const auto place = values_.find(key);
    if (place != values_.end() && place->second == value) return;
    values_.insert_or_assign(std::string(key), std::move(value));
    if (database_) database_->hasNew(key);
}

void Store::add(std::string_view key, int amount) {
    const Group together(*this);
    values_.insert_or_assign(std::string(key), withinInt(static_cast<long>(getInt(key)) + amount));
    if (database_) database_->hasAdded(key, amount);
}

bool Store::raise(std::string_view key, int value) {
    const Group together(*this);
    if (getInt(key) >= value) return false;
    values_.insert_or_assign(std::string(key), value);
    if (database_) database_->hasRaised(key, value);
    return true;
}

void Store::remove(std::string_view key) {
    const Group together(*this);
    if (!has(key)) return;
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
        // Who has failed doesn't stand still again: nothing is lost meanwhile.
        const int patience = store_.losesProgress_ ? 0 : Database::waitsInPlay;
        if (!database.isOpen()) store_.open(patience);
        database.setPatience(patience);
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
