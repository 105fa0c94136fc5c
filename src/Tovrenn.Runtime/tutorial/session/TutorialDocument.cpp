/*
 * Rebuilds the tutorial's document by replaying what the player has done. The rebuild starts from
 * fixed values and the starting cards, then applies the chests, the card upgrade, the decks and
 * the deck change. The order matters: the upgrade looks at the copies counted after the chests,
 * and the decks are filled according to the number of cards at that moment.
 */
#include "Tovrenn.Runtime/tutorial/session/TutorialDocument.h"

#include <algorithm>

#include "Corvane.Runtime/foundation/System.h"
#include "Tovrenn.Runtime/tutorial/match/TutorialManager.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "Tovrenn.StaticData/TutorialRoad.h"
#include "base/Error.h"
#include "base/Json.h"

namespace Korrund {
namespace {

using Data = StaticDataManager;

constexpr int chestSlotCount = 6, deckCount = 5;

void ReplayUpgrade(PlayerDoc& document) {
    document.gold = std::max(document.gold - TutorialRoad::UpgradeGold, 0);
    for (CardData& card : document.cards) {
        if (card.amount < TutorialRoad::UpgradeCopies) continue;
        // The postfix increment passes the level before the upgrade: a card at level 0 asks for
        // the XP of 0 and ends at level 1.
        document.xp += Data::GetCardUpgradeXpAmount(card.entity, static_cast<int>(card.level++));
        card.amount = 0;
    }
}

// Fills the positions in order with indexes into the player's cards: with 5 cards, the first five
// positions get 0 to 4 and later ones get NoCard.
DeckData GetDefaultDeckWithSlot(int slot, std::size_t cardCount) {
    DeckData deck{.slot = slot, .skin1 = 0};
    for (std::size_t index = 0; const auto position : DeckData::Positions) {
        deck.*position = index < cardCount ? index : DeckData::NoCard;
        index++;
    }
    return deck;
}

// Needs the decks to exist already, because it edits the first one. A deck holds indexes and not
// entity ids, so the card is equipped only if it really is the tenth.
void ReplayDeckChange(PlayerDoc& document) {
    constexpr std::size_t tenthCard = 9;
    if (document.cards.size() > tenthCard && document.cards[tenthCard].entity == TutorialRoad::EquippedCard)
        document.decks.front().card6 = tenthCard;
}

}  // namespace

PlayerDoc LoadPlayerDoc(KeptFile& file) {
    PlayerDoc stored;
    file.Read([&](const std::string& text) { stored = FromJson<PlayerDoc>(text); });
    return stored;
}

PlayerDoc RebuildPlayerDoc(const PlayerDoc& stored) {
    PlayerDoc document;
    document.name = stored.name;
    document.dbid = "training";
    document.leagueid = TutorialRoad::League;
    document.profile = ProfilData{.web3avatar = "", .avatar = "00", .country = System::GetCountryCode()};
    document.mastery.emplace();
    for (const EntityId card : TutorialRoad::StartingCards)
        document.cards.push_back(
            {.slot = static_cast<std::uint32_t>(document.cards.size()), .entity = card, .amount = 1});
    for (int slot = 0; slot < chestSlotCount; slot++) document.rewards.push_back({.slot = slot});

    const TutorialData& progress = document.tutorial.emplace(stored.tutorial.value_or(TutorialData()));
    // A later step proves that the visit is over; during the visit itself only the achievement
    // tells. For Lobby00 (1), step 2 is enough, while step 1 needs the achievement.
    const auto hasDone = [&](ETutorialStep visit, const std::string& achievement) {
        return progress.step > visit || std::ranges::count(progress.achievements, achievement) > 0;
    };
    // Pairs Lobby00 with training 0 and Lobby01 with training 1; the counter rises only after the
    // reward has been looked up. At step 3 the first chest is granted, and the second waits in the
    // first slot until "FtueOpenChest_1" is achieved.
    for (std::uint32_t training = 0; const ETutorialStep visit : {Lobby00, Lobby01}) {
        const RewardData chest = TutorialManager::GetTrainingReward(training);
        if (hasDone(visit, "FtueOpenChest_" + std::to_string(training++)))
            GrantChest(document, chest.entity);
        else if (progress.step == visit)
            document.rewards.front() = chest;
    }
    if (hasDone(Lobby00, "FtueUpgradeCard")) ReplayUpgrade(document);
    for (int slot = 0; slot < deckCount; slot++)
        document.decks.push_back(GetDefaultDeckWithSlot(slot, document.cards.size()));
    if (hasDone(Lobby01, "FtueSelectCard")) ReplayDeckChange(document);
    return document;
}

void GrantChest(PlayerDoc& document, EntityId chestId, const CardGranted& onCard) {
    const auto* chest = Data::GetEntityComponent<GChest>(chestId);
    if (!chest) throw Error("The game's data has no chest " + std::to_string(chestId));
    for (const auto& [item, amount] : chest->Items) {
        if (item == Data::GoldId) document.gold += amount;
        if (item == Data::GemsId) document.gems += amount;
        if (item == Data::HTokenId) document.herotoken += amount;
        if (!Data::GetEntityComponent<GCard>(item)) continue;
        std::vector<CardData>& cards = document.cards;
        // For a card he lacks, this is the size before the push, which is then the new card's
        // index.
        const auto slot = static_cast<std::uint32_t>(std::ranges::find(cards, item, &CardData::entity) - cards.begin());
        const bool isHisFirst = slot == cards.size();
        if (isHisFirst) cards.push_back({.slot = slot, .entity = item});
        cards[slot].amount += static_cast<std::uint32_t>(amount);
        // The reference points into the vector, so a later new card can invalidate it; `onCard`
        // must not keep it.
        if (onCard) onCard(cards[slot], isHisFirst);
    }
}

}  // namespace Korrund
