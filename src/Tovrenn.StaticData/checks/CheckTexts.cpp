// Checks that texts and pictures exist.

#include <algorithm>

#include "Tovrenn.StaticData/Events.h"
#include "Tovrenn.StaticData/Quests.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "Tovrenn.StaticData/checks/DataChecker.h"
#include "Tovrenn.StaticData/checks/Findings.h"
#include "Tovrenn.StaticData/stats/CardDescription.h"
#include "Tovrenn.StaticData/stats/CardStatsExtractorFactory.h"

namespace Korrund {
namespace {

// Holds one entity with the lookups and the list of findings, so that each expectation needs just
// a key. A failed expectation adds a line and the checks go on.
class Texts {
public:
    Texts(const Entity& entity, const DataSurroundings& surroundings, Findings& findings)
        : entity_(entity), surroundings_(surroundings), findings_(findings) {}

    void Expect(std::string_view table, const std::string& key) {
        if (!surroundings_.hasText(table, key))
            findings_.Add(entity_, "no text \"" + key + "\" in table " + std::string(table));
    }

    void ExpectPicture(std::string_view map, const std::string& assetId) {
        if (!surroundings_.hasPicture(map, assetId))
            findings_.Add(entity_, "no picture \"" + assetId + "\" in map " + std::string(map));
    }

    void ExpectCard(const GCard& card) {
        ExpectPicture("cards", card.assetId);
        Expect("item", card.assetId + "_desc");
        const CardDescription* description = surroundings_.describe(card.assetId);
        // The rest depends on the description. With null, GetStats would fall back on its default
        // statistics and the findings would be about lines that this card never asked for.
        if (!description) return findings_.Add(entity_, "no description \"" + card.assetId + "\"");
        ExpectNames(*description);
        const std::vector<CardStat> stats = CardStatsExtractorFactory::GetStats(card, description);
        ExpectStats(stats);
        if (!Grows(stats))
            findings_.Add(entity_,
                          "is no better at a higher level (gMatchObjAttributes of its object, gMatchSkillAttributes of "
                          "its skill)");
    }

private:
    // One growing line is enough, at any depth. A card whose own lines are fixed still passes if
    // it brings a unit whose "LifePoint" grows, because that line is in the substats. A hidden
    // line doesn't count, and neither does anything below it.
    static bool Grows(const std::vector<CardStat>& stats) {
        return std::ranges::any_of(
            stats, [](const CardStat& stat) { return stat.isValid && (stat.IsUpgradable() || Grows(stat.substats)); });
    }

    void ExpectNames(const CardDescription& description) {
        // binary_search needs a sorted list, and GetExtractorNames delivers one because it copies
        // the keys of a std::map. The list is the same for every card, so it is built once.
        static const std::vector<std::string> known = CardStatsExtractorFactory::GetExtractorNames();
        for (const std::string& name : description.stats) {
            if (std::ranges::binary_search(known, name)) continue;
            // GetStats skips an unknown name silently, so this is where it comes to light. The
            // finding lists all valid names to choose from.
            std::string finding = "there is no statistic \"" + name + "\" among";
            for (const std::string& one : known) finding += " " + one;
            findings_.Add(entity_, finding);
        }
    }

    void ExpectStats(const std::vector<CardStat>& stats) {
        for (const CardStat& stat : stats) {
            // A hidden line needs no texts or pictures, and its substats are skipped with it.
            if (!stat.isValid) continue;
            Expect("stat", stat.statId + "_name");
            ExpectPicture("stats", stat.statId);
            if (!stat.substatName.empty()) Expect("stat", stat.substatName);
            // `string_value` is a text key only where GetTextAtLevel would look it up: a line with
            // levelMarker shows a level instead. A single space is what ChargeBuff sets for a line
            // that has no text of its own, so no translation is asked for it.
            if (stat.baseMulti != CardStat::levelMarker && !stat.string_value.empty() && stat.string_value != " ")
                Expect("stat", stat.string_value);
            ExpectStats(stat.substats);
        }
    }

    const Entity& entity_;
    const DataSurroundings& surroundings_;
    Findings& findings_;
};

}  // namespace

void CheckTexts(const std::vector<const Entity*>& entities, const DataSurroundings& surroundings, Findings& findings) {
    // The tests are independent, because one entity can have several of these components. With
    // both GItem and GCard and the asset id "x", it needs the texts "x_name" and "x_desc" in table
    // "item", and pictures in the maps "items" and "cards".
    for (const Entity* entity : entities) {
        Texts texts(*entity, surroundings, findings);
        if (const auto* item = GetComponent<GItem>(entity)) {
            texts.Expect("item", item->assetId + "_name");
            texts.ExpectPicture("items", item->assetId);
        }
        if (const auto* card = GetComponent<GCard>(entity)) texts.ExpectCard(*card);
        if (const auto* league = GetComponent<GMatchLeague>(entity)) {
            texts.Expect("item", league->sceneAssetId + "_name");
            texts.ExpectPicture("leagues", league->sceneAssetId);
        }
        if (const auto* map = GetComponent<GMatchMap>(entity)) texts.Expect("gui", map->sceneAssetId + "_name");
        if (const auto* event = GetComponent<GEvent>(entity)) texts.Expect("gui", event->assetId + "_name");
        if (const auto* entry = GetComponent<GShopEntry>(entity)) texts.ExpectPicture("shop", entry->assetId);
        if (const auto* quest = GetComponent<GQuest>(entity)) {
            // The description is a stem, not a text: "q" stands for the picture "q" and the texts
            // "q_desc", "q_head" and "q_short".
            texts.ExpectPicture("quests", quest->description);
            for (const char* part : {"_desc", "_head", "_short"}) texts.Expect("quests", quest->description + part);
        }
    }
}

}  // namespace Korrund
