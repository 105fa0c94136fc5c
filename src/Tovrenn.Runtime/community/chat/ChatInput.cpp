/*
 * Takes the player's text from the screen keyboard or the page's field and hands it to the
 * callback given to Write() or Edit(). Both ways start in Begin() and, on submission, meet in
 * OnSubmitted(). Drafts and unanswered messages live in a ChatDrafts object that outlasts the
 * ChatInput, so the next instance can pick them up. Send() enters a text there before the request
 * goes out, and the answer either removes it or turns it into a draft.
 */
#include "Tovrenn.Runtime/community/chat/ChatInput.h"

#include <algorithm>

#include "Corvane.Runtime/foundation/CoroutineHolder.h"
#include "Corvane.Runtime/foundation/System.h"
#include "Tovrenn.Contract/ClanRules.h"
#include "Tovrenn.Runtime/core/IClanManager.h"
#include "Tovrenn.Runtime/core/KeptForTheRun.h"

namespace Korrund {

namespace {

struct ChatDrafts {
    std::string playerId;
    std::map<std::string, std::string> texts;  // by the id of the edited message; "" for a new one
    std::vector<std::string> sent;             // new messages that the servers haven't accepted yet
    Subscriptions answers;                     // to these, also when the player has left the lobby by then

    // Removes one entry per call, so when the same text was sent twice, one answer leaves the
    // other still waiting.
    void Forget(const std::string& text) {
        if (const auto found = std::ranges::find(sent, text); found != sent.end()) sent.erase(found);
    }
};

}  // namespace

ChatInput::ChatInput(CommunityView& view, IClanManager& clans, const std::string& playerId)
    : view_(&view), clans_(clans) {
    ChatDrafts& drafts = KeptForTheRun<ChatDrafts>();
    // Another player must not inherit these texts, so a change of id clears both lists.
    if (std::exchange(drafts.playerId, playerId) != playerId) drafts.texts.clear(), drafts.sent.clear();
    std::string unanswered;
    // Messages still unanswered become one draft: "hi" and "all" give "hi all". OnSent() uses it
    // only if no draft for a new message exists.
    for (const std::string& text : drafts.sent) unanswered += (unanswered.empty() ? "" : " ") + text;
    drafts.sent.clear();
    OnSent("", unanswered, false);
    subscriptions_ += view.onSubmitEditorText.Connect([this](const std::string& text) { OnSubmitted(text); });
    subscriptions_ += view.onInputLeft.Connect([this](const std::string& text) {
        // A written_ that is still set means the field was left without submitting; OnSubmitted()
        // has cleared it otherwise.
        if (std::exchange(written_, nullptr)) KeepDraft(messageId_, text);
    });
}

void ChatInput::Write(Written written) {
    Begin("", "", std::move(written));
}

void ChatInput::Edit(const std::string& messageId, const std::string& text, Written written) {
    Begin(messageId, text, std::move(written));
}

void ChatInput::Begin(const std::string& messageId, const std::string& text, Written written) {
    if (keyboard_) return;
    const auto& drafts = KeptForTheRun<ChatDrafts>().texts;
    const auto draft = drafts.find(messageId);
    // A kept draft takes precedence over the message's present text.
    const std::string& begun = draft == drafts.end() ? text : draft->second;
    if (ScreenKeyboard::Open && !System::IsRunningGPGOnPC()) {
        keyboard_ = ScreenKeyboard::Open(begun, LongestChatText);
        watcher_ = CoroutineHolder::ExecuteOperation(WatchKeyboard());
    } else {
        view_->SetShowInput(true);
        view_->input->SetText(begun);
        view_->input->Activate();
    }
    messageId_ = messageId;
    written_ = std::move(written);
}

Routine ChatInput::WatchKeyboard() {
    using enum ScreenKeyboard::Status;
    clans_.SetIsTyping(true);
    while (keyboard_->GetStatus() == Visible) co_await NextFrame();
    clans_.SetIsTyping(false);
    // Moved out before the callback runs, since Begin() refuses to start while keyboard_ is set.
    const std::unique_ptr<ScreenKeyboard> closed = std::move(keyboard_);
    if (closed->GetStatus() == Done) co_return OnSubmitted(closed->Text());
    written_ = nullptr;
    // Losing the focus keeps the text, while any other end apart from Done erases the draft.
    KeepDraft(messageId_, closed->GetStatus() == LostFocus ? closed->Text() : "");
}

void ChatInput::OnSubmitted(const std::string& text) {
    const Written written = std::exchange(written_, nullptr);  // cleared first, because the field loses the focus now
    // Erased before the callback, which may send the text and get a new draft in return.
    KeepDraft(messageId_, "");
    view_->SetShowInput(false);
    if (written) written(text);
}

void ChatInput::Send(const std::string& written, const std::string& text,
                     std::function<void(const std::string&)> answered) {
    // Splits the answer in two. The request belongs to the kept drafts and goes on after Close(),
    // while the signal's listener belongs to this object and ends with it. A refusal that comes
    // after that leaves the text in `sent` for the next constructor.
    const auto answer = std::make_shared<Signal<const std::string&>>();
    subscriptions_ += answer->Connect([this, written, answered = std::move(answered)](const std::string& error) {
        answered(error);
        if (!error.empty()) KeptForTheRun<ChatDrafts>().Forget(written);  // it is a draft now
        OnSent("", written, error.empty());
    });
    KeptForTheRun<ChatDrafts>().sent.push_back(written);
    KeptForTheRun<ChatDrafts>().answers += clans_.SendMessage(text, [answer, written](const std::string& error) {
        if (error.empty()) KeptForTheRun<ChatDrafts>().Forget(written);
        (*answer)(error);
    });
}

void ChatInput::OnSent(const std::string& messageId, const std::string& text, bool isAccepted) {
    ChatDrafts& drafts = KeptForTheRun<ChatDrafts>();
    // An existing draft wins over a refused text: with "wait" as draft, a refused "hello" doesn't
    // replace it.
    KeepDraft(messageId, isAccepted || drafts.texts.contains(messageId) ? drafts.texts[messageId] : text);
}

// The text is taken by value because OnSent() passes the map's own entry, which may be erased
// before SetDraft() reads it.
void ChatInput::KeepDraft(const std::string& messageId, std::string text) {
    auto& drafts = KeptForTheRun<ChatDrafts>().texts;
    if (text.empty())
        drafts.erase(messageId);
    else
        drafts[messageId] = text;
    if (messageId.empty()) view_->SetDraft(text);
}

void ChatInput::Close() {
    subscriptions_.End();
    watcher_.Stop();
    // The stopped watcher can no longer report the end of typing, so it is done here if the
    // keyboard was still open.
    if (std::exchange(keyboard_, nullptr)) clans_.SetIsTyping(false);
}

}  // namespace Korrund
