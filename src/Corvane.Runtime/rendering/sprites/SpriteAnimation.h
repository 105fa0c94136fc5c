#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "Corvane.Runtime/rendering/sprites/Locator.h"
#include "Corvane.Runtime/ui/animation/AnimationState.h"
#include "Engine/Drawing/Sprite.h"

namespace Corvane {

class SceneObject;

// The frames of an animation as they are seen from one side.
struct AnimationDirection {
    std::vector<SpritePtr> sprites;

    std::size_t FrameLength() const { return sprites.size(); }
    const SpritePtr& GetFrame(std::size_t frame) const;  // the index wraps around; null when there are no frames
};

enum class EventParameterType { None, Int, Float, Bool, Object };

// A message (Engine/Messages.h) that is sent when a frame is reached.
struct SpriteAnimationEvent {
    int frame = 0;
    std::string functionName;
    EventParameterType parameterType = EventParameterType::None;
    std::string stringParameter;  // a comment: never sent
    int intParameter = 0;
    float floatParameter = 0;
    bool boolParameter = false;
    std::string objectReferenceParameter;  // a template of objects, by its path

    void Fire(SceneObject& target) const;
};

// Frames for several directions of view. Directions go from 0 to 1 for a full turn: 0 is seen from behind, 0.25 faces
// right, 0.5 faces the viewer. Fill it in before it is first played, because all players share it.
class SpriteAnimation : public SpriteMotion {
public:
    float fps = 12;
    std::vector<AnimationDirection> directions;  // each with the same number of frames
    std::vector<int> durationMultiplier;  // one entry for each frame, which lasts that many times 1 / fps seconds
    std::vector<Locator> locators;
    std::vector<SpriteAnimationEvent> events;
    bool mirrored = false;  // the directions cover half a turn; the other half is their mirror image
    bool loop = false;      // a hint for callers: players have a flag of their own

    bool Loops() const override { return loop; }
    float Duration() const override;  // seconds; 1 without fps
    std::uint32_t Length() const;     // number of frames
    int Directions() const;           // number of drawn directions, with the mirrored ones
    int GetTotalFrames() const;       // its length in units of 1 / fps

    std::uint32_t GetFrameNumberForNormalizedTime(float normalizedTime) const;
    int GetDirectionIndex(float normalizedDirection, bool& flip) const;
    const SpritePtr& GetSprite(float normalizedDirection, std::uint32_t frame, bool& flip) const;  // may be null
    void FireEventsAtFrame(std::uint32_t frame, SceneObject& target) const;
    // One entry for each locator; valid until the next call.
    std::span<const LocatorFrameData> GetLocatorsPositions(float normalizedDirection, std::uint32_t frame) const;

private:
    const AnimationDirection* Stored(int index) const;
    void ComputeNormalizedTimeFrames() const;

    mutable std::vector<LocatorFrameData> frameData_;
    mutable std::vector<float> normalizedTimeFrames_;  // where each frame starts
};

using SpriteAnimationPtr = std::shared_ptr<const SpriteAnimation>;

// In a scene file, an animation of one direction: its fps, then its pictures. "12 fx/puff1 fx/puff2 fx/puff2"
bool FromText(std::string_view text, SpriteAnimationPtr& animation);

}  // namespace Corvane
