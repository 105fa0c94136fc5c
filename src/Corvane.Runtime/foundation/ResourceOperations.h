#pragma once

#include <filesystem>

#include "Corvane.Runtime/foundation/IAssetLoader.h"
#include "Engine/Task.h"

namespace Corvane {

// Reads one asset on a worker thread. The path has no extension.
class ResourceLoadingOperation : public AssetOperation {
public:
    explicit ResourceLoadingOperation(std::filesystem::path assetPath) : assetPath_(std::move(assetPath)) {}
    std::string ToString() const override;

protected:
    void Update() override;

private:
    const std::filesystem::path assetPath_;
    std::optional<Task<std::shared_ptr<Asset>>> reading_;
};

// Reads every asset below a folder, in the order of their paths, in one step.
class ResourcesLoadAllOperation : public AssetsOperation {
public:
    explicit ResourcesLoadAllOperation(std::filesystem::path assetPath) : assetPath_(std::move(assetPath)) {}
    std::string ToString() const override;

protected:
    void Update() override;

private:
    const std::filesystem::path assetPath_;
};

// Opens a scene. An additive one closes again when the operation is disposed.
class ResourcesLoadSceneOperation : public SceneOperation {
public:
    ResourcesLoadSceneOperation(std::string sceneName, bool additive, bool async)
        : sceneName_(std::move(sceneName)), additive_(additive), async_(async) {}
    std::string ToString() const override;

protected:
    void Update() override;
    void OnDisposing() override;

private:
    const std::string sceneName_;
    const bool additive_, async_;
    bool begun_ = false;
};

}  // namespace Corvane
