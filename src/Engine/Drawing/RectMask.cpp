/*
 * Works out the visible rectangle of the active masks and passes it to the clippables that have
 * joined them. Masks enter and leave the shared list through Enabled and Disabled, and
 * TellClippables walks it.
 */
#include "Engine/Drawing/RectMask.h"

#include <algorithm>

#include "Engine/Canvas.h"
#include "Engine/SceneFile/Element.h"
#include "Engine/SceneObject.h"

namespace Corvane {
namespace {

std::vector<RectMask*> activeMasks;

}  // namespace

// The search begins at the parent, so an object's own mask doesn't clip it. Inactive masks are
// passed over.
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
        // All rectangles are measured in the root canvas's coordinates, so that nested masks can
        // be intersected.
        const Matrix toCanvas = const_cast<Canvas*>(canvas)->Root().Object().Place().World().Inverse();
        Rect clip = mask.Object().Place().RectSeenFrom(toCanvas);
        bool valid = clip.width > 0 && clip.height > 0;
        // Once an intersection is empty, `valid` stays false, whatever the remaining masks are.
        for (const RectMask* outer = For(mask.Object()); outer; outer = For(outer->Object())) {
            clip = clip.IntersectWith(outer->Object().Place().RectSeenFrom(toCanvas));
            valid &= clip.width > 0 && clip.height > 0;
        }
        const bool changed = clip != mask.clip_ || valid != mask.valid_;
        mask.clip_ = clip, mask.valid_ = valid;
        for (std::size_t i = 0; i < mask.members_.size(); i++) {
            Member& member = mask.members_[i];
            // A new member hasn't heard the rectangle yet, so it is told even when nothing has
            // changed.
            if (changed || !member.told) {
                member.told = true;
                member.clippable->SetClipRect(clip, valid);
            }
            // The call above may have shortened the list, so the index is checked again.
            if (i < mask.members_.size()) mask.members_[i].clippable->Cull(clip, valid);
        }
    }
}

ELEMENT(RectMask);

}  // namespace Corvane
