#pragma once

#include <optional>
#include <span>

#include "Tovrenn.Runtime/core/ShopPrice.h"
#include "Tovrenn.Runtime/ui/rewards/RewardTile.h"

// What the tiles of the shop show, and how that is made of the entries and the player's lists of offers.

namespace Korrund {

struct MetaCard;
struct SpecialOffersData;

struct ShopWare {
    EntityId offerId = 0;  // the shop entry
    std::string guid{};    // empty for what is always there
    RewardTileData item{};
    ShopPrice price{};
    std::string nameId{}, subtitleId{};  // rows of the table "item"; the second names a chest's league or a skin's hero
    int rarity = 0;
    bool bought = false;

    // Of cards.
    int possessAmount = 0, upgradeAmount = 1, level = 0;
    bool isNewCard = false;   // he has none of it yet
    bool isNewOffer = false;  // its tile arrives with a motion
    bool isAd = false;        // it is given for a video
};

// Those of the entries that sell a chest, the cheapest first.
std::vector<ShopWare> ChestWares(std::span<const EntityId> entries, EntityId leagueId);

struct VideoCard {
    bool isAvailable = false;    // without a video, the first offer is left out until it is had
    std::optional<int> index{};  // in the list, once the servers have told
};
// The video's card first, then by rarity and price.
std::vector<ShopWare> CardWares(const SpecialOffersData& list, VideoCard video,
                                const std::function<std::optional<MetaCard>(EntityId)>& ownedCard);

// Emotes and skins, in the order of their list. What the player owns counts as bought.
std::vector<ShopWare> CosmeticWares(const SpecialOffersData& list, std::span<const EntityId> owned);

}  // namespace Korrund
