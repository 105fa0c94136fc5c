#pragma once

#include <memory>

// Entering, running and leaving a match on a phone.

namespace Korrund {

class Connection;
class PhoneMatch;

// Enters the match in which the player has a seat, as it stands now; a finished one leads to its result. Returns false
// when there is none, or when this phone has entered it before.
bool TakeSeat(Connection& connection);
void EnterMatch(Connection& connection, std::shared_ptr<PhoneMatch> match);  // replaces the match that the phone is in

// Called each frame. Events are reported at once, because the front end requests details from inside its callbacks.
void RunMatch(Connection& connection);

void CloseMatch(Connection& connection);  // the front end is told in its next frame

}  // namespace Korrund
