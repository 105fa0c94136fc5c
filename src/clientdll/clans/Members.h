#pragma once

#include <string>

#include "clientdll/population/Clan.h"

// How players come into clans and leave them. Whether they may is the requests' to check.

namespace Korrund {

// Where a player stands. Both null when he is in no clan and has applied to none.
struct Belonging {
    const Clan* clan = nullptr;
    const Membership* membership = nullptr;

    bool IsValid() const { return membership && membership->state == EClanMemberState::Valid; }
    const std::string& ClanId() const { return clan->profile.id; }
};
Belonging BelongingOf(World& world, const std::string& dbid);
std::string ClanOfMember(World& world, const Player& player);  // its id; a Refusal unless he is a valid member

bool IsFull(const Clan& clan);

// Makes a member of him, also of an applicant. `acceptor` is who has let him in, if anybody had to.
void Admit(World& world, Clan& clan, Player& player, EClanMemberType role, const std::string& acceptor = {});
void AddApplicant(World& world, Clan& clan, Player& player);

// Takes him or his application out, if there is one. When no owner is left, the highest in rank follows; the last
// member ends the clan.
enum class Parting { Left, Kicked, Banned };
void RemoveMember(World& world, const std::string& dbid, Parting how = Parting::Left, const std::string& kicker = {});

}  // namespace Korrund
