/*
 * Hides the drawables and pauses the animators below an element when its culler says so. A
 * Cullable registers with the nearest Culler above it and moves its registration when its parent
 * changes. MakeDirty shows the element at once, and the next Update collects the children again
 * and reapplies the state.
 */
#include "Corvane.Runtime/ui/culling/Cullable.h"

#include "Engine/Animation/Animator.h"
#include "Engine/Drawing/Drawable.h"
#include "Engine/SceneFile/Element.h"

namespace Corvane {

void Culler::UnregisterCullable(const ICullable& cullable) {
    std::erase_if(cullables_, [&](const Ref<ICullable>& one) { return !one || one.Get() == &cullable; });
}

void Culler::ForceCull(bool culled) {
    // Goes by index and reads the size anew, since a listener of onCull may change the list
    // meanwhile.
    for (std::size_t i = 0; i < cullables_.size(); i++)
        if (cullables_[i]) cullables_[i]->ForceCulling(culled);
}

void Cullable::UpdateCullableAssets() {
    assets_.clear();
    // The drawable is a plain pointer into its component, so the owner is kept with it and checked
    // before each use.
    for (Component* component : Object().GetAllInChildren<Component>())
        if (const auto cast = component->Class().drawable) assets_.push_back({component, cast(*component)});
    animators_.clear();
    for (Animator* animator : Object().GetAllInChildren<Animator>()) animators_.push_back(animator);
}

void Cullable::Cull(bool culled, bool force) {
    if (culled == culled_ && !force) return;
    for (const Asset& asset : assets_)
        if (asset.owner) asset.drawable->SetHidden(culled);
    for (const Ref<Animator>& animator : animators_)
        if (animator) animator->paused = culled;
    culled_ = culled;
    onCull(culled);
}

void Cullable::UpdateCuller() {
    Culler* culler = Object().GetInParents<Culler>();
    if (culler == currentCuller_.Get()) return;
    if (currentCuller_) currentCuller_->UnregisterCullable(*this);
    currentCuller_ = culler;
    // Without a culler nothing would show the element again, so it is shown by force.
    if (culler)
        culler->RegisterCullable(this);
    else
        Cull(false, true);
}

void Cullable::MakeDirty() {
    Cull(false, false);
    dirty_ = true;
}

void Cullable::Update() {
    if (!dirty_) return;
    if (autoUpdateCullableAssets) UpdateCullableAssets();
    UpdateCuller();
    // Forced, because newly collected children have not yet received the unchanged state.
    Cull(culled_, true);
    dirty_ = false;
}

void Cullable::ParentChanged() {
    UpdateCuller();
}

void Cullable::Destroyed() {
    if (currentCuller_) currentCuller_->UnregisterCullable(*this);
}

ELEMENT(Cullable).Value("autoUpdateCullableAssets", &Cullable::autoUpdateCullableAssets);
ELEMENT(Culler);
ELEMENT(OnRectChanged);

}  // namespace Corvane
