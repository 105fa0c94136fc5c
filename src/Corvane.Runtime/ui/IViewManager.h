#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "Corvane.Runtime/ui/IView.h"
#include "Engine/SceneObject.h"
#include "base/Signal.h"

namespace Corvane {

class IPresenter;
class RequestViewOperation;

// What the view manager needs to know of a class of views; ViewClass::Of<PopupQuestion>().
struct ViewClass {
    std::string_view name;  // also of its scene
    Ref<IView> (*find)(const SceneObject& root);

    template <class T>
    static const ViewClass& Of() {
        static constexpr ViewClass viewClass{
            TypeName<T>(), [](const SceneObject& root) { return Ref<IView>(root.GetInChildren<T>()); }};
        return viewClass;
    }
};

// Which views are there, and which of them lies above which. What a view is on the stack for, whom it blocks and what
// it hides belongs to one presentation of a presenter: it ends with that, whatever else happens to the view.
class IViewManager {
public:
    virtual ~IViewManager() = default;

    // The scene of a view class is loaded once for all presenters that ask for it; each disposes what it got. The name
    // stands for another scene than that of the class; it counts when nobody has asked before.
    virtual std::shared_ptr<RequestViewOperation> RequestView(const ViewClass& viewClass,
                                                              const std::string& sceneNameOverride) = 0;

    virtual void AddToStack(const Ref<IView>& view, const IPresenter& presenter) = 0;
    virtual void RemoveFromStack(const IPresenter& presenter) = 0;
    // All views on the stack except `view`, which may still be missing.
    virtual void BlockStacked(const Ref<IView>& view, const IPresenter& presenter) = 0;
    virtual void UnblockStacked(const IPresenter& presenter) = 0;
    // For a view on the stack: until its presentation ends, hides all others but those above it on the stack.
    virtual void HideAllExcept(const Ref<IView>& view) = 0;

    // Who fills the view with life.
    virtual void ClaimView(const Ref<IView>& view, const IPresenter& presenter) = 0;
    virtual void ReleaseView(const Ref<IView>& view, const IPresenter& presenter) = 0;

    virtual Ref<IView> ActiveView() const = 0;  // the topmost one: it has the focus and gets the back key
    virtual int GetMaximalSortingOrder() const = 0;
    [[nodiscard]] virtual Subscription ListenViewChanges(std::function<void(Ref<IView>)> callback) = 0;

    virtual void Quit() = 0;  // the back key
};

}  // namespace Corvane
