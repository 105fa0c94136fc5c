#pragma once

#include <cstdint>
#include <string>
#include <type_traits>
#include <vector>

#include "Tovrenn.Contract/Rpc.h"
#include "base/Json.h"
#include "clientdll/Registered.h"

namespace Korrund {

class World;

// Sends a push to any player. It reaches every phone on which he is logged in now, and is lost otherwise. Use his
// document or his mailbox for messages that must not be lost.
void PushTo(World& world, const std::string& dbid, std::string name, std::string json);

template <class Payload>
void PushTo(World& world, const std::string& dbid, const RpcPush<Payload>& push,
            const std::type_identity_t<Payload>& payload = {}) {
    PushTo(world, dbid, std::string(push.name), ToJson(payload));
}

struct StoredPush {
    std::uint64_t number = 0;  // counts from 1 for each player
    std::int64_t time = 0;     // milliseconds since 1970
    std::string name, json;
    FIELDS(StoredPush, number, time, name, json)
};

// The pushes of the last minutes with higher numbers than that, in order.
std::vector<StoredPush> PushesAfter(World& world, const std::string& dbid, std::uint64_t number);

// PUSH_CONDITION(UpdateChatMessage, IsOld) calls `bool IsOld(World&, const std::string& json)` before such a push is
// delivered to a phone whose document is up to date. If it returns false, the push is dropped.
struct PushCondition {
    std::string_view name;
    bool (*isNeeded)(World& world, const std::string& json);
};
#define PUSH_CONDITION(push, function) \
    static const ::Korrund::Registered<::Korrund::PushCondition> condition##push({Pushes::push.name, function});

bool IsNeeded(World& world, const StoredPush& push);

}  // namespace Korrund
