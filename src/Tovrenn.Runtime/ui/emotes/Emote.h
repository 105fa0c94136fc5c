#pragma once

#include "Corvane.Runtime/foundation/sound/AudioPlayer.h"
#include "Corvane.Runtime/ui/pools/SimplePoolableObject.h"
#include "Engine/Animation/ClipPlayer.h"
#include "Tovrenn.Runtime/ui/InstanceAssetLoader.h"

namespace Korrund {

// An animated sticker with sound. Each emote is one line in content/ui/emotes; the animations are in
// animators/Emote.xml.
class Emote : public SimplePoolableObject {
public:
    ClipPtr motion;
    SoundEventPtr sound;    // null: no sound
    bool AutoStop = false;  // returns to the resting pose when the animation has ended

    void Play();  // plays once from the start
    void Stop();
    bool IsPlaying() const;
    float GetAnimationDuration() const { return motion ? motion->seconds : 0; }  // seconds
    void SetGreyScale(bool enable);

    void Update();

protected:
    void OnDeactivate() override;

private:
    SoundEventSources playingSounds_;
    bool wasPlaying_ = false;
};

// Loads an emote by its asset id and shows it below this object, in colour.
class EmoteAssetLoader : public InstanceAssetLoader {
public:
    EmoteAssetLoader() : InstanceAssetLoader(ContentInstancier::InstanceEmoteByID) {}

    void LoadEmote(const std::string& assetId, std::function<void(Emote*)> callback);  // null for an unknown emote

protected:
    void InitializeAsset(const Ref<SimplePoolableObject>& asset) override;
};

}  // namespace Korrund
