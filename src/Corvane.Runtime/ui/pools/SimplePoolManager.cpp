/*
 * Keeps a list of holders and, through it, one pool for each prototype. A holder joins the list in
 * Created() and leaves it in Destroyed(), whether it was placed in a scene or made by
 * CreatePoolWithObject(). When the copies can't be made, a placed holder throws, while a requested
 * one stores the exception for CreatePoolWithObject() to rethrow.
 */
#include "Corvane.Runtime/ui/pools/SimplePoolManager.h"

#include <algorithm>

#include "Engine/SceneFile/Element.h"
#include "Engine/Scenes.h"
#include "base/Error.h"

namespace Corvane {
namespace {

std::vector<Ref<SimplePoolHolder>> poolHolders;

// Destroys a pool whose prototype is gone.
SimplePoolHolder* FindHolder(const SceneObject& prototype) {
    SimplePoolHolder* found = nullptr;
    for (const Ref<SimplePoolHolder>& holder : poolHolders) {
        if (!holder) continue;
        if (!holder->objectToPool) holder->Object().Destroy();
        if (holder->objectToPool == &prototype) found = holder.Get();
    }
    return found;
}

}  // namespace

bool SimplePoolManager::PoolExists(const SceneObject& prototype) {
    return FindHolder(prototype);
}

SimplePool<SimplePoolableObject>& SimplePoolManager::CreatePoolWithObject(SceneObject& prototype, int startSize,
                                                                          bool dontDestroyOnLoad) {
    if (const SimplePoolHolder* known = FindHolder(prototype)) return *known->Pool();
    SceneObject& object = prototype.OwnScene().AddObject("Pool " + prototype.Name());
    // Inactive during the setup, because Created() reads the fields assigned below. It has to run
    // when the object is switched on, as `failure_` and the pool are read right after that.
    object.SetActive(false);
    auto& holder = object.Add<SimplePoolHolder>();
    holder.objectToPool = &prototype;
    holder.startSize = startSize;
    holder.isAskedFor_ = true;
    object.SetActive(true);
    if (dontDestroyOnLoad) Scenes::KeepAcrossLoads(object);
    if (const std::exception_ptr failure = holder.failure_) {
        // The object goes before the exception does, so a failed request leaves no empty holder in
        // the scene.
        object.Destroy();
        std::rethrow_exception(failure);
    }
    return *holder.Pool();
}

void SimplePoolManager::RegisterPool(SimplePoolHolder& holder) {
    // Looked up before the holder is added, or it would find itself.
    if (holder.objectToPool && FindHolder(*holder.objectToPool))
        throw Error(holder.objectToPool->Name() + " has a pool already");
    poolHolders.push_back(&holder);
}

void SimplePoolManager::UnregisterPool(const SimplePoolHolder& holder) {
    std::erase_if(poolHolders, [&](const Ref<SimplePoolHolder>& one) { return !one || one == &holder; });
}

void SimplePoolHolder::Created() {
    if (!objectToPool) throw Error(Object().Name() + " has nothing to pool");
    // Registering comes first, so a second holder for the same prototype throws before it has made
    // any copies.
    SimplePoolManager::RegisterPool(*this);
    try {
        pool_ = std::make_unique<SimplePool<SimplePoolableObject>>(*objectToPool, startSize);
    } catch (const std::exception&) {
        // Leaves the list again, so that a later request tries afresh instead of finding a holder
        // without a pool.
        SimplePoolManager::UnregisterPool(*this);
        if (!isAskedFor_) throw;
        failure_ = std::current_exception();
    }
}

void SimplePoolHolder::Destroyed() {
    if (pool_) pool_->Clear();
    SimplePoolManager::UnregisterPool(*this);
}

ELEMENT(SimplePoolHolder)
    .Value("objectToPool", &SimplePoolHolder::objectToPool)
    .Value("startSize", &SimplePoolHolder::startSize);

}  // namespace Corvane
