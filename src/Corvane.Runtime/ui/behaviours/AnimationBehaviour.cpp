/*
 * Plays the configured clip when a state is entered or a visual event comes, and puts the object
 * in the clip's end pose when the state is left or disabling cuts an event's clip short. Enter and
 * Exit clear eventClip_, so Disabled doesn't finish an event's clip that a state change has
 * replaced.
 */
#include "Corvane.Runtime/ui/behaviours/AnimationBehaviour.h"

#include "Engine/Engine.h"
#include "Engine/SceneFile/Element.h"
#include "base/DebugLogger.h"
#include "base/Error.h"

namespace Corvane {

ClipPlayer* AnimationBehaviour::Player() {
    if (!player_) {
        // Looked up again as long as there is none. The states decide what plays, so the player
        // must not start by itself.
        player_ = Object().Get<ClipPlayer>();
        if (player_) player_->playsAtStart = false;
    }
    return player_.Get();
}

void AnimationBehaviour::Enter(const ClipPtr& clip) {
    ClipPlayer* player = Player();
    if (!player) return;
    player->Add(clip, clip->name);
    player->Play(clip->name);
    eventClip_ = nullptr;
}

void AnimationBehaviour::Exit(const ClipPtr& clip) {
    ClipPlayer* player = Player();
    if (!player) return;
    player->Stop();
    clip->Sample(Object(), clip->seconds);
    eventClip_ = nullptr;
}

void AnimationBehaviour::Answer(const ClipPtr& clip) {
    ClipPlayer* player = Player();
    if (!player) {
        LOG_ERROR("No Animation player on " + Object().Name());
        return;
    }
    player->Add(clip, clip->name);
    player->Play(clip->name);
    eventClip_ = clip;
    eventClipEnd_ = Clock::Time() + clip->seconds;
}

void AnimationBehaviour::Disabled() {
    // Taken before the base class runs, because an Exit would clear it. A clip of 0.5 s started at
    // 10 is cut short at 10.2, but not at 11.
    const ClipPtr cutShort = Clock::Time() < eventClipEnd_ ? std::exchange(eventClip_, nullptr) : nullptr;
    ConfigurableBehaviour::Disabled();
    // A clip that is cut short leaves the object as at its end, before the new state's clip starts.
    if (cutShort) cutShort->Sample(Object(), cutShort->seconds);
}

ELEMENT(AnimationBehaviour)
    .Like("StateBehaviour")
    .With<ClipPlayer>()
    .Value("clips", [](AnimationBehaviour& behaviour, const std::string& text) {
        if (!ReadConfig(text, behaviour.configuration, AnimationClip::Find))
            throw Error("write state=Table/clip for each state");
    });

}  // namespace Corvane
