#pragma once

#include "Corvane.Runtime/ui/AnimatorView.h"
#include "Corvane.Runtime/ui/BlurBackground.h"
#include "Corvane.Runtime/ui/PopupSlot.h"
#include "Corvane.Runtime/ui/Presenter.h"
#include "Tovrenn.Interop/JsonDoc.h"
#include "Tovrenn.Runtime/core/ISession.h"
#include "Tovrenn.Runtime/core/ScreenContext.h"
#include "Tovrenn.Runtime/ui/ScreenBackground.h"

// Base classes of presenters. They differ in what happens to the screens behind their view; ScreenPresenter itself
// changes nothing. Those with "Observer" in their name also follow the player's document:
//
//     void Setup() override { Observe("/game/player/quests*", &QuestsPresenter::OnQuests); }

namespace Korrund {

// Base of the game's presenters. It has the context, which it passes on to the screens that it opens.
//
//     ShowRestoreAccount(popup_, Context());
//     Session().cardManager()->UpgradeCard(id);
template <class T>
class ScreenPresenter : public Presenter<T> {
protected:
    explicit ScreenPresenter(const ScreenContext& context, const std::string& sceneNameOverride = {})
        : Presenter<T>(context.Views(), sceneNameOverride), context_(context) {}

    const ScreenContext& Context() const { return context_; }
    ISession& Session() const { return context_.Session(); }

private:
    const ScreenContext context_;
};

// Shows a blurred still picture of the screen behind the popup. The scene darkens it with its PopupGround.
template <class T>
class PopupPresenter : public ScreenPresenter<T> {
protected:
    explicit PopupPresenter(const ScreenContext& context, const std::string& sceneNameOverride = {})
        : ScreenPresenter<T>(context, sceneNameOverride) {
        this->SetBackdrop(std::make_unique<PopupBackdrop>(*this, context.Views()));
    }
};

class FullScreenBackdrop : public Backdrop {
public:
    explicit FullScreenBackdrop(IViewManager& viewManager) : viewManager_(viewManager) {}
    void OnViewOpened(const Ref<IView>& view) override { viewManager_.HideAllExcept(view); }

private:
    IViewManager& viewManager_;
};

// The view fills the screen, so all other views are hidden.
template <class T>
class FullScreenPresenter : public ScreenPresenter<T> {
protected:
    explicit FullScreenPresenter(const ScreenContext& context, const std::string& sceneNameOverride = {})
        : ScreenPresenter<T>(context, sceneNameOverride) {
        this->SetBackdrop(std::make_unique<FullScreenBackdrop>(context.Views()));
    }
};

// Blurs and darkens the screen behind the view, and restores it slowly.
template <class T>
class BlurPresenter : public ScreenPresenter<T> {
protected:
    explicit BlurPresenter(const ScreenContext& context, const std::string& sceneNameOverride = {})
        : ScreenPresenter<T>(context, sceneNameOverride) {
        this->SetBackdrop(std::make_unique<BlurBackdrop>(context.Views()));
    }
};

template <class Kind>
class Observing : public Kind {
protected:
    using Kind::Kind;

    // For use in Setup(). The subscription lasts until the presenter is disposed, whether it is presented or not.
    template <class Class, class... Argument>
    void Observe(std::string pattern, void (Class::*method)(Argument...),
                 EModificationType kind = EModificationType::All) {
        this->untilDisposed += JsonDoc::Observe(std::move(pattern), static_cast<Class*>(this), method, kind);
    }
};

template <class T>
class ObserverPresenter : public Observing<ScreenPresenter<T>> {
protected:
    using Observing<ScreenPresenter<T>>::Observing;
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
