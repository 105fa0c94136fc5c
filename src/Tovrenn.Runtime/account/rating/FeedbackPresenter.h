#pragma once

#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Tovrenn.Runtime/ui/Presenters.h"

namespace Korrund {

class PopupFeedback : public Corvane::AnimatorView {
public:
    Corvane::Ref<Corvane::Button> feedback;
    PARTS(feedback)
};
VIEW(PopupFeedback);

// Counts in analytics how many players want to send feedback.
class FeedbackPresenter : public Corvane::Presenter<PopupFeedback> {
public:
    explicit FeedbackPresenter(Corvane::IViewManager& viewManager) : Presenter(viewManager) {}

protected:
    void OnViewOpened() override;
};

}  // namespace Korrund
