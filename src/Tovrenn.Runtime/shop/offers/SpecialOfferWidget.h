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
class SpecialOfferWidget : public Component {
public:
    Ref<Label> price, valueTxt, discountTxt;
    Ref<Countdown> timer;
    Ref<Button> buyBtn;
    Maybe<Button> tryButton;
    Ref<SceneObject> valueObj, discountObj;
    Maybe<SceneObject> oneTimePurchaseObj;
    PARTS(price, valueTxt, discountTxt, timer, buyBtn, tryButton, valueObj, discountObj, oneTimePurchaseObj)

    Signal<EntityId> onChestInfo, onCardInfo;

    void SetOffer(const SpecialOfferData& offer);

    void Destroyed() { configLoading_ = nullptr; }

private:
    void SetItems(const std::vector<AmountTable>& items);
    void SetDiscount(float discount);

    Subscriptions ofSlots_;
    Owned<LoadingOperation> configLoading_;
};

// Loads the artwork of an offer and fits it into this object, or loads its miniature.
class SpecialOfferLoader : public AssetLoader<Ref<SceneObject>> {
public:
    bool miniature = false;

protected:
    std::shared_ptr<Operation> Load(const std::string& asset) override;
    void InitializeAsset(const Ref<SceneObject>& artwork) override;
    void DisposeAsset(const Ref<SceneObject>& artwork) override { artwork->Destroy(); }
};

// The list of special offers in the shop. The offers' popup also uses it, with a single offer.
class SpecialOfferShop : public Component {
public:
    Rows<SpecialOfferLoader> offers;
    PARTS(offers)

    Signal<const std::string&> onClickSpecialOffer, onTrySpecialOffer;  // gets the guid
    Signal<EntityId> onCardInfo, onChestInfo;

    void SetOffers(const std::vector<SpecialOfferData>& records);

private:
    void Connect(SpecialOfferWidget& widget, const std::string& guid);

    Subscriptions ofWidgets_;
};

// The icon of an offer on the battle page.
class SpecialOfferMiniatureWidget : public Component {
public:
    Ref<Countdown> timer;
    Ref<SpecialOfferLoader> image;
    PARTS(timer, image)

    SceneEvent& OnClick() const { return Object().Get<Button>()->onClick; }
    void SetData(Time expireDate, const std::string& assetId);
};

}  // namespace Korrund
