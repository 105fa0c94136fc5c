/*
 * Finds the sprite, locators and events that belong to a moment and a direction of view. A
 * normalized time becomes a frame number by a search in the frames' start times, and a normalized
 * direction becomes the index of a stored direction and a flip. Start times and locator results
 * are kept in mutable members, which are filled at the first query, so the animation's data has to
 * be complete by then.
 */
#include "Corvane.Runtime/rendering/sprites/SpriteAnimation.h"

#include <algorithm>
#include <cmath>
#include <numeric>
#include <sstream>

#include "Engine/Drawing/Pictures.h"
#include "Engine/SceneObject.h"
#include "base/Value.h"

namespace Corvane {
namespace {

// The getters return references, so their null result has to be an object that outlives the call.
const SpritePtr noSprite;

}  // namespace

const SpritePtr& AnimationDirection::GetFrame(std::size_t frame) const {
    return sprites.empty() ? noSprite : sprites[frame % sprites.size()];
}

void SpriteAnimationEvent::Fire(SceneObject& target) const {
    switch (parameterType) {
        case EventParameterType::None:
            target.Send(functionName);
            break;
        case EventParameterType::Int:
            target.Send(functionName, intParameter);
            break;
        case EventParameterType::Float:
            target.Send(functionName, floatParameter);
            break;
        case EventParameterType::Bool:
            target.Send(functionName, boolParameter);
            break;
        case EventParameterType::Object:
            target.Send(functionName, objectReferenceParameter);
            break;
    }
}

float SpriteAnimation::Duration() const {
    // Multipliers of 1, 2 and 1 at 12 fps make 4 / 12, a third of a second.
    return fps == 0 ? 1 : static_cast<float>(GetTotalFrames()) / fps;
}

std::uint32_t SpriteAnimation::Length() const {
    return directions.empty() ? 0 : static_cast<std::uint32_t>(directions.front().FrameLength());
}

int SpriteAnimation::Directions() const {
    const int stored = static_cast<int>(directions.size());
    // The first and the last stored direction, from behind and from the front, have no mirror
    // image: 5 stored directions make 8 drawn ones.
    return mirrored ? 2 * stored - 2 : stored;
}

int SpriteAnimation::GetTotalFrames() const {
    return std::accumulate(durationMultiplier.begin(), durationMultiplier.end(), 0);
}

void SpriteAnimation::ComputeNormalizedTimeFrames() const {
    normalizedTimeFrames_.assign(durationMultiplier.size(), 0);
    const auto total = static_cast<float>(GetTotalFrames());
    if (fps == 0 || total == 0) return;
    // Each start is the sum of the shares before it: multipliers 1, 2 and 1 start at 0, 0.25 and
    // 0.75.
    for (std::size_t i = 1; i < durationMultiplier.size(); i++)
        normalizedTimeFrames_[i] = normalizedTimeFrames_[i - 1] + static_cast<float>(durationMultiplier[i - 1]) / total;
}

std::uint32_t SpriteAnimation::GetFrameNumberForNormalizedTime(float normalizedTime) const {
    // The size alone tells whether the start times have been computed; later changes of values
    // within the same number of frames have no effect.
    if (normalizedTimeFrames_.size() != durationMultiplier.size()) ComputeNormalizedTimeFrames();
    // Finds the first frame that starts after the time; the one before it is showing. With starts
    // 0, 0.25 and 0.75, a time of 0.5 gives frame 1, and 1 or more gives the last frame.
    const auto begun = std::ranges::upper_bound(normalizedTimeFrames_, normalizedTime) - normalizedTimeFrames_.begin();
    return begun == 0 ? 0 : static_cast<std::uint32_t>(begun - 1);
}

int SpriteAnimation::GetDirectionIndex(float normalizedDirection, bool& flip) const {
    flip = false;
    const int stored = static_cast<int>(directions.size()), drawn = Directions();
    if (stored == 0) return 0;
    const int sector = static_cast<int>(std::nearbyint(static_cast<float>(drawn) * normalizedDirection));
    // A full turn wraps to 0. With 5 stored and 8 drawn directions, 0.75 is sector 6, which shows
    // stored direction 8 - 6 = 2 flipped. One mirrored direction makes 0 drawn ones, which must
    // not become a divisor.
    const int index = drawn == 0 ? sector : sector % drawn;
    flip = mirrored && index >= stored;
    return flip ? drawn - index : index;
}

const AnimationDirection* SpriteAnimation::Stored(int index) const {
    // Also covers an animation without directions, and the negative indices that a negative
    // direction can give.
    return index < 0 || index >= std::ssize(directions) ? nullptr : &directions[static_cast<std::size_t>(index)];
}

const SpritePtr& SpriteAnimation::GetSprite(float normalizedDirection, std::uint32_t frame, bool& flip) const {
    const AnimationDirection* direction = Stored(GetDirectionIndex(normalizedDirection, flip));
    return direction ? direction->GetFrame(frame) : noSprite;
}

void SpriteAnimation::FireEventsAtFrame(std::uint32_t frame, SceneObject& target) const {
    if (Length() > 0) frame %= Length();
    for (const SpriteAnimationEvent& event : events)
        if (event.frame == static_cast<int>(frame)) event.Fire(target);
}

std::span<const LocatorFrameData> SpriteAnimation::GetLocatorsPositions(float normalizedDirection,
                                                                        std::uint32_t frame) const {
    bool flip = false;
    const AnimationDirection* direction = Stored(GetDirectionIndex(normalizedDirection, flip));
    if (!direction || direction->sprites.empty()) return {};
    // The names are copied once, and later calls overwrite just the vectors.
    if (frameData_.empty())
        for (const Locator& locator : locators) frameData_.push_back({locator.name, {}, {}, {}});

    // The locator lists hold all directions end to end: frame 5 of direction 2, with 4 frames
    // each, is entry 1 + 2 * 4 = 9.
    std::size_t global = frame % direction->FrameLength();
    for (const AnimationDirection* before = directions.data(); before != direction; before++)
        global += before->FrameLength();
    const float x = flip ? -1.0f : 1.0f;
    for (std::size_t i = 0; i < locators.size(); i++) {
        const Vec3 pos = locators[i].GetPos(global), forward = locators[i].GetForward(global);
        const Vec3 up = locators[i].GetUp(global);
        frameData_[i].pos = {pos.x * x, pos.y, pos.z};
        // A flip mirrors x, as it does the sprite. The z of forward and up changes its sign in
        // either case, while that of the position stays.
        frameData_[i].forward = {forward.x * x, forward.y, -forward.z};
        frameData_[i].up = {up.x * x, up.y, -up.z};
    }
    return frameData_;
}

bool FromText(std::string_view text, SpriteAnimationPtr& animation) {
    const auto read = std::make_shared<SpriteAnimation>();
    std::istringstream words{std::string(text)};
    if (!(words >> read->fps)) return false;
    std::vector<SpritePtr>& sprites = read->directions.emplace_back().sprites;
    for (std::string name; words >> name;) {
        if (!Pictures::Has(name)) return false;
        sprites.push_back(Pictures::Find(name));
    }
    // Each name is one frame of equal length, so a picture is held longer by repeating its name.
    read->durationMultiplier.assign(sprites.size(), 1);
    animation = read;
    return !sprites.empty();
}

}  // namespace Corvane
