#pragma once

#include <limits>

#include "Corvane.Runtime/foundation/VisualEvent.h"
#include "Engine/Text/Label.h"

namespace Corvane {

// The number of new things behind a button. It is hidden at 0, and raises the visual event "onIncrease" when the number
// grows.
class NotificationBadge : public Component, public IVisualEventEmitter {
public:
    Ref<Label> numberText;
    PARTS(numberText)

    void SetNumber(int number);
    std::vector<std::string> GetEventNames() const override;

private:
    int previousValue_ = std::numeric_limits<int>::min();
};

}  // namespace Corvane
