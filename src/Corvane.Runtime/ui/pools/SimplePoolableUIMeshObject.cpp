/*
 * Carries the state of the surrounding interface over to world renderers. ParentChanged() caches
 * the canvas and the groups above the object; LateUpdate() compares their alpha and sorting order
 * with the values last applied and touches the renderers only on a change. Reports from a scroll
 * view and from the mask both end in UpdateCullState(), and UpdateCulling() joins that result with
 * the alpha into one hidden flag. Returning to the pool undoes tint and culling, so the next use
 * starts from the sprites' own colours.
 */
#include "Corvane.Runtime/ui/pools/SimplePoolableUIMeshObject.h"

#include "Corvane.Runtime/foundation/Utilities.h"
#include "Corvane.Runtime/ui/culling/ScrollRectCulling.h"
#include "Engine/Canvas.h"
#include "Engine/Drawing/Renderer.h"
#include "Engine/SceneFile/Element.h"

namespace Corvane {

std::vector<SimplePoolableUIMeshObject::Shown>& SimplePoolableUIMeshObject::Renderers() {
    // Searched on first need and then kept, so a renderer added later gets no tint, alpha or order
    // from here. An empty result is searched again on the next call.
    if (renderers_.empty())
        for (Renderer* renderer : Object().GetAllInChildren<Renderer>())
            renderers_.push_back({renderer, dynamic_cast<SpriteRenderer*>(renderer)});
    return renderers_;
}

void SimplePoolableUIMeshObject::Created() {
    if (!supportScrollCulling) return;
    auto& cullable = Object().Add<ScrollRectCullable>();
    cullable.autoUpdateCullableAssets = false;
    scrollCulling_ = cullable.onCull.Connect([this](bool culled) {
        // Reports that arrive while the item is idle are dropped, so scrolling can't leave it
        // culled for its next use.
        if (Activated()) UpdateCullState(culled);
    });
}

void SimplePoolableUIMeshObject::Started() {
    SimplePoolableObject::Started();
    // An object that keeps its first parent needs its canvas and groups collected too.
    ParentChanged();
}

void SimplePoolableUIMeshObject::ParentChanged() {
    canvasGroups_.clear();
    for (const SceneObject* at = &Object(); at; at = at->Parent())
        if (CanvasGroup* group = at->Get<CanvasGroup>()) canvasGroups_.push_back(group);
    canvas_ = Object().GetInParents<Canvas>();
    UpdateSortingOrder();
    RecalculateClipping();
}

void SimplePoolableUIMeshObject::OnActivate() {
    disableCulling_ = false;
    SimplePoolableObject::OnActivate();
    RecalculateClipping();
}

void SimplePoolableUIMeshObject::OnDeactivate() {
    SimplePoolableObject::OnDeactivate();
    // Both flags are read and reset together, ahead of the early return that spares renderers
    // nobody tinted or culled.
    const bool wasTinted = std::exchange(colorWasSet_, false), wasCulled = std::exchange(lastCull_, false);
    if (!wasTinted && !wasCulled) return;
    for (const Shown& shown : Renderers()) {
        if (!shown.renderer) continue;
        if (shown.sprite && wasTinted) shown.sprite->SetColor(shown.ownColor);
        shown.renderer->SetHidden(false);
    }
    lastAlphaValue_ = -1;  // so that the interface's alpha is applied again
}

SimplePoolableUIMeshObject::~SimplePoolableUIMeshObject() {
    if (parentMask_) parentMask_->Remove(*this);
}

void SimplePoolableUIMeshObject::SetColor(Color color) {
    // Only the first tint of a use saves the sprites' colours. A second call would otherwise store
    // the first tint as the original, and OnDeactivate() would restore that.
    const bool first = !std::exchange(colorWasSet_, true);
    for (Shown& shown : Renderers()) {
        if (!shown.renderer) continue;
        if (shown.sprite && first) shown.ownColor = shown.sprite->GetColor();
        if (shown.sprite) shown.sprite->SetColor(color);
        shown.renderer->SetHidden(color.a <= 0);
    }
}

void SimplePoolableUIMeshObject::SetSortingOffset(int offset) {
    sortingOffset_ = offset;
    UpdateSortingOrder();
}

void SimplePoolableUIMeshObject::UpdateSortingOrder() {
    const int order = (canvas_ ? canvas_->Order() : 0) + sortingOffset_;
    if (order == lastDepthSet_) return;
    // Adds only the difference, which keeps the distances between renderers: when the order goes
    // from 10 to 15, renderers at 10 and 12 move to 15 and 17. As `lastDepthSet_` starts at 0, the
    // first call adds the whole order to the renderers' initial values.
    for (const Shown& shown : Renderers())
        if (shown.renderer) shown.renderer->SetSortingOrder(shown.renderer->SortingOrder() + order - lastDepthSet_);
    lastDepthSet_ = order;
}

// --- alpha

float SimplePoolableUIMeshObject::AlphaAbove() const {
    // Without a canvas the product starts at 1, with a disabled one at 0. Groups multiply, so 0.5
    // inside 0.5 gives 0.25.
    float alpha = !canvas_ || canvas_->IsEnabled() ? 1 : 0;
    for (const Ref<CanvasGroup>& group : canvasGroups_)
        if (group) alpha *= group->IsEnabled() ? group->alpha : 0;
    return alpha;
}

void SimplePoolableUIMeshObject::LateUpdate() {
    SimplePoolableObject::LateUpdate();
    if (const float alpha = AlphaAbove(); alpha != lastAlphaValue_) {
        // Stored before SetAlpha(), which ends in UpdateCulling() and reads it there.
        lastAlphaValue_ = alpha;
        SetAlpha(alpha);
    }
    // Checked every frame, because the canvas's own order can change without a call to this
    // object.
    UpdateSortingOrder();
}

void SimplePoolableUIMeshObject::SetAlpha(float alpha) {
    for (const Shown& shown : Renderers())
        if (shown.renderer && shown.sprite) shown.sprite->SetColor(shown.sprite->GetColor().WithAlpha(alpha));
    UpdateCulling();
}

// --- masks and scrolling

void SimplePoolableUIMeshObject::UpdateCulling() {
    for (const Shown& shown : Renderers())
        if (shown.renderer) shown.renderer->SetHidden(lastAlphaValue_ <= 0 || lastCull_);
}

void SimplePoolableUIMeshObject::UpdateCullState(bool culled) {
    // `disableCulling_` blocks hiding but lets showing through, which is how DisableCulling()
    // brings back an object that is culled at that moment.
    if ((culled && disableCulling_) || culled == lastCull_) return;
    lastCull_ = culled;
    UpdateCulling();
}

void SimplePoolableUIMeshObject::DisableCulling() {
    disableCulling_ = true;
    UpdateCullState(false);
}

void SimplePoolableUIMeshObject::RecalculateClipping() {
    if (!maskable) return;
    RectMask* mask = RectMask::For(Object());
    // OnActivate() and ParentChanged() both come here; stopping at an unchanged mask keeps the
    // object from being added to it twice.
    if (parentMask_ == mask) return;
    if (parentMask_) parentMask_->Remove(*this);
    if (mask) mask->Add(*this);
    parentMask_ = mask;
}

void SimplePoolableUIMeshObject::Cull(const Rect& clip, bool valid) {
    const Canvas* root = Utilities::GetCanvas(Object());
    // An invalid clip or a missing canvas counts as fully outside.
    if (!valid || !root) return UpdateCullState(true);
    // Both rectangles are compared in the canvas's space; the inverse of its world transform takes
    // the object's there.
    UpdateCullState(!clip.Overlaps(Object().Place().RectSeenFrom(root->Object().Place().World().Inverse())));
}

void SimplePoolableUIMeshObject::SetClipRect(const Rect& clip, bool valid) {
    const Canvas* root = Utilities::GetCanvas(Object());
    if (!root) return;
    const Transform& place = root->Object().Place();
    // The clip arrives in the canvas's space, but the material gets world corners: the low one in
    // the first two components, the high one in the last two.
    const Vec3 low = place.ToWorld({clip.x, clip.y, 0}), high = place.ToWorld({clip.Right(), clip.Top(), 0});
    for (Renderer* renderer : Object().GetAllInChildren<Renderer>()) {
        const MaterialPtr& shared = renderer->GetMaterial();
        // Each renderer gets a copy of its material, so the clip rectangle doesn't reach others
        // that share the original.
        const auto own = shared ? std::make_shared<Material>(*shared) : std::make_shared<Material>("");
        own->Set("_ClipRect", Vec4{low.x, low.y, high.x, high.y});
        own->SetKeyword(Material::ClipKeyword, valid || forceClipping);
        renderer->SetMaterial(own);
    }
}

ELEMENT(SimplePoolableUIMeshObject)
    .Value("forceClipping", &SimplePoolableUIMeshObject::forceClipping)
    .Value("supportScrollCulling", &SimplePoolableUIMeshObject::supportScrollCulling)
    .Value("maskable", &SimplePoolableUIMeshObject::maskable)
    .Value("sortingOffset", &SimplePoolableUIMeshObject::SetSortingOffset);

}  // namespace Corvane
