#include "clientdll/Table.h"

#include <utility>

#include "base/Error.h"
#include "base/Json.h"
#include "clientdll/Store.h"

namespace Korrund {

TableBase::TableBase(Store& store, std::string name, const Type& type, const Operations& operations)
    : store_(store), name_(std::move(name)), type_(type), record_(operations) {
    store_.Attach(*this);
}

TableBase::Entry& TableBase::Load(const std::string& key) {
    if (const auto found = rows_.find(key); found != rows_.end()) return *found;
    Row row;
    if (std::optional<std::string> text = store_.Read(name_, key)) {
        row.record = record_.make();
        row.saved = std::move(*text);
        try {
            ReadJson(row.saved, type_, row.record.get());
        } catch (const Error& error) {
            throw Error("The world's record " + name_ + "/" + key + " is damaged: " + error.what());
        }
    }
    return *rows_.emplace(key, std::move(row)).first;
}

TableBase::Row& TableBase::Hold(Entry& entry) {
    Row& row = entry.second;
    if (!std::exchange(row.isHeld, true)) held_.push_back(&entry);
    const std::uint64_t attempt = store_.CurrentAttempt();
    if (attempt && std::exchange(row.attempt, attempt) != attempt)
        // Restored in place, because callers may hold a pointer to the record.
        store_.OnFailure(
            [this, &row, record = row.record, before = row.record ? record_.copy(row.record.get()) : nullptr] {
                row.record = record;
                if (record) record_.assign(record.get(), before.get());
            });
    return row;
}

std::string TableBase::TextOf(const Row& row) const {
    std::string text;
    text.reserve(row.saved.size());
    if (row.record) WriteJson(text, type_, row.record.get());
    return text;
}

const void* TableBase::PeekRecord(const std::string& key) {
    return Load(key).second.record.get();
}

void* TableBase::FindRecord(const std::string& key) {
    Entry& entry = Load(key);
    return entry.second.record ? Hold(entry).record.get() : nullptr;
}

void* TableBase::AddRecord(const std::string& key) {
    Row& row = Hold(Load(key));
    if (!row.record) row.record = record_.make();
    return row.record.get();
}

void TableBase::Remove(const std::string& key) {
    Hold(Load(key)).record = nullptr;
}

std::vector<std::string> TableBase::Keys() {
    Save();  // writes first, so that records that were just added are found
    return store_.Keys(name_);
}

std::vector<std::string> TableBase::KeysFrom(std::int64_t rank, int count) {
    Save();
    return store_.KeysFrom(name_, rank, count);
}

std::vector<std::string> TableBase::KeysBelow(std::int64_t rank, int count) {
    Save();
    return store_.KeysBelow(name_, rank, count);
}

void TableBase::Save() {
    for (Entry* entry : held_) {
        auto& [key, row] = *entry;
        std::string text = TextOf(row);
        if (text == row.saved) continue;
        if (row.record)
            store_.Write(name_, key, text,
                         record_.rankOf ? std::optional(record_.rankOf(row.record.get())) : std::nullopt);
        else
            store_.Remove(name_, key);
        row.saved = std::move(text);
    }
}

void TableBase::Release() {
    for (Entry* entry : held_) {
        entry->second.isHeld = false;
        if (!entry->second.record) rows_.erase(rows_.find(entry->first));
    }
    held_.clear();
}

void TableBase::Revert() {
    for (const Entry* entry : held_) rows_.erase(rows_.find(entry->first));
    held_.clear();
}

void TableBase::Forget() {
    held_.clear();
    rows_.clear();
}

}  // namespace Korrund
