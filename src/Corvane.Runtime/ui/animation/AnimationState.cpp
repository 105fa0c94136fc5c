/*
 * Plays one state's clip, sprite motion and sounds on the players of its context. Init must come
 * first, since the other methods read the context and configuration that it stores; Play and End
 * then bracket each visit of the state, and HasEnded tells whether the animation is over. Whatever
 * is missing, be it a player, an animation or the whole configuration, is skipped.
 */
#include "Corvane.Runtime/ui/animation/AnimationState.h"

namespace Corvane {

float AnimationStateConfiguration::GetDuration() const {
    return animationClip ? animationClip->seconds : spriteAnimation ? spriteAnimation->Duration() : 1;
}

void StateAnimation::Init(const AnimationContext& context, const std::string& state) {
    context_ = &context;
    config_ = context.configurationProvider.GetStateConfiguration(context.name + "." + state);
    if (HasClip()) context.animationPlayer->Add(config_->animationClip, config_->animationClip->name);
}

float StateAnimation::Duration() const {
    // Unlike GetDuration of the configuration, this counts an animation only if the object has a
    // player for it.
    return HasClip() ? config_->animationClip->seconds : HasSprite() ? config_->spriteAnimation->Duration() : 1;
}

bool StateAnimation::Play(float duration) {
    if (config_ && config_->onEnterSound && context_->audioController)
        sound_ = context_->audioController->PlaySound(config_->onEnterSound);
    if (HasSprite()) {
        const SpriteMotionPtr& motion = config_->spriteAnimation;
        // A motion that plays once is stretched to the length of the state.
        const bool fits = !motion->Loops() && duration > 0;
        // A motion of 0.5 s in a state of 2 s runs at speed 0.25. A looping one gets 1, which also
        // clears the factor of an earlier state.
        context_->spritePlayer->SetSpeed(fits ? motion->Duration() / duration : 1);
        motion->Loops() ? context_->spritePlayer->PlayLoop(motion) : context_->spritePlayer->PlayOnce(motion);
    }
    if (HasClip()) context_->animationPlayer->Play(config_->animationClip->name);
    return HasSprite() || HasClip();
}

bool StateAnimation::HasEnded(float duration) const {
    if (HasClip()) return !context_->animationPlayer->Playing();
    return !HasSprite() || !context_->spritePlayer->IsPlaying() || duration <= 0;
}

void StateAnimation::End() {
    if (HasClip()) {
        ClipPlayer& player = *context_->animationPlayer;
        // The end pose has to be sampled before Stop(), while the player still reports the clip as
        // playing.
        if (const ClipPtr playing = player.Playing(); playing && config_->completeAnimationOnExit)
            playing->Sample(player.Object(), playing->seconds);
        player.Stop();
    }
    if (HasSprite()) context_->spritePlayer->Pause();
    sound_.Dispose();
    if (config_ && config_->onExitSound && context_->audioController)
        context_->audioController->PlaySound(config_->onExitSound).LetPlayOut();
}

}  // namespace Corvane
