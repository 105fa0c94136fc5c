#pragma once

#include "Tovrenn.Contract/Rpc.h"
#include "Tovrenn.StaticData/EntityId.h"

namespace Korrund {

struct RequestTrainingBody {
    std::int32_t diff = 0;
    std::optional<EntityId> hero, skin;  // replace those of the active deck
    FIELDS(RequestTrainingBody, diff, hero, skin)
};

struct RequestSpectateBody {
    std::string type;                                  // "Random", "Match", "Player" or "Clan"
    std::optional<std::int32_t> minmedals, maxmedals;  // for a random match
    std::optional<bool> pvponly;
    std::optional<std::uint64_t> instance;  // identifies one match, together with its server
    std::optional<std::string> srvguid;
    std::optional<std::string> id;  // identifier of the player or the clan
    FIELDS(RequestSpectateBody, type, minmedals, maxmedals, pvponly, instance, srvguid, id)
};

// An order for the hero.
struct MatchRPCBody {
    static constexpr std::int32_t Move = 1, Attack = 2;

    std::int32_t rpc = 0;
    std::optional<float> posx, posy;  // destination
    std::optional<std::uint64_t> id;  // target of an attack
    FIELDS(MatchRPCBody, rpc, posx, posy, id)
};
struct MatchRPCResult {
    std::uint32_t result = 0;  // 1: accepted
    FIELDS(MatchRPCResult, result)
};

struct TeamRPCBody {
    std::int32_t rpc = 3;
    std::string msg;  // base 64
    FIELDS(TeamRPCBody, rpc, msg)
};

namespace Requests {

inline constexpr Rpc<RequestTrainingBody> RequestTraining{{.name = "RequestTraining", .isAwaited = true}};
inline constexpr Rpc<MatchRPCBody, MatchRPCResult> MatchRPC{
    {.name = "MatchRPC", .success = "1", .allowMultiple = true, .isQuiet = true, .blanks = {.afterColon = ""}}};

inline constexpr RpcNotice<NoBody> OptInKiMatch{.name = "OptInKiMatch", .isQuiet = true};
inline constexpr RpcNotice<NoBody> Request2Vs2{.name = "Request2Vs2"};
inline constexpr RpcNotice<RequestSpectateBody> RequestSpectate{.name = "RequestSpectate"};
inline constexpr RpcNotice<TeamRPCBody> TeamRPC{.name = "TeamRPC", .isQuiet = true, .blanks = {.afterColon = ""}};

}  // namespace Requests

namespace Pushes {

inline constexpr RpcPush<std::string> TeamMsg{"TeamMsg"};  // the `msg` of the teammate's TeamRPC

}  // namespace Pushes
}  // namespace Korrund
