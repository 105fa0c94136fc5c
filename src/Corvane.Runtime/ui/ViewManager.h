/*
 * Holds the state behind the views on screen: requests, loaded views, the stack of presented ones,
 * and who blocks, hides or owns which. Presenters work through the public interface, while
 * RequestViewOperation, as a friend, can add and remove loaded views. A view can be destroyed
 * while it is still listed, hence the validity checks before views are called.
 */
#pragma once

#include <vector>

#include "Corvane.Runtime/ui/IViewManager.h"
#include "Engine/Camera.h"

namespace Corvane {

class IAssetLoader;

class ViewManager : public IViewManager {
public:
    // Without a camera, views are drawn straight on the screen.
    explicit ViewManager(IAssetLoader& sceneLoader, Camera* uiCamera = nullptr)
        : sceneLoader_(sceneLoader), uiCamera_(uiCamera) {}
    ~ViewManager() override { Dispose(); }
    ViewManager(const ViewManager&) = delete;
    ViewManager& operator=(const ViewManager&) = delete;

    std::shared_ptr<RequestViewOperation> RequestView(const ViewClass& viewClass,
                                                      const std::string& sceneNameOverride) override;
    void AddToStack(const Ref<IView>& view, const IPresenter& presenter) override;
    void RemoveFromStack(const IPresenter& presenter) override;
    void BlockStacked(const Ref<IView>& view, const IPresenter& presenter) override;
    void UnblockStacked(const IPresenter& presenter) override;
    void HideAllExcept(const Ref<IView>& view) override;
    void ClaimView(const Ref<IView>& view, const IPresenter& presenter) override;
    void ReleaseView(const Ref<IView>& view, const IPresenter& presenter) override;
    Ref<IView> ActiveView() const override { return activeView_; }
    int GetMaximalSortingOrder() const override;
    Subscription ListenViewChanges(std::function<void(Ref<IView>)> callback) override;
    void Quit() override;

    Camera* GetCamera() const { return uiCamera_.Get(); }
    void Dispose();

private:
    friend class RequestViewOperation;
    void Register(const Ref<IView>& view);
    void Unregister(const Ref<IView>& view);
    void OnOperationDisposed(const RequestViewOperation& request);

    struct Stacked {
        Ref<IView> view;
        const IPresenter* presenter;
    };
    // The views that one presentation blocks, or hides.
    struct Hold {
        const IPresenter* presenter;
        std::vector<Ref<IView>> views;

        bool Has(const Ref<IView>& view) const;
    };
    using Holds = std::vector<Hold>;
    static Hold* Find(Holds& holds, const IPresenter& presenter);
    static std::vector<Ref<IView>> Take(Holds& holds, const IPresenter& presenter);
    static bool Free(Holds& holds, const Ref<IView>& view);

    void Block(Hold& hold, const Ref<IView>& except);
    void Unblock(const Ref<IView>& view);
    void ShowHidden(const IPresenter& presenter);
    void UpdateActiveWindow();

    // Handed to every request, so it must outlive the manager.
    IAssetLoader& sceneLoader_;
    Ref<Camera> uiCamera_;
    // At most one request a class. The key is the address of the ViewClass, so a copy of it would
    // count as another class.
    std::vector<std::pair<const ViewClass*, std::shared_ptr<RequestViewOperation>>> requests_;
    std::vector<Ref<IView>> views_;  // loaded views, in order of loading
    std::vector<Stacked> stack_;     // presented views, the topmost last
    // Each list has at most one hold a presentation, but a view may be in several holds.
    Holds blocked_, hidden_;
    // Who has claimed which view. It serves the warning in ClaimView and has no effect on the
    // stack.
    std::vector<Stacked> owners_;
    // The view that got the focus last. UpdateActiveWindow and Dispose change it, the latter
    // without OnLostFocus.
    Ref<IView> activeView_;
    Signal<Ref<IView>> onActiveViewChanged_;
};

}  // namespace Corvane
