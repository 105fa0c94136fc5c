#pragma once

#include <cstdint>
#include <memory>

#include "Engine/Matrix.h"

namespace Corvane {

class SceneObject;

// Where an object is. x goes right, y up, z away from the viewer.
//
// An element of the interface also has a rectangle, held by its parent's: the anchors are two points in the parent's
// rectangle (0 to 1), and the offsets say how far the own lower left and upper right corners are from them. So anchors
// that lie together fix a size, anchors that lie apart stretch with the parent.
class Transform {
public:
    explicit Transform(SceneObject& object) : object_(object) {}
    Transform(const Transform&) = delete;
    Transform& operator=(const Transform&) = delete;

    Vec3 LocalPosition() const { return position_; }
    void SetLocalPosition(Vec3 position);
    Rotation LocalRotation() const { return rotation_; }
    void SetLocalRotation(Rotation rotation);
    Vec3 LocalScale() const { return scale_; }
    void SetLocalScale(Vec3 scale);
    // Offset by an animation. Anchors and layouts ignore it.
    Vec3 Shift() const { return shift_; }
    void SetShift(Vec3 shift);

    Vec3 Position() const { return World().origin; }
    void SetPosition(Vec3 world);
    Rotation WorldRotation() const;
    const Matrix& World() const;  // transforms from this object to the world
    Vec3 ToWorld(Vec3 local) const { return World().Point(local); }
    Vec3 ToLocal(Vec3 world) const { return World().Inverse().Point(world); }
    // Increases whenever the object moved in the world, for whatever reason.
    std::uint32_t Version() const;

    // --- the rectangle
    bool HasRect() const { return frame_ != nullptr; }
    void AddRect();        // adds a rectangle of 100 × 100 in the middle of the parent
    Rect GetRect() const;  // in its own coordinates, with the pivot at 0, 0
    // The box around it in the coordinates that `fromWorld` leads to.
    Rect RectSeenFrom(const Matrix& fromWorld) const;

    Vec2 AnchorMin() const;
    Vec2 AnchorMax() const;
    Vec2 Pivot() const;
    Vec2 OffsetMin() const;               // from the lower left anchor to the lower left corner
    Vec2 OffsetMax() const;               // from the upper right anchor to the upper right corner
    Vec2 SizeDelta() const;               // how much larger the rectangle is than the span of its anchors
    Vec2 AnchoredPosition() const;        // from the anchors to the pivot
    void SetAnchors(Vec2 min, Vec2 max);  // keeps the offsets
    void SetPivot(Vec2 pivot);            // keeps the anchored position
    void SetOffsets(Vec2 min, Vec2 max);
    void SetSizeDelta(Vec2 size);
    void SetAnchoredPosition(Vec2 position);
    void SetSize(Vec2 size);  // sets the size whatever the anchors are
    // Anchors in the parent's corners, offsets 0.
    void Fill();
    // Copies the placement and the anchors of another object.
    void TakeFrom(const Transform& other);

private:
    friend class SceneObject;

    struct Frame {
        Vec2 anchorMin{0.5f, 0.5f}, anchorMax{0.5f, 0.5f}, pivot{0.5f, 0.5f};
        Vec2 sizeDelta{100, 100}, anchoredPosition;
        Vec2 size{100, 100};
        Vec2 corner;  // lower left, from the pivot
    };

    void Moved();        // marks this object and all below it as moved
    void UpdateFrame();  // to be called after a change of the frame, of the parent or of its rectangle
    Rect ParentRect() const;

    SceneObject& object_;
    Vec3 position_, shift_, scale_{1, 1, 1};
    Rotation rotation_;
    std::unique_ptr<Frame> frame_;
    mutable Matrix world_;
    mutable std::uint32_t version_ = 0;
    mutable bool moved_ = true;
};

}  // namespace Corvane
