/*
 * Runs the cycle of use: Activate() and Deactivate() flip `activated_`, which keeps either from
 * taking effect twice in a row, and an object that isn't destroyed goes back through `push`.
 */
#include "Corvane.Runtime/ui/pools/SimplePoolableObject.h"

#include "Engine/SceneFile/Element.h"

namespace Corvane {

void SimplePoolableObject::Activate() {
    if (isDestroyed_ || activated_) return;
    markForPool_ = false;
    activated_ = true;
    OnActivate();
}

void SimplePoolableObject::Deactivate() {
    if (!activated_) return;
    // Cleared before the hook, because hiding the object can lead back here, as through a
    // particle's Disabled(), and would then return it twice.
    activated_ = false;
    OnDeactivate();
    if (!isDestroyed_ && push) push(*this);
}

void SimplePoolableObject::OnDeactivate() {
    if (!isDestroyed_) Object().SetActive(false);
}

void SimplePoolableObject::Started() {
    if (activated_) return;
    if (push)
        Object().SetActive(false);  // made by a pool in advance, but never used
    else
        Activate();
}

void SimplePoolableObject::LateUpdate() {
    if (!markForPool_) return;
    markForPool_ = false;
    PutInPool();
}

void SimplePoolableObject::Destroyed() {
    // Set first, so that Deactivate() ends the use without pushing a dying object into the pool.
    isDestroyed_ = true;
    Deactivate();
}

ELEMENT(SimplePoolableObject);

}  // namespace Corvane
