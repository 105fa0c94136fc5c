/*
 * Gathers the widgets of units that arrived together into groups and breaks these up as their
 * members drift apart. Add() only queues a widget; Update() then merges the queue, drops or splits
 * off outsiders, and locks each remaining group's first widget to a common position. Groups hold
 * plain pointers and read the entity behind them, so a widget must leave through Remove() before
 * it loses its entity. Emptied groups keep their slot in mergers_ for reuse, which keeps indices
 * stable.
 */
#include "Tovrenn.Runtime/match/overlay/UnitInfoMerger.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "Tovrenn.StaticData/MatchObjects.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {
namespace {

bool AreOneBatch(const UnitInfo& one, const UnitInfo& other) {
    const MatchEntity &a = *one.GetEntity(), &b = *other.GetEntity();
    // An entity is not in one batch with itself; the others must match in owner, start time and
    // asset.
    return &a != &b && a.player == b.player && a.data.lifeTime == b.data.lifeTime && a.data.assetId == b.data.assetId;
}

float GetMergeVolume(const MatchEntity& entity) {
    // A volume of 0.5 gives 0.85; without a collision volume, the deploy volume of the static data
    // stands in.
    if (entity.data.collisionVolume > 0) return entity.data.collisionVolume * 1.7f;
    const auto* object = StaticDataManager::GetEntityComponent<GMatchObj>(entity.data.staticId);
    return object ? object->deployVolume * 1.7f : 0;
}

float SquaredDistance(const UnitInfo* info, Vec2 point) {
    const Vec2 way = info->GetEntity()->pos - point;
    return way.x * way.x + way.y * way.y;
}

}  // namespace

// --- single group

void UnitInfoMergers::UnitInfoMerger::Add(UnitInfo& info) {
    // Must precede push_back(), as only the member that finds the group empty is shown.
    info.SetShown(group.empty());
    group.push_back(&info);
}

void UnitInfoMergers::UnitInfoMerger::Drop(UnitInfo& info) {
    // Not being a member is fine: Remove() calls this on every group.
    if (std::erase(group, &info) == 0) return;
    info.RemovePositionLock();
    info.SetShown(true);
    // If the first member left, the next one takes over the display.
    if (!group.empty()) group.front()->SetShown(true);
}

void UnitInfoMergers::UnitInfoMerger::Measure() {
    const MatchEntity& first = *group.front()->GetEntity();
    const float volume = GetMergeVolume(first);
    // The allowed distance grows with the root of the member count: a merge volume of 0.85 and 4
    // members give 2.89, which is 1.7 from the middle. The limits stay as they are when members
    // leave.
    sqrDst = volume * volume * static_cast<float>(group.size());
    lifeDst = std::max(0.02f * static_cast<float>(first.attr.maxhealth), 1.0f);
}

Vec2 UnitInfoMergers::UnitInfoMerger::Middle() const {
    Vec2 sum;
    for (const UnitInfo* info : group) sum += info->GetEntity()->pos;
    return sum / static_cast<float>(group.size());
}

UnitInfo* UnitInfoMergers::UnitInfoMerger::GetOutsider(bool& shouldRebuild) const {
    const auto health = [](const UnitInfo* info) { return static_cast<float>(info->GetEntity()->attr.health); };
    float average = 0;
    for (const UnitInfo* info : group) average += health(info);
    average /= static_cast<float>(group.size());
    const auto difference = [&](const UnitInfo* info) { return std::abs(health(info) - average); };
    // Health is judged before distance: with 100, 100 and 40 the average is 80, and the last one
    // is odd by 40.
    if (UnitInfo* odd = *std::ranges::max_element(group, {}, difference); difference(odd) > lifeDst) return odd;

    const auto distance = [middle = Middle()](const UnitInfo* info) { return SquaredDistance(info, middle); };
    UnitInfo* farthest = *std::ranges::max_element(group, {}, distance);
    if (distance(farthest) <= sqrDst) return nullptr;
    // From four members on, the group is split in two instead of losing members one at a time.
    shouldRebuild = group.size() > 3;
    return farthest;
}

// --- all groups

void UnitInfoMergers::Remove(UnitInfo& info) {
    std::erase(newcomers_, &info);
    for (UnitInfoMerger& merger : mergers_) merger.Drop(info);
    if (lastAdded_ == &info) lastAdded_ = nullptr;
}

void UnitInfoMergers::Clear() {
    // The widgets themselves aren't touched: they keep their position lock and stay hidden or
    // shown.
    mergers_.clear();
    newcomers_.clear();
    lastAdded_ = nullptr;
}

void UnitInfoMergers::Update() {
    MergeNewcomers();
    // Split() may append a group during this loop; counting down from the old size leaves an
    // appended one for the next Update().
    for (std::size_t i = mergers_.size(); i-- > 0;) DropOutsiders(i);
    for (UnitInfoMerger& merger : mergers_) {
        // A lone member gets its own position back, and its slot becomes free.
        if (merger.group.size() == 1) merger.Drop(*merger.group.front());
        if (merger.group.empty()) continue;
        // Above the middle of the positions in which they are drawn, and clear of the hindmost one's head.
        Vec2 middle;
        float hindmost = std::numeric_limits<float>::max();
        for (const UnitInfo* info : merger.group) {
            const Vec3 seen = info->GetEntity()->GetScenePosition();
            middle += Vec2{seen.x, seen.z} / static_cast<float>(merger.group.size());
            hindmost = std::min(hindmost, seen.z);
        }
        // Drawn at z 6, 8 and 10, the middle is 8 and the rise 2, so WorldPosition() starts from z
        // 6.
        merger.group.front()->ForcePosition(middle, middle.y - hindmost);
    }
}

std::size_t UnitInfoMergers::FreeMerger() {
    const auto found =
        std::ranges::find_if(mergers_, [](const UnitInfoMerger& merger) { return merger.group.empty(); });
    const auto index = static_cast<std::size_t>(found - mergers_.begin());
    // Appending can move the elements of mergers_, so references taken before this call may
    // dangle.
    if (index == mergers_.size()) mergers_.emplace_back();
    return index;
}

void UnitInfoMergers::MergeNewcomers() {
    while (!newcomers_.empty()) {
        UnitInfo& info = *newcomers_.back();
        newcomers_.pop_back();
        const bool followsLast = lastAdded_ && AreOneBatch(info, *lastAdded_);
        const auto holdsLast = [&](const UnitInfoMerger& merger) {
            return std::ranges::count(merger.group, lastAdded_) > 0;
        };
        const auto holdsItsBatch = [&](const UnitInfoMerger& merger) {  // needed if lastAdded_ has left its group
            return !merger.group.empty() && AreOneBatch(info, *merger.group.front());
        };
        auto joined = followsLast ? std::ranges::find_if(mergers_, holdsLast) : mergers_.end();
        if (followsLast && joined == mergers_.end()) joined = std::ranges::find_if(mergers_, holdsItsBatch);
        UnitInfoMerger& merger = joined != mergers_.end() ? *joined : mergers_[FreeMerger()];
        const bool isNew = merger.group.empty();
        // The previous arrival may have come alone, and Update() has then dissolved its group of
        // one; it is fetched back here.
        if (isNew && followsLast) merger.Add(*lastAdded_);
        // The predicate also adds each mate to the group while erasing it from the queue.
        std::erase_if(newcomers_,
                      [&](UnitInfo* other) { return AreOneBatch(info, *other) && (merger.Add(*other), true); });
        merger.Add(info);
        // Only now, because the limit depends on the number of members.
        if (isNew) merger.Measure();
        if (!lastAdded_ || info.GetEntity()->data.lifeTime > lastAdded_->GetEntity()->data.lifeTime) lastAdded_ = &info;
    }
}

void UnitInfoMergers::DropOutsiders(std::size_t index) {
    while (mergers_[index].group.size() > 1) {
        bool shouldRebuild = false;
        UnitInfo* outsider = mergers_[index].GetOutsider(shouldRebuild);
        // Average and middle shift with each drop, so the search repeats until nobody stands out.
        if (!outsider) return;
        if (shouldRebuild) return Split(index, *outsider);
        mergers_[index].Drop(*outsider);
    }
}

// Members that are nearer to the outsider than to the middle join the outsider's new group.
void UnitInfoMergers::Split(std::size_t index, const UnitInfo& outsider) {
    // Has to come before the reference to the old group, because FreeMerger() may move it.
    UnitInfoMerger& parted = mergers_[FreeMerger()];
    UnitInfoMerger& merger = mergers_[index];
    const Vec2 middle = merger.Middle(), away = outsider.GetEntity()->pos;
    for (std::size_t i = 0; i < merger.group.size();) {
        UnitInfo* info = merger.group[i];
        if (SquaredDistance(info, middle) <= SquaredDistance(info, away)) {
            i++;
            continue;
        }
        // Drop() shows the widget and Add() hides it again unless it is the first, so this order
        // matters. The index stays, since the next member moves into this place.
        merger.Drop(*info);
        parted.Add(*info);
    }
    if (!parted.group.empty()) parted.Measure();
}

}  // namespace Korrund
