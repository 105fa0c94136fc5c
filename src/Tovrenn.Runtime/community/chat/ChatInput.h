#pragma once

#include "Engine/Input/ScreenKeyboard.h"
#include "Engine/Routine.h"
#include "Tovrenn.Runtime/community/CommunityView.h"

namespace Korrund {

class IClanManager;

// Where the player writes for the chat: on the phone's keyboard where there is one, else in the page's input field.
class ChatInput {
public:
    using Written = std::function<void(const std::string& text)>;  // not called when he gives up

    ChatInput(CommunityView& view, IClanManager& clans);
    ~ChatInput() { watcher_.Stop(); }

    void Write(Written written);  // a keyboard begins with what he left unsent when it lost the focus
    void Edit(const std::string& text, Written written);  // nothing while a keyboard is open
    void ForgetUnsent() { lastInput_.clear(); }
    void Close();

private:
    Corvane::Routine WatchKeyboard();

    const Corvane::Ref<CommunityView> view_;
    IClanManager& clans_;
    Written written_;
    std::string lastInput_;
    std::unique_ptr<Corvane::ScreenKeyboard> keyboard_;
    Corvane::RoutineHandle watcher_;
    Corvane::Subscription submits_;
};

}  // namespace Korrund
