/*
 * Applies RECORD to the records of the player's document and defines those of their methods that
 * search a list or need static data. The methods only read their record and return values, so a
 * result doesn't follow later changes of the document.
 */
#include "Tovrenn.Contract/PlayerDoc.h"

#include "Tovrenn.StaticData/Economy.h"
#include "Tovrenn.StaticData/Enums.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "Tovrenn.StaticData/WarPass.h"

namespace Korrund {

RECORD(TimestampData)
RECORD(CardData)
RECORD(DeckData)
RECORD(OwnedCosmetic)
RECORD(EmoteData)
RECORD(SkinData)
RECORD(AvatarData)
RECORD(TowerData)
RECORD(AdPlacementCountData)
RECORD(AdPlacementData)
RECORD(WarPassStep)
RECORD(WarPassData)
RECORD(ProfilData)
RECORD(BattlelogCard)
RECORD(BattlelogPlayer)
RECORD(Battlelog)
RECORD(GoldMine)
RECORD(DailyReward)
RECORD(RewardData)
RECORD(EventData)
RECORD(EventsData)
RECORD(HeroMasteryData)
RECORD(MasteryData)
RECORD(DynamicCardData)
RECORD(SpecialOffer)
RECORD(SpecialOffersData)
RECORD(QuestData)
RECORD(LinearQuestCycle)
RECORD(QuestList)
RECORD(DailyBonusData)
RECORD(SeasonData)
RECORD(TutorialData)
RECORD(TournamentData)
RECORD(Web3ChestData)
RECORD(Web3VNTRData)
RECORD(Web3AvatarData)
RECORD(Web3Data)
RECORD(PlayerDoc)

HeroMasteryData MasteryData::GetHeroMasteryData(std::uint64_t id) const {
    for (const HeroMasteryData& hero : heroes)
        if (hero.id == id) return hero;
    // A hero without an entry gets level 0 and experience 0 under the requested id.
    return {.id = static_cast<std::uint32_t>(id)};
}

std::int32_t WarPassData::GetDefaultTier() const {
    const GInitialTransaction* economy = StaticDataManager::GetInitialTransaction();
    const auto* config =
        economy ? StaticDataManager::GetEntityComponent<GWarPassConfig>(economy->warPassConfig) : nullptr;
    if (!config) return 0;
    // Goes from the highest tier down, so the thresholds must ascend: with 0, 1000, 3000 and 1500
    // medals, tier 2 fails and tier 1 is returned. Tier 0 is the fallback and isn't tested.
    for (std::size_t tier = config->tiers.size(); tier-- > 1;)
        if (medals >= config->tiers[tier].medals) return static_cast<std::int32_t>(tier);
    return 0;
}

std::optional<ETournamentType> TournamentData::Type() const {
    for (const ETournamentType known : {ETournamentType::Season, ETournamentType::Daily, ETournamentType::Weekly})
        if (EnumName(known) == type) return known;
    return std::nullopt;
}

WarPassData WarPassData::Copy() const {
    // entity, start, end, medals and season keep their defaults, so GetDefaultTier and the
    // functions in PassRules.h that need the rules must be given the full record.
    WarPassData copy;
    copy.bought = bought;
    copy.id = id;
    copy.league = league;
    copy.tokens = tokens;
    copy.steps = steps;
    return copy;
}

}  // namespace Korrund
