/*
 * Applies RECORD to the shop's bodies and answers, including those for codes, daily rewards and
 * advertisements.
 */
#include "Tovrenn.Contract/requests/Shop.h"

namespace Korrund {

RECORD(ShopBuyOfferResultData)
RECORD(ShopBuyFixedBody)
RECORD(ShopBuyFixedResponse)
RECORD(ConsumeDailyRewardBody)
RECORD(ResourceAmountBody)
RECORD(GetGemsForNumResourceResponse)
RECORD(AdOfferResult)
RECORD(RedeemCodeBody)
RECORD(PromoCodeResponse)
RECORD(AdRewardData)
RECORD(AdRewardedResponse)

}  // namespace Korrund
