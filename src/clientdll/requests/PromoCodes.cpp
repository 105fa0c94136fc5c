/*
 * Lets a player redeem a promotion code for rewards. The codes come from the server's numbers, and
 * a record under the player's dbid holds those he has used. RedeemCode checks the code against
 * both before it gives anything.
 */
#include <algorithm>

#include "Tovrenn.Contract/requests/Shop.h"
#include "clientdll/CatchUp.h"
#include "clientdll/Player.h"
#include "clientdll/Request.h"
#include "clientdll/ServerNumbers.h"
#include "clientdll/World.h"
#include "clientdll/economy/Giving.h"

namespace Korrund {

struct PromoCode {
    std::string code;          // in lower case
    // The last day still counts: with lastDay 100, the code works on day 100 and is expired on day
    // 101.
    std::int64_t lastDay = 0;  // days since 1970
    std::vector<RewardItem> rewards;
    FIELDS(PromoCode, code, lastDay, rewards)
};
RECORD(PromoCode)

struct PromoCodeNumbers {
    static constexpr auto Section = "promotion";
    std::vector<PromoCode> codes;
    FIELDS(PromoCodeNumbers, codes)
};
RECORD(PromoCodeNumbers)

struct RedeemedCodes {
    std::vector<std::string> codes;
    FIELDS(RedeemedCodes, codes)
};
RECORD(RedeemedCodes)

namespace {

PromoCodeResponse CodeIs(std::string error) {
    PromoCodeResponse answer;
    answer.result.text = "false";
    answer.error = std::move(error);
    return answer;
}

Reply<PromoCodeResponse> RedeemCode(Call& call, const RedeemCodeBody& body) {
    const std::vector<PromoCode>& codes = ServerNumbers<PromoCodeNumbers>().codes;
    const auto code = std::ranges::find(codes, body.code, &PromoCode::code);
    if (code == codes.end()) return CodeIs("invalid");
    std::vector<std::string>& redeemed = call.world.All<RedeemedCodes>().Add(call.Me().document.dbid).codes;
    // Tested before the date, so a player who has used a code is told so even after it expired.
    if (std::ranges::count(redeemed, body.code)) return CodeIs("used");
    if (Today(call.world) > code->lastDay) return CodeIs("expired");
    // Noted after all the checks, so a refused code isn't used up.
    redeemed.push_back(body.code);
    PromoCodeResponse answer;
    answer.items = {Give(call.world, call.Me(), 0, code->rewards)};
    return answer;
}
REQUEST(RedeemCode)

}  // namespace
}  // namespace Korrund
