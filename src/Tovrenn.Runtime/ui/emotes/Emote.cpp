#include "Tovrenn.Runtime/ui/emotes/Emote.h"

#include "Engine/Drawing/Image.h"
#include "Engine/SceneFile/Element.h"
#include "Tovrenn.Runtime/ui/GreyScale.h"

namespace Korrund {

using Corvane::ClipPlayer;

void Emote::Play() {
    Stop();
    if (motion) {
        ClipPlayer& player = *Object().Get<ClipPlayer>();
        player.playsAtStart = false;
        player.Add(motion, "motion");
        wasPlaying_ = player.Play("motion");
    }
    if (sound) playingSounds_ = Object().Get<Corvane::AudioPlayer>()->PlaySound(sound);
}

void Emote::Stop() {
    playingSounds_.Dispose();
    if (!std::exchange(wasPlaying_, false)) return;
    Object().Get<ClipPlayer>()->Stop();
    motion->Sample(Object(), motion->seconds);  // all animations end in the resting pose
}

bool Emote::IsPlaying() const {
    return wasPlaying_ && Object().Get<ClipPlayer>()->Playing();
}

void Emote::SetGreyScale(bool enable) {
    for (Corvane::Image* image : Object().GetAllInChildren<Corvane::Image>()) Korrund::SetGreyScale(*image, enable);
}

void Emote::Update() {
    if (AutoStop && wasPlaying_ && !IsPlaying()) Stop();
}

void Emote::OnDeactivate() {
    SimplePoolableObject::OnDeactivate();
    Stop();
}

ELEMENT(Emote)
    .With<ClipPlayer, Corvane::AudioPlayer>()
    .Value("motion",
           [](Emote& emote, const std::string& name) {
               emote.motion = Corvane::AnimationClip::Find("Emote/" + name);
               if (!emote.motion) throw Corvane::Error("emotes have no motion " + name);
           })
    .Value("sound", [](Emote& emote, const std::string& name) { emote.sound = Corvane::SoundEvent::Find(name); });

void EmoteAssetLoader::LoadEmote(const std::string& assetId, std::function<void(Emote*)> callback) {
    LoadAsset(assetId, [callback = std::move(callback)](const Corvane::Ref<Corvane::SimplePoolableObject>& asset) {
        if (callback) callback(dynamic_cast<Emote*>(asset.Get()));
    });
}

void EmoteAssetLoader::InitializeAsset(const Corvane::Ref<Corvane::SimplePoolableObject>& asset) {
    InstanceAssetLoader::InitializeAsset(asset);
    asset->Object().Place().Fill();
    auto* emote = dynamic_cast<Emote*>(asset.Get());
    if (!emote) throw Corvane::Error(asset->Object().Name() + " is no Emote");
    emote->SetGreyScale(false);
}

ELEMENT(EmoteAssetLoader);

}  // namespace Korrund
