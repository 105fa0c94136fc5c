// The list of all leagues, the highest at the top.

#include <algorithm>

#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Engine/Layout/ScrollArea.h"
#include "Tovrenn.Content/AssetMap.h"
#include "Tovrenn.Content/ContentInstancier.h"
#include "Tovrenn.Runtime/collection/Screens.h"
#include "Tovrenn.Runtime/core/ILeaderboardManager.h"
#include "Tovrenn.Runtime/core/IPlayerManager.h"
#include "Tovrenn.Runtime/core/PlayerPrefsManager.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.Runtime/seasons/leagues/LeagueWidgets.h"
#include "Tovrenn.Runtime/seasons/leagues/Screens.h"
#include "Tovrenn.Runtime/seasons/rankings/Screens.h"
#include "Tovrenn.Runtime/ui/Presenters.h"
#include "Tovrenn.StaticData/Leagues.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {

// Contains either an ordinary league or a season league; the other widget is hidden.
class LadderRow : public Component {
public:
    Ref<LeagueWidget> league;
    Ref<SeasonWidget> season;
    Ref<SceneObject> ownMark;
    PARTS(league, season, ownMark)

    EntityId leagueId = 0;
};
PART(LadderRow);

class PopupLeagueInfo : public AnimatorView {
public:
    Ref<ScrollArea> scroll;
    Rows<LadderRow> leagues;
    PARTS(scroll, leagues)

    Signal<EntityId> onSeasonReward, onCardClicked;

    // Rebuilds the whole list and can be called again, as happens when the season changes.
    void SetLeagues(const AssetMap* emblems, const UILeaguePlayerData& player) {
        std::vector<UILeagueData> ladder;
        for (const EntityId id : StaticDataManager::Leagues()) ladder.push_back(UILeagueData::Of(emblems, id));
        // Sorting comes before reversing, because SortLeagues merges neighbours and finds the next
        // league in ascending order. The reversal only puts the highest league at the top.
        ladder = SortLeagues(std::move(ladder));
        std::ranges::reverse(ladder);
        leagues.Show(ladder, [&](LadderRow& row, const UILeagueData& data, Subscriptions& whileShown) {
            row.leagueId = data.id;
            row.ownMark->SetActive(data.id == player.leagueId);
            row.league->Object().SetActive(!data.isSeason);
            row.season->Object().SetActive(data.isSeason);
            if (data.isSeason) {
                row.season->SetLeague(data);
                // Has to follow SetLeague, which stores the league and creates the division rows
                // that the player's medals are compared with.
                row.season->SetPlayerData(player);
                // The id is copied into the handler because `data` refers to the local ladder,
                // which is gone by the time of a tap.
                whileShown += row.season->btnRewards->onClick.Connect([this, id = data.id] { onSeasonReward(id); });
            } else {
                row.league->SetLeague(data);
                whileShown += row.league->onCardClicked.Connect([this](EntityId card) { onCardClicked(card); });
            }
        });
    }
    // Only remembers the target; OnUpdate does the scrolling. A later call replaces the earlier
    // target.
    void SetActiveLeague(EntityId leagueId) { activeLeague_ = leagueId; }

protected:
    // The layout changes while the view opens, so the list is centred in each frame until then.
    void OnUpdate() override {
        if (!activeLeague_) return;
        CenterOnLeague(*activeLeague_);
        // Once the view can be used, the target is dropped; otherwise the list would jump back in
        // each frame while the player scrolls.
        if (Interactable()) activeLeague_.reset();
    }

private:
    // Puts the row's position in the middle of the window. With a window of 1000 and content of
    // 3000, the range is 2000; a row at y = -1500 gives (-500 + 1500) / 2000 = 0.5, so the
    // position is 0.5. A row at y = -200 gives -0.15, which is clamped to 0, and the list stays at
    // the top, position 1.
    void CenterOnLeague(EntityId leagueId) {
        const float window = scroll->Object().Place().GetRect().height;
        // At least 1, so that content that fits into the window doesn't cause a division by zero
        // or a negative range.
        const float range = std::max(scroll->content->Place().GetRect().height - window, 1.0f);
        float position = 0;
        for (std::size_t index = 0; index < leagues.Count(); index++)
            if (LadderRow& row = leagues.At(index); row.leagueId == leagueId)
                position = 1 - std::clamp((-window / 2 - row.Object().Place().LocalPosition().y) / range, 0.0f, 1.0f);
        scroll->SetNormalizedPosition({scroll->NormalizedPosition().x, position});
    }

    std::optional<EntityId> activeLeague_;
};
VIEW(PopupLeagueInfo);

namespace {

class LeagueInfoPresenter : public BlurPresenter<PopupLeagueInfo> {
public:
    LeagueInfoPresenter(const ScreenContext& context, EntityId cardToShow)
        : BlurPresenter(context), cardToShow_(cardToShow) {
        // OnViewOpened passes this map on for the emblems of all rows.
        AddDependantOperation(ContentInstancier::GetAssetMap<AssetMap>(
            "leagues", [this](std::shared_ptr<const AssetMap> map) { emblems_ = std::move(map); }));
    }

private:
    // Without player data the result is the default one with league 0, medals 0 and no season end.
    UILeaguePlayerData Standing() const {
        IPlayerManager& manager = *Session().playerManager();
        const MetaPlayerData* player = manager.GetPlayerData();
        if (!player) return {};
        const int medals = static_cast<int>(player->medals);
        const auto season = manager.GetSeasonData();  // empty before the player's first match of the season
        const auto* league = StaticDataManager::GetEntityComponent<GMatchSeasonLeague>(player->leagueId);
        // Stands in for the server's figure while there is no season data. Outside a season league
        // there is no reset rule, and the value is 0.
        const int withoutMatches = league ? league->GetResetForMedals(medals) : 0;
        return {.leagueId = player->leagueId,
                .currentMedals = medals,
                .resetMedals = season ? season->resetMedals : withoutMatches,
                .seasonEnd = {static_cast<std::int64_t>(manager.GetSeasonEnd())}};
    }

    void OnViewOpened() override {
        using Data = StaticDataManager;
        const UILeaguePlayerData player = Standing();
        view->SetLeagues(emblems_.get(), player);
        // Standing is read again on each change, because league, medals and season end may all
        // differ from those at opening.
        untilClosed += Session().leaderboardManager()->ListenSeasonChange(
            [this] { view->SetLeagues(emblems_.get(), Standing()); });
        // A player in any tutorial league is taken to the first of them.
        view->SetActiveLeague(Data::IsTutorialLeague(player.leagueId) ? Data::FirstTutorialLeague() : player.leagueId);
        untilClosed += view->onSeasonReward.Connect([this](EntityId leagueId) {
            const auto season = Session().playerManager()->GetSeasonData();
            // The season's medals count only for the league they were won in; for any other season
            // league the rewards open with 0.
            ShowSeasonRewards(popup_, Context(), leagueId, season && season->leagueId == leagueId ? season->medals : 0);
        });
        untilClosed += view->onCardClicked.Connect([this](EntityId cardId) { ShowCard(cardId); });
        if (!cardToShow_) return;
        // Overrides the target set above, so the list moves to the card's league and not to the
        // player's.
        view->SetActiveLeague(Data::GetLeagueIdForCard(cardToShow_));
        ShowCard(cardToShow_);
    }

    // If the player tries the card in a training, the lobby returns to this screen.
    void ShowCard(EntityId cardId) {
        PlayerPrefsManager& preferences = *Session().prefsManager();
        // Set before the card opens. The callback takes it back when no hero is being tried;
        // otherwise it has to stay set for the way back from the training.
        preferences.SetTryOverLeagueInfo(true);
        ShowCardInfo(popup_, Context(), cardId, {.AllowTry = true, .withShop = false}, [&preferences](std::uint32_t) {
            if (preferences.TryHero() == 0) preferences.SetTryOverLeagueInfo(false);
        });
    }

    // 0 when the list is opened without a card.
    const EntityId cardToShow_;
    std::shared_ptr<const AssetMap> emblems_;
    PopupSlot popup_{*this};
};

}  // namespace

void ShowLeagueInfo(PopupSlot& slot, const ScreenContext& context, EntityId cardToShow) {
    slot.Show(std::make_shared<LeagueInfoPresenter>(context, cardToShow));
}

FAKE_PRESENTER(PopupLeagueInfo, [](PopupLeagueInfo& view) {
    const EntityId league = StaticDataManager::GetFirstSeasonLeagueId();
    const AssetMap emblems = SampleEmblems();
    // Sample standing: 3700 medals now, 3512 after the reset, no season pass, and a season that
    // ends in 570,000 seconds, about six and a half days.
    view.SetLeagues(&emblems, {league, 3700, 3512, false, PluginManager::ServerTime().AddSeconds(570'000)});
    view.SetActiveLeague(league);
})

}  // namespace Korrund
