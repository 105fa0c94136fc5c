/*
 * Holds a player's document as one flat record: plain members for numbers, identifiers and simple
 * lists, raw JSON for nested parts. The raw members start as the text of their empty form, so that
 * a new document already has the right shape. It has no logic of its own; FIELDS names the members
 * for serialisation.
 */
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "base/Fields.h"

namespace Korrund {

// The node "/game/player". Members that no feature has filled yet are kept as JSON.
struct PlayerDocument {
    std::int32_t id = 0;
    std::string dbid, name, loginid;
    std::int32_t usrvs = 0;
    std::uint64_t initId = 0;
    std::int32_t deck = 0, level = 0, xp = 0, gold = 0, gems = 0, herotoken = 0, maxmedals = 0, medals = 0, stars = 0;
    std::int32_t conversionrate = 0, investscore = 0;
    std::uint64_t leagueid = 0, maxleagueid = 0;
    std::int32_t season = 0;
    // The compiler doesn't check the JSON inside these texts, so a wrong key or bracket shows only
    // at run time.
    Corvane::RawJson profile{R"({"web3avatar":"","avatar":"","country":""})"};
    Corvane::RawJson cards{"[]"};
    std::vector<std::uint64_t> emotedeck;
    Corvane::RawJson emotes{"[]"}, heroskins{"[]"}, avatars{"[]"}, friends{"[]"}, battlelogs{"[]"}, decks{"[]"};
    // The list of events is wrapped in an object with an offset, unlike the bare arrays beside it.
    // A replacement text must keep the same outer form.
    Corvane::RawJson goldmine{"[]"}, dailyreward{"[]"}, rewards{"[]"}, events{R"({"data":[],"offset":0})"};
    Corvane::RawJson mastery{R"({"xpboost":0,"heroes":[]})"};
    std::vector<std::uint32_t> rewardqueue;
    Corvane::RawJson offers{"[]"}, quests{"[]"};
    std::uint64_t questskip = 0;
    Corvane::RawJson clan{R"({"id":"","state":"Unlinked"})"}, warpass{"[]"};
    std::uint64_t seasonEnd = 0, serverSetupId = 0, created = 0, lastadreward = 0, towerid = 0;
    Corvane::RawJson towers{"[]"}, adplacements{R"({"data":[]})"}, dailybonus{"{}"};
    Corvane::RawJson seasons{R"({"medals":0,"league":0,"season":0,"matches":0})"};
    Corvane::RawJson tutorial{R"({"step":0,"achievements":[]})"}, tournaments{"[]"}, web3{"{}"};
    std::string web3connected;
    Corvane::RawJson mails{"[]"};
    Corvane::RawJson achievements{"[]"};
    // Repeats every member in the order of declaration. A member added above must be added here
    // too.
    FIELDS(PlayerDocument, id, dbid, name, loginid, usrvs, initId, deck, level, xp, gold, gems, herotoken, maxmedals,
           medals, stars, conversionrate, investscore, leagueid, maxleagueid, season, profile, cards, emotedeck, emotes,
           heroskins, avatars, friends, battlelogs, decks, goldmine, dailyreward, rewards, events, mastery, rewardqueue,
           offers, quests, questskip, clan, warpass, seasonEnd, serverSetupId, created, lastadreward, towerid, towers,
           adplacements, dailybonus, seasons, tutorial, tournaments, web3, web3connected, mails, achievements)
};

}  // namespace Korrund
