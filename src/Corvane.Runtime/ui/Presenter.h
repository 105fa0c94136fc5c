#pragma once

#include "Corvane.Runtime/ui/PresenterBase.h"
#include "base/Owned.h"

namespace Corvane {

// Fills a view of class T with life, and opens it whenever it is presented. Made with make_shared and held by an Owned,
// which disposes it; for the popup of another presenter there is PopupSlot.
//
//     class NamePresenter : public Presenter<PopupName> {
//     public:
//         explicit NamePresenter(IViewManager& views) : Presenter(views) {}
//     protected:
//         void Setup() override { view->title->SetText("…"); }
//         void OnViewOpened() override { untilClosed += view->accept->onClick.Connect([this] { Stop(); }); }
//     };
//
// M is the record that it shows, if there is a single one.
template <class T, class M = void>
class Presenter;

template <class T>
class Presenter<T, void> : public PresenterBase {
public:
    const Ref<T>& View() const { return view; }

protected:
    explicit Presenter(IViewManager& viewManager, const std::string& sceneNameOverride = {})
        : PresenterBase(viewManager, ViewClass::Of<T>(), sceneNameOverride) {}

    void Setup() override {}

    Ref<T> view;  // null until its scene has loaded

private:
    void TakeView(const Ref<IView>& loaded) final { view = dynamic_cast<T*>(loaded.Get()); }
};

template <class T, class M>
class Presenter : public Presenter<T> {
protected:
    Presenter(IViewManager& viewManager, M model) : Presenter<T>(viewManager), model(std::move(model)) {}

    M model;
};

}  // namespace Corvane
