#pragma once

#include <functional>

#include "Engine/SceneObject.h"

namespace Corvane {

// Something that lives in a pool. It is handed out with Activate() and gives itself back at most once each time; the
// kinds differ in how they show and hide.
class SimplePoolableObject : public Component {
public:
    // Where it goes when it is given back: set by its pool, empty for objects that stand in a scene.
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
