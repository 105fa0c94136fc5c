/*
 * Runs a card in the player's hand: its contents, its flight from the deck, its cooldown while
 * energy is short, and its selection by pointer. New data leads through OnNewCard() to
 * PlaceInDeck(), which starts the flight that Update() moves and ends. Changes of state go through
 * Enter(), which keeps the lock, the grey picture and the animator in step with the state. Pointer
 * events don't select the card themselves but emit onSelect, onTapped and onDragPlayfield, and the
 * control scheme decides which.
 */
#include "Tovrenn.Runtime/match/hand/InGameCard.h"

#include <numbers>

#include "Corvane.Runtime/foundation/sound/SoundManager.h"
#include "Corvane.Runtime/ui/pointer/RaycastTarget.h"
#include "Engine/Animation/Animator.h"
#include "Engine/Canvas.h"
#include "Engine/Engine.h"
#include "Engine/SceneFile/Element.h"
#include "Tovrenn.Runtime/match/hand/InGameCardDraggable.h"
#include "Tovrenn.Runtime/ui/GreyScale.h"
#include "Tovrenn.Runtime/ui/cards/CardRenderer.h"

namespace Korrund {

void InGameAction::SetSelected(bool selected) {
    selected_ = selected;
    if (auto* animator = Object().Get<Animator>()) animator->SetBool(GenerateNameHash("selected"), selected);
}

void InGameAction::SetCurrentState(InGameActionStates state) {
    // The time restarts with each state, and Update() measures the flight by it.
    elapsedTimeInState_ = 0;
    stateMachine_.SetCurrentState(state);
}

void InGameAction::SetLocked(bool locked) {
    isLocked_ = locked;
    UpdateInteraction();
}

void InGameAction::UpdateInteraction() {
    if (auto* group = Object().Get<CanvasGroup>()) group->interactable = !IsLocked();
    if (auto* target = Object().Get<RaycastTarget>()) target->raycastTarget = !IsLocked();
}

// --- contents

void InGameCard::SetControlScheme(EControlScheme scheme) {
    controlScheme_ = scheme;
    // With the mouse, cards are selected by clicks and not dragged.
    if (InGameCardDraggable* draggable = Draggable()) draggable->SetEnabled(scheme != EControlScheme::mouse);
}

InGameCardDraggable* InGameCard::Draggable() const {
    return Object().Get<InGameCardDraggable>();
}

void InGameCard::SetCardData(const std::optional<MatchCardData>& data) {
    data_ = data;
    const EntityId before = std::exchange(currentCardId_, data ? data->staticId : 0);
    // The same card is dealt again only if it was hidden. Empty data resets the id to 0 without
    // touching the picture, so the same card counts as new afterwards.
    if (data && (before != currentCardId_ || hidden_)) OnNewCard();
}

void InGameCard::OnNewCard() {
    energyCost->SetText(std::to_string(data_->commandPoints));
    basecard->SetSprite(CardRenderer::GetCard(data_->staticId));
    // Does nothing while no stack is known; the contents are then set without a flight.
    PlaceInDeck(stack_);
}

void InGameCard::PlaceInDeck(Ref<SceneObject> stack) {
    if (!stack) return;
    stack_ = std::move(stack);
    if (Draggable()) Draggable()->Cancel();
    Show();
    Enter(InGameActionStates::Ready);  // ends a flight that is still running, before the card is moved
    // Must come before the state Placing, which takes the flight's starting point from the current
    // position and scale.
    MoveOnto(*stack_);
    Enter(InGameActionStates::Placing);
    if (SoundManager* sounds = SoundManager::Instance(); sounds && placingSound) sounds->PlayEvent(placingSound);
}

void InGameCard::MoveOnto(const SceneObject& stack) {
    Object().Place().SetPosition(stack.Place().Position());
    Object().Place().SetLocalScale(stack.Place().LocalScale());
}

void InGameCard::UpdateState(float availableEnergy) {
    // A flight isn't interrupted by energy; the first update after it chooses the state.
    if (!data_ || CurrentState() == InGameActionStates::Placing) return;
    const auto cost = static_cast<float>(data_->commandPoints);
    if (availableEnergy < cost) {
        // With 3 of 5 energy, 0.6 is gathered: the cover fills the remaining 0.4, and its edge
        // lies at 0.6. A free card doesn't get here unless the energy is negative.
        const float gathered = availableEnergy / cost;
        cooldown->SetFillAmount(1 - gathered);
        coverEdge->Place().SetAnchors({0, gathered}, {1, gathered});
    }
    // The cover above is updated on each call, but Enter() returns at once if the state is the
    // same.
    Enter(availableEnergy < cost ? InGameActionStates::Cooldown : InGameActionStates::Ready);
}

void InGameCard::Enter(InGameActionStates state) {
    if (state == CurrentState()) return;
    Transform& place = Object().Place();
    if (CurrentState() == InGameActionStates::Placing) {
        Unlock();
        // Leaving the flight puts the card exactly into its slot, even when it is cut short.
        place.SetLocalPosition({});
        place.SetLocalScale({1, 1, 1});
    }
    SetCurrentState(state);
    SetGreyScale(*basecard, state == InGameActionStates::Cooldown);
    cooldown->Object().SetActive(state == InGameActionStates::Cooldown);
    if (state == InGameActionStates::Placing) {
        Lock();
        from_ = place.LocalPosition();
        fromScale_ = place.LocalScale();
    }
    if (auto* animator = Object().Get<Animator>(); animator && state != InGameActionStates::Cooldown)
        animator->SetTrigger(GenerateNameHash(state == InGameActionStates::Ready ? "Ready" : "Normal"));
}

void InGameCard::Update() {
    constexpr float flight = 0.35f;  // seconds
    elapsedTimeInState_ += Clock::DeltaTime();
    if (CurrentState() != InGameActionStates::Placing) return;
    if (elapsedTimeInState_ >= flight) return Enter(InGameActionStates::Ready);
    // A quarter of a sine wave, fast at first and slow at the end. Halfway through, the value is
    // about 0.71, so 0.29 of the distance is left.
    const float part = std::sin(elapsedTimeInState_ / flight * std::numbers::pi_v<float> / 2);
    Object().Place().SetLocalPosition(from_ * (1 - part));
    Object().Place().SetLocalScale(fromScale_ + (Vec3{1, 1, 1} - fromScale_) * part);
}

void InGameCard::SetFull(bool full) {
    isFull_ = full;
    auto* animator = Object().Get<Animator>();
    if (!animator) return;
    animator->SetLayerOn(1, full);
    // Slot 0 starts at 0.6 of the animation, slot 1 at 0.45 and slot 2 at 0.3, so higher slots nod
    // later.
    if (full) animator->Play(GenerateNameHash("Nod"), 1, 0.6f - 0.15f * static_cast<float>(SlotIndex));  // one by one
}

void InGameCard::SetHidden(bool hidden) {
    hidden_ = hidden;
    // The object stays active and is made transparent, so its state goes on being updated.
    Object().GetOrAdd<CanvasGroup>().alpha = hidden ? 0 : 1;
    UpdateInteraction();
}

void InGameCard::ForceLock(bool shouldLock) {
    forceLock_ = shouldLock;
    UpdateInteraction();
}

// --- pointers

void InGameCard::OnPointerDown(PointerEvent&) {
    if (Draggable()) Draggable()->OnPressed();
    if (controlScheme_ == EControlScheme::mouse) return;
    // Has to be read before onSelect, whose listeners may change the selection. OnPointerUp()
    // needs the earlier value to tell a second tap from the first.
    wasSelectedWhenDown_ = Selected();
    if (!Selected()) onSelect(true);
    hasPointedDown_ = true;
    wasDragged_ = false;
}

void InGameCard::OnPointerUp(PointerEvent& event) {
    // The press is used up even if the card is no longer selected, so a later release without a
    // press does nothing.
    if (!std::exchange(hasPointedDown_, false) || !Selected()) return;
    if (controlScheme_ == EControlScheme::selectAndPlay) {
        const bool missedField = event.dragging && Draggable() && !Draggable()->IsOnField();
        // A card that was already selected is deselected by a tap. A newly selected one stays
        // selected after a tap, and loses the selection if it was dragged and released off the
        // field.
        if (wasSelectedWhenDown_ ? event.canClick && !event.dragging : missedField) onSelect(false);
        return;
    }
    // The tap is reported while the card is still selected; the selection ends afterwards.
    if (controlScheme_ == EControlScheme::dragOrTap && !wasDragged_) onTapped();
    onSelect(false);
}

void InGameCard::OnPointerClick(PointerEvent&) {
    if (controlScheme_ == EControlScheme::mouse) onSelect(!Selected());
}

void InGameCard::OnDragged() {
    // Keeps OnPointerUp() from taking the end of this drag for a tap.
    wasDragged_ = true;
    if (Draggable()->IsOnField()) onDragPlayfield();
}

ELEMENT(InGameCard).Value("placingSound", &InGameCard::placingSound);

}  // namespace Korrund
