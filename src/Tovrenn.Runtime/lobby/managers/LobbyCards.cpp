/*
 * Gives the lobby its cards, decks, skins and hero levels, and sends the player's changes to them.
 * Cards and decks are read from MetaCache, skins and mastery from the player document, fixed
 * values from StaticDataManager. Changes go either through calls into the native library, which
 * answer at once with a bool, or as requests, some with a callback for the answer. The library
 * reports changed cards under cardsPath, and OnCardChanged passes them on to the listeners.
 */
#include "Tovrenn.Runtime/lobby/managers/LobbyCards.h"

#include <algorithm>
#include <cmath>

#include "FirebaseWrapper.Runtime/AnalyticsManager.h"
#include "Tovrenn.Contract/PlayerDoc.h"
#include "Tovrenn.Contract/requests/Collection.h"
#include "Tovrenn.Interop/DllUtil.h"
#include "Tovrenn.Interop/Native.h"
#include "Tovrenn.Runtime/core/RewardAnalytics.h"
#include "Tovrenn.Runtime/lobby/managers/MetaCache.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/Json.h"

namespace Korrund {
namespace {

const std::string cardsPath = "/game/player/cards";

void LogHeroLevel(EntityId hero, const ICardManager::MasteryProgress& before, bool purchase) {
    using Analytics = AnalyticsManager;
    const int level = before.level + 1;
    Analytics::LogEvent("herolevel_up", {{Analytics::ParameterItemId, std::to_string(hero)}, {"level", level}});
    if (!purchase) return;
    const int missing = before.xpLimit - before.xp;
    // With 250 experience missing and 100 per gem this gives 3 gems. The max keeps a rate of 0
    // from becoming the divisor.
    const double gems = std::ceil(static_cast<double>(missing) / std::max(StaticDataManager::GetXpPerGems(), 1));
    Analytics::LogEvent("herolevel_skip", {{"missing_xp", missing},
                                           {"level", level},
                                           {Analytics::ParameterItemId, std::to_string(hero)},
                                           {Analytics::ParameterPrice, static_cast<int>(gems)},
                                           {Analytics::ParameterVirtualCurrencyName, "Gems"}});
}

}  // namespace

LobbyCards::LobbyCards(const PlayerDoc& document, MetaCache& cache) : document_(document), cache_(cache) {
    listener_ = DllUtil::AddListenerToData(
        cardsPath, [this](std::string_view path, std::string_view value, bool) { OnCardChanged(path, value); });
}

// --- cards

const MetaCardsData* LobbyCards::GetCardsData() {
    return cache_.CardsData();
}

// The pointer is null while there is no card data or no card with this id. GetCardData returns a
// copy for callers that keep the card.
const MetaCard* LobbyCards::FindCard(std::uint64_t id) {
    const MetaCardsData* cards = cache_.CardsData();
    return cards ? cards->FindCardByID(id) : nullptr;
}

std::optional<MetaCard> LobbyCards::GetCardData(std::uint64_t id) {
    const MetaCard* card = FindCard(id);
    return card ? std::optional(*card) : std::nullopt;
}

// The library wants the slot, not the id, hence the lookup. An unknown card gives false without a
// call.
bool LobbyCards::UpgradeCard(std::uint64_t id) {
    const MetaCard* card = FindCard(id);
    return card && NATIVE(UpgradeMetaCard)(card->slot);
}

void LobbyCards::MarkCardAsOld(std::uint64_t id) {
    if (const MetaCard* card = FindCard(id)) Send(Requests::MarkCardAsOld, {card->slot});
}

Subscription LobbyCards::ListenCardChanges(
    std::function<void(const std::string& path, const std::string& value)> callback) {
    return onCardChanged_.Connect(std::move(callback));
}

// Listeners get one card at a time, with its index in the path. The library calls a new card "-", and may send the
// whole list.
void LobbyCards::OnCardChanged(std::string_view path, std::string_view value) {
    const auto tell = [this](const CardData& card) {
        onCardChanged_(cardsPath + "/" + std::to_string(card.slot), ToJson(card));
    };
    // A list for cardsPath itself becomes one call for each card. A card sent as
    // /game/player/cards/- with slot 7 is told as /game/player/cards/7. Other paths go on
    // unchanged.
    if (path == cardsPath)
        std::ranges::for_each(FromJson<std::vector<CardData>>(value), tell);
    else if (path.ends_with("/-"))
        tell(FromJson<CardData>(value));
    else
        onCardChanged_(std::string(path), std::string(value));
}

// --- decks

const MetaDecksData* LobbyCards::GetDeckData() {
    return cache_.DecksData();
}

// Returns copies in the order of the deck's slots. A slot without a known card is left out, so the
// result can be shorter than the deck; it is empty while decks or cards are missing.
std::vector<MetaCard> LobbyCards::GetActiveDeck() {
    const std::optional<MetaDecksData> decks = MetaCache::GetMetaDecksData();
    const std::optional<MetaCardsData> cards = MetaCache::GetMetaCardsData();
    std::vector<MetaCard> deck;
    if (!decks || !cards) return deck;
    for (const std::uint32_t slot : decks->Active().slots)
        if (const MetaCard* card = cards->FindCardBySlot(slot)) deck.push_back(*card);
    return deck;
}

bool LobbyCards::IsCardInActiveDeck(std::uint64_t id) {
    const MetaDecksData* decks = cache_.DecksData();
    const MetaCard* card = FindCard(id);
    return decks && card && std::ranges::count(decks->Active().slots, card->slot) > 0;
}

bool LobbyCards::AddCardToDeck(std::uint32_t cardSlot, std::uint32_t deckSlot, std::uint32_t deckIndex) {
    // A refused change leaves the cached decks alone; an accepted one reloads them, because
    // GetDeckData reads from there.
    if (!NATIVE(AddMetaCardToDeck)(cardSlot, deckSlot, deckIndex)) return false;
    cache_.ReloadDecksData();
    return true;
}

bool LobbyCards::SetActiveDeck(std::uint32_t deckIndex) {
    if (!NATIVE(SetMetaActiveDeck)(deckIndex)) return false;
    cache_.ReloadDecksData();
    return true;
}

Subscription LobbyCards::ListenDeckChanges(std::function<void()> callback) {
    return cache_.onDecksDataUpdated.Connect(std::move(callback));
}

// --- skins

std::uint32_t LobbyCards::GetActiveSkin(std::uint64_t cardId) {
    // Gives a skin only for the hero of the active deck. card1 holds a slot, so the card in that
    // slot is looked up first and its entity compared with cardId. Another card gets NoSkin, even
    // if a different deck has a skin for it.
    const auto active = static_cast<std::uint32_t>(document_.deck);
    if (active >= document_.decks.size()) return NoSkin;
    const auto hero = std::ranges::find(document_.cards, document_.decks[active].card1, &CardData::slot);
    return hero != document_.cards.end() && hero->entity == cardId ? GetHeroSkinForDeck(active) : NoSkin;
}

bool LobbyCards::IsCardActiveSkin(std::uint64_t cardId, std::uint64_t skinId) {
    return GetActiveSkin(cardId) == skinId;
}

std::uint32_t LobbyCards::GetHeroSkinForDeck(std::uint32_t deckIndex) {
    return deckIndex < document_.decks.size() ? static_cast<std::uint32_t>(document_.decks[deckIndex].skin1) : NoSkin;
}

bool LobbyCards::EquipSkin(std::uint32_t skinId, std::uint32_t deckSlot, Done callback) {
    const auto answered = [callback = std::move(callback)](const Verdict& verdict) {
        // The callback stays silent for a request that wasn't sent; otherwise it gets the verdict
        // as a bool.
        if (callback && verdict.kind != Verdict::NotSent) callback(static_cast<bool>(verdict));
    };
    return sender_.Send(Requests::EditHeroSkin, {skinId, deckSlot}, answered, std::to_string(deckSlot));
}

// --- mastery

std::optional<HeroMasteryData> LobbyCards::GetMasteryForCard(std::uint64_t cardId) {
    const auto* card = StaticDataManager::GetEntityComponent<GCard>(cardId);
    if (!card) return std::nullopt;
    // Mastery is looked up by matchObj rather than by the card's id. A document without mastery is
    // read as a default one.
    return document_.mastery.value_or(MasteryData()).GetHeroMasteryData(card->matchObj);
}

ICardManager::MasteryProgress LobbyCards::GetMasteryProgressForCard(std::uint64_t cardId) {
    const std::optional<HeroMasteryData> mastery = GetMasteryForCard(cardId);
    if (!mastery) return {};
    // The limit belongs to the next level: at level 2 it is what level 3 requires.
    return {mastery->lvl, mastery->xp, StaticDataManager::GetRequieredXpForMasterLevel(mastery->lvl + 1)};
}

void LobbyCards::UpgradeHeroLevel(std::uint64_t id, bool purchase,
                                  std::function<void(bool, const std::optional<RewardResult>&)> callback) {
    // Read before sending, because the document may already hold the new level when the answer
    // comes, and LogHeroLevel needs the old one.
    const MasteryProgress before = GetMasteryProgressForCard(id);
    sender_.Send(Requests::IncMasteryLevel, {id, purchase}, [=](const Outcome<RewardRPCResult>& outcome) {
        const std::optional<RewardResult> reward = outcome ? outcome.answer.First() : std::nullopt;
        if (reward) LogRewardAnalytics(*reward, "herolevels");
        // Called for a failure too, then without a reward.
        if (callback) callback(static_cast<bool>(outcome), reward);
        if (outcome) LogHeroLevel(id, before, purchase);
    });
}

}  // namespace Korrund
