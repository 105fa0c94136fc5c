#pragma once

#include <string>

#include "Tovrenn.Contract/RewardResult.h"
#include "Tovrenn.Contract/Rpc.h"

namespace Korrund {

// Restricts the shop to the offers of one occurrence of an event.
struct EventFilter {
    std::string eventid;  // its guid
    FIELDS(EventFilter, eventid)
};

struct ConsumeEventRewardBody {
    std::string guid;
    bool paid = false;  // collects the next reward of the event's pass instead of the next free one
    FIELDS(ConsumeEventRewardBody, guid, paid)
};

struct ConsumeEventChestBody {
    std::string guid;
    FIELDS(ConsumeEventChestBody, guid)
};

struct CollectEventRewardResponse : RewardRPCResult {
    std::string guid;
    bool paid = false;
    FIELDS_FROM(CollectEventRewardResponse, RewardRPCResult, guid, paid)
};

struct RequestEventBody {
    std::string uuid;  // the event's guid
    FIELDS(RequestEventBody, uuid)
};

namespace Requests {

inline constexpr Rpc<ConsumeEventRewardBody, CollectEventRewardResponse> ConsumeEventReward{
    {.name = "ConsumeEventReward", .success = "true", .isAwaited = true}};
inline constexpr Rpc<ConsumeEventChestBody, CollectEventRewardResponse> ConsumeEventChest{
    {.name = "ConsumeEventChest", .success = "true", .isAwaited = true}};

// The application's state changes to "requestmatch", then to "match" or, after a refusal, back to "lobby".
inline constexpr RpcNotice<RequestEventBody> RequestEvent{.name = "RequestEvent"};

}  // namespace Requests
}  // namespace Korrund
