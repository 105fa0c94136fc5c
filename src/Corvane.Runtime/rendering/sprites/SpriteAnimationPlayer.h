#pragma once

#include <functional>
#include <limits>
#include <vector>

#include "Corvane.Runtime/rendering/sprites/SpriteAnimation.h"
#include "Engine/Drawing/Renderer.h"

namespace Corvane {

// Plays a SpriteAnimation on the SpriteRenderer of its object, in the direction in which the main camera sees the
// object. It moves the locators and sends the events of each frame that it passes.
class SpriteAnimationPlayer : public Component, public SpriteMotionPlayer {
public:
    inline static float Scale = 1;  // factor of all locators' positions

    bool playOnStart = true, playOnEnable = false;
    bool loop = true;
    std::vector<Ref<SceneObject>> locators;  // added when it is created
    Ref<SceneObject> directionSource;        // it faces along that object's z axis; set it before it is created

    const SpriteAnimationPtr& CurrentAnimation() const { return animation_; }
    void SetCurrentAnimation(const SpriteAnimationPtr& animation);  // a different animation starts from its beginning

    void Play() { isPlaying_ = true; }
    void Play(const SpriteAnimationPtr& animation);
    // The callback is called at every end, until it is replaced.
    void PlayOnce(std::function<void()> onComplete);
    void PlayOnce(const SpriteAnimationPtr& animation, std::function<void()> onComplete);
    void PlayOnce(const SpriteMotionPtr& motion) override;
    void PlayLoop();
    void PlayLoop(const SpriteMotionPtr& motion) override;
    void Pause() override { isPlaying_ = false; }
    void Stop();   // and back to the first frame
    void Reset();  // back to the first frame
    void OnComplete();
    bool IsPlaying() const override { return isPlaying_; }

    float Speed() const { return speed_; }
    void SetSpeed(float speed) override { speed_ = speed; }
    float NormalizedTime() const;     // 0 to 1
    void Seek(float normalizedTime);  // shows that moment at once, also while it doesn't play

    // The direction in the world that the object faces. Slight changes are ignored.
    void SetOrientation(Vec3 facing);
    float Direction() const {
        return std::max(direction_, 0.0f);
    }  // direction of the drawn frames: see SpriteAnimation

    void SetMessageTarget(SceneObject* target) { messageTarget_ = target; }  // at first its own object
    // The object follows the animation's locator of the same name. Throws an Error for a second object of one name.
    void AddLocator(SceneObject* locator);
    void ClearLocators() { dictLocators_.clear(); }

    void Created();
    void Enabled();
    void Started();
    void Update();

private:
    static constexpr std::uint32_t noFrame = std::numeric_limits<std::uint32_t>::max();

    void Step();
    bool UpdateDirection();
    void SetFrame(std::uint32_t frame);
    void SetLocators(const Sprite& sprite, std::uint32_t frame, bool flip);
    void FireEvents(std::uint32_t from, std::uint32_t to);

    SpriteAnimationPtr animation_;
    float time_ = 0, animationTimeLength_ = 0, speed_ = 1;
    std::uint32_t lastFrame_ = noFrame;
    float direction_ = -1;  // -1: not known yet
    Vec3 orientation_;
    bool isPlaying_ = false, dirtyOrientation_ = true, updateDirection_ = false;
    Ref<SpriteRenderer> renderer_;
    Ref<SceneObject> messageTarget_;
    std::vector<Ref<SceneObject>> dictLocators_;
    std::function<void()> onComplete_;
};

}  // namespace Corvane
