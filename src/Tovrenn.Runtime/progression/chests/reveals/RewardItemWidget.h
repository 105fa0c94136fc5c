#pragma once

#include "Corvane.Runtime/foundation/LocalizeText.h"
#include "Corvane.Runtime/ui/collect/LimitedCollector.h"
#include "Tovrenn.Runtime/ui/Avatar.h"
#include "Tovrenn.Runtime/ui/emotes/Emote.h"
#include "Tovrenn.Runtime/ui/heroes/HeroSkinWidget.h"
#include "Tovrenn.Runtime/ui/rewards/UIRewardItem.h"

namespace Korrund {

// One granted item of any kind, as large as it is placed: the template RewardItem. It is ready, then rewarding while it
// grows out of its light, then rewarded.
class RewardItemWidget : public Corvane::Component {
public:
    Corvane::Ref<Corvane::Image> itemImage, sign, light;
    Corvane::Ref<Corvane::Label> itemAmount;
    Corvane::Ref<Corvane::LimitedCollector> collector;  // of a card: the copies that the player has
    Corvane::Ref<Avatar> avatar;
    Corvane::Ref<EmoteAssetLoader> emoteAssetLoader;
    Corvane::Ref<HeroSkinWidget> skinWidget;
    PARTS(itemImage, sign, light, itemAmount, collector, avatar, emoteAssetLoader, skinWidget)

    void SetReward(const UIRewardItem& item);  // ready
    void ShowReward();                         // rewarded when its motion is over
    void Skip();                               // rewarded at once: a card's bar counts up
    MESSAGES(Skip)

    bool IsRewarded() const { return rewarded_; }

private:
    void ShowPicture(const UIRewardItem& item);

    UIRewardItem item_;
    bool rewarded_ = false;
};

void ShowItemName(Corvane::LocalizeText& label, EntityId id);  // nothing for an item without an asset id

}  // namespace Korrund
