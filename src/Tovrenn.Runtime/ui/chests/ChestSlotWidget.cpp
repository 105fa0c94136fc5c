/*
 * Shows one chest per slot and forwards clicks and display changes to the row with the slot's
 * index. SetReward only stores a copy and marks it dirty; the next Update applies it, so several
 * changes in a frame cost one refresh. While the state is Opening, Update also runs the countdown.
 * State changes go through ChangeState, which poses the chest if it is already loaded.
 */
#include "Tovrenn.Runtime/ui/chests/ChestSlotWidget.h"

#include <algorithm>

#include "Corvane.Runtime/foundation/Utilities.h"
#include "Engine/Canvas.h"
#include "Engine/SceneFile/Element.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.Runtime/ui/UIConfiguration.h"
#include "Tovrenn.StaticData/ChestContents.h"
#include "Tovrenn.StaticData/Leagues.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {

void ChestSlotWidget::Created() {
    click_ = Object().Get<Button>()->onClick.Connect([this] { onClick(); });
}

void ChestSlotWidget::SetReward(const MetaReward& reward) {
    reward_ = reward;
    MarkDirty();
}

void ChestSlotWidget::SetPending(bool pending) {
    if (pendingState) pendingState->SetActive(pending);
}

void ChestSlotWidget::SetChestIsUnlocking(bool any) {
    if (hintUnlock) hintUnlock->SetActive(!any);
}

void ChestSlotWidget::SetAdRewardEnabled(bool enabled) {
    if (adRewardGo) adRewardGo->SetActive(enabled);
}

Vec2 ChestSlotWidget::GetChestScreenPosition() const {
    return Utilities::GetScreenPosition(chestAssetLoader->Object());
}

void ChestSlotWidget::Update() {
    // The flag is cleared before the refresh, so a MarkDirty during it is kept for the next frame.
    if (std::exchange(dirty_, false)) UpdateReward();
    if (state_ == ChestSlotState::Opening) CountDown();
}

void ChestSlotWidget::UpdateReward() {
    using enum ChestSlotState;
    // The asset is loaded again only if its id differs; a refresh of the same chest keeps its
    // widget and its running animation.
    const bool isAnother = std::exchange(shownAssetId_, reward_.assetId) != reward_.assetId;
    // Forgets the old widget, so that ChangeState below does not pose it for the new reward.
    if (isAnother) chestVisual_ = nullptr;
    // No real second equals -1, so the next countdown writes its texts even if only the reward has
    // changed.
    shownSecond_ = -1;
    Object().Get<Button>()->SetInteractable(!reward_.IsEmpty());
    // The order matters: a lock wins over a running timer, and a chest with neither gets the state
    // that the subclass chooses.
    ChangeState(reward_.IsEmpty()       ? Empty
                : reward_.isLocked      ? Locked
                : reward_.IsUnlocking() ? Opening
                                        : StateWhenUnlocked());
    // Comes after ChangeState, so that the callback poses the new chest in the state that is
    // already set.
    if (isAnother)
        chestAssetLoader->LoadAsset(reward_.assetId, [this](ChestWidget* chest) {
            chestVisual_ = chest;
            Pose();
        });
    if (reward_.IsEmpty()) return;

    if (chestLeague) {
        const EntityId leagueId = StaticDataManager::GetChestLeague(reward_.staticId);
        const auto* league = StaticDataManager::GetEntityComponent<GMatchLeague>(leagueId);
        // Without data for the league, a general text takes the place of its name.
        league ? chestLeague->SetId("item", league->sceneAssetId + "_name")
               : chestLeague->SetId("gui", "lobby_chest_locked");
    }
    if (cooldown) {
        cooldown->SetText(
            UIConfiguration::GetFormatedTimeSpan(Time::FromSeconds(reward_.consumeCooldown).milliseconds));
        cooldown->Object().Parent()->SetActive(reward_.consumeCooldown > 0);
    }
    if (queueIndex) {
        // The order counts from 0, so 0 reads as "#1"; a negative one means not queued and hides
        // the label with its parent.
        queueIndex->SetText("#" + std::to_string(reward_.queueOrder + 1));
        queueIndex->Object().Parent()->SetActive(reward_.queueOrder >= 0);
    }
}

void ChestSlotWidget::CountDown() {
    const std::int64_t left = reward_.Eta() - PluginManager::ServerTime();
    // Leaving Opening also ends the countdown, as Update calls it only in that state.
    if (left < 0) return ChangeState(StateWhenUnlocked());
    // Both times are in milliseconds: 5400 and 5100 left are both second 5, so the texts and the
    // price are worked out once a second, not in every frame.
    if (std::exchange(shownSecond_, left / 1000) == left / 1000) return;
    chestTime->SetText(UIConfiguration::GetFormatedTimeSpan(left));
    const int price = GemsToOpenNow(reward_.SecondsLeft(), reward_.consumeCooldown, reward_.consumeGems);
    if (fastOpenPrice) fastOpenPrice->SetText(UIConfiguration::FormatCost(price, Currency::Gems));
}

void ChestSlotWidget::ChangeState(ChestSlotState state) {
    states->SetState(std::string(EnumName(state)));
    // The selector is set each time, but the chest is posed only on a real change, as posing
    // restarts its animation.
    if (std::exchange(state_, state) != state) Pose();
}

void ChestSlotWidget::Pose() {
    if (!chestVisual_) return;
    if (state_ == ChestSlotState::Open)
        chestVisual_->Highlight();
    else if (state_ == ChestSlotState::Locked && !reward_.displayed)
        chestVisual_->Drop();
    else
        chestVisual_->Idle();
    onDisplay();
}

ELEMENT(ChestSlotWidget).With<Button>();

// --- the row

void ChestSlots::Created() {
    for (int index = 0; const Ref<ChestSlotWidget>& slot : slots) {
        // The index is captured by value, since the loop variable is gone when the signal fires.
        ofSlots_ += slot->onClick.Connect([this, index] { onSelectSlot(index); });
        ofSlots_ += slot->onDisplay.Connect([this, index] { onDisplaySlot(index); });
        index++;
    }
}

void ChestSlots::UpdateRewards(const MetaRewardsData& rewards) {
    // Counts a chest that is unlocking as well as one that is ready; either removes the hint from
    // all slots.
    const bool anyUnlocked = std::ranges::any_of(
        rewards.ChestSlots(), [](const MetaReward& chest) { return !chest.IsEmpty() && !chest.isLocked; });
    // The two lists may differ in length; slots without a reward in the data keep what they show.
    for (std::size_t index = 0; index < std::min(slots.size(), rewards.rewards.size()); index++) {
        slots[index]->SetReward(rewards.rewards[index]);
        slots[index]->SetChestIsUnlocking(anyUnlocked);
    }
}

void ChestSlots::SetAdRewardEnabled(bool enabled) {
    for (const Ref<ChestSlotWidget>& slot : slots) slot->SetAdRewardEnabled(enabled);
}

void ChestSlots::DisableInteraction() {
    Object().Get<CanvasGroup>()->interactable = false;
}

void ChestSlots::RestoreInteraction() {
    Object().Get<CanvasGroup>()->interactable = true;
}

SceneObject* ChestSlots::GetSlot(int index) const {
    return index >= 0 && index < std::ssize(slots) ? &slots[static_cast<std::size_t>(index)]->Object() : nullptr;
}

Vec2 ChestSlots::GetSlotChestPosition(int index) const {
    return GetSlot(index) ? GetSlot(index)->Get<ChestSlotWidget>()->GetChestScreenPosition() : Vec2();
}

ELEMENT(ChestSlots).With<CanvasGroup>();

}  // namespace Korrund
