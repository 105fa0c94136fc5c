/*
 * Shows one text or emote in a bubble, sets how long it stays, and keeps it within the screen's
 * width. SetMessage() and ShowEmote() each switch the other kind of content off. Both end with
 * KeepOnScreen(), since new contents change the width that decides which way the bubble points.
 * The requested position is kept unchanged in originalPos_, so each correction starts from it and
 * not from an earlier result.
 */
#include "Tovrenn.Runtime/match/chat/MatchMessageWidget.h"

#include <algorithm>

#include "Corvane.Runtime/foundation/Utilities.h"
#include "Corvane.Runtime/state/NameHash.h"
#include "Engine/Animation/Animator.h"
#include "Engine/Layout/Layout.h"
#include "Engine/SceneFile/Element.h"
#include "Engine/Screen.h"

namespace Korrund {

void MatchMessageWidget::SetScreenPosition(Vec2 screenPosition) {
    originalPos_ = screenPosition;
    KeepOnScreen();
}

void MatchMessageWidget::SetMessage(const std::string& text) {
    constexpr float widest = 450;
    emoteLoader->Unload();
    emoteLoader->Object().SetActive(false);
    message->Object().SetActive(true);
    message->SetPlainText(text);
    message->Object().Get<LayoutElement>()->preferred.x = std::min(message->PreferredSize().x, widest);
    // Counts characters, not bytes: in UTF-8, the bytes after a character's first have the form
    // 10xxxxxx and are skipped. An "é" takes two bytes and counts once.
    const auto letters = std::ranges::count_if(text, [](char byte) { return (byte & 0xC0) != 0x80; });
    // With 0.04 seconds per character, 25 characters stay for 25 * 0.04 + 0.5 = 1.5 seconds.
    ShowFor(text.empty() ? 1 : secPerChar * static_cast<float>(letters) + 0.5f);
    KeepOnScreen();
}

void MatchMessageWidget::ShowEmote(const std::string& emoteId) {
    message->Object().SetActive(false);
    emoteLoader->Object().SetActive(true);
    // A provisional time until the emote is loaded; it also remains if loading gives no emote.
    ShowFor(1);
    emoteLoader->LoadEmote(emoteId, [this](Emote* emote) {
        if (!emote) return;
        emote->Play();
        // Ends slightly before the animation does, but not before one second: 2.6 seconds of
        // animation give 2.5.
        ShowFor(std::max(emote->GetAnimationDuration() - 0.1f, 1.0f));
    });
    KeepOnScreen();
}

// At speed 1, the animator's state lasts one second.
void MatchMessageWidget::ShowFor(float seconds) {
    // Despite its name, the parameter receives a speed: 2 seconds become 0.5. The time must not be
    // zero.
    Object().Get<Animator>()->SetFloat(GenerateNameHash("duration"), 1 / seconds);
}

void MatchMessageWidget::KeepOnScreen() {
    // The layout must be up to date before the width is measured, or the old contents would
    // decide.
    Layout::Rebuild(*content);
    const auto screen = static_cast<float>(Screen::Width());
    const float left = 0.02f * screen, right = 0.98f * screen;
    const float width = Utilities::RectTransformToScreenSpace(*content).width;
    // At a screen width of 1000 the limits are 20 and 980. A bubble 100 wide at 900 would end at
    // 1000 and is flipped. A position left of the limit isn't flipped but moved to 20.
    Flip(originalPos_.x >= left && originalPos_.x + width > right);
    Utilities::SetAtScreenPosition(Object(), {std::clamp(originalPos_.x, left, right), originalPos_.y});
}

void MatchMessageWidget::Flip(bool flipped) {
    background->Place().SetLocalScale({flipped ? -1.0f : 1.0f, 1, 1});
    // The pivot moves to the right end, so the content extends to the left of the same point.
    content->Place().SetPivot({flipped ? 1.0f : 0.0f, 0});
    content->Place().SetLocalPosition({});
}

ELEMENT(MatchMessageWidget).Value("secPerChar", &MatchMessageWidget::secPerChar);

}  // namespace Korrund
