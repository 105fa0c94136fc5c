/*
 * Runs the popup in which emotes are put into the slots of the deck. A tap on a possessed emote in
 * the list lays the selector over its tile, and btnSelect then lifts the emote into the dragger
 * and starts editing. A tap or a drop on a slot now asks equipEmote for the change. That callback
 * has to call Show with the new state before it returns true, because Validate looks for the
 * exchanged tiles. isEditing_ decides what a slot, Back and the background do.
 */
#include "Tovrenn.Runtime/collection/emotes/PopupEmoteDeck.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Corvane.Runtime/ui/pointer/DropReceiver.h"
#include "Engine/Engine.h"
#include "Engine/Layout/Layout.h"
#include "base/DebugLogger.h"
#include "base/Format.h"

namespace Korrund {

// --- slot

void EmoteSlot::Created() {
    // The widget is inactive in an empty slot, so the slot's own button has to report taps as
    // well.
    choices_ += widget->onClick.Connect([this](EntityId) { onSlotSelected(false); });
    choices_ += Object().Get<PlainButton>()->onClick.Connect([this] { onSlotSelected(false); });
    choices_ += Object().Get<DropReceiver>()->onDropEvent.Connect([this] { onSlotSelected(true); });
    SetIsEditing(false);
}

void EmoteSlot::SetEmote(const std::optional<EmoteTileData>& data) {
    widget->Object().SetActive(data.has_value());
    // The widget keeps its data while it is hidden, so an emote that is already set isn't set
    // again on each Show.
    if (data && (!widget->Data() || widget->Data()->id != data->id)) widget->SetEmote(data);
}

void EmoteSlot::SetIsEditing(bool editing) {
    stateMachine_.SetCurrentState(editing ? EmoteSlotState::editing : EmoteSlotState::normal);
    // While editing, a tap on the slot chooses a place and must not play the emote.
    widget->PlayOnClick = !editing;
}

ELEMENT(EmoteSlot).With<Button, DropReceiver>();

// --- contents

void PopupEmoteDeck::OnCreated() {
    subscriptions_ += collectionWidget->onEmoteSelected.Connect([this](EntityId id) {
        // The list has stopped its own emotes before it sends the signal, so the slots are left to
        // stop here. Deselect must come before SelectEmote, or the tile selected earlier would
        // stay hidden.
        StopDeck();
        Deselect();
        SelectEmote(id);
    });
    subscriptions_ += btnSelect->onClick.Connect([this] { StartRoutine(Lift()); });
    for (std::size_t i = 0; i < slots.size(); i++)
        subscriptions_ +=
            slots[i]->onSlotSelected.Connect([this, i](bool byDrop) { OnSlotSelected(static_cast<int>(i), byDrop); });
}

void PopupEmoteDeck::Show(const EmoteDeck& deck, std::vector<EmoteTileData> collection) {
    deck_ = deck;
    for (std::size_t i = 0; i < slots.size(); i++) slots[i]->SetEmote(deck.at(i));
    const auto filled = std::ranges::count_if(deck, [](const auto& entry) { return entry.has_value(); });
    // The list excludes the emotes of the deck, so these are added to both numbers. Two filled
    // slots and a list of three with two possessed give "4/5". The count must come before the list
    // is moved away below.
    collectionCount->SetText(Format("{0}/{1}", filled + std::ranges::count(collection, true, &EmoteTileData::possessed),
                                    filled + std::ssize(collection)));
    collectionWidget->SetCollection(std::move(collection));
}

void PopupEmoteDeck::Rest() {
    Deselect();
    SetEditing(false);
    StopDeck();
    collectionWidget->StopAll();
}

void PopupEmoteDeck::StopDeck() {
    for (const auto& slot : slots) slot->widget->StopEmote();
}

// --- selecting

void PopupEmoteDeck::SelectEmote(EntityId emoteId) {
    EmoteWidget* widget = collectionWidget->GetWidget(emoteId);
    // An emote that isn't possessed can't be selected.
    if (!widget || !widget->Data()->possessed) return;
    selectedEmote_ = emoteId;
    selectedEmoteWidget_ = widget;
    // The selector takes the place of the tile, which stays hidden until Deselect.
    widget->Hide();
    selectorWidget->SetEmote(widget->Data());
    selector->Place().SetPosition(widget->Object().Place().Position());
    selector->SetActive(true);
    scrollrect->CenterScrollOnTransform(*selector);
}

void PopupEmoteDeck::Deselect() {
    // selectedEmote_ keeps its value, since Lift still needs it after this call. The exchange
    // makes a second call harmless for the tile.
    if (const auto widget = std::exchange(selectedEmoteWidget_, {})) widget->Show();
    selectorWidget->StopEmote();
    selector->SetActive(false);
}

// --- placing

void PopupEmoteDeck::SetEditing(bool editing) {
    isEditing_ = editing;
    for (const auto& slot : slots) slot->SetIsEditing(editing);
    emoteDragger->Object().SetActive(editing);
    editingHint->SetActive(editing);
    CanvasGroup& list = *scrollrect->Object().Get<CanvasGroup>();
    // The list becomes transparent and ignores input, but its object stays active, so its tiles
    // can still be found and measured.
    list.interactable = list.blocksRaycasts = !editing;
    list.alpha = editing ? 0 : 1;
}

Routine PopupEmoteDeck::Lift() {
    Deselect();
    const EmoteWidget* widget = collectionWidget->GetWidget(selectedEmote_);
    // There is no tile if the id isn't in the list, for instance before a first selection.
    if (!widget) co_return;
    SetEditing(true);
    SetInteractable(false);
    emoteDragger->SetEmote(widget->Data());
    scrollrect->ScrollToTop();
    co_await GlideFrom(&emoteDragger->Object(), widget->Object().Place().Position());
    // The popup may have begun to close during the glide, so input returns only if it is still
    // open.
    SetInteractable(IsOpened());
}

// Outside editing, a tap on a slot just ends the selection. While editing, with slot 0 filled and
// 1 and 2 empty, choosing 2 gives slot 1. If there is no gap before the chosen slot, the search
// ends at the index itself, and an emote there is replaced.
void PopupEmoteDeck::OnSlotSelected(int index, bool byDrop) {
    StopDeck();
    if (!isEditing_) {
        collectionWidget->StopAll();
        return Deselect();
    }
    // The emote goes into the first empty slot before the chosen one, so that there are no gaps.
    const auto slot = static_cast<int>(std::find(deck_.begin(), deck_.begin() + index, std::nullopt) - deck_.begin());
    LOG("Setting emote: " + std::to_string(selectedEmote_) + " into slot " + std::to_string(slot));
    // Copied before equipEmote, whose call of Show overwrites deck_.
    const std::optional<EmoteTileData> replaced = deck_.at(static_cast<std::size_t>(slot));
    // A dropped emote has already returned to the dragger's place, so the slot is used instead.
    const SceneObject& lastSeen = byDrop ? slots[static_cast<std::size_t>(index)]->Object() : emoteDragger->Object();
    // If the change is refused, editing goes on with the same emote.
    if (equipEmote && equipEmote(selectedEmote_, slot))
        StartRoutine(Validate(slot, replaced, lastSeen.Place().Position()));
}

// The lifted emote glides into its slot, and the replaced one into the list, which fades in meanwhile.
Routine PopupEmoteDeck::Validate(int slot, std::optional<EmoteTileData> replaced, Vec3 from) {
    SetEditing(false);
    SetInteractable(false);
    // Show has just refilled the list, so its tiles need their final places before the glide of
    // the returned emote starts.
    Layout::Rebuild(collectionWidget->Object());
    SceneObject& tile = slots.at(static_cast<std::size_t>(slot))->widget->Object();
    if (EmoteWidget* returned = replaced ? collectionWidget->GetWidget(replaced->id) : nullptr)
        StartRoutine(GlideFrom(&returned->Object(), tile.Place().Position()));
    StartRoutine(GlideFrom(&tile, from));
    const Ref<CanvasGroup> list = scrollrect->Object().Get<CanvasGroup>();
    for (float timer = 0; timer < TileExchangeSeconds; timer += Clock::DeltaTime()) {
        // The sine makes the list appear quickly at first: halfway through, alpha is already about
        // 0.71.
        list->alpha = std::sin(timer / TileExchangeSeconds * std::numbers::pi_v<float> / 2);
        co_await NextFrame();
    }
    // The last frame of the loop lies before the full time, so the end value is set here.
    list->alpha = 1;
    SetInteractable(IsOpened());
}

void PopupEmoteDeck::Back() {
    if (!isEditing_) return AnimatorView::Back();
    // During a glide the popup isn't interactable, and Back does nothing while editing is on.
    if (Interactable()) SetEditing(false);
}

// A press on the background leaves editing, or drops the selection, but doesn't close the popup.
void PopupEmoteDeck::OnPointerDown(PointerEvent&) {
    isEditing_ ? Back() : Deselect();
}

FAKE_PRESENTER(PopupEmoteDeck, [](PopupEmoteDeck& view) {
    view.Rest();
    view.Show({EmoteTileData{1, "smile", true}, EmoteTileData{2, "cheer", true}},
              {{3, "taunt", true}, {4, "volt_hello", true}, {5, "ghost_kiss", false}});
})

}  // namespace Korrund
