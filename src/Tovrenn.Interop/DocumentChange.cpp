/*
 * Turns a key and a JSON text into an edit of a record, using the type descriptions to find
 * members and elements. The constructor only splits the key into steps; Apply then walks down from
 * the linked record and fills in the node of each step. At the last step it calls Remove, or Find
 * and then Write. The steps and the kind of change are left for the caller, who tells the
 * observers.
 */
#include "Tovrenn.Interop/DocumentChange.h"

#include "base/DebugLogger.h"
#include "base/Error.h"
#include "base/Json.h"
#include "base/ReadNumber.h"

namespace Korrund {
namespace {

using Corvane::Kind;

// Finds an element of a list: by its index, or "-" for the last one or, for a new element, the end.
std::size_t IndexOf(const ObservedNode& list, std::string_view step, bool isNew) {
    const std::size_t count = list.type->list->count(list.value);
    // With 3 elements, "-" means 2, or 3 for a new element. In an empty list `count - 1` wraps
    // round to the largest number, which the range check below rejects.
    const std::size_t last = isNew ? count : count - 1;
    const std::optional<std::size_t> index = step == "-" ? last : ReadNumber<std::size_t>(step);
    if (!index) throw Error("\"" + std::string(step) + "\" is not a valid list index");
    // `isNew` adds 1 to the limit: a list of 3 takes the indices 0 to 2, and also 3 when an
    // element is to be inserted.
    if (*index >= count + isNew) throw Error("there is no element " + std::string(step));
    return *index;
}

// The member or element that a step of the path names; its type is null when there is none.
ObservedNode MemberOf(const ObservedNode& parent, std::string_view step) {
    // A bad index throws, while an unknown field name gives an empty node, which Apply reports as
    // false.
    if (const auto* list = parent.type->list)
        return {parent.type->element, list->at(parent.value, IndexOf(parent, step, false))};
    const Field* field = parent.type->Find(step);
    return field ? ObservedNode{field->type, field->In(parent.value)} : ObservedNode{};
}

}  // namespace

// The key "/cards/3/" gives the steps "", "cards" and "3"; only the first has its node yet. Names
// and value are views, so the caller's texts must outlive this object.
DocumentChange::DocumentChange(ObservedNode linked, std::string_view key, std::string_view value, bool isNew)
    : value_(value), isNew_(isNew) {
    // The memory resource takes nothing back when the vector grows, so room for usual depths is
    // reserved at once.
    steps_.reserve(8);
    steps_.push_back({{}, linked});
    if (key.ends_with('/')) key.remove_suffix(1);
    while (!key.empty()) {
        key.remove_prefix(1);
        steps_.push_back({key.substr(0, key.find('/')), {}});
        key.remove_prefix(steps_.back().name.size());
    }
}

bool DocumentChange::Apply() {
    const bool removes = value_ == "null";
    // The key leads to the linked record itself, which can be neither removed nor emptied here;
    // only an object with content or an array is read into it.
    if (steps_.size() == 1) {
        if (removes) throw Error("Cannot set null value in place");
        if (value_ == "{}" || !(value_.starts_with('{') || value_.starts_with('[')))
            throw Error("Cannot deserialize a value in place");
        Write();
        return true;
    }
    // Needs no end condition, since the last step always returns or throws. For "/a/b", round 1
    // finds the node of "a" and round 2 writes or removes "b" in it.
    for (std::size_t i = 1;; i++) {
        // Looks inside an optional; an empty one has no value to descend into, and the change is
        // refused.
        const ObservedNode parent = steps_[i - 1].node.Held();
        if (!parent.value) throw Error("the document has no value at \"" + std::string(steps_[i - 1].name) + "\"");
        if (i + 1 == steps_.size()) {
            if (removes) return Remove(parent);
            if (!Find(parent)) return false;
            Write();
            return true;
        }
        steps_[i].node = MemberOf(parent, steps_[i].name);
        if (!steps_[i].node.type) return false;
    }
}

bool DocumentChange::Remove(ObservedNode parent) {
    if (isNew_) throw Error("Cannot set null value in place");
    kind_ = EModificationType::Removed;
    Step& last = steps_.back();
    if (const auto* list = parent.type->list) {
        if (!list->take) throw Error("Cannot remove from an Array");
        // `removed_` takes over the element, so the node of the last step stays valid for
        // observers although the list no longer has it.
        removed_ = list->take(parent.value, IndexOf(parent, last.name, false));
        last.node = {parent.type->element, removed_.get()};
        return true;
    }
    // A member of a record can't disappear as an element does, so its value is reset in place.
    last.node = MemberOf(parent, last.name);
    if (!last.node.type) return false;
    last.node.type->reset(last.node.value);
    return true;
}

// Finds the node to write, and inserts a new element if needed.
bool DocumentChange::Find(ObservedNode parent) {
    Step& last = steps_.back();
    // Only a list needs an insertion. A new member of a record already has its place in the C++
    // object and is just looked up.
    if (isNew_ && parent.type->list) {
        if (!parent.type->list->insert) throw Error("Cannot create value in array");
        last.node = {parent.type->element, parent.type->list->insert(parent.value, IndexOf(parent, last.name, true))};
        kind_ = EModificationType::Added;
    } else {
        last.node = MemberOf(parent, last.name);
    }
    return last.node.type != nullptr;
}

void DocumentChange::Write() {
    const auto& [type, value] = steps_.back().node;
    const Type& held = type->optional ? *type->element : *type;
    // Comes before the checks of the first character, because raw JSON takes any kind of value.
    if (held.kind == Kind::RawJson) return ReadJson(value_, *type, value);
    if (value_.starts_with('{')) {
        kind_ = isNew_ ? EModificationType::Added : EModificationType::Modified;
        if (value_ != "{}") return ReadJson(value_, *type, value);
        // For {} the reader isn't called. Reset would leave an optional empty, so a value is
        // created in it: the node is present, with defaults.
        type->reset(value);
        if (type->optional) type->optional->create(value);
    } else if (value_.starts_with('[')) {
        // Counts as Modified even if Find has just inserted the element and set Added.
        kind_ = EModificationType::Modified;
        if (!held.list) return;
        if (!held.list->resize) throw Error("Cannot deserialze into an Array");
        ReadJson(value_, *type, value);
    } else if (held.kind == Kind::Record || held.list) {
        LOG_ERROR("Non handle type for json parsing: " + std::string(held.name) + " " + std::string(value_));
        // A plain value can't fill a record or list. The node is reset and nothing is thrown, so
        // Apply still returns true and observers are told.
        type->reset(value);
    } else if (type->kind == Kind::Text && !value_.starts_with('"')) {
        *static_cast<std::string*>(value) = value_;
    } else {
        // Takes the remaining plain values, quoted texts among them. Only a text member with an
        // unquoted value is handled above, where 12 is stored as "12".
        ReadJson(value_, *type, value);
    }
}

}  // namespace Korrund
