#include "Tovrenn.Runtime/community/chat/ChatInput.h"

#include "Corvane.Runtime/foundation/CoroutineHolder.h"
#include "Corvane.Runtime/foundation/System.h"
#include "Tovrenn.Contract/ClanRules.h"
#include "Tovrenn.Runtime/core/IClanManager.h"

namespace Korrund {

using Corvane::ScreenKeyboard;

ChatInput::ChatInput(CommunityView& view, IClanManager& clans) : view_(&view), clans_(clans) {
    submits_ = view.onSubmitEditorText.Connect([this](const std::string& text) {
        view_->SetShowInput(false);
        if (const Written written = std::exchange(written_, nullptr)) written(text);
    });
}

void ChatInput::Write(Written written) {
    Edit(lastInput_, std::move(written));
}

void ChatInput::Edit(const std::string& text, Written written) {
    if (keyboard_) return;
    written_ = std::move(written);
    if (ScreenKeyboard::Open && !Corvane::System::IsRunningGPGOnPC()) {
        keyboard_ = ScreenKeyboard::Open(text, LongestChatText);
        watcher_ = Corvane::CoroutineHolder::ExecuteOperation(WatchKeyboard());
    } else {
        view_->SetShowInput(true);
        view_->input->SetText(text);
        view_->input->Activate();
    }
}

Corvane::Routine ChatInput::WatchKeyboard() {
    using enum ScreenKeyboard::Status;
    clans_.SetIsTyping(true);
    while (keyboard_->GetStatus() == Visible) co_await Corvane::NextFrame();
    clans_.SetIsTyping(false);
    const std::unique_ptr<ScreenKeyboard> closed = std::move(keyboard_);
    const Written written = std::exchange(written_, nullptr);
    if (closed->GetStatus() == Done)
        written(closed->Text());
    else
        lastInput_ = closed->GetStatus() == LostFocus ? closed->Text() : "";
}

void ChatInput::Close() {
    submits_ = {};
    watcher_.Stop();
    if (std::exchange(keyboard_, nullptr)) clans_.SetIsTyping(false);
}

}  // namespace Korrund
