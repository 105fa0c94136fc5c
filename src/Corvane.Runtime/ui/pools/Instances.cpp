/*
 * Supplies objects on demand and keeps them for later calls. Two of the components draw on
 * SimplePoolManager, so an item of theirs can go back to the pool and must be checked before it is
 * used again; the third makes a single copy of its own.
 */
#include "Corvane.Runtime/ui/pools/Instances.h"

#include "Engine/SceneFile/Element.h"
#include "base/Error.h"

namespace Corvane {

bool SimplePoolInstance::IsHeld() const {
    // Being activated isn't enough: an item that went back and was taken again elsewhere is active
    // too, but has another parent.
    return instance_ && instance_->Activated() && instance_->Object().Parent() == &Object();
}

SimplePoolableObject* SimplePoolInstance::Take() {
    if (IsHeld()) return instance_.Get();
    if (!prototype) return nullptr;
    instance_ = SimplePoolManager::GetObjectFromPool<SimplePoolableObject>(*prototype);
    if (!instance_) return nullptr;
    SceneObject& object = instance_->Object();
    object.SetParent(&Object());
    object.Place().SetLocalPosition({});
    object.Place().SetLocalScale({1, 1, 1});
    return instance_.Get();
}

void SimplePoolInstance::Release() {
    // Only an item still held goes back, as otherwise it would be taken from its new user. The
    // reference is dropped in either case.
    if (IsHeld()) instance_->PutInPool();
    instance_ = nullptr;
}

SimplePoolableObject* InstancePoolableObject::Take() {
    if (!fx) return nullptr;
    auto* item = SimplePoolManager::GetObjectFromPool<SimplePoolableObject>(fx->Object());
    if (!item) return nullptr;
    Transform& place = item->Object().Place();
    // Placed in the world first; the change of parent keeps that place, and the local scale is
    // then set to 1 whatever the parent's scale.
    place.SetPosition(Object().Place().Position());
    if (parent) {
        item->Object().SetParentKeepingPlace(&Object());
        place.SetLocalScale({1, 1, 1});
    }
    return item;
}

SceneObject& InstanceTemplate::Copy() {
    // Once a copy exists, a change of `prototype` has no effect.
    if (instance_) return *instance_;
    if (!prototype) throw Error(Object().Name() + " has nothing to copy");
    SceneObject& copy = MakeCopy(*prototype, &Object());
    copy.Place().SetLocalScale({1, 1, 1});
    copy.Place().SetLocalPosition({});
    instance_ = &copy;
    return copy;
}

ELEMENT(SimplePoolInstance).Value("prototype", &SimplePoolInstance::prototype);
ELEMENT(InstancePoolableObject)
    .Value("fx", &InstancePoolableObject::fx)
    .Value("parent", &InstancePoolableObject::parent);
ELEMENT(InstanceTemplate).Value("prototype", &InstanceTemplate::prototype);

}  // namespace Corvane
