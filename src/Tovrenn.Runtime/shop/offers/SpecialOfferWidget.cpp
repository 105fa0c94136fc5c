/*
 * Fills the artworks of special offers with price, timer, discount and items, and passes taps on
 * them up to the shop. SpecialOfferShop loads an artwork per offer through a SpecialOfferLoader,
 * and only when it has arrived looks up the SpecialOfferWidget in it, fills it and subscribes to
 * its buttons. A tap on an item goes from its slot to a signal of the widget, and from there to
 * the shop's signal of the same name. Both levels end their old subscriptions before they are
 * filled again, so that a tap is not answered twice.
 */
#include "Tovrenn.Runtime/shop/offers/SpecialOfferWidget.h"

#include "Engine/SceneFile/Element.h"
#include "FirebaseWrapper.Runtime/RemoteConfigManager.h"
#include "Tovrenn.Content/ContentInstancier.h"
#include "Tovrenn.Runtime/ui/UIConfiguration.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/Format.h"

namespace Korrund {
namespace {

using Artwork = Ref<SceneObject>;

// Chest slots take both types of chest, skin slots only items whose asset id starts with
// SideTower, and slots of other kinds take anything. An id without a GItem therefore fits neither
// a chest slot nor a skin slot.
bool FitsOfferSlot(EntityId id, ERewardType slot) {
    const auto* item = StaticDataManager::GetEntityComponent<GItem>(id);
    if (slot == ERewardType::chest) return dynamic_cast<const GChest*>(item) || dynamic_cast<const GCycleChest*>(item);
    return slot != ERewardType::skin || (item && item->assetId.starts_with("SideTower"));
}

class ArtworkOperation : public LoadingOperationOf<Artwork> {
public:
    ArtworkOperation(std::string id, bool miniature) : id_(std::move(id)), miniature_(miniature) {}

protected:
    void Update() override {
        // Update can run again while the load is under way, and the stored operation keeps it from
        // starting a second one.
        if (!loading_) {
            const auto load = miniature_ ? ContentInstancier::GetSpecialOfferMini : ContentInstancier::GetSpecialOffer;
            loading_ = load(id_, [this](SceneObject* artwork) {
                SetResult(artwork);
                // A missing artwork still finishes the operation, with a null result and an error,
                // so that nobody waits for it forever.
                if (!artwork) SetError("There is no artwork " + id_);
                SetDone();
            });
            loading_->Run();
        }
    }
    void OnDisposing() override {
        // The callback of the inner load uses this object, so the load is released before the base
        // class disposes of the rest.
        loading_ = nullptr;
        LoadingOperationOf::OnDisposing();
    }

private:
    const std::string id_;
    const bool miniature_;
    Owned<LoadingOperation> loading_;
};

}  // namespace

ELEMENT(SpecialOfferWidget);
ELEMENT(SpecialOfferLoader).Value("miniature", &SpecialOfferLoader::miniature);
ELEMENT(SpecialOfferShop);
ELEMENT(SpecialOfferMiniatureWidget);

void SpecialOfferWidget::SetOffer(const SpecialOfferData& offer) {
    timer->SetEta(offer.expirationTime);
    price->SetText(UIConfiguration::FormatCost(offer.price.Quantity, offer.price.Currency));
    if (oneTimePurchaseObj) oneTimePurchaseObj->SetActive(offer.isOneTimeOffer);
    SetItems(offer.items);
    // The load is kept in a member because its callback uses the widget, and Destroyed releases
    // it. The id is copied, as the offer may be gone when the config arrives.
    configLoading_ = ContentInstancier::GetObject<SpecialOffersConfig>(
        SpecialOffersConfig::Path, [this, id = offer.staticId](const auto& worths) {
            // A missing config and a config without this id end in the same fallback: the remote
            // flag then shows exactly one of the two objects.
            if (const auto* config = worths ? worths->GetConfigById(id) : nullptr) return SetDiscount(config->discount);
            const bool displayValue = RemoteConfigManager::GetValue<bool>("special_offers_value");
            valueObj->SetActive(displayValue);
            discountObj->SetActive(!displayValue);
        });
    configLoading_->Run();
}

void SpecialOfferWidget::SetDiscount(float discount) {
    const std::optional<int> percent = BonusPercent(discount);
    valueObj->SetActive(false);
    discountObj->SetActive(percent.has_value());
    // A percentage of 25 reads "+25%". The left-to-right mark in front keeps the plus sign on the
    // left of the number in right-to-left languages.
    if (percent) discountTxt->SetText(Format("\u200E+{0}%", *percent));
}

std::vector<SlotRow> SlotRowsOf(const std::vector<AmountTable>& bundle) {
    std::vector<SlotRow> rows;
    for (const AmountTable& row : bundle) {
        const auto* card = StaticDataManager::GetEntityComponent<GCard>(row.Item);
        // Items that are not cards have no GCard and are kept. Since legendary cards are skipped,
        // a bundle of three with one of them gives two rows, and the indices of the rows no longer
        // match those of the bundle.
        if (card && static_cast<RarityMode>(card->rarity) == RarityMode::Legendary) continue;
        rows.push_back({row.Item, static_cast<int>(row.amount), std::bind_front(FitsOfferSlot, row.Item)});
    }
    return rows;
}

void SpecialOfferWidget::SetItems(const std::vector<AmountTable>& items) {
    ofSlots_.End();
    const std::vector<SlotRow> rows = SlotRowsOf(items);
    const std::vector<ItemInfo*> slots = FillSlots(Object(), rows);
    for (std::size_t i = 0; i < rows.size(); i++) {
        // The slots run parallel to the rows, not to the items that were passed in. A row that got
        // no slot has null here.
        if (!slots[i]) continue;
        // The kind of the slot decides which signal is sent, not the type of the item. Both
        // signals are members, so the captured reference stays valid after the loop.
        auto& info = slots[i]->kind == ERewardType::chest ? onChestInfo : onCardInfo;
        ofSlots_ += slots[i]->onClick.Connect([&info, item = rows[i].item] { info(item); });
    }
}

std::shared_ptr<SpecialOfferLoader::Operation> SpecialOfferLoader::Load(const std::string& asset) {
    return std::make_shared<ArtworkOperation>(asset, miniature);
}

void SpecialOfferLoader::InitializeAsset(const Artwork& artwork) {
    artwork->SetParent(&Object());
    artwork->Place().SetLocalScale({1, 1, 1});
    artwork->Place().Fill();
}

void SpecialOfferShop::SetOffers(const std::vector<SpecialOfferData>& records) {
    // Ends the subscriptions while the old widgets still exist, and only then unloads their
    // artworks, including those in places that the new list may not need.
    ofWidgets_.End();
    for (std::size_t i = 0; i < offers.Count(); i++) offers.At(i).Unload();
    offers.Show(records, [this](SpecialOfferLoader& place, const SpecialOfferData& offer) {
        // The artwork can arrive after this method has returned, so the offer is copied into the
        // callback and does not depend on the records.
        place.LoadAsset(offer.assetId, [this, &place, offer](const Artwork& artwork) {
            auto* widget = artwork ? artwork->Get<SpecialOfferWidget>() : nullptr;
            // Hides the place when the artwork is missing or has no widget, as there would be
            // nothing to buy in it.
            if (!widget) return place.Object().SetActive(false);
            widget->SetOffer(offer);
            Connect(*widget, offer.guid);
        });
    });
}

void SpecialOfferShop::Connect(SpecialOfferWidget& widget, const std::string& guid) {
    ofWidgets_ += widget.buyBtn->onClick.Connect([this, guid] { onClickSpecialOffer(guid); });
    if (widget.tryButton) ofWidgets_ += widget.tryButton->onClick.Connect([this, guid] { onTrySpecialOffer(guid); });
    ofWidgets_ += widget.onCardInfo.Connect([this](EntityId id) { onCardInfo(id); });
    ofWidgets_ += widget.onChestInfo.Connect([this](EntityId id) { onChestInfo(id); });
}

void SpecialOfferMiniatureWidget::SetData(Time expireDate, const std::string& assetId) {
    timer->SetEta(expireDate);
    image->LoadAsset(assetId);
}

}  // namespace Korrund
