#pragma once

#include "Corvane.Runtime/foundation/LocalizeText.h"
#include "Corvane.Runtime/ui/collect/LimitedCollector.h"
#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Corvane.Runtime/ui/widgets/SelectorWidget.h"
#include "Tovrenn.Runtime/ui/FlyingCounter.h"
#include "Tovrenn.Runtime/ui/track/TrackWidgets.h"

namespace Korrund {

// The battle pass on the battle page: the tokens that the next step still needs. It appears with the first progress.
class BattlepassWidget : public Component {
public:
    Signal<> onTokenFull;

    Ref<Button> battlepassBtn;
    Ref<StateSelector> battlepassButtonState, battlepassProgressBarState;
    Ref<FlyingCounter> tokens;
    Ref<LocalizeText> tierNumber;
    Ref<Label> chestLevelNumber;
    Ref<RewardPreview> freePreview, paidPreview;
    PARTS(battlepassBtn, battlepassButtonState, battlepassProgressBarState, tokens, tierNumber, chestLevelNumber,
          freePreview, paidPreview)

    void SetProgress(int value, int min, int max);  // shown at once
    void CollectTokens(int value);                  // the difference to the last value flies in
    void SetShowProgress(bool show) { tokens->Object().SetActive(show); }

    // The progress towards a step; after the last step, towards a level of the pass's chest.
    void SetNextStep(int step);
    void SetChestLevel(int level, int max);
    void SetState(bool isMaxed) { battlepassProgressBarState->SetState(isMaxed ? "chest" : "freemium"); }
    void SetRewards(const PassRewardStepData& step);  // shows only the rewards that the player hasn't collected
    void SetRewardReady(bool isReady) { battlepassButtonState->SetState(isReady ? "opened" : "opening"); }

    void Created();

private:
    LimitedCollector& Bar() const { return *tokens->Object().Get<LimitedCollector>(); }
};

}  // namespace Korrund
