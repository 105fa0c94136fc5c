#pragma once

namespace Korrund {

class Connection;

bool RequestRankedMatch(Connection& connection);  // false when the player is busy
void CloseMatch(Connection& connection);          // the front end forgets it, when it is its turn

}  // namespace Korrund
