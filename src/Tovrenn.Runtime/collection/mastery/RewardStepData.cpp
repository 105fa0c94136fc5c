#include "Tovrenn.Runtime/collection/mastery/RewardStepData.h"

#include <algorithm>

#include "Tovrenn.Contract/PlayerDocRecords.h"
#include "Tovrenn.Contract/RewardResult.h"
#include "Tovrenn.StaticData/ComponentTable.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/Mastery.h"
#include "Tovrenn.StaticData/MatchObjects.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/Rounding.h"

namespace Korrund {
namespace {

using Data = StaticDataManager;

constexpr std::size_t levelsToAMilestone = 10;

int Percent(float share) {
    return RoundToInt(share * 100);
}

std::span<const MasteryLevelOverride> OverridesOf(EntityId heroId) {
    const auto* titan = Data::GetEntityComponent<GMatchTitan>(heroId);
    const auto* mastery = titan ? Data::GetEntityComponent<GMatchMastery>(titan->mastery) : nullptr;
    return mastery ? std::span(mastery->Overides) : std::span<const MasteryLevelOverride>();
}

RewardStepData StepOf(const MasteryAttributeOverride& gain) {
    return {.rewardType = ERewardType::attribute,
            .rewardQuantity = Percent(gain.modificator),
            .rewardAssetId = std::string(EnumName(gain.attribute))};
}

RewardStepData StepOf(const MasteryLevelBadge& badge) {
    return {.rewardType = ERewardType::visual, .rewardQuantity = 1, .rewardAssetId = badge.assetId};
}

RewardStepData StepOf(EntityId item, ERewardType type, int count) {
    return {.item = item, .rewardType = type, .rewardQuantity = count, .rewardAssetId = GetRewardAssetId(item)};
}

// The reward's type, or none if the celebration of a new level doesn't show it.
ERewardType CelebratedTypeOf(EntityId id) {
    using enum ERewardType;
    const GItem* item = Data::GetEntityComponent<GItem>(id);
    if (!item) return none;
    const auto tag = static_cast<EntityType>(item->Rtti);
    if (tag == EntityType::Avatar) return avatar;
    if (tag == EntityType::Emote) return emote;
    if (tag == EntityType::MatchSkin) return skin;
    return id == Data::GoldId ? gold : id == Data::GemsId ? gems : id == Data::HTokenId ? heroTokens : none;
}

}  // namespace

std::vector<RewardStepData> MasteryRoadOf(EntityId heroCardId) {
    const std::span<const MasteryLevel> levels = Data::GetHeroMasteryLevels();
    const std::span<const MasteryLevelBadge> badges = Data::GetHeroMasteryBadges(heroCardId);
    std::vector<RewardStepData> road;
    for (const MasteryLevel& level : levels) {
        const auto badge = std::ranges::find(badges, std::ssize(road), &MasteryLevelBadge::lvl);
        road.push_back(badge == badges.end() ? StepOf(level.item, GetRewardType(level.item), level.count)
                                             : StepOf(*badge));
    }
    const GCard* card = Data::GetEntityComponent<GCard>(heroCardId);
    for (const MasteryLevelOverride& own : OverridesOf(card ? card->matchObj : NoEntity))
        if (const auto at = static_cast<std::size_t>(own.lvl); at < road.size())
            road[at] = own.attr.empty() ? StepOf(own.item, GetRewardType(own.item), own.count) : StepOf(own.attr[0]);
    int xp = 0;
    for (std::size_t i = 0; i < road.size(); i++) {
        road[i].xp = xp += levels[i].xp;
        road[i].isMilestone = (i + 1) % levelsToAMilestone == 0;
    }
    return road;
}

std::vector<RewardStepData> GetLevelUpRewards(const std::optional<RewardResult>& rewards,
                                              const std::optional<HeroMasteryData>& mastery) {
    std::vector<RewardStepData> steps;
    const EntityId heroId = mastery ? mastery->id : NoEntity;
    const std::span<const MasteryLevelOverride> overrides = OverridesOf(heroId);
    const auto own = std::ranges::find(overrides, mastery ? mastery->lvl : -1, &MasteryLevelOverride::lvl);
    if (own != overrides.end()) {
        for (const MasteryAttributeOverride& gain : own->attr) steps.push_back(StepOf(gain));
    } else {
        for (const MasteryLevelBadge& badge : Data::GetHeroMasteryBadgesFromTitanId(heroId))
            if (mastery && badge.lvl == mastery->lvl) steps.push_back(StepOf(badge));
    }
    if (!rewards) return steps;
    for (const RewardChest& chest : rewards->chests)
        if (Data::GetEntityComponent<GItemStorage>(chest.id)) steps.push_back(StepOf(chest.id, ERewardType::chest, 1));
    for (const RewardItem& item : rewards->items)
        if (const ERewardType type = CelebratedTypeOf(item.id); type != ERewardType::none)
            steps.push_back(StepOf(item.id, type, static_cast<int>(item.amount)));
    return steps;
}

MasteryBonuses MasteryBonusesAt(EntityId heroCardId, int level) {
    std::map<int, float> sums = Data::GetCumulativeOverrides(heroCardId, level);
    return {Percent(sums[static_cast<int>(Attributes::MainDamage)]),
            Percent(sums[static_cast<int>(Attributes::LifePoint)])};
}

std::optional<int> GemsToSkip(int xp, int xpLimit) {
    const int xpPerGem = Data::GetXpPerGems();
    if (xp >= xpLimit || xpPerGem <= 0) return std::nullopt;
    return (xpLimit - xp - 1) / xpPerGem + 1;
}

}  // namespace Korrund
