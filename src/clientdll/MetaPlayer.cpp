/*
 * Turns a player's document into the fixed-size native records and into texts that show whether
 * those records have changed. Each Fill joins the stored numbers with the static game data of the
 * entities they name. The text pointers in the records are borrowed from the document's strings or
 * from the static data, so a record must be filled again once the document's strings change.
 * MetaDigest::Of reuses the first Fill for the numbers and serialises the other parts directly
 * from the document.
 */
#include "clientdll/MetaPlayer.h"

#include <algorithm>

#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/Json.h"
#include "clientdll/Player.h"

namespace Korrund {
namespace {

// Stops negative numbers from wrapping around: -5 becomes 0, not 4294967291.
std::uint32_t Unsigned(std::int32_t number) {
    return static_cast<std::uint32_t>(std::max(number, 0));
}

}  // namespace

void Fill(const Player& player, DllMetaPlayerData& record) {
    const PlayerDoc& document = player.document;
    // At the last level, or above it, there is no further threshold to look up, so nextLevelXp
    // becomes 0.
    const bool isLastLevel = document.level >= StaticDataManager::GetMaxPlayerLevel();
    record = {.loginId = document.loginid.c_str(),
              .playerId = document.dbid.c_str(),
              .name = document.name.c_str(),
              .owner = Unsigned(document.id),
              .level = Unsigned(document.level),
              .xp = Unsigned(document.xp),
              .gold = Unsigned(document.gold),
              .gems = Unsigned(document.gems),
              .medals = Unsigned(document.medals),
              .maxmedals = Unsigned(document.maxmedals),
              .stars = Unsigned(document.stars),
              .prevLevelXp = StaticDataManager::GetXpRequieredForPlayerLevel(document.level),
              .nextLevelXp = isLastLevel ? 0 : StaticDataManager::GetXpRequieredForPlayerLevel(document.level + 1),
              .initId = static_cast<std::uint32_t>(document.initId),
              .leagueId = static_cast<std::uint32_t>(document.leagueid),
              .towerId = static_cast<std::uint32_t>(document.towerid),
              .isViolent = player.violent};
}

void Fill(const Player& player, DllMetaCardsData& record) {
    record.numCards = 0;
    for (const CardData& card : player.document.cards) {
        // The record has a fixed capacity. Cards beyond it are dropped in document order. Entries
        // from numCards on keep their old contents, so readers must go by numCards.
        if (record.numCards == std::extent_v<decltype(record.cards)>) return;
        // Null when the entity has no GCard; the card is still listed then, with an empty assetId
        // and zeros for rarity and cmdPoints.
        const auto* data = StaticDataManager::GetEntityComponent<GCard>(card.entity);
        const int level = static_cast<int>(card.level);
        record.cards[record.numCards++] = {
            .assetId = data ? data->assetId.c_str() : "",
            .staticId = card.entity,
            .level = card.level,
            .rarity = data ? Unsigned(data->rarity) : 0,
            .amount = card.amount,
            .slot = card.slot,
            .cmdPoints = data ? Unsigned(data->commandPoints) : 0,
            .upgradeCardAmount = Unsigned(StaticDataManager::GetCardUpgradeAmount(card.entity, level)),
            .upgradeGoldAmount = Unsigned(StaticDataManager::GetCardUpgradeGoldAmount(card.entity, level)),
            .upgradeXpAmount = Unsigned(StaticDataManager::GetCardUpgradeXpAmount(card.entity, level)),
            .isNew = card.isNew};
    }
}

void Fill(const Player& player, DllMetaDecksData& record) {
    const std::vector<DeckData>& decks = player.document.decks;
    // Writes every deck of the record, also those that the document lacks, so that no old card
    // stays in a slot. Positions holds pointers to members, and index i picks the i-th card of a
    // deck.
    for (std::size_t deck = 0; deck < std::extent_v<decltype(record.decks)>; deck++)
        for (std::size_t i = 0; i < std::size(DeckData::Positions); i++)
            record.decks[deck].cardSlots[i] = static_cast<std::uint32_t>(
                deck < decks.size() ? decks[deck].*DeckData::Positions[i] : DeckData::NoCard);
    record.activeDeck = Unsigned(player.document.deck);
}

void Fill(const Player& player, DllMetaRewardsData& record) {
    const std::vector<RewardData>& slots = player.document.rewards;
    for (std::size_t i = 0; i < std::extent_v<decltype(record.rewards)>; i++) {
        // A copy, which ends with this pass of the loop. Only numbers may be taken from it; the
        // assetId pointer comes from the static data instead. Slots are matched by their index in
        // the list, not by their `slot` member.
        const RewardData slot = i < slots.size() ? slots[i] : RewardData();
        const auto* chest = StaticDataManager::GetEntityComponent<GItem>(slot.entity);
        record.rewards[i] = {.assetId = chest ? chest->assetId.c_str() : "",
                             .staticId = chest ? slot.entity : 0,
                             .creationDate = slot.time,
                             .consumeCooldown = chest ? chest->consumeCooldown : 0,
                             .isLocked = chest && slot.time == 0,
                             .isPremium = false};
    }
}

// Includes the data that the front end reads from the document after each notice: hero tokens, skins, the queue of
// chests.
MetaDigest MetaDigest::Of(const Player& player) {
    const PlayerDoc& document = player.document;
    DllMetaPlayerData numbers;
    Fill(player, numbers);
    // Addresses can change while the texts stay the same, and would then look like a change. The
    // name is appended as text below; the two identifiers are left out of the comparison.
    numbers.loginId = numbers.playerId = numbers.name = nullptr;
    return {.cards = ToJson(document.cards),
            .player = std::string(reinterpret_cast<const char*>(&numbers), sizeof numbers) + document.name +
                      ToJson(std::array{document.herotoken, document.seasons ? document.seasons->medals : 0}),
            .decks = ToJson(document.decks) + std::to_string(document.deck),
            .rewards = ToJson(document.rewards) + ToJson(document.rewardqueue)};
}

}  // namespace Korrund
