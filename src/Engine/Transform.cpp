/*
 * Keeps an object's place relative to its parent and works out the world matrix only when it is
 * asked for. A change marks the object and those below it; World() later rebuilds the matrix,
 * going up through marked parents first, and counts a new version. With a rectangle, the frame's
 * anchors and offsets are the source, and UpdateFrame() derives the size and the local position
 * from them and passes the change down.
 */
#include "Engine/Transform.h"

#include <algorithm>

#include "Engine/HookList.h"
#include "Engine/SceneObject.h"

namespace Corvane {

void Transform::SetLocalPosition(Vec3 position) {
    if (position == position_) return;
    // Keeps the frame in step: going from x 10 to 25 adds 15 to the anchored position. Otherwise
    // the next UpdateFrame() would move the object back. Must be done while position_ is still the
    // old one.
    if (frame_) frame_->anchoredPosition += Vec2{position.x - position_.x, position.y - position_.y};
    position_ = position;
    Moved();
}

void Transform::SetLocalRotation(Rotation rotation) {
    if (rotation == rotation_) return;
    rotation_ = rotation;
    Moved();
}

void Transform::SetLocalScale(Vec3 scale) {
    if (scale == scale_) return;
    scale_ = scale;
    Moved();
}

void Transform::SetShift(Vec3 shift) {
    if (shift == shift_) return;
    shift_ = shift;
    Moved();
}

void Transform::SetPosition(Vec3 world) {
    const SceneObject* parent = object_.Parent();
    // World() adds the shift, so it is taken off here. Under an unturned, unscaled parent at x 100
    // with a shift of 5, a target of 130 gives 30 - 5 = 25.
    SetLocalPosition((parent ? parent->Place().ToLocal(world) : world) - shift_);
}

const Matrix& Transform::World() const {
    if (moved_) {
        const SceneObject* parent = object_.Parent();
        world_ = Corvane::Place(position_ + shift_, rotation_, scale_);
        // The own matrix applies first, then the parent's. Asking the parent clears its mark
        // before this one is cleared, and Moved() relies on that order when it stops early.
        if (parent) world_ = parent->Place().World() * world_;
        moved_ = false;
        version_++;
    }
    return world_;
}

Rotation Transform::WorldRotation() const {
    const Matrix& world = World();
    return Rotation::FromAxes(world.x, world.y, world.z);
}

// Updates the matrix first, because the count only rises there. Several moves between two calls
// count as one.
std::uint32_t Transform::Version() const {
    World();
    return version_;
}

void Transform::Moved() {
    if (moved_) return;  // marked already, so all objects below are marked too
    moved_ = true;
    for (std::size_t i = 0; i < object_.ChildCount(); i++) object_.Child(i).Place().Moved();
}

// The first call puts the pivot in the middle of the parent's rectangle, so the former x and y are
// lost and only z stays. Later calls do nothing.
void Transform::AddRect() {
    if (frame_) return;
    frame_ = std::make_unique<Frame>();
    UpdateFrame();
}

Rect Transform::GetRect() const {
    if (!frame_) return {};
    const Vec2 corner = -(frame_->pivot * frame_->size);
    return {corner.x, corner.y, frame_->size.x, frame_->size.y};
}

Rect Transform::RectSeenFrom(const Matrix& fromWorld) const {
    const Matrix to = fromWorld * World();
    const Rect own = GetRect();
    const Vec3 first = to.Point({own.x, own.y, 0});
    Vec2 low{first.x, first.y}, high = low;
    // All corners are needed, since a turn can make any of them the outermost: a square of 2
    // turned by 45° needs a box of about 2.83.
    for (const Vec2 corner : {Vec2{own.x, own.Top()}, Vec2{own.Right(), own.Top()}, Vec2{own.Right(), own.y}}) {
        const Vec3 at = to.Point({corner.x, corner.y, 0});
        low = {std::min(low.x, at.x), std::min(low.y, at.y)};
        high = {std::max(high.x, at.x), std::max(high.y, at.y)};
    }
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

// Empty without a parent or when the parent has no rectangle; all anchors then fall on the
// parent's origin.
Rect Transform::ParentRect() const {
    const SceneObject* parent = object_.Parent();
    return parent ? parent->Place().GetRect() : Rect();
}

void Transform::UpdateFrame() {
    const Rect parent = ParentRect();
    const Vec2 span = frame_->anchorMax - frame_->anchorMin;
    // For a parent from -200 to 200, anchors 0.25 and 0.75, a sizeDelta of -20 and a pivot of 0.5,
    // the size is 200 - 20 = 180 and the anchor point is -200 + 0.5 * 400 = 0.
    const Vec2 size = span * parent.Size() + frame_->sizeDelta;
    const Vec2 anchor = Vec2{parent.x, parent.y} + (frame_->anchorMin + span * frame_->pivot) * parent.Size();
    const Vec3 position{anchor.x + frame_->anchoredPosition.x, anchor.y + frame_->anchoredPosition.y, position_.z};
    if (position != position_) {
        // Set directly, because SetLocalPosition() would add the difference to the anchored
        // position again.
        position_ = position;
        Moved();
    }
    const bool resized = size != frame_->size;
    const Vec2 corner = -(frame_->pivot * size);
    if (!resized && corner == frame_->corner) return;  // children depend only on size and corner
    // Stored before the children are updated, since they read this rectangle as their parent's.
    frame_->size = size;
    frame_->corner = corner;
    for (std::size_t i = 0; i < object_.ChildCount(); i++)
        if (Transform& child = object_.Child(i).Place(); child.frame_) child.UpdateFrame();
    if (resized) object_.TellRectChanged();
}

Vec2 Transform::AnchorMin() const {
    return frame_ ? frame_->anchorMin : Vec2();
}
Vec2 Transform::AnchorMax() const {
    return frame_ ? frame_->anchorMax : Vec2();
}
Vec2 Transform::Pivot() const {
    return frame_ ? frame_->pivot : Vec2();
}
Vec2 Transform::SizeDelta() const {
    return frame_ ? frame_->sizeDelta : Vec2();
}
Vec2 Transform::AnchoredPosition() const {
    return frame_ ? frame_->anchoredPosition : Vec2();
}
Vec2 Transform::OffsetMin() const {
    return AnchoredPosition() - Pivot() * SizeDelta();
}
Vec2 Transform::OffsetMax() const {
    return AnchoredPosition() + (Vec2{1, 1} - Pivot()) * SizeDelta();
}

void Transform::SetAnchors(Vec2 min, Vec2 max) {
    AddRect();
    const Vec2 offsetMin = OffsetMin(), offsetMax = OffsetMax();
    frame_->anchorMin = min;
    frame_->anchorMax = max;
    SetOffsets(offsetMin, offsetMax);
}

void Transform::SetPivot(Vec2 pivot) {
    AddRect();
    frame_->pivot = pivot;
    UpdateFrame();
}

void Transform::SetOffsets(Vec2 min, Vec2 max) {
    AddRect();
    frame_->sizeDelta = max - min;
    // The inverse of OffsetMin(): offsets 10 and 50 give a sizeDelta of 40 and, with a pivot of
    // 0.5, an anchored position of 30.
    frame_->anchoredPosition = min + frame_->sizeDelta * frame_->pivot;
    UpdateFrame();
}

void Transform::SetSizeDelta(Vec2 size) {
    AddRect();
    if (size == frame_->sizeDelta) return;
    frame_->sizeDelta = size;
    UpdateFrame();
}

void Transform::SetAnchoredPosition(Vec2 position) {
    AddRect();
    if (position == frame_->anchoredPosition) return;
    frame_->anchoredPosition = position;
    UpdateFrame();
}

void Transform::SetSize(Vec2 size) {
    // Takes off what the anchors span already: for 300 in a parent of 400 with anchors 0 and 1,
    // the sizeDelta is -100.
    SetSizeDelta(size - (AnchorMax() - AnchorMin()) * ParentRect().Size());
}

void Transform::TakeFrom(const Transform& other) {
    SetLocalPosition(other.position_);
    SetLocalRotation(other.rotation_);
    SetLocalScale(other.scale_);
    if (!other.frame_) return;
    AddRect();
    const Vec2 size = frame_->size;
    *frame_ = *other.frame_;
    // The own old size is put back so that UpdateFrame() can notice a change and report it.
    frame_->size = size;
    UpdateFrame();
}

void Transform::Fill() {
    AddRect();
    frame_->anchorMin = {0, 0};
    frame_->anchorMax = {1, 1};
    SetOffsets({}, {});
}

}  // namespace Corvane
