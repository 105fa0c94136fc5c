#pragma once

#include <string>

#include "clientdll/population/Clan.h"

// Adds players to clans and removes them. The requests check whether that is allowed.

namespace Korrund {

// A player's clan and his entry in it. Both are null when he is in no clan and has applied to none.
struct Belonging {
    const Clan* clan = nullptr;
    const Membership* membership = nullptr;

    bool IsValid() const { return membership && membership->state == EClanMemberState::Valid; }
    const std::string& ClanId() const { return clan->profile.id; }
};
Belonging BelongingOf(World& world, const std::string& dbid);
// the id of his clan; throws a Refusal unless he is a member
std::string ClanOfMember(World& world, const Player& player);

bool IsFull(const Clan& clan);

// Makes the player, who may be an applicant, a member. `acceptor` is the member who has admitted him, if that was
// needed.
void Admit(World& world, Clan& clan, Player& player, EClanMemberType role, const std::string& acceptor = {});
void AddApplicant(World& world, Clan& clan, Player& player);

// Removes a member or applicant, if he is there. When no owner is left, the member of the highest rank follows; without
// members the clan is deleted.
enum class Parting { Left, Kicked, Banned };
void RemoveMember(World& world, const std::string& dbid, Parting how = Parting::Left, const std::string& kicker = {});

}  // namespace Korrund
