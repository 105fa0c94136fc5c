/*
 * Keeps the timers of a player's chests and the queue in which they unlock. A slot's state lies in
 * its data: without a chest item it is empty, with time 0 its chest is locked, and otherwise the
 * time is when its timer started. Requests to unlock, queue or open change these slots, and the
 * catch-up functions then bring them up to the world's clock. Whenever a change may leave no timer
 * running, the queue must be resumed, or the chests waiting in it would stand still.
 */
#include "clientdll/economy/ChestSlots.h"

#include <algorithm>
#include <set>

#include "Tovrenn.Contract/requests/Rewards.h"
#include "Tovrenn.StaticData/ChestContents.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/Leagues.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "clientdll/CatchUp.h"
#include "clientdll/Player.h"
#include "clientdll/Refusal.h"
#include "clientdll/World.h"
#include "clientdll/economy/Counting.h"
#include "clientdll/economy/Giving.h"

namespace Korrund {
namespace {

const GItem* ChestIn(const RewardData& slot) {
    return StaticDataManager::GetEntityComponent<GItem>(slot.entity);
}

bool IsLockedChest(const RewardData& slot) {
    return ChestIn(slot) && slot.time == 0;
}

// The slot must hold a chest. A start at 5,000 ms with a cooldown of 10 seconds gives 15,000 ms.
Time ReadyAt(const RewardData& slot) {
    return Time{static_cast<std::int64_t>(slot.time)}.AddSeconds(ChestIn(slot)->consumeCooldown);
}

RewardData& FilledSlot(PlayerDoc& document, int slot) {
    if (slot < 0 || slot > FreeChestSlot || slot >= std::ssize(document.rewards) || !ChestIn(document.rewards[slot]))
        throw Refusal("there is no chest in that slot");
    return document.rewards[slot];
}

// When the last timer of the won chests ends or has ended; nothing when none has started.
std::optional<Time> LastTimerEnd(const PlayerDoc& document) {
    std::optional<Time> end;
    // An empty optional is less than any time, so the first timer found replaces it.
    for (const RewardData& slot : document.rewards)
        if (slot.slot < FreeChestSlot && ChestIn(slot) && !IsLockedChest(slot)) end = std::max(end, {ReadyAt(slot)});
    return end;
}

// The queue may be shorter than the list of slots; slots beyond its end aren't queued.
std::uint32_t PlaceInQueue(const PlayerDoc& document, int slot) {
    return slot < std::ssize(document.rewardqueue) ? document.rewardqueue[slot] : NotQueued;
}

void LeaveQueue(PlayerDoc& document, int slot) {
    if (slot < std::ssize(document.rewardqueue)) document.rewardqueue[slot] = NotQueued;
}

void StartTimer(PlayerDoc& document, RewardData& slot, Time start) {
    slot.time = static_cast<std::uint64_t>(start.milliseconds);
    LeaveQueue(document, slot.slot);
}

RewardData* NextInQueue(PlayerDoc& document) {
    RewardData* next = nullptr;
    // Starting from NotQueued keeps out chests without a place. With the places 5, 2 and NotQueued
    // the second slot is next.
    for (RewardData& slot : document.rewards)
        if (IsLockedChest(slot) &&
            PlaceInQueue(document, slot.slot) < (next ? PlaceInQueue(document, next->slot) : NotQueued))
            next = &slot;
    return next;
}

// Called after a change that may leave no timer running: the queue then continues from now, not from an earlier end.
void ResumeQueue(PlayerDoc& document, Time now) {
    // An empty optional also compares as earlier than now, so the queue starts when there is no
    // timer at all.
    if (RewardData* next = NextInQueue(document); next && LastTimerEnd(document) <= now)
        StartTimer(document, *next, now);
}

// Returns when the next queued chest has its turn, or Never if none is waiting.
Time WorkOffChestQueue(World& world, Player& player) {
    while (RewardData* next = NextInQueue(player.document)) {
        const Time turn = LastTimerEnd(player.document).value_or(Never);
        if (turn > world.Now()) return turn;
        // Starts at the previous end, not now, so that time away isn't lost. If a timer ended at
        // second 100 and the next two chests take 30 seconds each, they end at 130 and 160, even
        // when this first runs at 1000.
        StartTimer(player.document, *next, turn);
    }
    return Never;
}
CATCH_UP(WorkOffChestQueue)

Time RefillFreeChest(World& world, Player& player) {
    PlayerDoc& document = player.document;
    const auto* league = StaticDataManager::GetEntityComponent<GMatchLeague>(document.leagueid);
    // The new free chest gets its start time at once, so it is never locked and needs no place in
    // the queue.
    if (league && FreeChestSlot < std::ssize(document.rewards) && !ChestIn(document.rewards[FreeChestSlot]))
        document.rewards[FreeChestSlot] = {
            .slot = FreeChestSlot,
            .entity = StaticDataManager::GetChestForLeague(league->freeReward, document.leagueid),
            .time = static_cast<std::uint64_t>(world.Now().milliseconds)};
    return Never;
}
CATCH_UP(RefillFreeChest)

}  // namespace

void UnlockChest(World& world, Player& player, int slot) {
    RewardData& chest = FilledSlot(player.document, slot);
    if (!IsLockedChest(chest)) throw Refusal("that chest isn't locked");
    // A chest that is ready but unopened doesn't block, and neither does an empty optional, which
    // is never later than now.
    if (LastTimerEnd(player.document) > world.Now()) throw Refusal("another chest is unlocking");
    StartTimer(player.document, chest, world.Now());
}

void QueueChests(World& world, Player& player, const std::vector<std::uint32_t>& queue) {
    const std::vector<WarPassData>& passes = player.document.warpass;  // the last pass is the current one
    if (passes.empty() || passes.back().bought.epoch_time <= 0) throw Refusal("the queue needs the bought battle pass");
    if (queue.size() > player.document.rewards.size()) throw Refusal("the queue has more entries than there are slots");
    std::set<std::uint32_t> places;
    // The index is the slot and the value its place: {2, NotQueued, 1} unlocks slot 2 before slot
    // 0. NotQueued may repeat, other values may not. The old queue stays until all entries have
    // passed.
    for (int slot = 0; slot < std::ssize(queue); slot++)
        if (queue[slot] != NotQueued &&
            (!IsLockedChest(FilledSlot(player.document, slot)) || !places.insert(queue[slot]).second))
            throw Refusal("the queue may contain only locked chests, each at its own position");
    player.document.rewardqueue = queue;
    ResumeQueue(player.document, world.Now());
}

RewardResult OpenChest(World& world, Player& player, int slot, ChestOpening opening) {
    // A copy, because the slot is emptied before the contents are given.
    const RewardData chest = FilledSlot(player.document, slot);
    const GItem& item = *ChestIn(chest);
    if (IsLockedChest(chest) || ReadyAt(chest) > world.Now()) {
        if (opening == ChestOpening::WhenReady || slot == FreeChestSlot) throw Refusal("that chest isn't ready");
        const double secondsLeft = static_cast<double>(ReadyAt(chest) - world.Now()) / 1000;
        const int forTheRest = GemsToOpenNow(secondsLeft, item.consumeCooldown, item.consumeGems);
        const int full = static_cast<int>(item.consumeGems);
        // A locked chest has no start time, so the rest computed above means nothing for it and
        // the full price applies. For a running timer the price never exceeds the full one. This
        // comes before the slot is emptied, so that a player with too few gems keeps the chest.
        Take(world, player, StaticDataManager::GemsId, IsLockedChest(chest) ? full : std::min(forTheRest, full));
    }
    // Must precede ResumeQueue: a chest opened early would otherwise still count as a running
    // timer and hold up the next one.
    player.document.rewards[slot] = {.slot = slot};
    LeaveQueue(player.document, slot);
    ResumeQueue(player.document, world.Now());
    if (slot != FreeChestSlot) Count(world, player, Action::OpenChest);
    return Give(world, player, chest.entity, 1);
}

}  // namespace Korrund
