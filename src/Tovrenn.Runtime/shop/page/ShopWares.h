#pragma once

#include <optional>
#include <span>

#include "Tovrenn.Runtime/ui/rewards/RewardTile.h"
#include "Tovrenn.StaticData/ShopPrice.h"

// The data for the shop's tiles, created from the shop entries and the player's offers.

namespace Korrund {

struct MetaCard;
struct SpecialOffersData;

struct ShopWare {
    EntityId offerId = 0;  // id of the shop entry
    std::string guid{};    // empty for a permanent entry
    RewardTileData item{};
    ShopPrice price{};
    std::string nameId{}, subtitleId{};  // ids in the table "item"; `subtitleId` is a chest's league or a skin's hero
    int rarity = 0;
    bool bought = false;

    // Only for cards:
    int possessAmount = 0, upgradeAmount = 1, level = 0;
    bool isNewCard = false;   // the player doesn't have this card yet
    bool isNewOffer = false;  // the tile appears with an animation
    bool isAd = false;        // the card is free for watching a video
};

// The entries that sell a chest, the cheapest first.
std::vector<ShopWare> ChestWares(std::span<const EntityId> entries, EntityId leagueId);

struct VideoCard {
    bool isAvailable = false;    // false: hides the first offer unless it was bought
    std::optional<int> index{};  // index of the free card in the list; empty until the servers have sent it
};
// Sorted: the video's card first, then by rarity and price.
std::vector<ShopWare> CardWares(const SpecialOffersData& list, VideoCard video,
                                const std::function<std::optional<MetaCard>(EntityId)>& ownedCard);

// Emotes and skins, in the order of their list. Items that the player owns count as bought.
std::vector<ShopWare> CosmeticWares(const SpecialOffersData& list, std::span<const EntityId> owned);

}  // namespace Korrund
