/*
 * Keeps one shared record for each known card and answers which cards are locked, on offer, in a
 * deck or in the collection. The constructor makes the records from static data, Merge adds what
 * the player owns, and Apply carries in later changes. Lock, Offer, Fill and Split test ownership,
 * so they need a Merge first to see the player's cards. The returned lists hold the same records,
 * so a later change shows in lists that were handed out before.
 */
#include "Tovrenn.Runtime/collection/deck/CardCatalogue.h"

#include <algorithm>
#include <cctype>

#include "Corvane.Runtime/foundation/DeviceKeys.h"
#include "FirebaseWrapper.Runtime/AnalyticsManager.h"
#include "Tovrenn.StaticData/DataExtensions.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/Shop.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/Error.h"
#include "base/Json.h"

namespace Korrund {
namespace {

constexpr std::uint32_t trainingMatches = 3;

// `key`: the preference that marks this card as reported.
void LogOncePerCard(const std::string& event, const MetaCard& card, const std::string& key) {
    // Lock marks open cards as unlocked again whenever it runs, so this check keeps the event to
    // once per card.
    if (Preferences::GetInt(key) != 0) return;
    AnalyticsManager::LogEvent(event, AnalyticsManager::ParameterItemId, std::to_string(card.staticId));
    Preferences::SetInt(key, 1);
}

void MarkUnlocked(MetaCard& card) {
    card.locked = false;
    LogOncePerCard("card_unlocked", card, DeviceKeys::CardUnlocked(card.staticId));
}

void MarkPossessed(const MetaCard& card) {
    LogOncePerCard("card_possessed", card, DeviceKeys::CardPossessed(card.staticId));
}

bool IsPathOfACard(std::string_view path) {
    constexpr std::string_view cards = "/game/player/cards/";
    // Only the first character after the prefix is tested: /game/player/cards/17 passes,
    // /game/player/cards/ alone doesn't. Without the prefix the index means nothing, but the test
    // of `at` comes first.
    const std::size_t at = path.find(cards), index = at + cards.size();
    return at != path.npos && index < path.size() && std::isdigit(static_cast<unsigned char>(path[index]));
}

void SetLevel(MetaCard& card, int level) {
    card.level = level;
    if (IsHero(card)) return;
    const EntityId id = card.staticId;
    card.upgradeCardAmount = static_cast<std::uint32_t>(StaticDataManager::GetCardUpgradeAmount(id, level));
    card.upgradeGoldAmount = static_cast<std::uint32_t>(StaticDataManager::GetCardUpgradeGoldAmount(id, level));
    card.upgradeXpAmount = static_cast<std::uint32_t>(StaticDataManager::GetCardUpgradeXpAmount(id, level));
}

bool IsIn(const MetaDecksData::Deck& deck, const MetaCard& card) {
    // Empty deck positions and fresh records both hold NoCard. Without the test of ownership an
    // unowned card would seem to be in a deck with gaps and vanish from the collection.
    return IsOwned(card) && std::ranges::count(deck.slots, card.slot) > 0;
}

}  // namespace

CardCatalogue::CardCatalogue(std::function<std::uint32_t()> trainingProgress)
    : trainingProgress_(std::move(trainingProgress)),
      leagueOrder_(StaticDataManager::Leagues().begin(), StaticDataManager::Leagues().end()) {
    // Sorted before the records are made, because MakeRecord stores the index of the card's league
    // in this order.
    std::ranges::stable_sort(leagueOrder_, {}, StaticDataManager::GetMedalForLeague);
    for (const EntityId id : StaticDataManager::Cards())
        if (CardRecord card = MakeRecord(id)) allcards_.push_back(std::move(card));
}

// The record enters cardDatas_ only; a caller that wants it in the lists adds it to allcards_
// itself. Returns null without static card data.
CardRecord CardCatalogue::MakeRecord(EntityId id) {
    const auto* data = StaticDataManager::GetEntityComponent<GCard>(id);
    if (!data) return nullptr;
    auto card = std::make_shared<MetaCard>();
    card->assetId = data->assetId;
    card->staticId = id;
    card->cmdPoints = static_cast<std::uint32_t>(data->commandPoints);
    card->rarity = static_cast<RarityMode>(data->rarity);
    card->type = GetDisplayType(*data);
    card->preventInteraction = trainingProgress_() < trainingMatches;
    card->leagueIndex = IndexOfLeague(StaticDataManager::GetLeagueIdForCard(id));
    card->slot = MetaDecksData::NoCard;
    return cardDatas_[id] = card;
}

CardRecord CardCatalogue::Find(EntityId id) const {
    const auto found = cardDatas_.find(id);
    return found == cardDatas_.end() ? nullptr : found->second;
}

CardRecord CardCatalogue::FindBySlot(std::uint32_t slot) const {
    const auto found = std::ranges::find(allcards_, slot, &MetaCard::slot);
    // NoCard must not match, or an empty position would find the first card without a slot.
    return slot == MetaDecksData::NoCard || found == allcards_.end() ? nullptr : *found;
}

// --- owned cards

void CardCatalogue::Merge(const MetaCardsData& owned) {
    for (const MetaCard& his : owned.cards) {
        CardRecord card = Find(his.staticId);
        if (!card && (card = MakeRecord(his.staticId))) allcards_.push_back(card);
        if (!card) continue;
        card->isNew = his.isNew;
        card->level = his.level;
        card->amount = his.amount;
        card->slot = his.slot;
        card->upgradeCardAmount = his.upgradeCardAmount;
        card->upgradeGoldAmount = his.upgradeGoldAmount;
        card->upgradeXpAmount = his.upgradeXpAmount;
        if (IsOwned(*card)) MarkPossessed(*card);
    }
}

std::optional<CardCatalogue::Change> CardCatalogue::Apply(const std::string& path, const std::string& json) {
    if (!IsPathOfACard(path)) return std::nullopt;
    try {
        ReadJson(json, cardUpdateBuffer_);
    } catch (const Error&) {
        return std::nullopt;
    }
    const CardData& update = cardUpdateBuffer_;
    CardRecord card = Find(update.entity);
    if (!card && !(card = MakeRecord(update.entity))) return std::nullopt;

    const auto level = static_cast<int>(update.level);
    // Compared before the record is changed below. A different slot counts as obtained: a fresh
    // record holds NoCard, so an update with slot 12 sets wasObtained.
    const Change change{card, level != card->level, update.slot != card->slot};
    card->amount = update.amount;
    card->isNew = update.isNew;
    // A card just obtained needs its upgrade costs even at an unchanged level, since MakeRecord
    // doesn't fill them in.
    if (change.hasNewLevel || change.wasObtained) SetLevel(*card, level);
    if (change.wasObtained) {
        MarkUnlocked(*card);
        MarkPossessed(*card);
        card->slot = update.slot;
    }
    return change;
}

// --- obtainable cards

int CardCatalogue::IndexOfLeague(EntityId leagueId) const {
    const auto found = std::ranges::find(leagueOrder_, leagueId);
    return found == leagueOrder_.end() ? -1 : static_cast<int>(found - leagueOrder_.begin());
}

int CardCatalogue::UnlockRank(EntityId leagueId) const {
    // With two wins the rank is -1, so a card of league index 0 stays locked. At rank 2 the
    // indexes 0 to 2 are open. A card whose league isn't listed has index -1 and is never locked
    // by its league.
    return trainingProgress_() < trainingMatches ? -1 : IndexOfLeague(leagueId);
}

void CardCatalogue::Lock(EntityId leagueId) {
    const int rank = UnlockRank(leagueId);
    for (const CardRecord& card : allcards_) {
        card->locked = !IsOwned(*card) && card->leagueIndex > rank;
        if (!card->locked) MarkUnlocked(*card);
    }
}

CardRecords CardCatalogue::Unlock(EntityId leagueId) {
    const int rank = UnlockRank(leagueId);
    CardRecords unlocked;
    for (const CardRecord& card : allcards_) {
        if (!card->locked || card->leagueIndex > rank) continue;
        MarkUnlocked(*card);
        unlocked.push_back(card);
    }
    return unlocked;
}

CardRecords CardCatalogue::Offer(std::span<const EntityId> shopEntries, EntityId leagueId) {
    CardRecords offered;
    for (const EntityId entryId : shopEntries) {
        const auto* entry = StaticDataManager::GetEntityComponent<GShopEntry>(entryId);
        const CardRecord card = entry ? Find(entry->item) : nullptr;
        if (!card || IsOwned(*card)) continue;
        card->price = PriceOf(*entry, leagueId);
        card->offerId = entryId;
        offered.push_back(card);
    }
    return offered;
}

// --- decks

void CardCatalogue::Fill(MetaDecksData::Deck& deck, const AddToDeck& add) const {
    CardRecords candidates;
    for (const CardRecord& card : allcards_)
        if (IsOwned(*card) && !IsHero(*card) && !IsIn(deck, *card)) candidates.push_back(card);
    std::ranges::stable_sort(candidates, {}, &MetaCard::rarity);
    auto next = candidates.begin();
    for (std::uint32_t position = 1; position < deck.slots.size() && next != candidates.end(); position++) {
        if (deck.slots[position] != MetaDecksData::NoCard) continue;
        // A candidate is used up even when add refuses it, and the position then stays empty. For
        // slots 4, 9, NoCard, 11, NoCard and candidates 20 and 21, position 2 gets 20 and position
        // 4 gets 21. Position 0 is the hero's and is never filled.
        const std::uint32_t slot = (*next++)->slot;
        if (add(slot, position)) deck.slots[position] = slot;
    }
}

CardCatalogue::Lists CardCatalogue::Split(const MetaDecksData::Deck& deck) const {
    Lists lists;
    lists.hero = FindBySlot(deck.slots.front());
    // Empty positions leave no gap in lists.deck, so a card's index there doesn't tell its
    // position.
    for (const std::uint32_t slot : std::span(deck.slots).subspan(1))
        if (CardRecord card = FindBySlot(slot)) lists.deck.push_back(std::move(card));
    for (const CardRecord& card : allcards_)
        if (!IsHero(*card) && !IsIn(deck, *card)) lists.collection.push_back(card);
    return lists;
}

}  // namespace Korrund
