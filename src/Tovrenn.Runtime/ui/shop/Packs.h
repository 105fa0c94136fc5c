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
    Corvane::SpritePtr image{};
    std::string nameId{};  // id in the table "item"
    int bonus = 0;         // the amount above what the first pack's rate would give
    EPackLabel label = EPackLabel::none;
};

// The entries that sell this currency, with bonuses and labels. `shopMap` contains their pictures and names.
std::vector<ShopOffer> PacksOf(EntityId currency, std::span<const EntityId> entries, EntityId leagueId,
                               const AssetMap* shopMap);
void RatePacks(std::vector<ShopOffer>& packs);  // sets bonuses and labels, and sorts by price

// The tile of a pack: the template PackTile.
class PackWidget : public Corvane::Component {
public:
    Corvane::Ref<Corvane::LocalizeText> itemName;
    Corvane::Ref<Corvane::Image> picture;
    Corvane::Ref<Corvane::Label> amount, bonusValue;
    Corvane::Maybe<Corvane::Label> baseValue;  // amount without the bonus
    Corvane::Ref<PriceTag> priceTag;
    Corvane::Ref<Corvane::SceneObject> discountGroup;
    Corvane::Ref<Corvane::StateSelector> labels;
    PARTS(itemName, picture, amount, bonusValue, baseValue, priceTag, discountGroup, labels)

    std::string amountSign;  // appended to the amount

    Corvane::SceneEvent& OnClick() const { return Object().Get<Corvane::Button>()->onClick; }
    void SetOffer(const ShopOffer& pack);
};

// The section with the tiles of one kind of pack.
class PackShop : public Corvane::Component {
public:
    Corvane::Rows<PackWidget> packs;
    PARTS(packs)

    Corvane::Signal<const ShopOffer&> onClickOffer;

    void SetOffers(const std::vector<ShopOffer>& offers);
};

}  // namespace Korrund
