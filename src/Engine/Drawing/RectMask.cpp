#include "Engine/Drawing/RectMask.h"

#include <algorithm>

#include "Engine/Canvas.h"
#include "Engine/SceneObject.h"

namespace Corvane {
namespace {

std::vector<RectMask*> activeMasks;

// The box around an object's rectangle, in the coordinates of another one.
Rect SeenFrom(const Matrix& toThere, const Transform& place) {
    const Rect area = place.GetRect();
    Vec2 low{1e9f, 1e9f}, high{-1e9f, -1e9f};
    for (const Vec3 corner : {Vec3{area.x, area.y, 0}, Vec3{area.x, area.Top(), 0}, Vec3{area.Right(), area.Top(), 0},
                              Vec3{area.Right(), area.y, 0}}) {
        const Vec3 there = toThere.Point(place.ToWorld(corner));
        low = {std::min(low.x, there.x), std::min(low.y, there.y)};
        high = {std::max(high.x, there.x), std::max(high.y, there.y)};
    }
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

}  // namespace

RectMask* RectMask::For(const SceneObject& object) {
    for (const SceneObject* at = &object; at; at = at->Parent()) {
        if (const Canvas* canvas = at->Get<Canvas>(); canvas && canvas->overrideSorting) return nullptr;
        RectMask* mask = at->Parent() ? at->Parent()->Get<RectMask>() : nullptr;
        if (mask && mask->IsActive()) return mask;
    }
    return nullptr;
}

void RectMask::Add(Clippable& clippable) {
    members_.push_back({&clippable});
}

void RectMask::Remove(Clippable& clippable) {
    std::erase_if(members_, [&](const Member& one) { return one.clippable == &clippable; });
}

void RectMask::Enabled() {
    activeMasks.push_back(this);
}

void RectMask::Disabled() {
    std::erase(activeMasks, this);
}

void RectMask::TellClippables() {
    for (std::size_t m = 0; m < activeMasks.size(); m++) {
        RectMask& mask = *activeMasks[m];
        if (mask.members_.empty()) continue;
        const Canvas* canvas = mask.Object().GetInParents<Canvas>();
        if (!canvas) continue;
        const Matrix toCanvas = const_cast<Canvas*>(canvas)->Root().Object().Place().World().Inverse();
        Rect clip = SeenFrom(toCanvas, mask.Object().Place());
        bool valid = clip.width > 0 && clip.height > 0;
        for (const RectMask* outer = For(mask.Object()); outer; outer = For(outer->Object())) {
            clip = clip.IntersectWith(SeenFrom(toCanvas, outer->Object().Place()));
            valid &= clip.width > 0 && clip.height > 0;
        }
        const bool changed = clip != mask.clip_ || valid != mask.valid_;
        mask.clip_ = clip, mask.valid_ = valid;
        for (std::size_t i = 0; i < mask.members_.size(); i++) {
            Member& member = mask.members_[i];
            if (changed || !member.told) {
                member.told = true;
                member.clippable->SetClipRect(clip, valid);
            }
            if (i < mask.members_.size()) mask.members_[i].clippable->Cull(clip, valid);
        }
    }
}

}  // namespace Corvane
