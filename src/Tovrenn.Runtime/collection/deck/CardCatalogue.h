#pragma once

#include <functional>
#include <map>
#include <optional>
#include <span>

#include "Tovrenn.Contract/PlayerDocRecords.h"
#include "Tovrenn.Runtime/collection/deck/CardRecord.h"

namespace Korrund {

// A record of every card of the game, owned or not, for the deck page. It reports to analytics when a card is unlocked
// or owned for the first time.
class CardCatalogue {
public:
    struct Lists {
        CardRecord hero;
        CardRecords deck;        // in the order of the deck's positions
        CardRecords collection;  // all other cards except heroes
    };
    struct Change {
        CardRecord card;
        bool hasNewLevel = false, wasObtained = false;
    };
    // Requests that the card in `slot` be put at `position`.
    using AddToDeck = std::function<bool(std::uint32_t slot, std::uint32_t position)>;

    // Before the player has won three matches of the training, no league unlocks cards.
    explicit CardCatalogue(std::function<std::uint32_t()> trainingProgress);

    CardRecord Find(EntityId id) const;  // null for an unknown card
    void Merge(const MetaCardsData& owned);
    // Applies a change from ICardManager::ListenCardChanges. Returns nothing when it isn't about a single card.
    std::optional<Change> Apply(const std::string& path, const std::string& json);

    // Both for a player of that league. Unlock never locks a card again, and returns the changed cards.
    void Lock(EntityId leagueId);
    CardRecords Unlock(EntityId leagueId);
    CardRecords Offer(std::span<const EntityId> shopEntries, EntityId leagueId);  // returns those that now have a price

    void Fill(MetaDecksData::Deck& deck, const AddToDeck& add) const;  // fills empty positions, common cards first
    Lists Split(const MetaDecksData::Deck& deck) const;

private:
    CardRecord MakeRecord(EntityId id);
    CardRecord FindBySlot(std::uint32_t slot) const;
    int IndexOfLeague(EntityId leagueId) const;
    int UnlockRank(EntityId leagueId) const;

    std::function<std::uint32_t()> trainingProgress_;
    std::vector<EntityId> leagueOrder_;  // sorted by medals
    std::map<EntityId, CardRecord> cardDatas_;
    CardRecords allcards_;  // the cards that are shown
    CardData cardUpdateBuffer_;
};

}  // namespace Korrund
