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
//
// A popup that closes is disposed, and its own popups with it. What the player must see to its end, such as the reveal
// of what he has bought, is opened in a slot that runs on:
//
//     PopupSlot reveal_{*this, PopupSlot::RunsOn};
class PopupSlot {
public:
    enum Kind {
        EndsWithParent,
        RunsOn  // while it holds a popup, its closed parent isn't disposed; and the popup answers all the same
    };

    PopupSlot() = default;  // for owners that are no presenters
    explicit PopupSlot(PresenterBase& parent, Kind kind = EndsWithParent) : parent_(&parent), kind_(kind) {
        parent.slots_.push_back(this);
    }
    PopupSlot(const PopupSlot&) = delete;
    PopupSlot& operator=(const PopupSlot&) = delete;

    // `answered` is called when the popup has closed, and only if the parent is still presenting then. After that the
    // popup is disposed. One that was replaced doesn't answer.
    void Show(std::shared_ptr<PresenterBase> popup, std::function<void()> answered = {});
    template <class P, std::invocable<P&> Answered>
    void Show(std::shared_ptr<P> popup, Answered answered) {
        P& shown = *popup;
        Show(std::move(popup), [&shown, answered = std::move(answered)] { answered(shown); });
    }

    void Dispose();  // also what still runs on
    bool IsEmpty() const { return !popup_; }
    // Whether anything that was opened from here has still to be seen to its end.
    bool IsFinishing() const;

private:
    void Release();

    PresenterBase* parent_ = nullptr;
    Kind kind_ = EndsWithParent;
    Owned<PresenterBase> popup_;
    std::vector<Owned<PresenterBase>> finishing_;  // closed, and kept for what they have opened
    Subscription eachFrame_;                       // while there are any
    std::shared_ptr<const bool> life_ = std::make_shared<const bool>(true);
};

}  // namespace Corvane
