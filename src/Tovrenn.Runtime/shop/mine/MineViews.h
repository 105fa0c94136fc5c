/*
 * Declares the popup that presents a new mine and the developers' view of a mine with its offers.
 * The owner of GoldMineView fills in its public fields and connects to its signals; the view
 * itself neither collects nor buys.
 */
#pragma once

#include "Corvane.Runtime/foundation/LocalizeText.h"
#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Tovrenn.Runtime/ui/CowAssetLoader.h"
#include "Tovrenn.Runtime/ui/OnGUIView.h"
#include "Tovrenn.Runtime/ui/rewards/PictureReveal.h"
#include "Tovrenn.StaticData/EntityId.h"
#include "Tovrenn.StaticData/ShopPrice.h"
#include "base/Time.h"

namespace Korrund {

class PopupNewCow : public SkippableReveal {
public:
    Ref<LocalizeText> cowName;
    Ref<CowAssetLoader> cowLoader;
    PARTS(cowName, cowLoader)

    void SetItem(const std::string& assetId);
};
VIEW(PopupNewCow);

// Shows the mine and its possible successors, for developers.
class GoldMineView : public OnGUIView {
public:
    struct GoldMineOffer {
        EntityId offerId = 0;
        std::string offerName;
        int mineCapacity = 0, mineDuration = 0;
        ShopPrice price;
    };

    Signal<> onCollect;
    // Carries the offerId of the offer whose button was pressed.
    Signal<EntityId> onPurchase;
    int MineCapacity = 0, MineDuration = 0;  // seconds
    Time MineStart;
    std::vector<GoldMineOffer> Offers;

    // Calculated from the fields and the server time at each call, so changed fields count from
    // the next drawing on.
    int Gold() const;

protected:
    void DrawContent() override;
};

}  // namespace Korrund
