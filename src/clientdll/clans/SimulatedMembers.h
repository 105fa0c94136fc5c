#pragma once

#include <string>

// The behaviour of simulated players in clans with real players. They use the same requests as a phone. In a quiet
// world they only accept matches and decide on applications.

namespace Korrund {

class World;
struct Clan;

// does nothing in a clan without a real player
void WelcomeSoon(World& world, const std::string& newcomer);
// does nothing for simulated players
void AnswerSoon(World& world, const std::string& author, const std::string& messageId);

// Both do nothing when a real player in the clan may decide. Call the second when that may have changed.
void DecideSoon(World& world, const std::string& applicant);
void DecideSoonOnAll(World& world, const Clan& clan);

void AcceptSoon(World& world, const std::string& token);  // members who are online take the free places

}  // namespace Korrund
