#pragma once

#include <optional>
#include <span>
#include <string>
#include <vector>

#include "Tovrenn.Contract/ClanRecords.h"

namespace Korrund {

struct PublicCard {
    EntityId entity = 0;     // 0 for an empty position
    std::int32_t level = 0;  // a hero's mastery
    EntityId skin = 0;
    FIELDS(PublicCard, entity, level, skin)
};

struct CardCount {
    EntityId entity = 0;
    std::int32_t amount = 0;
    FIELDS(CardCount, entity, amount)
};

// The most played one, the first among equals; 0 when none was played.
EntityId FavoriteOf(std::span<const CardCount> counts);

// A player's public data: the answer to "RequestProfile" and to "/profile/getplayer".
struct PlayerProfilData {
    struct PlayerData {
        bool violent = false;    // the name is flagged as offensive
        std::string name;        // as stored; screens show Name()
        std::int32_t level = 0;  // from 0
        std::int32_t medals = 0;
        EntityId maxleagueid = 0;
        std::vector<PublicCard> cards;  // the deck in use, the hero first
        std::vector<PublicCard> heroes;
        std::string avatar = "johnbow", web3avatar, country = "US";
        std::optional<ClanProfilData> clan;
        std::optional<ClanMemberData> clanmember;
        bool isPlayer = false;  // set by the screen
        FIELDS(PlayerData, violent, name, level, medals, maxleagueid, cards, heroes, avatar, web3avatar, country, clan,
               clanmember, isPlayer)

        std::string Name() const { return Masked(name, violent && !isPlayer); }
        std::string Avatar() const { return AvatarOf(web3avatar, avatar); }
        bool IsInClan() const;
    };
    struct StatsData {
        std::int32_t match_won = 0, match_won_3star = 0;
        std::int32_t match_won_row_max = 0, match_won_row = 0;   // longest and current winning streak
        std::int32_t medal_count_last = 0, medal_count_max = 0;  // medals at the end of the last and of the best season
        std::vector<CardCount> cards, heroes;                    // number of matches with each card and hero
        FIELDS(StatsData, match_won, match_won_3star, match_won_row_max, match_won_row, medal_count_last,
               medal_count_max, cards, heroes)
    };

    PlayerData player;
    StatsData stats;
    FIELDS(PlayerProfilData, player, stats)
};

}  // namespace Korrund
