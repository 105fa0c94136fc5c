#pragma once

#include "Corvane.Runtime/foundation/sound/AudioPlayer.h"
#include "Corvane.Runtime/ui/pools/SimplePoolableObject.h"
#include "Engine/Animation/ClipPlayer.h"
#include "Tovrenn.Runtime/ui/InstanceAssetLoader.h"

namespace Korrund {

// A sticker that moves and sounds. Each is one line in content/ui/emotes; how they move is in animators/Emote.xml.
class Emote : public Corvane::SimplePoolableObject {
public:
    Corvane::ClipPtr motion;
    Corvane::SoundEventPtr sound;  // null: it is silent
    bool AutoStop = false;         // back to its rest by itself, when the motion has ended

    void Play();  // once, from the start
    void Stop();
    bool IsPlaying() const;
    float GetAnimationDuration() const { return motion ? motion->seconds : 0; }  // seconds
    void SetGreyScale(bool enable);

    void Update();

protected:
    void OnDeactivate() override;

private:
    Corvane::SoundEventSources playingSounds_;
    bool wasPlaying_ = false;
};

// Shows the emote of an asset id below itself, in colour.
class EmoteAssetLoader : public InstanceAssetLoader {
public:
    EmoteAssetLoader() : InstanceAssetLoader(ContentInstancier::InstanceEmoteByID) {}

    void LoadEmote(const std::string& assetId, std::function<void(Emote*)> callback);  // null when there is none

protected:
    void InitializeAsset(const Corvane::Ref<Corvane::SimplePoolableObject>& asset) override;
};

}  // namespace Korrund
