#pragma once

#include "Corvane.Runtime/foundation/LoadingOperation.h"
#include "Corvane.Runtime/ui/IPresenter.h"
#include "Corvane.Runtime/ui/IViewManager.h"

namespace Corvane {

class PopupSlot;

// What a presenter does to the views behind its own. Notified of the opening before the presenter, and of the end after
// it.
class Backdrop {
public:
    virtual ~Backdrop() = default;
    virtual void OnViewOpened(const Ref<IView>& view) = 0;
    virtual void OnViewClosed() {}
    virtual void OnDisposing() {}
};

// All of a presenter that doesn't depend on its view class. See Presenter.h.
//
// Opening: sorting order, stack and focus, Open, OnViewOpened. Closing: the view has closed, OnViewClosed, the others
// are unblocked, off the stack, the caller's onFinished.
class PresenterBase : public LoadingOperation, public IPresenter {
public:
    bool IsPresenting() const final { return isPresenting_; }
    // `onFinished` is called once, when the presentation has ended for whatever reason. Calls during a presentation are
    // ignored.
    void Present(std::function<void()> onFinished = {}) final;
    void Stop() final;  // closes the view

    // While this returns true, its slot doesn't dispose the presenter although its view has closed. Override it for
    // presenters that still wait for the answer to a purchase.
    virtual bool IsFinishing() const;

protected:
    PresenterBase(IViewManager& viewManager, const ViewClass& viewClass, const std::string& sceneNameOverride);

    // Called once, when the view has loaded, presented or not. Other presenters may show the same view, so put contents
    // that only this one wants into OnViewOpened.
    virtual void Setup() = 0;
    virtual void OnPresent() {}  // called first, even when the view can't be opened any more
    virtual void OnViewOpened() {}
    virtual void OnViewClosed() {}
    void OnDisposing() override;

    // Wraps a callback for a manager that may answer late: it does nothing once the presenter is disposed.
    //
    //     player.SetPlayerName(name, WhileAlive([this](const std::string& error) { … }));
    template <class Callback>
    auto WhileAlive(Callback callback) {
        return [ weak = weak_from_this(), this, callback = std::move(callback) ]<class... Args>(
            Args && ... args) requires std::invocable<const Callback&, Args...> {
            if (const auto self = weak.lock(); self && !disposed_) callback(std::forward<Args>(args)...);
        };
    }

    void HideOtherViews();
    void SetBackdrop(std::unique_ptr<Backdrop> backdrop) { backdrop_ = std::move(backdrop); }
    IViewManager& Views() const { return viewManager_; }

    bool closeOnStop = true;  // false: Stop does nothing, because the view closes by itself
    bool shouldStack = true;  // false: it blocks and hides no other view and never has the focus

    Subscriptions untilClosed;    // add subscriptions in OnViewOpened: they end with the presentation
    Subscriptions untilDisposed;  // add subscriptions in Setup

private:
    friend class PopupSlot;
    virtual void TakeView(const Ref<IView>& view) = 0;

    void OnViewLoaded();
    void OnException(const Error& error);
    void OpenView();
    void ViewClosed(int presentation);
    void OnStopPresenting();

    IViewManager& viewManager_;
    const std::shared_ptr<RequestViewOperation> viewOperation_;
    Ref<IView> view_;
    std::unique_ptr<Backdrop> backdrop_;
    std::vector<PopupSlot*> slots_;
    std::function<void()> onFinished_;
    int presentation_ = 0;  // number of presentations so far
    bool isPresenting_ = false, disposed_ = false;
};

}  // namespace Corvane
