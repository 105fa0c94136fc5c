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

// Packs of a currency. Larger packs have a better price.

namespace Korrund {

struct AssetMap;

ENUM(EPackLabel, none, best_deal, most_popular)

struct ShopOffer {
    EntityId offerId = 0;  // id of the shop entry
    int amount = 0;
    ShopPrice price{};
    SpritePtr image{};
    std::string nameId{};  // id in the table "item"
    int bonus = 0;         // the amount above what the first pack's rate would give
    EPackLabel label = EPackLabel::none;
};

// The entries that sell this currency, with bonuses and labels. `shopMap` contains their pictures and names.
std::vector<ShopOffer> PacksOf(EntityId currency, std::span<const EntityId> entries, EntityId leagueId,
                               const AssetMap* shopMap);
void RatePacks(std::vector<ShopOffer>& packs);  // sets bonuses and labels, and sorts by price

// The tile of a pack: the template PackTile.
class PackWidget : public Component {
public:
    Ref<LocalizeText> itemName;
    Ref<Image> picture;
    Ref<Label> amount, bonusValue;
    Maybe<Label> baseValue;  // amount without the bonus
    Ref<PriceTag> priceTag;
    Ref<SceneObject> discountGroup;
    Ref<StateSelector> labels;
    PARTS(itemName, picture, amount, bonusValue, baseValue, priceTag, discountGroup, labels)

    std::string amountSign;  // appended to the amount

    SceneEvent& OnClick() const { return Object().Get<Button>()->onClick; }
    void SetOffer(const ShopOffer& pack);
};

// The section with the tiles of one kind of pack.
class PackShop : public Component {
public:
    Rows<PackWidget> packs;
    PARTS(packs)

    Signal<const ShopOffer&> onClickOffer;

    void SetOffers(const std::vector<ShopOffer>& offers);
};

}  // namespace Korrund
