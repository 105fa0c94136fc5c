#pragma once

#include <exception>

#include "Corvane.Runtime/ui/pools/SimplePool.h"

namespace Corvane {

class SimplePoolHolder;

// Finds or creates the pool of a prototype, so that any code can get an object like it.
class SimplePoolManager {
public:
    // Null when the prototype has no T.
    template <class T>
    static T* GetObjectFromPool(SceneObject& prototype) {
        SimplePoolableObject* item = CreatePoolWithObject(prototype, 0, false).Pop();
        T* wanted = dynamic_cast<T*>(item);
        if (item && !wanted) item->PutInPool();
        return wanted;
    }

    // The pool lives on an object of its own, "Pool " and the prototype's name, and goes with the prototype's scene
    // unless it is kept across loads. One that exists stays as it is. An Error when the prototype can't be copied.
    static SimplePool<SimplePoolableObject>& CreatePoolWithObject(SceneObject& prototype, int startSize,
                                                                  bool dontDestroyOnLoad);
    static bool PoolExists(const SceneObject& prototype);

private:
    friend class SimplePoolHolder;
    static void RegisterPool(SimplePoolHolder& holder);
    static void UnregisterPool(const SimplePoolHolder& holder);
};

// Holds a prototype's pool as a part of a scene.
class SimplePoolHolder : public Component {
public:
    Ref<SceneObject> objectToPool;
    int startSize = 0;

    SimplePool<SimplePoolableObject>* Pool() const { return pool_.get(); }

    void Created();
    void Destroyed();

private:
    friend class SimplePoolManager;

    std::unique_ptr<SimplePool<SimplePoolableObject>> pool_;
    bool isAskedFor_ = false;     // set by CreatePoolWithObject(), which passes `failure_` on
    std::exception_ptr failure_;  // the prototype can't be copied
};

}  // namespace Corvane
