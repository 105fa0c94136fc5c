#pragma once

#include "Corvane.Runtime/ui/AnimatorView.h"
#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Tovrenn.Runtime/match/chat/MatchMessageWidget.h"
#include "Tovrenn.Runtime/ui/emotes/EmoteWidget.h"
#include "base/Value.h"

namespace Korrund {

// The panel of emotes and messages, and a speech bubble for each side. Nothing blocks it.
class MatchChatWindow : public Corvane::AnimatorView {
public:
    Corvane::Ref<Corvane::CanvasGroup> chatCanvas;
    Corvane::Ref<Corvane::Button> toggleButton, muteBtn, unmuteBtn;
    Corvane::Ref<Corvane::SceneObject> muteImage;
    std::vector<Corvane::Ref<EmoteWidget>> emotesBtn;
    std::vector<Corvane::Ref<Corvane::Button>> messagesBtn;              // as the PresetMessages
    std::vector<Corvane::Ref<MatchMessageWidget>> messageWidgetPerTeam;  // the own side, the other one
    PARTS(chatCanvas, toggleButton, muteBtn, unmuteBtn, muteImage, emotesBtn, messagesBtn, messageWidgetPerTeam)

    Corvane::Signal<const std::string&> onMessage;
    Corvane::Signal<bool> onVisible, onMute;
    Corvane::Signal<int> onEmote;  // the button's index

    void SetIsMute(bool muted);
    void SetShowChatButton(bool show) { toggleButton->Object().SetActive(show); }
    void SetEmote(const std::string& emoteId, int index);  // an empty id hides the button
    void ShowChat() { SetChatVisible(true); }
    void HideChat() { SetChatVisible(false); }
    void LowerButton();  // into the corner that the hand has left, out of the way of the result
    void SendChatMessage(const std::string& message);

    // `message` is a key of the table "gui".
    void ShowMessage(bool ally, const std::string& message, Corvane::Vec2 screenPosition,
                     const std::vector<Corvane::Value>& args = {});
    void ShowEmote(bool ally, const std::string& emoteId, Corvane::Vec2 screenPosition);

    void Back() override {}
    void Block() override {}
    void Unblock(bool) override {}

protected:
    void OnCreated() override;

private:
    void SetChatVisible(bool visible);
    MatchMessageWidget& Restart(bool ally, Corvane::Vec2 screenPosition);

    Corvane::Subscriptions clicks_;
    bool chatVisible_ = false;
};
VIEW(MatchChatWindow);

}  // namespace Korrund
