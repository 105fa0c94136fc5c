#pragma once

#include "Engine/Layout/LayoutElement.h"
#include "Engine/Text/Label.h"
#include "Tovrenn.Runtime/ui/emotes/Emote.h"

namespace Korrund {

// A speech bubble with a text or an emote. It extends to the right, or to the left near the edge of the screen.
class MatchMessageWidget : public Component {
public:
    Ref<Label> message;
    Ref<EmoteAssetLoader> emoteLoader;
    Ref<SceneObject> content, background;
    PARTS(message, emoteLoader, content, background)

    float secPerChar = 0.04f;

    void SetScreenPosition(Vec2 screenPosition);
    void SetMessage(const std::string& text);
    void ShowEmote(const std::string& emoteId);
    void OnGone() { Object().SetActive(false); }  // called by its animator
    MESSAGES(OnGone)

private:
    void KeepOnScreen();
    void Flip(bool flipped);
    void ShowFor(float seconds);

    Vec2 originalPos_;
};

}  // namespace Korrund
