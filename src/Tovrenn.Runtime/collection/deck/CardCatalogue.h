#pragma once

#include <functional>
#include <map>
#include <optional>
#include <span>

#include "Tovrenn.Contract/PlayerDocRecords.h"
#include "Tovrenn.Runtime/collection/deck/CardRecord.h"

namespace Korrund {

// A record of every card of the game, owned or not, as the deck page needs it. It tells the analytics when a card is
// first unlocked and first owned.
class CardCatalogue {
public:
    struct Lists {
        CardRecord hero;
        CardRecords deck;        // in the order of the positions
        CardRecords collection;  // all others, but the heroes
    };
    struct Change {
        CardRecord card;
        bool hasNewLevel = false, wasObtained = false;
    };
    // Asks for a card, by its slot, to be put at that position.
    using AddToDeck = std::function<bool(std::uint32_t slot, std::uint32_t position)>;

    // Before he has won three matches of the training, no league unlocks anything for the player.
    explicit CardCatalogue(std::function<std::uint32_t()> trainingProgress);

    CardRecord Find(EntityId id) const;  // null when there is none
    void Merge(const MetaCardsData& owned);
    // Of ICardManager::ListenCardChanges. Nothing for what isn't about one card.
    std::optional<Change> Apply(const std::string& path, const std::string& json);

    // Both for a player of that league. Unlock never locks again, and answers what it has changed.
    void Lock(EntityId leagueId);
    CardRecords Unlock(EntityId leagueId);
    CardRecords Offer(std::span<const EntityId> shopEntries, EntityId leagueId);  // those that have got a price

    void Fill(MetaDecksData::Deck& deck, const AddToDeck& add) const;  // its empty positions, the commonest cards first
    Lists Split(const MetaDecksData::Deck& deck) const;

private:
    CardRecord MakeRecord(EntityId id);
    CardRecord FindBySlot(std::uint32_t slot) const;
    int IndexOfLeague(EntityId leagueId) const;
    int UnlockRank(EntityId leagueId) const;

    std::function<std::uint32_t()> trainingProgress_;
    std::vector<EntityId> leagueOrder_;  // by medals
    std::map<EntityId, CardRecord> cardDatas_;
    CardRecords allcards_;  // those that are shown
    CardData cardUpdateBuffer_;
};

}  // namespace Korrund
