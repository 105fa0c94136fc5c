/*
 * Builds, rates and shows the packs of one currency. PacksOf collects the matching shop entries
 * and passes them to RatePacks, which measures each pack against the first one, sorts by price and
 * sets the labels. PackShop then shows a tile for each offer and reports a tap with the offer it
 * belongs to.
 */
#include "Tovrenn.Runtime/ui/shop/Packs.h"

#include <algorithm>

#include "Engine/SceneFile/Element.h"
#include "Tovrenn.Content/AssetMap.h"
#include "Tovrenn.StaticData/Shop.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/Format.h"

namespace Korrund {

ELEMENT(PackShop);
ELEMENT(PackWidget).Value("amountSign", &PackWidget::amountSign);

std::vector<ShopOffer> PacksOf(EntityId currency, std::span<const EntityId> entries, EntityId leagueId,
                               const AssetMap* shopMap) {
    std::vector<ShopOffer> packs;
    for (const EntityId id : entries) {
        const auto* entry = StaticDataManager::GetEntityComponent<GShopEntry>(id);
        if (!entry || entry->item != currency) continue;
        // Without a map or an entry in it, the pack is still sold, with no picture and an empty
        // name.
        const AssetMap::ItemConfig* look = shopMap ? shopMap->GetItemConfig(entry->assetId) : nullptr;
        packs.push_back({.offerId = id,
                         .amount = entry->GetFinalAmount(leagueId),
                         .price = PriceOf(*entry, leagueId),
                         .image = look ? look->Picture() : nullptr,
                         .nameId = look ? look->NameLocId() : ""});
    }
    RatePacks(packs);
    return packs;
}

void RatePacks(std::vector<ShopOffer>& packs) {
    if (packs.size() < 2) return;
    // The first entry sets the base rate, so this must run before the sort. A price or amount of 0
    // would make the rate useless, and the bonuses then stay as they are.
    if (const ShopOffer& base = packs.front(); base.price.Quantity > 0 && base.amount > 0) {
        const float priceOfOne = static_cast<float>(base.price.Quantity) / static_cast<float>(base.amount);
        for (ShopOffer& pack : std::span(packs).subspan(1)) {
            const int atBaseRate = static_cast<int>(static_cast<float>(pack.price.Quantity) / priceOfOne);
            // If the first pack gives 100 for 50, one unit costs 0.5. A pack of 230 for 99 would
            // be 198 at that rate, rounded to (198 + 4) / 10 * 10 = 200, so its bonus is 30.
            pack.bonus = pack.amount - (atBaseRate + 4) / 10 * 10;  // rounds to tens; 5 is rounded down
        }
    }
    // Packs with equal prices keep the order of their entries. The labels below depend on the
    // sorted order: of five packs, index 4 is the best deal and index 2 the most popular.
    std::ranges::stable_sort(packs, {}, [](const ShopOffer& pack) { return pack.price.Quantity; });
    packs.back().label = EPackLabel::best_deal;
    packs[packs.size() / 2].label = EPackLabel::most_popular;
}

void PackWidget::SetOffer(const ShopOffer& pack) {
    itemName->SetId("item", pack.nameId);
    picture->SetSprite(pack.image);
    amount->SetText(Format("{0:N0}", pack.amount) + amountSign);
    // A pack of 230 with a bonus of 30 shows 200 here.
    if (baseValue) baseValue->SetText(Format("{0:N0}", pack.amount - pack.bonus));
    priceTag->SetPrice(pack.price);
    discountGroup->SetActive(pack.bonus != 0);
    bonusValue->SetText(Format("\u200E+{0:N0}", pack.bonus));
    labels->SetState(std::string(EnumName(pack.label)));
}

void PackShop::SetOffers(const std::vector<ShopOffer>& offers) {
    packs.Show(offers, [this](PackWidget& tile, const ShopOffer& pack, Subscriptions& whileShown) {
        tile.SetOffer(pack);
        // The offer is captured by value, so the handler doesn't depend on `offers` after this
        // call.
        whileShown += tile.OnClick().Connect([this, pack] { onClickOffer(pack); });
    });
}

}  // namespace Korrund
