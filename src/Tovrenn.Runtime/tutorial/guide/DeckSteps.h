#pragma once

#include "Tovrenn.Runtime/collection/deck/BattleDeck.h"
#include "Tovrenn.Runtime/tutorial/guide/FtueState.h"

namespace Korrund {
class PopupCardUpgrade;
class PopupHeroSelection;
}  // namespace Korrund

// The steps of the guide on the deck page. Each says what it is about, and only then follows the player.
namespace Korrund::Guide {

// From any other page the finger leads there. On it, the step is told what the page is busy with.
class DeckState : public FtueState {
protected:
    using FtueState::FtueState;

    void OnUpdate() override;
    void OnViewChanged(Corvane::IView*) override { isOnBattleDeck_ = false; }
    void End() override;
    virtual void OnStateEnter(DeckPageState state) = 0;  // anew whenever he comes back to the page
    virtual void OnStateExit(DeckPageState) {}

    Corvane::Ref<BattleDeck> deck;

private:
    void OnPageSelected(IPage& page) final;
    void SwitchState(std::optional<DeckPageState> state);

    std::optional<DeckPageState> deckState_;
    bool isOnBattleDeck_ = false;
};

// The finger shows a card, and then a button of the bar that opens over it.
class CardStep : public DeckState {
protected:
    using DeckState::DeckState;

    void OnUpdate() override;
    void OnStateEnter(DeckPageState state) override;
    void OnStateExit(DeckPageState state) override;

    virtual EntityId WantedCard() const = 0;
    virtual Corvane::Button* ButtonFor(const MetaCard& tapped) const = 0;  // null: that card won't do
    virtual void OnNoCardLeft() { Quit(); }

private:
    void UpdateHighlight();
    void OnCardEdit(EntityId cardId);

    Corvane::Subscriptions browsing_;
    bool isOnCardEdit_ = false;  // the finger is
};

class UpgradeCard : public CardStep {
public:
    UpgradeCard() : CardStep("FtueUpgradeCard") {}

private:
    void OnBegin() override;
    void OnUpdate() override;
    void OnViewChanged(Corvane::IView* active) override;
    void OnViewReady(Corvane::IView& view) override;
    EntityId WantedCard() const override { return Context().GetCardToUpgrade(); }
    Corvane::Button* ButtonFor(const MetaCard& tapped) const override;
    void OnNoCardLeft() override;

    Corvane::Ref<PopupCardUpgrade> upgrading_;
    bool hasShownDialog_ = false, isUpgraded_ = false;
};

class EquipCard : public CardStep {
public:
    EquipCard() : CardStep("FtueSelectCard") {}

private:
    void OnBegin() override;
    void OnStateEnter(DeckPageState state) override;
    void OnViewReady(Corvane::IView& view) override;
    EntityId WantedCard() const override { return Context().GetCardToEquip(); }
    Corvane::Button* ButtonFor(const MetaCard& tapped) const override;
};

// Battle is off meanwhile. Who lacks the gems is shown an offer instead, and is through too.
class BuyHero : public DeckState {
public:
    BuyHero() : DeckState("FtueBuyHero") {}

private:
    void OnBegin() override;
    void OnUpdate() override;
    void End() override;
    void OnStateEnter(DeckPageState state) override;
    void OnViewReady(Corvane::IView& view) override;
    void ShowHeroToBuy(const PopupHeroSelection& heroes);
    void ShowSpecialOffer();
    void OnCardChanged(const std::string& json);

    bool isComplete_ = false, hasHighlightedHero_ = false, hasPlayerChanged_ = false;
};

}  // namespace Korrund::Guide
