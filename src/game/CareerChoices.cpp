#include "game/CareerChoices.h"

#include <algorithm>
#include <cstdlib>
#include <vector>

#include "Tovrenn.Contract/requests/Collection.h"
#include "Tovrenn.Contract/requests/Shop.h"
#include "Tovrenn.Interop/Native.h"
#include "Tovrenn.StaticData/Economy.h"
#include "Tovrenn.StaticData/Enums.h"
#include "Tovrenn.StaticData/GoldMine.h"
#include "Tovrenn.StaticData/Leagues.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/Error.h"
#include "game/BareGame.h"

namespace Korrund {
namespace {

using Data = StaticDataManager;
using Cards = std::vector<CardData>;

const GCard& DataOf(const CardData& card) {
    return *Data::GetEntityComponent<GCard>(card.entity);
}

int PriceFor(const CardData& card) {
    return Data::GetCardUpgradeGoldAmount(card.entity, static_cast<int>(card.level));
}

// The copies for its next level; 0 for heroes and at the last level.
int CopiesFor(const CardData& card) {
    return Data::GetCardUpgradeAmount(card.entity, static_cast<int>(card.level));
}

bool HasCopies(const CardData& card) {
    return CopiesFor(card) > 0 && static_cast<int>(card.amount) >= CopiesFor(card);
}

// All cards are equally strong at their last level. He plays rare ones even when they are a little weaker.
double Appeal(const CardData& card) {
    const int rarity = DataOf(card).rarity;
    return static_cast<double>(card.level) / Data::GetCardMaxLevel(rarity) + 0.1 * rarity;
}

bool IsHero(const CardData& card) {
    return DataOf(card).rarity == static_cast<int>(RarityMode::Legendary);
}

bool CanReplace(const CardData& card, const CardData& other) {
    const auto fights = [](const GCard& one) { return one.HasTag("ground") || one.HasTag("air"); };
    const GCard &data = DataOf(card), &otherData = DataOf(other);
    return std::abs(data.commandPoints - otherData.commandPoints) <= 1 && fights(data) == fights(otherData);
}

struct Collection {
    PlayerDoc me = BareGame::Me();
    Cards deck, others, lacking;  // without heroes

    Collection() {
        const DeckData& played = me.decks.at(static_cast<std::size_t>(me.deck));
        for (const CardData& card : me.cards)
            if (!IsHero(card))
                (std::ranges::any_of(DeckData::Positions, [&](auto place) { return played.*place == card.slot; })
                     ? deck
                     : others)
                    .push_back(card);
        for (const CardObj& row : Data::GetInitialTransaction()->AvailCards)
            if (!std::ranges::count(me.cards, row.Card, &CardData::entity)) lacking.push_back({.entity = row.Card});
    }
};

// The gold that he keeps for his deck: for the cheapest upgrade that has its copies, or else for the dearest one that
// has most of them.
int GoldFor(const Cards& deck) {
    int next = 0, later = 0;
    for (const CardData& card : deck)
        if (HasCopies(card))
            next = next ? std::min(next, PriceFor(card)) : PriceFor(card);
        else if (CopiesFor(card) > 0 && card.amount >= 0.7 * CopiesFor(card))
            later = std::max(later, PriceFor(card));
    return next ? next : later;
}

// The card that he would upgrade first with so much gold; null when he can upgrade none of them.
template <class Worth>
const CardData* BestUpgrade(const Cards& cards, int gold, const Worth& worth) {
    const CardData* best = nullptr;
    for (const CardData& card : cards)
        if (HasCopies(card) && PriceFor(card) <= gold && (!best || worth(card) > worth(*best))) best = &card;
    return best;
}

// Buys copies of one of these cards, if he can also pay its next level.
bool BuyCopies(const PlayerDoc& me, const Cards& cards, int gold) {
    for (const SpecialOffersData& list : me.offers)
        for (const SpecialOffer& offer : list.entries) {
            if (list.type != OfferFamily::Card || offer.bought) continue;
            const auto& entry = *Data::GetEntityComponent<GShopEntry>(offer.entity);
            const auto card = std::ranges::find(cards, entry.item, &CardData::entity);
            if (card == cards.end() || CopiesFor(*card) == 0 || HasCopies(*card) ||
                PriceOf(entry, offer.league).Quantity + PriceFor(*card) > gold)
                continue;
            BareGame::Ask(Requests::ShopBuyOffer, offer.guid);
            if (BareGame::Me().gold < me.gold) return true;  // one of the offers isn't sold: it is free after a video
        }
    return false;
}

}  // namespace

// He asks for all that he would like; what he can't pay is refused.
void CareerChoices::BuyWhatIsNew() {
    const PlayerDoc me = BareGame::Me();
    const auto isNew = [&me](EntityId item) {
        const auto* mine = Data::GetEntityComponent<GGoldMineFeature>(item);
        return mine ? !me.goldmine.empty() && mine->fromMine == me.goldmine.front().id
                    : Data::GetEntityComponent<GCard>(item) && !std::ranges::count(me.cards, item, &CardData::entity);
    };
    for (const auto* list : {&Data::GetEntityComponent<GMatchLeague>(me.leagueid)->ShopEntries,
                             &Data::GetInitialTransaction()->ShopEntries})
        for (const ShopEntryEntry& row : *list)
            if (isNew(Data::GetEntityComponent<GShopEntry>(row.ShopEntry)->item))
                BareGame::Ask(Requests::ShopBuyFixed, {row.ShopEntry});
    if (std::ranges::count_if(me.cards, IsHero) < 4) return;
    for (const SpecialOffersData& list : me.offers)
        for (const SpecialOffer& offer : list.entries)
            if ((list.type == OfferFamily::HeroSkin || list.type == OfferFamily::TowerSkin) && !offer.bought)
                BareGame::Ask(Requests::ShopBuyOffer, offer.guid);
}

// Upgrades the deck first, the cheapest card before the others. With the gold that the deck won't need soon, he buys
// copies for it, and upgrades other cards: those that he could play first.
int CareerChoices::UpgradeCards() {
    for (int upgrades = 0;;) {
        const Collection mine;
        const int spare = mine.me.gold - GoldFor(mine.deck);
        const CardData* next =
            BestUpgrade(mine.deck, mine.me.gold, [](const CardData& card) { return -PriceFor(card); });
        if (!next) {
            if (BuyCopies(mine.me, mine.deck, spare)) continue;
            next = BestUpgrade(mine.others, spare, [&](const CardData& card) {
                const auto fits = [&](const CardData& held) { return CanReplace(card, held); };
                return Appeal(card) + std::ranges::any_of(mine.deck, fits);
            });
        }
        if (!next) {
            if (BuyCopies(mine.me, mine.others, spare) || BuyCopies(mine.me, mine.lacking, spare)) continue;
            return upgrades;
        }
        if (!NATIVE(UpgradeMetaCard)(static_cast<std::uint32_t>(next->slot))) throw Error("a card can't be upgraded");
        upgrades++;
    }
}

// Exchanges a card for a stronger one, or for one that he has played less and that is hardly weaker.
void CareerChoices::ChangeDeck() {
    const Collection mine;
    for (const CardData& card : mine.deck) daysPlayed_[card.slot]++;
    const CardData *out = nullptr, *in = nullptr;
    double best = 0;
    for (const CardData& card : mine.others)
        for (const CardData& held : mine.deck) {
            if (!CanReplace(card, held)) continue;
            const double change = daysPlayed_[card.slot] < daysPlayed_[held.slot] ? 0.08 : -0.08;
            const double gain = Appeal(card) - Appeal(held) + change;
            if (gain > best) best = gain, out = &held, in = &card;
        }
    if (!out) return;
    DataSetDeck order;
    order.deckSlot = static_cast<std::uint32_t>(mine.me.deck);
    const DeckData& deck = mine.me.decks.at(order.deckSlot);
    for (std::uint32_t index = 0; index < std::size(DeckData::Positions); index++)
        if (deck.*DeckData::Positions[index] == out->slot) order.cards.push_back({in->slot, index});
    Send(Requests::AddCardsToDeck, order);
}

}  // namespace Korrund
