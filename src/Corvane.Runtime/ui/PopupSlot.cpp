#include "Corvane.Runtime/ui/PopupSlot.h"

#include "Engine/Engine.h"
#include "base/DebugLogger.h"

namespace Corvane {

void PopupSlot::ShowPopup(std::shared_ptr<PresenterBase> popup, std::function<void()> answer) {
    popup_ = popup;
    popup->Present([this, slot = std::weak_ptr(life_), weak = std::weak_ptr(popup), answer = std::move(answer)] {
        const std::shared_ptr<PresenterBase> closed = weak.lock();
        if (slot.expired() || !closed || popup_.Get() != closed.get()) return;
        // What closes because the program ends is no answer of the player's.
        if (answer && (!parent_ || parent_->IsPresenting()) && !Engine::QuitRequested()) Guarded(answer);
        // The answer may have led to another screen, and this slot be gone with its parent.
        if (!slot.expired() && popup_.Get() == closed.get()) popup_ = nullptr;
    });
}

}  // namespace Corvane
