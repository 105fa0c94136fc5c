#pragma once

#include <string>
#include <vector>

#include "Tovrenn.Contract/ClanRecords.h"

namespace Korrund {

class World;
struct Player;

// Who belongs to a clan, or wants to. His name, medals and the like are not kept twice: see LookUp.h.
struct Membership {
    std::string id;  // his dbid
    EClanMemberState state = EClanMemberState::Valid;
    EClanMemberType role = EClanMemberType::Normal;
    TimestampData joined;
    FIELDS(Membership, id, state, role, joined)
};

// A clan as the servers keep it. A member's `document.clan->id` names it.
struct Clan {                // by `profile.id`
    ClanProfilData profile;  // without what follows from members and experience: LookUpClan fills that in
    std::vector<Membership> members;
    FIELDS(Clan, profile, members)
};

// Enters him on both sides; an applicant keeps his place in the list. Whether he may is the caller's to check.
void AddMember(Clan& clan, Player& player, EClanMemberType role, Corvane::Time joined);

}  // namespace Korrund
