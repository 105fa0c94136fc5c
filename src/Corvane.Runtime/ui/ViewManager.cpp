/*
 * Shares view requests between callers, keeps the presented views in a stack and tells the top one
 * when it gains or loses focus. AddToStack and RemoveFromStack change the stack and let
 * UpdateActiveWindow sort it and pick the active view. Blocks and hides are recorded per
 * presentation in holds, so that lifting one presentation's hold leaves those of the others in
 * force.
 */
#include "Corvane.Runtime/ui/ViewManager.h"

#include <algorithm>

#include "Corvane.Runtime/ui/RequestViewOperation.h"
#include "base/DebugLogger.h"

namespace Corvane {

// --- views and their scenes

std::shared_ptr<RequestViewOperation> ViewManager::RequestView(const ViewClass& viewClass,
                                                               const std::string& sceneNameOverride) {
    // One request serves all callers of a class, found by the address of the ViewClass. While it
    // is in the list, another sceneNameOverride has no effect.
    auto known = std::ranges::find(requests_, &viewClass, [](const auto& one) { return one.first; });
    if (known != requests_.end()) {
        const RequestViewOperation& request = *known->second;
        const bool isGone = request.Done() && !request.IsFaulted() && !IsValid(request.Result());
        // The view's scene was replaced by another one, so it must be loaded again.
        if (isGone) known = requests_.erase(known), known = requests_.end();
    }
    if (known == requests_.end()) {
        auto request = std::make_shared<RequestViewOperation>(sceneLoader_, *this, viewClass, sceneNameOverride);
        known = requests_.insert(known, {&viewClass, std::move(request)});
    }
    known->second->IncreaseUsage();
    return known->second;
}

void ViewManager::OnOperationDisposed(const RequestViewOperation& request) {
    std::erase_if(requests_, [&](const auto& one) { return one.second.get() == &request; });
}

void ViewManager::Register(const Ref<IView>& view) {
    if (!IsValid(view)) return;
    views_.push_back(view);
    if (uiCamera_) view->SetCamera(uiCamera_.Get());
}

void ViewManager::Unregister(const Ref<IView>& view) {
    std::erase_if(views_, [&](const Ref<IView>& one) { return !one || one == view; });
}

void ViewManager::ClaimView(const Ref<IView>& view, const IPresenter& presenter) {
    std::erase_if(owners_, [](const Stacked& owner) { return !owner.view; });
    const auto owner = std::ranges::find(owners_, view, &Stacked::view);
    if (owner == owners_.end()) return owners_.push_back({view, &presenter});
    const IView& claimed = *view;
    if (owner->presenter != &presenter)
        LOG_WARNING("Claiming ownership over a owned view, disposing owner : " + FullTypeName(typeid(claimed)));
    owner->presenter = &presenter;
}

void ViewManager::ReleaseView(const Ref<IView>& view, const IPresenter& presenter) {
    // Both must match: after presenter B has taken over a view from A, a late release by A leaves
    // B's claim in place.
    std::erase_if(owners_, [&](const Stacked& owner) { return owner.view == view && owner.presenter == &presenter; });
}

void ViewManager::Dispose() {
    // The list is emptied before the loop, so a request that calls OnOperationDisposed meanwhile
    // erases nothing from the list being walked.
    for (const auto& request : std::exchange(requests_, {})) request.second->Dispose();
    activeView_ = nullptr;
    views_.clear();
    stack_.clear();
}

// --- the stack

void ViewManager::AddToStack(const Ref<IView>& view, const IPresenter& presenter) {
    if (!IsValid(view)) return;
    // A view has at most one entry. Presenting it again drops the old entry and all blocks on the
    // view, and the new presenter takes over.
    if (std::erase_if(stack_, [&](const Stacked& one) { return one.view == view; })) Unblock(view);
    if (Free(hidden_, view)) view->Show();
    stack_.push_back({view, &presenter});
    // also blocks views that were added while the presentation's own view was loading
    if (Hold* hold = Find(blocked_, presenter)) Block(*hold, view);
    UpdateActiveWindow();
}

// Takes one entry of the presentation off the stack and shows what it had hidden. The views that
// it blocks stay blocked until UnblockStacked.
void ViewManager::RemoveFromStack(const IPresenter& presenter) {
    const auto entry = std::ranges::find(stack_, &presenter, &Stacked::presenter);
    if (entry != stack_.end()) {
        const Ref<IView> view = entry->view;
        stack_.erase(entry);
        Unblock(view);
        UpdateActiveWindow();
    }
    ShowHidden(presenter);
}

void ViewManager::UpdateActiveWindow() {
    std::vector<Stacked> gone;
    std::erase_if(stack_, [&](const Stacked& one) {
        if (IsValid(one.view)) return false;
        gone.push_back(one);
        return true;
    });
    // A view destroyed without RemoveFromStack must not leave others hidden.
    for (const Stacked& one : gone) ShowHidden(*one.presenter);

    // Equal orders keep their order of arrival: with 0, 10, 10 the 10 added last is on top.
    // Destroyed views have to be gone by now, because the sort calls each view.
    std::ranges::stable_sort(stack_, {}, [](const Stacked& one) { return one.view->SortingOrder(); });
    const Ref<IView> top = stack_.empty() ? nullptr : stack_.back().view;
    if (top == activeView_) return;
    // Set before the callbacks, so that ActiveView() already returns the new view in them.
    const Ref<IView> old = std::exchange(activeView_, top);
    if (IsValid(old)) old->OnLostFocus();
    if (top) top->OnFocus();
    onActiveViewChanged_(top);
}

int ViewManager::GetMaximalSortingOrder() const {
    for (auto one = stack_.rbegin(); one != stack_.rend(); ++one)
        if (IsValid(one->view)) return one->view->SortingOrder();
    return 0;
}

Subscription ViewManager::ListenViewChanges(std::function<void(Ref<IView>)> callback) {
    return onActiveViewChanged_.Connect(std::move(callback));
}

void ViewManager::Quit() {
    if (IsValid(activeView_)) activeView_->Back();
}

// --- who blocks and hides whom

bool ViewManager::Hold::Has(const Ref<IView>& view) const {
    return std::ranges::find(views, view) != views.end();
}

ViewManager::Hold* ViewManager::Find(Holds& holds, const IPresenter& presenter) {
    const auto found = std::ranges::find(holds, &presenter, &Hold::presenter);
    return found == holds.end() ? nullptr : &*found;
}

// The hold is gone before the caller touches a view, so the holds that remain belong to other
// presentations.
std::vector<Ref<IView>> ViewManager::Take(Holds& holds, const IPresenter& presenter) {
    Hold* hold = Find(holds, presenter);
    if (!hold) return {};
    std::vector<Ref<IView>> views = std::move(hold->views);
    holds.erase(holds.begin() + (hold - holds.data()));
    return views;
}

// Removes the view from all holds; returns whether it was in one.
bool ViewManager::Free(Holds& holds, const Ref<IView>& view) {
    std::size_t count = 0;
    for (Hold& hold : holds) count += std::erase(hold.views, view);
    return count > 0;
}

void ViewManager::BlockStacked(const Ref<IView>& view, const IPresenter& presenter) {
    // The hold is created even if the stack is empty: AddToStack looks for it when the
    // presentation's own view arrives later.
    Hold* hold = Find(blocked_, presenter);
    Block(hold ? *hold : blocked_.emplace_back(Hold{&presenter, {}}), view);
}

void ViewManager::Block(Hold& hold, const Ref<IView>& except) {
    for (const Stacked& one : stack_) {
        // A view is blocked once per hold, but two presentations can each block it; then it is in
        // both holds.
        if (!IsValid(one.view) || one.view == except || hold.Has(one.view)) continue;
        hold.views.push_back(one.view);
        one.view->Block();
    }
}

void ViewManager::Unblock(const Ref<IView>& view) {
    Free(blocked_, view);
    // True goes with the release from all holds, false in UnblockStacked with the release from a
    // single one.
    if (IsValid(view)) view->Unblock(true);
}

void ViewManager::UnblockStacked(const IPresenter& presenter) {
    for (const Ref<IView>& view : Take(blocked_, presenter))
        if (IsValid(view)) view->Unblock(false);
}

// Hides loaded views, whether stacked or not. Does nothing when the view isn't in the stack or its
// presentation already has a hold in hidden_.
void ViewManager::HideAllExcept(const Ref<IView>& view) {
    const auto entry = std::ranges::find(stack_, view, &Stacked::view);
    if (!IsValid(view) || entry == stack_.end() || Find(hidden_, *entry->presenter)) return;
    Hold& hold = hidden_.emplace_back(Hold{entry->presenter, {}});
    for (const Ref<IView>& one : views_) {
        // With A, B, C in the stack and D only loaded, a call for B hides A and D; C above it
        // stays.
        if (!IsValid(one) || std::ranges::find(entry, stack_.end(), one, &Stacked::view) != stack_.end()) continue;
        hold.views.push_back(one);
        one->Hide();
    }
}

// Shows the views that the presentation has hidden, unless another one hides them too.
void ViewManager::ShowHidden(const IPresenter& presenter) {
    for (const Ref<IView>& view : Take(hidden_, presenter)) {
        // If two presentations hide the same view, the end of the first leaves it hidden and the
        // end of the second shows it.
        const bool staysHidden = std::ranges::any_of(hidden_, [&](const Hold& hold) { return hold.Has(view); });
        if (IsValid(view) && !staysHidden) view->Show();
    }
}

}  // namespace Corvane
