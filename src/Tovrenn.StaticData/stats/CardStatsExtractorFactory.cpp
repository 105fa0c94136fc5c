/*
 * Turns a card and its description into the lines of its page. GetStats wraps both in one
 * StatSource and looks up each name in a table that is built on first use from the lists of
 * StatDefinition. GetStat then lets the definition fill the line and decides whether it is shown.
 */
#include "Tovrenn.StaticData/stats/CardStatsExtractorFactory.h"

#include <algorithm>
#include <map>

#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/stats/CardDescription.h"
#include "Tovrenn.StaticData/stats/StatSource.h"

namespace Korrund {
namespace {

// `applies` guards `fill`: functions such as SpawnCount read source.factory without testing it, so
// they may run only after `applies` has returned true.
struct Extractor {
    const StatDefinition* definition;
    bool (*applies)(const StatSource&);
    std::string_view format;
};

// The functions for all names that a description may use.
const std::map<std::string_view, Extractor>& Extractors() {
    static const auto all = [] {
        std::map<std::string_view, Extractor> extractors;
        const auto add = [&](std::span<const StatDefinition> definitions, std::string_view format,
                             bool (*applies)(const StatSource&)) {
            // The table keeps pointers to the definitions, so the arrays behind the spans must
            // live as long as the program, as companionStats does. If a name occurs twice, the
            // later one replaces the earlier.
            for (const StatDefinition& definition : definitions)
                for (const std::string_view name : definition.names)
                    if (!name.empty()) extractors[name] = {&definition, applies, format};
        };
        const auto hasObject = [](const StatSource& source) { return source.object != nullptr; };
        add(FighterStats(), "{0:0.}", hasObject);
        add(CompanionStats(), "{0:0.}", hasObject);
        add(MobileStats(), "{0:0.}", [](const StatSource& source) { return source.mobile != nullptr; });
        add(FactoryStats(), "{0:0.}", [](const StatSource& source) { return source.factory != nullptr; });
        add(SpellStats(), "{0}", [](const StatSource& source) { return source.effect.skill != nullptr; });
        add(DeploymentStats(), "{0:0.}", [](const StatSource&) { return true; });
        return extractors;
    }();
    return all;
}

CardStat GetStat(const StatSource& source, const std::string& name, const Extractor& extractor) {
    CardStat stat;
    stat.statId = name;
    stat.subrarity = source.card.rarity;
    // The line is returned hidden, since isValid starts as false.
    if (!extractor.applies(source)) return stat;
    // Set before `fill`, which may replace it, as DeathObjectCount does with "x{0}".
    stat.format = extractor.format;
    extractor.definition->fill(source, stat);
    // A count of 1 is hidden and 2 is shown. Where neither test applies, isValid stays as `fill`
    // left it.
    if (extractor.definition->shown == ShownWhen::AboveOne) stat.isValid = stat.float_value > 1;
    if (extractor.definition->shown == ShownWhen::NotZero)
        stat.isValid = stat.float_value != 0 || !stat.string_value.empty();
    return stat;
}

const std::vector<std::string> defaultStats = {"LifePoint",   "AttackDamage", "AttackAreaDamage", "DeathDamage",
                                               "AttackSpeed", "AttackRange",  "Targets",          "MovementSpeed",
                                               "DeathRadius", "DeathTargets"};

}  // namespace

std::vector<CardStat> CardStatsExtractorFactory::GetStats(const GCard& card, const CardDescription* description,
                                                          const GCard* masterCard) {
    const StatSource source(card, description ? description->objDescription.get() : nullptr, masterCard);
    std::vector<CardStat> stats;
    for (const std::string& name : description ? description->stats : defaultStats) {
        const auto extractor = Extractors().find(name);
        // An unknown name gives no line at all, not even a hidden one.
        if (extractor == Extractors().end()) continue;
        CardStat stat = GetStat(source, name, extractor->second);
        if (!description || !description->unpackObject || stat.substats.empty()) {
            stats.push_back(std::move(stat));
            continue;
        }
        // The substats take the place of their parent line. Its level offset is copied to each of
        // them, because it would otherwise be lost with the parent.
        for (CardStat& one : stat.substats) {
            one.substatLevelOffset = stat.substatLevelOffset;
            stats.push_back(std::move(one));
        }
    }
    return stats;
}

std::vector<std::string> CardStatsExtractorFactory::GetExtractorNames() {
    std::vector<std::string> names;
    // The map's order makes the names sorted, which the binary search in CheckTexts relies on.
    for (const auto& [name, extractor] : Extractors()) names.emplace_back(name);
    return names;
}

}  // namespace Korrund
