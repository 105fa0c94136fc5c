/*
 * Runs the popups for a season's info, a promotion and a season's result. They share a template
 * that requests the league pictures when it is constructed, shows the emblem in Setup and updates
 * the end time whenever the season changes. The result popup adds the division and the medals,
 * claims the reward at the first press of a button, shows what was won and then closes.
 */
#include "Tovrenn.Content/AssetMap.h"
#include "Tovrenn.Content/ContentInstancier.h"
#include "Tovrenn.Runtime/core/ILeaderboardManager.h"
#include "Tovrenn.Runtime/core/IPlayerManager.h"
#include "Tovrenn.Runtime/progression/chests/Screens.h"
#include "Tovrenn.Runtime/seasons/leagues/LeagueData.h"
#include "Tovrenn.Runtime/seasons/rankings/Screens.h"
#include "Tovrenn.Runtime/seasons/rankings/SeasonPopups.h"
#include "Tovrenn.Runtime/ui/Presenters.h"
#include "Tovrenn.StaticData/Leagues.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {
namespace {

// Shows a league and the remaining time of the season.
template <class Kind>
class SeasonPresenter : public Kind {
public:
    SeasonPresenter(const ScreenContext& context, EntityId leagueId) : Kind(context), leagueId_(leagueId) {
        // Registered as an operation that the presenter depends on, because Setup already reads
        // the map through Emblem.
        this->AddDependantOperation(ContentInstancier::GetAssetMap<AssetMap>(
            "leagues", [this](std::shared_ptr<const AssetMap> map) { leaguesMap_ = std::move(map); }));
    }

protected:
    void Setup() override {
        const LeagueEmblem emblem = Emblem();
        // Without a picture the name isn't set either, and the popup keeps what its scene
        // contains.
        if (emblem.icon) this->view->SetLeague(emblem.icon, emblem.nameId);
        this->untilDisposed += this->Session().leaderboardManager()->ListenSeasonChange([this] { ShowSeasonEnd(); });
        ShowSeasonEnd();
    }

    // Division 0 stands for the league as a whole. The divisions themselves count from 1.
    LeagueEmblem Emblem(int division = 0) const { return LeagueEmblem::Of(leaguesMap_.get(), leagueId_, division); }

    const EntityId leagueId_;

private:
    void ShowSeasonEnd() {
        // The listener from Setup lasts until the presenter is disposed, not just until the popup
        // closes, so it has to cope with a missing view.
        if (this->view)
            this->view->SetSeasonEnd({static_cast<std::int64_t>(this->Session().playerManager()->GetSeasonEnd())});
    }

    std::shared_ptr<const AssetMap> leaguesMap_;
};
using SeasonInfoPresenter = SeasonPresenter<PopupPresenter<PopupSeasonInfo>>;
using SeasonPromotionPresenter = SeasonPresenter<BlurPresenter<PopupSeasonPromotion>>;

class SeasonEndPresenter : public SeasonPresenter<PopupPresenter<PopupSeasonEnd>> {
public:
    SeasonEndPresenter(const ScreenContext& context, const IPlayerManager::SeasonData& season)
        : SeasonPresenter(context, season.leagueId), season_(season) {}

protected:
    void Setup() override {
        SeasonPresenter::Setup();
        const auto* league = StaticDataManager::GetEntityComponent<GMatchSeasonLeague>(season_.leagueId);
        const int division = league ? league->GetDivisionForMedals(season_.medals) : 0;
        // Division 0 means that the medals reach none, or that static data lacks the league. The
        // icon is then hidden with a null picture, as Emblem(0) would give the picture of the
        // league instead.
        view->SetDivisionIcon(division > 0 ? Emblem(division).icon : nullptr);
        view->SetMedals(season_.medals, season_.resetMedals);
        view->SetHasReward(IsSet(season_.chestReward));
    }

    void OnViewOpened() override {
        untilClosed += view->chestButton->onClick.Connect([this] { OnOpenChest(); });
        untilClosed += view->closeButton->onClick.Connect([this] { OnOpenChest(); });
    }

private:
    void OnOpenChest() {
        // Both buttons end up here, and the flag is never reset, so further presses can't claim a
        // second time, not even after the view is unblocked.
        if (std::exchange(isClaiming_, true)) return;
        view->Block();
        // `known` is captured before ConsumeSeason starts, so it describes the cards from before
        // the reward. Taken in the callback, it could already include the new ones.
        Session().playerManager()->ConsumeSeason(
            WhileAlive([this, known = KnownCards::Before(Context())](const std::optional<RewardResult>& result) {
                // The presenter can still be alive when the answer comes, but no longer be on
                // screen.
                if (!IsPresenting()) return;
                view->Unblock(false);
                // No result means that the claim failed. The popup closes without a reveal, so the
                // player isn't stuck in a popup that the back key can't close.
                if (!result) return Stop();
                // The popup stays open beneath the reveal and stops when that has finished, which
                // is also when the caller's `closed` can follow.
                ShowRewardSequence(reveal_, Context(), *result, known, true, [this] { Stop(); });
            }));
    }

    const IPlayerManager::SeasonData season_;
    bool isClaiming_ = false;
    PopupSlot reveal_{*this};
};

}  // namespace

void ShowSeasonInfo(PopupSlot& slot, const ScreenContext& context, EntityId leagueId, std::function<void()> closed) {
    slot.Show(std::make_shared<SeasonInfoPresenter>(context, leagueId), std::move(closed));
}

void ShowSeasonPromotion(PopupSlot& slot, const ScreenContext& context, EntityId leagueId,
                         std::function<void()> closed) {
    slot.Show(std::make_shared<SeasonPromotionPresenter>(context, leagueId), std::move(closed));
}

void ShowSeasonEnd(PopupSlot& slot, const ScreenContext& context, std::function<void()> closed) {
    const auto season = context.Session().playerManager()->GetSeasonData();
    // With no season to show, the caller still gets its callback and can go on.
    if (!season) return closed();
    slot.Show(std::make_shared<SeasonEndPresenter>(context, *season), std::move(closed));
}

}  // namespace Korrund
