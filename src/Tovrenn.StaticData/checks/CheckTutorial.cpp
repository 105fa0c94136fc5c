/*
 * Compares the loaded data with the constants of TutorialRoad by following what a new player owns:
 * the starting cards, the cards of the first chest, those of the second, and finally the gems.
 * CheckTutorial collects a line for each assumption that fails and carries on, except when a chest
 * is missing. The list `owned` grows from step to step, so the chests have to be added in the
 * order in which the player opens them, and before the shop is searched.
 */
#include <algorithm>

#include "Tovrenn.StaticData/DataExtensions.h"
#include "Tovrenn.StaticData/Economy.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/Leagues.h"
#include "Tovrenn.StaticData/Shop.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "Tovrenn.StaticData/TutorialRoad.h"
#include "Tovrenn.StaticData/checks/DataChecker.h"
#include "base/Json.h"

// The guide points at elements that depend on these numbers. If they are wrong, it waits for ever.
namespace Korrund {
namespace {

using Data = StaticDataManager;

struct NewPlayerGems {
    int gems = 0;
    FIELDS(NewPlayerGems, gems)
};
struct ServerStart {
    NewPlayerGems newPlayer;
    FIELDS(ServerStart, newPlayer)
};
RECORD(NewPlayerGems)
RECORD(ServerStart)

int AmountOf(const std::vector<AmountTable>& rows, EntityId item) {
    // An item may stand in several rows, so the amounts are added up: 50 and 20 gold in two rows
    // give 70. An item without a row gives 0.
    int amount = 0;
    for (const AmountTable& row : rows) amount += row.Item == item ? row.amount : 0;
    return amount;
}

// Adds the chest's cards to `owned`, and returns the new ones.
std::vector<EntityId> AddCards(const GChest& chest, std::vector<EntityId>& owned) {
    // New cards are appended, so everything from the old size on is new, in the order of the
    // chest's rows. A card that stands twice in the chest is added once, because the second row
    // already finds it in `owned`.
    const auto before = std::ssize(owned);
    for (const AmountTable& row : chest.Items)
        if (Data::GetEntityComponent<GCard>(row.Item) && !std::ranges::count(owned, row.Item))
            owned.push_back(row.Item);
    return {owned.begin() + before, owned.end()};
}

// Starting gems, and the reward for the tutorial.
int GemsOfANewPlayer() {
    // Without the file an empty object is parsed instead, and the check goes on.
    const auto start = FromJson<ServerStart>(Data::LoadJsonFileFromDll("gdata:servers.json").value_or("{}"));
    const auto* reward = Data::GetEntityComponent<GAchievement>(Data::GetEntityIdFromName("FtueComplete"));
    return start.newPlayer.gems + (reward ? AmountOf(reward->rewards, Data::GemsId) : 0);
}

// Looks for a legendary card in the shop of the tutorial's league that the player doesn't own yet
// and can pay with gems. `owned` must already include both chests, or a hero from a chest would
// pass as one to buy.
bool SellsAHero(const std::vector<EntityId>& owned) {
    const auto* league = Data::GetEntityComponent<GMatchLeague>(TutorialRoad::League);
    const int gems = GemsOfANewPlayer();
    return league && std::ranges::any_of(league->ShopEntries, [&](const ShopEntryEntry& row) {
               const auto* entry = Data::GetEntityComponent<GShopEntry>(row.ShopEntry);
               const auto* card = entry ? Data::GetEntityComponent<GCard>(entry->item) : nullptr;
               if (!card || GetRarity(*card) != RarityMode::Legendary || std::ranges::count(owned, entry->item))
                   return false;
               const ShopPrice price = PriceOf(*entry, TutorialRoad::League);
               return price.Currency == Currency::Gems && price.Quantity <= gems;
           });
}

}  // namespace

std::vector<std::string> CheckTutorial() {
    std::vector<std::string> findings;
    using namespace TutorialRoad;
    const auto need = [&](bool holds, const std::string& what) {
        if (!holds) findings.push_back("the tutorial needs " + what);
    };
    const auto *first = Data::GetEntityComponent<GChest>(Chests[0]),
               *second = Data::GetEntityComponent<GChest>(Chests[1]);
    // The lines below read both chests, so nothing more can be checked without them.
    if (!first || !second) return {"the tutorial needs its two chests"};
    need(first->consumeCooldown == 0 && second->consumeCooldown == 0, "chests that open without waiting");

    std::vector<EntityId> owned(std::begin(StartingCards), std::end(StartingCards));
    const std::string upgraded = "card " + std::to_string(UpgradedCard);
    // The 1 is a copy that the player has before opening the chest. One more in the chest makes 2.
    const int copies = 1 + AmountOf(first->Items, UpgradedCard);
    // AddCards also extends `owned`, which the second chest and the shop depend on, so this call
    // can't be dropped along with its check.
    need(AddCards(*first, owned).size() == 3, "exactly three new cards in its first chest");
    need(copies >= UpgradeCopies, "a second copy of " + upgraded + " in its first chest");
    need(AmountOf(first->Items, Data::GoldId) >= UpgradeGold, "the gold for an upgrade in its first chest");
    // Levels count from 0, so this is the first upgrade. Both numbers must match exactly; a
    // cheaper upgrade is reported too.
    need(Data::GetCardUpgradeAmount(UpgradedCard, 0) == UpgradeCopies &&
             Data::GetCardUpgradeGoldAmount(UpgradedCard, 0) == UpgradeGold,
         "a first upgrade for " + std::to_string(UpgradeCopies) + " copies and " + std::to_string(UpgradeGold) +
             " gold");
    // Compared with all copies, without taking off those that the first upgrade uses. With 2
    // copies, a second upgrade for 2 is reported and one for 3 passes.
    need(Data::GetCardUpgradeAmount(UpgradedCard, 1) > copies,
         "a second upgrade that asks more copies than " + upgraded + " has");

    const std::vector<EntityId> later = AddCards(*second, owned);
    const auto* replaced = Data::GetEntityComponent<GCard>(ReplacedCard);
    // The order of rows in the chest matters here: `later` keeps it, and the first new card must
    // be the one to equip.
    need(!later.empty() && later.front() == EquippedCard,
         "card " + std::to_string(EquippedCard) + " as the first new one in its second chest");
    need(replaced && replaced->assetId == ReplacedAssetId,
         "card " + std::to_string(ReplacedCard) + " to be " + ReplacedAssetId);
    need(SellsAHero(owned), "a hero in league " + std::to_string(League) + " for gems that a new player has");
    return findings;
}

}  // namespace Korrund
