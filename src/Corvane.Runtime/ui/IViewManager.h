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

// What the view manager needs to know of a view class; made by ViewClass::Of<PopupQuestion>().
struct ViewClass {
    std::string_view name;  // its class name, which is also that of its scene
    Ref<IView> (*find)(const SceneObject& root);

    template <class T>
    static const ViewClass& Of() {
        static constexpr ViewClass viewClass{
            TypeName<T>(), [](const SceneObject& root) { return Ref<IView>(root.GetInChildren<T>()); }};
        return viewClass;
    }
};

// Loads views and keeps them in a stack. A view's place on the stack, its block requests and the views that it hides
// belong to one presentation of a presenter: they end with it, whatever else happens to the view.
class IViewManager {
public:
    virtual ~IViewManager() = default;

    // Loads the scene of a view class once for all presenters; each disposes the operation that it got. `name` replaces
    // the scene of that class; it is used only by the first request.
    virtual std::shared_ptr<RequestViewOperation> RequestView(const ViewClass& viewClass,
                                                              const std::string& sceneNameOverride) = 0;

    virtual void AddToStack(const Ref<IView>& view, const IPresenter& presenter) = 0;
    virtual void RemoveFromStack(const IPresenter& presenter) = 0;
    // Blocks all views on the stack except `view`, which may be null while it loads.
    virtual void BlockStacked(const Ref<IView>& view, const IPresenter& presenter) = 0;
    virtual void UnblockStacked(const IPresenter& presenter) = 0;
    // Hides all other views, except those above it on the stack, until the view's presentation ends.
    virtual void HideAllExcept(const Ref<IView>& view) = 0;

    // Notes which presenter fills the view.
    virtual void ClaimView(const Ref<IView>& view, const IPresenter& presenter) = 0;
    virtual void ReleaseView(const Ref<IView>& view, const IPresenter& presenter) = 0;

    virtual Ref<IView> ActiveView() const = 0;  // the topmost one: it has the focus and gets the back key
    virtual int GetMaximalSortingOrder() const = 0;
    [[nodiscard]] virtual Subscription ListenViewChanges(std::function<void(Ref<IView>)> callback) = 0;

    virtual void Quit() = 0;  // the back key
};

}  // namespace Corvane
