#pragma once

#include "Corvane.Runtime/ui/AnimatorView.h"
#include "Corvane.Runtime/ui/widgets/NotificationBadge.h"
#include "Tovrenn.Runtime/ui/Countdown.h"
#include "Tovrenn.Runtime/ui/FlyingCounter.h"
#include "Tovrenn.Runtime/ui/track/RewardTrack.h"

namespace Korrund {

// The state of a pass as the screen shows it.
struct BattlepassState {
    std::vector<PassRewardStepData> steps{};
    std::vector<int> warChestLevels{};  // total tokens since the start of the pass
    int currentToken = 0, season = 0;
    Time end{};
    bool isLastSeason = false, isPremium = false, showSkipTier = false;
    int skipPrice = 0, premiumPrice = 0;          // prices in gems
    std::optional<int> otherSeasonRewardCount{};  // empty when there is no other pass; then its button is hidden
};

// The track of the battle pass. A banner separates the tiers that were reached from the others, and the war chest
// follows the last tier.
class BattlepassView : public AnimatorView {
public:
    Ref<RewardTrack> track;
    Ref<Button> tooltipTierBtn, premiumBtn, skipTierBtn, warChestBtn, lastSeasonBtn, btnClose;
    Ref<SceneObject> blocker, bonusBankLock, progressIndication;
    Ref<StateSelector> progressBarState, battlepassState, premiumState, background;
    Ref<Label> nextStep, chestLevel, warChestLevel;
    Ref<LocalizeText> seasonName, lastSeasonText, bonusBankHint, gateText, skipText, premiumText;
    Ref<NotificationBadge> lastSeasonRewardCount;
    Ref<Countdown> seasonEnd;
    Ref<FlyingCounter> tokenCollector, gems;
    PARTS(track, tooltipTierBtn, premiumBtn, skipTierBtn, warChestBtn, lastSeasonBtn, btnClose, blocker, bonusBankLock,
          progressIndication, progressBarState, battlepassState, premiumState, background, nextStep, chestLevel,
          warChestLevel, seasonName, lastSeasonText, bonusBankHint, gateText, skipText, premiumText,
          lastSeasonRewardCount, seasonEnd, tokenCollector, gems)

    void SetState(BattlepassState state);  // also scrolls to the next collectable reward, or to the player's position
    void CompleteStep(int index);          // moves the banner up past that tier; input is disabled meanwhile
    Vec2 TooltipPosition() const;

    SceneObject& BtnClose() const { return btnClose->Object(); }
    SceneObject* GetFirstRewardReady() const { return track->GetFirstRewardReady(); }

    void Back() override;

protected:
    void OnUpdate() override;

private:
    struct TierUnlock {
        int step = 0;
        float scrollStart = 0, scrollEnd = 0, timer = 0;
        bool widgetCompleted = false;
    };

    void PlaceBlocker(float belowStep);
    void UpdateProgressBar();
    void RewardTokens(int quantity, Vec2 source);

    BattlepassState state_;
    int reached_ = 0;  // number of tiers that were reached
    std::optional<TierUnlock> unlock_;
};
VIEW(BattlepassView);

}  // namespace Korrund
