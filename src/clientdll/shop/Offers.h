#pragma once

#include <string>
#include <string_view>

#include "Tovrenn.StaticData/EntityId.h"

// The lists in a player's `offers`. Each family keeps its place, and renews by itself when its time has come.

namespace Korrund {

class World;
struct Player;
struct SpecialOffer;
struct SpecialOffersData;

constexpr int VideoCardIndex = 0;  // among the card offers: it is given for a video, and not sold

struct ListedOffer {
    SpecialOffersData* list = nullptr;
    SpecialOffer* offer = nullptr;  // null when he has none of that guid
};
ListedOffer FindOffer(Player& player, const std::string& guid);
SpecialOffer* VideoCard(Player& player);  // null when there are no card offers

SpecialOffersData& OfferList(Player& player, std::string_view family);  // see OfferFamily
SpecialOffer& AddOffer(World& world, const Player& player, SpecialOffersData& list, EntityId entity);

// From now on, for its duration; one that is listed already begins anew.
void ListSpecialOffer(World& world, Player& player, EntityId offer);

bool IsCard(EntityId item);

}  // namespace Korrund
