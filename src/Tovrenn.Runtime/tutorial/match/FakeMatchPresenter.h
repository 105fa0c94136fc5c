#pragma once

#include "Tovrenn.Runtime/tutorial/match/FakeMatchScreens.h"

namespace Corvane {
class SimpleGridArea;
}

namespace Korrund {

// The match window for a FakeMatchManager: hand, energy and the hero's orders, but no clock, stars or exit button. It
// also loads, opens and closes the health bars and speech bubbles.
class FakeMatchPresenter : public Presenter<MatchWindow>, public IFakeMatchPresenter {
public:
    explicit FakeMatchPresenter(FakeMatchManager& manager);

    void OnUpdate() override;
    void RefreshDeck();
    void SetInteractable(bool interactable);
    void SetShowCards(bool shown);
    void Say(const MatchEntity& entity, const std::string& sentence) { chatPresenter_->Say(entity, sentence); }
    void MarkAsHero(MatchEntity& entity) override { unitsPresenter_->MarkAsHero(entity); }

protected:
    void Setup() override;
    void OnViewOpened() override;
    void OnViewClosed() override;
    void OnDisposing() override;
    virtual void OnClickPlayableArea(Vec2 screenPos);

    FakeMatchManager& matchManager;

private:
    void OnDirectHeroMovement(Vec2 move);
    void OnControlledEntityChanged();
    void ShowOrder(const MatchTitanAttributes& order);

    const std::shared_ptr<FakeMatchChatPresenter> chatPresenter_;
    const std::shared_ptr<FakeMatchUnitsPresenter> unitsPresenter_;
    Subscription heroOrders_;
    bool cardsVisible_ = true, isBlocking_ = false;
};

// The window of a training. It shows hints, and moves the hero only when and where the scenario allows it.
class TutorialMatchPresenter : public FakeMatchPresenter {
public:
    explicit TutorialMatchPresenter(FakeMatchManager& manager);

    const std::shared_ptr<FakeMatchFtuePresenter> ftuePresenter;

    void SetPlayableArea(SimpleGridArea* area) { playableArea_ = area; }  // null allows the whole screen
    void ShowDropCardAtPos(int cardSlot, Vec3 worldPos);                  // all other cards are locked
    void HideDropCard();

private:
    void Setup() override;
    void OnViewOpened() override;
    void OnViewClosed() override;
    void OnClickPlayableArea(Vec2 screenPos) override;
    bool IsPlayable(Vec2 screenPos) const;

    Ref<SimpleGridArea> playableArea_;
};

}  // namespace Korrund
