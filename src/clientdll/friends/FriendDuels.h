#pragma once

#include <string>

// A player asks one friend at a time for a duel, and waits in "requestmatch". The request ends when it is answered or
// withdrawn, when its time is up, and when one of the two goes offline or into another match.

namespace Korrund {

class Call;
class World;

// All three refuse what can't be.
void ChallengeFriend(Call& call, const std::string& friendId);
void AcceptChallenge(Call& call, const std::string& token);
void DeclineChallenge(Call& call, const std::string& token);

void WithdrawFriendDuel(World& world, const std::string& challenger);  // if he has asked for one
// Empty unless the one waits for the other's answer.
std::string DuelToken(World& world, const std::string& challenger, const std::string& challenged);

}  // namespace Korrund
