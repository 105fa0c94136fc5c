#include "clientdll/Table.h"

#include "base/Json.h"
#include "clientdll/Store.h"

namespace Korrund {

TableBase::TableBase(Store& store, std::string name, const Corvane::Type& type,
                     std::function<std::shared_ptr<void>()> make)
    : store_(store), name_(std::move(name)), type_(type), make_(std::move(make)) {
    store_.Attach(*this);
}

void* TableBase::FindRecord(const std::string& key) {
    if (const auto found = rows_.find(key); found != rows_.end()) {
        found->second.used = true;
        return found->second.record.get();
    }
    std::optional<std::string> text = store_.Read(name_, key);
    if (!text) return nullptr;
    Row row{make_(), std::move(*text)};
    Corvane::ReadJson(row.saved, type_, row.record.get());
    return rows_.emplace(key, std::move(row)).first->second.record.get();
}

void* TableBase::AddRecord(const std::string& key) {
    if (void* found = FindRecord(key)) return found;
    return rows_.emplace(key, Row{make_(), {}}).first->second.record.get();
}

void TableBase::Remove(const std::string& key) {
    rows_.erase(key);
    store_.Remove(name_, key);
}

std::vector<std::string> TableBase::Keys() {
    Save();  // one that was added a moment ago counts too
    return store_.Keys(name_);
}

void TableBase::Save() {
    for (auto& [key, row] : rows_) {
        if (!row.used) continue;
        row.used = false;
        std::string text;
        Corvane::WriteJson(text, type_, row.record.get());
        if (text == row.saved) continue;
        store_.Write(name_, key, text);
        row.saved = std::move(text);
    }
}

void TableBase::Forget() {
    rows_.clear();
}

}  // namespace Korrund
