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

// What turns `before`, the node at `path`, into `after`, when applied in order. The node itself is never replaced.
//   - Members are told one by one, parents before children. A list of plain values is told whole.
//   - An element of a list is told whole when something of its own changed, not only a record or list inside it. So are
//     the few other nodes that screens wait for by their own path (see WaitedFor), a clan that is new to the player,
//     and a member whose match or request for one has changed.
//   - A new element's key ends in "-" at the end of the list, else in its index. A list whose elements changed places
//     is told whole. Elements of a list of named values, [{"FtueComplete": {…}}, …], have keys like "-/FtueComplete".
void FindChanges(const Json& before, const Json& after, const std::string& path, std::vector<Change>& changes);

}  // namespace Korrund
