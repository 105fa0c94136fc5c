#pragma once

#include <string_view>

#include "base/Value.h"

namespace Corvane {

// Records events with parameters, and properties of the player, in services.log. Nothing is recorded before the player
// has agreed.
class AnalyticsManager {
public:
    static constexpr const char* EventLogin = "login";
    static constexpr const char* EventTutorialComplete = "tutorial_complete";
    static constexpr const char* EventViewItem = "view_item";
    static constexpr const char* ParameterCurrency = "currency";
    static constexpr const char* ParameterItemId = "item_id";
    static constexpr const char* ParameterPrice = "price";
    static constexpr const char* ParameterQuantity = "quantity";
    static constexpr const char* ParameterTransactionId = "transaction_id";
    static constexpr const char* ParameterVirtualCurrencyName = "virtual_currency_name";

    static void SetAnalyticsCollectionEnabled(bool enabled);
    static void SetUserId(std::string_view userId);
    static void SetUserProperty(std::string_view name, std::string_view property);  // an empty `property` removes it

    // Parameters must be numbers or texts; others are logged and left out.
    static void LogEvent(std::string_view name, const Params& parameters = {});
    static void LogEvent(std::string_view name, std::string_view parameterName, Value parameterValue);

    static void Reset();  // for tests
};

}  // namespace Corvane
