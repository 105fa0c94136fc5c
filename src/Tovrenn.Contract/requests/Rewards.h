#pragma once

#include "Tovrenn.Contract/RewardResult.h"
#include "Tovrenn.Contract/Rpc.h"

namespace Korrund {

inline constexpr int FreeChestSlot = 4;  // the slots before it hold chests from won matches

// A value of the unlock queue, which has one entry for each chest slot: smaller values unlock earlier.
inline constexpr std::uint32_t NotQueued = 0xFFFFFFFF;

struct ChestSlotBody {
    std::int32_t slot = -1;  // -1: no slot
    FIELDS(ChestSlotBody, slot)
};

struct DeleteMailBody {
    std::optional<bool> mint;  // the player's answer to a mail with a question
    std::int32_t idx = 0;
    FIELDS(DeleteMailBody, mint, idx)
};

namespace Pushes {

// Granted rewards. They never stand in a request's result, but follow it as this push.
inline constexpr RpcPush<std::vector<RewardResult>> ItemsResult{"ItemsResult"};
inline constexpr RpcPush<> UnlockRewardSucceed{"UnlockRewardSucceed"};
inline constexpr RpcPush<> UnlockRewardFailed{"UnlockRewardFailed"};
inline constexpr RpcPush<> ConsumeRewardSucceed{"ConsumeRewardSucceed"};
inline constexpr RpcPush<> ConsumeRewardFailed{"ConsumeRewardFailed"};
inline constexpr RpcPush<> PayRewardConsumeFailed{"PayRewardConsumeFailed"};

}  // namespace Pushes

namespace Requests {

inline constexpr Rpc<std::vector<std::uint32_t>> EditRewardQueue{
    {.name = "EditRewardQueue", .success = "Success", .anyCase = true}};
inline constexpr Rpc<NoBody> ConsumeGoldMine{{.name = "ConsumeGoldMine"}};
inline constexpr Rpc<NoBody, RewardRPCResult> ConsumeSeason{
    {.name = "ConsumeSeason", .success = "true", .isAwaited = true}};
inline constexpr Rpc<DeleteMailBody> DeleteMail{{.name = "DeleteMail", .success = "true"}};

// Sent by the library for UnlockMetaReward and ConsumeMetaReward.
inline constexpr RpcNotice<ChestSlotBody> UnlockReward{.name = "UnlockReward",
                                                       .refusedAs = Pushes::UnlockRewardFailed.name};
inline constexpr RpcNotice<ChestSlotBody> ConsumeReward{.name = "ConsumeReward",
                                                        .refusedAs = Pushes::ConsumeRewardFailed.name};
inline constexpr RpcNotice<ChestSlotBody> PayRewardConsume{.name = "PayRewardConsume",
                                                           .refusedAs = Pushes::PayRewardConsumeFailed.name,
                                                           .blanks = {.first = " ", .afterColon = ""}};
// The body is the data that the game gave the advertising service for the servers. It is accepted also when the video
// brings nothing.
inline constexpr Rpc<RawJson> AdVideoWatched{{.name = "AdVideoWatched", .allowMultiple = true, .isQuiet = true}};

}  // namespace Requests
}  // namespace Korrund
