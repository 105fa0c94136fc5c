#pragma once

#include "Corvane.Runtime/foundation/sound/SoundEvent.h"
#include "Corvane.Runtime/state/ObjectStateMachine.h"
#include "Corvane.Runtime/ui/behaviours/AudioController.h"
#include "Engine/Animation/ClipPlayer.h"

namespace Corvane {

// A frame-by-frame animation, as animation states use it.
class SpriteMotion {
public:
    virtual ~SpriteMotion() = default;
    virtual bool Loops() const = 0;
    virtual float Duration() const = 0;  // seconds
};
using SpriteMotionPtr = std::shared_ptr<const SpriteMotion>;

class SpriteMotionPlayer {
public:
    virtual ~SpriteMotionPlayer() = default;
    virtual void PlayLoop(const SpriteMotionPtr& motion) = 0;
    virtual void PlayOnce(const SpriteMotionPtr& motion) = 0;
    virtual void Pause() = 0;
    virtual bool IsPlaying() const = 0;
    virtual void SetSpeed(float speed) = 0;  // factor of the speed that it was drawn for
};

// The animation and sounds of a state. Each may be missing.
struct AnimationStateConfiguration {
    SpriteMotionPtr spriteAnimation;
    ClipPtr animationClip;
    SoundEventPtr onEnterSound, onExitSound;
    bool completeAnimationOnExit = false;  // jumps to the clip's end when the state is left early

    float GetDuration() const;  // seconds
};

class IConfigurationProvider {
public:
    virtual ~IConfigurationProvider() = default;
    // Null when the path, such as "Frog.Idle", has no configuration.
    virtual const AnimationStateConfiguration* GetStateConfiguration(const std::string& path) = 0;
};

// The animated object. Everything but the provider may be missing.
struct AnimationContext {
    std::string name;  // "Frog"
    Ref<SpriteMotionPlayer> spritePlayer;
    Ref<ClipPlayer> animationPlayer;
    Ref<AudioController> audioController;
    IConfigurationProvider& configurationProvider;
};

// The part of an AnimationState that doesn't depend on its machine.
class StateAnimation {
public:
    void Init(const AnimationContext& context, const std::string& state);
    float Duration() const;     // seconds
    bool Play(float duration);  // returns false when there is no animation
    bool HasEnded(float duration) const;
    void End();

private:
    bool HasClip() const { return context_->animationPlayer && config_ && config_->animationClip; }
    bool HasSprite() const { return context_->spritePlayer && config_ && config_->spriteAnimation; }

    const AnimationContext* context_ = nullptr;
    const AnimationStateConfiguration* config_ = nullptr;
    SoundEventSources sound_;
};

// A state that plays an animation and sounds, and is complete after their duration. T is an AnimationContext.
//
//     class Spawn : public AnimationState<UnitContext> {
//         void OnCompleted() override { Machine().ChangeState<Idle>(); }
//     };
template <class T>
class AnimationState : public ObjectState<T> {
public:
    explicit AnimationState(std::string name) : name_(std::move(name)) {}

    void OnInitialized() override {
        animation_.Init(this->Context(), name_);
        stateDuration = GetStateDuration();
    }
    void Begin() override {
        isComplete_ = false;
        time_ = 0;
        if (!animation_.Play(stateDuration)) Complete();
    }
    void Update(float seconds) override {
        time_ += seconds;
        if (time_ >= stateDuration && !isComplete_ && ShouldComplete()) Complete();
    }
    void End() override { animation_.End(); }

protected:
    virtual float GetStateDuration() { return animation_.Duration(); }
    virtual bool ShouldComplete() { return animation_.HasEnded(stateDuration); }
    virtual void OnCompleted() {}  // override it to go on to the next state
    void Complete() {
        isComplete_ = true;
        OnCompleted();
    }

    float stateDuration = 0;  // minimum duration in seconds

private:
    const std::string name_;
    StateAnimation animation_;
    float time_ = 0;
    bool isComplete_ = false;
};

}  // namespace Corvane
