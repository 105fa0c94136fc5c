#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "base/Fields.h"
#include "base/Signal.h"
#include "base/TypeName.h"

namespace Korrund {

ENUM(EModificationType, All, Modified, Added, Removed)

// The argument of an observer: the record, list or plain value at the level of its pattern.
struct ObservedNode {
    const Type* type = nullptr;
    void* value = nullptr;

    ObservedNode Held() const;  // the value of an optional (null when there is none), else the node itself

    // The value as a T; an empty one when the node was removed.
    template <class T>
    const T& As() const {
        if (void* held = Find(*TypeOf<T>())) return *static_cast<const T*>(held);
        static const T none{};
        return none;
    }

private:
    void* Find(const Type& wanted) const;
};

// Keeps records in step with the library's JSON document, and calls observers of changes.
//
//     observers_ += JsonDoc::Observe("/game/player/cards/**", this, &CardsPresenter::OnCardChanged);
//
// A pattern is the path of a node, in which "*" stands for any element of a list. The observer is called for changes of
// exactly that node; with "*" at its end ("/game/player/quests*", "/game/player/cards/**") also for changes below it,
// which count as Modified. A method takes the node by its type (`const CardData&`, `int`), or nothing. The value is
// valid during the call only.
class JsonDoc {
public:
    template <class Owner, class Class, class... Argument>
    [[nodiscard]] static Subscription Observe(std::string pattern, Owner* owner, void (Class::*method)(Argument...),
                                              EModificationType kind = EModificationType::All) {
        static_assert(sizeof...(Argument) <= 1, "an observer takes the observed node or nothing");
        return AddObserver(std::move(pattern), kind, TypeName<Class>(),
                           [owner, method]([[maybe_unused]] const ObservedNode& node) {
                               (owner->*method)(node.As<std::remove_cvref_t<Argument>>()...);
                           });
    }

    // Fills `record` from the document node at `path` and keeps it in step until Unlink. Returns false when the library
    // isn't started or refuses, or when the node doesn't fit the record. A record that was linked to the same path is
    // replaced.
    template <class Record>
    static bool LinkObjectToDoc(const std::string& path, std::shared_ptr<Record> record) {
        return Link(path, *TypeOf<Record>(), std::move(record));
    }
    static bool Unlink(const std::string& path);

    // Reads the node at `path` into `record`; a missing node changes nothing.
    template <class Record>
    static void DeserializeDocPathInObject(const std::string& path, Record& record) {
        ReadNode(path, *TypeOf<Record>(), &record);
    }

    // Called by the library: `key` is the full path of the changed node below the linked `path`, `value` its new JSON
    // text ("null" when it was removed); `existed` is false when this change created the node.
    static void OnDataChanged(std::string_view path, std::string_view key, std::string_view value, bool existed);

    static void Reset();  // for tests

private:
    static Subscription AddObserver(std::string pattern, EModificationType kind, std::string_view owner,
                                    std::function<void(const ObservedNode&)> call);
    static bool Link(const std::string& path, const Type& type, std::shared_ptr<void> record);
    static void ReadNode(const std::string& path, const Type& type, void* record);
};

}  // namespace Korrund
