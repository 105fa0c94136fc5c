#pragma once

#include "Tovrenn.Runtime/collection/deck/BattleDeck.h"
#include "Tovrenn.Runtime/tutorial/guide/FtueState.h"

namespace Korrund {
class PopupCardUpgrade;
class PopupHeroSelection;
}  // namespace Korrund

// The guide's steps on the deck page. Each first explains its topic in a dialog, and then follows the player.
namespace Korrund::Guide {

// On any other page, the finger points to the deck page's tab. On the deck page, the step is notified of the page's
// state.
class DeckState : public FtueState {
protected:
    using FtueState::FtueState;

    void OnUpdate() override;
    void OnViewChanged(IView*) override { isOnBattleDeck_ = false; }
    void End() override;
    virtual void OnStateEnter(DeckPageState state) = 0;  // called again each time the player returns to the page
    virtual void OnStateExit(DeckPageState) {}
    bool IsOnCards() const { return deckState_ == DeckPageState::Card; }

    Ref<BattleDeck> deck;

private:
    void OnPageSelected(IPage& page) final;
    void SwitchState(std::optional<DeckPageState> state);

    std::optional<DeckPageState> deckState_;
    bool isOnBattleDeck_ = false;
};

// The finger points to a card, and then to a button of the action bar that opens over it.
class CardStep : public DeckState {
protected:
    using DeckState::DeckState;

    void OnUpdate() override;
    void OnStateEnter(DeckPageState state) override;
    void OnStateExit(DeckPageState state) override;

    virtual EntityId WantedCard() const = 0;
    virtual Button* ButtonFor(const MetaCard& tapped) const = 0;  // null when the tapped card isn't suitable
    virtual void OnNoCardLeft() { Quit(); }

private:
    void UpdateHighlight();
    void OnCardEdit(EntityId cardId);

    Subscriptions browsing_;
    bool isOnCardEdit_ = false;  // the finger points to the action bar
    float sinceScroll_ = 0;      // seconds
};

class UpgradeCard : public CardStep {
public:
    UpgradeCard() : CardStep("FtueUpgradeCard") {}

private:
    void OnBegin() override;
    void OnUpdate() override;
    void OnViewChanged(IView* active) override;
    void OnViewReady(IView& view) override;
    EntityId WantedCard() const override { return Context().GetCardToUpgrade(); }
    Button* ButtonFor(const MetaCard& tapped) const override;
    void OnNoCardLeft() override;

    Ref<PopupCardUpgrade> upgrading_;
    bool hasShownDialog_ = false, isUpgraded_ = false;
};

class EquipCard : public CardStep {
public:
    EquipCard() : CardStep("FtueSelectCard") {}

private:
    void OnBegin() override;
    void OnStateEnter(DeckPageState state) override;
    void OnViewReady(IView& view) override;
    EntityId WantedCard() const override { return Context().GetCardToEquip(); }
    Button* ButtonFor(const MetaCard& tapped) const override;
};

// Leads to a hero, and to "Use" when the player has bought one. The Battle button is off as long as he can buy a hero
// and hasn't. A player without enough gems gets an offer instead, which also completes the step, or may play.
class BuyHero : public DeckState {
public:
    BuyHero() : DeckState("FtueBuyHero") {}

private:
    void OnBegin() override;
    void OnUpdate() override;
    void End() override;
    void OnStateEnter(DeckPageState state) override;
    void OnViewReady(IView& view) override;
    bool IsInUse() const;  // the player leads with the hero that he has bought
    bool CanPayFor(EntityId hero) const;
    void ShowHero(const PopupHeroSelection& heroes);
    void ShowSpecialOffer();
    void OnCardChanged(const std::string& json);

    EntityId bought_ = NoEntity;
    bool isComplete_ = false, wasToldOfShortage_ = false, hasPlayerChanged_ = false;
};

}  // namespace Korrund::Guide
