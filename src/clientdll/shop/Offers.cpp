/*
 * Fills the lists of offers in a player's document and finds single offers in them. RenewOffers
 * runs as catch-up work: for each list whose time is over, it empties the list, notes the league
 * and the next renewal, and lets a draw function fill it again. The two lists of special offers
 * are created here with the others, but not renewed here. New offers go through AddOffer, which
 * stamps them with league, time and guid; FindOffer later looks them up by that guid. References
 * and pointers handed out point into the document's vectors, so adding or erasing entries can make
 * them invalid.
 */
#include "clientdll/shop/Offers.h"

#include <algorithm>

#include "Tovrenn.Contract/requests/Shop.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/Leagues.h"
#include "Tovrenn.StaticData/Shop.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "clientdll/CatchUp.h"
#include "clientdll/Player.h"
#include "clientdll/ServerNumbers.h"
#include "clientdll/World.h"
#include "clientdll/economy/Chests.h"
#include "clientdll/economy/Collection.h"
#include "clientdll/shop/Selling.h"

namespace Korrund {

// The length of cardRarities is the number of cards offered. They are drawn in this order, so the
// first rarity is that of the video card.
struct OfferNumbers {
    static constexpr auto Section = "offers";
    std::vector<RarityMode> cardRarities;  // rarity of each offered card
    // The three kinds of cosmetics share cosmeticDays, but each has its own list and renewal time.
    // A count of 0 leaves its list empty.
    std::int32_t cosmeticDays = 1, emotes = 0, heroSkins = 0, towerSkins = 0;
    FIELDS(OfferNumbers, cardRarities, cosmeticDays, emotes, heroSkins, towerSkins)
};
RECORD(OfferNumbers)

namespace {

using Data = StaticDataManager;

// The front end observes the first two by their index.
constexpr const char* familiesInOrder[] = {OfferFamily::Card,         OfferFamily::Special, OfferFamily::DynamicSpecial,
                                           OfferFamily::FortuneChest, OfferFamily::Emote,   OfferFamily::HeroSkin,
                                           OfferFamily::TowerSkin};

// The entries that sell such an item, in the order of the data.
std::vector<EntityId> EntriesSelling(const std::function<bool(const GItem& kind, EntityId item)>& isWanted) {
    std::vector<EntityId> ids;
    for (const Entity* entity : Data::GetEntitiesPerType(static_cast<EntityType>(TypeCode("GSHE")))) {
        const EntityId item = ShopEntry(entity->id).item;
        // An item without a GItem component is skipped, so isWanted can rely on its kind.
        if (const auto* kind = Data::GetEntityComponent<GItem>(item); kind && isWanted(*kind, item))
            ids.push_back(entity->id);
    }
    return ids;
}

// Removes the drawn id, so that a later draw can't repeat it. The list must not be empty;
// DrawCosmetics checks that before each call.
EntityId TakeOneOf(Chance& chance, std::vector<EntityId>& ids) {
    const EntityId id = chance.OneOf(ids);
    std::erase(ids, id);
    return id;
}

// Offers cards of the league that he lacks copies of. If there is none of a rarity, it is a rarer one, or else a more
// common one.
void DrawCards(World& world, const Player& player, SpecialOffersData& list) {
    const auto* pool = Data::GetEntityComponent<GItemCylce>(list.league);
    // Heroes are left out. A league without a pool of items matches nothing, and then no cards are
    // offered.
    std::vector<EntityId> left = EntriesSelling([&](const GItem& kind, EntityId item) {
        const auto* card = dynamic_cast<const GCard*>(&kind);
        return card && !IsHero(*card) && pool && std::ranges::count(pool->Items, item, &DropTable::Item) > 0 &&
               LacksCopies(player.document, item);
    });
    Chance chance = world.Dice();
    for (const RarityMode rarity : ServerNumbers<OfferNumbers>().cardRarities) {
        // With fewer fitting cards than rarities, the list is simply shorter.
        if (left.empty()) return;
        // Pairs compare their first part first, so any rarer card comes before any more common
        // one. For a wanted rarity of 2, a card of 2 gives (false, 0), one of 4 gives (false, 2)
        // and one of 1 gives (true, 1): the 4 is preferred to the 1.
        const auto distance = [&](EntityId id) {
            const int above = ShopEntry(id).GetRarity() - static_cast<int>(rarity);
            return std::pair(above < 0, std::abs(above));
        };
        std::vector<EntityId> fitting = left;
        // Keeps all entries that are equally near, so that chance decides among them and not the
        // order of the data.
        std::erase_if(fitting, [&, least = std::ranges::min(left, {}, distance)](EntityId id) {
            return distance(id) != distance(least);
        });
        const EntityId entry = chance.OneOf(fitting);
        std::erase(left, entry);
        AddOffer(world, player, list, entry);
    }
}

// Opens the league's chest in advance and stores its cards with the offer. Without such a chest
// the list stays empty until the next renewal.
void DrawFortuneChest(World& world, const Player& player, SpecialOffersData& list) {
    const auto* league = Data::GetEntityComponent<GMatchLeague>(list.league);
    if (!league || !IsSet(league->fortuneChest)) return;
    const auto countLacking = [&](const std::vector<DynamicCardData>& cards) {
        return std::ranges::count_if(cards, [&](const auto& card) { return LacksCopies(player.document, card.id); });
    };
    // Draws again while a card came twice, or he needs no more of it. The limit is for players and rarities with few
    // such cards.
    constexpr int MostDraws = 20;
    std::vector<DynamicCardData> best;
    // Stops at the first draw with enough lacking cards, and otherwise keeps the best one.
    for (int draw = 0; draw < MostDraws && countLacking(best) < GFortuneChest::cards; draw++) {
        std::vector<DynamicCardData> cards;
        for (const RewardItem& item : DrawChest(world.Dice(), ShopEntry(league->fortuneChest).item, list.league))
            if (IsCard(item.id)) cards.push_back({item.id, static_cast<std::int32_t>(item.amount)});
        // Draws with 1, 3 and 2 lacking cards leave the second one. A draw without any never beats
        // the empty start, so a player who lacks nothing gets no offer.
        if (countLacking(cards) > countLacking(best)) best = std::move(cards);
    }
    if (!best.empty()) AddOffer(world, player, list, league->fortuneChest).cards = std::move(best);
}

// Offers up to count cosmetics of one kind that he doesn't own; when fewer are left, he gets them
// all.
void DrawCosmetics(World& world, const Player& player, SpecialOffersData& list, int count,
                   bool (*isKind)(const GItem&)) {
    std::vector<EntityId> lacking = EntriesSelling([&](const GItem& kind, EntityId item) {
        const auto* skin = dynamic_cast<const GCardSkin*>(&kind);
        // A skin is only offered for a hero that he has or could buy in his league. The other
        // kinds aren't bound to a hero.
        return isKind(kind) && !Owns(player, item) && (!skin || CanHaveHero(player, skin->card));
    });
    for (Chance chance = world.Dice(); count > 0 && !lacking.empty(); count--)
        AddOffer(world, player, list, TakeOneOf(chance, lacking));
}

template <EntityType type>
bool IsA(const GItem& item) {
    return static_cast<EntityType>(item.Rtti) == type;
}

bool IsHeroSkin(const GItem& item) {
    return dynamic_cast<const GCardSkin*>(&item) != nullptr;
}

// Renews each list once, however long he was away.
Time RenewOffers(World& world, Player& player) {
    if (player.document.loginid.empty()) return Never;  // simulated players have no offers
    const OfferNumbers& numbers = ServerNumbers<OfferNumbers>();
    Time next = Never;
    const auto renew = [&](const char* family, int days, auto draw, auto... how) {
        SpecialOffersData& list = OfferList(player, family);
        if (list.nextupdate.epoch_time <= world.Now().Seconds()) {
            // The league has to be set before the draw, because the draw functions read it from
            // the list.
            list.entries.clear();
            list.league = player.document.leagueid;
            // Counts from the later of the two days. On day 100, a list of 1 day is renewed at the
            // start of day 101, not 24 hours after this renewal.
            list.nextupdate = {StartOfDay(std::max(Today(world), DayOf(world.Now())) + days).Seconds()};
            draw(world, player, list, how...);
        }
        // The earliest renewal of these lists is the time at which this work is due again.
        next = std::min(next, Time::FromSeconds(list.nextupdate.epoch_time));
    };
    renew(OfferFamily::Card, 1, DrawCards);
    renew(OfferFamily::FortuneChest, 1, DrawFortuneChest);
    renew(OfferFamily::Emote, numbers.cosmeticDays, DrawCosmetics, numbers.emotes, IsA<EntityType::Emote>);
    renew(OfferFamily::HeroSkin, numbers.cosmeticDays, DrawCosmetics, numbers.heroSkins, IsHeroSkin);
    renew(OfferFamily::TowerSkin, numbers.cosmeticDays, DrawCosmetics, numbers.towerSkins, IsA<EntityType::TowerSkin>);
    return next;
}
CATCH_UP(RenewOffers)

}  // namespace

// Creates whatever lists are missing, in the fixed order, before it looks for the wanted one.
// After the first call all of them exist, so later calls don't move the lists in memory.
SpecialOffersData& OfferList(Player& player, std::string_view family) {
    std::vector<SpecialOffersData>& lists = player.document.offers;
    for (const char* type : familiesInOrder)
        if (!std::ranges::count(lists, type, &SpecialOffersData::type)) lists.emplace_back().type = type;
    const auto list = std::ranges::find(lists, family, &SpecialOffersData::type);
    if (list == lists.end()) throw Error("there are no offers of the family " + std::string(family));
    return *list;
}

// The caller may fill in more through the returned reference, as DrawFortuneChest does with the
// cards, but only until the list changes.
SpecialOffer& AddOffer(World& world, const Player& player, SpecialOffersData& list, EntityId entity) {
    SpecialOffer& offer = list.entries.emplace_back();
    offer.league = player.document.leagueid;
    offer.time = {world.Now().Seconds()};
    offer.entity = entity;
    // Depends on the time, too, so that a seeded generator doesn't repeat yesterday's guid.
    offer.guid = world.Dice().For(static_cast<std::uint64_t>(world.Now().milliseconds)).Id();
    return offer;
}

// Searches the lists of all families. It doesn't check whether the offer has ended.
ListedOffer FindOffer(Player& player, const std::string& guid) {
    for (SpecialOffersData& list : player.document.offers)
        for (SpecialOffer& offer : list.entries)
            if (offer.guid == guid) return {&list, &offer};
    return {};
}

SpecialOffer* VideoCard(Player& player) {
    std::vector<SpecialOffer>& cards = OfferList(player, OfferFamily::Card).entries;
    return cards.empty() ? nullptr : &cards[VideoCardIndex];
}

// True for heroes as well, since they are cards too; IsHero tells them apart.
bool IsCard(EntityId item) {
    return Data::GetEntityComponent<GCard>(item) != nullptr;
}

}  // namespace Korrund
