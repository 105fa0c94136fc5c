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

// A message for any player: it reaches every phone on which he is logged in now, and is lost where there is none. What
// must not be lost belongs into his document or his mailbox.
void PushTo(World& world, const std::string& dbid, std::string name, std::string json);

template <class Payload>
void PushTo(World& world, const std::string& dbid, const RpcPush<Payload>& push,
            const std::type_identity_t<Payload>& payload = {}) {
    PushTo(world, dbid, std::string(push.name), Corvane::ToJson(payload));
}

struct StoredPush {
    std::uint64_t number = 0;  // counts from 1 for each player
    std::int64_t time = 0;     // milliseconds since 1970
    std::string name, json;
    FIELDS(StoredPush, number, time, name, json)
};

// Those of the last minutes that came after the one with that number, in order.
std::vector<StoredPush> PushesAfter(World& world, const std::string& dbid, std::uint64_t number);

// PUSH_CONDITION(UpdateChatMessage, IsOld) asks `bool IsOld(World&, const std::string& json)` for each phone, just
// after that phone's document has been brought up to date: whether it still needs such a push.
struct PushCondition {
    std::string_view name;
    bool (*isNeeded)(World& world, const std::string& json);
};
#define PUSH_CONDITION(push, function) \
    static const ::Korrund::Registered<::Korrund::PushCondition> condition##push({Pushes::push.name, function});

bool IsNeeded(World& world, const StoredPush& push);

}  // namespace Korrund
