#pragma once

#include <cstdint>
#include <string>

#include "Tovrenn.Contract/Rpc.h"

// Requests for collecting rewards of the pass are in Quests.h.

namespace Korrund {

struct WarPassBody {
    std::string id;  // of the pass
    FIELDS(WarPassBody, id)
};

struct BuyWarPassBody {
    static constexpr std::int32_t RunningDeal = 0, RegularPrice = -1;
    std::string id;
    std::int32_t deal = RegularPrice;
    FIELDS(BuyWarPassBody, id, deal)
};

struct WarChestResult {
    std::int32_t idx = -1;  // level of the waiting chest, from 0
    FIELDS(WarChestResult, idx)
};

namespace Requests {

inline constexpr Rpc<BuyWarPassBody, RPCBoolResult> BuyWarPass{
    {.name = "BuyWarPass", .success = "true", .isAwaited = true}};
inline constexpr Rpc<WarPassBody, RPCBoolResult> SkipWarPassStep{
    {.name = "SkipWarPassStep", .success = "true", .isAwaited = true}};
inline constexpr Rpc<WarPassBody, WarChestResult> GetWarChestReward{
    {.name = "GetWarChestReward",
     .success = std::nullopt,
     .isQuiet = true,
     .blanks = {.first = " ", .afterColon = "", .last = " "}}};

}  // namespace Requests
}  // namespace Korrund
