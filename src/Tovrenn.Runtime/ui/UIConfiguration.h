#pragma once

#include <cstdint>
#include <string>

#include "Tovrenn.Runtime/core/ShopPrice.h"
#include "Tovrenn.StaticData/EntityId.h"
#include "Tovrenn.StaticData/Enums.h"
#include "base/Geometry.h"
#include "base/Time.h"

namespace Korrund {

// How all screens write times, prices and amounts. The texts hold pictures of the currencies.
class UIConfiguration {
public:
    using ShopPrice = Korrund::ShopPrice;

    // The two largest units, "2d 5h"; without symbols "2 5". "-" for a time that has run out.
    static std::string GetFormatedTimeSpan(std::int64_t milliseconds, bool withSymbols = true);
    static std::string GetFormatedTime(Corvane::Time time);  // of the clock on the wall
    static std::string FormatLocalDate(Corvane::Time time);  // "Today", "Yesterday" or the whole date

    static std::string FormatQuantity(int quantity);
    static std::string FormatCardQuantity(int quantity, RarityMode rarity);
    static std::string FormatCost(int price, Currency currency);  // premium prices in hundredths

    // An amount of one of the resources that the servers count by these types.
    static std::string FormatResource(std::int64_t value, std::int64_t type);
    static std::string FormatResourceById(std::int64_t value, EntityId id);
    static int GetResourceIndexFromId(EntityId id);  // the largest int for an item that is no resource

    static constexpr int ColorCount = 20;
    static Corvane::Color GetColor(int index);  // of the palette for clan badges; the first one for any other index
};

}  // namespace Korrund
