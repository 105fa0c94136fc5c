#include "Tovrenn.Runtime/collection/mastery/HeroLevelsReward.h"

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Engine/SceneFile/Element.h"
#include "Tovrenn.Content/AssetMap.h"
#include "Tovrenn.Content/ContentInstancier.h"
#include "Tovrenn.Runtime/ui/UIConfiguration.h"
#include "base/Format.h"

namespace Korrund {
namespace {

using enum ERewardType;

std::string AmountText(const RewardStepData& reward) {
    const ERewardType type = reward.rewardType;
    if (type == attribute) return BonusText(reward.rewardQuantity);
    if (type == card) return UIConfiguration::FormatQuantity(reward.rewardQuantity);
    return type == gold || type == gems || type == heroTokens ? Corvane::Format("{0:N0}", reward.rewardQuantity) : "";
}

}  // namespace

ELEMENT(HeroLevelsReward);

std::string BonusText(int percent) {
    return Corvane::Format(Corvane::Localisation::GetLocaleText("gui", "hero_levels_bonus"), percent);
}

void HeroLevelsReward::SetReward(const RewardStepData& reward) {
    kind->SetState(std::string(Corvane::EnumName(reward.rewardType)));
    const std::string text = AmountText(reward);
    amount->SetText(text);
    amount->Object().SetActive(!text.empty());
    if (reward.rewardType == type_ && reward.rewardAssetId == assetId_) return;
    type_ = reward.rewardType, assetId_ = reward.rewardAssetId;
    LoadPicture(reward);
}

void HeroLevelsReward::LoadPicture(const RewardStepData& reward) {
    if (type_ == card) cardFace->DisplayCard(reward.item);
    if (type_ == chest) chestModel->LoadAsset(assetId_);
    if (type_ == emote) emoteTile->SetEmote(EmoteTileData{.id = reward.item, .emoteId = assetId_, .possessed = true});
    if (type_ == skin) skinPicture->LoadSkin(assetId_);
    if (type_ == avatar) avatarPicture->SetID(assetId_);
    if (type_ == visual) LoadFromMap("visual_rewards", *badgePicture);
    if (type_ != attribute) return;
    statName->SetId("stat", assetId_ + "_name");
    LoadFromMap("stats", *statIcon);
}

void HeroLevelsReward::LoadFromMap(const std::string& map, Corvane::Image& image) {
    image.Object().SetActive(false);
    mapOperation_ = ContentInstancier::GetAssetMap<AssetMap>(map, [&image, id = assetId_](const auto& loaded) {
        const AssetMap::ItemConfig* entry = loaded ? loaded->GetItemConfig(id) : nullptr;
        if (!entry) return;
        image.SetSprite(entry->Picture());
        image.Object().SetActive(true);
    });
    mapOperation_->Run();
}

void HeroLevelsReward::CheckPlayEmote() {
    if (type_ == emote && !emoteTile->IsPlaying()) emoteTile->PlayEmote();
}

}  // namespace Korrund
