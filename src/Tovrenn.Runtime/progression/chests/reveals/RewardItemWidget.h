#pragma once

#include "Corvane.Runtime/foundation/LocalizeText.h"
#include "Corvane.Runtime/ui/collect/LimitedCollector.h"
#include "Tovrenn.Runtime/ui/Avatar.h"
#include "Tovrenn.Runtime/ui/emotes/Emote.h"
#include "Tovrenn.Runtime/ui/heroes/HeroSkinWidget.h"
#include "Tovrenn.Runtime/ui/rewards/UIRewardItem.h"

namespace Korrund {

// One granted item of any kind: the template RewardItem. It fills its object's size. Its states are ready, rewarding
// (it grows out of a light) and rewarded.
class RewardItemWidget : public Component {
public:
    Ref<Image> itemImage, sign, light;
    Ref<Label> itemAmount;
    Ref<LimitedCollector> collector;  // for cards: the copies that the player owns
    Ref<Avatar> avatar;
    Ref<EmoteAssetLoader> emoteAssetLoader;
    Ref<HeroSkinWidget> skinWidget;
    PARTS(itemImage, sign, light, itemAmount, collector, avatar, emoteAssetLoader, skinWidget)

    void SetReward(const UIRewardItem& item);  // changes to ready
    void ShowReward();                         // changes to rewarding, and to rewarded after the animation
    void Skip();                               // changes to rewarded at once; a card's copies count up
    MESSAGES(Skip)

    bool IsRewarded() const { return rewarded_; }

private:
    void ShowPicture(const UIRewardItem& item);

    UIRewardItem item_;
    bool rewarded_ = false;
};

void ShowItemName(LocalizeText& label, EntityId id);  // does nothing for an item without an asset id

}  // namespace Korrund
