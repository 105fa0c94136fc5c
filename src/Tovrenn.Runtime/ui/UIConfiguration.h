#pragma once

#include <cstdint>
#include <string>

#include "Tovrenn.StaticData/EntityId.h"
#include "Tovrenn.StaticData/Enums.h"
#include "Tovrenn.StaticData/ShopPrice.h"
#include "base/Geometry.h"
#include "base/Time.h"

namespace Korrund {

// Formats times, prices and amounts in the same way on all screens. The texts include pictures of the currencies.
class UIConfiguration {
public:
    using ShopPrice = Korrund::ShopPrice;

    // Returns the two largest units, "2d 5h", or "2 5" without symbols. "-" when the time is over.
    static std::string GetFormatedTimeSpan(std::int64_t milliseconds, bool withSymbols = true);
    static std::string GetFormatedTime(Time time);  // time of day on the device
    static std::string FormatLocalDate(Time time);  // returns "Today", "Yesterday" or the full date

    static std::string FormatQuantity(int quantity);
    static std::string FormatCardQuantity(int quantity, RarityMode rarity);
    static std::string FormatCost(int price, Currency currency);  // `price` in hundredths for real money

    // `type`: the servers' type of a resource.
    static std::string FormatResource(std::int64_t value, std::int64_t type);
    static std::string FormatResourceById(std::int64_t value, EntityId id);
    static int GetResourceIndexFromId(EntityId id);  // INT_MAX when the item isn't a resource

    static constexpr int ColorCount = 20;
    static Color GetColor(int index);  // for clan badges; the first one for an invalid index
};

}  // namespace Korrund
