/*
 * Builds one long text by passing the same string through the Add functions, which append the
 * ladder, then the cards, then the chests. They fetch components by id from StaticDataManager and
 * skip entries that lack the component they need. Smaller helpers return pieces of a line, which
 * List joins and Column pads. ItemName supplies a readable name even for an id that finds nothing.
 */
#include "Tovrenn.StaticData/DataSheet.h"

#include <algorithm>

#include "Tovrenn.StaticData/DataExtensions.h"
#include "Tovrenn.StaticData/Economy.h"
#include "Tovrenn.StaticData/Leagues.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "Tovrenn.StaticData/stats/CardDescription.h"
#include "Tovrenn.StaticData/stats/CardStatsExtractorFactory.h"
#include "base/Format.h"
#include "base/Text.h"

namespace Korrund {
namespace {

constexpr int lowLevel = 0;  // levels count from 0, but players read from 1
// The heading in DataSheet spells out levels 1 and 5, so it has to change together with these two.
constexpr int highLevel = 4;

// Pads `text` with blanks.
std::string Column(std::string text, std::size_t width) {
    // Counts characters of UTF-8 text, not bytes: bytes of the form 10xxxxxx continue a character
    // and are left out. Otherwise a name with accents would get too few blanks.
    const auto letters =
        static_cast<std::size_t>(std::ranges::count_if(text, [](char c) { return (c & 0xc0) != 0x80; }));
    // Text that fills the column still gets one blank, so it can't run into the next: at width 7,
    // three letters get 4 blanks and nine letters get 1.
    return text.append(letters < width ? width - letters : 1, ' ');
}

std::string LeagueName(const GMatchLeague& league) {
    return StaticDataManager::GetLocaleText("item", league.sceneAssetId + "_name");
}

std::string RarityName(int rarity) {
    const std::string name = LowerCase(EnumName(static_cast<RarityMode>(rarity)));
    // The name is lower case by now, so the word compared here must be too.
    return name == "legendary" ? "hero" : name;
}

std::string KindName(CardType kind) {
    // The value of the CardType is the index, so the names must stand in the order of the enum,
    // and a new type needs its name at the same place.
    constexpr std::string_view names[] = {"ground unit", "flyer", "defence", "spell", "building", "hero", "robot"};
    return std::string(names[static_cast<std::size_t>(kind)]);
}

std::string List(const std::vector<std::string>& parts, std::string_view between) {
    std::string text;
    // The separator goes in just when there is text before it, so no parts give an empty string
    // and one part gives no separator.
    for (const std::string& part : parts) (text += text.empty() ? "" : between) += part;
    return text;
}

void AddLadder(std::string& sheet) {
    sheet += "THE LADDER\n\n";
    for (const EntityId id : StaticDataManager::Leagues()) {
        const auto* league = StaticDataManager::GetEntityComponent<GMatchLeague>(id);
        if (!league) continue;
        std::vector<std::string> cards;
        for (const EntityId card : StaticDataManager::GetLeagueCards(id)) cards.push_back(ItemName(card));
        std::vector<std::string> maps;
        // A map that can't be found is left out, while a reward that can't be found still appears
        // under the substitute name from ItemName.
        for (const MapObj& row : league->Maps)
            if (const auto* map = StaticDataManager::GetEntityComponent<GMatchMap>(row.Map))
                maps.push_back(StaticDataManager::GetLocaleText("gui", map->sceneAssetId + "_name"));
        std::vector<std::string> rewards;
        for (const DropTable& row : league->winRewards)
            rewards.push_back(Format("{0} {1}", row.amount, ItemName(row.Item)));
        sheet += Column(Format("{0:N0}", StaticDataManager::GetMedalForLeague(id)), 7) +
                 Column(LeagueName(*league), 20) + "on " + List(maps, ", ") + "; a win brings " + List(rewards, ", ") +
                 "\n";
        // The seven blanks match the width of the medal column, so this line starts below the
        // league's name.
        if (!cards.empty()) sheet += "       new: " + List(cards, ", ") + "\n";
    }
}

// Prints each statistic and then, by calling itself, its substats four blanks further in. `offset`
// is the sum of the level offsets on the way down.
void AddStats(std::string& sheet, const std::vector<CardStat>& stats, int rarity, int offset, std::size_t indent) {
    for (const CardStat& stat : stats) {
        // This also drops the substats of an invalid statistic.
        if (!stat.isValid) continue;
        const auto at = [&](int level) {
            return stat.GetTextAtLevel(level + offset, static_cast<std::uint32_t>(rarity));
        };
        const std::string name = StaticDataManager::GetLocaleText("stat", stat.statId + "_name");
        const std::string low = at(lowLevel);
        const std::string high = at(highLevel);
        // The name column shrinks as the indent grows, so values start at position 30 at each
        // depth: 4 + 26, then 8 + 22. The indent must not exceed 30, because the difference is
        // unsigned. A value that is the same at both levels is printed once.
        sheet +=
            std::string(indent, ' ') + Column(name, 30 - indent) + (low == high ? low : Column(low, 18) + high) + "\n";
        // Substats use their own rarity. With an offset of 2 they are read at levels 2 and 6, and
        // their own substats with a further 1 at levels 3 and 7.
        AddStats(sheet, stat.substats, stat.subrarity, offset + stat.substatLevelOffset, indent + 4);
    }
}

void AddCard(std::string& sheet, EntityId id, const CardDescription* description) {
    const auto* card = StaticDataManager::GetEntityComponent<GCard>(id);
    if (!card) return;
    std::vector<std::string> facts = {KindName(GetDisplayType(*card))};
    // Cards of rarity 4 and above show neither rarity nor energy.
    if (card->rarity < 4) {
        facts.push_back(RarityName(card->rarity));
        facts.push_back(std::to_string(card->commandPoints) + " energy");
    }
    if (const GMatchLeague* league = StaticDataManager::GetLeagueForCard(id))
        facts.push_back("from " + LeagueName(*league));
    sheet += "\n" + Column(ItemName(id), 24) + List(facts, ", ") + "\n    " +
             StaticDataManager::GetLocaleText("item", card->assetId + "_desc") + "\n";
    AddStats(sheet, CardStatsExtractorFactory::GetStats(*card, description), card->rarity, 0, 4);
}

// Equal bounds give one number: 5 and 5 print as "5", 5 and 10 as "5–10".
std::string Range(int min, int max) {
    return min == max ? Format("{0:N0}", min) : Format("{0:N0}–{1:N0}", min, max);
}

void AddRanges(std::vector<std::string>& parts, const std::vector<RangeData>& ranges) {
    for (const RangeData& row : ranges) parts.push_back(Range(row.min, row.max) + " " + ItemName(row.Item));
}

// The kinds of chest are tested independently, so an entity with several of these components lists
// the contents of each. With none of them the result is empty.
std::string ContentsOf(const Entity& chest) {
    std::vector<std::string> parts;
    if (const auto* fixed = GetComponent<GChest>(&chest))
        for (const AmountTable& row : fixed->Items)
            parts.push_back(Range(row.amount, row.amount) + " " + ItemName(row.Item));
    if (const auto* cycle = GetComponent<GCycleChest>(&chest)) {
        AddRanges(parts, cycle->statics);
        // The rows must stay in order of rarity, because the row number is passed to RarityName.
        // Rows with a count of 0 are not printed.
        const int drops[][3] = {{cycle->NormalDrops, cycle->NormalMin, cycle->NormalMax},
                                {cycle->RareDrops, cycle->RareMin, cycle->RareMax},
                                {cycle->EpicDrops, cycle->EpicMin, cycle->EpicMax},
                                {cycle->UniqueDrops, cycle->UniqueMin, cycle->UniqueMax},
                                {cycle->LegendaryDrops, cycle->LegendaryMin, cycle->LegendaryMax}};
        for (int rarity = 0; rarity < 5; rarity++)
            if (const auto& [count, min, max] = drops[rarity]; count)
                parts.push_back(Format("{0} × {1} {2}", count, Range(min, max), RarityName(rarity)));
    }
    if (const auto* fortune = GetComponent<GFortuneChest>(&chest)) {
        AddRanges(parts, fortune->statics);
        const std::tuple<float, int, int> chances[] = {
            {fortune->NormalWeight, fortune->NormalMin, fortune->NormalMax},
            {fortune->RareWeight, fortune->RareMin, fortune->RareMax},
            {fortune->EpicWeight, fortune->EpicMin, fortune->EpicMax},
            {fortune->UniqueWeight, fortune->UniqueMin, fortune->UniqueMax},
            {fortune->LegendaryWeight, fortune->LegendaryMin, fortune->LegendaryMax}};
        // Weights need not add up to 1. Weights of 3 and 1 print as 75% and 25%.
        const float all = fortune->NormalWeight + fortune->RareWeight + fortune->EpicWeight + fortune->UniqueWeight +
                          fortune->LegendaryWeight;
        std::vector<std::string> draws;
        for (int rarity = 0; rarity < 5; rarity++)
            if (const auto& [weight, min, max] = chances[rarity]; weight > 0)
                draws.push_back(Format("{0:0%} {1} {2}", weight / all, Range(min, max), RarityName(rarity)));
        parts.push_back(Format("{0} × ({1})", GFortuneChest::cards, List(draws, ", ")));
    }
    if (const auto* random = GetComponent<GRandomChest>(&chest)) {
        const int counts[] = {random->itemsNormal, random->itemsRare,      random->itemsEpic,
                              random->itemsUnique, random->itemsLegendary, random->itemsRandom};
        // The sixth count belongs to no rarity and is printed as "any".
        for (int rarity = 0; rarity < 6; rarity++)
            if (counts[rarity])
                parts.push_back(Format("{0} {1}", counts[rarity], rarity < 5 ? RarityName(rarity) : "any"));
        std::string loot;
        std::string before;
        for (const WeightData& row : random->Loot) {
            // A range is left out when it equals that of the row just before: 1–5 A, 1–5 B and 2 C
            // become "1–5 A, B, 2 C".
            const std::string range = Range(row.minAmount, row.maxAmount);
            (loot += loot.empty() ? "" : ", ") += (range == before ? "" : range + " ") + ItemName(row.Item);
            before = range;
        }
        parts.push_back("out of " + loot);
    }
    return List(parts, "; ");
}

void AddChests(std::string& sheet, EntityId leagueId) {
    const auto* league = StaticDataManager::GetEntityComponent<GMatchLeague>(leagueId);
    if (!league) return;
    sheet += "\n" + LeagueName(*league) + "\n";
    const auto add = [&](EntityId id, const std::string& number) {
        const Entity* chest = StaticDataManager::GetEntity(id);
        // Skips shop goods that store no items, and ids that find nothing, since GetComponent
        // returns null for a null entity.
        if (GetComponent<GItemStorage>(chest))
            sheet += "    " + Column(ItemName(id) + number, 20) + ContentsOf(*chest) + "\n";
    };
    for (const Entity* chest : StaticDataManager::Chests()) {  // only the chests that every league has
        const auto* cycle = GetComponent<GCycleChest>(chest);
        if (!cycle || !cycle->useLeagueExt || chest->name.find('_') != std::string::npos) continue;
        // Start of the digits that end the name: "Chest12" gives 5, hence the suffix " 12".
        // Without such digits this equals the size, and no suffix is added. The number comes from
        // the general chest, not from the league's own one.
        const std::size_t digits = chest->name.find_last_not_of("0123456789") + 1;
        add(StaticDataManager::GetChestForLeague(chest->id, leagueId),
            digits < chest->name.size() ? " " + chest->name.substr(digits) : "");
    }
    // fortuneChest goes in with the shop entries because it too is resolved to a GShopEntry, whose
    // item is the chest.
    std::vector<EntityId> entries = {league->fortuneChest};
    for (const ShopEntryEntry& row : league->ShopEntries) entries.push_back(row.ShopEntry);
    for (const EntityId id : entries)
        if (const auto* entry = StaticDataManager::GetEntityComponent<GShopEntry>(id)) add(entry->item, "");
}

}  // namespace

std::string ItemName(EntityId id) {
    const Entity* entity = StaticDataManager::GetEntity(id);
    // A reference that leads nowhere shows up in the sheet with its number.
    if (!entity) return "no entity " + std::to_string(id);
    const auto* item = GetComponent<GItem>(entity);
    return item ? StaticDataManager::GetLocaleText("item", item->assetId + "_name") : entity->name;
}

// `describe` must hold a function, as calling an empty std::function throws. It may return null,
// which is handed on to the statistics.
std::string DataSheet(const std::function<const CardDescription*(const std::string& assetId)>& describe) {
    std::string sheet;
    AddLadder(sheet);
    sheet += "\n\nTHE CARDS, at levels 1 and 5\n";
    for (const EntityId id : StaticDataManager::Cards())
        if (const auto* item = StaticDataManager::GetEntityComponent<GItem>(id))
            AddCard(sheet, id, describe(item->assetId));
    sheet += "\n\nWHAT CHESTS HOLD\n";
    for (const EntityId id : StaticDataManager::Leagues()) AddChests(sheet, id);
    return sheet;
}

}  // namespace Korrund
