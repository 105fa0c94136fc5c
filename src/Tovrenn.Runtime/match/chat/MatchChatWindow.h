#pragma once

#include "Corvane.Runtime/ui/AnimatorView.h"
#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Tovrenn.Runtime/match/chat/MatchMessageWidget.h"
#include "Tovrenn.Runtime/ui/emotes/EmoteWidget.h"
#include "base/Value.h"

namespace Korrund {

// The panel with emotes and messages, and a speech bubble for each team. Other views don't block its input.
class MatchChatWindow : public AnimatorView {
public:
    Ref<CanvasGroup> chatCanvas;
    Ref<Button> toggleButton, muteBtn, unmuteBtn;
    Ref<SceneObject> muteImage;
    std::vector<Ref<EmoteWidget>> emotesBtn;
    std::vector<Ref<Button>> messagesBtn;                       // in the order of PresetMessages
    std::vector<Ref<MatchMessageWidget>> messageWidgetPerTeam;  // the player's own team, the opponents
    PARTS(chatCanvas, toggleButton, muteBtn, unmuteBtn, muteImage, emotesBtn, messagesBtn, messageWidgetPerTeam)

    Signal<const std::string&> onMessage;
    Signal<bool> onVisible, onMute;
    Signal<int> onEmote;  // gets the index of the button

    void SetIsMute(bool muted);
    void SetShowChatButton(bool show) { toggleButton->Object().SetActive(show); }
    void SetEmote(const std::string& emoteId, int index);  // an empty id hides the button
    void ShowChat() { SetChatVisible(true); }
    void HideChat() { SetChatVisible(false); }
    void LowerButton();  // moves the button into the corner where the hand was, so that it doesn't cover the result
    void SendChatMessage(const std::string& message);

    // `message`: id in the table "gui"
    void ShowMessage(bool ally, const std::string& message, Vec2 screenPosition, const std::vector<Value>& args = {});
    void ShowEmote(bool ally, const std::string& emoteId, Vec2 screenPosition);

    void Back() override {}
    void Block() override {}
    void Unblock(bool) override {}

protected:
    void OnCreated() override;

private:
    void SetChatVisible(bool visible);
    MatchMessageWidget& Restart(bool ally, Vec2 screenPosition);

    Subscriptions clicks_;
    bool chatVisible_ = false;
};
VIEW(MatchChatWindow);

}  // namespace Korrund
