#pragma once

#include "Corvane.Runtime/ui/AnimatorView.h"
#include "Corvane.Runtime/ui/widgets/NotificationBadge.h"
#include "Tovrenn.Runtime/ui/Countdown.h"
#include "Tovrenn.Runtime/ui/FlyingCounter.h"
#include "Tovrenn.Runtime/ui/track/RewardTrack.h"

namespace Korrund {

// One pass, as the screen shows it.
struct BattlepassState {
    std::vector<PassRewardStepData> steps{};
    std::vector<int> warChestLevels{};  // tokens, counted from the start of the pass
    int currentToken = 0, season = 0;
    Corvane::Time end{};
    bool isLastSeason = false, isPremium = false, showSkipTier = false;
    int skipPrice = 0, premiumPrice = 0;          // gems
    std::optional<int> otherSeasonRewardCount{};  // without another pass there is no button to it
};

// The track of the battle pass: a gate stands before the first tier that isn't reached, the war chest behind the last.
class BattlepassView : public Corvane::AnimatorView {
public:
    Corvane::Ref<RewardTrack> track;
    Corvane::Ref<Corvane::Button> tooltipTierBtn, premiumBtn, skipTierBtn, warChestBtn, lastSeasonBtn, btnClose;
    Corvane::Ref<Corvane::SceneObject> blocker, bonusBankLock, progressIndication;
    Corvane::Ref<Corvane::StateSelector> progressBarState, battlepassState, premiumState, background;
    Corvane::Ref<Corvane::Label> nextStep, chestLevel, warChestLevel;
    Corvane::Ref<Corvane::LocalizeText> seasonName, lastSeasonText, bonusBankHint, gateText, skipText, premiumText;
    Corvane::Ref<Corvane::NotificationBadge> lastSeasonRewardCount;
    Corvane::Ref<Countdown> seasonEnd;
    Corvane::Ref<FlyingCounter> tokenCollector, gems;
    PARTS(track, tooltipTierBtn, premiumBtn, skipTierBtn, warChestBtn, lastSeasonBtn, btnClose, blocker, bonusBankLock,
          progressIndication, progressBarState, battlepassState, premiumState, background, nextStep, chestLevel,
          warChestLevel, seasonName, lastSeasonText, bonusBankHint, gateText, skipText, premiumText,
          lastSeasonRewardCount, seasonEnd, tokenCollector, gems)

    void SetState(BattlepassState state);  // and glides to what waits, or to where he stands
    void CompleteStep(int index);          // the gate moves up past that tier; no input meanwhile
    Corvane::Vec2 TooltipPosition() const;

    Corvane::SceneObject& BtnClose() const { return btnClose->Object(); }
    Corvane::SceneObject* GetFirstRewardReady() const { return track->GetFirstRewardReady(); }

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
    void RewardTokens(int quantity, Corvane::Vec2 source);

    BattlepassState state_;
    int reached_ = 0;  // how many tiers
    std::optional<TierUnlock> unlock_;
};
VIEW(BattlepassView);

}  // namespace Korrund
