#pragma once

#include <string>
#include <string_view>

#include "Tovrenn.StaticData/EntityId.h"

// The lists in a player's `offers`. Each family keeps its position, and is renewed when its time is over.

namespace Korrund {

class World;
struct Player;
struct SpecialOffer;
struct SpecialOffersData;

constexpr int VideoCardIndex = 0;  // index of the card offer that is free after a video, and isn't sold

struct ListedOffer {
    SpecialOffersData* list = nullptr;
    SpecialOffer* offer = nullptr;  // null for an unknown guid
};
ListedOffer FindOffer(Player& player, const std::string& guid);
SpecialOffer* VideoCard(Player& player);  // null when there are no card offers

SpecialOffersData& OfferList(Player& player, std::string_view family);  // see OfferFamily
SpecialOffer& AddOffer(World& world, const Player& player, SpecialOffersData& list, EntityId entity);

// Starts the offer now, for its duration; a listed one starts again.
void ListSpecialOffer(World& world, Player& player, EntityId offer);

bool IsCard(EntityId item);

}  // namespace Korrund
