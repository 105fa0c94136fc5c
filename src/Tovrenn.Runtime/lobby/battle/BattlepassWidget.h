#pragma once

#include "Corvane.Runtime/foundation/LocalizeText.h"
#include "Corvane.Runtime/ui/collect/LimitedCollector.h"
#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Corvane.Runtime/ui/widgets/SelectorWidget.h"
#include "Tovrenn.Runtime/ui/FlyingCounter.h"
#include "Tovrenn.Runtime/ui/track/TrackWidgets.h"

namespace Korrund {

// The battle pass on the battle page: how many tokens the next step still needs. It appears with its first progress.
class BattlepassWidget : public Corvane::Component {
public:
    Corvane::Signal<> onTokenFull;

    Corvane::Ref<Corvane::Button> battlepassBtn;
    Corvane::Ref<Corvane::StateSelector> battlepassButtonState, battlepassProgressBarState;
    Corvane::Ref<FlyingCounter> tokens;
    Corvane::Ref<Corvane::LocalizeText> tierNumber;
    Corvane::Ref<Corvane::Label> chestLevelNumber;
    Corvane::Ref<RewardPreview> freePreview, paidPreview;
    PARTS(battlepassBtn, battlepassButtonState, battlepassProgressBarState, tokens, tierNumber, chestLevelNumber,
          freePreview, paidPreview)

    void SetProgress(int value, int min, int max);  // at once
    void CollectTokens(int value);                  // what it has more than the last one flies in
    void SetShowProgress(bool show) { tokens->Object().SetActive(show); }

    // On its way to a step; or, behind the last of them, to a level of its chest.
    void SetNextStep(int step);
    void SetChestLevel(int level, int max);
    void SetState(bool isMaxed) { battlepassProgressBarState->SetState(isMaxed ? "chest" : "freemium"); }
    void SetRewards(const PassRewardStepData& step);  // those of them that he hasn't collected
    void SetRewardReady(bool isReady) { battlepassButtonState->SetState(isReady ? "opened" : "opening"); }

    void Created();

private:
    Corvane::LimitedCollector& Bar() const { return *tokens->Object().Get<Corvane::LimitedCollector>(); }
};

}  // namespace Korrund
