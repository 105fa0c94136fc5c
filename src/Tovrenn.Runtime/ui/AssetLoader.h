#pragma once

#include "Corvane.Runtime/foundation/LoadingOperation.h"
#include "Engine/SceneObject.h"
#include "base/Owned.h"

namespace Korrund {

// Base of widgets that load a single asset at run time and show it: a picture, an emote, a chest. After several
// requests only the newest one is shown and calls back. Derived classes define how the asset is loaded and shown.
template <class T>
class AssetLoader : public Component {
public:
    using Operation = LoadingOperationOf<T>;

    Ref<SceneObject> loading;  // visible while loading
    std::string defaultAsset;  // asset that is loaded at the start

    bool Loaded() const { return loaded_; }  // the newest request has succeeded, or was for an empty name

    // `callback` gets the loaded asset, or nothing when loading has failed.
    void LoadAsset(const std::string& asset, std::function<void(const T&)> callback = {}) {
        Unload();
        if (asset.empty()) {
            loaded_ = true;
            if (callback) callback(T());
            return;
        }
        if (loading) loading->SetActive(true);
        const std::shared_ptr<Operation> operation = Load(asset);
        operation_ = operation;
        const auto answer = [this, operation = operation.get(), callback](const T& loaded) {
            if (operation_.Get() != operation) return;  // a newer request has replaced this one
            if (loading) loading->SetActive(false);
            loaded_ = static_cast<bool>(loaded);
            instance_ = loaded;
            if (loaded) InitializeAsset(loaded);
            if (callback) callback(loaded);
        };
        operation->Then(answer, [answer](const Error&) { answer(T()); });
        operation->Run();
    }
    void Unload() {
        loaded_ = false;
        if (loading) loading->SetActive(false);
        if (instance_) DisposeAsset(instance_);
        instance_ = T();
        operation_ = nullptr;
    }

    void Started() {
        if (!defaultAsset.empty()) LoadAsset(defaultAsset);
    }
    void Destroyed() { Unload(); }

protected:
    virtual std::shared_ptr<Operation> Load(const std::string& asset) = 0;
    virtual void InitializeAsset(const T& asset) = 0;
    virtual void DisposeAsset(const T& asset) = 0;

private:
    T instance_{};
    Owned<Operation> operation_;
    bool loaded_ = false;
};

}  // namespace Korrund
