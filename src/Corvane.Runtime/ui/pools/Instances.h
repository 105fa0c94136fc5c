#pragma once

#include "Corvane.Runtime/ui/pools/SimplePoolManager.h"

namespace Corvane {

// Holds one item of a prototype's pool below itself, and gives it back when it is switched off.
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
    bool IsHeld() const;  // effects go back by themselves, and may be somewhere else by now
    SimplePoolableObject* Take();
    Ref<SimplePoolableObject> instance_;
};

// Shows effects from a pool at its own place.
class InstancePoolableObject : public Component {
public:
    Ref<SimplePoolableObject> fx;  // the prototype
    bool parent = false;           // effects hang below this object

    // The one that is kept as long as this component lives.
    template <class T>
    T* GetInstance() {
        if (!instance_ || !instance_->Activated()) instance_ = Take();
        return dynamic_cast<T*>(instance_.Get());
    }
    void InstanceFX() { Take(); }  // one more; it returns by itself when it has ended
    MESSAGES(InstanceFX)

private:
    SimplePoolableObject* Take();
    Ref<SimplePoolableObject> instance_;
};

// Holds one copy of a prototype below itself. It comes from no pool.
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
