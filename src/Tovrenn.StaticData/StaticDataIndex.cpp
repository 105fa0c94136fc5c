/*
 * Registers entities in an index and derives the tables for loot, leagues, cards, maps and
 * achievements from them. BuildIndexes runs the steps in a fixed order, because cards and maps are
 * matched against the leagues found before. The steps look entities up through StaticDataManager,
 * which may fetch more of them into the same index meanwhile.
 */
#include "Tovrenn.StaticData/StaticDataIndex.h"

#include <algorithm>

#include "Tovrenn.StaticData/Economy.h"
#include "Tovrenn.StaticData/Leagues.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/Error.h"

namespace Korrund {
namespace {

using Data = StaticDataManager;

void FindMasterLoot(StaticDataIndex& index, const GInitialTransaction& economy) {
    std::vector<EntityId> seen;
    for (const DropTable& row : economy.DropTable) {
        // Compares ids, not names, and before the look-up: items 7, 9, 7 give the names of 7 and
        // 9, and a missing item is looked up here once.
        if (std::ranges::count(seen, row.Item)) continue;
        seen.push_back(row.Item);
        if (const Entity* item = Data::GetEntity(row.Item)) index.masterLootNames.push_back(item->name);
    }
}

// `leagues` follows the set-up of this server, but the medal thresholds come from entity 4.
// Without that set-up leaguesElo stays empty, and Offer then keeps the first league of each card.
void FindLeagues(StaticDataIndex& index, const GMatchServerSetup& setup) {
    for (const LeagueObj& row : setup.Leagues) index.leagues.push_back(row.League);
    const auto* ladder = Data::GetEntityComponent<GMatchServerSetup>(4);  // entity 4, whatever set-up this server uses
    if (!ladder) return;
    for (const LeagueObj& row : ladder->Leagues) {
        // Find would only ever return the first of two rows, so a second threshold is an error
        // instead of being ignored.
        if (index.leaguesElo.Find(row.League))
            throw Error("entity 4: league " + std::to_string(row.League) + " stands in Leagues twice");
        index.leaguesElo.emplace_back(row.League, static_cast<std::uint32_t>(row.Progress));
    }
}

// Assigns the card to the lowest league that offers it, and to the first of equally low ones.
void Offer(StaticDataIndex& index, EntityId league, EntityId card) {
    const EntityId* now = index.cardsToLeague.Find(card);
    if (!now) return index.cardsToLeague.Set(card, league);
    const std::uint32_t* threshold = index.leaguesElo.Find(league);
    const std::uint32_t* current = index.leaguesElo.Find(*now);
    // A league without a threshold counts as 0, so a card already assigned to one stays there.
    // With thresholds 300, 100 and 100 in that order, the card moves from the first league to the
    // second and stays.
    if (current && (threshold ? *threshold : 0) < *current) index.cardsToLeague.Set(card, league);
}

void FindLeaguesOfCards(StaticDataIndex& index, const GInitialTransaction& economy) {
    // Runs before the leagues are searched, so Offer moves a starting card only to a league with a
    // lower threshold.
    for (const CardObj& row : economy.InitalCards) index.cardsToLeague.Set(row.Card, Data::FirstTutorialLeague());
    for (const EntityId id : index.leagues) {
        const Entity* league = Data::GetEntity(id);
        // Shop entries count only for cards of rarity above 3, while the item cycle below counts
        // for any card.
        if (const auto* entries = GetComponent<GMatchLeague>(league))
            for (const ShopEntryEntry& row : entries->ShopEntries)
                if (const auto* entry = Data::GetEntityComponent<GShopEntry>(row.ShopEntry))
                    if (const auto* card = Data::GetEntityComponent<GCard>(entry->item); card && card->rarity > 3)
                        Offer(index, id, entry->item);
        if (const auto* cycle = GetComponent<GItemCylce>(league))
            for (const DropTable& row : cycle->Items)
                if (Data::GetEntityComponent<GCard>(row.Item)) Offer(index, id, row.Item);
        if (id == Data::FirstTutorialLeague() && Data::GetEntityComponent<GCard>(economy.startReward))
            Offer(index, id, economy.startReward);
    }
}

// Gives each scene the first league in `leagues` that uses it. The key is the sceneAssetId, so two
// map entities with the same scene share one entry.
void FindLeaguesOfMaps(StaticDataIndex& index) {
    for (const EntityId id : index.leagues) {
        const auto* league = Data::GetEntityComponent<GMatchLeague>(id);
        if (!league || Data::IsTutorialLeague(id)) continue;
        for (const MapObj& row : league->Maps)
            if (const auto* map = Data::GetEntityComponent<GMatchMap>(row.Map);
                map && !index.mapsToLeague.Find(map->sceneAssetId))
                index.mapsToLeague.emplace_back(map->sceneAssetId, id);
    }
}

// The maximum level of a rarity is the first level whose row asks for no cards: 2, 4, 10, 0 gives
// 3. A rarity without such a row keeps 0.
void FindCardMaxLevels(StaticDataIndex& index, const GInitialTransaction& economy) {
    for (std::size_t level = 0; level < economy.gCardUpgrades.size(); level++) {
        const GCardUpgrade& row = economy.gCardUpgrades[level];
        const int cards[] = {row.normal_cards, row.rare_cards, row.epic_cards, row.unique_cards};
        // 0 also marks a maximum not found yet, so a row without cards at level 0 does not end the
        // search: 0, 2, 4, 0 gives 3 as well.
        for (std::size_t rarity = 0; rarity < index.cardMaxLevels.size(); rarity++)
            if (!index.cardMaxLevels[rarity] && !cards[rarity]) index.cardMaxLevels[rarity] = static_cast<int>(level);
    }
}

}  // namespace

// Keeps the address of the entity, not a copy, so the entity must stay in place as long as the
// index is used.
void StaticDataIndex::Add(const Entity& entity) {
    if (!entities.emplace(entity.id, &entity).second)
        throw Error("entity " + std::to_string(entity.id) + " \"" + entity.name + "\": the id is taken by \"" +
                    entities[entity.id]->name + "\"");
    List(entity);
}

void StaticDataIndex::List(const Entity& entity) {
    inOrder.push_back(&entity);
    // The key is a view into entity.name, and emplace leaves an earlier entity of the same name in
    // place.
    idsByName.emplace(entity.name, entity.id);
}

void BuildIndexes(StaticDataIndex& index, bool withAchievements) {
    const GInitialTransaction* economy = Data::GetInitialTransaction();
    const GMatchServerSetup* setup = Data::GetSrvSetup();
    if (!economy) throw Error("entity " + std::to_string(Data::TransationId()) + " has no GInitialTransaction");
    if (!setup) throw Error("entity " + std::to_string(Data::MatchServerId()) + " has no GMatchServerSetup");

    // FindLeagues has to run before FindLeaguesOfCards and FindLeaguesOfMaps: both loop over
    // index.leagues, and Offer compares the thresholds.
    FindMasterLoot(index, *economy);
    FindLeagues(index, *setup);
    for (const CardObj& row : economy->AvailCards) index.cards.push_back(row.Card);
    if (withAchievements)
        for (const AchievementObj& row : economy->Achievements)
            if (const Entity* entity = Data::GetEntity(row.Achievement))
                index.achievements.Set(entity->name, GetComponent<GAchievement>(entity));
    // Set replaces on a repeated key, so of two achievements with one name the later row counts.
    FindLeaguesOfCards(index, *economy);
    FindLeaguesOfMaps(index);
    FindCardMaxLevels(index, *economy);
}

}  // namespace Korrund
