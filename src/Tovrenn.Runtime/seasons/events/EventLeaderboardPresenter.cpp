// The ranking of one event: players, and clans.

#include <algorithm>

#include "Corvane.Runtime/foundation/LocalizeText.h"
#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Engine/Drawing/Pictures.h"
#include "Engine/Input/Selectable.h"
#include "Tovrenn.Contract/PlayerDocRecords.h"
#include "Tovrenn.Runtime/clans/Screens.h"
#include "Tovrenn.Runtime/community/Screens.h"
#include "Tovrenn.Runtime/core/IClanManager.h"
#include "Tovrenn.Runtime/core/IEventManager.h"
#include "Tovrenn.Runtime/core/ILeaderboardManager.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.Runtime/seasons/events/Screens.h"
#include "Tovrenn.Runtime/ui/Countdown.h"
#include "Tovrenn.Runtime/ui/Presenters.h"
#include "Tovrenn.Runtime/ui/rankings/RankingList.h"
#include "Tovrenn.Runtime/ui/rankings/RankingRows.h"

namespace Korrund {

class EventLeaderboardView : public AnimatorView {
public:
    enum class ETab { Player, Clan };

    Ref<Toggle> playerTabToggle, clanTabToggle;
    Ref<PlayerRanking> playerList;
    Ref<ClanRanking> clanList;
    Ref<LocalizeText> eventName;
    Ref<Image> eventIcon;
    Ref<Countdown> eventEnds;
    Ref<SceneObject> endsGroup;
    PARTS(playerTabToggle, clanTabToggle, playerList, clanList, eventName, eventIcon, eventEnds, endsGroup)

    void SetEvent(const EventInstance& event) {
        eventName->SetId("gui", event.name);
        eventIcon->Object().SetActive(!event.icon.empty());
        if (!event.icon.empty()) eventIcon->SetSprite(Pictures::Find(event.icon));
        eventEnds->SetEta(event.end);
        // The handler captures the group alone, not the view. It hides the group when the
        // countdown ends while the page is open; the next line handles an event that has already
        // ended.
        eventEnds->onTimeReached = [group = endsGroup] { group->SetActive(false); };
        endsGroup->SetActive(event.end > PluginManager::ServerTime());
        const SpritePtr star = Pictures::Find("icon/star");
        playerList->SetScoreIcon(star);
        clanList->SetScoreIcon(star);
    }

    void SetTab(ETab tab) {
        playerList->Object().SetActive(tab == ETab::Player);
        clanList->Object().SetActive(tab == ETab::Clan);
    }
};
VIEW(EventLeaderboardView);

namespace {

// Shows one list at a time and requests its ranking whenever its tab is turned on. The event is
// copied, so the page doesn't depend on the caller's object while answers are pending.
class EventLeaderboardPresenter : public BlurPresenter<EventLeaderboardView> {
public:
    EventLeaderboardPresenter(const ScreenContext& context, EventInstance event)
        : BlurPresenter(context), event_(std::move(event)) {}

private:
    using enum EventLeaderboardView::ETab;

    void OnViewOpened() override {
        view->SetEvent(event_);
        // The toggle is set before the handlers are connected, so this can't start a load. The
        // call of Refresh at the end makes the first one; in the other order the page could
        // refresh twice.
        view->playerTabToggle->SetOn(true);
        for (const auto tab : {Player, Clan})
            untilClosed += (tab == Player ? view->playerTabToggle : view->clanTabToggle)
                               ->onValueChanged.Connect([this, tab](bool isOn) {
                                   // A change of tabs can signal both toggles, and the one being
                                   // turned off must not switch the list back.
                                   if (isOn) Refresh(tab);
                               });
        untilClosed += view->playerList->onSelectPlayer.Connect([this](const std::string& id, Vec2) {
            // A row with an empty id has no profile to open.
            if (!id.empty()) ShowPlayerProfile(profile_, Context(), id);
        });
        untilClosed += view->clanList->onSelectClan.Connect(
            [this](const std::string& id) { ShowClanProfile(profile_, Context(), id); });
        Refresh(Player);
    }

    // If the ranking can't be loaded, the next change of tabs tries again.
    void Refresh(EventLeaderboardView::ETab tab) {
        view->SetTab(tab);
        ILeaderboardManager& rankings = *Session().leaderboardManager();
        // The clan branch returns before isRefreshing_ is touched, so each visit to this tab sends
        // a new request, even if an earlier one is pending.
        if (tab == Clan) {
            view->clanList->SetShowLoading(true);
            return rankings.GetEventClanLeaderboard(event_.guid, WhileAlive([this](const auto& clans) {
                                                        if (!IsPresenting()) return;
                                                        clans ? ShowClans(*clans) : view->clanList->ShowFailure();
                                                    }));
        }
        // The loading state is set before the guard. A player who leaves the tab and returns
        // during a load sees it again, and the pending answer then fills the list.
        view->playerList->SetShowLoading(true);
        if (std::exchange(isRefreshing_, true)) return;
        rankings.GetEventPlayerLeaderboard(event_.guid, WhileAlive([this](const auto& players) {
                                               // Cleared before the test for presenting, so an
                                               // answer that comes while the page isn't presented
                                               // doesn't block later loads.
                                               isRefreshing_ = false;
                                               if (!IsPresenting()) return;
                                               players ? ShowPlayers(*players) : view->playerList->ShowFailure();
                                           }));
    }

    // Replaces the player's points, because the ranking may be older than his record.
    void ShowPlayers(std::vector<LeaderboardData> players) {
        // GetEventPlayData returns an empty record if the player has none for this event, so
        // points needs no separate test for that case.
        const int points = Session().eventManager()->GetEventPlayData(event_.guid).points;
        MergeOwnPlayer(players, Session(), points > 0);
        // If the ranking lists the player with 40 points but his record has 55, his row gets 55.
        // The sort must follow, or he would keep the place that belongs to 40.
        for (LeaderboardData& row : players)
            if (row.isPlayer) row.medals = points;
        SortRanking(players);
        view->playerList->SetPlayers(std::move(players));
    }

    void ShowClans(std::vector<ClanProfilData> clans) {
        // The pointer is null for a player without a clan; then no row is marked as his.
        const ClanStatusData* own = Session().clanManager()->GetClan();
        for (ClanProfilData& clan : clans) clan.isPlayerClan = own && clan.id == own->id;
        // Highest score first, and clans with equal scores keep the order received: 30, 50, 30
        // becomes 50, 30, 30 with the first 30 still ahead of the second.
        std::ranges::stable_sort(clans, std::greater(), &ClanProfilData::medals);
        view->clanList->SetClans(std::move(clans));
    }

    const EventInstance event_;
    bool isRefreshing_ = false;  // the ranking of players is being loaded
    // Player and clan profiles share this slot.
    PopupSlot profile_{*this};
};

}  // namespace

// The presenter takes the event by value, so the caller's reference need only last for this call.
void ShowEventLeaderboard(PopupSlot& slot, const ScreenContext& context, const EventInstance& event) {
    slot.Show(std::make_shared<EventLeaderboardPresenter>(context, event));
}

FAKE_PRESENTER(EventLeaderboardView, [](EventLeaderboardView& view) {
    EventInstance event;
    event.name = "event_frograin_name", event.icon = "figure/frog";
    // The end lies 200,000 seconds ahead, a little over two days, so the countdown group is
    // visible in the sample.
    event.end = PluginManager::ServerTime().AddSeconds(200'000);
    view.SetEvent(event);
    view.playerList->SetPlayers(SampleRanking(40, 24));
})

}  // namespace Korrund
