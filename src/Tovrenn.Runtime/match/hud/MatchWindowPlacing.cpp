// Playing cards: from the hand to the field.

#include "Corvane.Runtime/foundation/Utilities.h"
#include "Corvane.Runtime/foundation/sound/SoundManager.h"
#include "Engine/Canvas.h"
#include "Engine/Input/Input.h"
#include "Engine/ScreenPoint.h"
#include "Tovrenn.Runtime/match/hand/InGameCardDraggable.h"
#include "Tovrenn.Runtime/match/hud/MatchWindow.h"

namespace Korrund {

namespace {

// The matrix leads from cells to the world, so its inverse gives cells, possibly fractional ones.
// The distance of the point from the grid's plane is dropped.
Vec2 CellOfPoint(const SimpleGrid& grid, Vec3 point) {
    const Vec3 cell = grid.GridToWorldMatrix().Inverse().Point(point);
    return {cell.x, cell.y};
}

// Undoes CellOfPoint for points on the grid's plane, which is where the zero depth puts the cell.
Vec3 PointOfCell(const SimpleGrid& grid, Vec2 cell) {
    return grid.GridToWorldMatrix().Point({cell.x, cell.y, 0});
}

}  // namespace

void MatchWindow::ConnectPlacing() {
    for (int slot = 0; slot < HandSize; slot++) {
        InGameCard& card = *GetCardSlot(slot);
        // The parent is noted now, while the card rests in its slot, because a dragged card is
        // moved to dragSpace and its parent no longer tells where it belongs.
        At(slot).anchor = card.Object().Parent();
        card.SlotIndex = slot;
        card.Draggable()->dragSpace = dragSpace;
        // Asks the grid at each call instead of storing a number, so a later change of the grid is
        // respected.
        card.Draggable()->gridFoot = [this] { return playableArea->Grid().MinPosition().y; };
        subscriptions_ += card.onSelect.Connect([=, this](bool on) { on ? SelectCard(slot) : UnselectCard(slot); });
        subscriptions_ += card.onTapped.Connect([=, this] { OnCardTapped(slot); });
        subscriptions_ += card.onEnterPlayfield.Connect([=, this] { OnCardDragPlayField(slot); });
        subscriptions_ += card.onDragPlayfield.Connect([=, this] { OnCardDragPlayField(slot); });
        subscriptions_ += card.onExitPlayfield.Connect([=, this] { HidePlacerForCard(slot); });
    }
    playableArea->onDropCard = [this](InGameCard& card) { return OnDropCard(card); };
    subscriptions_ += playableArea->onPress.Connect([this](PointerEvent& event) { OnPressPlayableArea(event); });
    subscriptions_ += playableArea->onClick.Connect([this](PointerEvent& event) { OnClickPlayableArea(event); });
    subscriptions_ += playableArea->onEnter.Connect([this](PointerEvent&) { OnMouseOverField(true); });
    subscriptions_ += playableArea->onExit.Connect([this](PointerEvent&) { OnMouseOverField(false); });
    // Hands the event over only to a card that is already being dragged, such as one whose drag
    // was begun by OnPressPlayableArea. In other cases the event keeps its own target.
    subscriptions_ += playableArea->onPotentialDrag.Connect([this](PointerEvent& event) {
        if (const auto* card = CardToDragFromField(); card && card->IsDragging()) event.drag = &card->Object();
    });
}

// --- selection

void MatchWindow::SelectCard(int slot) {
    // The former card is released before the new one is checked, so choosing a locked or empty
    // slot still ends with no other card selected. It also has to come first because UnselectCard
    // enables the joystick, which is disabled below.
    if (selectedCardSlot_ >= 0 && selectedCardSlot_ != slot) UnselectCard(selectedCardSlot_);
    InGameCard* card = GetCardSlot(slot);
    if (!card || card->IsLocked() || !card->GetData()) return;
    card->SetSelected(true);
    selectedCardSlot_ = slot;
    energyBar->ShowCost(static_cast<float>(card->GetData()->commandPoints));
    if (SoundManager* sounds = SoundManager::Instance()) sounds->PlayEvent(SoundEvent::Find("card-select"));
    onCardSelected();
    onScreenStick->SetEnabled(false);
}

void MatchWindow::UnselectCard(int slot) {
    GetCardSlot(slot)->SetSelected(false);
    // The cost and the signal belong to the current selection. Unselecting another slot must leave
    // them alone.
    if (slot == selectedCardSlot_) {
        selectedCardSlot_ = -1;
        energyBar->HideCost();
        onCardUnselected();
    }
    onScreenStick->SetEnabled(true);
    // With the mouse, the placer follows the selection and goes away with it. A waiting retry is
    // the exception: its placer marks the cell where the card will be tried again.
    if (controlScheme_ == EControlScheme::mouse && !At(slot).retry) HidePlacerForCard(slot);
}

// --- placers

Vec2 MatchWindow::GetCardValidPosition(int slot) {
    // The slot must be valid, since the card is used without a null check. A slot without card
    // data gives cell (0, 0).
    const InGameCard& card = *GetCardSlot(slot);
    if (!card.GetData()) return {};
    GameGrid& grid = playableArea->Grid();
    grid.UpdateCells(slot);
    Vec3 point = card.Object().Place().Position();
    // With the mouse the cursor gives the point, not the card. It is converted to the plane of the
    // playable area and from there to the world; a cursor that can't be converted counts as the
    // area's local origin.
    if (controlScheme_ == EControlScheme::mouse) {
        const Transform& area = playableArea->Object().Place();
        const Vec2 cursor = ScreenToElement(area, Input::Position(), Camera()).value_or(Vec2());
        point = area.ToWorld({cursor.x, cursor.y, 0});
    }
    // The area is square, so one size serves both sides: a size of 3 snaps an area of 3 by 3.
    const int size = card.GetData()->placementSize;
    return CellOfPoint(grid, grid.SnapArea(point, size, size));
}

void MatchWindow::OnCardDragPlayField(int slot) {
    const Vec2 cell = GetCardValidPosition(slot);
    // Drag events within the same cell are ignored. If the last cell was (4, 6), another (4, 6)
    // does nothing, while (5, 6) is at distance 1 and moves the placer. TeammateLink counts each
    // onPlaceCard as a movement, so repeated signals would keep a resting placer from being seen
    // as held.
    if (!At(slot).placer || (cell - At(slot).lastCell).Length() > 1e-3f) ShowPlacerForCard(slot, cell);
}

UnitPlacer* MatchWindow::Placer(int slot) const {
    return IsInHand(slot) ? slots_[static_cast<std::size_t>(slot)].placer.Get() : nullptr;
}

void MatchWindow::ShowPlacerForCard(int slot, Vec2 cell) {
    if (!IsInHand(slot)) return;
    Ref<UnitPlacer>& placer = At(slot).placer;
    GameGrid& grid = playableArea->Grid();
    At(slot).lastCell = cell;
    // A placer is taken from the pool and set up only when the slot has none; later calls just
    // move it. The energy is cut to whole points, so 4.9 is passed as 4.
    if (!placer) {
        placer = placersPool_->Pop();
        placer->SetGrid(grid);
        placer->SetLabelSpace(*labelSpace);
        placer->SetCard(*GetCardSlot(slot), static_cast<int>(commandPoints_));
        grid.ShowArea(true);
    }
    placer->MoveTo(cell);
    onPlaceCard(slot, cell);
}

void MatchWindow::HidePlacerForCard(int slot) {
    if (!Placer(slot)) return;
    // The slot is emptied before the placer goes back to the pool, so listeners of
    // onStopPlacingCard already get null from Placer.
    std::exchange(At(slot).placer, nullptr)->PutInPool();
    // The placers of the hand share one highlighted area. If slots 0 and 2 have placers, hiding
    // the one of slot 0 leaves the area shown for slot 2.
    if (std::ranges::none_of(slots_, [](const Slot& each) { return static_cast<bool>(each.placer); }))
        playableArea->grid->HideArea();
    onStopPlacingCard(slot);
}

void MatchWindow::ShowTeammatePlacer(int slot, Vec2 cell) {
    if (!IsInHand(slot)) return;
    const std::optional<MatchCardData>& card = teammateWidget->CardsData()[static_cast<std::size_t>(slot)];
    // Without a known card there is nothing to draw, and a placer left from an earlier card must
    // not stay.
    if (!card) return HideTeammatePlacer(slot);
    Ref<CardPlacer>& placer = At(slot).teammatePlacer;
    if (!placer) placer = cardPlacerPool_->Pop();
    // Grid and card are set on each call because the slot may have received another card while its
    // placer stayed on the field.
    placer->SetGrid(playableArea->Grid());
    placer->SetCard(card->assetId, card->staticId);
    // Shifts by half a cell on both axes: cell (7, 4) is shown at (7.5, 4.5).
    placer->MoveTo(cell + Vec2{0.5f, 0.5f});
}

void MatchWindow::HideTeammatePlacer(int slot) {
    if (IsInHand(slot) && At(slot).teammatePlacer) std::exchange(At(slot).teammatePlacer, nullptr)->PutInPool();
}

void MatchWindow::ClearTeammatePlacers() {
    for (int slot = 0; slot < HandSize; slot++) HideTeammatePlacer(slot);
}

void MatchWindow::ClearField() {
    for (int slot = 0; slot < HandSize; slot++) {
        // A retry left here would still be played by RetryDuePlays after the field was cleared.
        At(slot).retry.reset();
        HidePlacerForCard(slot);
    }
    ClearTeammatePlacers();
    ClearBeacon();
}

// --- playing

SpawnCardResult MatchWindow::TrySpawn(int slot, Vec2 cell, bool isAutoRetry) {
    const SimpleGrid* world = GameGrid::Worldgrid();
    // Without a world grid or a callback the default CardPlay stands in. Its result is
    // invalidPosition, so the attempt counts as refused.
    const CardPlay play = world && onPlayCard ? onPlayCard(slot, PointOfCell(*world, cell)) : CardPlay();
    ShowPlay(slot, cell, play, isAutoRetry);
    return play.result;
}

void MatchWindow::ShowPlay(int slot, Vec2 cell, const CardPlay& play, bool isAutoRetry) {
    using enum SpawnCardResult;
    // A new attempt replaces the waiting one, which would otherwise play the next card of this slot.
    if (std::exchange(At(slot).retry, std::nullopt)) HidePlacerForCard(slot);
    // A first attempt that is just short of energy waits without an alert. At match time 60 with a
    // delay of 0.8, it is due at 60.8. An automatic attempt doesn't wait again, so a play is
    // retried only once.
    if (play.result == soonEnoughEnergy && !isAutoRetry) {
        ShowPlacerForCard(slot, cell);
        At(slot).retry = {MatchManager::FrameTime() + play.delay, cell};
        return;
    }
    // The cell goes to the world, then to the plane of this window and then to the screen, because
    // the energy effect and the alert are placed by screen position.
    const Vec3 local = Object().Place().ToLocal(PointOfCell(playableArea->Grid(), cell));
    const Vec2 screenPos = ElementToScreen(Object().Place(), {local.x, local.y}, Camera());
    InGameCard& card = *GetCardSlot(slot);
    if (play.result == success && card.GetData()) ConsumeEnergyAt(card.GetData()->commandPoints, screenPos);
    if (play.result == notEnoughEnergy || play.result == soonEnoughEnergy)
        ShowAlert("match_notenoughenergy", screenPos);
    // The card was accepted when the retry was set up, so a failed retry has to bring it back to
    // the hand. A refused drop is instead reported through the result of OnDropCard.
    if (isAutoRetry && play.result != success) {
        card.Show();
        card.Unlock();
    }
}

void MatchWindow::RetryDuePlays() {
    // Slots are tried from last to first, so if 0 and 3 are due in the same frame, 3 gets the
    // energy first. ShowPlay clears the retry, which keeps it from running again in the next
    // frame.
    for (int slot = HandSize - 1; slot >= 0; slot--)
        if (const std::optional<Retry> retry = At(slot).retry; retry && retry->time <= MatchManager::FrameTime())
            TrySpawn(slot, retry->cell, true);
}

bool MatchWindow::OnDropCard(InGameCard& card) {
    const int slot = card.SlotIndex;
    const SpawnCardResult result = TrySpawn(slot, GetCardValidPosition(slot), false);
    // A play that waits for energy counts as accepted too. The card is unselected only after the
    // attempt, so that UnselectCard sees the waiting retry and keeps its placer.
    const bool isAccepted = result == SpawnCardResult::success || result == SpawnCardResult::soonEnoughEnergy;
    if (isAccepted) UnselectCard(slot);
    return isAccepted;
}

void MatchWindow::OnCardTapped(int slot) {
    const SimpleGrid* world = GameGrid::Worldgrid();
    if (!world || !onAutoplaceCard) return;
    const CardPlay play = onAutoplaceCard(slot);
    // The callback has already returned an outcome and a position, so this goes straight to
    // ShowPlay; TrySpawn would call onPlayCard as well. A play without a valid position shows
    // nothing.
    if (play.result != SpawnCardResult::invalidPosition)
        ShowPlay(slot, CellOfPoint(*world, play.worldPos), play, false);
}

// --- pointers on the field

InGameCardDraggable* MatchWindow::CardToDragFromField() const {
    // Without a selection the slot is -1, which has no card, so the result is null.
    const InGameCard* card = GetCardSlot(selectedCardSlot_);
    const bool allows = controlScheme_ == EControlScheme::selectAndPlay || controlScheme_ == EControlScheme::dragOrTap;
    return card && allows ? card->Draggable() : nullptr;
}

// Turns the press into a drag of the selected card, as if it had started at the card's slot.
void MatchWindow::OnPressPlayableArea(PointerEvent& event) {
    InGameCardDraggable* card = CardToDragFromField();
    if (!card || card->IsDragging() || card->Card().IsLocked()) return;
    // Moving the start of the press to the slot makes the delta span the whole way to the pointer:
    // a slot at (300, 80) and a pointer at (340, 500) give (40, 420).
    event.pressPosition = Utilities::GetScreenPosition(*At(selectedCardSlot_).anchor);
    event.drag = &card->Object();
    event.dragging = true;
    event.delta = event.position - event.pressPosition;
    event.canClick = false;
    card->OnBeginDrag(event);
    card->OnDrag(event);
    // The drag starts inside the field, so the pointer crosses no border and its entry has to be
    // reported by hand.
    playableArea->OnPointerEnter(event);
}

void MatchWindow::OnClickPlayableArea(const PointerEvent& event) {
    InGameCard* card = GetCardSlot(selectedCardSlot_);
    if (card && controlScheme_ == EControlScheme::mouse) {
        // No drag ends here, so an accepted card must be told directly. A refused one stays
        // selected, and the click isn't passed on as an order to the hero.
        if (OnDropCard(*card)) card->Draggable()->Accept();
    } else if (heroControlScheme_ == EHeroControlScheme::tap) {
        onClickBattleField(event.position);
    }
}

void MatchWindow::OnMouseOverField(bool isOver) {
    if (controlScheme_ != EControlScheme::mouse) return;
    mouseOnPlayField_ = isOver;
    // On entry the placer appears at once, without waiting for a movement of the cursor.
    if (selectedCardSlot_ >= 0) isOver ? OnCardDragPlayField(selectedCardSlot_) : HidePlacerForCard(selectedCardSlot_);
}

}  // namespace Korrund
