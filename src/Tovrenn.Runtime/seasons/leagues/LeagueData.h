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
    int currentMedals = 0, resetMedals = 0;  // now; after the season's end
    bool hasSeasonPass = false;
    Corvane::Time seasonEnd{};
};

// The picture and the name of a league, or of one of its divisions.
struct LeagueEmblem {
    Corvane::SpritePtr icon{};
    std::string nameId{};  // in the table "item"

    // `leagues`: the asset map of that name. Divisions count from 1. Empty for what the map doesn't have.
    static LeagueEmblem Of(const AssetMap* leagues, EntityId leagueId, int division = 0);
};

// A league with all that it brings.
struct UILeagueData {
    struct UIHeroData {
        EntityId id = 0;
        std::string assetId{};
    };
    struct UIDivision {
        int medals = 0;  // it begins above these
        Corvane::SpritePtr icon{};
        EntityId rewardId = 0;
        std::string rewardLocId{};
    };

    EntityId id = 0;
    LeagueEmblem emblem{};
    int medals = -1;  // its threshold
    bool isSeason = false, isTutorial = false;
    std::vector<EntityId> cards{};  // the common ones first
    std::vector<UIHeroData> heroes{};
    std::vector<std::string> maps{};
    std::vector<UIDivision> divisions{};  // of a season league, from below

    static UILeagueData Of(const AssetMap* leagues, EntityId leagueId);
};

// The ladder from below. Neighbours with one emblem become one league; a season league ends with the way to the next.
std::vector<UILeagueData> SortLeagues(std::vector<UILeagueData> leagues);

AssetMap SampleEmblems();  // for scenes that are being designed

}  // namespace Korrund
