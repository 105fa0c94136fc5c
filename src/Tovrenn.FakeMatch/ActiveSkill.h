#pragma once

#include <cstdint>
#include <memory>

#include "Tovrenn.FakeMatch/TargetTypes.h"
#include "Tovrenn.Match/model/MatchSkillData.h"
#include "base/Geometry.h"

namespace Korrund {

class MatchEntity;
class MatchPlayer;

// A skill on its way: it hits when the clock reaches skill->end. Salvos are queued once each and share the record.
struct ActiveSkill {
    MatchPlayer* owner = nullptr;
    MatchEntity* source = nullptr;  // none for what falls from the sky or is left by the dead
    MatchEntity* target = nullptr;  // none for what hits a place
    int skillSlot = 0;
    Corvane::Vec2 targetPos;
    std::shared_ptr<MatchSkillData> skill;
    TargetTypes validTargets;  // whom a chain may jump to
    float interval = 0;        // seconds, as the next
    float cooldown = 0;
    std::uint32_t chainCount = 1;  // targets so far, with this one
    float levelModifier = 0;       // of what it leaves behind
    std::uint32_t level = 0;
};

// An object that will appear.
struct ActiveSpawn {
    double startTime = 0;
    EntityId matchObj = 0;
    Corvane::Vec2 pos;
    float levelModifier = 0;
    std::uint32_t level = 0;
    MatchPlayer* owner = nullptr;
};

}  // namespace Korrund
