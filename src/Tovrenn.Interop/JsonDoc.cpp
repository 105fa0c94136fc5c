/*
 * Applies changes of the library's document to linked records and tells observers about them. Link
 * subscribes to a path through DllUtil, fills the record and stores both; from then on each change
 * arrives in OnDataChanged. There a DocumentChange edits the record, and TellObservers looks up
 * the patterns that fit the changed node and its parents. Links and observers share one
 * DocumentState but don't depend on each other, so either may be added first.
 */
#include "Tovrenn.Interop/JsonDoc.h"

#include <map>
#include <unordered_map>

#include "Tovrenn.Interop/DllUtil.h"
#include "Tovrenn.Interop/DocumentChange.h"
#include "base/DebugLogger.h"
#include "base/Error.h"
#include "base/Json.h"

namespace Korrund {
namespace {

// `is_transparent`, together with std::equal_to<>, lets the map be searched with a string_view,
// without building a std::string for each lookup.
struct TextHash {
    using is_transparent = void;
    std::size_t operator()(std::string_view text) const { return std::hash<std::string_view>()(text); }
};

// Owns the subscription along with the record, so erasing a link also ends its listening.
struct LinkedRecord {
    const Type* type;
    std::shared_ptr<void> record;
    Subscription listener;
};

struct DocumentState {
    std::map<std::string, LinkedRecord, std::less<>> links;  // by path
    std::unordered_map<std::string, Signal<const ObservedNode&, EModificationType>, TextHash, std::equal_to<>>
        observers;  // by pattern
};

DocumentState& Document() {
    static DocumentState state;
    return state;
}

// Compares the pattern as plain text; a "*" has no special meaning here, because TellObservers has
// already put it where it belongs.
void Tell(std::string_view pattern, const ObservedNode& node, EModificationType kind) {
    const auto found = Document().observers.find(pattern);
    if (found != Document().observers.end()) found->second(node, kind);
}

// Calls the observers from the linked record down to the changed node. Each level has one pattern that fits it, so
// finding its observers needs no search.
void TellObservers(std::string_view path, const DocumentChange& change) {
    const auto& steps = change.Steps();
    // Uses the buffer of the change, so building the patterns usually needs no allocation either.
    std::pmr::string pattern(path, steps.get_allocator());
    for (std::size_t i = 0; i < steps.size(); i++) {
        if (i > 0) {
            pattern += '/';
            // The parent decides: an element of a list appears as "*" whatever its index, a member
            // by its name. Held is needed for a list inside an optional.
            pattern += steps[i - 1].node.Held().type->list ? "*" : steps[i].name;
        }
        if (i + 1 < steps.size()) {
            pattern += '*';
            // Levels above the changed node call only the pattern with the added "*"; observers of
            // exactly that node aren't told of changes below it.
            Tell(pattern, steps[i].node, EModificationType::Modified);
            pattern.pop_back();
        } else {
            Tell(pattern, steps[i].node, change.Kind());
            pattern += '*';
            Tell(pattern, steps[i].node, change.Kind());
        }
    }
}

}  // namespace

ObservedNode ObservedNode::Held() const {
    // `type` must be set; a default node can't be asked.
    return type->optional ? ObservedNode{type->element, type->optional->get(value)} : *this;
}

void* ObservedNode::Find(const Type& wanted) const {
    // Types are compared by address, so each must have a single description. An optional can be
    // taken whole or by its content; if it is empty, the null returned here makes As give an empty
    // value.
    if (type == &wanted) return value;
    if (const ObservedNode held = Held(); held.type == &wanted) return held.value;
    throw Error("the observer takes a " + std::string(wanted.name) + ", the document holds a " +
                std::string(type->name));
}

Subscription JsonDoc::AddObserver(std::string pattern, EModificationType kind, std::string_view owner,
                                  std::function<void(const ObservedNode&)> call) {
    // Creates the signal on first use and copies the pattern as its key, before the lambda below
    // takes the text over. `owner` is kept as a view, so its text must last as long as the
    // subscription.
    auto& observers = Document().observers[pattern];
    return observers.Connect([pattern = std::move(pattern), kind, owner, call = std::move(call)](
                                 const ObservedNode& node, EModificationType changed) {
        if (kind != EModificationType::All && kind != changed) return;
        try {
            // A node of the wrong type also ends up in the handler below, because As throws inside
            // this call.
            call(node);
        } catch (const std::exception& error) {
            // An exception of one observer doesn't keep the others from being called.
            DebugLogger::LogException(Error("JsonDocException path:" + pattern +
                                            " modificationType:" + std::string(EnumName(changed)) + " on Invoking " +
                                            std::string(owner) + ", message" + error.what()));
        }
    });
}

bool JsonDoc::Link(const std::string& path, const Type& type, std::shared_ptr<void> record) {
    // Listening starts before the read. If a later step fails, this local subscription ends on
    // return, and an earlier link to the path stays as it was.
    Subscription listener =
        DllUtil::AddListenerToData(path, [path](std::string_view key, std::string_view value, bool existed) {
            OnDataChanged(path, key, value, existed);
        });
    if (!listener) return false;
    try {
        ReadNode(path, type, record.get());
    } catch (const std::exception& error) {
        DebugLogger::LogException(Error(path + ": " + error.what()));
        return false;
    }
    // When a link is replaced, the new subscription is already connected before the old one ends,
    // so the library's listener for the path isn't dropped in between.
    Document().links.insert_or_assign(path, LinkedRecord{&type, std::move(record), std::move(listener)});
    return true;
}

bool JsonDoc::Unlink(const std::string& path) {
    // Observers stay registered and are called again once another record is linked to the path.
    // The record lives on if others own it.
    return Document().links.erase(path) > 0;
}

void JsonDoc::ReadNode(const std::string& path, const Type& type, void* record) {
    const std::string json = DllUtil::JsonDocGet(path);
    if (!json.empty()) ReadJson(json, type, record);
}

void JsonDoc::OnDataChanged(std::string_view path, std::string_view key, std::string_view value, bool existed) {
    // A change of the linked node as a whole is not applied, only changes below it.
    if (key == path) return;
    const auto link = Document().links.find(path);
    if (link == Document().links.end()) return;
    const std::shared_ptr<void> record = link->second.record;  // keeps it alive: an observer may unlink it
    try {
        // With the path "/game", the key "/game/cards/3" is cut to "/cards/3".
        DocumentChange change({link->second.type, record.get()}, key.substr(path.size()), value, !existed);
        // False means that this client doesn't know the member; nothing was written, so nobody is
        // told.
        if (change.Apply()) TellObservers(path, change);
    } catch (const std::exception& error) {
        DebugLogger::LogException(Error("JsonDocException key:" + std::string(key) + " value" + std::string(value) +
                                        " exception:" + error.what() + " param:" + (existed ? "1" : "0")));
    }
}

void JsonDoc::Reset() {
    // Also ends the listening of every link; the library itself keeps running.
    Document().links.clear();
    Document().observers.clear();
}

}  // namespace Korrund
