#pragma once

#include "Corvane.Runtime/ui/AnimatorView.h"
#include "Corvane.Runtime/ui/Rows.h"
#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Engine/Text/Label.h"
#include "Tovrenn.Runtime/shop/series/DailyRewardOffer.h"
#include "Tovrenn.Runtime/ui/chests/ChestAssetLoader.h"

namespace Korrund {

std::string SeriesTitle(int days);

class DailyRewardOfferWidget : public Corvane::Component {
public:
    Corvane::Ref<Corvane::Label> title, price, htokenAmount, totalCardAmount, rareCard, epicCard, uniqueCard, discount;
    Corvane::Ref<Corvane::SceneObject> htokenGroup, rareCardGroup, epicCardGroup, uniqueCardGroup, discountGroup;
    Corvane::Ref<Corvane::Button> purchaseBtn;
    PARTS(title, price, htokenAmount, totalCardAmount, rareCard, epicCard, uniqueCard, discount, htokenGroup,
          rareCardGroup, epicCardGroup, uniqueCardGroup, discountGroup, purchaseBtn)

    void SetOffer(const DailyRewardOffer& offer);
};

class PopupDailyReward : public Corvane::AnimatorView {
public:
    Corvane::Rows<DailyRewardOfferWidget> offerList;
    Corvane::Ref<Corvane::Button> chestBtn;
    Corvane::Ref<ChestAssetLoader> chestAssetLoader;
    PARTS(offerList, chestBtn, chestAssetLoader)

    Corvane::Signal<const DailyRewardOffer&> onSelectOffer;

    void SetOffers(const std::vector<DailyRewardOffer>& offers);
};
VIEW(PopupDailyReward);

}  // namespace Korrund
