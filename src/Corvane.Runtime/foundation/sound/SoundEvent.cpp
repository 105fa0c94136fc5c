/*
 * Reads events.json into a table at the first SoundEvent::Find and hands out shared pointers to
 * its events. Scene text reaches Find through FromText. Each SoundCue keeps its own clips,
 * cool-down and place in the clip list, and RequestClip uses them to choose what is played next.
 */
#include "Corvane.Runtime/foundation/sound/SoundEvent.h"

#include <algorithm>
#include <map>
#include <random>

#include "Corvane.Runtime/foundation/System.h"
#include "base/DebugLogger.h"
#include "base/Error.h"
#include "base/Json.h"
#include "base/Repeatable.h"

namespace Corvane {
namespace {

std::minstd_rand& Dice() {
    static std::minstd_rand dice(FreshSeed());
    return dice;
}

// The whole list is converted before the first insertion, so an error in the file leaves the table
// empty. Of two events with one name, the first stays.
std::map<std::string, SoundEventPtr, std::less<>> ReadEvents() {
    std::map<std::string, SoundEventPtr, std::less<>> events;
    try {
        if (const auto text = ReadSoundFile("events.json"))
            for (SoundEvent& event : FromJson<std::vector<SoundEvent>>(*text))
                if (!events.try_emplace(event.name, std::make_shared<SoundEvent>(event)).second)
                    LOG_WARNING("two sound events have the name " + event.name);
    } catch (const Error& error) {
        DebugLogger::LogException(Error(std::string("events.json: ") + error.what()));
    }
    return events;
}

}  // namespace

RECORD(SoundCue)
RECORD(SoundEvent)

void SoundCue::Load() {
    if (clips_.empty())
        for (const std::string& clip : soundClips) clips_.push_back(SoundClip::Find(clip));
}

SoundClipPtr SoundCue::RequestClip() {
    const double now = System::Time();
    if (soundClips.empty() || now - lastCall_ < currentCooldown_) return nullptr;
    // A refused request returns before this line, so repeated requests don't prolong the
    // cool-down.
    lastCall_ = now;
    // The distribution needs an upper bound that isn't below the lower one: a minimum of 2 with
    // the default maximum of 0 gives 2 seconds.
    currentCooldown_ = std::uniform_real_distribution(cooldownMin, std::max(cooldownMin, cooldownMax))(Dice());
    // Fills clips_ if Load hasn't run yet; with an empty list, size() - 1 below would wrap around.
    Load();
    if (randomize) return clips_[std::uniform_int_distribution<std::size_t>(0, clips_.size() - 1)(Dice())];
    return clips_[index_++ % clips_.size()];
}

bool SoundEvent::HasClip() const {
    return std::ranges::any_of(cues, [](const SoundCue& cue) { return !cue.soundClips.empty(); });
}

SoundEventPtr SoundEvent::Find(std::string_view name) {
    static const auto events = ReadEvents();
    const auto found = events.find(name);
    if (found == events.end()) {
        LOG_WARNING("no sound event " + std::string(name));
        return nullptr;
    }
    for (SoundCue& cue : found->second->cues) cue.Load();
    return found->second;
}

bool FromText(std::string_view text, SoundEventPtr& event) {
    event = SoundEvent::Find(text);
    return true;  // the text is accepted, because a missing sound must not stop a screen
}

}  // namespace Corvane
