#pragma once

#include <optional>

#include "Tovrenn.Runtime/ui/emotes/Emote.h"
#include "base/Signal.h"

namespace Korrund {

struct EmoteTileData {
    std::uint64_t id = 0;  // id of the item; 0 when only the asset id is known
    std::string emoteId;   // asset id
    bool possessed = false;
};

// An emote as a tile, grey when the player doesn't own it: the template EmoteTile. It can be tapped if there is a
// button beside it.
class EmoteWidget : public SimplePoolableObject {
public:
    Ref<EmoteAssetLoader> emoteAssetLoader;
    PARTS(emoteAssetLoader)

    Signal<std::uint64_t> onClick;  // gets the emote's id
    bool AutoPlay = false;          // plays as soon as the emote is loaded and visible
    bool PlayOnClick = true;

    const std::optional<EmoteTileData>& Data() const { return data_; }
    void SetEmote(std::optional<EmoteTileData> data);
    void Show() { SetAlpha(1); }
    void Hide() { SetAlpha(0); }
    bool IsPlaying() const { return emote_ && emote_->IsPlaying(); }
    void PlayEmote();
    void StopEmote();

    void Created();
    void Enabled();

private:
    void OnEmote(Emote* emote);
    void SetAlpha(float alpha);

    std::optional<EmoteTileData> data_;
    Ref<Emote> emote_;
    Subscription click_;
    bool playsWhenActivated_ = false;
};

}  // namespace Korrund
