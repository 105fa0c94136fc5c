// The confirmation popups of the shop, one for each kind of item. Each fills its own view; the purchase itself is
// shared.

#include "FirebaseWrapper.Runtime/AnalyticsManager.h"
#include "Tovrenn.Content/AssetMap.h"
#include "Tovrenn.Content/ContentInstancier.h"
#include "Tovrenn.Contract/PlayerDocRecords.h"
#include "Tovrenn.Contract/requests/Collection.h"
#include "Tovrenn.Interop/Send.h"
#include "Tovrenn.Runtime/collection/Screens.h"
#include "Tovrenn.Runtime/core/ICardManager.h"
#include "Tovrenn.Runtime/core/IPlayerManager.h"
#include "Tovrenn.Runtime/core/IShopManager.h"
#include "Tovrenn.Runtime/core/MetaCards.h"
#include "Tovrenn.Runtime/shop/Screens.h"
#include "Tovrenn.Runtime/shop/buying/PopupBuy.h"
#include "Tovrenn.Runtime/shop/buying/Screens.h"
#include "Tovrenn.Runtime/ui/PictureIn.h"
#include "Tovrenn.Runtime/ui/UIConfiguration.h"
#include "Tovrenn.Runtime/ui/chests/ChestPresenter.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/Shop.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/DebugLogger.h"

namespace Korrund {
namespace {

using Reveal = Purchase::Reveal;

// Terms tell PurchaseFlow how to present the goods and how to handle a shortage. With Sequence or
// Chest the flow reports done as soon as it has opened the reveal, so the confirmation closes
// without waiting for the result.
constexpr Purchase::Terms cardTerms{.reveal = Reveal::Sequence};
// Without triesAgain the flow ends after the shortage popup, even if the player converted gems,
// and the buy button has to be pressed again.
constexpr Purchase::Terms chestTerms{.reveal = Reveal::Chest, .triesAgain = false};
constexpr Purchase::Terms emoteAndPackTerms{.reveal = Reveal::Sequence, .triesAgain = false};
constexpr Purchase::Terms heroTerms{};
// Affects prices in HToken alone: a shortage then shows a floating alert instead of a popup.
constexpr Purchase::Terms skinTerms{.alertsOfTokens = true};

// What Confirm found out about one shop entry, with the league already applied to price and
// amount. The entry is what gets bought and the item is what gets shown; guid identifies a special
// offer.
struct Ware {
    EntityId entry = 0, item = 0;
    std::string guid, assetId;  // assetId of the item
    ShopPrice price;
    int amount = 0;
};

// Adds the purchase to a popup presenter, Kind. A subclass calls Offer from OnViewOpened to
// connect its buy button; a press starts the flow, and success runs OnBought and then stops the
// popup. A purchase that fails leaves it open.
template <class Kind>
class Confirmation : public Kind {
protected:
    Confirmation(const ScreenContext& context, Ware ware, Purchase::Terms terms)
        : Kind(context), ware(std::move(ware)), terms_(terms) {}

    // Call this when the view opens.
    void Offer(Button& buyButton) {
        this->untilClosed += buyButton.onClick.Connect([this] { Buy(); });
        AnalyticsManager::LogEvent(AnalyticsManager::EventViewItem, AnalyticsManager::ParameterItemId,
                                   std::to_string(ware.entry));
    }
    // Needs a view with SetWare and buyButton. A template's member is compiled only where it is
    // used, so BuyChestPresenter, whose view names its button buyBtn, can still derive from this
    // class and call the other overload.
    void Offer(const std::string& namedAs) {
        this->view->SetWare(namedAs, ware.price);
        Offer(*this->view->buyButton);
    }
    virtual void OnBought() {}  // called just before the popup closes

    const Ware ware;
    // The Kind base is constructed before the members, so Context() can be used here.
    PurchaseFlow flow{*this, this->Context()};
    PopupSlot detail{*this};

private:
    void Buy() {
        const auto done = [this](bool bought) {
            // OnBought comes first, so that it can open its reveal while this popup has not been
            // stopped yet.
            if (bought) OnBought(), this->Stop();
        };
        // No question is passed, since this popup is itself the confirmation; Start then goes
        // straight to Pay.
        flow.Start({.entry = ware.entry, .guid = ware.guid, .price = ware.price, .terms = terms_, .done = done},
                   this->view.Get());
    }

    const Purchase::Terms terms_;
};

class BuyCardPresenter : public Confirmation<PopupPresenter<PopupBuyCard>> {
public:
    BuyCardPresenter(const ScreenContext& context, const Ware& ware) : Confirmation(context, ware, cardTerms) {}

private:
    void OnViewOpened() override {
        Offer(ware.assetId);
        view->SetCard(ware.item, ware.amount);
        // A card that the player does not own has no data, so the gauge is given 0 and 1 instead.
        const std::optional<MetaCard> owned = Session().cardManager()->GetCardData(ware.item);
        view->card->SetCopies(owned ? static_cast<int>(owned->amount) : 0,
                              owned ? static_cast<int>(owned->upgradeCardAmount) : 1);
        untilClosed += view->cardInfoButton->onClick.Connect(
            [this] { ShowCardInfo(detail, Context(), ware.item, {.withShop = false}); });
    }
};

// Chests reuse the general chest presenter, whose view has no SetWare. The price is therefore set
// separately, and the button is handed to Offer directly.
class BuyChestPresenter : public Confirmation<ChestPresenter> {
public:
    BuyChestPresenter(const ScreenContext& context, const Ware& ware) : Confirmation(context, ware, chestTerms) {}

private:
    void OnViewOpened() override {
        SetChestData(ware.item, PopupChestInfo::EChestType::shop);
        view->SetShopPrice(ware.price);
        Offer(*view->buyBtn);
    }
};

class BuyEmotePresenter : public Confirmation<PopupPresenter<PopupBuyEmote>> {
public:
    BuyEmotePresenter(const ScreenContext& context, const Ware& ware)
        : Confirmation(context, ware, emoteAndPackTerms) {}

private:
    void OnViewOpened() override {
        // The buy button gets two handlers: this one stops the preview and Offer adds the one that
        // buys. The preview stops even if the purchase then ends in a shortage.
        untilClosed += view->buyButton->onClick.Connect([this] { view->emoteWidget->StopEmote(); });
        Offer(ware.assetId);
        view->SetEmote(ware.assetId);
    }
};

class BuyGoldPresenter : public Confirmation<PopupPresenter<PopupBuyGold>> {
public:
    BuyGoldPresenter(const ScreenContext& context, const Ware& ware) : Confirmation(context, ware, emoteAndPackTerms) {
        // The map is requested in the constructor because OnViewOpened needs it for the picture.
        // Registering the load as a dependant operation ties it to the presenter.
        AddDependantOperation(ContentInstancier::GetAssetMap<AssetMap>(
            "shop", [this](std::shared_ptr<const AssetMap> map) { shopMap_ = std::move(map); }));
    }

private:
    void OnViewOpened() override {
        // Name and picture come from the shop entry rather than the item, unlike in the other
        // confirmations, so ware.assetId is not used here.
        const std::string pack = Session().shopManager()->GetOffer(ware.entry)->assetId;
        Offer(pack);
        view->packImage->SetSprite(PictureIn(shopMap_, pack));
        view->amount->SetText(UIConfiguration::FormatQuantity(ware.amount));
    }

    std::shared_ptr<const AssetMap> shopMap_;
};

// Shows a card of legendary rarity as a full figure; ConfirmationOf sends the other rarities to
// BuyCardPresenter.
class BuyHeroPresenter : public Confirmation<PopupPresenter<PopupBuyHero>> {
public:
    BuyHeroPresenter(const ScreenContext& context, const Ware& ware) : Confirmation(context, ware, heroTerms) {}

private:
    void OnViewOpened() override {
        Offer(ware.assetId);
        view->skinWidget->LoadSkin(ware.assetId);
    }
};

// Sells a hero skin, lets the player try it in training first, and after the purchase may put it
// on straight away.
class BuyHeroSkinPresenter : public Confirmation<PopupPresenter<PopupBuyHeroSkin>> {
public:
    BuyHeroSkinPresenter(const ScreenContext& context, const Ware& ware) : Confirmation(context, ware, skinTerms) {}

private:
    void OnViewOpened() override {
        Offer(ware.assetId);
        view->skinWidget->LoadSkin(ware.assetId);
        untilClosed += view->tryButton->onClick.Connect([this] { ShowTraining(detail, Context(), Hero(), SkinId()); });
    }
    void OnBought() override {
        ShowNewHero(flow.RevealSlot(), Context(), ware.assetId, true);
        ICardManager& cards = *Session().cardManager();
        const std::optional<MetaCard> hero = cards.GetCardData(Hero());
        const MetaDecksData* decks = cards.GetDeckData();
        // The skin is equipped at once only if its hero stands in the first slot of the active
        // deck. If the hero or the decks are not available, it is revealed but not equipped.
        if (hero && decks && decks->Active().slots.front() == hero->slot)
            cards.EquipSkin(SkinId(), decks->activeDeck, {});
    }
    // The skin names its hero in card. This relies on ConfirmationOf, which chooses this presenter
    // only for a GCardSkin.
    EntityId Hero() const { return StaticDataManager::GetEntityComponent<GCardSkin>(ware.item)->card; }
    std::uint32_t SkinId() const { return static_cast<std::uint32_t>(ware.item); }
};

class BuyTowerSkinPresenter : public Confirmation<PopupPresenter<PopupBuyTowerSkin>> {
public:
    BuyTowerSkinPresenter(const ScreenContext& context, const Ware& ware) : Confirmation(context, ware, skinTerms) {}

private:
    void OnViewOpened() override {
        Offer(ware.assetId);
        view->skinWidget->LoadSkin(ware.assetId);
    }
    void OnBought() override {
        ShowNewTowerSkin(flow.RevealSlot(), Context(), ware.assetId);
        // A skin that is already current needs no request. The request is kept in untilDisposed,
        // not in untilClosed like the button handlers, because the popup stops right after
        // OnBought.
        if (ware.item != Session().playerManager()->GetCurrentTowerSkin())
            untilDisposed += Send(Requests::EditTowerSkin, {static_cast<std::uint32_t>(ware.item)}, {});
    }
};

// Picks the presenter by the item's C++ type where it has one of its own, and by its Rtti value
// for emotes and tower skins. Whatever matches nothing is treated as a gold pack, so a new kind of
// item needs its own branch before the last line.
std::shared_ptr<PresenterBase> ConfirmationOf(const ScreenContext& context, const GItem& item, const Ware& ware) {
    if (const auto* card = dynamic_cast<const GCard*>(&item)) {
        if (static_cast<RarityMode>(card->rarity) == RarityMode::Legendary)
            return std::make_shared<BuyHeroPresenter>(context, ware);
        return std::make_shared<BuyCardPresenter>(context, ware);
    }
    if (dynamic_cast<const GItemStorage*>(&item)) return std::make_shared<BuyChestPresenter>(context, ware);
    if (dynamic_cast<const GCardSkin*>(&item)) return std::make_shared<BuyHeroSkinPresenter>(context, ware);
    const auto type = static_cast<EntityType>(item.Rtti);
    if (type == EntityType::Emote) return std::make_shared<BuyEmotePresenter>(context, ware);
    if (type == EntityType::TowerSkin) return std::make_shared<BuyTowerSkinPresenter>(context, ware);
    return std::make_shared<BuyGoldPresenter>(context, ware);
}

void Confirm(PopupSlot& slot, const ScreenContext& context, EntityId entryId, EntityId league, const std::string& guid,
             std::function<void()> closed) {
    const GShopEntry* entry = context.Session().shopManager()->GetOffer(entryId);
    const GItem* item = entry ? StaticDataManager::GetEntityComponent<GItem>(entry->item) : nullptr;
    if (!item) {
        LOG_ERROR("No item found for shop entry " + std::to_string(entryId));
        // Nothing will open, so the caller is told at once instead of waiting for a popup to
        // close.
        return closed ? closed() : void();
    }
    // Price and amount are fixed for this league here; the open popup does not follow later
    // changes of the entry.
    const Ware ware{entryId, entry->item, guid, item->assetId, PriceOf(*entry, league), entry->GetFinalAmount(league)};
    slot.Show(ConfirmationOf(context, *item, ware), std::move(closed));
}

}  // namespace

void ShowBuyEntry(PopupSlot& slot, const ScreenContext& context, EntityId entryId, EntityId leagueId,
                  std::function<void()> closed) {
    Confirm(slot, context, entryId, leagueId, "", std::move(closed));
}

// The league comes from the offer itself, so the caller passes none. If the offer no longer
// exists, closed runs immediately.
void ShowBuyOffer(PopupSlot& slot, const ScreenContext& context, const std::string& guid,
                  std::function<void()> closed) {
    if (const std::optional<SpecialOffer> offer = context.Session().shopManager()->GetSpecialOffer(guid))
        Confirm(slot, context, offer->entity, offer->league, guid, std::move(closed));
    else if (closed)
        closed();
}

}  // namespace Korrund
