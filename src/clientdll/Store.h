#pragma once

#include <filesystem>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

struct sqlite3;
struct sqlite3_stmt;

namespace Korrund {

class TableBase;

// The world on disk: texts by table and key, in one database file. Several phones may have the same world open. What
// changes belongs to a transaction, and only one of them is in a transaction at a time.
class Store {
public:
    explicit Store(const std::filesystem::path& folder);  // creates it; an Error says what is wrong

    void Attach(TableBase& table) { tables_.push_back(&table); }

    bool Begin();  // false while another phone is in a transaction: try again in the next frame
    void Commit();
    void Rollback();

    // Whether another phone has changed anything since the last call. The tables then read their records again.
    bool ChangedByOthers();

    std::optional<std::string> Read(std::string_view table, std::string_view key);
    void Write(std::string_view table, std::string_view key, std::string_view text);
    void Remove(std::string_view table, std::string_view key);
    std::vector<std::string> Keys(std::string_view table);  // in order

private:
    struct Close {
        void operator()(sqlite3* database) const;
        void operator()(sqlite3_stmt* statement) const;
    };
    using Statement = std::unique_ptr<sqlite3_stmt, Close>;

    Statement Prepare(const char* sql);
    bool Step(const Statement& statement);  // whether there is a row
    void Run(const Statement& statement);
    [[noreturn]] void Fail() const;

    std::filesystem::path file_;
    std::unique_ptr<sqlite3, Close> database_;
    Statement begin_, commit_, rollback_, version_, read_, write_, remove_, keys_;
    int lastVersion_ = 0;
    std::vector<TableBase*> tables_;
};

}  // namespace Korrund
