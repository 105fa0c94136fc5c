#include "Corvane.Runtime/ui/PopupSlot.h"

#include "base/DebugLogger.h"

namespace Corvane {

void PopupSlot::ShowPopup(std::shared_ptr<PresenterBase> popup, std::function<void()> answer) {
    popup_ = popup;
    popup->Present([this, weak = std::weak_ptr(popup), answer = std::move(answer)] {
        const std::shared_ptr<PresenterBase> closed = weak.lock();
        if (!closed || popup_.Get() != closed.get()) return;
        if (answer && (!parent_ || parent_->IsPresenting())) Guarded(answer);
        if (popup_.Get() == closed.get()) popup_ = nullptr;
    });
}

}  // namespace Corvane
