#pragma once

#include <array>
#include <optional>

#include "Engine/Component.h"
#include "Engine/Drawing/Drawable.h"
#include "Engine/Drawing/Painter.h"
#include "Engine/Matrix.h"
#include "base/Enum.h"

namespace Corvane {

// In which coordinates a renderer paints.
//   Object   those of its object
//   Camera   the same, but with the camera's rotation instead of the parent's, so that the picture stands upright
//   World    those of the world; the object only says how far away it is
ENUM(Facing, Object, Camera, World)

// Base of all drawables in the world: they need no canvas. Below a canvas, its camera shows them. The higher sorting
// order is drawn later; among equals, the nearer to the camera; then the higher layer; then the one that was switched
// on later.
//
// Colour and values travel in the vertices: changing them needs no new painting, and renderers that differ in nothing
// else share a draw call.
class Renderer : public Component, public Drawable {
public:
    Renderer() { needsCanvas_ = false; }

    int SortingOrder() const { return sortingOrder_; }
    void SetSortingOrder(int order) { sortingOrder_ = order; }
    // Sorts it by the distance of an object above it, so that the parts of one figure stay together.
    void SetSortAnchor(Ref<SceneObject> anchor);
    void SetSortLayer(int layer) { Change(sortLayer_, layer); }
    void SortBy(Ref<SceneObject> anchor, int layer) { SetSortAnchor(std::move(anchor)), SetSortLayer(layer); }

    // Factor for the colours of its pictures. Components may be above 1.
    Color GetColor() const { return color_; }
    void SetColor(Color color) { Change(color_, color); }
    // Its shader finds the values 0 to 2 as uv1 to uv3.
    using Values = std::array<Vec4, 3>;
    const Vec4& GetValue(std::size_t slot) const { return values_.at(slot); }
    void SetValue(std::size_t slot, const Vec4& value) { Change(values_.at(slot), value); }
    // A copy of its material for values that vertices can't carry.
    Material& OwnMaterial();

    void SetFacing(Facing facing) { Change(facing_, facing); }
    // From the coordinates that it paints in to the world, for a camera that is turned like `eye`, or for the main one.
    Matrix ToWorld(const Matrix& eye) const;
    Matrix ToWorld() const;
    // How far its shader may move vertices, in world units.
    void SetReach(float reach) { Change(reach_, reach); }

    // How it is drawn by cameras that draw shadows. Without this it has none.
    struct Shadow {
        Matrix transform;           // in the coordinates that it paints in
        float heightScale = 1;      // times its height above the ground, which shrinks the shadow
        bool projectGround = true;  // it is laid flat on the ground
    };
    void SetShadow(const Shadow& shadow);
    void SetOnlyShadow(bool only);  // only cameras that draw shadows see it

private:
    friend class DrawList;
    friend class WorldRenderers;

    template <class T>
    void Change(T& member, const T& value) {
        if (member == value) return;
        member = value;
        lookVersion_++;
    }

    Color color_;
    Values values_{};
    std::optional<Shadow> shadow_;
    Ref<SceneObject> sortAnchor_;
    std::weak_ptr<Material> ownMaterial_;
    std::uint32_t lookVersion_ = 0;
    int sortLayer_ = 0;
    int slot_ = -1;  // among the world's renderers
    float reach_ = 0;
    Facing facing_ = Facing::Object;
    bool onlyShadow_ = false;
};

class SpriteRenderer : public Renderer {
public:
    const SpritePtr& GetSprite() const { return sprite_; }
    void SetSprite(SpritePtr sprite);
    bool FlipX() const { return flipX_; }
    bool FlipY() const { return flipY_; }
    void SetFlip(bool x, bool y);
    // Stretches the sprite to that many world units, borders unchanged. Zeros: its own size.
    void SetSize(Vec2 size);
    Rect Area() const;  // in its own coordinates

    void Paint(Painter& painter) override;

private:
    SpritePtr sprite_;
    Vec2 size_;
    bool flipX_ = false, flipY_ = false;
};

}  // namespace Corvane
