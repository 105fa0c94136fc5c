#include "clientdll/Pushes.h"

#include <algorithm>

#include "clientdll/World.h"
#include "clientdll/population/Population.h"

namespace Korrund {

// The recent pushes to a player. Each phone remembers the last one that it has delivered, so all phones of the player
// get them.
struct Inbox {  // by the player's dbid
    std::vector<StoredPush> pushes;
    FIELDS(Inbox, pushes)
};
RECORD(StoredPush)
RECORD(Inbox)

namespace {

constexpr double PushKeptSeconds = 120;

}  // namespace

void PushTo(World& world, const std::string& dbid, std::string name, std::string json) {
    if (!world.players.Has(dbid) || FindInhabitant(world, dbid)) return;
    std::vector<StoredPush>& pushes = world.All<Inbox>().Add(dbid).pushes;
    const std::uint64_t number = pushes.empty() ? 1 : pushes.back().number + 1;
    const Time now = world.Now();
    std::erase_if(pushes, [&](const StoredPush& push) { return Time{push.time}.AddSeconds(PushKeptSeconds) < now; });
    pushes.push_back({number, now.milliseconds, std::move(name), std::move(json)});
}

std::vector<StoredPush> PushesAfter(World& world, const std::string& dbid, std::uint64_t number) {
    const Inbox* inbox = world.All<Inbox>().Peek(dbid);
    if (!inbox) return {};
    return {std::ranges::upper_bound(inbox->pushes, number, {}, &StoredPush::number), inbox->pushes.end()};
}

bool IsNeeded(World& world, const StoredPush& push) {
    return std::ranges::all_of(Registered<PushCondition>::All(), [&](const PushCondition& condition) {
        return condition.name != push.name || condition.isNeeded(world, push.json);
    });
}

}  // namespace Korrund
