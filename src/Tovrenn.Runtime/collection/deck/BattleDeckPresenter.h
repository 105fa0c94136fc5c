#pragma once

#include "Tovrenn.Runtime/collection/deck/BattleDeck.h"
#include "Tovrenn.Runtime/collection/deck/CardCatalogue.h"
#include "Tovrenn.Runtime/ui/Presenters.h"

namespace Korrund {

// Fills the deck page and keeps the active deck complete. Changes are collected and shown once a frame while the page
// is visible.
class BattleDeckPresenter : public ObserverPresenter<BattleDeck> {
public:
    explicit BattleDeckPresenter(const ScreenContext& context);

    void SetActiveDeck(int number);
    void ShowHero(EntityId id);  // shows the selection of heroes with this hero's page over it
    // Both cards are given by their slots. Returns false and changes nothing when the deck lacks the first one or the
    // servers refuse.
    bool ReplaceDeckCard(std::uint32_t deckCard, std::uint32_t collectionCard);

    // DeckSharing.cpp
    void OnShareDeck(Vec2 screenPosition);

protected:
    void Setup() override;
    void OnViewOpened() override;
    void OnDisposing() override;

private:
    ICardManager& Cards() const { return *Session().cardManager(); }
    std::optional<EntityId> League() const;  // empty without a player

    void Refresh();
    void RebuildActiveDeck();
    void PushViewData();
    void ShowHeroPortrait();
    void UpdateOffers();

    void OnCardChanged(const std::string& path, const std::string& json);
    void OnDeckChanged();
    void CheckLeague();
    void OnCardSelected(EntityId id);
    void OnTraining();
    void ShowCard(EntityId id);
    void WearSkin(EntityId heroId, std::uint32_t skinId);

    std::vector<EntityId> ShownDeck() const;   // both functions: the hero first
    std::vector<EntityId> ActiveDeck() const;  // the active deck in the servers' data
    std::uint32_t DeckFingerprint() const;
    void ReportDeckChange();

    // DeckSharing.cpp
    void OnShareDeckLink();
    void OnShareDeckWithClan();

    std::optional<CardCatalogue> catalogue_;  // set once the page was opened
    CardRecord activeHero_;
    const std::shared_ptr<CardRecords> activeDeck_ = std::make_shared<CardRecords>(),
                                       cardCollection_ = std::make_shared<CardRecords>();
    EntityId lastLeague_ = 0;
    std::uint32_t lastActiveDeck_ = 0, deckHash_ = 0;
    bool dirty_ = false, dirtyOffers_ = false, dirtySorting_ = false;
    PopupSlot popup_{*this}, tooltip_{*this}, cardInfo_{*this};
};

}  // namespace Korrund
