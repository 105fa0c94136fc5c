/*
 * Shows one emote and plays it on a tap, on request or by itself. SetEmote forgets the old emote
 * and starts the load, and OnEmote prepares the new one when it arrives. If the tile is inactive
 * at that moment, the automatic start is put off until Enabled.
 */
#include "Tovrenn.Runtime/ui/emotes/EmoteWidget.h"

#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Engine/Canvas.h"
#include "Engine/SceneFile/Element.h"

namespace Korrund {

void EmoteWidget::Created() {
    auto* button = Object().Get<PlainButton>();
    if (!button) return;
    click_ = button->onClick.Connect([self = Ref<EmoteWidget>(this)] {
        if (self->data_) self->onClick(self->data_->id);
        // A listener of onClick may have destroyed the tile, which leaves self null.
        if (self && self->PlayOnClick) self->PlayEmote();
    });
}

void EmoteWidget::Enabled() {
    if (std::exchange(playsWhenActivated_, false)) PlayEmote();
}

void EmoteWidget::SetEmote(std::optional<EmoteTileData> data) {
    data_ = std::move(data);
    // A start still pending for the previous emote must not carry over to the new one.
    playsWhenActivated_ = false;
    emote_ = nullptr;  // the loader returns the old emote to its pool, where another tile may take it
    emoteAssetLoader->LoadEmote(data_ ? data_->emoteId : "", [this](Emote* emote) { OnEmote(emote); });
}

void EmoteWidget::OnEmote(Emote* emote) {
    emote_ = emote;
    if (!emote) return;
    emote->AutoStop = true;
    emote->SetGreyScale(!data_->possessed);
    if (!AutoPlay) return;
    if (Object().IsActive())
        emote->Play();
    else
        playsWhenActivated_ = true;
}

void EmoteWidget::PlayEmote() {
    if (emote_) emote_->Play();
}

void EmoteWidget::StopEmote() {
    if (emote_) emote_->Stop();
}

void EmoteWidget::SetAlpha(float alpha) {
    if (auto* group = Object().Get<CanvasGroup>()) group->alpha = alpha;
}

ELEMENT(EmoteWidget).Value("autoPlay", &EmoteWidget::AutoPlay).Value("playOnClick", &EmoteWidget::PlayOnClick);

}  // namespace Korrund
