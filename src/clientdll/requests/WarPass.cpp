/*
 * Serves the war pass: taking the rewards of its steps, skipping a step for gems, buying the paid
 * row and opening the chest at its end. RunningPass and EndedPass find the pass by the id that the
 * phone sends and yield null if it doesn't match. Steps can be taken from the running pass or the
 * one before it, skipping and buying need the running one, and the chest needs the ended one.
 */
#include "Tovrenn.Contract/requests/WarPass.h"

#include <algorithm>

#include "Tovrenn.Contract/PassRules.h"
#include "Tovrenn.Contract/requests/Quests.h"
#include "Tovrenn.StaticData/Economy.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "Tovrenn.StaticData/WarPass.h"
#include "clientdll/Player.h"
#include "clientdll/Request.h"
#include "clientdll/World.h"
#include "clientdll/economy/Giving.h"
#include "clientdll/economy/WarPass.h"

namespace Korrund {
namespace {

using Data = StaticDataManager;

// The previous pass, if it has that id.
WarPassData* EndedPass(Call& call, const std::string& id) {
    std::vector<WarPassData>& passes = call.Me().document.warpass;
    // The last entry is the newest pass, so the previous one is second to last, and a list of one
    // has none.
    WarPassData* previous = passes.size() < 2 ? nullptr : &passes[passes.size() - 2];
    return previous && previous->id == id ? previous : nullptr;
}

WarPassData* RunningPass(Call& call, const std::string& id) {
    WarPassData& pass = CurrentPass(call.world, call.Me());
    return pass.id == id ? &pass : nullptr;
}

// Returns the level as an index into the chest's levels, or -1 if there is no pass or it wasn't
// bought.
int WaitingChestLevel(const WarPassData* pass) {
    return pass && IsBought(*pass) ? WarChestLevelOf(*pass) : -1;
}

// The league is the one stored with the step or the pass, not the player's present one, so a late
// claim doesn't change which chest he gets.
void Grant(Call& call, StepReward reward, EntityId league) {
    const EntityId item = StaticDataManager::GetChestForLeague(reward.item, league);
    call.Announce(Give(call.world, call.Me(), item, reward.count));
}

Reply<RPCBoolResult> ConsumeWarPassStep(Call& call, const ConsumeWarPassStepBody& body) {
    WarPassData* pass = RunningPass(call, body.id);
    if (!pass) pass = EndedPass(call, body.id);
    const GWarPass* rules = RulesOf(pass);
    const auto index = static_cast<std::size_t>(body.step);
    // A negative step turns into a huge index and is refused here. The index must fit both lists:
    // with 5 steps reached out of 30 rewards, 0 to 4 are valid.
    if (!rules || index >= std::min(pass->steps.size(), rules->GetRewardTable().size())) return Refused();
    WarPassStep& step = pass->steps[index];
    const StepReward reward = RewardIn(rules->GetRewardTable()[index], step.tier, body.paid);
    // A reference into the stored step, so setting it below marks the reward as taken. The free
    // and the paid reward are marked separately.
    bool& isTaken = body.paid ? step.paid : step.free;
    if (isTaken || (body.paid && !IsBought(*pass)) || !IsSet(reward.item)) return Refused();
    isTaken = true;
    Grant(call, reward, step.league);
    return RPCBoolResult();
}
REQUEST(ConsumeWarPassStep)

Reply<RPCBoolResult> SkipWarPassStep(Call& call, const WarPassBody& body) {
    const WarPassData* pass = RunningPass(call, body.id);
    const GWarPass* rules = RulesOf(pass);
    const auto* config = Data::GetEntityComponent<GWarPassConfig>(Data::GetInitialTransaction()->warPassConfig);
    if (!rules || !config || !config->enableSkipTiers || pass->steps.size() >= rules->GetRewardTable().size())
        return Refused();
    // The next step is the first one not reached. If 3 steps are reached, row 3 needs 50 tokens
    // and he has 42, then 8 are given.
    const int missing = rules->GetRewardTable()[pass->steps.size()].tokens - pass->tokens;
    Take(call.world, call.Me(), Data::GemsId, rules->GetSkipTierPrice());
    Give(call.world, call.Me(), Data::BTokenId, missing);
    return RPCBoolResult();
}
REQUEST(SkipWarPassStep)

Reply<RPCBoolResult> BuyWarPass(Call& call, const BuyWarPassBody& body) {
    WarPassData* pass = RunningPass(call, body.id);
    const GWarPass* rules = RulesOf(pass);
    if (!rules || IsBought(*pass)) return Refused();
    int price = rules->GetPrice();
    if (body.deal != BuyWarPassBody::RegularPrice) {
        const std::optional<PassDeal> deal = RunningDeal(*pass, call.world.Now());
        // A deal must be running now and be the one asked for; any other value of deal is refused,
        // not charged at the regular price.
        if (!deal || body.deal != BuyWarPassBody::RunningDeal) return Refused();
        price = deal->price;
    }
    // A purchase time is what marks the pass as bought.
    pass->bought = {call.world.Now().Seconds()};
    Take(call.world, call.Me(), Data::GemsId, price);
    return RPCBoolResult();
}
REQUEST(BuyWarPass)

Reply<WarChestResult> GetWarChestReward(Call& call, const WarPassBody& body) {
    return WarChestResult{WaitingChestLevel(EndedPass(call, body.id))};
}
REQUEST(GetWarChestReward)

// The chest's tokens are removed with it, so that it can be opened only once.
Reply<RPCBoolResult> ConsumeWarPassChest(Call& call, const ConsumeWarPassChestBody& body) {
    WarPassData* pass = EndedPass(call, body.id);
    // Must be read before the tokens are changed below, because removing them changes what the
    // pass is worth.
    const int level = WaitingChestLevel(pass);
    if (level < 0) return Refused();
    const GWarPass& rules = *RulesOf(pass);
    // Cuts the tokens down to what the last step needs: if that is 900 and he has 1000, he keeps
    // 900. The steps he reached stay untouched.
    pass->tokens = rules.GetRewardTable().back().tokens;
    Grant(call, {rules.GetWarChest()->levels[static_cast<std::size_t>(level)].chest, 1}, pass->league);
    return RPCBoolResult();
}
REQUEST(ConsumeWarPassChest)

}  // namespace
}  // namespace Korrund
