#pragma once

#include "Corvane.Runtime/ui/AnimatorView.h"
#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Tovrenn.Runtime/ui/Presenters.h"
#include "Tovrenn.Runtime/ui/web/WebView.h"

namespace Korrund {

class PopupWebView : public AnimatorView {
public:
    Signal<const std::string&> onHooked;  // gets the address of a link that leaves the game
    Ref<WebView> webview;
    Ref<SceneObject> loader;  // visible until the page has loaded
    Ref<Button> backBtn;      // visible when there is a previous page
    PARTS(webview, loader, backBtn)

    void SetURL(const std::string& address);

protected:
    void OnCreated() override;

    class BackToLastPage : public OpenedState {
        void Back() override;
    };
    StatePtr GetOpenedState() override { return std::make_unique<BackToLastPage>(); }

private:
    Subscriptions subscriptions_;
};
VIEW(PopupWebView);

// Shows a web page inside the game, for example its news. The patterns are explained at WebView.
class WebViewPresenter : public PopupPresenter<PopupWebView> {
public:
    WebViewPresenter(IViewManager& viewManager, std::string address, std::string allowPattern = {},
                     std::string blockPattern = {}, std::string hookPattern = {});

protected:
    void OnViewOpened() override;

private:
    const std::string address_, allowPattern_, blockPattern_, hookPattern_;
};

}  // namespace Korrund
