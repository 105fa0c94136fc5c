/*
 * Works out what a chest can hold from its static data: ranges of currencies, the total number of
 * cards, and for four rarities the kinds and copies. ChestContents::Of picks the ContentsOf
 * overload by the component the chest entity has, and each overload starts from CurrenciesAmong
 * and then adds the cards by the rules of its type. Apart from that, the code names the league of
 * a chest and prices opening it early.
 */
#include "Tovrenn.StaticData/ChestContents.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <optional>
#include <tuple>

#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/Leagues.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {
namespace {

using ChestRange = ChestContents::Range;

int RarityOfItem(EntityId item) {  // -1 for items that are no cards
    const auto* card = StaticDataManager::GetEntityComponent<GCard>(item);
    return card ? card->rarity : -1;
}

ChestContents CurrenciesAmong(const std::vector<RangeData>& statics) {
    const auto rangeOf = [&](EntityId item) {
        const auto row = std::ranges::find(statics, item, &RangeData::Item);
        return row == statics.end() ? ChestRange() : ChestRange{row->min, row->max};
    };
    ChestContents contents;
    contents.gold = rangeOf(StaticDataManager::GoldId);
    contents.gems = rangeOf(StaticDataManager::GemsId);
    contents.heroTokens = rangeOf(StaticDataManager::HTokenId);
    return contents;
}

ChestContents ContentsOf(const GCycleChest& chest) {
    ChestContents contents = CurrenciesAmong(chest.statics);
    // Legendary cards enter only the total, because rarities has no entry for them.
    contents.cards = {chest.LegendaryDrops * chest.LegendaryMin, chest.LegendaryDrops * chest.LegendaryMax};
    contents.rarities = {{{chest.NormalDrops, {chest.NormalMin, chest.NormalMax}},
                          {chest.RareDrops, {chest.RareMin, chest.RareMax}},
                          {chest.EpicDrops, {chest.EpicMin, chest.EpicMax}},
                          {chest.UniqueDrops, {chest.UniqueMin, chest.UniqueMax}}}};
    for (int rarity = 0; auto& [kinds, copies] : contents.rarities) {
        // Has to precede the loop over the fixed cards, which changes kinds and copies. With 3
        // drops of 10 to 20 copies, the total grows by 30 to 60.
        contents.cards.min += kinds * copies.min;  // fixed cards don't count here
        contents.cards.max += kinds * copies.max;
        // A minimum of 0 must not win against the fixed cards, so the largest int takes its place.
        // Copies of 0 to 0 and a fixed card of 5 to 8 give 5 to 8, not 0 to 8. Without a fixed
        // card, copies stays as it was.
        int smallest = copies.min > 0 ? copies.min : std::numeric_limits<int>::max();
        for (const RangeData& fixed : chest.statics) {
            if (RarityOfItem(fixed.Item) != rarity) continue;
            kinds++;
            smallest = std::min(smallest, fixed.min);
            copies = {smallest, std::max(copies.max, fixed.max)};
        }
        rarity++;
    }
    return contents;
}

// Picks of any rarity take the first rows, the other picks the remaining rows of their rarity.
int SumOfPicks(const GRandomChest& chest, const std::vector<WeightData>& rows, int WeightData::*amount) {
    int any = chest.itemsRandom, sum = 0;
    int picks[] = {chest.itemsNormal, chest.itemsRare, chest.itemsEpic, chest.itemsUnique, chest.itemsLegendary};
    for (const WeightData& row : rows) {
        const int rarity = RarityOfItem(row.Item);
        // A row taken by a pick of any rarity does not use up a pick of its own rarity, since ||
        // stops there. With itemsRandom and itemsNormal both 1, and rows of 2 (rare), 4 (normal)
        // and 6 (normal), the sum is 2 + 4 = 6.
        if (any-- > 0 || (rarity >= 0 && rarity < std::ssize(picks) && picks[rarity]-- > 0)) sum += row.*amount;
    }
    return sum;
}

ChestRange CopiesOf(int rarity, const std::vector<WeightData>& rows) {
    std::optional<ChestRange> copies;
    for (const WeightData& row : rows) {
        if (RarityOfItem(row.Item) != rarity) continue;
        // Starts from the first matching row instead of 0 to 0, which would pin the minimum at 0.
        const ChestRange before = copies.value_or(ChestRange{row.minAmount, row.maxAmount});
        copies = {std::min(before.min, row.minAmount), std::max(before.max, row.maxAmount)};
    }
    return copies.value_or(ChestRange());
}

ChestContents ContentsOf(const GRandomChest& chest) {
    std::vector<RangeData> ranges;
    for (const WeightData& row : chest.Loot) ranges.push_back({row.Item, row.minAmount, row.maxAmount});
    ChestContents contents = CurrenciesAmong(ranges);
    std::vector<WeightData> rows = chest.Loot;
    // Currencies are read from the full loot above; gold and gems leave only the copy, so that no
    // pick counts them as cards.
    std::erase_if(rows, [](const WeightData& row) {
        return row.Item == StaticDataManager::GoldId || row.Item == StaticDataManager::GemsId;
    });
    // SumOfPicks takes rows from the front, so they are sorted anew for each bound: smallest
    // minimum first, then largest maximum first.
    std::ranges::stable_sort(rows, {}, &WeightData::minAmount);
    contents.cards.min = SumOfPicks(chest, rows, &WeightData::minAmount);
    std::ranges::stable_sort(rows, std::greater(), &WeightData::maxAmount);
    contents.cards.max = SumOfPicks(chest, rows, &WeightData::maxAmount);
    const int kinds[] = {chest.itemsNormal, chest.itemsRare, chest.itemsEpic, chest.itemsUnique};
    for (int rarity = 0; auto& its : contents.rarities) {
        its = {kinds[rarity], CopiesOf(rarity, rows)};
        rarity++;
    }
    return contents;
}

ChestContents ContentsOf(const GFortuneChest& chest) {
    ChestContents contents = CurrenciesAmong(chest.statics);
    contents.cards = {GFortuneChest::cards * chest.EpicMin, GFortuneChest::cards * chest.NormalMax};
    return contents;
}

ChestContents ContentsOf(const GChest& chest) {
    std::vector<RangeData> ranges;
    for (const AmountTable& row : chest.Items) ranges.push_back({row.Item, row.amount, row.amount});
    ChestContents contents = CurrenciesAmong(ranges);
    for (const AmountTable& row : chest.Items) {
        const int rarity = RarityOfItem(row.Item);
        if (rarity < 0 || rarity >= std::ssize(contents.rarities)) continue;
        auto& [kinds, copies] = contents.rarities[static_cast<std::size_t>(rarity)];
        // A kinds of 0 marks the first card of a rarity, so it must be counted up afterwards.
        // Amounts of 5 and then 3 give copies of 3 to 5 and 2 kinds.
        copies = kinds == 0 ? ChestRange{row.amount, row.amount}
                            : ChestRange{std::min(copies.min, row.amount), std::max(copies.max, row.amount)};
        kinds++;
        contents.cards = {contents.cards.min + row.amount, contents.cards.max + row.amount};
    }
    return contents;
}

bool HaveSameCopies(const GCycleChest* one, const GCycleChest* other) {
    const auto copies = [](const GCycleChest& chest) {
        return std::tuple(chest.NormalMin, chest.NormalMax, chest.RareMin, chest.RareMax, chest.EpicMin, chest.EpicMax,
                          chest.UniqueMin, chest.UniqueMax);
    };
    return one && other && copies(*one) == copies(*other);
}

}  // namespace

ChestContents ChestContents::Of(EntityId chest) {
    const Entity* entity = StaticDataManager::GetEntity(chest);
    if (const auto* cycle = GetComponent<GCycleChest>(entity)) return ContentsOf(*cycle);
    if (const auto* random = GetComponent<GRandomChest>(entity)) return ContentsOf(*random);
    if (const auto* fortune = GetComponent<GFortuneChest>(entity)) return ContentsOf(*fortune);
    const auto* plain = GetComponent<GChest>(entity);
    return plain ? ContentsOf(*plain) : ChestContents();
}

std::string GetChestLeagueNameId(EntityId chest) {
    const EntityId leagueId = StaticDataManager::GetChestLeague(chest);
    const auto* league = StaticDataManager::GetEntityComponent<GMatchLeague>(leagueId);
    if (!league) return {};
    const std::string name = league->sceneAssetId + "_name", &chestName = StaticDataManager::GetEntity(chest)->name;
    if (!StaticDataManager::GetEntityComponent<GMatchSeasonLeague>(leagueId) ||
        !chestName.ends_with(league->lootTableExt))
        return name;

    const std::string base = chestName.substr(0, chestName.size() - league->lootTableExt.size());
    // Finds the same chest for a league counted from the top: with 20 leagues, 1 is index 19 and 9
    // is index 11. The test against the ladder's size keeps the unsigned index from wrapping
    // round.
    const auto sizeFor = [&](std::size_t fromTheTop) -> const Entity* {
        const auto ladder = StaticDataManager::Leagues();
        if (fromTheTop > ladder.size()) return nullptr;
        const auto* other = StaticDataManager::GetEntityComponent<GMatchLeague>(ladder[ladder.size() - fromTheTop]);
        return StaticDataManager::GetChestByName(base + other->lootTableExt);
    };
    const Entity *top = sizeFor(1), *lower = sizeFor(9);
    // The season's shared name is used when the top league has no chest of this name, or when its
    // copies equal those of the ninth from the top. Chests without GCycleChest never compare as
    // equal.
    const bool isShared = !top || HaveSameCopies(GetComponent<GCycleChest>(top), GetComponent<GCycleChest>(lower));
    return isShared ? SeasonLeagueNameId : name;
}

int GemsToOpenNow(double secondsLeft, float cooldown, std::uint32_t fullPrice) {
    // Also prevents a division by zero. With 5400 of 10800 seconds left and a full price of 25,
    // the share is 12.5 gems, so the result is 13.
    if (cooldown <= 0 || secondsLeft <= 0) return 0;
    return static_cast<int>(std::ceil(static_cast<float>(secondsLeft) / cooldown * static_cast<float>(fullPrice)));
}

}  // namespace Korrund
