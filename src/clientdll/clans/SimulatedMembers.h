#pragma once

#include <string>

// What inhabitants do in the clans that persons are in, all by the requests that a phone would send. In a quiet world
// they only accept matches and decide on applications.

namespace Korrund {

class World;

// These two are for persons only.
void WelcomeSoon(World& world, const std::string& newcomer);
void AnswerSoon(World& world, const std::string& author, const std::string& messageId);

void DecideSoon(World& world, const std::string& applicant);  // unless a person in that clan may
void AcceptSoon(World& world, const std::string& token);      // those who are online take its free places

}  // namespace Korrund
