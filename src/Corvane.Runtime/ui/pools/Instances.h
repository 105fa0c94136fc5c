#pragma once

#include "Corvane.Runtime/ui/pools/SimplePoolManager.h"

namespace Corvane {

// Holds one item of a prototype's pool as a child, and returns it to the pool when it is switched off.
class SimplePoolInstance : public Component {
public:
    Ref<SceneObject> prototype;

    template <class T>
    T* GetInstance() {
        return dynamic_cast<T*>(Take());
    }
    void Release();
    void Disabled() { Release(); }

private:
    bool IsHeld() const;  // false when the effect has returned to the pool by itself, and may be in use elsewhere
    SimplePoolableObject* Take();
    Ref<SimplePoolableObject> instance_;
};

// Shows effects from a pool at its own position.
class InstancePoolableObject : public Component {
public:
    Ref<SimplePoolableObject> fx;  // the prototype
    bool parent = false;           // effects become children of this object

    // The one effect that this component keeps.
    template <class T>
    T* GetInstance() {
        if (!instance_ || !instance_->Activated()) instance_ = Take();
        return dynamic_cast<T*>(instance_.Get());
    }
    void InstanceFX() { Take(); }  // shows another effect, which returns to the pool by itself
    MESSAGES(InstanceFX)

private:
    SimplePoolableObject* Take();
    Ref<SimplePoolableObject> instance_;
};

// Holds one copy of a prototype as a child. It comes from no pool.
class InstanceTemplate : public Component {
public:
    Ref<SceneObject> prototype;

    template <class T>
    T* GetInstance() {
        return Copy().Get<T>();
    }

private:
    SceneObject& Copy();
    Ref<SceneObject> instance_;
};

}  // namespace Corvane
