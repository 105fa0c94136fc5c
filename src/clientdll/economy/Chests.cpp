/*
 * Draws what a chest contains, without giving it to anyone. The kind of chest decides the method:
 * a fixed number of cards per rarity, a weighted rarity for each card, picks from the chest's own
 * loot, or a plain list. Cards come from a pool that lasts for one chest and remembers what it has
 * drawn. All results are gathered through AddItem, so an item that comes up twice ends in one row
 * with the sum.
 */
#include "clientdll/economy/Chests.h"

#include <algorithm>
#include <span>

#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "clientdll/economy/Giving.h"

namespace Korrund {
namespace {

// Lies outside the rarities 0 to 4 that the draws below use as indexes.
constexpr int AnyRarity = -1;

// Draws cards by weight. A card is repeated only when all others were drawn.
class CardPool {
public:
    explicit CardPool(std::vector<DropTable> rows) : rows_(std::move(rows)) {}

    // Picks one card among those of the rarity, with its row's amount as its weight. Rows that are
    // no card or have no weight are left out.
    EntityId Draw(Chance& chance, int rarity) {
        std::vector<DropTable> fitting;
        for (const DropTable& row : rows_) {
            const auto* card = StaticDataManager::GetEntityComponent<GCard>(row.Item);
            if (card && row.amount > 0 && (rarity == AnyRarity || card->rarity == rarity)) fitting.push_back(row);
        }
        if (fitting.empty()) throw Error("a chest's pool has no card of rarity " + std::to_string(rarity));
        const auto wasDrawn = [&](const DropTable& row) { return std::ranges::count(drawn_, row.Item) > 0; };
        // Applies to each rarity by itself: once all its fitting cards were drawn, all of them are
        // candidates again.
        if (!std::ranges::all_of(fitting, wasDrawn)) std::erase_if(fitting, wasDrawn);
        int weight = 0;
        for (const DropTable& row : fitting) weight += row.amount;
        int lot = chance.Between(0, weight - 1);
        // The search subtracts weights from the lot until it falls below 0, so it relies on
        // visiting the rows in order. With weights 3, 5 and 2, a lot of 4 becomes 1 and then -4,
        // which picks the second row. A lot below the total always finds one.
        return drawn_.emplace_back(
            std::ranges::find_if(fitting, [&](const DropTable& row) { return (lot -= row.amount) < 0; })->Item);
    }

private:
    std::vector<DropTable> rows_;
    std::vector<EntityId> drawn_;
};

// A holder without a pool yields an empty one, which throws only when a card is drawn from it.
CardPool PoolOf(EntityId holder) {
    const auto* cycle = StaticDataManager::GetEntityComponent<GItemCylce>(holder);
    return CardPool(cycle ? cycle->Items : std::vector<DropTable>());
}

std::vector<RewardItem> DrawFixed(Chance& chance, std::span<const RangeData> ranges) {
    std::vector<RewardItem> items;
    for (const RangeData& range : ranges) AddItem(items, range.Item, chance.Between(range.min, range.max));
    return items;
}

std::vector<RewardItem> DrawContents(Chance& chance, const GCycleChest& chest, EntityId league) {
    const struct {
        int drops, least, most;
    } rarities[] = {{chest.NormalDrops, chest.NormalMin, chest.NormalMax},
                    {chest.RareDrops, chest.RareMin, chest.RareMax},
                    {chest.EpicDrops, chest.EpicMin, chest.EpicMax},
                    {chest.UniqueDrops, chest.UniqueMin, chest.UniqueMax},
                    {chest.LegendaryDrops, chest.LegendaryMin, chest.LegendaryMax}};
    std::vector<RewardItem> items = DrawFixed(chance, chest.statics);
    CardPool pool = PoolOf(IsSet(chest.items) ? chest.items : league);
    // The position in the table is the rarity that Draw looks for, so its rows must stay in this
    // order.
    for (int rarity = 0; const auto& [drops, least, most] : rarities) {
        for (int i = 0; i < drops; i++) {
            const EntityId card = pool.Draw(chance, rarity);
            AddItem(items, card, chance.Between(least, most));
        }
        rarity++;
    }
    return items;
}

std::vector<RewardItem> DrawContents(Chance& chance, const GFortuneChest& chest, EntityId league) {
    const struct {
        double weight;
        int least, most;
    } rarities[] = {{chest.NormalWeight, chest.NormalMin, chest.NormalMax},
                    {chest.RareWeight, chest.RareMin, chest.RareMax},
                    {chest.EpicWeight, chest.EpicMin, chest.EpicMax},
                    {chest.UniqueWeight, chest.UniqueMin, chest.UniqueMax},
                    {chest.LegendaryWeight, chest.LegendaryMin, chest.LegendaryMax}};
    double weight = 0;
    for (const auto& rarity : rarities) weight += rarity.weight;
    std::vector<RewardItem> items = DrawFixed(chance, chest.statics);
    CardPool pool = PoolOf(league);
    // Falls below 0 when the cards bring more copies than promised; AddItem then adds nothing.
    int missing = GFortuneChest::cards * chest.EpicMin;
    // The first value is one above the highest rarity, so the first card drawn replaces it. Among
    // cards of equal rarity the one with the smaller id remains.
    std::pair<int, EntityId> commonest{std::ssize(rarities), NoEntity};
    for (int i = 0; i < GFortuneChest::cards; i++) {
        int rarity = std::ssize(rarities) - 1;
        // Goes from the rarest row down. With weights 60, 25, 10, 4 and 1, a share of 0.03 gives a
        // lot of 3, which becomes 2 and then -2, so the card has rarity 3. The walk stops at 0,
        // whatever rounding leaves over.
        for (double lot = chance.Share() * weight; rarity > 0 && (lot -= rarities[rarity].weight) >= 0;) rarity--;
        const EntityId card = pool.Draw(chance, rarity);
        const int copies = chance.Between(rarities[rarity].least, rarities[rarity].most);
        AddItem(items, card, copies);
        missing -= copies;
        commonest = std::min(commonest, {rarity, card});
    }
    // The chest promises the number of cards that epics alone would bring. Rarer cards come in fewer copies, so common
    // ones make up for the rest.
    AddItem(items, commonest.second, missing);
    return items;
}

// Items that are no cards are always included.
std::vector<RewardItem> DrawContents(Chance& chance, const GRandomChest& chest) {
    std::vector<RewardItem> items;
    const auto add = [&](const WeightData& row) {
        AddItem(items, row.Item, chance.Between(row.minAmount, row.maxAmount));
    };
    std::vector<DropTable> cards;
    // Each card gets weight 1, so all cards of a rarity are equally likely here.
    for (const WeightData& row : chest.Loot)
        StaticDataManager::GetEntityComponent<GCard>(row.Item) ? cards.push_back({row.Item, 1}) : add(row);
    CardPool pool(std::move(cards));
    // The picks of any rarity come last and so prefer cards that the picks before them left over.
    const std::pair<int, int> picks[] = {{0, chest.itemsNormal},    {1, chest.itemsRare},
                                         {2, chest.itemsEpic},      {3, chest.itemsUnique},
                                         {4, chest.itemsLegendary}, {AnyRarity, chest.itemsRandom}};
    for (const auto& [rarity, count] : picks)
        for (int i = 0; i < count; i++)
            add(*std::ranges::find(chest.Loot, pool.Draw(chance, rarity), &WeightData::Item));
    return items;
}

}  // namespace

bool IsChest(EntityId item) {
    return StaticDataManager::GetEntityComponent<GItemStorage>(item) != nullptr;
}

std::vector<RewardItem> DrawChest(Chance chance, EntityId chest, EntityId league) {
    const Entity* entity = StaticDataManager::GetEntity(chest);
    if (const auto* cycle = GetComponent<GCycleChest>(entity)) return DrawContents(chance, *cycle, league);
    if (const auto* fortune = GetComponent<GFortuneChest>(entity)) return DrawContents(chance, *fortune, league);
    if (const auto* random = GetComponent<GRandomChest>(entity)) return DrawContents(chance, *random);
    const auto* plain = GetComponent<GChest>(entity);
    if (!plain) throw Error(std::to_string(chest) + " is no chest");
    std::vector<RewardItem> items;
    for (const AmountTable& row : plain->Items) AddItem(items, row.Item, row.amount);
    return items;
}

void AddItem(std::vector<RewardItem>& items, EntityId item, std::int64_t amount) {
    if (amount <= 0) return;
    auto row = std::ranges::find(items, item, &RewardItem::id);
    // Inserting may move the rows, so the iterator it returns must replace the old one.
    if (row == items.end()) row = items.insert(row, {.id = item});
    // Balance stops the sum at its upper limit instead of letting it overflow.
    row->amount = static_cast<std::uint32_t>(Balance(row->amount, amount));
}

}  // namespace Korrund
