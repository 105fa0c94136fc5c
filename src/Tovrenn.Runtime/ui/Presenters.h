#pragma once

#include "Corvane.Runtime/ui/AnimatorView.h"
#include "Corvane.Runtime/ui/BlurBackground.h"
#include "Corvane.Runtime/ui/PopupSlot.h"
#include "Corvane.Runtime/ui/Presenter.h"
#include "Tovrenn.Interop/JsonDoc.h"
#include "Tovrenn.Runtime/ui/ScreenBackground.h"

// The kinds of presenters, by what happens to the screens behind their view. Corvane::Presenter itself leaves them as
// they are. Those named Observer also follow the player's document:
//
//     void Setup() override { Observe("/game/player/quests*", &QuestsPresenter::OnQuests); }

namespace Korrund {

// A still picture of the screen, out of focus, lies behind the popup. The scene darkens it with its PopupGround.
template <class T>
class PopupPresenter : public Corvane::Presenter<T> {
protected:
    explicit PopupPresenter(Corvane::IViewManager& viewManager, const std::string& sceneNameOverride = {})
        : Corvane::Presenter<T>(viewManager, sceneNameOverride) {
        this->SetBackdrop(std::make_unique<PopupBackdrop>(*this, viewManager));
    }
};

class FullScreenBackdrop : public Corvane::Backdrop {
public:
    explicit FullScreenBackdrop(Corvane::IViewManager& viewManager) : viewManager_(viewManager) {}
    void OnViewOpened(const Corvane::Ref<Corvane::IView>& view) override { viewManager_.HideAllExcept(view); }

private:
    Corvane::IViewManager& viewManager_;
};

// Nothing of the others is seen: the view fills the screen.
template <class T>
class FullScreenPresenter : public Corvane::Presenter<T> {
protected:
    explicit FullScreenPresenter(Corvane::IViewManager& viewManager, const std::string& sceneNameOverride = {})
        : Corvane::Presenter<T>(viewManager, sceneNameOverride) {
        this->SetBackdrop(std::make_unique<FullScreenBackdrop>(viewManager));
    }
};

// The screen behind the view blurs and darkens, and comes back slowly.
template <class T>
class BlurPresenter : public Corvane::Presenter<T> {
protected:
    explicit BlurPresenter(Corvane::IViewManager& viewManager, const std::string& sceneNameOverride = {})
        : Corvane::Presenter<T>(viewManager, sceneNameOverride) {
        this->SetBackdrop(std::make_unique<Corvane::BlurBackdrop>(viewManager));
    }
};

template <class Kind>
class Observing : public Kind {
protected:
    using Kind::Kind;

    // In Setup: from then on until the presenter is disposed, presented or not.
    template <class Class, class... Argument>
    void Observe(std::string pattern, void (Class::*method)(Argument...),
                 EModificationType kind = EModificationType::All) {
        this->untilDisposed += JsonDoc::Observe(std::move(pattern), static_cast<Class*>(this), method, kind);
    }
};

template <class T>
class ObserverPresenter : public Observing<Corvane::Presenter<T>> {
protected:
    using Observing<Corvane::Presenter<T>>::Observing;
};

template <class T>
class PopupObserverPresenter : public Observing<PopupPresenter<T>> {
protected:
    using Observing<PopupPresenter<T>>::Observing;
};

template <class T>
class FullScreenObserverPresenter : public Observing<FullScreenPresenter<T>> {
protected:
    using Observing<FullScreenPresenter<T>>::Observing;
};

template <class T>
class BlurObserverPresenter : public Observing<BlurPresenter<T>> {
protected:
    using Observing<BlurPresenter<T>>::Observing;
};

}  // namespace Korrund
