#pragma once

#include "Corvane.Runtime/foundation/LoadingOperation.h"
#include "Corvane.Runtime/ui/IPresenter.h"
#include "Corvane.Runtime/ui/IViewManager.h"

namespace Corvane {

class PopupSlot;

// What a kind of presenter does to what lies behind its view. Told before the presenter itself of the opening, after it
// of the end.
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
    // `onFinished` is called once, when presenting has ended, however that came about. While it is presented, another
    // call is ignored.
    void Present(std::function<void()> onFinished = {}) final;
    void Stop() final;  // has the view close

    // While this holds, the slot that it was shown in doesn't dispose it, although it has closed. A presenter that
    // still waits for the answer to a purchase says so here.
    virtual bool IsFinishing() const;

protected:
    PresenterBase(IViewManager& viewManager, const ViewClass& viewClass, const std::string& sceneNameOverride);

    // Once, when the view has arrived, presented or not. Other presenters may show the same view: what only this one
    // wants to see there belongs into OnViewOpened.
    virtual void Setup() = 0;
    virtual void OnPresent() {}  // before all else, also when there is no view to open any more
    virtual void OnViewOpened() {}
    virtual void OnViewClosed() {}
    void OnDisposing() override;

    // For a callback that is handed to a manager, which may answer late: it is dropped once the presenter is disposed.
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

    bool closeOnStop = true;  // off: Stop does nothing, the view closes by itself
    bool shouldStack = true;  // off: it blocks and hides nobody and never has the focus

    Subscriptions untilClosed;    // made in OnViewOpened: they end with the presentation
    Subscriptions untilDisposed;  // made in Setup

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
    int presentation_ = 0;  // counts them
    bool isPresenting_ = false, disposed_ = false;
};

}  // namespace Corvane
