/*
 * Chooses which of the player's cosmetics are in use: emotes, the skin of a deck's hero and the
 * tower. Each request checks the choice against what the player owns or may use for free, and only
 * then stores it in the document. A refused choice leaves the earlier one in place.
 */
#include <algorithm>
#include <set>

#include "Tovrenn.Contract/requests/Collection.h"
#include "Tovrenn.StaticData/Economy.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "clientdll/Player.h"
#include "clientdll/Request.h"
#include "clientdll/economy/Collection.h"

namespace Korrund {
namespace {

constexpr std::size_t EmotePlaces = 8;

Reply<> EditEmoteDeck(Call& call, const std::vector<std::uint64_t>& deck) {
    PlayerDoc& me = call.Me().document;
    const auto isOwned = [&](std::uint64_t id) { return std::ranges::count(me.emotes, id, &EmoteData::id) > 0; };
    // A set drops repeated ids, so it is smaller than the deck if an emote appears twice.
    const bool hasOneTwice = std::set(deck.begin(), deck.end()).size() < deck.size();
    // Fewer than eight emotes, or none at all, are accepted.
    if (deck.size() > EmotePlaces || hasOneTwice || !std::ranges::all_of(deck, isOwned)) return Refused();
    me.emotedeck = deck;
    return Accepted();
}
REQUEST(EditEmoteDeck)

Reply<> EditHeroSkin(Call& call, const EditHeroSkinBody& body) {
    PlayerDoc& me = call.Me().document;
    DeckData& deck = DeckNumber(me, body.deckSlot);
    const auto* skin = StaticDataManager::GetEntityComponent<GCardSkin>(body.id);
    // The skin must belong to the card that now lies in the deck's first place, and the player
    // must own it.
    const bool fits = skin && skin->card == CardInSlot(me, deck.card1).entity &&
                      std::ranges::count(me.heroskins, body.id, &SkinData::id) > 0;
    // NoSkin is always allowed, so that a skin can be taken off again.
    if (!fits && body.id != DeckData::NoSkin) return Refused();
    deck.skin1 = body.id;
    return Accepted();
}
REQUEST(EditHeroSkin)

Reply<> EditTowerSkin(Call& call, const EditTowerSkinBody& body) {
    PlayerDoc& me = call.Me().document;
    // Free towers are allowed without being among the player's own, and so is the standard one.
    const bool isFree =
        std::ranges::count(StaticDataManager::GetInitialTransaction()->FreeTowers, body.id, &GTower::Tower);
    if (body.id != body.Standard && !isFree && !std::ranges::count(me.towers, body.id, &TowerData::id))
        return Refused();
    me.towerid = body.id;
    return Accepted();
}
REQUEST(EditTowerSkin)

}  // namespace
}  // namespace Korrund
