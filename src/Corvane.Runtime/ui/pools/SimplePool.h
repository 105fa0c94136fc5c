#pragma once

#include <memory>
#include <vector>

#include "Corvane.Runtime/ui/pools/SimplePoolableObject.h"
#include "base/Signal.h"

namespace Corvane {

// What all pools have in common, whatever kind of item they hold.
class PoolBase {
public:
    PoolBase(const PoolBase&) = delete;
    ~PoolBase() { Clear(); }

    Signal<> onClear;
    std::function<void(SceneObject&)> OnInstantiate;  // gets each new copy

    std::size_t GetPoolSize() const { return state_->idle.size(); }
    SceneObject* GetPoolObject() const { return prototype_.Get(); }
    SceneObject* DefaultParent() const { return defaultParent_.Get(); }
    void SetDefaultParent(SceneObject* parent) { defaultParent_ = parent; }

    // Closes the pool for good: what is idle is destroyed, what is out when it comes back.
    void Clear();

protected:
    using Find = SimplePoolableObject* (*)(SceneObject& object);
    PoolBase(SceneObject& prototype, SceneObject* defaultParent, Find find);
    void Fill(int count);
    SimplePoolableObject* PopItem();
    void PushItem(SimplePoolableObject* item) { state_->Push(item); }

private:
    struct State {                                    // outlives the pool while items are out
        std::vector<Ref<SimplePoolableObject>> idle;  // the last one is handed out next
        bool destroyed = false;
        void Push(SimplePoolableObject* item);
    };
    SimplePoolableObject* CreatePoolItem();

    Ref<SceneObject> prototype_, defaultParent_;
    Find find_;
    std::shared_ptr<State> state_ = std::make_shared<State>();
};

// Serves copies of one prototype that carries a T, so that screens and lists need not make and destroy their objects.
// An item goes back with its PutInPool().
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
