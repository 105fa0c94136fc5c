/*
 * Takes a purchase from the button press to the goods. Start may ask a question first, Pay checks
 * the balance and sends the request, and TellShortage steps in when the balance is too low and may
 * lead back to Start. While isPaying_ is set, further starts are ignored; the answer or the
 * closing reveal clears it.
 */
#include "Tovrenn.Runtime/shop/buying/Screens.h"

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Corvane.Runtime/foundation/sound/SoundManager.h"
#include "Tovrenn.Runtime/core/IPlayerManager.h"
#include "Tovrenn.Runtime/core/IShopManager.h"
#include "Tovrenn.Runtime/progression/chests/Screens.h"
#include "Tovrenn.Runtime/shop/Screens.h"
#include "Tovrenn.Runtime/ui/FloatingAlert.h"
#include "Tovrenn.Runtime/ui/UIConfiguration.h"
#include "Tovrenn.Runtime/ui/popups/QueryPresenter.h"
#include "Tovrenn.Runtime/ui/rewards/RewardType.h"
#include "Tovrenn.StaticData/Shop.h"
#include "base/Format.h"

namespace Korrund {
namespace {

// Sends nothing yet: the returned function does so when Pay or the reveal calls it. The shop is
// held by reference and has to outlive it.
RewardRequest RequestFor(IShopManager& shop, const Purchase& purchase) {
    return [&shop, entry = purchase.entry, guid = purchase.guid,
            filter = purchase.filter](IShopManager::Rewarded granted) {
        const auto ring = [granted](const std::optional<RewardResult>& goods) {
            if (auto* sounds = SoundManager::Instance(); sounds && goods)
                sounds->PlayEvent(SoundEvent::Find("purchase"));
            // Failures are passed on too, just without the sound.
            granted(goods);
        };
        guid.empty() ? shop.PurchaseItem(entry, ring, filter) : shop.PurchaseOffer(guid, ring);
    };
}

}  // namespace

std::string PurchaseQuestion(const std::string& name, const ShopPrice& price) {
    return Format(Localisation::GetLocaleText("gui", "purchase_confirm"), name,
                  UIConfiguration::FormatCost(price.Quantity, price.Currency));
}

void PurchaseFlow::Start(const Purchase& purchase, const Ref<IView>& view) {
    if (isPaying_ || !seller_.IsPresenting() || !context_.Session().playerManager()->GetPlayerData()) return;
    view_ = view;
    // With asksFirst the question appears even if the player cannot pay. Otherwise it is skipped,
    // and Pay goes on to the shortage.
    const bool isDue = purchase.terms.asksFirst || CanAfford(context_, purchase.price);
    if (purchase.question.empty() || !isDue) return Pay(purchase);
    popup_.Show(std::make_shared<QueryPresenter>(context_.Views(), purchase.question),
                [this, purchase](QueryPresenter& asked) {
                    if (asked.Result) Pay(purchase);
                });
}

void PurchaseFlow::TellShortage(const Purchase& purchase) {
    if (purchase.terms.alertsOfTokens && purchase.price.Currency == Currency::HToken)
        return FloatingAlert::ShowRefusal("not_enough_quilloncoins");
    ShowShortage(popup_, context_, purchase.price, [this, purchase](bool resolved) {
        if (resolved) context_.Session().playerManager()->RequestRefreshingTopBar();
        // With asksFirst the question returns even after an unresolved shortage.
        if (purchase.terms.triesAgain && (resolved || purchase.terms.asksFirst)) Start(purchase, view_);
    });
}

void PurchaseFlow::Pay(const Purchase& purchase) {
    // Checked again, as the balance may have changed while the question was open.
    if (!CanAfford(context_, purchase.price)) return TellShortage(purchase);
    if (purchase.pay) return purchase.pay();
    IShopManager& shop = *context_.Session().shopManager();
    const RewardRequest request = RequestFor(shop, purchase);
    const auto done = purchase.done ? purchase.done : [](bool) {};
    isPaying_ = true;
    if (purchase.terms.reveal == Purchase::Reveal::None) {
        if (view_) view_->Block();
        return request([this, seller = seller_.weak_from_this(), done](const std::optional<RewardResult>& goods) {
            // The flow can be a member of the seller, as in Confirmation, so nothing of this may
            // be touched until the seller is locked. The lock also keeps it alive while done runs.
            const auto alive = seller.lock();
            if (!alive) return;
            isPaying_ = false;
            if (view_) view_->Unblock(false);
            if (!seller_.IsPresenting()) return;
            if (goods) context_.Session().playerManager()->RequestRefreshingTopBar();
            done(goods.has_value());
        });
    }
    // Runs when the reveal closes; until then no other purchase can start.
    const auto closed = [this, revealed = purchase.revealed] {
        isPaying_ = false;
        if (revealed) revealed();
    };
    const GShopEntry* entry = shop.GetOffer(purchase.entry);
    if (entry && purchase.terms.reveal == Purchase::Reveal::Chest)
        ShowChestGrant(reveal_, context_, GetRewardAssetId(entry->item), request, closed);
    else
        ShowGrant(reveal_, context_, request, {.onSucceed = purchase.granted}, closed);
    // Reports that the reveal was opened, not that the goods were granted.
    done(true);
}

}  // namespace Korrund
