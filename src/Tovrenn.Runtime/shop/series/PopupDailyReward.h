/*
 * Declares the popup for daily chest series and the row that it repeats for each offer. The owner
 * passes the offers to SetOffers and listens to onSelectOffer, which hands back the offer whose
 * purchase button was tapped.
 */
#pragma once

#include "Corvane.Runtime/ui/AnimatorView.h"
#include "Corvane.Runtime/ui/Rows.h"
#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Engine/Text/Label.h"
#include "Tovrenn.Runtime/shop/series/DailyRewardOffer.h"
#include "Tovrenn.Runtime/ui/chests/ChestAssetLoader.h"

namespace Korrund {

std::string SeriesTitle(int days);

// The row for one offer. A group is switched off when its number is zero; title, price and
// totalCardAmount have no group, so SetOffer leaves their visibility alone.
class DailyRewardOfferWidget : public Component {
public:
    Ref<Label> title, price, htokenAmount, totalCardAmount, rareCard, epicCard, uniqueCard, discount;
    Ref<SceneObject> htokenGroup, rareCardGroup, epicCardGroup, uniqueCardGroup, discountGroup;
    Ref<Button> purchaseBtn;
    PARTS(title, price, htokenAmount, totalCardAmount, rareCard, epicCard, uniqueCard, discount, htokenGroup,
          rareCardGroup, epicCardGroup, uniqueCardGroup, discountGroup, purchaseBtn)

    void SetOffer(const DailyRewardOffer& offer);
};

class PopupDailyReward : public AnimatorView {
public:
    Rows<DailyRewardOfferWidget> offerList;
    Ref<Button> chestBtn;
    Ref<ChestAssetLoader> chestAssetLoader;
    PARTS(offerList, chestBtn, chestAssetLoader)

    Signal<const DailyRewardOffer&> onSelectOffer;

    void SetOffers(const std::vector<DailyRewardOffer>& offers);
};
VIEW(PopupDailyReward);

}  // namespace Korrund
