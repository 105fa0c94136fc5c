/*
 * Exchanges cards, energy and placers between the windows of two teammates. Local changes only
 * raise a shared flag; the match tick turns it into one message and then waits before the next.
 * The tick looks for resting placers before it sends, so one that has just come to rest can leave
 * in the same tick. Received messages are decoded against the size of the grid and then drive the
 * teammate's widget and placers.
 */
#include "Tovrenn.Runtime/match/hud/TeammateLink.h"

#include "Engine/Engine.h"
#include "Tovrenn.Match/model/InputSynchronizationMessage.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {

TeammateLink::TeammateLink(Ref<MatchWindow> window, std::uint64_t owner) : window_(std::move(window)), owner_(owner) {
    subscriptions_ += MatchManager::onTick().Connect([this] { OnTick(); });
    subscriptions_ +=
        MatchManager::onTeamMessage().Connect([this](const std::vector<std::uint8_t>& data) { OnTeamMessage(data); });
    // A replay still shows the teammate, but sends nothing, so the window's own signals stay
    // unconnected.
    if (MatchManager::IsReplaying()) return;
    subscriptions_ += window_->onPlaceCard.Connect([this](int slot, Vec2) { OnPlacerChanged(slot); });
    subscriptions_ += window_->onStopPlacingCard.Connect([this](int slot) { OnPlacerChanged(slot); });
    subscriptions_ += window_->onCardSelected.Connect([this] { shouldSyncInput_ = true; });
    subscriptions_ += window_->onCardUnselected.Connect([this] { shouldSyncInput_ = true; });
}

void TeammateLink::OnTick() {
    window_->teammateWidget->SetCommandPoints(MatchManager::TeammateCommandPoints(owner_));
    UpdateTeammateDeck();
    CheckHoldPlacement();
    if (shouldSyncInput_ && Clock::RealTime() >= nextSyncTime_) ForwardInputData();
}

void TeammateLink::UpdateTeammateDeck() {
    const std::vector<EntityId> ids = MatchManager::TeammateCards(owner_);
    bool changed = false;
    for (std::size_t i = 0; i < std::min(ids.size(), deck_.size()); i++) {
        // Unchanged cards are skipped, so the widget is refilled only after a real change. An id
        // without card data leaves the former card in its place.
        if (deck_[i] && deck_[i]->staticId == ids[i]) continue;
        const auto* card = StaticDataManager::GetEntityComponent<GCard>(ids[i]);
        if (!card) continue;
        MatchCardData& data = deck_[i].emplace();
        data.staticId = ids[i];
        data.assetId = card->assetId;
        data.commandPoints = card->commandPoints;
        changed = true;
    }
    if (changed) window_->teammateWidget->SetCardsData(deck_);
}

void TeammateLink::OnPlacerChanged(int slot) {
    Placement& placement = placements_.at(static_cast<std::size_t>(slot));
    // A moving placer is left out of messages, so only a change to a held one concerns the
    // teammate. This has to be read before the next line resets it.
    shouldSyncInput_ |= placement.isHeld;
    placement = {Clock::RealTime(), false};
}

void TeammateLink::CheckHoldPlacement() {
    constexpr double holdInterval = 0.3;
    if (MatchManager::IsReplaying()) return;
    // A placer last moved at 10.0 is held from the first tick at 10.3 or later. The slot is
    // advanced in the first condition, which runs for each placement, so both stay in step.
    for (int slot = 0; Placement & placement : placements_)
        if (window_->Placer(slot++) && !placement.isHeld && Clock::RealTime() >= placement.movedAt + holdInterval)
            placement.isHeld = shouldSyncInput_ = true;
}

void TeammateLink::ForwardInputData() {
    constexpr double syncInterval = 1;
    InputSynchronizationMessage message;
    message.selectedSlot = window_->SelectedCardSlot();
    for (std::size_t slot = 0; slot < placements_.size(); slot++) {
        if (!placements_[slot].isHeld) continue;
        // A held placement has a placer: hiding it sends onStopPlacingCard, and OnPlacerChanged
        // then clears isHeld.
        const GridCell cell = window_->Placer(static_cast<int>(slot))->GetGridPosition();
        message.placers[slot] = {1, cell.col, cell.row};
    }
    MatchManager::ForwardToTeam(message.Encode());
    shouldSyncInput_ = false;
    // A change made during the wait keeps its flag: after a message at 10.0, one made at 10.2
    // leaves on the first tick from 11.0 on.
    nextSyncTime_ = Clock::RealTime() + syncInterval;
}

void TeammateLink::OnTeamMessage(const std::vector<std::uint8_t>& data) {
    const GameGrid& grid = window_->playableArea->Grid();
    const auto message = InputSynchronizationMessage::Decode(data, grid.NumCols(), grid.NumRows());
    if (!message) return;
    window_->teammateWidget->SelectCard(message->selectedSlot);
    for (int slot = 0; const PlacerData& placer : message->placers) {
        // The template of the ghost compensates for this offset.
        const Vec2 beside{static_cast<float>(placer.x + 2), static_cast<float>(placer.y + 1)};
        placer.enabled < 1 ? window_->HideTeammatePlacer(slot) : window_->ShowTeammatePlacer(slot, beside);
        slot++;
    }
}

}  // namespace Korrund
