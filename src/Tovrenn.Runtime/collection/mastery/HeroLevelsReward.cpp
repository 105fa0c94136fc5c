#include "Tovrenn.Runtime/collection/mastery/HeroLevelsReward.h"

#include "Engine/SceneFile/Element.h"
#include "Tovrenn.Runtime/ui/UIConfiguration.h"
#include "base/Format.h"

namespace Korrund {
namespace {

using enum ERewardType;

std::string AmountText(const RewardStepData& reward) {
    const ERewardType type = reward.rewardType;
    if (type == attribute) return BonusText(reward.rewardQuantity);
    if (type == card) return UIConfiguration::FormatQuantity(reward.rewardQuantity);
    return type == gold || type == gems || type == heroTokens ? Format("{0:N0}", reward.rewardQuantity) : "";
}

}  // namespace

ELEMENT(HeroLevelsReward);

void HeroLevelsReward::SetReward(const RewardStepData& reward) {
    tile->SetReward({reward.rewardType, reward.item, reward.rewardAssetId, reward.rewardQuantity});
    const std::string text = AmountText(reward);
    amount->SetText(text);
    amount->Object().SetActive(!text.empty());
}

}  // namespace Korrund
