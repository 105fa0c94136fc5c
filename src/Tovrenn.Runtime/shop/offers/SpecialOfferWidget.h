#pragma once

#include "Corvane.Runtime/ui/Rows.h"
#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Tovrenn.Runtime/shop/offers/SpecialOfferData.h"
#include "Tovrenn.Runtime/ui/AssetLoader.h"
#include "Tovrenn.Runtime/ui/Countdown.h"
#include "Tovrenn.Runtime/ui/rewards/ItemInfo.h"

namespace Korrund {

std::vector<SlotRow> SlotRowsOf(const std::vector<AmountTable>& bundle);  // without heroes, who are in the artwork

// The artwork of one offer, from content/ui/specialoffers, with slots for its contents.
class SpecialOfferWidget : public Corvane::Component {
public:
    Corvane::Ref<Corvane::Label> price, valueTxt, discountTxt;
    Corvane::Ref<Countdown> timer;
    Corvane::Ref<Corvane::Button> buyBtn;
    Corvane::Maybe<Corvane::Button> tryButton;
    Corvane::Ref<Corvane::SceneObject> valueObj, discountObj;
    Corvane::Maybe<Corvane::SceneObject> oneTimePurchaseObj;
    PARTS(price, valueTxt, discountTxt, timer, buyBtn, tryButton, valueObj, discountObj, oneTimePurchaseObj)

    Corvane::Signal<EntityId> onChestInfo, onCardInfo;

    void SetOffer(const SpecialOfferData& offer);

    void Destroyed() { configLoading_ = nullptr; }

private:
    void SetItems(const std::vector<AmountTable>& items);
    void SetDiscount(float discount);

    Corvane::Subscriptions ofSlots_;
    Corvane::Owned<Corvane::LoadingOperation> configLoading_;
};

// Loads the artwork of an offer and fits it into this object, or loads its miniature.
class SpecialOfferLoader : public AssetLoader<Corvane::Ref<Corvane::SceneObject>> {
public:
    bool miniature = false;

protected:
    std::shared_ptr<Operation> Load(const std::string& asset) override;
    void InitializeAsset(const Corvane::Ref<Corvane::SceneObject>& artwork) override;
    void DisposeAsset(const Corvane::Ref<Corvane::SceneObject>& artwork) override { artwork->Destroy(); }
};

// The list of special offers in the shop. The offers' popup also uses it, with a single offer.
class SpecialOfferShop : public Corvane::Component {
public:
    Corvane::Rows<SpecialOfferLoader> offers;
    PARTS(offers)

    Corvane::Signal<const std::string&> onClickSpecialOffer, onTrySpecialOffer;  // gets the guid
    Corvane::Signal<EntityId> onCardInfo, onChestInfo;

    void SetOffers(const std::vector<SpecialOfferData>& records);

private:
    void Connect(SpecialOfferWidget& widget, const std::string& guid);

    Corvane::Subscriptions ofWidgets_;
};

// The icon of an offer on the battle page.
class SpecialOfferMiniatureWidget : public Corvane::Component {
public:
    Corvane::Ref<Countdown> timer;
    Corvane::Ref<SpecialOfferLoader> image;
    PARTS(timer, image)

    Corvane::SceneEvent& OnClick() const { return Object().Get<Corvane::Button>()->onClick; }
    void SetData(Corvane::Time expireDate, const std::string& assetId);
};

}  // namespace Korrund
