#pragma once

#include <map>

#include "Engine/Input/ScreenKeyboard.h"
#include "Engine/Routine.h"
#include "Tovrenn.Runtime/community/CommunityView.h"

namespace Korrund {

class IClanManager;

// Where the player writes for the chat: on the phone's keyboard where there is one, else in the page's input field.
// What he hasn't sent stays as a draft, also when he leaves the lobby, and so does what the servers refuse.
class ChatInput {
public:
    using Written = std::function<void(const std::string& text)>;  // not called when the player cancels

    ChatInput(CommunityView& view, IClanManager& clans, const std::string& playerId);
    ~ChatInput() { watcher_.Stop(); }

    void Write(Written written);
    void Edit(const std::string& messageId, const std::string& text, Written written);
    void OnSent(const std::string& messageId, const std::string& text, bool isAccepted);  // empty: a new message
    void Close();

private:
    void Begin(const std::string& messageId, const std::string& text, Written written);
    Routine WatchKeyboard();
    void OnSubmitted(const std::string& text);
    void KeepDraft(const std::string& messageId, std::string text);

    const Ref<CommunityView> view_;
    IClanManager& clans_;
    Written written_;  // empty when he writes nothing
    std::string messageId_;
    std::unique_ptr<ScreenKeyboard> keyboard_;
    RoutineHandle watcher_;
    Subscriptions subscriptions_;
};

}  // namespace Korrund
