// Buying missing gold with gems.

#include "Tovrenn.Contract/requests/Shop.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "clientdll/Player.h"
#include "clientdll/Request.h"
#include "clientdll/ServerNumbers.h"
#include "clientdll/economy/Giving.h"

namespace Korrund {

// The rate at which gems buy gold, read from its own section of the server's numbers. It must not
// be 0, since GemsFor divides by it.
struct ConversionNumbers {
    static constexpr auto Section = "conversion";
    std::int32_t goldPerGem = 1;
    FIELDS(ConversionNumbers, goldPerGem)
};
RECORD(ConversionNumbers)

namespace {

std::int32_t GemsFor(const ResourceAmountBody& wanted) {
    if (wanted.resource != "Gold" || wanted.amount < 1) throw Refusal("only gold is sold for gems, and at least one");
    // Rounds up without adding to the amount, which could overflow. At 100 gold per gem, 100 gold
    // cost 1 gem and 101 cost 2.
    return (wanted.amount - 1) / ServerNumbers<ConversionNumbers>().goldPerGem + 1;
}

Reply<GetGemsForNumResourceResponse> GetGemsForNumResource(Call&, const ResourceAmountBody& wanted) {
    return GetGemsForNumResourceResponse{GemsFor(wanted)};
}
REQUEST(GetGemsForNumResource)

Reply<> ConvertGemsToResource(Call& call, const ResourceAmountBody& wanted) {
    // The price comes from GemsFor, as in the quote, so both agree.
    Take(call.world, call.Me(), StaticDataManager::GemsId, GemsFor(wanted));
    Give(call.world, call.Me(), StaticDataManager::GoldId, wanted.amount);
    return Accepted();
}
REQUEST(ConvertGemsToResource)

}  // namespace
}  // namespace Korrund
