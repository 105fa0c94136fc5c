/*
 * Holds the steps that sales have in common: finding an entry, deciding whether he may buy it,
 * taking the price and handing over the goods. What an entry sells is recognised by the components
 * of its item, and mines and series are passed on to their own functions. Charge and Deliver don't
 * ask WouldBeSold, so a caller has to do that first.
 */
#include "clientdll/shop/Selling.h"

#include <algorithm>

#include "Tovrenn.StaticData/Economy.h"
#include "Tovrenn.StaticData/Events.h"
#include "Tovrenn.StaticData/GoldMine.h"
#include "Tovrenn.StaticData/Leagues.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "clientdll/Player.h"
#include "clientdll/Refusal.h"
#include "clientdll/economy/Collection.h"
#include "clientdll/economy/Counting.h"
#include "clientdll/economy/Giving.h"
#include "clientdll/shop/Mine.h"
#include "clientdll/shop/Series.h"

namespace Korrund {
namespace {

using Data = StaticDataManager;

// Currencies are items too, so a price can be taken like any other item. Another currency is
// refused before Charge takes anything.
EntityId CurrencyItem(Currency currency) {
    switch (currency) {
        case Currency::Gold:
            return Data::GoldId;
        case Currency::Gems:
            return Data::GemsId;
        case Currency::HToken:
            return Data::HTokenId;
        default:
            throw Refusal("it isn't sold for a currency of the game");
    }
}

// A bundle is given row by row, each row multiplied: 2 bundles with a row of 500 give 1000 of that
// item. Anything else is given as it is.
RewardResult GiveGoods(World& world, Player& player, EntityId item, int amount) {
    const auto* bundle = Data::GetEntityComponent<GChest>(item);
    if (!bundle) return Give(world, player, item, amount);
    std::vector<RewardItem> rows;
    for (const AmountTable& row : bundle->Items)
        rows.push_back({row.Item, static_cast<std::uint32_t>(row.amount * amount)});
    return Give(world, player, item, rows);
}

}  // namespace

const GShopEntry& ShopEntry(EntityId id) {
    const auto* entry = Data::GetEntityComponent<GShopEntry>(id);
    if (!entry) throw Refusal("the shop has no such entry");
    return *entry;
}

// An unknown league gives an empty list, without even the general entries.
std::vector<EntityId> EntriesOfLeague(EntityId leagueId) {
    std::vector<EntityId> ids;
    if (const auto* league = Data::GetEntityComponent<GMatchLeague>(leagueId))
        for (const auto* list : {&Data::GetInitialTransaction()->ShopEntries, &league->ShopEntries})
            for (const ShopEntryEntry& row : *list) ids.push_back(row.ShopEntry);
    return ids;
}

bool IsSoldByEvents(const GShopEntry& entry) {
    return Data::GetEntityComponent<GEventBaseFeature>(entry.item) != nullptr;
}

bool IsSeries(const GShopEntry& entry) {
    return Data::GetEntityComponent<GDailyRewardFeature>(entry.item) != nullptr;
}

bool Owns(const Player& player, EntityId item) {
    const PlayerDoc& document = player.document;
    // An ordinary card is never owned in this sense, because more copies of it can be bought.
    if (const auto* card = Data::GetEntityComponent<GCard>(item))
        return IsHero(*card) && std::ranges::count(document.cards, item, &CardData::entity) > 0;
    const auto has = [item](const auto& owned) {
        return std::ranges::any_of(owned, [item](const auto& cosmetic) { return cosmetic.id == item; });
    };
    // The free emotes and towers count as owned, though they needn't be in his document. Items of
    // other kinds are found nowhere and give false.
    const GInitialTransaction& economy = *Data::GetInitialTransaction();
    return has(document.emotes) || has(document.heroskins) || has(document.towers) || has(document.avatars) ||
           std::ranges::count(economy.FreeEmotes, item, &GEmote::Emote) > 0 ||
           std::ranges::count(economy.FreeTowers, item, &GTower::Tower) > 0;
}

bool CanHaveHero(const Player& player, EntityId hero) {
    return Owns(player, hero) || std::ranges::any_of(EntriesOfLeague(player.document.leagueid),
                                                     [hero](EntityId id) { return ShopEntry(id).item == hero; });
}

// A mine is sold only as the next step from his present one, and a series only when none is
// running, since there is room for just one.
bool WouldBeSold(const Player& player, const GShopEntry& entry) {
    if (const auto* step = Data::GetEntityComponent<GGoldMineFeature>(entry.item)) return IsNextStep(player, *step);
    if (IsSeries(entry)) return !SeriesRuns(player);
    return !IsSoldByEvents(entry) && !Owns(player, entry.item);
}

void Charge(World& world, Player& player, const GShopEntry& entry, EntityId league) {
    const ShopPrice price = PriceOf(entry, league);
    Take(world, player, CurrencyItem(price.Currency), price.Quantity);
}

// The amount has no effect on a mine or a series. What Give returns for a GMatchMasteryFeature is
// dropped, so that the bundle reports it by the id alone.
RewardResult Deliver(World& world, Player& player, EntityId item, int amount) {
    RewardResult bundle;
    if (const auto* step = Data::GetEntityComponent<GGoldMineFeature>(item))
        bundle = ReplaceMine(world, player, step->toMine);
    else if (const auto* series = Data::GetEntityComponent<GDailyRewardFeature>(item))
        StartSeries(world, player, *series);
    else if (Data::GetEntityComponent<GMatchMasteryFeature>(item))
        Give(world, player, item, amount);
    else
        bundle = GiveGoods(world, player, item, amount);
    // Set after the branches, because assigning the bundle there would overwrite it.
    bundle.id = item;
    Count(world, player, Action::OpenChest, static_cast<int>(bundle.chests.size()));
    return bundle;
}

}  // namespace Korrund
