/*
 * Builds one complete, made-up profile in memory, with a clan, a deck, heroes and statistics.
 */
#pragma once

#include "Tovrenn.Contract/PlayerProfilData.h"
#include "Tovrenn.Runtime/ui/clans/SampleClan.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {

// Example data for fake presenters.
inline PlayerProfilData SampleProfile() {
    PlayerProfilData profile;
    PlayerProfilData::PlayerData& player = profile.player;
    player.name = "Mira", player.isPlayer = true, player.level = 23, player.medals = 2340;
    // The league is computed from the same 2340 medals as above; change both numbers together.
    player.avatar = "03", player.country = "XS", player.maxleagueid = StaticDataManager::GetLeagueForMedals(2340);
    player.cards = {{791, 6}, {9, 6}, {34, 8}, {82, 3}, {238, 1}, {45, 8}, {1003, 7}, {1008, 5}, {1014, 2}};
    // Copies the first card 14 times, so `cards` must be filled before this line.
    player.heroes.assign(14, player.cards[0]);
    player.clan = SampleClan();
    ClanMemberData& member = player.clanmember.emplace();
    member.id = "mira", member.state = "Valid", member.type = "Normal";
    // Values go by position and must follow the field order of the statistics.
    profile.stats = {1204, 388, 14, 3, 6040, 6120, {{9, 1}}, {{791, 1}}};
    return profile;
}

}  // namespace Korrund
