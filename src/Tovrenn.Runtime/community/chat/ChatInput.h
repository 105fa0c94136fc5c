#pragma once

#include <map>

#include "Engine/Input/ScreenKeyboard.h"
#include "Engine/Routine.h"
#include "Tovrenn.Runtime/community/CommunityView.h"

namespace Korrund {

class IClanManager;

// The input of chat messages: through the phone's own keyboard if it has one, else through the page's input field.
// Messages that weren't sent, or that the servers refused, are kept as drafts, also when the player leaves the lobby.
class ChatInput {
public:
    using Written = std::function<void(const std::string& text)>;  // not called when the player cancels

    ChatInput(CommunityView& view, IClanManager& clans, const std::string& playerId);
    ~ChatInput() { watcher_.Stop(); }

    void Write(Written written);
    void Edit(const std::string& messageId, const std::string& text, Written written);
    // Sends a new message. `text` is what the player has written, as the chat takes it. `answered` isn't called after
    // Close().
    void Send(const std::string& written, const std::string& text, std::function<void(const std::string&)> answered);
    void OnSent(const std::string& messageId, const std::string& text, bool isAccepted);  // no id: a new message
    void Close();

private:
    void Begin(const std::string& messageId, const std::string& text, Written written);
    Routine WatchKeyboard();
    void OnSubmitted(const std::string& text);
    void KeepDraft(const std::string& messageId, std::string text);

    const Ref<CommunityView> view_;
    IClanManager& clans_;
    Written written_;  // empty while the player isn't writing
    std::string messageId_;
    std::unique_ptr<ScreenKeyboard> keyboard_;
    RoutineHandle watcher_;
    Subscriptions subscriptions_;
};

}  // namespace Korrund
