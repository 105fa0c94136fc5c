#pragma once

#include "Corvane.Runtime/foundation/LoadingOperation.h"
#include "Engine/SceneObject.h"
#include "base/Owned.h"

namespace Korrund {

// Shows one thing that is chosen while the game runs and has to be fetched: a picture, an emote, a chest. Of several
// requests only the newest one is shown and answered. A derived class says how it is loaded and shown.
template <class T>
class AssetLoader : public Corvane::Component {
public:
    using Operation = Corvane::LoadingOperationOf<T>;

    Corvane::Ref<Corvane::SceneObject> loading;  // shown meanwhile
    std::string defaultAsset;                    // loaded at the start

    bool Loaded() const { return loaded_; }  // the newest request was answered, or asked for nothing

    // `callback` gets what was loaded, or nothing when that failed.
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
            if (operation_.Get() != operation) return;  // somebody has asked for something else
            if (loading) loading->SetActive(false);
            loaded_ = static_cast<bool>(loaded);
            instance_ = loaded;
            if (loaded) InitializeAsset(loaded);
            if (callback) callback(loaded);
        };
        operation->Then(answer, [answer](const Corvane::Error&) { answer(T()); });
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
    Corvane::Owned<Operation> operation_;
    bool loaded_ = false;
};

}  // namespace Korrund
