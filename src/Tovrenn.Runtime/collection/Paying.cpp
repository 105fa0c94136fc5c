/*
 * Checks a price against the player's balance before a payment goes ahead. MissingFor works out
 * the shortfall, and WhenAffordable either calls `pay` or shows the missing amount in an alert; it
 * deducts nothing itself.
 */
#include "Tovrenn.Runtime/collection/Paying.h"

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Tovrenn.Runtime/core/IPlayerManager.h"
#include "Tovrenn.Runtime/core/ISession.h"
#include "Tovrenn.Runtime/core/MetaData.h"
#include "Tovrenn.Runtime/core/ScreenContext.h"
#include "Tovrenn.Runtime/ui/FloatingAlert.h"
#include "Tovrenn.Runtime/ui/UIConfiguration.h"
#include "base/Format.h"

namespace Korrund {
namespace {

// Zero or less means that he can pay: a price of 100 with 250 gems gives -150.
std::int64_t MissingFor(const ShopPrice& price, const MetaPlayerData& player) {
    const std::int64_t wanted = price.Quantity;
    switch (price.Currency) {
        case Currency::Gems:
            return wanted - player.gems;
        case Currency::Gold:
            return wanted - player.gold;
        case Currency::HToken:
            return wanted - player.heroTokens;
        // Other currencies count as affordable, so `pay` runs without a check.
        default:
            return 0;
    }
}

}  // namespace

void WhenAffordable(const ScreenContext& context, const ShopPrice& price, const std::function<void()>& pay) {
    const MetaPlayerData* player = context.Session().playerManager()->GetPlayerData();
    if (!player) return;
    const std::int64_t missing = MissingFor(price, *player);
    // With 120 gold and a price of 300, the alert names 180.
    if (missing <= 0) return pay();
    FloatingAlert::ShowError(Corvane::Format(Corvane::Localisation::GetLocaleText("gui", "price_missing"),
                                             UIConfiguration::FormatCost(static_cast<int>(missing), price.Currency)));
}

}  // namespace Korrund
