/*
 * Logs one analytics event for each click on the feedback button while the popup is open.
 */
#include "Tovrenn.Runtime/account/rating/FeedbackPresenter.h"

#include "FirebaseWrapper.Runtime/AnalyticsManager.h"

namespace Korrund {

void FeedbackPresenter::OnViewOpened() {
    untilClosed += view->feedback->onClick.Connect([] { AnalyticsManager::LogEvent("feedback"); });
}

}  // namespace Korrund
