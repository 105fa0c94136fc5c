#pragma once

#include <vector>

#include "Engine/SceneObject.h"
#include "base/Signal.h"

namespace Corvane {

class Animator;
class Drawable;

class ICullable {
public:
    virtual ~ICullable() = default;
    virtual void ForceCulling(bool culled) = 0;
    virtual void UpdateCullableAssets() = 0;
};

// Decides which elements below it need to be drawn.
class Culler : public Component {
public:
    void RegisterCullable(Ref<ICullable> cullable) { cullables_.push_back(std::move(cullable)); }
    void UnregisterCullable(const ICullable& cullable);
    void ForceCull(bool culled);

    void Enabled() { ForceCull(false); }

protected:
    std::vector<Ref<ICullable>> cullables_;  // in order of registration
};

// An element that isn't drawn or animated while its Culler finds it out of sight. Its objects stay active, so that
// layout and state are kept.
class Cullable : public Component, public ICullable {
public:
    bool autoUpdateCullableAssets = true;  // off: the list of children is not refreshed
    Signal<bool> onCull;                   // sent after every pass, with the visibility

    void ForceCulling(bool culled) override { Cull(culled, true); }
    void UpdateCullableAssets() override;
    virtual void MakeDirty();  // call it when objects below it have changed

    void Update();
    void ParentChanged();
    void Destroyed();

protected:
    void Cull(bool culled, bool force);
    bool IsCulled() const { return culled_; }
    Culler* CurrentCuller() const { return currentCuller_.Get(); }

private:
    struct Asset {
        Ref<Component> owner;
        Drawable* drawable;
    };
    void UpdateCuller();

    std::vector<Asset> assets_;
    std::vector<Ref<Animator>> animators_;
    Ref<Culler> currentCuller_;
    bool culled_ = false, dirty_ = true;
};

// Sends a signal when the size of its element has changed.
class OnRectChanged : public Component {
public:
    Signal<> onRectChange;

    void RectChanged() { onRectChange(); }
};

}  // namespace Corvane
