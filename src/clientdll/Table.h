#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "base/Fields.h"
#include "clientdll/Registered.h"

namespace Korrund {

class Store;

// The part of all tables that doesn't depend on the record; use Table<Record>.
class TableBase {
public:
    struct Operations {
        std::shared_ptr<void> (*make)();
        std::shared_ptr<void> (*copy)(const void* record);
        void (*assign)(void* record, const void* from);
        std::int64_t (*rankOf)(const void* record);  // null for records without a rank
    };

    TableBase(Store& store, std::string name, const Type& type, const Operations& operations);
    virtual ~TableBase() = default;

    bool Has(const std::string& key) { return PeekRecord(key) != nullptr; }
    void Remove(const std::string& key);
    std::vector<std::string> Keys();
    // For records with a Rank(): at most `count`, upwards from that rank or downwards from below it. The cost doesn't
    // depend on the size of the table.
    std::vector<std::string> KeysFrom(std::int64_t rank, int count);
    std::vector<std::string> KeysBelow(std::int64_t rank, int count);

    void Save();     // writes changed records to the store
    void Release();  // after a transaction: pointers to records become invalid
    void Revert();   // after a failed transaction: restores the records
    void Forget();   // drops all records, so that they are read again

protected:
    const void* PeekRecord(const std::string& key);
    void* FindRecord(const std::string& key);
    void* AddRecord(const std::string& key);

private:
    struct Row {
        std::shared_ptr<void> record;  // null when the record doesn't exist
        std::string saved;             // the text on disk; empty when there is none
        bool isHeld = false;           // a caller got a mutable pointer in this transaction
        std::uint64_t attempt = 0;     // the last attempt that has saved its state for a rollback
    };
    using Entry = std::pair<const std::string, Row>;

    Entry& Load(const std::string& key);
    Row& Hold(Entry& entry);
    std::string TextOf(const Row& row) const;

    Store& store_;
    std::string name_;
    const Type& type_;
    const Operations& record_;
    std::unordered_map<std::string, Row> rows_;
    std::vector<Entry*> held_;
};

// The record types of all tables, for checks that read a whole world.
struct StoredType {
    const Type* type;
    const TableBase::Operations* operations;
};

// Records of one type in the world, by key. Found records may be changed in place: changes are stored with the
// transaction. Pointers are valid until its end, so keep the key instead. A record with `std::int64_t Rank() const` can
// also be found by that number.
template <class Record>
class Table : public TableBase {
public:
    Table(Store& store, std::string name) : TableBase(store, std::move(name), Record::RecordType, operations) {
        static_cast<void>(isRegistered);  // it exists only if it is used
    }

    // null when the record doesn't exist
    Record* Find(const std::string& key) { return static_cast<Record*>(FindRecord(key)); }
    // returns the existing record, or adds one
    Record& Add(const std::string& key) { return *static_cast<Record*>(AddRecord(key)); }
    // For reading only: the record isn't compared when the transaction ends.
    const Record* Peek(const std::string& key) { return static_cast<const Record*>(PeekRecord(key)); }

private:
    static const Record& Of(const void* record) { return *static_cast<const Record*>(record); }
    static constexpr auto RankOfRecord() -> std::int64_t (*)(const void*) {
        if constexpr (requires(const Record& record) { record.Rank(); })
            return [](const void* record) -> std::int64_t { return Of(record).Rank(); };
        else
            return nullptr;
    }
    static constexpr Operations operations{
        .make = []() -> std::shared_ptr<void> { return std::make_shared<Record>(); },
        .copy = [](const void* record) -> std::shared_ptr<void> { return std::make_shared<Record>(Of(record)); },
        .assign = [](void* record, const void* from) { *static_cast<Record*>(record) = Of(from); },
        .rankOf = RankOfRecord()};
    static inline const Registered<StoredType> isRegistered{{&Record::RecordType, &operations}};
};

}  // namespace Korrund
