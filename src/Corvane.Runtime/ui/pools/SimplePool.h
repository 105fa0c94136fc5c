#pragma once

#include <memory>
#include <vector>

#include "Corvane.Runtime/ui/pools/SimplePoolableObject.h"
#include "base/Signal.h"

namespace Corvane {

// The part of all pools that doesn't depend on their kind of item.
class PoolBase {
public:
    PoolBase(const PoolBase&) = delete;
    ~PoolBase() { Clear(); }

    Signal<> onClear;
    std::function<void(SceneObject&)> OnInstantiate;  // called with each new copy

    std::size_t GetPoolSize() const { return state_->idle.size(); }
    SceneObject* GetPoolObject() const { return prototype_.Get(); }
    SceneObject* DefaultParent() const { return defaultParent_.Get(); }
    void SetDefaultParent(SceneObject* parent) { defaultParent_ = parent; }

    // Closes the pool for good: idle items are destroyed at once, used ones when they return.
    void Clear();

protected:
    using Find = SimplePoolableObject* (*)(SceneObject& object);
    PoolBase(SceneObject& prototype, SceneObject* defaultParent, Find find);
    void Fill(int count);
    SimplePoolableObject* PopItem();
    void PushItem(SimplePoolableObject* item) { state_->Push(item); }

private:
    struct State {                                    // outlives the pool while items are in use
        std::vector<Ref<SimplePoolableObject>> idle;  // the last one is taken next
        bool destroyed = false;
        void Push(SimplePoolableObject* item);
    };
    SimplePoolableObject* CreatePoolItem();

    Ref<SceneObject> prototype_, defaultParent_;
    Find find_;
    std::shared_ptr<State> state_ = std::make_shared<State>();
};

// Serves copies of one prototype with a component T, so that screens and lists needn't create and destroy objects.
// PutInPool() returns an item.
template <std::derived_from<SimplePoolableObject> T>
class SimplePool : public PoolBase {
public:
    // Copies are made below `defaultParent`; null: as outermost objects of the prototype's scene.
    explicit SimplePool(SceneObject& prototype, int startSize = 0, SceneObject* defaultParent = nullptr)
        : PoolBase(prototype, defaultParent,
                   [](SceneObject& object) -> SimplePoolableObject* { return object.Get<T>(); }) {
        Fill(startSize);
    }

    // Null from a closed pool, and when the prototype is gone.
    T* Pop() { return static_cast<T*>(PopItem()); }
    void Push(T* item) { PushItem(item); }
};

}  // namespace Corvane
