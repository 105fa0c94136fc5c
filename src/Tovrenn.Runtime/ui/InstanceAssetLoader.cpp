/*
 * Fetches an object by its id and places it in the widget. The operation makes its request in its
 * first Update, not when it is created, and the answer ends it. The loader puts the object back in
 * the pool when the asset is disposed of.
 */
#include "Tovrenn.Runtime/ui/InstanceAssetLoader.h"

namespace Korrund {

void InstanceOperation::Update() {
    if (asked_) return;
    asked_ = true;
    token_ = instance_(
        id_, [self = std::static_pointer_cast<InstanceOperation>(shared_from_this())](SimplePoolableObject* object) {
            // The operation may have ended before the object arrives. Nobody would take the object
            // then, so it goes back to the pool at once.
            if (self->Done()) {
                if (object) object->PutInPool();
                return;
            }
            self->SetResult(object);
            // The error is set before SetDone, so it is in place when the operation ends.
            if (!object) self->SetError("There is no content " + self->id_);
            self->SetDone();
        });
}

void InstanceOperation::OnDisposing() {
    token_ = nullptr;
    LoadingOperationOf::OnDisposing();
}

std::shared_ptr<InstanceAssetLoader::Operation> InstanceAssetLoader::Load(const std::string& asset) {
    return std::make_shared<InstanceOperation>(instance_, asset);
}

void InstanceAssetLoader::InitializeAsset(const Ref<SimplePoolableObject>& asset) {
    SceneObject& object = asset->Object();
    object.SetParent(&Object());
    object.Place().SetLocalScale({1, 1, 1});
    object.Place().SetLocalPosition({});
    object.Place().SetLocalRotation({});
}

void InstanceAssetLoader::DisposeAsset(const Ref<SimplePoolableObject>& asset) {
    if (asset) asset->PutInPool();
}

}  // namespace Korrund
