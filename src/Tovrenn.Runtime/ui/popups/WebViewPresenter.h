#pragma once

#include "Corvane.Runtime/ui/AnimatorView.h"
#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Tovrenn.Runtime/ui/Presenters.h"
#include "Tovrenn.Runtime/ui/web/WebView.h"

namespace Korrund {

class PopupWebView : public Corvane::AnimatorView {
public:
    Corvane::Signal<const std::string&> onHooked;  // a link that leaves the game
    Corvane::Ref<WebView> webview;
    Corvane::Ref<Corvane::SceneObject> loader;  // shown until the page has loaded
    Corvane::Ref<Corvane::Button> backBtn;      // there is a page to go back to
    PARTS(webview, loader, backBtn)

    void SetURL(const std::string& address);

protected:
    void OnCreated() override;

    class BackToLastPage : public OpenedState {
        void Back() override;
    };
    StatePtr GetOpenedState() override { return std::make_unique<BackToLastPage>(); }

private:
    Corvane::Subscriptions subscriptions_;
};
VIEW(PopupWebView);

// A web page inside the game, such as its news. The patterns are those of WebView.
class WebViewPresenter : public PopupPresenter<PopupWebView> {
public:
    WebViewPresenter(Corvane::IViewManager& viewManager, std::string address, std::string allowPattern = {},
                     std::string blockPattern = {}, std::string hookPattern = {});

protected:
    void OnViewOpened() override;

private:
    const std::string address_, allowPattern_, blockPattern_, hookPattern_;
};

}  // namespace Korrund
