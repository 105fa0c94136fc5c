#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "base/Fields.h"

namespace Korrund {

class Store;

// What all tables do; use Table<Record>.
class TableBase {
public:
    using Make = std::shared_ptr<void> (*)();
    using RankOf = std::int64_t (*)(const void* record);

    TableBase(Store& store, std::string name, const Corvane::Type& type, Make make, RankOf rankOf);
    virtual ~TableBase() = default;

    bool Has(const std::string& key) { return PeekRecord(key) != nullptr; }
    void Remove(const std::string& key);
    std::vector<std::string> Keys();
    // Of records with a Rank(): `count` at most, upwards from that rank or downwards from below it. However many there
    // are, only these are touched.
    std::vector<std::string> KeysFrom(std::int64_t rank, int count);
    std::vector<std::string> KeysBelow(std::int64_t rank, int count);

    void Save();     // writes what has changed since it was read
    void Release();  // the transaction is over: nobody holds a record any more
    void Revert();   // it has failed: what was held is as it was before
    void Forget();   // reads everything again when it is next asked for

protected:
    const void* PeekRecord(const std::string& key);
    void* FindRecord(const std::string& key);
    void* AddRecord(const std::string& key);

private:
    struct Row {
        std::shared_ptr<void> record;  // null when there is none
        std::string saved;             // the text on disk; empty when there is none
        bool isHeld = false;           // somebody may change it
        std::uint64_t attempt = 0;     // the last one that has noted how it was
    };
    using Entry = std::pair<const std::string, Row>;

    Entry& Load(const std::string& key);
    Row& Hold(Entry& entry);
    std::string TextOf(const Row& row) const;

    Store& store_;
    std::string name_;
    const Corvane::Type& type_;
    Make make_;
    RankOf rankOf_;  // null for records without a rank
    std::unordered_map<std::string, Row> rows_;
    std::vector<Entry*> held_;
};

// Records of one kind in the world, by key. What is found may be changed in place: the change is stored with the
// transaction. Hold a record no longer than that; keep its key. A record with `std::int64_t Rank() const` can also be
// found by that number.
template <class Record>
class Table : public TableBase {
public:
    Table(Store& store, std::string name)
        : TableBase(store, std::move(name), Record::RecordType, MakeRecord, RankOfRecord()) {}

    Record* Find(const std::string& key) { return static_cast<Record*>(FindRecord(key)); }  // null when there is none
    Record& Add(const std::string& key) { return *static_cast<Record*>(AddRecord(key)); }   // or the one that is there
    // To read only, which spares comparing it when the transaction ends.
    const Record* Peek(const std::string& key) { return static_cast<const Record*>(PeekRecord(key)); }

private:
    static std::shared_ptr<void> MakeRecord() { return std::make_shared<Record>(); }
    static RankOf RankOfRecord() {
        if constexpr (requires(const Record& record) { record.Rank(); })
            return [](const void* record) -> std::int64_t { return static_cast<const Record*>(record)->Rank(); };
        else
            return nullptr;
    }
};

}  // namespace Korrund
