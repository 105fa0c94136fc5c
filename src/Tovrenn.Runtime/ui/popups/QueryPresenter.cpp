#include "Tovrenn.Runtime/ui/popups/QueryPresenter.h"

#include "Corvane.Runtime/ui/FakePresenter.h"

namespace Korrund {

void PopupQueryMessage::OnCreated() {
    PopupMessage::OnCreated();
    clicks_ += yesButton->onClick.Connect([this] { Answer(true); });
    clicks_ += noButton->onClick.Connect([this] { Answer(false); });
}

void PopupQueryMessage::Answer(bool result) {
    onResult(result);
    Close();
}

QueryPresenter::QueryPresenter(IViewManager& viewManager, std::string question, const std::string& scene)
    : PopupPresenter(viewManager, scene), model_(std::move(question)) {}

void QueryPresenter::OnViewOpened() {
    view->SetMessage(model_);
    untilClosed += view->onResult.Connect([this](bool result) {
        Result = result;
        HasAnswered = true;
    });
}

void QueryPresenter::SetMessage(std::string question) {
    model_ = std::move(question);
    if (IsPresenting() && view) view->SetMessage(model_);
}

FAKE_PRESENTER(PopupQueryMessage, [](PopupQueryMessage& view) {
    view.SetMessage("Leave the clan Fen Lanterns? You lose your share of this week’s clan chest.");
})

}  // namespace Korrund
