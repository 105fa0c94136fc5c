#include "Corvane.Runtime/ui/PopupSlot.h"

#include "Engine/Engine.h"
#include "base/DebugLogger.h"

namespace Corvane {

void PopupSlot::Show(std::shared_ptr<PresenterBase> popup, std::function<void()> answered) {
    if (popup_ && !popup_->IsPresenting()) Release();  // the popup's answer may have opened the next one
    popup_ = popup;
    popup->Present([this, slot = std::weak_ptr(life_), weak = std::weak_ptr(popup), answered = std::move(answered)] {
        const std::shared_ptr<PresenterBase> closed = weak.lock();
        if (slot.expired() || !closed || popup_.Get() != closed.get()) return;
        const bool isAwaited = !parent_ || parent_->IsPresenting() || kind_ == RunsOn;
        // A popup that closes because the program ends has no answer.
        if (answered && isAwaited && !Engine::QuitRequested()) Guarded(answered);
        // The answer may have opened another popup, or destroyed this slot with its parent.
        if (!slot.expired() && popup_.Get() == closed.get()) Release();
    });
}

void PopupSlot::Release() {
    if (!popup_->IsFinishing()) {
        popup_ = nullptr;
        return;
    }
    finishing_.push_back(std::move(popup_));
    eachFrame_ = Engine::BeforeDrawing().Connect([this] {
        // presenters that stay in this list are disposed
        std::vector<Owned<PresenterBase>> all = std::exchange(finishing_, {});
        for (Owned<PresenterBase>& closed : all)
            if (closed->IsFinishing()) finishing_.push_back(std::move(closed));
        if (finishing_.empty()) eachFrame_.End();
    });
}

void PopupSlot::Dispose() {
    eachFrame_.End();
    finishing_.clear();
    popup_ = nullptr;
}

bool PopupSlot::IsFinishing() const {
    return !finishing_.empty() || (popup_ && (kind_ == RunsOn || popup_->IsFinishing()));
}

}  // namespace Corvane
