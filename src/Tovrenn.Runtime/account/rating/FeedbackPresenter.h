#pragma once

#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Tovrenn.Runtime/ui/Presenters.h"

namespace Korrund {

class PopupFeedback : public AnimatorView {
public:
    Ref<Button> feedback;
    PARTS(feedback)
};
VIEW(PopupFeedback);

// Counts in analytics how many players want to send feedback.
class FeedbackPresenter : public Presenter<PopupFeedback> {
public:
    explicit FeedbackPresenter(IViewManager& viewManager) : Presenter(viewManager) {}

protected:
    void OnViewOpened() override;
};

}  // namespace Korrund
