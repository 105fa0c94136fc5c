#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "Tovrenn.Contract/LeaderboardData.h"
#include "Tovrenn.Contract/PlayerDocRecords.h"

namespace Korrund {

// The player's whole state in the game, as the server keeps it at "/game/player". The document mirror fills it and
// keeps it in step; other code only reads it. Times are milliseconds since 1970 UTC.
struct PlayerDoc {
    std::int32_t id = 0;
    std::string dbid;  // the player's identifier in clans and profiles
    std::string name;
    std::string loginid;
    std::int32_t usrvs = 0;    // the user version stored on the server
    std::uint64_t initId = 0;  // with serverSetupId: the game data to load
    std::int32_t deck = 0;     // index of the active deck in `decks`
    std::int32_t level = 0, xp = 0;
    std::int32_t gold = 0, gems = 0, herotoken = 0;
    std::int32_t maxmedals = 0, medals = 0, stars = 0;
    std::int32_t conversionrate = 0, investscore = 0;
    std::uint64_t leagueid = 0, maxleagueid = 0;
    std::int32_t season = 0;
    std::optional<ProfilData> profile;
    std::vector<CardData> cards;
    std::vector<std::uint64_t> emotedeck;  // in slot order
    std::vector<EmoteData> emotes;
    std::vector<SkinData> heroskins;
    std::vector<AvatarData> avatars;
    std::vector<FriendData> friends;
    std::vector<Battlelog> battlelogs;
    std::vector<DeckData> decks;
    std::vector<GoldMine> goldmine;
    std::vector<DailyReward> dailyreward;
    std::vector<RewardData> rewards;
    std::optional<EventsData> events;
    std::optional<MasteryData> mastery;
    std::vector<std::uint32_t> rewardqueue;
    std::vector<SpecialOffersData> offers;
    std::vector<QuestList> quests;
    std::uint64_t questskip = 0;
    std::optional<ClanStatusData> clan;
    std::vector<WarPassData> warpass;  // one for each season that he played, the current one last
    std::uint64_t seasonEnd = 0;
    std::uint64_t serverSetupId = 0;
    std::uint64_t created = 0;
    std::uint64_t lastadreward = 0;
    std::uint64_t towerid = 0;  // the tower skin in use
    std::vector<TowerData> towers;
    std::optional<AdPlacementData> adplacements;
    std::optional<DailyBonusData> dailybonus;
    std::optional<SeasonData> seasons;
    std::optional<TutorialData> tutorial;
    std::vector<TournamentData> tournaments;
    std::optional<Web3Data> web3;
    std::string web3connected;  // the wallet's address
    FIELDS(PlayerDoc, id, dbid, name, loginid, usrvs, initId, deck, level, xp, gold, gems, herotoken, maxmedals, medals,
           stars, conversionrate, investscore, leagueid, maxleagueid, season, profile, cards, emotedeck, emotes,
           heroskins, avatars, friends, battlelogs, decks, goldmine, dailyreward, rewards, events, mastery, rewardqueue,
           offers, quests, questskip, clan, warpass, seasonEnd, serverSetupId, created, lastadreward, towerid, towers,
           adplacements, dailybonus, seasons, tutorial, tournaments, web3, web3connected)
};

}  // namespace Korrund
