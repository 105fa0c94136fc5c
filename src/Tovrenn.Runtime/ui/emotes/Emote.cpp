/*
 * Plays a motion clip and an optional sound on a pooled object, and loads such objects by asset
 * id. Play begins with Stop, so a repeated call starts afresh, and deactivation runs Stop too, so
 * that the emote is at rest when it is used again. wasPlaying_ stays set after the clip has run
 * out, until Stop has restored the resting pose.
 */
#include "Tovrenn.Runtime/ui/emotes/Emote.h"

#include "Engine/Drawing/Image.h"
#include "Engine/SceneFile/Element.h"
#include "Tovrenn.Runtime/ui/GreyScale.h"

namespace Korrund {

void Emote::Play() {
    Stop();
    if (motion) {
        ClipPlayer& player = *Object().Get<ClipPlayer>();
        player.playsAtStart = false;
        player.Add(motion, "motion");
        wasPlaying_ = player.Play("motion");
    }
    if (sound) playingSounds_ = Object().Get<AudioPlayer>()->PlaySound(sound);
}

void Emote::Stop() {
    playingSounds_.Dispose();
    // Clearing the flag here makes a second Stop leave the pose alone. Since Play sets it only
    // when there is a motion, an emote with sound alone also returns here.
    if (!std::exchange(wasPlaying_, false)) return;
    Object().Get<ClipPlayer>()->Stop();
    motion->Sample(Object(), motion->seconds);  // all animations end in the resting pose
}

bool Emote::IsPlaying() const {
    return wasPlaying_ && Object().Get<ClipPlayer>()->Playing();
}

void Emote::SetGreyScale(bool enable) {
    for (Image* image : Object().GetAllInChildren<Image>()) Korrund::SetGreyScale(*image, enable);
}

void Emote::Update() {
    // The flag is set but the clip no longer plays, so it ended by itself. Stop clears the flag,
    // so this happens once for each Play.
    if (AutoStop && wasPlaying_ && !IsPlaying()) Stop();
}

void Emote::OnDeactivate() {
    SimplePoolableObject::OnDeactivate();
    Stop();
}

ELEMENT(Emote)
    .With<ClipPlayer, AudioPlayer>()
    .Value("motion",
           [](Emote& emote, const std::string& name) {
               emote.motion = AnimationClip::Find("Emote/" + name);
               if (!emote.motion) throw Error("emotes have no motion " + name);
           })
    .Value("sound", [](Emote& emote, const std::string& name) { emote.sound = SoundEvent::Find(name); });

void EmoteAssetLoader::LoadEmote(const std::string& assetId, std::function<void(Emote*)> callback) {
    LoadAsset(assetId, [callback = std::move(callback)](const Ref<SimplePoolableObject>& asset) {
        if (callback) callback(dynamic_cast<Emote*>(asset.Get()));
    });
}

void EmoteAssetLoader::InitializeAsset(const Ref<SimplePoolableObject>& asset) {
    InstanceAssetLoader::InitializeAsset(asset);
    asset->Object().Place().Fill();
    auto* emote = dynamic_cast<Emote*>(asset.Get());
    if (!emote) throw Error(asset->Object().Name() + " is no Emote");
    // An emote from the pool may still be grey from the tile that showed it before.
    emote->SetGreyScale(false);
}

ELEMENT(EmoteAssetLoader);

}  // namespace Korrund
