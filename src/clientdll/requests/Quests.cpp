/*
 * Collects a finished quest or exchanges one for another. Both handlers leave the quest itself to
 * the economy's quest functions and echo its guid to the phone. SkipQuest first settles how the
 * exchange is paid for: by the free reroll if it is due, else with gems.
 */
#include "Tovrenn.Contract/requests/Quests.h"

#include "Tovrenn.Contract/QuestRules.h"
#include "Tovrenn.StaticData/Economy.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "clientdll/Player.h"
#include "clientdll/Request.h"
#include "clientdll/World.h"
#include "clientdll/economy/Giving.h"
#include "clientdll/economy/Quests.h"

namespace Korrund {
namespace {

Reply<ConsumeQuestResultData> ConsumeQuest(Call& call, const ConsumeQuestBody& body) {
    call.Announce(CollectQuest(call.world, call.Me(), body.guid));
    return ConsumeQuestResultData{{}, body.guid};
}
REQUEST(ConsumeQuest)

// The servers' clock decides whether it is free, whatever price the phone offers.
Reply<ConsumeQuestResultData> SkipQuest(Call& call, const SkipQuestBody& body) {
    Player& me = call.Me();
    // Using the free reroll stores its time in milliseconds. A paid one leaves questskip alone, so
    // paying doesn't postpone the next free one.
    if (NextFreeReroll(me.document) <= call.world.Now())
        me.document.questskip = static_cast<std::uint64_t>(call.world.Now().milliseconds);
    else if (body.pay)
        Take(call.world, me, StaticDataManager::GemsId, StaticDataManager::GetInitialTransaction()->questSkipPrice);
    else
        return Refused();
    // Reached only after the free reroll was noted or the gems were taken; a refusal leaves the
    // quest as it was.
    ExchangeQuest(call.world, me, body.guid);
    return ConsumeQuestResultData{{}, body.guid};
}
REQUEST(SkipQuest)

}  // namespace
}  // namespace Korrund
