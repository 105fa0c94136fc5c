#pragma once

#include <nlohmann/json.hpp>
#include <string>
#include <vector>

namespace Korrund {

using Json = nlohmann::ordered_json;

struct Change {
    std::string key;    // the full path of the node
    std::string value;  // its new JSON; "null" when it was removed
    bool existed;
};

// Finds the changes that turn `before`, the node at `path`, into `after`, when applied in order. The node itself is
// never replaced.
// - Members are reported one by one, parents before children. A list of plain values is reported as a whole.
// - An element of a list is reported as a whole when one of its own values changed, but not when only a record or list
// inside it did. The same holds for nodes that screens observe by their own path (see WaitedFor), a clan that is new to
// the player, and a member whose match or request for one has changed.
// - A new element's key ends in "-" at the end of the list, else in its index. A list whose elements changed their
// order is reported as a whole. Elements of a list of named values, [{"FtueComplete": {…}}, …], have keys like
// "-/FtueComplete".
void FindChanges(const Json& before, const Json& after, const std::string& path, std::vector<Change>& changes);

}  // namespace Korrund
