#pragma once

#include <array>

#include "Corvane.Runtime/ui/AnimatorView.h"
#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Engine/Text/Label.h"
#include "Tovrenn.Runtime/collection/TileMotions.h"
#include "Tovrenn.Runtime/collection/emotes/EmoteCollection.h"

namespace Korrund {

using EmoteDeck = std::array<std::optional<EmoteTileData>, 8>;

ENUM(EmoteSlotState, editing, normal)

// One place of the emote deck. It is chosen by a tap on it or on its emote, or by a drop.
class EmoteSlot : public Component, public IStateMachineDriver {
public:
    Ref<EmoteWidget> widget;
    PARTS(widget)

    Signal<bool> onSlotSelected;  // true when chosen by a drop

    void SetEmote(const std::optional<EmoteTileData>& data);
    void SetIsEditing(bool editing);
    EnumStateMachine<EmoteSlotState>* StateMachine() override { return &stateMachine_; }

    void Created();

private:
    EnumStateMachine<EmoteSlotState> stateMachine_{"EmoteSlot", false, EmoteSlotState::editing};
    Subscriptions choices_;
};

// The emote deck, with the other emotes below it. The player selects an emote, lifts it with the selector's button, and
// puts it into a slot by a tap or by dragging.
class PopupEmoteDeck : public AnimatorView {
public:
    std::vector<Ref<EmoteSlot>> slots;
    Ref<EmoteCollection> collectionWidget;
    Ref<SmoothScroll> scrollrect;
    Ref<SceneObject> selector, editingHint;
    Ref<EmoteWidget> selectorWidget, emoteDragger;
    Ref<Button> btnSelect;
    Ref<Label> collectionCount;
    PARTS(slots, collectionWidget, scrollrect, selector, editingHint, selectorWidget, emoteDragger, btnSelect,
          collectionCount)

    // Called before an emote is put into a slot. To accept, it must call Show() and return true.
    std::function<bool(EntityId emoteId, int deckSlot)> equipEmote;

    void Show(const EmoteDeck& deck, std::vector<EmoteTileData> collection);
    using AnimatorView::Show;
    void Rest();  // resets the selection, the lifted emote and the playing emote

    void Back() override;
    void OnPointerDown(PointerEvent&);

protected:
    void OnCreated() override;

private:
    void SelectEmote(EntityId emoteId);
    void Deselect();
    void StopDeck();
    void SetEditing(bool editing);
    Routine Lift();
    void OnSlotSelected(int index, bool byDrop);
    Routine Validate(int slot, std::optional<EmoteTileData> replaced, Vec3 from);

    EmoteDeck deck_;
    EntityId selectedEmote_ = 0;
    Ref<EmoteWidget> selectedEmoteWidget_;  // hidden while the selector covers it
    Subscriptions subscriptions_;
    bool isEditing_ = false;
};
VIEW(PopupEmoteDeck);

}  // namespace Korrund
