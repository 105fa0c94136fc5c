#pragma once

#include <utility>
#include <vector>

namespace Korrund {

// A registry: features add entries from their own files, as a static beside the function, and one place calls them all.
template <class Entry>
struct Registered {
    explicit Registered(Entry entry) { List().push_back(std::move(entry)); }
    static const std::vector<Entry>& All() { return List(); }

private:
    static std::vector<Entry>& List() {
        static std::vector<Entry> list;
        return list;
    }
};

}  // namespace Korrund
