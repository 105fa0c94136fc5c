#include "Tovrenn.Runtime/ui/popups/MessagePresenter.h"

#include "Corvane.Runtime/foundation/LocalizeText.h"
#include "Corvane.Runtime/foundation/System.h"
#include "Corvane.Runtime/ui/FakePresenter.h"

namespace Korrund {

void PopupMessage::OnCreated() {
    if (btnInfo) infoClick_ = btnInfo->onClick.Connect([this] { onInfo(); });
}

void PopupMessage::SetTitle(const std::string& shown) {
    if (!title) return;
    // Disabled, because it would restore the scene's own title when the label starts.
    if (auto* own = title->Object().Get<LocalizeText>()) own->SetEnabled(false);
    title->SetText(shown);
}

void PopupMessage::ShowInfo(bool show) {
    if (btnInfo) btnInfo->Object().SetActive(show);
}

MessagePresenter::MessagePresenter(IViewManager& viewManager, std::string message, std::string helpArticle)
    : PopupPresenter(viewManager), model_(std::move(message)), helpArticle_(std::move(helpArticle)) {}

void MessagePresenter::OnViewOpened() {
    view->SetMessage(model_);
    view->ShowInfo(!helpArticle_.empty());
    untilClosed += view->onInfo.Connect([this] { System::OpenURL(helpArticle_); });
}

void MessagePresenter::SetMessage(std::string message) {
    model_ = std::move(message);
    if (IsPresenting() && view) view->SetMessage(model_);
}

FAKE_PRESENTER(PopupMessage, [](PopupMessage& view) { view.SetMessage("Your tea is ready."); })

}  // namespace Korrund
