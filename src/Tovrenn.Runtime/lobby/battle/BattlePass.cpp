/*
 * Keeps the bar of the battle pass in step with the player's pass and animates it when tokens were
 * added. The copy in the preferences records what the bar last showed. UpdateBattlepassData
 * compares it with the current pass, then either sends the new tokens flying or lets
 * SetBattlepassData redraw everything and store the pass. A full bar forces that redraw, as does
 * the callback given to the pass popup.
 */
#include <algorithm>

#include "Tovrenn.Contract/PassRules.h"
#include "Tovrenn.Runtime/core/IPlayerManager.h"
#include "Tovrenn.Runtime/core/IQuestManager.h"
#include "Tovrenn.Runtime/core/PlayerPrefsManager.h"
#include "Tovrenn.Runtime/lobby/battle/BattlePresenter.h"
#include "Tovrenn.Runtime/seasons/pass/Screens.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "Tovrenn.StaticData/WarPass.h"

// The battle pass: new tokens fly into the bar. When the bar is full, it continues with the next step.

namespace Korrund {
namespace {

constexpr float secondsForTokens = 0.5f;

// `resume` is taken by value, so the coroutine owns it while it is suspended. A reference to the
// caller's temporary would dangle after the first wait.
Routine RefreshDelay(float seconds, std::function<void()> resume) {
    co_await Seconds(seconds);
    resume();
}

// Whether nothing but the number of tokens can have changed, so that updating the bar is enough.
bool IsOnlyTokens(const WarPassData& shown, const WarPassData& pass) {
    // A different id or entity means another pass, whose steps and rewards must be drawn anew.
    if (shown.id != pass.id || shown.entity != pass.entity) return false;
    // A rise from 550 to 585 tokens returns true. A drop needs the full redraw, and so does a
    // changed purchase time while the tokens are equal.
    return pass.tokens > shown.tokens ||
           (pass.tokens == shown.tokens && pass.bought.epoch_time == shown.bought.epoch_time);
}

// Rewards of the first step with something to collect, or of the next step.
PassRewardStepData PreviewOf(const WarPassData& pass, const GWarPass& rules, EntityId leagueId, const CardMap* frames) {
    // A step is waiting if its free reward isn't collected, or if its paid one isn't and the pass
    // is bought.
    const auto waiting = std::ranges::find_if(
        pass.steps, [&](const WarPassStep& step) { return !step.free || (!step.paid && IsBought(pass)); });
    // The test against end() also protects `*waiting` and the subtraction below.
    const bool isReady = UncollectedRewards(pass) > 0 && waiting != pass.steps.end();
    // The position in pass.steps doubles as the row in the reward table, so both must keep the
    // same order. With nothing to collect and currentStep 4, row 5 is previewed. Past the last row
    // the preview stays empty.
    const auto index = static_cast<std::size_t>(isReady ? waiting - pass.steps.begin()
                                                        : rules.GetStepInfo(pass.tokens).currentStep + 1);
    if (index >= rules.GetRewardTable().size()) return {};
    // The next step is built here from the pass's default tier and the league passed in, while a
    // waiting step brings its own.
    const WarPassStep step = isReady ? *waiting : WarPassStep{.tier = pass.GetDefaultTier(), .league = leagueId};
    const WarPassReward& row = rules.GetRewardTable()[index];
    PassRewardStepData preview{.premiumUnlocked = IsBought(pass),
                               .free = TrackReward::Of(row, step.tier, false, step.league, frames),
                               .paid = TrackReward::Of(row, step.tier, true, step.league, frames)};
    preview.free.collected = step.free;
    preview.paid.collected = step.paid;
    return preview;
}

}  // namespace

// Starts from the state that was last shown, so that a later unforced update can animate the
// difference. If none is stored, the current pass is drawn at once.
void BattlePresenter::InitializeBattlepass() {
    const WarPassData shown = Session().prefsManager()->WarPassData();
    IsSet(shown.entity) ? SetBattlepassData(shown) : UpdateBattlepassData(true);
}

void BattlePresenter::UpdateBattlepassData(bool force) {
    IQuestManager& quests = *Session().questManager();
    const WarPassData* pass = quests.GetCurrentWarpass();
    if (!pass) return;
    WarPassData shown = Session().prefsManager()->WarPassData();
    if (force || !IsOnlyTokens(shown, *pass)) return SetBattlepassData(*pass);

    const auto* row = StaticDataManager::GetEntityComponent<GWarPass>(pass->entity);
    if (!row) return;
    view->battlepass->SetState(row->GetStepInfo(pass->tokens).maxed);
    if (pass->tokens > shown.tokens) {
        shown.tokens = pass->tokens;
        // Only the token count of the stored copy changes. Storing it now keeps a second update
        // with the same count from sending the tokens again.
        Session().prefsManager()->SetWarPassData(std::move(shown));
        // The chain goes on after half a second and doesn't wait for the bar's own signal that it
        // is full.
        view->StartRoutine(RefreshDelay(secondsForTokens, chain_.Wait()));
        view->battlepass->SetShowProgress(true);  // the bar is hidden until the first tokens arrive
        view->battlepass->CollectTokens(pass->tokens);
    }
    // This path only turns the mark off. SetBattlepassData turns it on, together with the matching
    // reward preview.
    if (!quests.IsBattlepassRewardReady()) view->battlepass->SetRewardReady(false);
}

void BattlePresenter::SetBattlepassData(const WarPassData& pass) {
    const auto* row = StaticDataManager::GetEntityComponent<GWarPass>(pass.entity);
    if (!row) return;
    BattlepassWidget& widget = *view->battlepass;
    const WarPassStepInfo step = row->GetStepInfo(pass.tokens);
    if (step.maxed) {
        const GWarChest* chest = row->GetWarChest();
        // Steps beyond the reward table count as chest levels: currentStep 32 with 30 rows gives
        // level 2.
        widget.SetChestLevel(step.currentStep - static_cast<int>(row->GetRewardTable().size()),
                             chest ? static_cast<int>(chest->levels.size()) : 0);
    } else {
        // With currentStep 10 the next row has index 11, which the player sees as step 12.
        widget.SetNextStep(step.currentStep + 2);  // the next step, counted from 1
    }
    widget.SetState(step.maxed);
    widget.SetRewardReady(Session().questManager()->IsBattlepassRewardReady());
    // An unchanged default value of nextStepTokens marks that no step follows. The lower bound
    // then becomes 0 instead of the current step's tokens.
    const bool isComplete = step.nextStepTokens == WarPassStepInfo().nextStepTokens;  // then all tokens are shown
    widget.SetProgress(pass.tokens, isComplete ? 0 : step.currentStepTokens, step.nextStepTokens);
    // Progress stays hidden only with no tokens and a first step whose free reward is still
    // uncollected.
    widget.SetShowProgress(pass.tokens > 0 || pass.steps.empty() || pass.steps.front().free);
    const MetaPlayerData* player = Session().playerManager()->GetPlayerData();
    // The player's present league comes first; the pass's league stands in when there is no player
    // data.
    widget.SetRewards(PreviewOf(pass, *row, player ? player->leagueId : pass.league, cardMap_.get()));
    Session().prefsManager()->SetWarPassData(pass);  // not its Copy(), which loses the pass's id
}

void BattlePresenter::OnBattlepass() {
    if (IsPresenting()) ShowBattlepass(battlepassPopup_, Context(), [this] { UpdateBattlepassData(true); });
}

}  // namespace Korrund
