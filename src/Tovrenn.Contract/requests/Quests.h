#pragma once

#include <cstdint>
#include <string>

#include "Tovrenn.Contract/Rpc.h"

namespace Korrund {

struct ConsumeQuestBody {
    std::string guid;
    FIELDS(ConsumeQuestBody, guid)
};

struct SkipQuestBody {
    std::string guid;
    bool pay = false;  // the player accepts a price in gems
    FIELDS(SkipQuestBody, guid, pay)
};

struct ConsumeQuestResultData : RPCBoolResult {
    std::string guid;
    FIELDS_FROM(ConsumeQuestResultData, RPCBoolResult, guid)
};

struct ConsumeWarPassStepBody {
    std::string id;  // of the pass
    std::int32_t step = 0;
    bool paid = false;  // collects the premium reward instead of the free one
    FIELDS(ConsumeWarPassStepBody, id, step, paid)
};

struct ConsumeWarPassChestBody {
    std::string id;  // of the pass
    FIELDS(ConsumeWarPassChestBody, id)
};

namespace Requests {

inline constexpr Rpc<SkipQuestBody, ConsumeQuestResultData> SkipQuest{
    {.name = "SkipQuest", .success = "true", .isQuiet = true, .isAwaited = true}};

// After success, the reward follows as the push "ItemsResult".
inline constexpr Rpc<ConsumeQuestBody, ConsumeQuestResultData> ConsumeQuest{
    {.name = "ConsumeQuest", .success = "true", .isQuiet = true, .isAwaited = true}};
inline constexpr Rpc<NoBody, RPCBoolResult> ConsumeDailyBonus{{.name = "ConsumeDailyBonus", .success = "true"}};
inline constexpr Rpc<ConsumeWarPassStepBody, RPCBoolResult> ConsumeWarPassStep{
    {.name = "ConsumeWarPassStep", .success = "true", .isAwaited = true}};
inline constexpr Rpc<ConsumeWarPassChestBody, RPCBoolResult> ConsumeWarPassChest{
    {.name = "ConsumeWarPassChest", .success = "true", .isAwaited = true}};

}  // namespace Requests
}  // namespace Korrund
