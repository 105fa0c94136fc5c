#pragma once

#include <cstdint>
#include <memory>

#include "Tovrenn.FakeMatch/TargetTypes.h"
#include "Tovrenn.Match/model/MatchSkillData.h"
#include "base/Geometry.h"

namespace Korrund {

class MatchEntity;
class MatchPlayer;

// A skill that was started: it hits when the clock reaches skill->end. Each salvo has an entry of its own in the queue,
// with the same record.
struct ActiveSkill {
    MatchPlayer* owner = nullptr;
    // Null for spells and for the effects of a death. It may have left the match: see FakeMatch::Machine().
    MatchEntity* source = nullptr;
    MatchEntity* target = nullptr;  // null when it hits a place
    int skillSlot = 0;
    Vec2 targetPos;
    std::shared_ptr<MatchSkillData> skill;
    TargetTypes validTargets;  // targets that a chain may jump to
    float interval = 0;        // seconds, as the next
    float cooldown = 0;
    std::uint32_t chainCount = 1;  // number of targets so far, including the present one
    float levelModifier = 0;       // level of the objects that it leaves behind
    std::uint32_t level = 0;
};

// An object that will be spawned.
struct ActiveSpawn {
    double startTime = 0;
    EntityId matchObj = 0;
    Vec2 pos;
    float levelModifier = 0;
    std::uint32_t level = 0;
    MatchPlayer* owner = nullptr;
};

}  // namespace Korrund
