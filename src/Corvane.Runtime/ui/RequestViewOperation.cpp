/*
 * Loads the scene of a view and looks for the view on the first root object. Update waits for the
 * scene operation, then sets either a result that is registered with the view manager or an error.
 * Disposal is counted, since several presenters can hold the same operation.
 */
#include "Corvane.Runtime/ui/RequestViewOperation.h"

#include "Corvane.Runtime/ui/ViewManager.h"
#include "base/Text.h"

namespace Corvane {

RequestViewOperation::RequestViewOperation(IAssetLoader& sceneLoader, ViewManager& viewManager,
                                           const ViewClass& viewClass, const std::string& sceneName)
    : viewManager_(viewManager), viewClass_(viewClass) {
    // The override replaces the class name in both the path and the scene name.
    const std::string name = sceneName.empty() ? std::string(viewClass.name) : sceneName;
    operation_ = sceneLoader.LoadSceneAsync("ui/windows/" + LowerCase(name), name, true, 1);
    AddDependantOperation(operation_);
}

void RequestViewOperation::Update() {
    if (UpdateDependantOperations()) return;
    if (!IsFaulted() && !IsCancelled()) {
        const Ref<Scene> scene = operation_->Result();
        const bool empty = !scene || scene->Roots().empty();
        // An empty scene gives a null result too, and so ends in the second error below.
        SetResult(empty ? nullptr : viewClass_.find(*scene->Roots().front()));
        if (!scene)
            SetError("Scene is not valid");
        else if (!Result())
            SetError("View type not found on the scene root");
        else
            viewManager_.Register(Result());
        SetProgress(1);
    }
    SetDone();
}

void RequestViewOperation::Dispose() {
    // With a usage of 2, the first call leaves 1 and the second one really disposes the operation.
    if (--usage_ <= 0) LoadingOperationOf::Dispose();
}

void RequestViewOperation::OnDisposing() {
    viewManager_.Unregister(Result());
    viewManager_.OnOperationDisposed(*this);
    LoadingOperationOf::OnDisposing();
}

std::string RequestViewOperation::ToString() const {
    return "RequestViewOperation " + std::string(viewClass_.name) + "\n" + LoadingOperationOf::ToString();
}

}  // namespace Corvane
