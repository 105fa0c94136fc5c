#pragma once

#include <functional>

#include "Engine/SceneObject.h"

namespace Corvane {

// An object that lives in a pool. Activate() starts its use, and it returns itself at most once for each use;
// subclasses differ in how they show and hide.
class SimplePoolableObject : public Component {
public:
    // Returns it to its pool. Set by the pool; empty for objects that stand in a scene.
    std::function<void(SimplePoolableObject&)> push;

    bool Activated() const { return activated_; }
    void Activate();
    void Deactivate();
    virtual void PutInPool() { Deactivate(); }
    void MarkForPool() { markForPool_ = true; }  // PutInPool() after the updates of this frame

    virtual void Started();
    virtual void LateUpdate();
    virtual void Destroyed();

protected:
    virtual void OnActivate() { Object().SetActive(true); }
    virtual void OnDeactivate();
    bool IsDestroyed() const { return isDestroyed_; }

private:
    bool isDestroyed_ = false, markForPool_ = false, activated_ = false;
};

}  // namespace Corvane
