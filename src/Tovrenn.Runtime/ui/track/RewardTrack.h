#pragma once

#include <optional>
#include <vector>

#include "Corvane.Runtime/ui/Rows.h"
#include "Engine/Layout/ScrollArea.h"
#include "Tovrenn.Runtime/ui/track/TrackWidgets.h"

namespace Korrund {

// Two lanes of rewards that start at the bottom, with a progress rail between them, and shortcuts to steps outside the
// view: the template RewardTrack. Objects that a scene adds to it scroll with the steps; `topSpacing` leaves room above
// the last step.
//
//     track->SetSteps(steps);
//     track->SetProgress(reached);
//     track->CenterOn(track->GetCurrentStep(track->GetLastUnlockedStep()));
class RewardTrack : public Component {
public:
    Ref<ScrollArea> scrollRect;
    Ref<SceneObject> stepParent, bar, progressBar, laneLock;
    Rows<BattlepassRewardStep> steps;
    Ref<TrackShortcut> shortcutAbove, shortcutBelow;
    PARTS(scrollRect, stepParent, bar, progressBar, laneLock, steps, shortcutAbove, shortcutBelow)

    float spacing = 300, bottomSpacing = 300, topSpacing = 300;
    Signal<int> onFreeReward, onPaidReward;  // gets the step whose reward was tapped

    const std::vector<PassRewardStepData>& Steps() const { return state_; }
    int StepCount() const { return static_cast<int>(state_.size()); }
    void SetSteps(std::vector<PassRewardStepData> state);
    void CompleteStep(int step);  // sends the visual event "BattlepassRewardStep.onComplete" to the step's row

    // Leaves a gap of `height` for a banner below a step. A fraction in `belowStep` moves that step only a part of the
    // way.
    void SetGap(float belowStep, float height);
    float HeightOfStep(int step) const;                     // height of the step's middle above the bottom of the track
    void SetProgress(float stepsClimbed);                   // fills the rail up to this number of steps
    void PlaceAt(SceneObject& object, float height) const;  // for objects anchored at the bottom

    int GetNextRewardStep() const;    // first step with something to collect; -1 when there is none
    int GetLastUnlockedStep() const;  // 0 when no step is unlocked
    // The first step with something to collect, or else the last one reached. After the last step, the end of the
    // track.
    int GetCurrentStep(int reachedStep) const;
    SceneObject* GetFirstRewardReady();
    Vec2 GetRewardScreenPosition(int step, bool paid);  // the screen's centre for an invalid step

    // 0 at the bottom, 1 at the top.
    float ScrollPosition() const { return scrollRect->NormalizedPosition().y; }
    void SetScrollPosition(float position);  // stops automatic scrolling
    float GetScrollPositionForStep(int step, bool addSpacing) const;
    void ScrollToStep(int step, bool addSpacing);  // scrolls smoothly for a second
    void CenterOn(int step);

    void Created();
    void LateUpdate();

private:
    struct Glide {
        float from = 0, target = 0;
        double start = 0;
    };

    bool HasStep(int step) const { return step >= 0 && step < StepCount(); }
    BattlepassRewardStep& Row(int step) { return steps.At(static_cast<std::size_t>(step)); }
    void LayOut();
    float ViewportHeight() const;
    float ScrollRange() const;
    void UpdateShortcuts();
    void LoadShortcut(TrackShortcut& shortcut, int step) const;

    std::vector<PassRewardStepData> state_;
    float gapBelow_ = 0, gapHeight_ = 0;
    std::optional<Glide> glide_;
    Subscriptions controls_;
};

float EaseOutSine(float part);  // clamps `part` to 0 … 1

}  // namespace Korrund
