/*
 * Runs the match screen: it deals and shows the hand, displays energy, players and alerts, and
 * marks the hero's orders with a beacon. The setters receive the state of the match and keep what
 * later calls compare with, such as energyFull_ and the control schemes. OnUpdate polls stick,
 * keys and mouse on each frame and turns them into signals, selections and drags. The pools and
 * beacon prefabs are made in OnCreated and have to exist before anything is placed or marked.
 */
#include "Tovrenn.Runtime/match/hud/MatchWindow.h"

#include "Corvane.Runtime/foundation/Utilities.h"
#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Engine/Input/Input.h"
#include "Engine/Screen.h"
#include "Tovrenn.Runtime/match/hand/InGameCardDraggable.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {

// Starts the dealing together with the opening of the window, as a routine that runs on over the
// following frames.
class MatchWindow::DealingState : public OpeningState {
public:
    void Begin() override {
        OpeningState::Begin();
        MatchWindow& window = View<MatchWindow>();
        window.StartRoutine(window.Deal());
        window.energyBar->HideCost();
        window.board->HideScoreIn(3);
    }
};

AnimatorView::StatePtr MatchWindow::GetOpeningState() {
    return std::make_unique<DealingState>();
}

void MatchWindow::OnCreated() {
    // ReadKeys uses the back button to cancel a drag or a selection.
    allowBackButton = false;
    attackBeacon_ = Prefab("hud/attack");
    fleeBeacon_ = Prefab("hud/flee");
    placersPool_.emplace(*unitPlacer, HandSize, &playableArea->Object());
    cardPlacerPool_.emplace(*cardPlacer, HandSize, &playableArea->Object());
    consumerPool_.emplace(*energyConsumer, 1, energyConsumer->Parent());
    ConnectPlacing();
}

void MatchWindow::SetSortingOrder(int order) {
    AnimatorView::SetSortingOrder(order);
    // With order 10 the bars are at 9 and this canvas is at 8, beneath them.
    belowBars->sortingOrder = order - 2;  // the bars are at order - 1: see MatchUnitsPresenter
}

Routine MatchWindow::Deal() {
    // All cards go to the stack before the first one is dealt; in a single loop the later cards
    // would still lie in their slots while the earlier ones fly in.
    for (const auto& card : deck) {
        card->MoveOnto(*stack);
        card->Lock();
    }
    for (const auto& card : deck) {
        card->PlaceInDeck(stack);
        co_await Seconds(0.2);
    }
}

void MatchWindow::OnUpdate() {
    RetryDuePlays();
    if (heroControlScheme_ == EHeroControlScheme::joystick) onDirectHeroMovement(onScreenStick->Value());
    if (cardCanvas->IsActiveSelf()) ReadKeys();
}

void MatchWindow::ReadKeys() {
    // Key 1 stands for slot 0, key 4 for slot 3.
    for (int slot = 0; slot < HandSize; slot++)
        if (Input::KeyPressed(KeyOf(static_cast<char>('1' + slot)))) SelectCard(slot);
    if (Input::BackPressed())
        for (const auto& card : deck)
            if (card->Draggable()->IsDragging()) card->Draggable()->Cancel();
    if (selectedCardSlot_ < 0) return;
    // With the mouse a selected card follows the pointer without a pressed button, so its dragging
    // over the field is driven from here on each frame.
    const bool hasMouse = controlScheme_ == EControlScheme::mouse;
    if (Input::BackPressed() || (hasMouse && Input::RightClicked()))
        UnselectCard(selectedCardSlot_);
    else if (hasMouse && mouseOnPlayField_)
        OnCardDragPlayField(selectedCardSlot_);
}

// --- hand and energy

void MatchWindow::SetCardsData(const MatchManager::Hand& hand) {
    // The last entry of the hand is the next card; the entries before it belong to the slots of
    // the deck.
    cardsData_ = hand;
    cards->SetActive(std::ranges::any_of(hand, [](const auto& card) { return card.has_value(); }));
    for (std::size_t slot = 0; slot < deck.size(); slot++) {
        deck[slot]->SetCardData(hand[slot]);
        // SetCommandPoints reports only a change of fullness, so a card that arrives while the bar
        // is already full must be told here.
        if (energyFull_) deck[slot]->SetFull(true);
    }
    nextCard->Object().SetActive(hand.back().has_value());
    nextCard->SetCardData(hand.back());
}

void MatchWindow::SetCommandPoints(float points) {
    // Clamping cuts a surplus to exactly Capacity, which makes the equality test below reliable
    // for floats.
    commandPoints_ = std::clamp(points, 0.0f, EnergyBar::Capacity);
    energyBar->SetEnergy(commandPoints_);
    const bool wasFull = std::exchange(energyFull_, commandPoints_ == EnergyBar::Capacity);
    for (const auto& card : deck) {
        if (!card->IsActive()) continue;
        card->UpdateState(commandPoints_);
        if (energyFull_ != wasFull) card->SetFull(energyFull_);
    }
}

void MatchWindow::SetControlScheme(EControlScheme scheme) {
    controlScheme_ = scheme;
    for (const auto& card : deck) card->SetControlScheme(scheme);
}

void MatchWindow::SetHeroControlScheme(EHeroControlScheme scheme) {
    heroControlScheme_ = scheme;
    onScreenStickRoot->SetActive(scheme == EHeroControlScheme::joystick);
}

InGameCard* MatchWindow::GetCardSlot(int slot) const {
    // Null for a slot outside the hand, such as the -1 that means no selection.
    return IsInHand(slot) ? deck.at(static_cast<std::size_t>(slot)).Get() : nullptr;
}

void MatchWindow::ForceLockCards(bool locked) {
    for (const auto& card : deck) card->ForceLock(locked);
}

void MatchWindow::HighlightEnergy(bool on) {
    on ? energyBar->ShowCost(EnergyBar::Capacity) : energyBar->HideCost();
}

// --- around the field

void MatchWindow::SetOpponant(const MatchPlayerDisplay& opponant) {
    opponantName->SetPlainText(opponant.name);
    opponantClanName->SetPlainText(opponant.clanName);
    opponantClanName->Object().SetActive(!opponant.clanName.empty());
    opponant.ShowBadgeOn(*opponantClanLogo);
}

void MatchWindow::ShowAlert(std::string text, Vec2 screenPos) {
    // Switched off first, so that an alert that is still showing is activated anew with its new
    // text.
    alert->SetActive(false);
    alertLoc->SetId("gui", std::move(text));
    alert->SetActive(true);
    // Keeps the whole alert on the screen.
    const float margin = Utilities::RectTransformToScreenSpace(*alert).width / 2;
    // On a screen 1000 wide an alert of width 300 has the margin 150: x = 950 becomes 850, and 20
    // becomes 150. If the alert is wider than the screen, the outer max wins and its left edge
    // stays visible.
    screenPos.x = std::max(margin, std::min(screenPos.x, static_cast<float>(Screen::Width()) - margin));
    Utilities::SetAtScreenPosition(*alert, screenPos);
}

void MatchWindow::ConsumeEnergyAt(int energy, Vec2 screenPos) {
    EnergyConsumer& label = *consumerPool_->Pop();
    label.SetEnergy(energy);
    Utilities::SetAtScreenPosition(label.Object(), screenPos);
}

// --- orders of the hero

void MatchWindow::ClearBeacon() {
    // The field is emptied before the beacon goes back to the pool, so a second call does nothing.
    if (const auto beacon = std::exchange(activeBeacon_, nullptr)) beacon->PutInPool();
}

// There is one beacon at a time, so the old one is returned first. Callers must expect null.
AttackOrderBeacon* MatchWindow::TakeBeacon(const Prefab& kind) {
    ClearBeacon();
    activeBeacon_ = kind.Take<AttackOrderBeacon>();
    return activeBeacon_.Get();
}

void MatchWindow::ShowHeroMove(Vec3 pos) {
    if (AttackOrderBeacon* beacon = TakeBeacon(fleeBeacon_)) beacon->SetPosition(pos);
}

void MatchWindow::ShowHeroTarget(const Prefab& kind, MatchEntity& target, MatchEntity* hero) {
    if (AttackOrderBeacon* beacon = TakeBeacon(kind)) {
        beacon->SetEntity(target);
        beacon->SetHero(hero);
    }
}

// Fills the window with sample data, so that it can be shown without a match.
FAKE_PRESENTER(MatchWindow, [](MatchWindow& view) {
    MatchManager::Hand hand;
    auto place = hand.begin();
    for (const EntityId id : StaticDataManager::Cards())
        if (const auto* card = StaticDataManager::GetEntityComponent<GCard>(id); card && card->commandPoints > 0) {
            // Stops when the hand is full; with too few cards the remaining places stay empty.
            if (place == hand.end()) break;
            MatchCardData& data = (place++)->emplace();
            data.staticId = id;
            data.commandPoints = card->commandPoints;
        }
    view.SetCardsData(hand);
    view.SetCommandPoints(6.4f);
    view.ShowTeammate(true);
    // Takes four of the same cards in reverse order, which needs a hand with at least five places.
    view.teammateWidget->SetCardsData({hand[4], hand[3], hand[2], hand[1]});
    view.SetHeroControlScheme(EHeroControlScheme::joystick);
    view.board->SetState(EMatchCombatState::Normal);
    view.board->SetSpectatorCount(12);
})

}  // namespace Korrund
