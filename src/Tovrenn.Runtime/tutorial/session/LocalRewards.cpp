/*
 * Runs the life of a chest in a slot of the player document: locked, unlocked with a start time,
 * then opened and removed. Opening grants the contents to the document, tells the card, deck and
 * player listeners, answers the caller and finally empties the slot. Every access to a slot starts
 * with FindChest, which filters out invalid numbers and slots without a chest.
 */
#include "Tovrenn.Runtime/tutorial/session/LocalRewards.h"

#include "Tovrenn.Contract/RewardResult.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.Runtime/tutorial/session/LocalCards.h"
#include "Tovrenn.Runtime/tutorial/session/LocalPlayer.h"
#include "Tovrenn.Runtime/tutorial/session/LocalSession.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {

Subscription LocalRewards::ListenRewardChanges(std::function<void()> callback) {
    return onRewardChanged_.Connect(std::move(callback));
}

RewardData* LocalRewards::FindChest(int slot) const {
    std::vector<RewardData>& slots = session_.Document().rewards;
    // The sign is checked before the cast, because a negative number would turn into a huge index.
    RewardData* found = slot >= 0 && slot < std::ssize(slots) ? &slots[static_cast<std::size_t>(slot)] : nullptr;
    return found && StaticDataManager::GetEntityComponent<GChest>(found->entity) ? found : nullptr;
}

MetaReward LocalRewards::GetReward(int slot) {
    const RewardData* held = FindChest(slot);
    if (!held) return {};
    const GChest& chest = *StaticDataManager::GetEntityComponent<GChest>(held->entity);
    return {.assetId = chest.assetId,
            .staticId = held->entity,
            .creationDate = held->time,
            .consumeCooldown = chest.consumeCooldown,
            .isLocked = held->time == 0,
            .consumeGems = chest.consumeGems};
}

const MetaRewardsData& LocalRewards::GetRewards() {
    for (int slot = 0; MetaReward & reward : data_.rewards) reward = GetReward(slot++);
    return data_;
}

// Only a locked chest starts its time. A second call leaves the time alone and answers false, so
// waiting can't be restarted.
void LocalRewards::UnlockMetaReward(int slot, Done callback) {
    RewardData* held = FindChest(slot);
    const bool wasLocked = held && held->time == 0;
    if (wasLocked) {
        held->time = static_cast<std::uint64_t>(PluginManager::ServerTime().milliseconds);
        onRewardChanged_();
    }
    if (callback) callback(wasLocked);
}

void LocalRewards::OpenMetaReward(int slot, Rewarded result) {
    // A copy, so the chest's id stays usable after the slot has been cleared.
    const MetaReward chest = GetReward(slot);
    // Both branches are void, which allows the answer and the return in one statement even when no
    // callback was given.
    if (!chest.IsReady()) return result ? result(std::nullopt) : void();
    RewardChest opened{.id = chest.staticId, .items = {}};
    for (const auto& [item, amount] : StaticDataManager::GetEntityComponent<GChest>(chest.staticId)->Items)
        opened.items.push_back({.id = item, .amount = static_cast<std::uint32_t>(amount)});
    RewardItems(chest.staticId);
    if (result) result(RewardResult{.id = chest.staticId, .items = {}, .chests = {std::move(opened)}});
    // Only the slot number is kept; the other fields return to their defaults.
    session_.Document().rewards.at(static_cast<std::size_t>(slot)) = {.slot = slot};
    onRewardChanged_();
}

void LocalRewards::RewardItems(EntityId chestId) {
    bool hasNewCards = false;
    GrantChest(session_.Document(), chestId, [&](CardData& card, bool isHisFirst) {
        if (isHisFirst) {
            // Set before TellOf, so that the notice already shows the card as new.
            hasNewCards = card.isNew = true;
            cards_.FillUpDecksWithCard(card.slot);
        }
        cards_.TellOf(card);
    });
    // Raised once per chest, after all its cards are in the decks, not once per card.
    if (hasNewCards) cards_.onDeckChanged();
    session_.Save();
    player_.onPlayerChanged();
}

}  // namespace Korrund
