#pragma once

#include <memory>

// A phone's way into a match, through it and out of it.

namespace Korrund {

class Connection;
class PhoneMatch;

// Enters the match in which the world has a seat for the player, as it stands now; one that is over leads on to its
// result. False when there is none, or this phone has entered it before.
bool TakeSeat(Connection& connection);
void EnterMatch(Connection& connection, std::shared_ptr<PhoneMatch> match);  // in place of the one that it is in

// Each frame. What happens is told at once: the front end asks for more from inside its callbacks.
void RunMatch(Connection& connection);

void CloseMatch(Connection& connection);  // the front end forgets it, when it is its turn

}  // namespace Korrund
