/*
 * Classifies items by their static data, to decide how a reward is displayed and which asset it
 * uses. GetRewardType checks the currencies by id before it looks at the entity's type, while the
 * other functions test for a component and return false or an empty text if it is missing.
 */
#include "Tovrenn.Runtime/ui/rewards/RewardType.h"

#include "Tovrenn.StaticData/ComponentTable.h"
#include "Tovrenn.StaticData/DataExtensions.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/Mastery.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/DebugLogger.h"

namespace Korrund {

ERewardType GetRewardType(EntityId id) {
    using enum ERewardType;
    // Ids from this value up return none without a lookup, and so without an error in the log.
    if (id >= 0xFFFFFFFF) return none;
    if (id == StaticDataManager::GoldId) return gold;
    if (id == StaticDataManager::GemsId) return gems;
    if (id == StaticDataManager::HTokenId) return heroTokens;
    const Entity* entity = StaticDataManager::GetEntity(id);
    if (!entity) {
        LOG_ERROR("Invalid entity " + std::to_string(id));
        return none;
    }
    const GItem* item = GetComponent<GItem>(entity);
    // An entity without an item component becomes type 0 and takes the default branch. No branch
    // returns attribute or visual; tiles of these types need their data set directly.
    switch (static_cast<EntityType>(item ? item->Rtti : 0)) {
        case EntityType::Avatar:
            return avatar;
        case EntityType::Card:
            return card;
        case EntityType::CycleChest:
            return chest;
        case EntityType::Emote:
            return emote;
        case EntityType::TowerSkin:
            return skin;
        default:
            LOG_ERROR("Cannot identify entity reward type: " + std::to_string(id));
            return none;
    }
}

std::string GetRewardAssetId(EntityId id, EntityId leagueId) {
    // Both conditions matter: without a league a chest keeps its own asset, and with one, items
    // other than chests keep theirs. The new id is then looked up like any other.
    if (IsSet(leagueId) && StaticDataManager::GetEntityComponent<GCycleChest>(id))
        id = StaticDataManager::GetWarpassChestForMedals(id, leagueId);
    const GItem* item = StaticDataManager::GetEntityComponent<GItem>(id);
    return item ? item->assetId : "";
}

bool IsCard(EntityId id) {
    return StaticDataManager::GetEntityComponent<GCard>(id) != nullptr;
}

// A hero is a card of legendary rarity; an id without a card gives false.
bool IsHeroCard(EntityId id) {
    const auto* card = StaticDataManager::GetEntityComponent<GCard>(id);
    return card && GetRarity(*card) == RarityMode::Legendary;
}

bool IsBooster(EntityId id) {
    return StaticDataManager::GetEntityComponent<GMatchMasteryFeature>(id) != nullptr;
}

}  // namespace Korrund
