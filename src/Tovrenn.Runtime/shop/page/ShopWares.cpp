#include "Tovrenn.Runtime/shop/page/ShopWares.h"

#include <algorithm>

#include "Tovrenn.Contract/PlayerDocRecords.h"
#include "Tovrenn.Contract/requests/Shop.h"
#include "Tovrenn.Runtime/core/MetaCards.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/Leagues.h"
#include "Tovrenn.StaticData/Shop.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {
namespace {

std::optional<ShopWare> WareOf(EntityId entryId, EntityId leagueId, ERewardType type) {
    const auto* entry = StaticDataManager::GetEntityComponent<GShopEntry>(entryId);
    const auto* item = entry ? StaticDataManager::GetEntityComponent<GItem>(entry->item) : nullptr;
    if (!item) return std::nullopt;
    return ShopWare{.offerId = entryId,
                    .item = {type, entry->item, item->assetId, entry->GetFinalAmount(leagueId)},
                    .price = PriceOf(*entry, leagueId),
                    .nameId = item->assetId + "_name"};
}

std::optional<ShopWare> WareOf(const SpecialOffer& offer, EntityId leagueId, ERewardType type) {
    std::optional<ShopWare> ware = WareOf(offer.entity, leagueId, type);
    if (ware) ware->guid = offer.guid, ware->bought = offer.bought;
    return ware;
}

}  // namespace

std::vector<ShopWare> ChestWares(std::span<const EntityId> entries, EntityId leagueId) {
    const auto* league = StaticDataManager::GetEntityComponent<GMatchLeague>(leagueId);
    std::vector<ShopWare> wares;
    for (const EntityId id : entries) {
        std::optional<ShopWare> ware = WareOf(id, leagueId, ERewardType::chest);
        if (!ware || !(StaticDataManager::GetEntityComponent<GRandomChest>(ware->item.id) ||
                       StaticDataManager::GetEntityComponent<GCycleChest>(ware->item.id)))
            continue;
        if (league) ware->subtitleId = league->sceneAssetId + "_name";
        wares.push_back(std::move(*ware));
    }
    std::ranges::stable_sort(wares, {}, [](const ShopWare& ware) { return ware.price.Quantity; });
    return wares;
}

std::vector<ShopWare> CardWares(const SpecialOffersData& list, VideoCard video,
                                const std::function<std::optional<MetaCard>(EntityId)>& ownedCard) {
    std::vector<ShopWare> wares;
    for (std::size_t index = 0; index < list.entries.size(); index++) {
        std::optional<ShopWare> ware = WareOf(list.entries[index], list.league, ERewardType::card);
        const auto* card = ware ? StaticDataManager::GetEntityComponent<GCard>(ware->item.id) : nullptr;
        if (!card || (index == 0 && !video.isAvailable && !ware->bought)) continue;
        ware->rarity = static_cast<int>(card->rarity);
        ware->isAd = video.index == static_cast<int>(index);
        const std::optional<MetaCard> owned = ownedCard(ware->item.id);
        ware->isNewCard = !owned;
        if (owned) {
            ware->possessAmount = static_cast<int>(owned->amount);
            ware->upgradeAmount = static_cast<int>(owned->upgradeCardAmount);
            ware->level = static_cast<int>(owned->level);
        }
        wares.push_back(std::move(*ware));
    }
    std::ranges::stable_sort(
        wares, {}, [](const ShopWare& ware) { return std::tuple(!ware.isAd, ware.rarity, ware.price.Quantity); });
    return wares;
}

std::vector<ShopWare> CosmeticWares(const SpecialOffersData& list, std::span<const EntityId> owned) {
    const ERewardType type = list.type == OfferFamily::Emote ? ERewardType::emote : ERewardType::skin;
    std::vector<ShopWare> wares;
    for (const SpecialOffer& offer : list.entries) {
        std::optional<ShopWare> ware = WareOf(offer, list.league, type);
        if (!ware) continue;
        ware->bought |= std::ranges::count(owned, ware->item.id) > 0;
        ware->rarity = 1;  // default; only heroes' skins have a rarity
        if (const auto* skin = StaticDataManager::GetEntityComponent<GCardSkin>(ware->item.id)) {
            ware->rarity = static_cast<int>(skin->rarity);
            ware->subtitleId = GetRewardAssetId(skin->card) + "_name";
        }
        wares.push_back(std::move(*ware));
    }
    return wares;
}

}  // namespace Korrund
