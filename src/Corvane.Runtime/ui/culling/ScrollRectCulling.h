#pragma once

#include "Corvane.Runtime/ui/culling/Cullable.h"
#include "base/Geometry.h"

namespace Corvane {

class ScrollArea;

// On a scroll area: hides the elements that are scrolled out of it, upwards and downwards.
class ScrollRectCuller : public Culler {
public:
    void MarkDirty() { dirtyRect_ = true; }
    void MarkCullableAsDirty();  // call it when elements have moved within the content
    void DisableCulling();       // draws everything
    void EnableCulling();
    void ForceRefresh();

    Vec2 ScrollPosition() const { return scrollPosition_; }  // as of the last pass; x is always 0
    SceneObject* ContentTransform() const;
    Rect ContentRect() const { return contentRect_; }

    void Created();
    void Enabled();
    void RectChanged() { MarkDirty(); }
    void LateUpdate();

private:
    void OnScroll(Vec2 position);

    Ref<ScrollArea> scrollRect_;
    Subscription scrolling_;
    Vec2 scrollPosition_;
    Rect contentRect_;
    bool dirtyRect_ = true, disabled_ = false;
    bool forceRefresh_ = true;  // true until the first pass
};

class ScrollRectCullable : public Cullable {
public:
    void MarkClipRectDirty() { rectDirty_ = true; }
    void CheckCulling(Vec2 position, bool forceRefresh);

    void MakeDirty() override;
    void Enabled() { rectDirty_ = true; }
    void ParentChanged();
    void RectChanged() { rectDirty_ = true; }
    void LateUpdate();

private:
    void UpdateMinMax(const ScrollRectCuller& culler);

    Rect cullingRect_;  // the scroll positions at which it can be seen
    Vec3 measuredAt_;
    bool rectDirty_ = true;
};

}  // namespace Corvane
