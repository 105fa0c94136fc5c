#pragma once

#include "Corvane.Runtime/ui/PresenterBase.h"
#include "base/Owned.h"

namespace Corvane {

// Room for one popup of a presenter: its question, its tooltip. Another one takes the place of the first, and all end
// with the presenter.
//
//     PopupSlot question_{*this};
//
//     auto question = std::make_shared<QueryPresenter>(Views(), text);
//     question_.Show(question, [this](QueryPresenter& asked) { if (asked.Result) LeaveClan(); });
class PopupSlot {
public:
    PopupSlot() = default;  // for owners that are no presenters
    explicit PopupSlot(PresenterBase& parent) : parent_(&parent) { parent.slots_.push_back(this); }
    PopupSlot(const PopupSlot&) = delete;
    PopupSlot& operator=(const PopupSlot&) = delete;

    // `answered` is called when the popup has closed, and only if the parent is still presenting then. After that the
    // popup is disposed. One that was replaced doesn't answer.
    template <class P>
    void Show(std::shared_ptr<P> popup, std::function<void(P&)> answered = {}) {
        P& shown = *popup;
        std::function<void()> answer;
        if (answered) answer = [&shown, answered = std::move(answered)] { answered(shown); };
        ShowPopup(std::move(popup), std::move(answer));
    }
    template <class P, class Answered>
    void Show(std::shared_ptr<P> popup, Answered answered) {
        Show(std::move(popup), std::function<void(P&)>(std::move(answered)));
    }

    void Dispose() { popup_ = nullptr; }
    bool IsEmpty() const { return !popup_; }

private:
    void ShowPopup(std::shared_ptr<PresenterBase> popup, std::function<void()> answer);

    PresenterBase* parent_ = nullptr;
    Owned<PresenterBase> popup_;
    std::shared_ptr<const bool> life_ = std::make_shared<const bool>(true);
};

}  // namespace Corvane
