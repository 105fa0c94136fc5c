#pragma once

#include "Corvane.Runtime/ui/AnimatorView.h"
#include "Corvane.Runtime/ui/BlurBackground.h"
#include "Corvane.Runtime/ui/PopupSlot.h"
#include "Corvane.Runtime/ui/Presenter.h"
#include "Tovrenn.Interop/JsonDoc.h"
#include "Tovrenn.Runtime/core/ISession.h"
#include "Tovrenn.Runtime/core/ScreenContext.h"
#include "Tovrenn.Runtime/ui/ScreenBackground.h"

// The kinds of presenters, by what happens to the screens behind their view. ScreenPresenter itself leaves them as
// they are. Those named Observer also follow the player's document:
//
//     void Setup() override { Observe("/game/player/quests*", &QuestsPresenter::OnQuests); }

namespace Korrund {

// A presenter of the game: it has the context, and hands it on to what it opens.
//
//     ShowRestoreAccount(popup_, Context());
//     Session().cardManager()->UpgradeCard(id);
template <class T>
class ScreenPresenter : public Corvane::Presenter<T> {
protected:
    explicit ScreenPresenter(const ScreenContext& context, const std::string& sceneNameOverride = {})
        : Corvane::Presenter<T>(context.Views(), sceneNameOverride), context_(context) {}

    const ScreenContext& Context() const { return context_; }
    ISession& Session() const { return context_.Session(); }

private:
    const ScreenContext context_;
};

// A still picture of the screen, out of focus, lies behind the popup. The scene darkens it with its PopupGround.
template <class T>
class PopupPresenter : public ScreenPresenter<T> {
protected:
    explicit PopupPresenter(const ScreenContext& context, const std::string& sceneNameOverride = {})
        : ScreenPresenter<T>(context, sceneNameOverride) {
        this->SetBackdrop(std::make_unique<PopupBackdrop>(*this, context.Views()));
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
class FullScreenPresenter : public ScreenPresenter<T> {
protected:
    explicit FullScreenPresenter(const ScreenContext& context, const std::string& sceneNameOverride = {})
        : ScreenPresenter<T>(context, sceneNameOverride) {
        this->SetBackdrop(std::make_unique<FullScreenBackdrop>(context.Views()));
    }
};

// The screen behind the view blurs and darkens, and comes back slowly.
template <class T>
class BlurPresenter : public ScreenPresenter<T> {
protected:
    explicit BlurPresenter(const ScreenContext& context, const std::string& sceneNameOverride = {})
        : ScreenPresenter<T>(context, sceneNameOverride) {
        this->SetBackdrop(std::make_unique<Corvane::BlurBackdrop>(context.Views()));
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
