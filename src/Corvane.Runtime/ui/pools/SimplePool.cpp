/*
 * Keeps idle copies of a prototype on a stack and makes a new one only when the stack has none
 * left. Each copy's `push` callback holds the shared state rather than the pool, so an item in use
 * can still come back after the pool is gone. Once `destroyed` is set, a returning item is
 * destroyed instead of stacked.
 */
#include "Corvane.Runtime/ui/pools/SimplePool.h"

#include <utility>

#include "base/DebugLogger.h"

namespace Corvane {

PoolBase::PoolBase(SceneObject& prototype, SceneObject* defaultParent, Find find)
    : prototype_(&prototype), defaultParent_(defaultParent), find_(find) {}

void PoolBase::Fill(int count) {
    for (int i = 0; i < count; i++)
        if (SimplePoolableObject* item = CreatePoolItem()) {
            // Pushed directly, not through Deactivate(), which does nothing for an item that was
            // never activated.
            item->Object().SetActive(false);
            state_->Push(item);
        }
}

SimplePoolableObject* PoolBase::CreatePoolItem() {
    SceneObject& copy = MakeCopy(*prototype_, defaultParent_.Get());
    if (OnInstantiate) OnInstantiate(copy);
    SimplePoolableObject* item = find_(copy);
    if (item) {
        state_->idle.reserve(state_->idle.capacity() + 1);  // so that returning it allocates nothing
        item->push = [state = state_](SimplePoolableObject& back) { state->Push(&back); };
    } else {
        LOG_ERROR(copy.Name() + " can't be pooled: it has no component for it");
        copy.Destroy();
    }
    return item;
}

SimplePoolableObject* PoolBase::PopItem() {
    if (state_->destroyed) return nullptr;
    SimplePoolableObject* item = nullptr;
    while (!item && !state_->idle.empty()) {  // skips items that were destroyed meanwhile
        item = state_->idle.back().Get();
        state_->idle.pop_back();
    }
    if (!prototype_) return nullptr;
    if (!item) item = CreatePoolItem();
    if (item) item->Activate();
    return item;
}

void PoolBase::State::Push(SimplePoolableObject* item) {
    if (!item) return;
    if (destroyed)
        item->Object().Destroy();
    else
        idle.push_back(item);
}

void PoolBase::Clear() {
    if (state_->destroyed) return;
    state_->destroyed = true;
    // Emptying the list first keeps the loop independent of whatever Destroy() sets off;
    // `destroyed` is already set, so nothing is stacked again.
    for (const Ref<SimplePoolableObject>& item : std::exchange(state_->idle, {}))
        if (item) item->Object().Destroy();
    onClear();
}

}  // namespace Corvane
