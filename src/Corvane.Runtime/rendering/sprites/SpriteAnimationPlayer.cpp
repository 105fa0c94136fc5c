/*
 * Turns passing time into frames and shows them on the object's sprite renderer. Update advances
 * time_ and calls Step, which Seek uses too; Step draws when the frame or the direction has
 * changed, and then sends the events of the frames passed since lastFrame_. The play methods set
 * flags and perhaps another animation, but leave the time alone when the animation stays the same;
 * Reset rewinds. At the end of a run without loop, the player pauses and calls its callback.
 */
#include "Corvane.Runtime/rendering/sprites/SpriteAnimationPlayer.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "Engine/Camera.h"
#include "Engine/Engine.h"
#include "Engine/SceneFile/Element.h"
#include "Engine/Vectors.h"
#include "base/Error.h"

namespace Corvane {
namespace {

// The view direction on the floor, as (x, z), of the camera that shows the object.
Vec2 GetCameraFloorDirection(const SceneObject& seen) {
    const Camera* camera = Camera::Seeing(seen);
    // Without a camera, the view is taken to go along the world's z axis. A camera that looks
    // straight down has no direction on the floor and gives a zero vector.
    if (!camera) return {0, 1};
    const Vec3 ahead = camera->Object().Place().World().z;
    const Vec2 forward{ahead.x, ahead.z};
    return forward.Length() > 1e-5f ? forward / forward.Length() : Vec2{};
}

SpriteAnimationPtr AsAnimation(const SpriteMotionPtr& motion) {
    return std::static_pointer_cast<const SpriteAnimation>(motion);  // there is no other kind
}

}  // namespace

void SpriteAnimationPlayer::Created() {
    updateDirection_ = static_cast<bool>(directionSource);
    if (!messageTarget_) messageTarget_ = &Object();
    renderer_ = Object().Get<SpriteRenderer>();
    for (const Ref<SceneObject>& locator : locators) AddLocator(locator.Get());
    // An animation that was set before now found no renderer_, so its first frame is shown here.
    Reset();
}

void SpriteAnimationPlayer::Enabled() {
    if (!playOnEnable) return;
    Stop();
    Play();
}

void SpriteAnimationPlayer::Started() {
    if (playOnStart) Play();
}

// --- what it is told

void SpriteAnimationPlayer::SetCurrentAnimation(const SpriteAnimationPtr& animation) {
    // The same animation goes on from where it is; Stop or Reset rewinds it.
    if (animation == animation_) return;
    animation_ = animation;
    Reset();
}

void SpriteAnimationPlayer::Play(const SpriteAnimationPtr& animation) {
    SetCurrentAnimation(animation);
    Play();
}

void SpriteAnimationPlayer::PlayOnce(std::function<void()> onComplete) {
    onComplete_ = std::move(onComplete);
    loop = false;
    // After a finished run time_ still stands at the end, so without a Stop or Reset before it,
    // the next Update completes again at once.
    Play();
}

void SpriteAnimationPlayer::PlayOnce(const SpriteAnimationPtr& animation, std::function<void()> onComplete) {
    SetCurrentAnimation(animation);
    PlayOnce(std::move(onComplete));
}

void SpriteAnimationPlayer::PlayOnce(const SpriteMotionPtr& motion) {
    PlayOnce(AsAnimation(motion), nullptr);
}

void SpriteAnimationPlayer::PlayLoop() {
    loop = true;
    Play();
}

void SpriteAnimationPlayer::PlayLoop(const SpriteMotionPtr& motion) {
    SetCurrentAnimation(AsAnimation(motion));
    PlayLoop();
}

void SpriteAnimationPlayer::Stop() {
    Pause();
    Reset();
}

void SpriteAnimationPlayer::Reset() {
    // Makes the next Step send the events of frame 0 too, which SetFrame below shows without
    // sending any.
    lastFrame_ = noFrame;
    time_ = 0;
    if (animation_) animationTimeLength_ = animation_->Duration();
    SetFrame(0);
}

void SpriteAnimationPlayer::OnComplete() {
    // Pauses before the callback, so that the callback can start the player again.
    Pause();
    if (const std::function<void()> callback = onComplete_) callback();  // a copy: the callback may set another one
}

void SpriteAnimationPlayer::SetOrientation(Vec3 facing) {
    const Vec3 change = facing - orientation_;
    // The squared distance for unit vectors is 0.02 at about 8 degrees. It is measured from the
    // last accepted orientation, so a slow turn adds up until it counts.
    if (Dot(change, change) <= 0.02f) return;
    orientation_ = facing;
    dirtyOrientation_ = true;
}

void SpriteAnimationPlayer::AddLocator(SceneObject* locator) {
    if (!locator) return;
    for (const Ref<SceneObject>& known : dictLocators_)
        if (known && known->Name() == locator->Name()) throw Error("there is a locator " + known->Name() + " already");
    dictLocators_.emplace_back(locator);
}

// --- playing

float SpriteAnimationPlayer::NormalizedTime() const {
    if (animationTimeLength_ <= 0) return 0;
    const float time = time_ / animationTimeLength_;
    // In a loop 2.25 becomes 0.25. Without one, the end stays 1 and so keeps the last frame.
    return loop ? time - std::floor(time) : time;
}

void SpriteAnimationPlayer::Seek(float normalizedTime) {
    time_ = normalizedTime * animationTimeLength_;
    if (animation_) Step();
}

void SpriteAnimationPlayer::Update() {
    if (!animation_ || !isPlaying_) return;
    time_ += Clock::DeltaTime() * speed_;
    // The clamp stores the very value of the length, which makes the comparison for equality below
    // reliable.
    if (!loop) time_ = std::min(time_, animationTimeLength_);
    Step();
    if (!loop && time_ == animationTimeLength_) OnComplete();
}

void SpriteAnimationPlayer::Step() {
    // With more multipliers than frames, the loop would never reach a frame beyond the last one.
    const std::uint32_t last = std::max(animation_->Length(), 1u) - 1;
    const std::uint32_t frame = std::min(animation_->GetFrameNumberForNormalizedTime(NormalizedTime()), last);
    // UpdateDirection has to come first, because it also computes direction_: behind the frame
    // test it would be skipped whenever the frame changes.
    if (!UpdateDirection() && frame == lastFrame_) return;
    SetFrame(frame);
    // lastFrame_ is replaced before the events are sent, so a Reset by one of their receivers
    // isn't overwritten.
    FireEvents(std::exchange(lastFrame_, frame), frame);
}

bool SpriteAnimationPlayer::UpdateDirection() {
    if (updateDirection_ && directionSource) SetOrientation(Normalized(directionSource->Place().World().z));
    if (!dirtyOrientation_) return false;
    dirtyOrientation_ = false;
    const Vec2 facing{orientation_.x, orientation_.z}, camera = GetCameraFloorDirection(Object());
    const float lengths = facing.Length() * camera.Length();
    const float cosine = lengths < 1e-15f ? 1 : (facing.x * camera.x + facing.y * camera.y) / lengths;
    // Rounding can push the cosine slightly beyond 1, for which acos gives NaN.
    const float turn = std::acos(std::clamp(cosine, -1.0f, 1.0f)) / (2 * std::numbers::pi_v<float>);
    // The angle alone can't tell left from right; the sign of the cross product does. For a camera
    // along (0, 1), facing (1, 0) gives 0.25 and facing (-1, 0) gives 0.75.
    direction_ = facing.x * camera.y - facing.y * camera.x < 0 ? 1 - turn : turn;
    return true;
}

void SpriteAnimationPlayer::SetFrame(std::uint32_t frame) {
    if (!renderer_ || !animation_) return;
    bool flip = false;
    const SpritePtr& sprite = animation_->GetSprite(direction_, frame, flip);
    if (sprite != renderer_->GetSprite()) renderer_->SetSprite(sprite);
    renderer_->SetFlip(flip, false);
    if (sprite && !dictLocators_.empty()) SetLocators(*sprite, frame, flip);
}

void SpriteAnimationPlayer::SetLocators(const Sprite& sprite, std::uint32_t frame, bool flip) {
    for (const LocatorFrameData& data : animation_->GetLocatorsPositions(direction_, frame))
        for (const Ref<SceneObject>& locator : dictLocators_) {
            if (!locator || locator->Name() != data.name) continue;
            const SceneObject* parent = locator->Parent();
            Matrix toParent;
            // Locator data is relative to the player's object. For a follower with another parent
            // it goes through the world into that parent's space, or stays in the world without a
            // parent.
            if (parent != &Object())
                toParent = (parent ? parent->Place().World().Inverse() : Matrix()) * Object().Place().World();
            Transform& place = locator->Place();
            // Converts pixels to units: 16 pixels at 32 pixels per unit and a Scale of 1 are 0.5.
            place.SetLocalPosition(toParent.Point(data.pos * (Scale / sprite.pixelsPerUnit)));
            place.SetLocalRotation(LookRotation(toParent.Direction(data.forward), toParent.Direction(data.up)));
            place.SetLocalScale({flip ? -1.0f : 1.0f, 1, 1});
        }
}

void SpriteAnimationPlayer::FireEvents(std::uint32_t from, std::uint32_t to) {
    if (animation_->events.empty()) return;
    const SpriteAnimationPtr animation = animation_;  // a copy: an event may start another animation
    // The target is tested at each step, since an event's receiver may replace or clear it.
    while (from != to && messageTarget_) {
        // From noFrame the increment overflows to 0. Of 8 frames, going from 6 to 1 sends the
        // events of 7, 0 and 1; a seek back from 5 to 2 also runs forward through the end.
        from++;
        if (animation->Length() > 0) from %= animation->Length();
        animation->FireEventsAtFrame(from, *messageTarget_);
    }
}

ELEMENT(SpriteAnimationPlayer)
    .Value("playOnStart", &SpriteAnimationPlayer::playOnStart)
    .Value("playOnEnable", &SpriteAnimationPlayer::playOnEnable)
    .Value("loop", &SpriteAnimationPlayer::loop)
    .Value("speed", &SpriteAnimationPlayer::SetSpeed)
    .Value("directionSource", &SpriteAnimationPlayer::directionSource)
    .Value("messageTarget",
           [](SpriteAnimationPlayer& player, Ref<SceneObject> target) { player.SetMessageTarget(target.Get()); })
    .Value("spriteAnimation", &SpriteAnimationPlayer::SetCurrentAnimation);

}  // namespace Corvane
