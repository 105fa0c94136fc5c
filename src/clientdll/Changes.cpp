#include "clientdll/Changes.h"

#include <algorithm>
#include <string_view>

namespace Korrund {
namespace {

constexpr std::string_view WaitedFor[] = {
    "/game/player/seasons",
    "/game/player/clan/usr",
    "/game/player/clan/data/clan",
};

class Comparison {
public:
    explicit Comparison(std::vector<Change>& changes) : changes_(changes) {}

    void Members(const Json& before, const Json& after, const std::string& path) {
        for (const auto& [name, value] : after.items()) {
            const auto old = before.find(name);
            Value(old == before.end() ? Json() : *old, value, path + "/" + name);
        }
        for (const auto& [name, value] : before.items())
            if (!value.is_null() && !after.contains(name)) Tell(path + "/" + name, nullptr, true);
    }

private:
    void Tell(std::string key, const Json& value, bool existed) {
        changes_.push_back({std::move(key), value.dump(), existed});
    }

    void Value(const Json& before, const Json& after, const std::string& path) {
        if (before == after) return;
        if (!BothHoldRecords(before, after)) return Tell(path, after, !before.is_null());
        if (before.is_array()) return List(before, after, path);
        const bool waitedFor = std::find(std::begin(WaitedFor), std::end(WaitedFor), path) != std::end(WaitedFor);
        waitedFor ? Element(before, after, path) : Members(before, after, path);
    }

    void Element(const Json& before, const Json& after, const std::string& path) {
        if (before == after) return;
        bool own = before.size() != after.size();
        for (const auto& [name, value] : after.items()) {
            const auto old = before.find(name);
            own |= old == before.end() || (*old != value && !BothHoldRecords(*old, value));
        }
        own ? Tell(path, after, true) : Members(before, after, path);
    }

    void List(const Json& before, const Json& after, const std::string& path) {
        if (IsNamed(before) && IsNamed(after)) return NamedList(before, after, path);
        std::vector<Json> old(before.begin(), before.end());
        const bool known = HaveIdentity(before) && HaveIdentity(after);
        const auto removed = [&](std::size_t i) {
            if (!known) return i >= after.size();
            return std::none_of(after.begin(), after.end(),
                                [&](const Json& e) { return Identity(e) == Identity(old[i]); });
        };
        const std::size_t start = changes_.size();
        for (std::size_t i = old.size(); i-- > 0;) {
            if (!removed(i)) continue;
            Tell(path + "/" + std::to_string(i), nullptr, true);
            old.erase(old.begin() + static_cast<std::ptrdiff_t>(i));
        }
        for (std::size_t i = 0; i < after.size(); i++) {
            const bool atEnd = i == old.size();
            if (!atEnd && (!known || Identity(old[i]) == Identity(after[i]))) {
                Element(old[i], after[i], path + "/" + std::to_string(i));
                continue;
            }
            const bool isNew = std::none_of(old.begin(), old.end(),
                                            [&](const Json& e) { return known && Identity(e) == Identity(after[i]); });
            if (!isNew) {  // they changed places
                changes_.resize(start);
                return Tell(path, after, true);
            }
            Tell(path + "/" + (atEnd ? "-" : std::to_string(i)), after[i], false);
            old.insert(old.begin() + static_cast<std::ptrdiff_t>(i), after[i]);
        }
    }

    void NamedList(const Json& before, const Json& after, const std::string& path) {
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

    static bool HoldsRecords(const Json& list) {
        return std::all_of(list.begin(), list.end(), [](const Json& element) { return element.is_object(); });
    }
    static bool IsNamed(const Json& list) {
        return std::all_of(list.begin(), list.end(),
                           [](const Json& element) { return element.size() == 1 && element.front().is_object(); });
    }
    // Whether the difference of the two can be told by what is inside them. A time stamp is a plain value.
    static bool BothHoldRecords(const Json& before, const Json& after) {
        if (before.is_array() && after.is_array()) return HoldsRecords(before) && HoldsRecords(after);
        return before.is_object() && after.is_object() && !after.contains("epoch_time");
    }

    // What tells an element from its neighbours, whatever else about it changes.
    static const Json& Identity(const Json& element) {
        static const Json none;
        for (const char* name : {"guid", "id", "slot", "entity"})
            if (const auto found = element.find(name); found != element.end()) return *found;
        return none;
    }
    static bool HaveIdentity(const Json& list) {
        for (std::size_t i = 0; i < list.size(); i++) {
            if (Identity(list[i]).is_null()) return false;
            for (std::size_t j = 0; j < i; j++)
                if (Identity(list[i]) == Identity(list[j])) return false;
        }
        return true;
    }

    std::vector<Change>& changes_;
};

}  // namespace

void FindChanges(const Json& before, const Json& after, const std::string& path, std::vector<Change>& changes) {
    if (before == after) return;
    Comparison(changes).Members(before, after, path);
}

}  // namespace Korrund
