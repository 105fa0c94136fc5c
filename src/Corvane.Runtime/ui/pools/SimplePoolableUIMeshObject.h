#pragma once

#include "Corvane.Runtime/ui/pools/SimplePoolableObject.h"
#include "Engine/Drawing/RectMask.h"
#include "base/Signal.h"

namespace Corvane {

class Canvas;
class CanvasGroup;
class Renderer;
class SpriteRenderer;

// Sprites and meshes of the world that behave as an element of the interface around them: they follow its alpha,
// sorting order, masks and scrolling.
class SimplePoolableUIMeshObject : public SimplePoolableObject, public Clippable {
public:
    ~SimplePoolableUIMeshObject() override;

    bool forceClipping = false;  // clips also while no mask shows anything
    bool supportScrollCulling = true;
    bool maskable = false;

    // Until it goes back to its pool; then each sprite has its own colour again.
    void SetColor(Color color);
    // Above the canvas's order. The renderers keep their order among each other.
    void SetSortingOffset(int offset);
    void UpdateSortingOrder();

    void DisableCulling();  // until it is handed out again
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
        SpriteRenderer* sprite;  // the same one, when it is a sprite
        Color ownColor{};
    };
    std::vector<Shown>& Renderers();
    float AlphaAbove() const;
    void SetAlpha(float alpha);
    void UpdateCulling();

    std::vector<Shown> renderers_;
    Ref<RectMask> parentMask_;
    Ref<Canvas> canvas_;
    std::vector<Ref<CanvasGroup>> canvasGroups_;  // here and above
    Subscription scrollCulling_;
    float lastAlphaValue_ = -1;
    int sortingOffset_ = 0, lastDepthSet_ = 0;
    bool colorWasSet_ = false, lastCull_ = false, disableCulling_ = false;
};

}  // namespace Corvane
