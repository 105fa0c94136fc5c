#pragma once

#include <cstdint>
#include <filesystem>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

struct sqlite3;
struct sqlite3_stmt;

namespace Korrund {

class TableBase;

// The world on disk: texts by table and key, in one database file. Several phones may open the same world. Every change
// belongs to a transaction, and only one phone can be in a transaction at a time.
class Store {
public:
    // opens or creates the file; throws an Error that says what is wrong
    explicit Store(const std::filesystem::path& folder);

    void Attach(TableBase& table) { tables_.push_back(&table); }

    bool Begin();  // returns false while another phone is in a transaction: try again in the next frame
    void Commit();
    void Rollback();
    // False also after a failed write for which SQLite has rolled back the transaction, because the disk is full for
    // example. Later writes would then be stored one by one.
    bool HasTransaction() const;

    // A part of a transaction that can fail on its own: if `work` throws, the tables are restored to their state before
    // it.
    void Attempt(const std::function<void()>& work);
    std::uint64_t CurrentAttempt() const { return attempt_; }  // a different number for each attempt; 0 outside
    void OnFailure(std::function<void()> undo) { undo_.push_back(std::move(undo)); }

    // True when another phone has changed anything since the last call. The tables then read their records again.
    bool ChangedByOthers();

    std::optional<std::string> Read(std::string_view table, std::string_view key);
    void Write(std::string_view table, std::string_view key, std::string_view text,
               std::optional<std::int64_t> rank = {});
    void Remove(std::string_view table, std::string_view key);
    void RemoveFromAllTables(const std::string& key);       // not undone when an attempt fails
    std::vector<std::string> Keys(std::string_view table);  // in order
    // At most `count` records with a rank, the nearest to `rank` first.
    std::vector<std::string> KeysFrom(std::string_view table, std::int64_t rank, int count);
    std::vector<std::string> KeysBelow(std::string_view table, std::int64_t rank, int count);

private:
    struct Close {
        void operator()(sqlite3* database) const;
        void operator()(sqlite3_stmt* statement) const;
    };
    using Statement = std::unique_ptr<sqlite3_stmt, Close>;

    Statement Prepare(const char* sql);
    bool Step(const Statement& statement);  // returns true when there is a row
    void Run(const Statement& statement);
    void Upgrade();
    std::vector<std::string> RankedKeys(const Statement& statement, std::string_view table, std::int64_t rank,
                                        int count);
    std::vector<std::string> Texts(const Statement& statement);
    [[noreturn]] void Fail() const;

    std::filesystem::path file_;
    std::unique_ptr<sqlite3, Close> database_;
    Statement begin_, commit_, rollback_, version_, read_, write_, remove_, keys_, keysFrom_, keysBelow_;
    int lastVersion_ = 0;
    std::vector<TableBase*> tables_;
    std::uint64_t attempt_ = 0, attempts_ = 0;
    std::vector<std::function<void()>> undo_;
};

}  // namespace Korrund
