/*
 * Opens the popups for a new mine and for a mine's tooltip, and draws a plain mine view for
 * developers. The two Show functions wrap their argument in a presenter and hand it to the
 * caller's slot. The developer view calculates its gold with CashCowData and reports taps through
 * its signals.
 */
#include "Tovrenn.Runtime/shop/mine/MineViews.h"

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Engine/DeveloperGui/Gui.h"
#include "Engine/Screen.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.Runtime/shop/Screens.h"
#include "Tovrenn.Runtime/shop/mine/CashCowWidget.h"
#include "Tovrenn.Runtime/ui/popups/PopupTooltip.h"
#include "base/Format.h"

namespace Korrund {

// --- new mine

void PopupNewCow::SetItem(const std::string& assetId) {
    cowLoader->LoadAsset(assetId);
    // The name's key derives from the asset: "minebot_epic" becomes "minebot_epic_name".
    cowName->SetId("item", assetId + "_name");
}

void ShowNewCow(PopupSlot& slot, const ScreenContext& context, std::string assetId) {
    slot.Show(std::make_shared<PictureRevealPresenter<PopupNewCow>>(context, std::move(assetId)));
}

FAKE_PRESENTER(PopupNewCow, [](PopupNewCow& view) { view.SetItem("minebot_epic"); })

// --- tooltip for a mine

class PopupTooltipMinerBot : public PopupTooltip {
public:
    void PointAt(Vec2 screenPosition) {
        SetPosition(screenPosition);
        UpdatePosition();
    }
};
VIEW(PopupTooltipMinerBot);

class TooltipMineBotPresenter : public Presenter<PopupTooltipMinerBot, Vec2> {
public:
    TooltipMineBotPresenter(IViewManager& views, Vec2 position) : Presenter(views, position) {}

private:
    // The position travels as the presenter's model, since there is no view to place until it has
    // opened.
    void OnViewOpened() override { view->PointAt(model); }
};

void ShowMineTooltip(PopupSlot& slot, const ScreenContext& context, Vec2 screenPosition) {
    slot.Show(std::make_shared<TooltipMineBotPresenter>(context.Views(), screenPosition));
}

FAKE_PRESENTER(PopupTooltipMinerBot, [](PopupTooltipMinerBot& view) {
    view.PointAt({static_cast<float>(Screen::Width()) / 2, static_cast<float>(Screen::Height()) / 2});
})

// --- view for developers

ELEMENT(GoldMineView);

int GoldMineView::Gold() const {
    // Only the three fields that GoldAt reads are filled in, so this view and the shop's widget
    // share one formula.
    return CashCowData{.Capacity = MineCapacity, .Restart = MineStart, .Duration = MineDuration}.GoldAt(
        PluginManager::ServerTime());
}

void GoldMineView::DrawContent() {
    DrawProgress(Gold(), 0, MineCapacity);
    DrawButton("Collect", [this] { onCollect(); });
    for (const GoldMineOffer& offer : std::vector(Offers)) {  // a copy: a purchase may change Offers
        Gui::Label(offer.offerName);
        const std::string price =
            std::to_string(offer.price.Quantity) + " " + std::string(EnumName(offer.price.Currency));
        Gui::Label(Format("Capacity: {0}\nDuration: {1}\nPrice: {2}", offer.mineCapacity, offer.mineDuration, price));
        // `offer` refers to the copy made for this loop, so the handler must run before the loop
        // ends.
        DrawButton("PURCHASE", [this, &offer] { onPurchase(offer.offerId); });
    }
}

FAKE_PRESENTER(GoldMineView, [](GoldMineView& view) {
    view.MineCapacity = 160;
    view.MineDuration = 28800;
    // Two of the eight hours have passed, so the view starts at a quarter of 160, which is 40
    // gold.
    view.MineStart = PluginManager::ServerTime().AddSeconds(-7200);
    view.Offers = {{8621, "Tin Miner", 240, 28800, {120, Currency::HToken}}};
})

}  // namespace Korrund
