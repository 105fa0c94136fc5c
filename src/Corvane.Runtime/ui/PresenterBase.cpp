/*
 * Runs a presentation from request to end. Present records the caller's callback and calls
 * OpenView, which starts the load if it is still due; OnViewLoaded then takes the view and calls
 * OpenView again. An end comes through ViewClosed, Stop or OnDisposing, and these meet in
 * OnStopPresenting. The flag isPresenting_ and the counter presentation_ are shared by all these
 * steps and tell a current call from an outdated one.
 */
#include "Corvane.Runtime/ui/PresenterBase.h"

#include <algorithm>

#include "Corvane.Runtime/ui/PopupSlot.h"
#include "Corvane.Runtime/ui/RequestViewOperation.h"
#include "base/DebugLogger.h"

namespace Corvane {

PresenterBase::PresenterBase(IViewManager& viewManager, const ViewClass& viewClass,
                             const std::string& sceneNameOverride)
    : viewManager_(viewManager), viewOperation_(viewManager.RequestView(viewClass, sceneNameOverride)) {
    AddDependantOperation(viewOperation_);
    Then([this] { OnViewLoaded(); }, [this](const Error& error) { OnException(error); });
}

void PresenterBase::Present(std::function<void()> onFinished) {
    // keeps the object alive: the caller may release it when the view closes at once
    const auto self = shared_from_this();
    if (!isPresenting_) OnPresent();
    // The load has finished but its view is gone, so nothing is left to open and the caller is
    // told at once.
    const bool lostView = Done() && !IsValid(view_);
    if (disposed_ || lostView || IsFaulted() || IsCancelled()) {
        if (onFinished) onFinished();
        return;
    }
    if (isPresenting_) return;
    onFinished_ = std::move(onFinished);
    // The close callback carries this number. A late close of presentation 1 is thus ignored while
    // presentation 2 runs.
    presentation_++;
    if (shouldStack) viewManager_.BlockStacked(view_, *this);
    isPresenting_ = true;
    OpenView();
}

void PresenterBase::OpenView() {
    if (!Done()) return Run();  // continues in OnViewLoaded
    // Puts the view in front of the others: with 30 as the highest order so far it gets 40.
    view_->SetSortingOrder(viewManager_.GetMaximalSortingOrder() + 10);
    if (shouldStack) viewManager_.AddToStack(view_, *this);
    view_->Open([weak = weak_from_this(), this, presentation = presentation_] {
        if (const auto self = weak.lock()) ViewClosed(presentation);
    });
    if (!isPresenting_) return;  // OnPresent has stopped it again
    if (backdrop_) backdrop_->OnViewOpened(view_);
    OnViewOpened();
}

void PresenterBase::OnViewLoaded() {
    const Ref<IView> view = viewOperation_->Result();
    if (!IsValid(view)) return Dispose();
    view_ = view;
    TakeView(view);
    viewManager_.ClaimView(view, *this);
    try {
        // Setup may call Present itself. If it does so on a presenter that was loaded unpresented,
        // the counter goes from 0 to 1 and differs from `asked`, so the view isn't opened a second
        // time.
        const int asked = presentation_;
        Setup();
        if (isPresenting_ && presentation_ == asked) OpenView();  // otherwise Setup has presented it already
    } catch (const std::exception& exception) {
        DebugLogger::LogException(exception);
        Dispose();  // reports the end, so that callers don't wait for a view that never opens
    }
}

void PresenterBase::OnException(const Error& error) {
    if (!dynamic_cast<const Cancelled*>(&error)) DebugLogger::LogException(error);
    Dispose();
}

void PresenterBase::ViewClosed(int presentation) {
    if (!isPresenting_ || presentation != presentation_) return;
    Guarded([this] { OnViewClosed(); });
    if (backdrop_) backdrop_->OnViewClosed();
    OnStopPresenting();
}

void PresenterBase::OnStopPresenting() {
    isPresenting_ = false;
    untilClosed.End();
    viewManager_.UnblockStacked(*this);
    viewManager_.RemoveFromStack(*this);
    // The callback is moved out before it is called, so it runs once and may call Present again,
    // which stores a new one.
    if (const auto onFinished = std::exchange(onFinished_, {})) onFinished();
}

void PresenterBase::Stop() {
    if (!isPresenting_ || !closeOnStop) return;
    if (IsValid(view_) && view_->IsOpened()) return view_->Close();
    // Without an opened view no close will be reported, so the presentation ends here. During a
    // load, OnViewLoaded then finds isPresenting_ false and leaves the view closed.
    OnStopPresenting();
}

bool PresenterBase::IsFinishing() const {
    return std::ranges::any_of(slots_, &PopupSlot::IsFinishing);
}

void PresenterBase::HideOtherViews() {
    viewManager_.HideAllExcept(view_);
}

void PresenterBase::OnDisposing() {
    // Set first, so that a Present made from a callback below ends at once.
    disposed_ = true;
    for (PopupSlot* slot : slots_) slot->Dispose();
    if (isPresenting_) {
        const bool toldByView = view_ && view_->ForceClose();
        // The close callback does nothing once the weak pointer has expired. The presentation then
        // still counts as running and is ended here.
        if (!toldByView || isPresenting_) OnStopPresenting();
    }
    if (view_) viewManager_.ReleaseView(view_, *this);
    if (backdrop_) backdrop_->OnDisposing();
    untilDisposed.End();
    LoadingOperation::OnDisposing();
}

}  // namespace Corvane
