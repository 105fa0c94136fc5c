#pragma once

#include "Corvane.Runtime/ui/pools/SimplePoolableObject.h"
#include "Engine/Drawing/RectMask.h"
#include "base/Signal.h"

namespace Corvane {

class Canvas;
class CanvasGroup;
class Renderer;
class SpriteRenderer;

// Sprites and meshes of the world that behave like an element of the interface: they follow the alpha, sorting order,
// masks and scrolling of the elements around them.
class SimplePoolableUIMeshObject : public SimplePoolableObject, public Clippable {
public:
    ~SimplePoolableUIMeshObject() override;

    bool forceClipping = false;  // hides everything when its mask is empty
    bool supportScrollCulling = true;
    bool maskable = false;

    // Tints all sprites until it returns to its pool.
    void SetColor(Color color);
    // Relative to the canvas's sorting order. The renderers keep their order among each other.
    void SetSortingOffset(int offset);
    void UpdateSortingOrder();

    void DisableCulling();  // until its next use
    void UpdateCullState(bool culled);

    void RecalculateClipping();
    void Cull(const Rect& clip, bool valid) override;
    void SetClipRect(const Rect& clip, bool valid) override;

    void Created();
    void Started() override;
    void ParentChanged();
    void LateUpdate() override;

protected:
    void OnActivate() override;
    void OnDeactivate() override;

private:
    struct Shown {
        Ref<Renderer> renderer;
        SpriteRenderer* sprite;  // the renderer, if it draws a sprite; null for a mesh
        Color ownColor{};
    };
    std::vector<Shown>& Renderers();
    float AlphaAbove() const;
    void SetAlpha(float alpha);
    void UpdateCulling();

    std::vector<Shown> renderers_;
    Ref<RectMask> parentMask_;
    Ref<Canvas> canvas_;
    std::vector<Ref<CanvasGroup>> canvasGroups_;  // of this object and those above
    Subscription scrollCulling_;
    float lastAlphaValue_ = -1;
    int sortingOffset_ = 0, lastDepthSet_ = 0;
    bool colorWasSet_ = false, lastCull_ = false, disableCulling_ = false;
};

}  // namespace Corvane
