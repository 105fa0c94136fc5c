#pragma once

#include "Corvane.Runtime/ui/PresenterBase.h"
#include "base/Owned.h"

namespace Corvane {

// Room for one popup of a presenter: its question, its tooltip. A new popup replaces the present one, and all end with
// the presenter.
//
//     PopupSlot question_{*this};
//
//     auto question = std::make_shared<QueryPresenter>(Views(), text);
//     question_.Show(question, [this](QueryPresenter& asked) { if (asked.Result) LeaveClan(); });
//
// A popup is disposed when it closes, and so are its own popups. Popups that the player must see to their end, such as
// the reveal of a purchase, are opened in a slot that outlives the presenter's view:
//
//     PopupSlot reveal_{*this, PopupSlot::RunsOn};
class PopupSlot {
public:
    enum Kind {
        EndsWithParent,
        RunsOn  // while it holds a popup, its closed parent isn't disposed, and `answered` is called even so
    };

    PopupSlot() = default;  // for owners that are no presenters
    explicit PopupSlot(PresenterBase& parent, Kind kind = EndsWithParent) : parent_(&parent), kind_(kind) {
        parent.slots_.push_back(this);
    }
    PopupSlot(const PopupSlot&) = delete;
    PopupSlot& operator=(const PopupSlot&) = delete;

    // `answered` is called when the popup has closed, if the parent is still presenting. Then the popup is disposed. A
    // replaced popup doesn't call it.
    void Show(std::shared_ptr<PresenterBase> popup, std::function<void()> answered = {});
    template <class P, std::invocable<P&> Answered>
    void Show(std::shared_ptr<P> popup, Answered answered) {
        P& shown = *popup;
        Show(std::move(popup), [&shown, answered = std::move(answered)] { answered(shown); });
    }

    void Dispose();  // also disposes popups that would outlive the view
    bool IsEmpty() const { return !popup_; }
    // True while a popup that was opened from here must still be seen to its end.
    bool IsFinishing() const;

private:
    void Release();

    PresenterBase* parent_ = nullptr;
    Kind kind_ = EndsWithParent;
    Owned<PresenterBase> popup_;
    // closed presenters that are kept because popups of theirs are still open
    std::vector<Owned<PresenterBase>> finishing_;
    Subscription eachFrame_;  // connected while finishing_ isn't empty
    std::shared_ptr<const bool> life_ = std::make_shared<const bool>(true);
};

}  // namespace Corvane
