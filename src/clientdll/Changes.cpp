/*
 * Walks two versions of a JSON node side by side and appends to the caller's list the edits that
 * lead from the first to the second. Members() goes through an object and hands each pair to
 * Value(), which reports it whole through Tell() or descends again through List(), Element() or
 * Members(). The recursion shares one output vector and carries the path along as text. Order
 * matters: an index in a key refers to the list as the earlier changes have left it.
 */
#include "clientdll/Changes.h"

#include <algorithm>
#include <set>
#include <string_view>

namespace Korrund {
namespace {

constexpr std::string_view WaitedFor[] = {
    "/game/player/seasons",
    "/game/player/clan/usr",
    "/game/player/clan/data/clan",
};

constexpr std::string_view ClanNode = "/game/player/clan/data", ClanMembers = "/game/player/clan/data/members/";

// True when all messages of the chat are new. Others may be missing between the old ones and these, so the new ones
// must not be appended to them.
bool HasAnotherChat(const Json& before, const Json& after) {
    // An empty chat on either side gives false here; IsAnotherViewOfClan() compares separately
    // whether there is a first message. The last message counts as the newest: if it is gone from
    // the new chat, nothing connects the two.
    const Json::json_pointer chats("/chats"), anId("/chats/0/id");
    if (!before.contains(anId) || !after.contains(anId)) return false;
    const Json& newest = before[chats].back()["id"];
    return std::ranges::none_of(after[chats], [&](const Json& message) { return message["id"] == newest; });
}

// True for another clan, and for an applicant who was admitted and now gets the chat.
bool IsAnotherViewOfClan(const Json& before, const Json& after) {
    const Json::json_pointer id("/clan/id"), firstMessage("/chats/0");
    return before.value(id, "") != after.value(id, "") ||
           before.contains(firstMessage) != after.contains(firstMessage) || HasAnotherChat(before, after);
}

// True when a member's match has changed. Its token and its instance are useless without the rest of the record.
bool HasAnotherMatch(const Json& before, const Json& after) {
    // A missing member counts as null, so a new `"match": null` is no difference.
    const auto differs = [&](const char* name) { return before.value(name, Json()) != after.value(name, Json()); };
    return differs("match") || differs("matchrequest");
}

class Comparison {
public:
    explicit Comparison(std::vector<Change>& changes) : changes_(changes) {}

    void Members(const Json& before, const Json& after, const std::string& path) {
        for (const auto& [name, value] : after.items()) {
            const auto old = before.find(name);
            Value(old == before.end() ? Json() : *old, value, path + "/" + name);
        }
        // A null that disappears is not reported, because Value() treats a missing member as null
        // as well.
        for (const auto& [name, value] : before.items())
            if (!value.is_null() && !after.contains(name)) Tell(path + "/" + name, nullptr, true);
    }

private:
    void Tell(std::string key, const Json& value, bool existed) {
        changes_.push_back({std::move(key), value.dump(), existed});
    }

    void Value(const Json& before, const Json& after, const std::string& path) {
        if (before == after) return;
        // A null `before` means that the node is new, hence `existed` is false.
        if (!BothHoldRecords(before, after)) return Tell(path, after, !before.is_null());
        if (before.is_array()) return List(before, after, path);
        if (path == ClanNode && IsAnotherViewOfClan(before, after)) return Tell(path, after, true);
        const bool waitedFor = std::find(std::begin(WaitedFor), std::end(WaitedFor), path) != std::end(WaitedFor);
        waitedFor ? Element(before, after, path) : Members(before, after, path);
    }

    void Element(const Json& before, const Json& after, const std::string& path) {
        if (before == after) return;
        // With equal sizes, the loop needs to look only at the new names: a removed member then
        // implies an added one, which sets `own`.
        bool own = before.size() != after.size() || (path.starts_with(ClanMembers) && HasAnotherMatch(before, after));
        for (const auto& [name, value] : after.items()) {
            const auto old = before.find(name);
            own |= old == before.end() || (*old != value && !BothHoldRecords(*old, value));
        }
        own ? Tell(path, after, true) : Members(before, after, path);
    }

    void List(const Json& before, const Json& after, const std::string& path) {
        if (IsNamed(before) && IsNamed(after)) return NamedList(before, after, path);
        std::vector<std::string> old = Identities(before);
        std::vector<std::string> now = Identities(after);
        // Unless each element has an identity of its own, positions take their place: elements are
        // then compared index by index, and the list grows or shrinks at its end.
        if (old.size() != before.size() || now.size() != after.size()) {
            old = Positions(before.size());
            now = Positions(after.size());
        }
        const std::set<std::string_view> hadBefore(old.begin(), old.end());
        const std::set<std::string_view> hasNow(now.begin(), now.end());
        const std::size_t start = changes_.size();
        // For identities a, b, c that become a, c, d: the first loop removes /1 and keeps the
        // indices 2 and 0. The second compares a at /0 and c at /1, then adds d as "-", since no
        // kept element remains behind it.
        std::vector<std::size_t> kept;
        for (std::size_t i = old.size(); i-- > 0;)  // from the end, so that the remaining indices stay valid
            hasNow.contains(old[i]) ? void(kept.push_back(i)) : Tell(path + "/" + std::to_string(i), nullptr, true);
        for (std::size_t i = 0; i < now.size(); i++) {
            if (!kept.empty() && old[kept.back()] == now[i]) {
                Element(before[kept.back()], after[i], path + "/" + std::to_string(i));
                kept.pop_back();
            } else if (hadBefore.contains(now[i])) {  // the elements have changed their order
                // Drops what this list has added so far, since replacing it as a whole makes that
                // void. Changes from elsewhere stay.
                changes_.resize(start);
                return Tell(path, after, true);
            } else {
                Tell(path + "/" + (kept.empty() ? "-" : std::to_string(i)), after[i], false);
            }
        }
    }

    void NamedList(const Json& before, const Json& after, const std::string& path) {
        // Merges the one-member elements into a single object, so that their order doesn't matter.
        // If a name occurs twice, the later value wins.
        const auto flat = [](const Json& list) {
            Json all = Json::object();
            for (const Json& element : list) all.update(element);
            return all;
        };
        const Json old = flat(before);
        const Json now = flat(after);
        for (const auto& [name, value] : now.items())
            if (!old.contains(name) || old[name] != value) Tell(path + "/-/" + name, value, old.contains(name));
        for (const auto& [name, value] : old.items())
            if (!now.contains(name)) Tell(path + "/-/" + name, nullptr, true);
    }

    // An empty list passes here and in IsNamed(), so that filling or emptying a list of records is
    // reported element by element.
    static bool HoldsRecords(const Json& list) {
        return std::all_of(list.begin(), list.end(), [](const Json& element) { return element.is_object(); });
    }
    static bool IsNamed(const Json& list) {
        return std::all_of(list.begin(), list.end(),
                           [](const Json& element) { return element.size() == 1 && element.front().is_object(); });
    }
    // True when the difference can be reported member by member. A time stamp is a plain value.
    static bool BothHoldRecords(const Json& before, const Json& after) {
        if (before.is_array() && after.is_array()) return HoldsRecords(before) && HoldsRecords(after);
        return before.is_object() && after.is_object() && !after.contains("epoch_time");
    }

    // A text for each element that identifies it even when its other members change. Returns fewer texts than elements
    // when one has no identity or shares it.
    static std::vector<std::string> Identities(const Json& list) {
        std::vector<std::string> all;
        std::set<std::string> known;
        for (const Json& element : list)
            for (const char* name : {"guid", "id", "slot", "entity"}) {
                // The first of these names that an element has decides. A repeated identity is
                // left out, and the shorter result tells List() to use positions.
                const auto found = element.find(name);
                if (found == element.end()) continue;
                if (known.insert(found->dump()).second) all.push_back(found->dump());
                break;
            }
        return all;
    }
    static std::vector<std::string> Positions(std::size_t count) {
        std::vector<std::string> all;
        for (std::size_t i = 0; i < count; i++) all.push_back(std::to_string(i));
        return all;
    }

    std::vector<Change>& changes_;
};

}  // namespace

// Changes are appended to those already in the list. The root goes straight to Members(), which
// has no way to report it as a whole.
void FindChanges(const Json& before, const Json& after, const std::string& path, std::vector<Change>& changes) {
    if (before == after) return;
    Comparison(changes).Members(before, after, path);
}

}  // namespace Korrund
