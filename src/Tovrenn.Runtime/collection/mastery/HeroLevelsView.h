#pragma once

#include "Corvane.Runtime/ui/AnimatorView.h"
#include "Corvane.Runtime/ui/Rows.h"
#include "Corvane.Runtime/ui/theme/Gauge.h"
#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Engine/Layout/ScrollArea.h"
#include "Tovrenn.Runtime/collection/mastery/HeroLevelsReward.h"
#include "Tovrenn.Runtime/ui/heroes/XpBooster.h"

namespace Korrund {

// One level of the road: the template MasteryStep.
class HeroLevelsRewardStep : public Component {
public:
    Ref<StateSelector> stepState;
    Ref<Label> level, xp;
    Ref<HeroLevelsReward> reward;
    Ref<Button> rewardBtn;
    Ref<SceneObject> milestone;
    PARTS(stepState, level, xp, reward, rewardBtn, milestone)

    void SetData(int index, const RewardStepData& data);
};

// Stands beside a Button that scrolls to a step outside the view.
class Shortcut : public Component {
public:
    Ref<Label> levelNumber;
    PARTS(levelNumber)

    SceneEvent& OnClick() const { return Object().Get<Button>()->onClick; }
    int Step() const { return step_; }
    void SetStep(int step);  // hidden when `step` is negative

private:
    int step_ = -1;
};

// The road of a hero's mastery, the first level at the bottom. For a hero whom the player owns, a band marks his
// current level.
class HeroLevelsView : public AnimatorView {
public:
    static constexpr float spacing = 300, bottomSpacing = 300, topSpacing = 300;

    Ref<ScrollArea> scrollRect;
    Ref<SceneObject> stepParent, bar, progressBar, blocker, xpBoosterWidget;
    Rows<HeroLevelsRewardStep> steps;
    Ref<Shortcut> shortcutAbove, shortcutBelow;
    Ref<Button> skipTierBtn, btnClose;
    Ref<Label> xpLabel, dmgBonusLabel, hpBonusLabel;
    Ref<Gauge> xpFiller;
    Ref<HeroSkinWidget> heroImage;
    Ref<LocalizeText> heroName;
    Ref<XpBooster> booster;
    PARTS(scrollRect, stepParent, bar, progressBar, blocker, xpBoosterWidget, steps, shortcutAbove, shortcutBelow,
          skipTierBtn, btnClose, xpLabel, dmgBonusLabel, hpBonusLabel, xpFiller, heroImage, heroName, booster)

    Signal<int> onReward;                 // index of a step with a chest or a badge
    bool ScrollThroughOnOpening = false;  // scrolls from the last level down to the first

    void SetRoad(const std::vector<RewardStepData>& road, int currentLevel,
                 bool isOwned);  // also scrolls to that level
    void SetXp(int xp, int xpLimit);
    void SetBonuses(const MasteryBonuses& bonuses);
    void CenterView();

protected:
    void OnCreated() override;
    void OnUpdate() override;
    StatePtr GetOpeningState() override;

private:
    class Opening;
    struct Glide {
        float from = 0, target = 0;
        double start = 0;
    };

    int StepCount() const { return static_cast<int>(steps.Count()); }
    float HeightOfStep(int step) const;
    float ViewportHeight() const;
    float ScrollRange() const;
    float GetScrollPositionForStep(int step, bool addSpacing) const;
    void SetScrollPosition(float position);
    void UpdateShortcuts();

    int currentLevel_ = 0;
    bool hasBlocker_ = false;
    std::vector<int> landmarks_;  // indices of the first step and the milestones
    std::optional<Glide> glide_;
    Subscriptions controls_;
};
VIEW(HeroLevelsView);

}  // namespace Korrund
