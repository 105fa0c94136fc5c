#pragma once

#include <array>
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "Tovrenn.Contract/ClanRecords.h"
#include "clientdll/population/Statistics.h"

// The public data of players, real or simulated, and of clans. Build every answer that contains them with these
// functions, so that they have the same medals, deck and badge everywhere.

namespace Korrund {

struct PublicPlayer {
    std::string id;  // his dbid
    std::string name;
    bool violent = false;
    std::int32_t level = 0, medals = 0, maxmedals = 0;
    EntityId leagueid = 0, maxleagueid = 0;
    std::string avatar, web3avatar, country;
    std::array<PublicCard, 9> cards;  // the deck in use, the hero first
    std::vector<PublicCard> heroes;
    Statistics stats;
    bool online = false;
    TimestampData lastonline;
    std::optional<ClanProfilData> clan;  // both are empty unless he is a member
    std::optional<ClanMemberData> clanmember;
    FIELDS(PublicPlayer, id, name, violent, level, medals, maxmedals, leagueid, maxleagueid, avatar, web3avatar,
           country, cards, heroes, stats, online, lastonline, clan, clanmember)
};

std::optional<PublicPlayer> LookUpPlayer(World& world, const std::string& dbid);

struct Clan;
struct Membership;

// Its profile, its members and the requested applicants; no chat.
std::optional<ClanData> LookUpClan(World& world, const std::string& id,
                                   const std::function<bool(const Membership&)>& showsApplicant = {});
ClanProfilData ProfileOf(World& world, const Clan& clan);
// the id of the clan with that name, in any letter case
std::optional<std::string> ClanCalled(World& world, const std::string& name);

std::array<PublicCard, 9> ActiveDeckOf(const Player& player);

ClanMemberData MemberDataOf(World& world, const Player& player, const Membership& membership);

}  // namespace Korrund
