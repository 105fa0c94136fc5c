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
    const SpritePtr& GetFrame(std::size_t frame) const;  // counts round; null when there are none
};

enum class EventParameterType { None, Int, Float, Bool, Object };

// A message (Engine/Messages.h) that is sent when a frame is reached.
struct SpriteAnimationEvent {
    int frame = 0;
    std::string functionName;
    EventParameterType parameterType = EventParameterType::None;
    std::string stringParameter;  // a remark: never sent
    int intParameter = 0;
    float floatParameter = 0;
    bool boolParameter = false;
    std::string objectReferenceParameter;  // a template of objects, by its path

    void Fire(SceneObject& target) const;
};

// Frames for each of some directions of view. Directions go from 0 to 1 once round: 0 is seen from behind, 0.25 looks
// to the right, 0.5 at the viewer. Fill it in before it is first played; then it is shared by all who play it.
class SpriteAnimation : public SpriteMotion {
public:
    float fps = 12;
    std::vector<AnimationDirection> directions;  // each with the same number of frames
    std::vector<int> durationMultiplier;         // one a frame: it lasts that many times 1 / fps seconds
    std::vector<Locator> locators;
    std::vector<SpriteAnimationEvent> events;
    bool mirrored = false;  // the directions cover half a turn; the other half is their mirror image
    bool loop = false;      // for who starts it: a player has a flag of its own

    bool Loops() const override { return loop; }
    float Duration() const override;  // 1 without fps
    std::uint32_t Length() const;     // frames
    int Directions() const;           // that are drawn, the mirrored ones too
    int GetTotalFrames() const;       // its length in units of 1 / fps

    std::uint32_t GetFrameNumberForNormalizedTime(float normalizedTime) const;
    int GetDirectionIndex(float normalizedDirection, bool& flip) const;
    const SpritePtr& GetSprite(float normalizedDirection, std::uint32_t frame, bool& flip) const;  // may be null
    void FireEventsAtFrame(std::uint32_t frame, SceneObject& target) const;
    // One for each locator; good until the next call.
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
