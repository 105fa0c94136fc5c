#pragma once

#include "Corvane.Runtime/foundation/IAssetLoader.h"
#include "Corvane.Runtime/ui/IViewManager.h"

namespace Corvane {

class ViewManager;

// The load of one view's scene, shared by all presenters of the view class. Each of them disposes it once.
class RequestViewOperation : public LoadingOperationOf<Ref<IView>> {
public:
    RequestViewOperation(IAssetLoader& sceneLoader, ViewManager& viewManager, const ViewClass& viewClass,
                         const std::string& sceneName);

    void IncreaseUsage() { usage_++; }
    void Dispose() override;
    std::string ToString() const override;

protected:
    void Update() override;
    void OnDisposing() override;

private:
    ViewManager& viewManager_;
    const ViewClass& viewClass_;
    int usage_ = 0;
    std::shared_ptr<SceneOperation> operation_;
};

}  // namespace Corvane
