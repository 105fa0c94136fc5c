/*
 * Builds the league records that the league screens display, from static data and the "leagues"
 * asset map. UILeagueData::Of gathers one league: emblem, starting medals, maps, ordinary cards
 * and heroes, and the divisions of a season league. SortLeagues turns a set of such records into
 * the ladder; it reads the icons, medals and divisions that Of filled in, so it has to run after
 * it. Nothing is kept between calls.
 */
#include "Tovrenn.Runtime/seasons/leagues/LeagueData.h"

#include <algorithm>

#include "Tovrenn.Content/AssetMap.h"
#include "Tovrenn.Runtime/ui/rewards/RewardType.h"
#include "Tovrenn.StaticData/Leagues.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {
namespace {

using Data = StaticDataManager;

constexpr int highestRarityOfCards = 3;

// A card without a GCard component counts as rarity 0, so it lands among the ordinary cards and
// sorts first.
int RarityOf(EntityId cardId) {
    const auto* card = Data::GetEntityComponent<GCard>(cardId);
    return card ? card->rarity : 0;
}

// The medals of a division are one below the first count that belongs to it: a league that begins
// at 3000 gets a first entry of 2999, without icon or reward. That entry also guarantees that the
// list is never empty.
std::vector<UILeagueData::UIDivision> DivisionsOf(const AssetMap* leagues, const UILeagueData& data,
                                                  const GMatchSeasonLeague& season) {
    std::vector<UILeagueData::UIDivision> divisions{{.medals = data.medals - 1}};
    for (int number = 0; const GMatchSeasonReward& row : season.gMatchSeasonRewards) {
        // The number advances for skipped rows too, so it stays the row's position: if the first
        // row has 0 medals, the second still takes the emblem "_div_2".
        const LeagueEmblem emblem = LeagueEmblem::Of(leagues, data.id, ++number);
        if (row.medals > 0) divisions.push_back({row.medals, emblem.icon, row.item, emblem.nameId});
    }
    return divisions;
}

}  // namespace

LeagueEmblem LeagueEmblem::Of(const AssetMap* leagues, EntityId leagueId, int division) {
    const auto* league = Data::GetEntityComponent<GMatchLeague>(leagueId);
    if (!league || !leagues) return {};
    const AssetMap::ItemConfig* item =
        leagues->GetItemConfig(league->sceneAssetId + (division > 0 ? "_div_" + std::to_string(division) : ""));
    return item ? LeagueEmblem{item->Picture(), item->NameLocId()} : LeagueEmblem();
}

UILeagueData UILeagueData::Of(const AssetMap* leagues, EntityId leagueId) {
    const auto* season = Data::GetEntityComponent<GMatchSeasonLeague>(leagueId);
    UILeagueData data{.id = leagueId,
                      .emblem = LeagueEmblem::Of(leagues, leagueId),
                      .medals = Data::GetMedalForLeague(leagueId),
                      .isSeason = season != nullptr,
                      .isTutorial = Data::IsTutorialLeague(leagueId),
                      .maps = Data::GetLeagueMaps(leagueId)};
    for (const EntityId card : Data::GetLeagueCards(leagueId))
        if (RarityOf(card) > highestRarityOfCards)
            data.heroes.push_back({card, GetRewardAssetId(card)});
        else
            data.cards.push_back(card);
    std::ranges::stable_sort(data.cards, {}, RarityOf);
    if (season) data.divisions = DivisionsOf(leagues, data, *season);
    return data;
}

// Works on neighbours in medal order. An ordinary league with the same icon as the last kept one
// only adds its cards and heroes to it; the entry keeps the id, name and medals of the lower
// league.
std::vector<UILeagueData> SortLeagues(std::vector<UILeagueData> leagues) {
    std::ranges::stable_sort(leagues, {}, &UILeagueData::medals);
    std::vector<UILeagueData> ladder;
    // An index, not a pointer, because push_back can move the elements of the ladder.
    std::optional<std::size_t> kept;
    for (std::size_t index = 0; index < leagues.size(); index++) {
        UILeagueData& league = leagues[index];
        if (league.isSeason && index + 1 < leagues.size()) {
            UILeagueData::UIDivision wayOut = league.divisions.back();
            // The same "one below" rule as in DivisionsOf: a next league at 4000 gives 3999 here,
            // which DivisionWidget shows as 4000.
            wayOut.medals = leagues[index + 1].medals - 1;
            wayOut.icon = leagues[index + 1].emblem.icon;
            league.divisions.push_back(wayOut);
        } else if (kept && ladder[*kept].emblem.icon == league.emblem.icon) {
            std::ranges::copy(league.cards, std::back_inserter(ladder[*kept].cards));
            std::ranges::copy(league.heroes, std::back_inserter(ladder[*kept].heroes));
            continue;
        } else {
            kept = ladder.size();
        }
        ladder.push_back(std::move(league));
    }
    return ladder;
}

AssetMap SampleEmblems() {
    AssetMap map;
    for (const EntityId id : Data::Leagues())
        for (const char* division : {"", "_div_1", "_div_2", "_div_3"}) {
            // These are the keys that LeagueEmblem::Of looks up, so the sample map has an entry
            // for each league and its divisions 1 to 3.
            const std::string name = Data::GetEntityComponent<GMatchLeague>(id)->sceneAssetId + division;
            map.items.push_back({name, "league/" + name});
        }
    return map;
}

}  // namespace Korrund
