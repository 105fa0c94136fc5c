/*
 * Pairs a quantity with its currency, as PriceOf returns it.
 */
#pragma once

#include "Tovrenn.StaticData/Enums.h"

namespace Korrund {

struct ShopPrice {
    int Quantity = 0;
    Korrund::Currency Currency{};
};

}  // namespace Korrund
