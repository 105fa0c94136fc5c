#pragma once

#include "Corvane.Runtime/foundation/CancellationToken.h"
#include "Corvane.Runtime/ui/pools/SimplePoolableObject.h"
#include "Tovrenn.Content/ContentInstancier.h"
#include "Tovrenn.Runtime/ui/AssetLoader.h"

namespace Korrund {

// Gets an object from the pools of the game's content. If the operation was cancelled, the object returns to its pool.
class InstanceOperation : public LoadingOperationOf<Ref<SimplePoolableObject>> {
public:
    using Instance = ContentInstancier::Token (*)(std::string_view id, ContentInstancier::PooledCallback callback);
    InstanceOperation(Instance instance, std::string id) : instance_(instance), id_(std::move(id)) {}

protected:
    void Update() override;
    void OnDisposing() override;

private:
    const Instance instance_;
    const std::string id_;
    Owned<CancellationToken> token_;
    bool asked_ = false;
};

// An AssetLoader for pooled objects, which become children of this object:
//
//     class EmoteAssetLoader : public InstanceAssetLoader {
//     public:
//         EmoteAssetLoader() : InstanceAssetLoader(ContentInstancier::InstanceEmoteByID) {}
//     };
class InstanceAssetLoader : public AssetLoader<Ref<SimplePoolableObject>> {
protected:
    explicit InstanceAssetLoader(InstanceOperation::Instance instance) : instance_(instance) {}

    std::shared_ptr<Operation> Load(const std::string& asset) override;
    void InitializeAsset(const Ref<SimplePoolableObject>& asset) override;
    void DisposeAsset(const Ref<SimplePoolableObject>& asset) override;

private:
    const InstanceOperation::Instance instance_;
};

}  // namespace Korrund
