#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "Tovrenn.Contract/RPCResults.h"
#include "Tovrenn.StaticData/EntityId.h"

namespace Korrund {

struct RewardItem {
    EntityId id = 0;  // an item, a card or a currency
    std::uint32_t amount = 0;
    bool global = false;  // for analytics only
    FIELDS(RewardItem, id, amount, global)
};

struct RewardChest {
    EntityId id = 0;
    std::vector<RewardItem> items;  // what was in it
    FIELDS(RewardChest, id, items)
};

// One bundle of what the servers have granted.
struct RewardResult {
    EntityId id = 0;  // what for: an offer, a chest, a quest list, a feature
    std::vector<RewardItem> items;
    std::vector<RewardChest> chests;
    FIELDS(RewardResult, id, items, chests)
};

// An answer that brings its rewards along.
struct RewardRPCResult : RPCBoolResult {
    std::vector<RewardResult> items;
    FIELDS_FROM(RewardRPCResult, RPCBoolResult, items)

    std::optional<RewardResult> First() const { return items.empty() ? std::nullopt : std::optional(items.front()); }
};

}  // namespace Korrund
