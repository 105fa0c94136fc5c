/*
 * Turns clicks on the chat's buttons into signals and shows incoming messages in the speech
 * bubbles. OnCreated() connects the buttons; whoever listens to the signals decides what is sent,
 * muted or stacked. The panel is hidden by making it transparent and deaf to input, while its
 * object stays active. HideChat() and ShowChat() don't emit onVisible, so the click handlers do
 * this themselves after changing the panel.
 */
#include "Tovrenn.Runtime/match/chat/MatchChatWindow.h"

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Engine/Screen.h"
#include "Tovrenn.Match/model/MatchChat.h"
#include "base/Error.h"
#include "base/Format.h"

namespace Korrund {

void MatchChatWindow::OnCreated() {
    HideChat();
    clicks_ += toggleButton->onClick.Connect([this] {
        SetChatVisible(!chatVisible_);
        onVisible(chatVisible_);
    });
    // One handler for each of the two buttons: muteBtn sends true and unmuteBtn sends false. They
    // are separate buttons, of which SetIsMute() shows one at a time.
    for (const bool mutes : {true, false})
        clicks_ += (mutes ? muteBtn : unmuteBtn)->onClick.Connect([this, mutes] {
            HideChat();
            onMute(mutes);
            onVisible(false);
        });
    for (std::size_t i = 0; i < emotesBtn.size(); i++)
        clicks_ += emotesBtn[i]->onClick.Connect([this, i](std::uint64_t) {
            // The index is the button's position in emotesBtn, the same one that SetEmote() takes.
            onEmote(static_cast<int>(i));
            HideChat();
            onVisible(false);
        });
    // There may be no more buttons than preset messages, as at() throws on a click beyond the last
    // one.
    for (std::size_t i = 0; i < messagesBtn.size(); i++)
        clicks_ += messagesBtn[i]->onClick.Connect([this, i] { SendChatMessage(std::string(PresetMessages.at(i))); });
}

void MatchChatWindow::SetChatVisible(bool visible) {
    chatVisible_ = chatCanvas->interactable = chatCanvas->blocksRaycasts = visible;
    chatCanvas->alpha = visible ? 1 : 0;
}

void MatchChatWindow::SetIsMute(bool muted) {
    muteBtn->Object().SetActive(!muted);
    unmuteBtn->Object().SetActive(muted);
    muteImage->SetActive(muted);
}

void MatchChatWindow::SetEmote(const std::string& emoteId, int index) {
    // Indices without a button are ignored, so a caller may pass more emotes than the window can
    // show.
    if (index < 0 || index >= std::ssize(emotesBtn)) return;
    EmoteWidget& button = *emotesBtn[static_cast<std::size_t>(index)];
    button.Object().SetActive(!emoteId.empty());
    if (!emoteId.empty()) button.SetEmote(EmoteTileData{.emoteId = emoteId, .possessed = true});
}

void MatchChatWindow::SendChatMessage(const std::string& message) {
    HideChat();
    onMessage(message);
    onVisible(false);
}

// Prepares the bubble of one side for new contents. Switching the object off and on again ends
// what it was showing, so each side has one message at a time and a newer one replaces the older.
MatchMessageWidget& MatchChatWindow::Restart(bool ally, Vec2 screenPosition) {
    MatchMessageWidget& bubble = *messageWidgetPerTeam.at(ally ? 0 : 1);
    bubble.Object().SetActive(false);
    bubble.Object().SetActive(true);
    bubble.SetScreenPosition(screenPosition);
    return bubble;
}

void MatchChatWindow::ShowMessage(bool ally, const std::string& message, Vec2 screenPosition,
                                  const std::vector<Value>& args) {
    std::string text = Localisation::GetLocaleText("gui", message);
    try {
        // Formatted only when there are arguments, so braces in a plain text are left alone.
        if (!args.empty()) text = FormatList(text, std::vector<FormatValue>(args.begin(), args.end()));
    } catch (const Error&) {
        // A malformed text is shown with its placeholders.
    }
    Restart(ally, screenPosition).SetMessage(text);
}

void MatchChatWindow::ShowEmote(bool ally, const std::string& emoteId, Vec2 screenPosition) {
    Restart(ally, screenPosition).ShowEmote(emoteId);
}

FAKE_PRESENTER(MatchChatWindow, [](MatchChatWindow& window) {
    int index = 0;
    for (const char* emote : {"smile", "shock", "taunt", "cheer", "volt_hello", "ghost_kiss", "", ""})
        window.SetEmote(emote, index++);
    window.SetIsMute(false);
    window.ShowChat();
    const auto width = static_cast<float>(Screen::Width()), height = static_cast<float>(Screen::Height());
    // On a screen of 1920 by 1080 this is the point (1728, 864), close enough to the right edge
    // that a bubble wider than about 154 pixels turns to the left.
    window.ShowMessage(false, "match_chat_wellplayed", {width * 0.9f, height * 0.8f});
})

void MatchChatWindow::LowerButton() {
    constexpr float way = 340;
    // The shift is relative to the current position, so a second call would move the button down
    // by another 340.
    auto& place = toggleButton->Object().Place();
    place.SetAnchoredPosition(place.AnchoredPosition() - Vec2{0, way});
}

}  // namespace Korrund
