#pragma once

#include <memory>
#include <string>
#include <vector>

#include "Tovrenn.Runtime/ui/heroes/HeroPortraitWidget.h"
#include "base/Time.h"

namespace Korrund {

struct AssetMap;

struct UILeaguePlayerData {
    EntityId leagueId = 0;
    int currentMedals = 0, resetMedals = 0;  // current medals; medals after the season's reset
    bool hasSeasonPass = false;
    Time seasonEnd{};
};

// Picture and name of a league or of one of its divisions.
struct LeagueEmblem {
    SpritePtr icon{};
    std::string nameId{};  // id in the table "item"

    // `leagues`: the asset map "leagues". Divisions count from 1. Empty when the map has no such entry.
    static LeagueEmblem Of(const AssetMap* leagues, EntityId leagueId, int division = 0);
};

// A league with everything that it unlocks.
struct UILeagueData {
    struct UIHeroData {
        EntityId id = 0;
        std::string assetId{};
    };
    struct UIDivision {
        int medals = 0;  // lower limit of the division
        SpritePtr icon{};
        EntityId rewardId = 0;
        std::string rewardLocId{};
    };

    EntityId id = 0;
    LeagueEmblem emblem{};
    int medals = -1;  // medals at which the league begins
    bool isSeason = false, isTutorial = false;
    std::vector<EntityId> cards{};  // sorted by rarity, the common ones first
    std::vector<UIHeroData> heroes{};
    std::vector<std::string> maps{};
    std::vector<UIDivision> divisions{};  // divisions of a season league, the lowest first

    static UILeagueData Of(const AssetMap* leagues, EntityId leagueId);
};

// Sorts the leagues from the lowest up. Neighbours with the same emblem are merged, and a season league ends with the
// way to the next one.
std::vector<UILeagueData> SortLeagues(std::vector<UILeagueData> leagues);

AssetMap SampleEmblems();  // for scenes that are being designed

}  // namespace Korrund
