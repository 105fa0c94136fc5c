#pragma once

#include <optional>
#include <string>

#include "Tovrenn.Contract/ClanRecords.h"
#include "Tovrenn.Contract/PlayerDocRecords.h"

namespace Korrund {

// Another player in a row of a ranking or of the list of friends.
struct LeaderboardData {
    bool violent = false;  // the name is flagged as offensive
    std::string id;
    std::string name, country, avatar, web3avatar;  // as stored; screens show Name(), Country() and Avatar()
    std::int32_t medals = 0, points = 0;
    std::int32_t level = 0;             // from 0
    std::optional<ProfilData> profile;  // overrides the country and the avatars
    std::optional<ClanProfilData> clan;
    std::optional<ClanMemberData> clanmember;  // set when he is in the caller's clan
    bool premium = false;
    bool isPlayer = false;  // set by screens
    FIELDS(LeaderboardData, violent, id, name, country, avatar, web3avatar, medals, points, level, profile, clan,
           clanmember, premium, isPlayer)

    std::string Name() const;
    const std::string& Country() const;
    std::string Avatar() const;
    bool IsValid() const { return !id.empty(); }
    bool IsInClan() const;
};

struct HallOfFameEntry : LeaderboardData {
    std::int32_t season = 0;
    FIELDS_FROM(HallOfFameEntry, LeaderboardData, season)
};

struct ClanHallOfFameEntry {
    ClanProfilData clan;
    std::int32_t medals = 0;
    std::int32_t id = 0;  // running number of the title
    TimestampData time;   // when it was won
    FIELDS(ClanHallOfFameEntry, clan, medals, id, time)
};

struct FriendData : LeaderboardData {
    std::string reqmatchtoken;  // token of the duel that the player has offered him
    std::string recmatchtoken;  // token of the duel that he has offered the player
    bool online = false;
    FIELDS_FROM(FriendData, LeaderboardData, reqmatchtoken, recmatchtoken, online)
};

}  // namespace Korrund
