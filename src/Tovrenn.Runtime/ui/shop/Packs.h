#pragma once

#include <span>
#include <string>
#include <vector>

#include "Corvane.Runtime/foundation/LocalizeText.h"
#include "Corvane.Runtime/ui/Rows.h"
#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Corvane.Runtime/ui/widgets/SelectorWidget.h"
#include "Engine/Drawing/Image.h"
#include "Tovrenn.Runtime/ui/shop/PriceTag.h"
#include "Tovrenn.StaticData/EntityId.h"

// Packs of a currency, of which the larger ones bring more for the price.

namespace Korrund {

struct AssetMap;

ENUM(EPackLabel, none, best_deal, most_popular)

struct ShopOffer {
    EntityId offerId = 0;  // the shop entry
    int amount = 0;
    ShopPrice price{};
    Corvane::SpritePtr image{};
    std::string nameId{};  // a row of the table "item"
    int bonus = 0;         // the part of the amount that the first pack's rate wouldn't bring
    EPackLabel label = EPackLabel::none;
};

// Those of the entries that sell that currency, rated. `shopMap` has their pictures and names.
std::vector<ShopOffer> PacksOf(EntityId currency, std::span<const EntityId> entries, EntityId leagueId,
                               const AssetMap* shopMap);
void RatePacks(std::vector<ShopOffer>& packs);  // gives them bonuses and labels, and sorts them by price

// The tile of a pack: the template PackTile.
class PackWidget : public Corvane::Component {
public:
    Corvane::Ref<Corvane::LocalizeText> itemName;
    Corvane::Ref<Corvane::Image> picture;
    Corvane::Ref<Corvane::Label> amount, bonusValue;
    Corvane::Maybe<Corvane::Label> baseValue;  // the amount without the bonus
    Corvane::Ref<PriceTag> priceTag;
    Corvane::Ref<Corvane::SceneObject> discountGroup;
    Corvane::Ref<Corvane::StateSelector> labels;
    PARTS(itemName, picture, amount, bonusValue, baseValue, priceTag, discountGroup, labels)

    std::string amountSign;  // stands behind the amount

    Corvane::SceneEvent& OnClick() const { return Object().Get<Corvane::Button>()->onClick; }
    void SetOffer(const ShopOffer& pack);
};

// The tiles of one kind of pack.
class PackShop : public Corvane::Component {
public:
    Corvane::Rows<PackWidget> packs;
    PARTS(packs)

    Corvane::Signal<const ShopOffer&> onClickOffer;

    void SetOffers(const std::vector<ShopOffer>& offers);
};

}  // namespace Korrund
