/*
 * Fills the battle pass button with the tokens of a step, its rewards, and the next step or the
 * chest level. The bar's limits are set before the counter jumps, and onTokenFull passes on a full
 * bar.
 */
#include "Tovrenn.Runtime/lobby/battle/BattlepassWidget.h"

#include "Engine/SceneFile/Element.h"
#include "base/Format.h"

namespace Korrund {

ELEMENT(BattlepassWidget);

void BattlepassWidget::Created() {
    Bar().onFull = [this] { onTokenFull(); };
}

void BattlepassWidget::SetProgress(int value, int min, int max) {
    battlepassBtn->Object().SetActive(true);
    Bar().SetLimit(max);
    Bar().SetOffset(min);
    if (tokens->Value() != value) tokens->JumpTo(value);  // the same value may still be counting up
}

void BattlepassWidget::CollectTokens(int value) {
    // A counter that stands at 0 ignores the tokens; SetProgress has to give it a start value
    // first.
    if (tokens->Value()) tokens->Set(value);
}

void BattlepassWidget::SetRewards(const PassRewardStepData& step) {
    freePreview->SetReward(step.Reward(step.free.collected));
    freePreview->SetDimmed(step.free.collected && !step.premiumUnlocked);
    // Once the free reward is collected, freePreview alone stays, dimmed until premium is
    // unlocked.
    paidPreview->Object().SetActive(!step.free.collected && !step.paid.collected);
    paidPreview->SetReward(step.paid);
    paidPreview->SetDimmed(!step.premiumUnlocked);
}

void BattlepassWidget::SetNextStep(int step) {
    tierNumber->SetIdWithArgs("gui", "lobby_pass_tier", {step});
}

void BattlepassWidget::SetChestLevel(int level, int max) {
    chestLevelNumber->SetText(Format("{0}/{1}", level, max));
}

}  // namespace Korrund
