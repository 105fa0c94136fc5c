// Purchases: the fixed entries of a league, and the offers in the player's lists.

#include "Tovrenn.Contract/requests/Shop.h"

#include <algorithm>

#include "Tovrenn.Contract/requests/Events.h"
#include "Tovrenn.StaticData/Shop.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "clientdll/Player.h"
#include "clientdll/Request.h"
#include "clientdll/World.h"
#include "clientdll/economy/Chests.h"
#include "clientdll/economy/Counting.h"
#include "clientdll/economy/Giving.h"
#include "clientdll/events/EventRecords.h"
#include "clientdll/shop/Offers.h"
#include "clientdll/shop/Selling.h"
#include "clientdll/wallets/Wallets.h"

namespace Korrund {
namespace {

// An upper limit: a chest that showed fewer cards gives just those.
constexpr std::size_t FortuneCardsGiven = 2;

Reply<ShopBuyFixedResponse> ShopBuyFixed(Call& call, const ShopBuyFixedBody& body) {
    Player& me = call.Me();
    ShopBuyFixedResponse answer;
    answer.id = body.id, answer.leagueId = me.document.leagueid;
    const GShopEntry& entry = ShopEntry(body.id);
    const std::string event = body.filter ? FromJson<EventFilter>(body.filter->text).eventid : "";
    const bool isForEvent = IsSoldByEvents(entry);
    // The entry must be on sale in the player's own league, whose id comes from his document and
    // not from the phone.
    Require(std::ranges::count(EntriesOfLeague(answer.leagueId), body.id) > 0);
    // An entry sold by events is judged by the event that the phone names in its filter; others
    // are judged by the player alone.
    Require(isForEvent ? WouldEventSell(call.world, me, event, entry.item) : WouldBeSold(me, entry));
    // Charged before delivery, so that a charge that throws delivers nothing.
    Charge(call.world, me, entry, answer.leagueId);
    const int amount = entry.GetFinalAmount(answer.leagueId);
    call.Announce(isForEvent ? DeliverForEvent(call.world, me, event, entry.item, amount)
                             : Deliver(call.world, me, entry.item, amount));
    return answer;
}
REQUEST(ShopBuyFixed)

// Gives some of the cards that were shown, and the chest's other contents.
RewardResult OpenFortuneChest(World& world, Player& player, EntityId chest, SpecialOffer offer) {
    Chance chance = world.Dice();
    std::vector<RewardItem> items = DrawChest(world.Dice(), chest, offer.league);
    // Cards drawn with the chest are thrown away, because the player gets some of those he was
    // shown instead.
    std::erase_if(items, [](const RewardItem& item) { return IsCard(item.id); });
    for (std::size_t given = 0; given < FortuneCardsGiven && !offer.cards.empty(); given++) {
        // A given card leaves the copy of the offer, so it can't be drawn twice. With five cards
        // shown, the first draw is among five and the second among four.
        const auto card = offer.cards.begin() + chance.Below(static_cast<std::uint32_t>(offer.cards.size()));
        AddItem(items, card->id, card->amount);
        offer.cards.erase(card);
    }
    Count(world, player, Action::OpenChest);
    // The contents are nested under the chest, and the outer items stay empty, so they aren't
    // listed twice.
    return {.id = chest, .items = {}, .chests = {{chest, Give(world, player, chest, items).items}}};
}

Reply<ShopBuyOfferResultData> ShopBuyOffer(Call& call, const std::string& guid) {
    Player& me = call.Me();
    const auto [list, listed] = FindOffer(me, guid);
    // A video card is refused here although it is in the player's lists.
    if (!listed || listed->bought || listed == VideoCard(me)) return Refused();
    // Copied, because the entry may be erased from its list below, after which listed must not be
    // used.
    const SpecialOffer offer = *listed;
    const auto* special = StaticDataManager::GetEntityComponent<GShopSpecialOffer>(offer.entity);
    const bool isFortune = list->type == OfferFamily::FortuneChest;

    ShopBuyOfferResultData answer;
    // A special offer names its shop entry; for other offers the entity is itself the id of the
    // entry.
    answer.id = special ? special->entry : offer.entity, answer.uuid = guid, answer.league = list->league;
    const GShopEntry& entry = ShopEntry(answer.id);
    // Has to come before the list is changed, so that refusing an item he owns leaves the offer in
    // place.
    if (Owns(me, entry.item)) return Refused();

    // Cards and cosmetics stay in their list, to be shown as bought.
    const bool stays = !special && !isFortune;
    if (stays)
        listed->bought = true;
    else
        std::erase_if(list->entries, [&](const SpecialOffer& other) { return other.guid == guid; });
    Charge(call.world, me, entry, offer.league);
    if (offer.entity == WalletOfferId) Mint(call.world, me, WalletItem::Crate, "RARE");
    // Offers that stay in their list scale the amount by the list's league; a special offer
    // delivers the entry's plain amount.
    call.Announce(
        isFortune ? OpenFortuneChest(call.world, me, entry.item, offer)
                  : Deliver(call.world, me, entry.item, stays ? entry.GetFinalAmount(answer.league) : entry.amount));
    return answer;
}
REQUEST(ShopBuyOffer)

Reply<AdOfferResult> GetAdsCardOfferIdx(Call& call) {
    const SpecialOffer* card = VideoCard(call.Me());
    // Without a video card the answer is "bought", the same as for one already taken.
    return AdOfferResult{.idx = VideoCardIndex, .bought = !card || card->bought};
}
REQUEST(GetAdsCardOfferIdx)

}  // namespace
}  // namespace Korrund
