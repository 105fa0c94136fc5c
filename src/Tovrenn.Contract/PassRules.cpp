/*
 * Evaluates a player's battle pass against its static rules, without changing it. The other
 * functions that take a pass get the rules through RulesOf and return an empty result when there
 * are none, except IsBought, which needs only the record.
 */
#include "Tovrenn.Contract/PassRules.h"

#include <algorithm>

#include "Tovrenn.Contract/PlayerDocRecords.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "Tovrenn.StaticData/WarPass.h"

namespace Korrund {

const GWarPass* RulesOf(const WarPassData* pass) {
    return pass ? StaticDataManager::GetEntityComponent<GWarPass>(pass->entity) : nullptr;
}

bool IsBought(const WarPassData& pass) {
    return pass.bought.epoch_time > 0;
}

StepReward RewardIn(const StepRewards& row, int column, bool paid) {
    const StepReward columns[][2] = {{{row.freeItem0, row.freeCount0}, {row.paidItem0, row.paidCount0}},
                                     {{row.freeItem1, row.freeCount1}, {row.paidItem1, row.paidCount1}},
                                     {{row.freeItem2, row.freeCount2}, {row.paidItem2, row.paidCount2}}};
    // `paid` serves as the second index: false picks the free reward, true the paid one.
    return column >= 0 && column < std::ssize(columns) ? columns[column][paid] : StepReward();
}

int UncollectedRewards(const WarPassData& pass) {
    const GWarPass* rules = RulesOf(&pass);
    if (!rules) return 0;
    int count = 0;
    // The position in `steps` is the row of the reward table, so the index must advance for
    // collected steps too.
    for (int index = 0; const WarPassStep& step : pass.steps) {
        count += !step.free && IsSet(rules->GetRewardForStep(index, step.tier, false));
        count += !step.paid && IsBought(pass) && IsSet(rules->GetRewardForStep(index, step.tier, true));
        index++;
    }
    return count;
}

int WarChestLevelOf(const WarPassData& pass) {
    const GWarPass* rules = RulesOf(&pass);
    if (!rules) return -1;
    const int tiers = static_cast<int>(rules->GetRewardTable().size());
    // With 30 rows in the table, step 31 is level 0 and step 33 is level 2; step 30 and below give
    // -1.
    return std::max(rules->GetStepInfo(pass.tokens).currentStep - tiers - 1, -1);
}

std::optional<PassDeal> RunningDeal(const WarPassData& pass, Time now) {
    const GWarPass* rules = RulesOf(&pass);
    std::optional<PassDeal> running;
    if (!rules) return running;
    for (const WarpassDeal& deal : rules->GetDeals()) {
        const Time end = Time::FromSeconds(pass.start.epoch_time + deal.duration);
        // A later match replaces an earlier one, so the order of the deals in the static data
        // decides, not their price. A deal still runs at the very moment of its end.
        if (end >= now && deal.price < rules->GetPrice()) running = {deal.price, end};
    }
    return running;
}

}  // namespace Korrund
