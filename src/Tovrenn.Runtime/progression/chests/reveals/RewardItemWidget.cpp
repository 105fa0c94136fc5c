/*
 * Shows one granted item: SetReward fills in the amount, picture and light, ShowReward starts
 * sound and animation, and Skip goes to the end state. SetReward clears rewarded_ and Skip sets
 * it, so the copies are collected at most once for each reward.
 */
#include "Tovrenn.Runtime/progression/chests/reveals/RewardItemWidget.h"

#include "Corvane.Runtime/state/NameHash.h"
#include "Corvane.Runtime/ui/behaviours/AudioController.h"
#include "Engine/Animation/Animator.h"
#include "Engine/SceneFile/Element.h"
#include "Tovrenn.Runtime/progression/chests/reveals/RewardLooks.h"
#include "Tovrenn.Runtime/ui/rewards/RewardType.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {

void ShowItemName(LocalizeText& label, EntityId id) {
    const std::string assetId = GetRewardAssetId(id);
    // Without an asset id the label is hidden, so it can't keep the name of an earlier item. The
    // asset id "gold" gives the text id "gold_name".
    label.Object().SetActive(!assetId.empty());
    if (!assetId.empty()) label.SetId("item", assetId + "_name");
}

void RewardItemWidget::SetReward(const UIRewardItem& item) {
    item_ = item;
    rewarded_ = false;
    ShowAmount(item, *itemAmount, *collector);
    ShowPicture(item);
    collector->Object().SetActive(IsCard(item.id));
    light->SetColor(RevealColor(item.id));
}

void RewardItemWidget::ShowPicture(const UIRewardItem& item) {
    const auto* data = StaticDataManager::GetEntityComponent<GItem>(item.id);
    // An id without item data gets type 0, and the dynamic_cast below gives null for it.
    const auto type = static_cast<EntityType>(data ? data->Rtti : 0);
    const bool isAvatar = type == EntityType::Avatar, isEmote = type == EntityType::Emote,
               isSkin = type == EntityType::TowerSkin || dynamic_cast<const GCardSkin*>(data);
    const std::string assetId = GetRewardAssetId(item.id);
    avatar->Object().SetActive(isAvatar);
    emoteAssetLoader->Object().SetActive(isEmote);
    skinWidget->Object().SetActive(isSkin);
    const bool isCosmetic = isAvatar || isEmote || isSkin;
    // Cosmetics are shown without an amount, which undoes nothing in ShowAmount: the text is set
    // but its object is off.
    itemAmount->Object().SetActive(!isCosmetic);
    ShowCardFace(item, *itemImage, *sign);
    if (isAvatar) avatar->SetID(assetId);
    if (isSkin) skinWidget->LoadSkin(assetId);
    // Called for other kinds too, with an empty id, whereas the avatar and the skin get an id only
    // when they are shown.
    emoteAssetLoader->LoadEmote(isEmote ? assetId : "", [](Emote* emote) {
        if (!emote) return;
        emote->AutoStop = true;
        emote->Play();
    });
}

void RewardItemWidget::ShowReward() {
    Object().Get<AudioController>()->PlaySoundEvent(RevealSound(item_.id));
    Object().Get<Animator>()->Play(GenerateNameHash("Rewarding"));
}

void RewardItemWidget::Skip() {
    // Both a tap and the Skip message can lead here. The exchange lets only the first call
    // through, so the copies don't count up twice.
    if (std::exchange(rewarded_, true)) return;
    Object().Get<Animator>()->Play(GenerateNameHash("Rewarded"));
    collector->Collect(item_.amount);
}

ELEMENT(RewardItemWidget).With<AudioController>();

}  // namespace Korrund
