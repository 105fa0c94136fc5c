// The screen of the battle pass. It shows the current or the previous pass; the player can collect rewards of both.

#include "Corvane.Runtime/foundation/Localisation.h"
#include "FirebaseWrapper.Runtime/AnalyticsManager.h"
#include "Tovrenn.Content/AssetMap.h"
#include "Tovrenn.Content/ContentInstancier.h"
#include "Tovrenn.Contract/PassRules.h"
#include "Tovrenn.Contract/requests/WarPass.h"
#include "Tovrenn.Interop/Send.h"
#include "Tovrenn.Runtime/core/IPlayerManager.h"
#include "Tovrenn.Runtime/core/IQuestManager.h"
#include "Tovrenn.Runtime/core/PlayerPrefsManager.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.Runtime/progression/chests/Screens.h"
#include "Tovrenn.Runtime/seasons/pass/BattlepassView.h"
#include "Tovrenn.Runtime/seasons/pass/Screens.h"
#include "Tovrenn.Runtime/shop/Screens.h"
#include "Tovrenn.Runtime/ui/FloatingAlert.h"
#include "Tovrenn.Runtime/ui/Presenters.h"
#include "Tovrenn.Runtime/ui/popups/TooltipPresenter.h"
#include "Tovrenn.StaticData/Economy.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "Tovrenn.StaticData/WarPass.h"

namespace Korrund {
namespace {

using Data = StaticDataManager;

// A collected reward is no longer special, so `collected` has to be filled in before this is
// asked.
bool IsSpecial(const TrackReward& reward) {
    const bool isBigChest =
        reward.type == ERewardType::chest && (reward.assetId == "chest04" || reward.assetId == "chest05");
    return !reward.collected && (reward.IsCosmetic() || isBigChest);
}

// A step that was reached keeps its reward column and league. The others have the present ones.
WarPassStep StateOf(const WarPassData& pass, std::size_t step, EntityId league) {
    // pass.steps contains only the steps that were reached. With five entries, steps 0 to 4 are
    // reached and step 5 takes the default tier and the given league, with nothing collected.
    return step < pass.steps.size() ? pass.steps[step] : WarPassStep{.tier = pass.GetDefaultTier(), .league = league};
}

// Joins the table of rewards, which is the same for everyone, with the player's progress. Each row
// adds exactly one step, so steps.size() at the top of the loop is the index of the current row.
std::vector<PassRewardStepData> StepsOf(const WarPassData& pass, const GWarPass& rules, EntityId playerLeague,
                                        const CardMap* frames) {
    std::vector<PassRewardStepData> steps;
    for (const WarPassReward& row : rules.GetRewardTable()) {
        const bool isReached = steps.size() < pass.steps.size();
        const WarPassStep state = StateOf(pass, steps.size(), playerLeague);
        PassRewardStepData step{.requieredToken = row.tokens,
                                .premiumUnlocked = IsBought(pass),
                                .free = TrackReward::Of(row, state.tier, false, state.league, frames),
                                .paid = TrackReward::Of(row, state.tier, true, state.league, frames)};
        step.SetCompleted(isReached);
        // Copied before IsSpecial is called, which looks at these flags.
        step.free.collected = state.free;
        step.paid.collected = state.paid;
        step.isSpecialReward = IsSpecial(step.free) || IsSpecial(step.paid);
        steps.push_back(std::move(step));
    }
    return steps;
}

// The levels of the chest count from the end of the reward track. If the last row needs 5000
// tokens, levels of 500 and 1000 become 5500 and 6000. The list is empty when there is no chest or
// no row to count from.
std::vector<int> ChestLevelsOf(const GWarPass& rules) {
    std::vector<int> thresholds;
    const GWarChest* chest = rules.GetWarChest();
    if (chest && !rules.GetRewardTable().empty())
        for (const WarChestLevel& level : chest->levels)
            thresholds.push_back(rules.GetRewardTable().back().tokens + level.tokens);
    return thresholds;
}

// Displays one pass at a time, chosen by battlepassId_ and isCurrent_, which LoadPass sets
// together. Refresh rebuilds the view from the quest manager's data, so a change is shown by
// calling it again and not by editing the view's state.
class BattlepassPresenter : public FullScreenObserverPresenter<BattlepassView> {
public:
    explicit BattlepassPresenter(const ScreenContext& context) : FullScreenObserverPresenter(context) {
        AddDependantOperation(ContentInstancier::GetAssetMap<CardMap>(
            "cards", [this](std::shared_ptr<const CardMap> map) { cardMap_ = std::move(map); }));
    }

private:
    IQuestManager& Quests() const { return *Session().questManager(); }
    const MetaPlayerData* Player() const { return Session().playerManager()->GetPlayerData(); }
    // Looked up by id on each call and null when the manager has no such pass, so callers check it
    // again after waiting for a popup or a reply.
    const WarPassData* Pass() const { return Quests().GetWarpass(battlepassId_); }
    const WarPassData* PassOf(bool isCurrent) const {
        return isCurrent ? Quests().GetCurrentWarpass() : Quests().GetPreviousWarpass();
    }

    void Setup() override {
        Observe("/game/player/warpass/*", &BattlepassPresenter::OnNewBattlepass, EModificationType::Added);
    }
    void OnViewOpened() override {
        untilClosed += view->btnClose->onClick.Connect([this] { Stop(); });
        untilClosed += view->track->onFreeReward.Connect([this](int step) { ConsumeReward(step, false); });
        untilClosed += view->track->onPaidReward.Connect([this](int step) { ConsumeReward(step, true); });
        untilClosed += view->premiumBtn->onClick.Connect([this] { OnPremium(); });
        untilClosed += view->skipTierBtn->onClick.Connect([this] { OnSkipTier(); });
        untilClosed += view->warChestBtn->onClick.Connect([this] { OnWarChest(); });
        // The same button leads to the previous pass and back again.
        untilClosed += view->lastSeasonBtn->onClick.Connect([this] { LoadPass(!isCurrent_); });
        untilClosed += view->tooltipTierBtn->onClick.Connect([this] { OnTooltip(); });
        untilClosed += Session().playerManager()->ListenPlayerChanges([this] { ShowGems(); });
        ShowGems();
        // Opens with the current pass, which ShowBattlepass has required to exist.
        LoadPass(true);
    }

    // The displayed pass has just become the previous one.
    void OnNewBattlepass() {
        // Loading the previous pass keeps the same pass on the screen, now with the limits of a
        // past season: no purchase and no skipping.
        if (IsPresenting() && view) LoadPass(false);
    }

    void LoadPass(bool isCurrent) {
        const WarPassData* pass = PassOf(isCurrent);
        // When the other pass doesn't exist, the flag and the id stay as they are, and the present
        // pass remains on the screen.
        if (!pass) return;
        isCurrent_ = isCurrent;
        battlepassId_ = pass->id;
        Refresh();
    }

    void Refresh() {
        const WarPassData* pass = Pass();
        const GWarPass* rules = RulesOf(pass);
        if (!rules) return;
        // Skipping is offered only if this configuration exists and allows it.
        const auto* config = Data::GetEntityComponent<GWarPassConfig>(Data::GetInitialTransaction()->warPassConfig);
        // While a deal runs, its price replaces the regular one.
        const std::optional<PassDeal> deal = RunningDeal(*pass, PluginManager::ServerTime());
        // The pass that isn't displayed. Its uncollected rewards are counted for the switch
        // button; without such a pass the count stays empty, which differs from 0.
        const WarPassData* other = PassOf(!isCurrent_);
        // The league given here matters only for steps not yet reached; without player data it is
        // the league of the pass.
        view->SetState({.steps = StepsOf(*pass, *rules, Player() ? Player()->leagueId : pass->league, cardMap_.get()),
                        .warChestLevels = ChestLevelsOf(*rules),
                        .currentToken = pass->tokens,
                        .season = pass->season,
                        .end = Time::FromSeconds(pass->end.epoch_time),
                        .isLastSeason = !isCurrent_,
                        .isPremium = IsBought(*pass),
                        .showSkipTier = config && config->enableSkipTiers,
                        .skipPrice = rules->GetSkipTierPrice(),
                        .premiumPrice = deal ? deal->price : rules->GetPrice(),
                        .otherSeasonRewardCount = other ? std::optional(UncollectedRewards(*other)) : std::nullopt});
    }

    void ShowGems() {
        if (Player()) view->gems->JumpTo(static_cast<int>(Player()->gems));
    }

    // Handles a tap on either lane. A reward that can't be collected yet is only shown, one that
    // was already collected is ignored, and the rest are requested.
    void ConsumeReward(int step, bool paid) {
        const WarPassData* pass = Pass();
        if (!pass) return;
        // Reached steps have indices below the size: with five steps, index 5 is the first that
        // can't be collected. This check also protects the access in the next line.
        if ((paid && !IsBought(*pass)) || step >= std::ssize(pass->steps)) return ShowReward(*pass, step, paid);
        const WarPassStep& state = pass->steps[static_cast<std::size_t>(step)];
        if (paid ? state.paid : state.free) return;
        // Blocked until the grant has finished, so that a second tap can't request the same
        // reward.
        view->Block();
        // The id is copied, so the request stays with this pass even if another one is loaded in
        // the meantime.
        const auto request = [&quests = Quests(), id = battlepassId_, step, paid](auto granted) {
            quests.ConsumeWarpassReward(id, step, paid, granted);
        };
        ShowGrant(reveal_, Context(), request, {.source = view->track->GetRewardScreenPosition(step, paid)}, [this] {
            view->Unblock(false);
            // Reads the pass again, which now determines whether the reward appears as collected.
            Refresh();
            Session().playerManager()->RequestRefreshingTopBar();
        });
    }

    // For rewards that can't be collected now: opens the contents of a chest, and does nothing for others except a
    // notice on the paid lane.
    void ShowReward(const WarPassData& pass, int step, bool paid) {
        if (!Player()) return;
        const bool locked = paid && !IsBought(pass);
        // Takes the type from the steps on display, so `step` must be an index of the list that
        // Refresh has passed to the view.
        if (view->track->Steps().at(static_cast<std::size_t>(step)).Reward(paid).type != ERewardType::chest) {
            if (locked) FloatingAlert::ShowAlert(Localisation::GetLocaleText("gui", "battlepass_reward_locked"));
            return;
        }
        // An unreached step uses the league of the pass if it has one, and otherwise the player's
        // present league.
        const WarPassStep state =
            StateOf(pass, static_cast<std::size_t>(step), IsSet(pass.league) ? pass.league : Player()->leagueId);
        const EntityId chest = RulesOf(&pass)->GetRewardForStep(step, state.tier, paid);
        if (IsSet(chest)) ShowChestInfo(popup_, Context(), chest, {.leagueId = state.league, .locked = locked});
    }

    void OnSkipTier() {
        const GWarPass* rules = RulesOf(Pass());
        // Only the current pass can be advanced, and only while a step is left: with 30 rows and
        // 30 reached steps nothing happens.
        if (!isCurrent_ || !rules || Pass()->steps.size() >= rules->GetRewardTable().size()) return;
        // The handlers copy this price, so the question and the check of the gems use the same
        // amount. SkipTier runs only after both.
        const ShopPrice price{rules->GetSkipTierPrice(), Currency::Gems};
        AskToSkipTier(popup_, Context(), price, Localisation::GetLocaleText("gui", "battlepass_skip_query"),
                      [this, price] { WhenAffordable(popup_, Context(), price, [this] { SkipTier(); }); });
    }

    void SkipTier() {
        // Fetched again, since time has passed in the popups.
        const WarPassData* pass = Pass();
        if (!pass) return;
        // The number of reached steps is also the index of the first unreached one: after seven
        // steps, step 7 is completed. It is taken before sending, because the reply may find the
        // pass already advanced.
        const int step = static_cast<int>(pass->steps.size());
        view->Block();
        // Held until disposal and not just until closing, so the reply is still handled without a
        // view; that is why the callback checks `view`.
        untilDisposed +=
            Send(Requests::SkipWarPassStep, {pass->id}, [this, step, entity = pass->entity](const Verdict& verdict) {
                if (view) view->Unblock(false);
                if (!verdict) return;
                // Logged for every successful skip, even if the screen is no longer shown.
                AnalyticsManager::LogEvent("warpass_skip",
                                           {{"item_id", std::to_string(entity)}, {"step", std::int64_t{step}}});
                // The player may have switched to the previous pass while waiting, and the step
                // must not be completed on that one.
                if (!IsPresenting() || !isCurrent_) return;
                view->CompleteStep(step);
                Session().prefsManager()->SetWarPassData(*Quests().GetCurrentWarpass());
            });
    }

    void OnPremium() {
        // The previous pass can't be bought. After a purchase, Refresh unlocks the paid lane.
        if (isCurrent_) ShowBuyBattlepass(purchase_, Context(), [this] { Refresh(); });
    }

    void OnWarChest() {
        const WarPassData* pass = Pass();
        if (!pass || !Player()) return;
        // Prefers the league stored in the pass; the value 0xFFFFFFFF is not used as a league, and
        // the player's league takes its place.
        ShowWarchestInfo(popup_, Context(), pass->league < 0xFFFFFFFF ? pass->league : Player()->leagueId, pass->id);
    }

    void OnTooltip() {
        const TooltipData tip{.locTable = "gui",
                              .locId = "tooltip_tokens",
                              .position = view->TooltipPosition(),
                              .orientation = TooltipOrientation::bottom};
        tooltip_.Show(std::make_shared<TooltipPresenter>(Views(), tip));
    }

    std::shared_ptr<const CardMap> cardMap_;
    // An id instead of a pointer, so that Pass() finds the present data each time.
    std::string battlepassId_;
    bool isCurrent_ = true;
    // Separate slots for information and questions, the purchase, the reveal of rewards and the
    // tooltip, so each kind is shown through a slot of its own.
    PopupSlot popup_{*this}, purchase_{*this}, reveal_{*this}, tooltip_{*this};
};

}  // namespace

// Without a current pass no screen opens, even if a previous one exists, and `closed` is called at
// once so that the caller can go on. `closed` may be empty.
void ShowBattlepass(PopupSlot& slot, const ScreenContext& context, std::function<void()> closed) {
    if (context.Session().questManager()->GetCurrentWarpass())
        slot.Show(std::make_shared<BattlepassPresenter>(context), std::move(closed));
    else if (closed)
        closed();
}

}  // namespace Korrund
