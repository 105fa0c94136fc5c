#pragma once

#include "Corvane.Runtime/foundation/sound/SoundEvent.h"
#include "Corvane.Runtime/state/EnumStateMachine.h"
#include "Engine/Drawing/Image.h"
#include "Engine/Input/PointerEvent.h"
#include "Engine/SceneObject.h"
#include "Engine/Text/Label.h"
#include "Tovrenn.Match/model/MatchCardData.h"
#include "Tovrenn.Runtime/core/PlayerPreferences.h"

namespace Korrund {

class InGameCardDraggable;

ENUM(InGameActionStates, Ready, Placing, Cooldown)

// An element of the hand that can be selected and locked. Its animator has the flag "selected".
class InGameAction : public Component, public IStateMachineDriver {
public:
    IObservableStateMachine* StateMachine() override { return &stateMachine_; }
    InGameActionStates CurrentState() const { return stateMachine_.CurrentState(); }

    bool Selected() const { return selected_; }
    void SetSelected(bool selected);
    void Lock() { SetLocked(true); }
    void Unlock() { SetLocked(false); }
    virtual bool IsLocked() const { return isLocked_; }

protected:
    void SetCurrentState(InGameActionStates state);
    void UpdateInteraction();  // accepts pointers unless it is locked

    float elapsedTimeInState_ = 0;

private:
    void SetLocked(bool locked);

    EnumStateMachine<InGameActionStates> stateMachine_{"InGameAction", true, InGameActionStates::Ready};
    bool selected_ = false, isLocked_ = false;
};

// A card of the hand. It flies in from the stack, is grey while it is too expensive, and handles presses according to
// the control scheme. It rests in the middle of its parent, the slot.
class InGameCard : public InGameAction {
public:
    Ref<Image> basecard;
    Ref<Image> cooldown;  // covers the card while it is too expensive
    Ref<Label> energyCost;
    Ref<SceneObject> coverEdge;
    PARTS(basecard, cooldown, coverEdge, energyCost)

    SoundEventPtr placingSound;
    int SlotIndex = 0;

    Signal<bool> onSelect;
    Signal<> onTapped, onEnterPlayfield, onDragPlayfield, onExitPlayfield;

    void SetControlScheme(EControlScheme scheme);
    InGameCardDraggable* Draggable() const;  // null for cards that can't be played

    const std::optional<MatchCardData>& GetData() const { return data_; }
    void SetCardData(const std::optional<MatchCardData>& data);
    void PlaceInDeck(Ref<SceneObject> stack);  // the following cards also come from `stack`
    void MoveOnto(const SceneObject& stack);
    void UpdateState(float availableEnergy);
    void SetFull(bool full);  // `full`: the energy bar is full, so the card nods

    void Show() { SetHidden(false); }
    void Hide() { SetHidden(true); }
    void ForceLock(bool shouldLock);
    bool IsLocked() const override { return InGameAction::IsLocked() || hidden_ || forceLock_; }

    void Created() { cooldown->SetFill(ImageFill::Vertical, true); }
    void Started() { SetFull(isFull_); }
    void Update();
    void OnPointerDown(PointerEvent& event);
    void OnPointerUp(PointerEvent& event);
    void OnPointerClick(PointerEvent& event);
    void OnDragged();  // called by its InGameCardDraggable

private:
    void OnNewCard();
    void Enter(InGameActionStates state);
    void SetHidden(bool hidden);

    std::optional<MatchCardData> data_;
    EntityId currentCardId_ = 0;  // id of the card whose picture is shown
    EControlScheme controlScheme_ = EControlScheme::dragAndDrop;
    Ref<SceneObject> stack_;
    Vec3 from_, fromScale_;
    bool isFull_ = false, hidden_ = false, forceLock_ = false;
    bool hasPointedDown_ = false, wasSelectedWhenDown_ = false, wasDragged_ = false;
};

}  // namespace Korrund
