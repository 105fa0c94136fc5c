#include "clientdll/Store.h"

#include <sqlite3.h>

#include <chrono>
#include <thread>
#include <utility>

#include "base/Error.h"
#include "clientdll/Table.h"

namespace Korrund {
namespace {

constexpr int PatienceMilliseconds = 2000;  // for other phones that are changing the world while it is opened

void Bind(sqlite3_stmt* statement, int place, std::string_view text) {
    sqlite3_bind_text(statement, place, text.data(), static_cast<int>(text.size()), SQLITE_TRANSIENT);
}

std::string Column(sqlite3_stmt* statement) {
    const auto* text = reinterpret_cast<const char*>(sqlite3_column_text(statement, 0));
    return {text, static_cast<std::size_t>(sqlite3_column_bytes(statement, 0))};
}

// Resets a statement when the call ends, however it ends.
struct Use {
    sqlite3_stmt* statement;
    ~Use() { sqlite3_reset(statement); }
};

}  // namespace

void Store::Close::operator()(sqlite3* database) const {
    sqlite3_close(database);
}

void Store::Close::operator()(sqlite3_stmt* statement) const {
    sqlite3_finalize(statement);
}

Store::Store(const std::filesystem::path& folder) : file_(folder / "world.db") {
    std::error_code ignored;
    std::filesystem::create_directories(folder, ignored);
    sqlite3* database = nullptr;
    const int flags = SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE | SQLITE_OPEN_NOMUTEX;
    const int opened = sqlite3_open_v2(file_.c_str(), &database, flags, nullptr);
    database_.reset(database);
    if (opened != SQLITE_OK) Fail();

    sqlite3_busy_timeout(database, PatienceMilliseconds);
    // A write-ahead log: writing doesn't wait for the disk, and the file stays intact when a phone is killed. The log
    // is merged when the last phone closes the world, or when it has grown to 12 MB. SQLite's own waiting for other
    // phones doesn't cover the change to that log, which the first phones of a new world may try at the same moment.
    for (int waited = 0; waited < PatienceMilliseconds; waited += 10) {
        if (sqlite3_exec(database, "PRAGMA journal_mode=WAL", nullptr, nullptr, nullptr) != SQLITE_BUSY) break;
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
    }
    const char* setup =
        "PRAGMA journal_mode=WAL; PRAGMA synchronous=NORMAL; PRAGMA wal_autocheckpoint=3000;"
        "CREATE TABLE IF NOT EXISTS records (tab TEXT, key TEXT, text TEXT, PRIMARY KEY (tab, key)) WITHOUT ROWID;";
    if (sqlite3_exec(database, setup, nullptr, nullptr, nullptr) != SQLITE_OK) Fail();
    // The database contains the keys of wallets, so only its owner may read it. SQLite creates its other files with the
    // same permissions.
    for (const char* part : {"", "-wal", "-shm"})
        std::filesystem::permissions(file_.string() + part,
                                     std::filesystem::perms::owner_read | std::filesystem::perms::owner_write, ignored);
    begin_ = Prepare("BEGIN IMMEDIATE");
    commit_ = Prepare("COMMIT");
    Upgrade();
    sqlite3_busy_timeout(database, 0);

    rollback_ = Prepare("ROLLBACK");
    version_ = Prepare("PRAGMA data_version");
    read_ = Prepare("SELECT text FROM records WHERE tab=? AND key=?");
    write_ = Prepare("INSERT OR REPLACE INTO records (tab, key, text, rank) VALUES (?,?,?,?)");
    remove_ = Prepare("DELETE FROM records WHERE tab=? AND key=?");
    keys_ = Prepare("SELECT key FROM records WHERE tab=? ORDER BY key");
    keysFrom_ = Prepare("SELECT key FROM records WHERE tab=? AND rank>=? ORDER BY rank, key LIMIT ?");
    keysBelow_ = Prepare("SELECT key FROM records WHERE tab=? AND rank<? ORDER BY rank DESC, key DESC LIMIT ?");
    ChangedByOthers();
}

// Adds ranks to files of earlier builds. Their records get a rank when they are next written.
void Store::Upgrade() {
    const Statement ranks = Prepare("SELECT name FROM pragma_table_info('records') WHERE name='rank'");
    if (!Texts(ranks).empty()) return;
    Run(begin_);
    if (Texts(ranks).empty()) {  // checked again: another phone may have added them meanwhile
        Run(Prepare("ALTER TABLE records ADD COLUMN rank INTEGER"));
        Run(Prepare("CREATE INDEX ranks ON records (tab, rank, key) WHERE rank IS NOT NULL"));
    }
    Run(commit_);
}

void Store::Fail() const {
    throw Error("The world can't be used: " + file_.string() + ": " + sqlite3_errmsg(database_.get()));
}

Store::Statement Store::Prepare(const char* sql) {
    sqlite3_stmt* statement = nullptr;
    if (sqlite3_prepare_v3(database_.get(), sql, -1, SQLITE_PREPARE_PERSISTENT, &statement, nullptr) != SQLITE_OK)
        Fail();
    return Statement(statement);
}

bool Store::Step(const Statement& statement) {
    const int result = sqlite3_step(statement.get());
    if (result != SQLITE_ROW && result != SQLITE_DONE) Fail();
    return result == SQLITE_ROW;
}

void Store::Run(const Statement& statement) {
    const Use use{statement.get()};
    Step(statement);
}

bool Store::Begin() {
    const Use use{begin_.get()};
    const int result = sqlite3_step(begin_.get());
    if (result == SQLITE_BUSY) return false;
    if (result != SQLITE_DONE) Fail();
    ChangedByOthers();
    return true;
}

void Store::Commit() {
    if (!HasTransaction()) throw Error("a failed write has undone the whole change of the world");
    for (TableBase* table : tables_) table->Save();
    Run(commit_);
    for (TableBase* table : tables_) table->Release();
}

void Store::Rollback() {
    for (TableBase* table : tables_) table->Revert();
    if (HasTransaction()) Run(rollback_);
}

bool Store::HasTransaction() const {
    return !sqlite3_get_autocommit(database_.get());
}

void Store::Attempt(const std::function<void()>& work) {
    const std::uint64_t outer = std::exchange(attempt_, ++attempts_);
    const std::size_t before = undo_.size();
    try {
        work();
    } catch (...) {
        for (; undo_.size() > before; undo_.pop_back()) undo_.back()();
        attempt_ = outer;
        throw;
    }
    attempt_ = outer;
    if (!outer) undo_.clear();
}

bool Store::ChangedByOthers() {
    const Use use{version_.get()};
    const int version = Step(version_) ? sqlite3_column_int(version_.get(), 0) : 0;
    if (std::exchange(lastVersion_, version) == version) return false;
    for (TableBase* table : tables_) table->Forget();
    return true;
}

std::optional<std::string> Store::Read(std::string_view table, std::string_view key) {
    const Use use{read_.get()};
    Bind(read_.get(), 1, table);
    Bind(read_.get(), 2, key);
    if (!Step(read_)) return std::nullopt;
    return Column(read_.get());
}

void Store::Write(std::string_view table, std::string_view key, std::string_view text,
                  std::optional<std::int64_t> rank) {
    Bind(write_.get(), 1, table);
    Bind(write_.get(), 2, key);
    Bind(write_.get(), 3, text);
    rank ? sqlite3_bind_int64(write_.get(), 4, *rank) : sqlite3_bind_null(write_.get(), 4);
    Run(write_);
}

void Store::Remove(std::string_view table, std::string_view key) {
    Bind(remove_.get(), 1, table);
    Bind(remove_.get(), 2, key);
    Run(remove_);
}

void Store::RemoveFromAllTables(const std::string& key) {
    for (TableBase* table : tables_) table->Remove(key);
    const Statement remove = Prepare("DELETE FROM records WHERE key=?");  // includes tables that weren't opened yet
    Bind(remove.get(), 1, key);
    Run(remove);
}

std::vector<std::string> Store::Keys(std::string_view table) {
    Bind(keys_.get(), 1, table);
    return Texts(keys_);
}

std::vector<std::string> Store::KeysFrom(std::string_view table, std::int64_t rank, int count) {
    return RankedKeys(keysFrom_, table, rank, count);
}

std::vector<std::string> Store::KeysBelow(std::string_view table, std::int64_t rank, int count) {
    return RankedKeys(keysBelow_, table, rank, count);
}

std::vector<std::string> Store::RankedKeys(const Statement& statement, std::string_view table, std::int64_t rank,
                                           int count) {
    Bind(statement.get(), 1, table);
    sqlite3_bind_int64(statement.get(), 2, rank);
    sqlite3_bind_int(statement.get(), 3, count);
    return Texts(statement);
}

std::vector<std::string> Store::Texts(const Statement& statement) {
    const Use use{statement.get()};
    std::vector<std::string> texts;
    while (Step(statement)) texts.push_back(Column(statement.get()));
    return texts;
}

}  // namespace Korrund
