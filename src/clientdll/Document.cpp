/*
 * Keeps one JSON tree that is read and changed by slash-separated paths, and tells listeners of
 * changes later. A path is split into steps; reads follow them with Walk, while Set and Begin go
 * through Put, which also creates missing parents. Set and Erase record what changed in a list
 * held by State, and callbacks run only in Notify, which empties that list. A null in the tree
 * counts as no value for Find and for the result of Set.
 */
#include "clientdll/Document.h"

#include <algorithm>
#include <vector>

#include "base/Error.h"
#include "base/ReadNumber.h"
#include "clientdll/Changes.h"

namespace Korrund {
namespace {

// Empty steps are dropped: "/game//player/" gives "game" and "player". An empty path or "/" gives
// no steps, which stands for the root.
std::vector<std::string> Steps(std::string_view path) {
    std::vector<std::string> steps;
    while (!path.empty()) {
        if (path.front() == '/') path.remove_prefix(1);
        const std::size_t end = std::min(path.find('/'), path.size());
        if (end) steps.emplace_back(path.substr(0, end));
        path.remove_prefix(end);
    }
    return steps;
}

// True when `path` is `ancestor` or lies below it.
bool IsWithin(std::string_view path, std::string_view ancestor) {
    // The character after the common part must be a slash, or "/game/players" would count as lying
    // below "/game/player".
    return path.starts_with(ancestor) && (path.size() == ancestor.size() || path[ancestor.size()] == '/');
}

// The index of the element that a step of a path names; the list's size when there is none.
std::size_t Index(const Json& list, const std::string& step) {
    // When reading or erasing, "-" is the last element; Put gives it another meaning.
    if (step == "-" && !list.empty()) return list.size() - 1;
    return std::min(ReadNumber<std::size_t>(step).value_or(list.size()), list.size());
}

// Follows the steps from `root` and returns a pointer into the tree, not a copy. Null when a
// member or element is missing, or when a step leads below a plain value.
template <class Node>
Node* Walk(Node& root, const std::vector<std::string>& steps) {
    Node* node = &root;
    for (const std::string& step : steps) {
        if (node->is_object()) {
            const auto found = node->find(step);
            if (found == node->end()) return nullptr;
            node = &*found;
        } else if (node->is_array() && Index(*node, step) < node->size()) {
            node = &(*node)[Index(*node, step)];
        } else {
            return nullptr;
        }
    }
    return node;
}

Json Parse(std::string_view text) {
    // With exceptions turned off, the parser marks faulty text as discarded, so that the Error can
    // quote its beginning.
    Json value = Json::parse(text, nullptr, false);
    if (value.is_discarded()) throw Error("document: not JSON: " + std::string(text.substr(0, 60)));
    return value;
}

}  // namespace

struct Document::State {
    struct Listener {
        std::string path;
        DllDocumentCallback callback;
        bool operator==(const Listener&) const = default;
    };

    Json root = Json::object();
    std::vector<Listener> listeners;
    std::vector<Change> changes;  // changes that listeners weren't told yet

    // Replaces the value and returns the old one; null when there was none.
    Json Put(std::vector<std::string> steps, Json value) {
        if (steps.empty()) throw Error("document: no path");
        const std::string last = std::move(steps.back());
        steps.pop_back();
        Json* parent = &root;
        for (const std::string& step : steps) {
            Json* next = Walk(*parent, {step});
            // Only members of objects are created, never elements of lists. Once one is created,
            // all later steps find objects too, so a Put that throws has changed nothing.
            if (!next && parent->is_object()) next = &((*parent)[step] = Json::object());
            if (!next) throw Error("document: nothing can be put below " + step);
            parent = next;
        }
        if (parent->is_array()) {
            // Here "-" means the place behind the last element. A step that names no element
            // appends as well: in a list of three, "7" becomes element 3.
            const std::size_t index = last == "-" ? parent->size() : Index(*parent, last);
            if (index < parent->size()) return std::exchange((*parent)[index], std::move(value));
            parent->push_back(std::move(value));
            return {};
        }
        if (!parent->is_object()) throw Error("document: nothing can be put at " + last);
        // For a new member the operator inserts null first, and that null is returned as the old
        // value.
        return std::exchange((*parent)[last], std::move(value));
    }

    bool Listens(const Listener& listener) const {
        return std::find(listeners.begin(), listeners.end(), listener) != listeners.end();
    }
};

Document::Document() : state_(std::make_unique<State>()) {}
// Defined here because State is incomplete in the header, and unique_ptr needs the whole type to
// delete it.
Document::~Document() = default;

std::string Document::Find(std::string_view path) const {
    const Json* node = Walk<const Json>(state_->root, Steps(path));
    return node && !node->is_null() ? node->dump() : std::string();
}

std::string Document::FindInArray(std::string_view path, std::string_view name) const {
    const Json* list = Walk<const Json>(state_->root, Steps(path));
    if (!list || !list->is_array()) return {};
    // An element counts only if the name is its sole member, as in a list of named values.
    for (const Json& element : *list)
        if (element.is_object())
            if (const auto value = element.find(name); value != element.end() && element.size() == 1)
                return value->dump();
    return {};
}

void Document::Begin(std::string_view path, std::string_view json) {
    state_->Put(Steps(path), Parse(json));
}

bool Document::Set(std::string_view path, std::string_view json) {
    Json value = Parse(json);
    const Json before = state_->Put(Steps(path), value);
    // Two objects are compared by FindChanges, which gets the list of pending changes to add to.
    // Any other pair makes one change for the whole path, or none when the values are equal.
    if (before.is_object() && value.is_object())
        FindChanges(before, value, std::string(path), state_->changes);
    else if (before != value)
        state_->changes.push_back({std::string(path), value.dump(), !before.is_null()});
    return !before.is_null();
}

bool Document::Erase(std::string_view path) {
    std::vector<std::string> steps = Steps(path);
    if (steps.empty()) return false;
    const std::string last = std::move(steps.back());
    steps.pop_back();
    Json* parent = Walk(state_->root, steps);
    // This check also ensures that Index() below names an existing element.
    if (!parent || !Walk(*parent, {last})) return false;
    if (parent->is_array())
        parent->erase(Index(*parent, last));
    else
        parent->erase(last);
    state_->changes.push_back({std::string(path), "null", true});
    return true;
}

bool Document::AddListener(std::string_view path, DllDocumentCallback callback) {
    if (Steps(path).empty() || !callback) return false;
    const State::Listener listener{std::string(path), callback};
    // The same pair of path and callback is kept once, so it isn't called twice for a change.
    if (!state_->Listens(listener)) state_->listeners.push_back(listener);
    return true;
}

void Document::RemoveListener(std::string_view path, DllDocumentCallback callback) {
    // Paths are compared as text here: a listener added for "/game" isn't removed by "game".
    std::erase(state_->listeners, State::Listener{std::string(path), callback});
}

void Document::Notify() {
    // The list is emptied before any callback runs, so changes made by callbacks wait for the next
    // Notify().
    const std::vector<Change> changes = std::exchange(state_->changes, {});
    for (const Change& change : changes) {
        // Callbacks may add or remove listeners, which would break a loop over the list itself.
        // One that is added now hears from the next change on.
        const std::vector<State::Listener> listeners = state_->listeners;
        for (const State::Listener& listener : listeners) {
            if (!state_->Listens(listener)) continue;  // the listener was removed during this notice
            if (IsWithin(change.key, listener.path)) {
                listener.callback(listener.path.c_str(), change.key.c_str(), change.value.c_str(), change.existed);
            } else if (IsWithin(listener.path, change.key)) {  // the node was added or removed together with a parent
                // The change describes a node above the listener's, so the listener's own value is
                // read from the document as it is now. After "/game/player" is erased, a listener
                // at "/game/player/level" gets "null".
                const std::string now = Find(listener.path);
                const std::string& value = now.empty() ? "null" : now;
                listener.callback(listener.path.c_str(), listener.path.c_str(), value.c_str(), change.existed);
            }
        }
    }
}

}  // namespace Korrund
