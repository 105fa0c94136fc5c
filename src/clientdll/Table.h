#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "base/Fields.h"

namespace Korrund {

class Store;

// What all tables do; use Table<Record>.
class TableBase {
public:
    TableBase(Store& store, std::string name, const Corvane::Type& type, std::function<std::shared_ptr<void>()> make);

    bool Has(const std::string& key) { return FindRecord(key) != nullptr; }
    void Remove(const std::string& key);
    std::vector<std::string> Keys();

    void Save();    // writes what has changed since it was read
    void Forget();  // reads everything again when it is next asked for

protected:
    void* FindRecord(const std::string& key);
    void* AddRecord(const std::string& key);

private:
    struct Row {
        std::shared_ptr<void> record;
        std::string saved;  // the text on disk; empty when it has none yet
        bool used = true;   // since the last save: its user may have changed it
    };

    Store& store_;
    std::string name_;
    const Corvane::Type& type_;
    std::function<std::shared_ptr<void>()> make_;
    std::map<std::string, Row> rows_;
};

// Records of one kind in the world, by key. What is found may be changed in place: the change is stored with the
// transaction. Hold a record no longer than that; keep its key.
template <class Record>
class Table : public TableBase {
public:
    Table(Store& store, std::string name)
        : TableBase(store, std::move(name), Record::RecordType, [] { return std::make_shared<Record>(); }) {}

    Record* Find(const std::string& key) { return static_cast<Record*>(FindRecord(key)); }  // null when there is none
    Record& Add(const std::string& key) { return *static_cast<Record*>(AddRecord(key)); }   // or the one that is there
};

}  // namespace Korrund
