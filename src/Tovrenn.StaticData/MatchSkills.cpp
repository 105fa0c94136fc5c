/*
 * Applies RECORD to the skill records whose fields the header lists.
 */
#include "Tovrenn.StaticData/MatchSkills.h"

namespace Korrund {

RECORD(GMatchSkillAttribute)
RECORD(TargetModifier)
RECORD(GMatchSkill)
RECORD(GMatchAreaSkill)
RECORD(GMatchChainTable)
RECORD(GMatchChainSkill)

}  // namespace Korrund
