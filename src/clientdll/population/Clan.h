#pragma once

#include <string>
#include <vector>

#include "Tovrenn.Contract/ClanRecords.h"

namespace Korrund {

class World;
struct Player;

// A member or applicant of a clan. His name, medals and so on are stored with the player only: see LookUp.h.
struct Membership {
    std::string id;  // his dbid
    EClanMemberState state = EClanMemberState::Valid;
    EClanMemberType role = EClanMemberType::Normal;
    TimestampData joined;
    FIELDS(Membership, id, state, role, joined)
};

// A clan on the servers. `document.clan->id` of its members refers to it.
struct Clan {                // by `profile.id`
    ClanProfilData profile;  // without the values that LookUpClan computes from members and experience
    std::vector<Membership> members;
    FIELDS(Clan, profile, members)
};

// Adds a member to the clan and to his document; an applicant keeps his place in the list. The caller checks whether
// that is allowed.
void AddMember(Clan& clan, Player& player, EClanMemberType role, Time joined);

}  // namespace Korrund
