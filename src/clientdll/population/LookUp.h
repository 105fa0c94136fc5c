#pragma once

#include <array>
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "Tovrenn.Contract/ClanRecords.h"
#include "clientdll/population/Statistics.h"

// What anybody may know of a player, real or simulated, and of a clan. Make every answer that names one from these: a
// name then has the same medals, deck and badge everywhere.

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
    std::optional<ClanProfilData> clan;  // both: none unless he is a valid member
    std::optional<ClanMemberData> clanmember;
    FIELDS(PublicPlayer, id, name, violent, level, medals, maxmedals, leagueid, maxleagueid, avatar, web3avatar,
           country, cards, heroes, stats, online, lastonline, clan, clanmember)
};

std::optional<PublicPlayer> LookUpPlayer(World& world, const std::string& dbid);

struct Clan;
struct Membership;

// Its profile and valid members, and the applicants who are asked for; no chat.
std::optional<ClanData> LookUpClan(World& world, const std::string& id,
                                   const std::function<bool(const Membership&)>& showsApplicant = {});
ClanProfilData ProfileOf(World& world, const Clan& clan);
std::optional<std::string> ClanCalled(World& world, const std::string& name);  // its id; in any letter case

std::array<PublicCard, 9> ActiveDeckOf(const Player& player);

ClanMemberData MemberDataOf(World& world, const Player& player, const Membership& membership);

}  // namespace Korrund
