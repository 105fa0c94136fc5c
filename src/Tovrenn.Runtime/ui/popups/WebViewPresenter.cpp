/*
 * Runs a popup with an embedded web page. SetURL shows the loader and hides the back button until
 * the web view reports that the page has loaded. A hooked link goes from the web view through the
 * view's own signal to the presenter, which opens it with System::OpenURL.
 */
#include "Tovrenn.Runtime/ui/popups/WebViewPresenter.h"

#include "Corvane.Runtime/foundation/System.h"

namespace Korrund {

void PopupWebView::OnCreated() {
    subscriptions_ += webview->onHooked.Connect([this](const std::string& link) { onHooked(link); });
    subscriptions_ += webview->onLoaded.Connect([this] {
        loader->SetActive(false);
        backBtn->Object().SetActive(webview->CanGoBack());
    });
    subscriptions_ += backBtn->onClick.Connect([this] { webview->GoBack(); });
}

void PopupWebView::SetURL(const std::string& address) {
    loader->SetActive(true);
    backBtn->Object().SetActive(false);
    webview->Load(address);
}

// The back key acts like the button, and on the first page it closes the popup.
void PopupWebView::BackToLastPage::Back() {
    // GoBack both tries the step and reports the result, so the base class handles the key only
    // after false.
    if (!View<PopupWebView>().webview->GoBack()) OpenedState::Back();
}

WebViewPresenter::WebViewPresenter(IViewManager& viewManager, std::string address, std::string allowPattern,
                                   std::string blockPattern, std::string hookPattern)
    : PopupPresenter(viewManager),
      address_(std::move(address)),
      allowPattern_(std::move(allowPattern)),
      blockPattern_(std::move(blockPattern)),
      hookPattern_(std::move(hookPattern)) {}

void WebViewPresenter::OnViewOpened() {
    untilClosed += view->onHooked.Connect([](const std::string& link) { System::OpenURL(link); });
    // The patterns are set before the address, so they are in place when the first page loads.
    view->webview->SetURLPatterns(allowPattern_, blockPattern_, hookPattern_);
    view->SetURL(address_);
}

}  // namespace Korrund
