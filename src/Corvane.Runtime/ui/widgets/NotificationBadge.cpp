/*
 * Shows a count and reports its growth by comparing it with the previous one.
 */
#include "Corvane.Runtime/ui/widgets/NotificationBadge.h"

#include "Engine/SceneFile/Element.h"
#include "base/Format.h"

namespace Corvane {
namespace {

constexpr std::string_view increaseEvent = "onIncrease";

}  // namespace

std::vector<std::string> NotificationBadge::GetEventNames() const {
    return {std::string(increaseEvent)};
}

void NotificationBadge::SetNumber(int number) {
    // The previous value starts at the lowest int, so a first number of 0 still gets through and
    // hides the badge.
    if (number == previousValue_) return;
    Object().SetActive(number > 0);
    if (numberText) numberText->SetText(Format("{0:N0}", number));
    // Raised after activation and the new text, so handlers meet the badge as it will look.
    if (number > previousValue_) VisualEvent(Object(), increaseEvent).Execute();
    previousValue_ = number;
}

ELEMENT(NotificationBadge);

}  // namespace Corvane
