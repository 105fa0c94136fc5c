/*
 * Combines a hero's static portrait with the player's mastery progress.
 */
#include "Tovrenn.Runtime/collection/heroes/OwnHero.h"

#include "Tovrenn.Contract/PlayerDocRecords.h"
#include "Tovrenn.Runtime/core/ICardManager.h"
#include "Tovrenn.Runtime/core/MetaData.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {

HeroData OwnHeroPortrait(ICardManager& cards, const MetaPlayerData& player, EntityId heroId, EntityId skinId) {
    HeroData hero = HeroData::Of(heroId, skinId);
    const std::optional<HeroMasteryData> mastery = cards.GetMasteryForCard(heroId);
    // Both level and experience need a mastery record and enough maxmedals.
    hero.showLevel = hero.showXp = mastery && StaticDataManager::IsMasteryHeroUnlocked(player.maxmedals);
    if (mastery) hero.level = mastery->lvl, hero.xp = mastery->xp;
    // At level 4 this is the experience required for level 5. Without a mastery record, level 0 is
    // asked for.
    hero.nextLevelXp = StaticDataManager::GetRequieredXpForMasterLevel(mastery ? mastery->lvl + 1 : 0);
    return hero;
}

}  // namespace Korrund
