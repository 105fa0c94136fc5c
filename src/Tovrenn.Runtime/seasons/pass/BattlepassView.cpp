/*
 * Fills the battle pass screen from a BattlepassState and animates the banner's climb past a
 * completed tier. SetState stores the state, counts the reached tiers in reached_ and gives the
 * steps to the track before it places the banner and the bar, because both read the track's step
 * count. CompleteStep changes reached_ and the token count at once, sends tokens to the counter
 * and leaves the visible climb to OnUpdate. As long as unlock_ holds a value the climb is running:
 * input stays blocked, Back does nothing and a second CompleteStep is ignored.
 */
#include "Tovrenn.Runtime/seasons/pass/BattlepassView.h"

#include <algorithm>
#include <cmath>

#include "Corvane.Runtime/foundation/Utilities.h"
#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Engine/Engine.h"
#include "Engine/Input/Input.h"
#include "Engine/Screen.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.Runtime/ui/UIConfiguration.h"
#include "base/Format.h"

namespace Korrund {
namespace {

constexpr float unlockSeconds = 0.7f;

std::string InGems(int price) {
    return UIConfiguration::FormatCost(price, Currency::Gems);
}

}  // namespace

void BattlepassView::SetState(BattlepassState state) {
    // A new state cuts a running climb short. Its Block() from CompleteStep still has to be undone
    // here, since OnUpdate does nothing once unlock_ is empty.
    if (std::exchange(unlock_, {})) Unblock(false);
    state_ = std::move(state);
    const bool isOver = state_.isLastSeason;
    background->SetState(isOver ? "previous" : "current");
    battlepassState->SetState(isOver ? "completed" : "running");
    progressIndication->SetActive(!isOver);
    seasonName->SetIdWithArgs("gui", "battlepass_n", {std::int64_t{state_.season}});
    seasonEnd->SetEta(state_.end);

    // An ended pass gets the active look even if the paid lane was not bought; the bonus bank's
    // lock below still depends on the purchase alone.
    premiumState->SetState(state_.isPremium || isOver ? "active" : "inactive");
    premiumText->SetIdWithArgs("gui", "battlepass_unlock", {InGems(state_.premiumPrice)});
    skipText->SetIdWithArgs("gui", "battlepass_skip", {InGems(state_.skipPrice)});
    bonusBankLock->SetActive(!state_.isPremium);
    bonusBankHint->SetId("gui", state_.isPremium ? "battlepass_bonus_bank_hint_premium" : "battlepass_bonus_bank_hint");
    lastSeasonBtn->Object().SetActive(state_.otherSeasonRewardCount.has_value());
    lastSeasonText->SetId("gui", isOver ? "battlepass_current_season" : "battlepass_last_season");
    lastSeasonRewardCount->SetNumber(state_.otherSeasonRewardCount.value_or(0));

    // The count doubles as the index of the first tier not reached, so the completed steps must
    // come first in the list.
    reached_ = static_cast<int>(std::ranges::count(state_.steps, true, &PassRewardStepData::completed));
    track->SetSteps(state_.steps);
    PlaceBlocker(static_cast<float>(reached_));
    UpdateProgressBar();
    track->CenterOn(track->GetCurrentStep(track->GetLastUnlockedStep()));
}

// belowStep counts the tiers under the banner and is fractional during a climb: 2.5 puts it
// halfway between its places after two and after three tiers. The track opens a gap as high as the
// banner at the same spot, or none if the banner is hidden, as it is once belowStep equals the
// step count.
void BattlepassView::PlaceBlocker(float belowStep) {
    const bool isShown =
        state_.showSkipTier && !state_.isLastSeason && belowStep < static_cast<float>(track->StepCount());
    const float height = blocker->Place().SizeDelta().y;
    blocker->SetActive(isShown);
    track->SetGap(belowStep, isShown ? height : 0);
    track->PlaceAt(*blocker, track->bottomSpacing + track->spacing * belowStep + height / 2);
}

void BattlepassView::UpdateProgressBar() {
    const std::vector<int>& levels = state_.warChestLevels;
    const int tokens = state_.currentToken;
    // Past the last tier there is no threshold, and Unlimited marks that the war chest has taken
    // over.
    const auto threshold = [this](int step) {
        return step < track->StepCount() ? state_.steps[static_cast<std::size_t>(step)].requieredToken
                                         : LimitedCollector::Unlimited;
    };
    // Among the tiers the bar runs from the last reached threshold to the next one. With
    // thresholds 0, 50 and 100, two tiers reached and 85 tokens, it spans 50 to 100 and the gate
    // text asks for 15 more.
    int offset = reached_ > 0 ? threshold(reached_ - 1) : 0, limit = threshold(reached_);
    const bool isTier = limit != LimitedCollector::Unlimited;
    // Needs ascending levels; a level counts as reached when the tokens equal it. For levels 1060
    // and 1120, 1070 tokens give a bar from 1060 to 1120 and the label 1/2. Below the first level
    // the offset remains the last tier's threshold, and above the last level the limit remains
    // Unlimited.
    const auto nextLevel = std::ranges::upper_bound(levels, tokens);
    if (!isTier && nextLevel != levels.end()) limit = *nextLevel;
    if (!isTier && nextLevel != levels.begin()) offset = nextLevel[-1];

    auto& gauge = *tokenCollector->Object().Get<LimitedCollector>();
    gauge.SetLimit(limit);
    gauge.SetOffset(offset);
    tokenCollector->JumpTo(tokens);
    track->SetProgress(static_cast<float>(reached_ - (isTier && state_.isLastSeason ? 1 : 0)));

    progressBarState->SetState(isTier ? "tier" : "chest");
    nextStep->SetText(Format("{0:N0}", reached_ + 1));
    for (Label* label : {chestLevel.Get(), warChestLevel.Get()})
        label->SetText(
            Format("{0}/{1}", static_cast<int>(nextLevel - levels.begin()), static_cast<int>(levels.size())));
    // Skipped in the chest state, where limit may be Unlimited and the difference would mean
    // nothing.
    if (isTier)
        gateText->SetIdWithArgs("gui", "battlepass_gate", {std::int64_t{limit - tokens}, std::int64_t{reached_ + 1}});
}

Vec2 BattlepassView::TooltipPosition() const {
    return Utilities::GetScreenPosition(progressBarState->Object(), SpriteAlignment::BottomCenter);
}

// --- animation of a skipped tier

void BattlepassView::CompleteStep(int index) {
    if (index < 0 || index >= track->StepCount() || unlock_) return;
    reached_ = index + 1;
    state_.currentToken = state_.steps[static_cast<std::size_t>(index)].requieredToken;
    unlock_ = {index, track->ScrollPosition(), track->GetScrollPositionForStep(index, false)};
    Block();
    // Measured from the value the counter shows, not from the stored state, so that the flying
    // tokens make up exactly the visible difference.
    const double missing = state_.currentToken - tokenCollector->GetCollector().GetValue();
    RewardTokens(static_cast<int>(std::nearbyint(missing)), Utilities::GetScreenPosition(*blocker));
}

void BattlepassView::RewardTokens(int quantity, Vec2 source) {
    tokenCollector->source = {source.x / static_cast<float>(Screen::Width()),
                              source.y / static_cast<float>(Screen::Height())};
    // The view may be closed or gone when the callback comes, hence both tests. The update then
    // reads the reached_ and token count that CompleteStep has already set.
    tokenCollector->Fly(quantity, [self = Ref<BattlepassView>(this)] {
        if (self && self->IsOpened()) self->UpdateProgressBar();
    });
}

void BattlepassView::OnUpdate() {
    if (!unlock_ || Input::WasPressed()) return;
    unlock_->timer += Clock::DeltaTime();
    // Capped at 1, so that a long last frame still leaves the banner exactly at step + 1.
    const float part = std::min(unlock_->timer / unlockSeconds, 1.0f);
    // Smooth start and stop: a quarter of the time covers about 0.16 of the way, half the time
    // covers 0.5.
    const float climbed = static_cast<float>(unlock_->step) + part * part * (3 - 2 * part);
    PlaceBlocker(climbed);
    track->SetProgress(climbed);
    track->SetScrollPosition(std::lerp(unlock_->scrollStart, unlock_->scrollEnd, EaseOutSine(part)));
    // The flag lets the tier's widget complete once, in the first frame past the middle. A frame
    // that jumps straight to the end still gets here before unlock_ is cleared.
    if (part > 0.5f && !std::exchange(unlock_->widgetCompleted, true)) track->CompleteStep(unlock_->step);
    if (part < 1) return;
    unlock_.reset();
    Unblock(false);
}

void BattlepassView::Back() {
    if (!unlock_) AnimatorView::Back();
}

FAKE_PRESENTER(BattlepassView, [](BattlepassView& view) {
    using enum ERewardType;
    const RewardTileData gifts[] = {
        {gold, 0, "gold", 600}, {chest, 0, "chest03", 1}, {heroTokens, 0, "token", 10},  {chest, 0, "chest02", 1},
        {gems, 0, "gems", 50},  {gold, 0, "gold", 800},   {emote, 0, "johnbow_hello", 1}};
    BattlepassState state{.warChestLevels = {1060, 1120},
                          .currentToken = 85,
                          .season = 7,
                          .showSkipTier = true,
                          .skipPrice = 40,
                          .premiumPrice = 500,
                          .otherSeasonRewardCount = 2};
    state.end = PluginManager::ServerTime().AddSeconds(570'000);
    // Thresholds run from 0 to 950, below both chest levels. Two steps are completed but only the
    // first free gift is collected, so the second is left to collect. The free lane never shows
    // the seventh gift, the emote; the paid lane has it at indexes 3, 10 and 17.
    for (int index = 0; index < 20; index++) {
        PassRewardStepData step{
            .requieredToken = index * 50, .free = {gifts[index % 6]}, .paid = {gifts[(index + 3) % 7]}};
        step.SetCompleted(index < 2);
        step.free.collected = index < 1;
        step.isSpecialReward = step.paid.IsCosmetic();
        state.steps.push_back(step);
    }
    view.gems->JumpTo(945);
    view.SetState(state);
})

}  // namespace Korrund
