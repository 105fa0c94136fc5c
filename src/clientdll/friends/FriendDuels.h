#pragma once

#include <string>

// Duels between friends. A player can challenge one friend at a time, and waits in "requestmatch". The challenge ends
// when it is answered or withdrawn, when its time is up, and when one of the two goes offline or into another match.

namespace Korrund {

class Call;
class World;

// All three throw a Refusal when the duel isn't possible.
void ChallengeFriend(Call& call, const std::string& friendId);
void AcceptChallenge(Call& call, const std::string& token);
void DeclineChallenge(Call& call, const std::string& token);

void WithdrawFriendDuel(World& world, const std::string& challenger);  // does nothing without a challenge
// The token of the challenge; empty unless the first player waits for the second one's answer.
std::string DuelToken(World& world, const std::string& challenger, const std::string& challenged);

}  // namespace Korrund
