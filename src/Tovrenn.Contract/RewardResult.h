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
    std::vector<RewardItem> items;  // contents of a chest
    FIELDS(RewardChest, id, items)
};

// Rewards that the servers have granted for one thing.
struct RewardResult {
    EntityId id = 0;  // the reason: an offer, a chest, a quest list, a feature
    std::vector<RewardItem> items;
    std::vector<RewardChest> chests;
    FIELDS(RewardResult, id, items, chests)
};

// A result that contains its rewards.
struct RewardRPCResult : RPCBoolResult {
    std::vector<RewardResult> items;
    FIELDS_FROM(RewardRPCResult, RPCBoolResult, items)

    std::optional<RewardResult> First() const { return items.empty() ? std::nullopt : std::optional(items.front()); }
};

}  // namespace Korrund
