#pragma once

#include <optional>
#include <vector>

#include "Corvane.Runtime/ui/Rows.h"
#include "Engine/Layout/ScrollArea.h"
#include "Tovrenn.Runtime/ui/track/TrackWidgets.h"

namespace Korrund {

// Two lanes of gifts that climb from the bottom, with a rail between them and shortcuts to what is out of sight: the
// template RewardTrack. What a scene puts into it scrolls with the steps; `topSpacing` leaves room above the last.
//
//     track->SetSteps(steps);
//     track->SetProgress(reached);
//     track->CenterOn(track->GetCurrentStep(track->GetLastUnlockedStep()));
class RewardTrack : public Corvane::Component {
public:
    Corvane::Ref<Corvane::ScrollArea> scrollRect;
    Corvane::Ref<Corvane::SceneObject> stepParent, bar, progressBar, laneLock;
    Corvane::Rows<BattlepassRewardStep> steps;
    Corvane::Ref<TrackShortcut> shortcutAbove, shortcutBelow;
    PARTS(scrollRect, stepParent, bar, progressBar, laneLock, steps, shortcutAbove, shortcutBelow)

    float spacing = 300, bottomSpacing = 300, topSpacing = 300;
    Corvane::Signal<int> onFreeReward, onPaidReward;  // a gift of that step was tapped

    const std::vector<PassRewardStepData>& Steps() const { return state_; }
    int StepCount() const { return static_cast<int>(state_.size()); }
    void SetSteps(std::vector<PassRewardStepData> state);
    void CompleteStep(int step);  // raises the visual event "BattlepassRewardStep.onComplete" on its row

    // Room for a gate below a step. Halfway to the next number, that step is halfway past the gate.
    void SetGap(float belowStep, float height);
    float HeightOfStep(int step) const;                              // of its middle, above the foot of the track
    void SetProgress(float stepsClimbed);                            // how far the rail is filled, from the first step
    void PlaceAt(Corvane::SceneObject& object, float height) const;  // for what hangs at the foot of the track

    int GetNextRewardStep() const;    // the first with something to collect; -1 for none
    int GetLastUnlockedStep() const;  // 0 for none
    // That with something to collect, or else the one reached; for the last of all, the top of the track.
    int GetCurrentStep(int reachedStep) const;
    Corvane::SceneObject* GetFirstRewardReady();
    Corvane::Vec2 GetRewardScreenPosition(int step, bool paid);  // the screen's centre when there is no such step

    // From 0 at the foot to 1.
    float ScrollPosition() const { return scrollRect->NormalizedPosition().y; }
    void SetScrollPosition(float position);  // ends a glide
    float GetScrollPositionForStep(int step, bool addSpacing) const;
    void ScrollToStep(int step, bool addSpacing);  // glides for a second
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
    Corvane::Subscriptions controls_;
};

float EaseOutSine(float part);  // 0 to 1, also for what is outside

}  // namespace Korrund
