/*
 * Changes what a player owns, and is where gains and costs meet. Give credits items and reports
 * them in a bundle; chests among them are drawn at once and their contents credited. Take runs the
 * same changes with a negative amount, except that chests are taken out of their slots. Each
 * change is offered to one kind of item after another until one accepts it, and amounts pass
 * through Balance, which refuses to go below 0 and stops at an upper limit.
 */
#include "clientdll/economy/Giving.h"

#include <algorithm>
#include <limits>

#include "Tovrenn.Contract/clientdll.h"
#include "Tovrenn.Contract/requests/Rewards.h"
#include "Tovrenn.StaticData/Economy.h"
#include "Tovrenn.StaticData/Leagues.h"
#include "Tovrenn.StaticData/Mastery.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "clientdll/CatchUp.h"
#include "clientdll/Player.h"
#include "clientdll/Refusal.h"
#include "clientdll/World.h"
#include "clientdll/economy/Chests.h"

namespace Korrund {
namespace {

using Data = StaticDataManager;

// Balances are handed out as 32-bit signed numbers, so none may exceed this.
constexpr std::int64_t HighestBalance = std::numeric_limits<std::int32_t>::max();
// The cards must fit into the fixed array of this struct, so its length is the limit.
constexpr std::size_t MostCards = std::extent_v<decltype(DllMetaCardsData::cards)>;
constexpr std::int64_t MostChestsAtOnce = 1000;

// Like the other functions that ChangeItem tries, it returns false only if the item isn't of its
// kind.
bool ChangeCurrency(Player& player, EntityId item, std::int64_t by) {
    PlayerDoc& document = player.document;
    switch (item) {
        case Data::GoldId:
            document.gold = Balance(document.gold, by);
            return true;
        case Data::GemsId:
            document.gems = Balance(document.gems, by);
            return true;
        case Data::HTokenId:
            document.herotoken = Balance(document.herotoken, by);
            return true;
        case Data::MedalsId:
            SetMedals(player, Balance(document.medals, by));
            return true;
        case StarsId:
            // Stars stop at starUnlockCount, but a player who already has more keeps them. With a
            // limit of 10, 8 and 5 more give 10, while 12 stay 12 whatever is added.
            document.stars = std::min(Balance(document.stars, by),
                                      std::max(document.stars, Data::GetInitialTransaction()->starUnlockCount));
            return true;
        case ExperienceId:
            document.xp = Balance(document.xp, by);
            // The level is always derived anew from the experience, from the top down. If level 2
            // needs 100 and level 3 needs 250, 120 points give level 2. This also works when
            // experience is taken away.
            document.level = Data::GetMaxPlayerLevel();
            while (document.level > 0 && std::int64_t{Data::GetXpRequieredForPlayerLevel(document.level)} > document.xp)
                document.level--;
            return true;
        default:
            return false;
    }
}

bool ChangeCard(PlayerDoc& document, EntityId item, std::int64_t by) {
    if (!Data::GetEntityComponent<GCard>(item)) return false;
    const auto card = std::ranges::find(document.cards, item, &CardData::entity);
    const bool isNew = card == document.cards.end();
    // Comes before the card is added, so taking a card he doesn't own is refused and leaves no
    // empty entry.
    const auto amount = static_cast<std::uint32_t>(Balance(isNew ? 0 : card->amount, by));
    if (isNew && document.cards.size() >= MostCards) throw Refusal("the collection is full");
    // The new slot number is the count of cards so far. It stays unique because a card remains in
    // the list even when its amount falls to 0.
    if (isNew)
        document.cards.push_back({.slot = static_cast<std::uint32_t>(document.cards.size()),
                                  .entity = item,
                                  .amount = amount,
                                  .isNew = true});
    else
        card->amount = amount;
    return true;
}

// Cosmetics have no amount: the player owns one or none.
template <class Cosmetic>
bool ChangeOwned(std::vector<Cosmetic>& owned, EntityId item, std::int64_t by, Time now) {
    const std::int64_t had = std::ranges::count(owned, item, &Cosmetic::id);
    // Balance refuses to take one that he doesn't own. Taking his only one gives 0 and removes it;
    // getting one again changes nothing and keeps the first time.
    if (Balance(had, by) == 0) {
        std::erase_if(owned, [&](const Cosmetic& cosmetic) { return cosmetic.id == item; });
    } else if (had == 0) {
        owned.emplace_back().id = item;
        // Only the types derived from OwnedCosmetic record when they were received.
        if constexpr (std::derived_from<Cosmetic, OwnedCosmetic>) owned.back().time = {now.Seconds()};
    }
    return true;
}

bool ChangeCosmetic(PlayerDoc& document, EntityId item, std::int64_t by, Time now) {
    const auto is = [&](EntityType type) {
        return std::ranges::count(Data::GetEntitiesPerType(type), item, &Entity::id);
    };
    if (is(EntityType::Emote)) return ChangeOwned(document.emotes, item, by, now);
    if (is(EntityType::Avatar)) return ChangeOwned(document.avatars, item, by, now);
    if (is(EntityType::TowerSkin)) return ChangeOwned(document.towers, item, by, now);
    return Data::GetEntityComponent<GCardSkin>(item) && ChangeOwned(document.heroskins, item, by, now);
}

// A booster starts at once, or when the running one ends.
bool StartBooster(PlayerDoc& document, EntityId item, std::int64_t count, Time now) {
    if (!Data::GetEntityComponent<GMatchMasteryFeature>(item)) return false;
    if (count < 0) throw Refusal("a booster can't be taken back");
    const double duration = Data::GetHeroMatchMasteryConfig()->xpBoostDuration;
    double& start = document.mastery.value().xpboost.epoch_time;
    // Stores the start of the last booster in the row. With a duration of 3600, one started at
    // 1000 and two more given at 2000, the first of them begins at 4600 and the stored start is
    // 8200. If the last one has long ended, now is the later value and the first begins at once.
    start = std::max(start + duration, now.Seconds()) + duration * static_cast<double>(count - 1);
    return true;
}

void ChangeItem(World& world, Player& player, EntityId item, std::int64_t by) {
    if (by == 0 || ChangeCurrency(player, item, by) || ChangeCard(player.document, item, by) ||
        ChangeCosmetic(player.document, item, by, world.Now()) || StartBooster(player.document, item, by, world.Now()))
        return;
    // Kinds that other code has registered come last, so they can't take over an item handled
    // above.
    for (const ItemKind& kind : Registered<ItemKind>::All())
        if (kind.change(world, player, item, by)) return;
    throw Error(std::to_string(item) + " is nothing that a player can have");
}

void Credit(World& world, Player& player, const RewardItem& item, RewardResult& bundle) {
    if (!IsChest(item.id)) {
        ChangeItem(world, player, item.id, item.amount);
        return AddItem(bundle.items, item.id, item.amount);
    }
    if (item.amount > MostChestsAtOnce) throw Error("too many chests at once");
    for (std::uint32_t i = 0; i < item.amount; i++) {
        RewardChest chest;
        // The chest is exchanged for the one of the player's league, and the bundle names that
        // one.
        chest.id = StaticDataManager::GetChestForLeague(item.id, player.document.leagueid);
        chest.items = DrawChest(world.Dice(), chest.id, player.document.leagueid);
        for (const RewardItem& drawn : chest.items) ChangeItem(world, player, drawn.id, drawn.amount);
        bundle.chests.push_back(std::move(chest));
    }
}

void TakeChest(PlayerDoc& document, EntityId chest) {
    const auto slot = std::ranges::find(document.rewards, chest, &RewardData::entity);
    if (slot == document.rewards.end()) throw Refusal("the player doesn't have this chest");
    *slot = {.slot = slot->slot};
}

void RequireAmount(std::int64_t amount) {
    if (amount < 0) throw Error("an amount can't be below 0");
}

// SetMedals with unchanged medals finds both leagues anew.
Time KeepLeague(World&, Player& player) {
    for (const EntityId league : {player.document.leagueid, player.document.maxleagueid})
        if (!Data::GetEntityComponent<GMatchLeague>(league))  // the game no longer has it
            SetMedals(player, player.document.medals);
    return Never;
}
CATCH_UP(KeepLeague)

}  // namespace

std::int32_t Balance(std::int64_t balance, std::int64_t by) {
    if (by < 0 && balance + by < 0) throw Refusal("he has too little");
    // The gain is capped before it is added, so that the sum itself can't overflow: 2,000,000,000
    // and 500,000,000 give 2,147,483,647.
    return static_cast<std::int32_t>(std::min(balance + std::min(by, HighestBalance), HighestBalance));
}

RewardResult Give(World& world, Player& player, EntityId source, std::span<const RewardItem> items) {
    RewardResult bundle;
    bundle.id = source;
    for (const RewardItem& item : items) Credit(world, player, item, bundle);
    return bundle;
}

RewardResult Give(World& world, Player& player, EntityId item, std::int64_t amount) {
    RequireAmount(amount);
    // The cap keeps the amount within the 32 bits of the row.
    const RewardItem one[] = {{.id = item, .amount = static_cast<std::uint32_t>(std::min(amount, HighestBalance))}};
    return Give(world, player, item, one);
}

void Take(World& world, Player& player, EntityId item, std::int64_t amount) {
    RequireAmount(amount);
    if (!IsChest(item)) return ChangeItem(world, player, item, -amount);
    // Each round empties one slot, and a Refusal follows as soon as no slot holds this chest.
    for (; amount > 0; amount--) TakeChest(player.document, item);
}

// Uses the first empty slot for won chests and returns false if there is none. The chest gets no
// start time, so it is locked.
bool PutChestInSlot(Player& player, EntityId chest) {
    for (RewardData& slot : player.document.rewards)
        if (slot.slot < FreeChestSlot && !IsSet(slot.entity)) {
            slot = {.slot = slot.slot, .entity = chest};
            return true;
        }
    return false;
}

// The limit for leaving a league is lower than that for entering it.
void SetMedals(Player& player, std::int64_t medals) {
    PlayerDoc& document = player.document;
    document.medals = static_cast<std::int32_t>(std::clamp<std::int64_t>(medals, 0, HighestBalance));
    document.maxmedals = std::max(document.maxmedals, document.medals);
    const auto& ladder = Data::GetSrvSetup()->Leagues;
    const auto place = std::ranges::find(ladder, document.leagueid, &LeagueObj::League);
    // A league that is no longer on the ladder starts the search at the bottom. If the second
    // league has Progress 100 and Regress 80, a player with 90 medals stays in whichever of the
    // two he is in; at 100 he rises, and at 79 he falls.
    auto i = place == ladder.end() ? 0 : place - ladder.begin();
    while (i + 1 < std::ssize(ladder) && document.medals >= ladder[i + 1].Progress) i++;
    while (i > 0 && document.medals < ladder[i].Regress) i--;
    document.leagueid = ladder[i].League;
    // Follows the highest medals ever reached, so losing medals doesn't lower it.
    document.maxleagueid = Data::GetLeagueForMedals(document.maxmedals);
}

}  // namespace Korrund
