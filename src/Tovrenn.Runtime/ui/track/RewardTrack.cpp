/*
 * Runs a vertical reward track: its rows, its progress bar, its scrolling and the two shortcuts to
 * steps outside the viewport. SetSteps stores the state, fills the rows and calls LayOut, and the
 * positions from HeightOfStep then serve layout, scrolling and shortcuts alike. Heights grow
 * upwards from the foot of the track, and scroll position 0 is the bottom. ScrollToStep only
 * records a glide, which LateUpdate carries out frame by frame through SetScrollPosition. Every
 * jump or glide frame refreshes the shortcuts.
 */
#include "Tovrenn.Runtime/ui/track/RewardTrack.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "Corvane.Runtime/foundation/Utilities.h"
#include "Corvane.Runtime/ui/culling/ScrollRectCulling.h"
#include "Engine/Engine.h"
#include "Engine/Input/Input.h"
#include "Engine/SceneFile/Element.h"
#include "Engine/Screen.h"

namespace Korrund {
namespace {

constexpr float railEnd = 10;  // length at the end of the rail that is never filled

void SetHeight(SceneObject& object, float height) {
    object.Place().SetSizeDelta({object.Place().SizeDelta().x, height});
}

}  // namespace

ELEMENT(RewardTrack)
    .Value("spacing", &RewardTrack::spacing)
    .Value("bottomSpacing", &RewardTrack::bottomSpacing)
    .Value("topSpacing", &RewardTrack::topSpacing);

// Starts fast and slows down towards the end: half of the time gives sin(45°), about 0.71 of the
// way. Values outside 0 to 1 are clamped, so a late frame doesn't overshoot.
float EaseOutSine(float part) {
    return std::sin(std::clamp(part, 0.0f, 1.0f) * std::numbers::pi_v<float> / 2);
}

void RewardTrack::Created() {
    controls_ += scrollRect->onValueChanged.Connect([this](Vec2) { UpdateShortcuts(); });
    for (TrackShortcut* shortcut : {shortcutAbove.Get(), shortcutBelow.Get()})
        controls_ += shortcut->OnClick().Connect([this, shortcut] { ScrollToStep(shortcut->Step(), false); });
}

// --- steps

void RewardTrack::SetSteps(std::vector<PassRewardStepData> state) {
    // Only the first filling scrolls to the bottom; later updates keep the player's position and
    // just refresh the shortcuts.
    const bool wasEmpty = std::exchange(state_, std::move(state)).empty();
    int next = 0;
    steps.Show(state_, [&](BattlepassRewardStep& row, const PassRewardStepData& data, Subscriptions& taps) {
        const int index = next++;
        row.SetData(index, data);
        taps += row.freeReward->onClick.Connect([this, index] { onFreeReward(index); });
        taps += row.paidReward->onClick.Connect([this, index] { onPaidReward(index); });
    });
    // The first step stands for the whole track here; an empty track shows no lock.
    laneLock->SetActive(!state_.empty() && !state_.front().premiumUnlocked);
    LayOut();
    wasEmpty ? SetScrollPosition(0) : UpdateShortcuts();
}

void RewardTrack::CompleteStep(int step) {
    if (!HasStep(step)) return;
    PassRewardStepData& data = state_[static_cast<std::size_t>(step)];
    data.SetCompleted(true);
    // The row is updated before the event, so the effect plays on a row that already shows the
    // completed state.
    Row(step).UpdateStates(data);
    VisualEvent(Row(step).Object(), "BattlepassRewardStep.onComplete").Execute();
}

// Finds the lowest completed step with an uncollected reward, or -1. The paid lane counts only if
// it is unlocked.
int RewardTrack::GetNextRewardStep() const {
    const auto found = std::ranges::find_if(state_, [](const PassRewardStepData& step) {
        return step.completed && (step.free.IsWaiting() || (step.premiumUnlocked && step.paid.IsWaiting()));
    });
    return found == state_.end() ? -1 : static_cast<int>(found - state_.begin());
}

// Searches from the top and stops at 0, so 0 is returned both when only the first step is
// completed and when none is, or when the track is empty.
int RewardTrack::GetLastUnlockedStep() const {
    int step = std::max(StepCount() - 1, 0);
    while (step > 0 && !state_[static_cast<std::size_t>(step)].completed) step--;
    return step;
}

int RewardTrack::GetCurrentStep(int reachedStep) const {
    const int waiting = GetNextRewardStep();
    if (waiting >= 0) return waiting;
    // At the last step or beyond, the result is one past the end, which GetScrollPositionForStep
    // turns into the top of the track.
    return reachedStep < StepCount() - 1 ? reachedStep : StepCount();
}

SceneObject* RewardTrack::GetFirstRewardReady() {
    const int step = GetNextRewardStep();
    if (step < 0) return nullptr;
    // The free reward goes first; the paid one is chosen only if the free one isn't waiting.
    return &Row(step).Gift(!state_[static_cast<std::size_t>(step)].free.IsWaiting()).Object();
}

Vec2 RewardTrack::GetRewardScreenPosition(int step, bool paid) {
    if (HasStep(step)) return Utilities::GetScreenPosition(Row(step).Gift(paid).Object());
    // A step that doesn't exist gives the middle of the screen, so effects still have a place to
    // start from.
    return {static_cast<float>(Screen::Width()) / 2, static_cast<float>(Screen::Height()) / 2};
}

// --- positions

void RewardTrack::SetGap(float belowStep, float height) {
    gapBelow_ = belowStep;
    gapHeight_ = height;
    LayOut();
}

// Returns the centre of a step. With a bottom spacing of 20, a spacing of 100 and a gap of 60
// below step 2, step 1 lies at 20 + 150 = 170 and step 2 at 20 + 250 + 60 = 330. A fractional
// `gapBelow_` of 1.5 raises step 1 by half of the gap, so the gap can move smoothly.
float RewardTrack::HeightOfStep(int step) const {
    const float number = static_cast<float>(step);
    return bottomSpacing + spacing * (number + 0.5f) + gapHeight_ * std::clamp(number + 1 - gapBelow_, 0.0f, 1.0f);
}

void RewardTrack::PlaceAt(SceneObject& object, float height) const {
    object.Place().SetAnchoredPosition({object.Place().AnchoredPosition().x, height});
    // The culling has to learn of the move, or it would go on using the old rectangle.
    if (auto* cullable = object.Get<ScrollRectCullable>()) cullable->MarkClipRectDirty();
}

void RewardTrack::LayOut() {
    for (int step = 0; step < StepCount(); step++) PlaceAt(Row(step).Object(), HeightOfStep(step));
    const float foot = bottomSpacing + spacing / 2;
    SetHeight(*stepParent, bottomSpacing + topSpacing + spacing * static_cast<float>(StepCount()));
    PlaceAt(*bar, foot);
    // The bar runs from the centre of the first step to that of the last. Without steps the
    // difference is negative, and the height becomes 0.
    SetHeight(*bar, std::max(HeightOfStep(StepCount() - 1) - foot, 0.0f));
    scrollRect->Object().Get<ScrollRectCuller>()->MarkDirty();
}

void RewardTrack::SetProgress(float stepsClimbed) {
    // Reads the bar's height, so call it after LayOut has set it. On a bar of 300 the fill ends at
    // 290, however many steps were climbed.
    SetHeight(*progressBar, std::max(std::min(spacing * stepsClimbed, bar->Place().SizeDelta().y - railEnd), 0.0f));
}

// --- scrolling

float RewardTrack::ViewportHeight() const {
    return scrollRect->Object().Place().GetRect().height;
}

float RewardTrack::ScrollRange() const {
    // At least 1, because GetScrollPositionForStep divides by it even if the whole track fits into
    // the viewport.
    return std::max(stepParent->Place().GetRect().height - ViewportHeight(), 1.0f);
}

float RewardTrack::GetScrollPositionForStep(int step, bool addSpacing) const {
    // Steps before the first lead to the bottom, steps after the last to the top.
    if (!HasStep(step)) return step < 0 ? 0 : 1;
    // The content height at the viewport's lower edge when the step is centred. A step at 1050 in
    // a viewport of 800 gives 650; with a range of 1300 the position is 0.5.
    const float lowest = HeightOfStep(step) - ViewportHeight() / 2 + (addSpacing ? spacing : 0);
    return std::clamp(lowest / ScrollRange(), 0.0f, 1.0f);
}

void RewardTrack::SetScrollPosition(float position) {
    // Jumping cancels a running glide, which would otherwise pull the track away again in the next
    // frame.
    glide_.reset();
    scrollRect->StopMovement();
    scrollRect->SetNormalizedPosition({scrollRect->NormalizedPosition().x, position});
    UpdateShortcuts();
}

void RewardTrack::ScrollToStep(int step, bool addSpacing) {
    glide_ = {ScrollPosition(), GetScrollPositionForStep(step, addSpacing), Clock::Time()};
}

void RewardTrack::CenterOn(int step) {
    ScrollToStep(step, true);
    UpdateShortcuts();
}

void RewardTrack::LateUpdate() {
    if (Input::WasPressed()) glide_.reset();  // a press stops the automatic scrolling
    if (!glide_) return;
    // SetScrollPosition clears `glide_`, so the glide is copied first and put back below until its
    // one second is over.
    const Glide glide = *glide_;
    const float seconds = static_cast<float>(Clock::Time() - glide.start);
    SetScrollPosition(std::lerp(glide.from, glide.target, EaseOutSine(seconds)));
    if (seconds < 1) glide_ = glide;
}

void RewardTrack::UpdateShortcuts() {
    const float lowest = ScrollPosition() * ScrollRange(), highest = lowest + ViewportHeight();
    const int reached = GetLastUnlockedStep();
    int below = -1, above = -1;
    for (int step = 0; step < StepCount(); step++) {
        const PassRewardStepData& data = state_[static_cast<std::size_t>(step)];
        // Shortcuts lead only to the last unlocked step and to special steps whose paid reward
        // hasn't been collected.
        if (step != reached && (!data.isSpecialReward || data.paid.collected)) continue;
        // Steps run upwards, so overwriting keeps the highest step below the view, while the line
        // after it keeps the first one above: in both directions the nearest.
        if (HeightOfStep(step) < lowest) below = step;
        if (HeightOfStep(step) > highest && above < 0) above = step;
    }
    LoadShortcut(*shortcutBelow, below);
    LoadShortcut(*shortcutAbove, above);
}

void RewardTrack::LoadShortcut(TrackShortcut& shortcut, int step) const {
    // The paid reward is preferred for the picture. The last unlocked step, a step without a chest
    // or cosmetic, and -1 for no target are passed on without a reward.
    if (step >= 0 && step != GetLastUnlockedStep())
        for (const bool paid : {true, false}) {
            const TrackReward& reward = state_[static_cast<std::size_t>(step)].Reward(paid);
            if (reward.type == ERewardType::chest || reward.IsCosmetic()) return shortcut.LeadTo(step, &reward);
        }
    shortcut.LeadTo(step, nullptr);
}

}  // namespace Korrund
