/*
 * Picks one of three intros for a match, fills its window and matches its animation to the
 * countdown. The constructors register the loading of pictures and event data as operations the
 * presenter depends on. Setup fills in map and league, or the event, while the teams, the camera's
 * intro and the speed of the animation wait for OnViewOpened. The countdown travels as a function
 * from MakeMatchIntro down to IntroPresenter, so the time is read when it is needed and not when
 * the presenter is made.
 */
#include "Tovrenn.Runtime/match/intro/MatchIntro.h"

#include "Tovrenn.Match/arena/field/GameCamera.h"
#include "Tovrenn.Match/model/MatchEntity.h"
#include "Tovrenn.Match/model/MatchGame.h"
#include "Tovrenn.Match/model/MatchPlayer.h"
#include "Tovrenn.Runtime/match/MatchEvent.h"
#include "Tovrenn.Runtime/match/intro/IntroWindows.h"
#include "Tovrenn.Runtime/ui/Presenters.h"
#include "Tovrenn.StaticData/Events.h"
#include "Tovrenn.StaticData/Leagues.h"
#include "Tovrenn.StaticData/Maps.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {
namespace {

using Countdown = std::function<double()>;

// Holds what the intros share. `Window` must offer SetTeams and EndIn.
template <class Window>
class IntroPresenter : public ScreenPresenter<Window> {
protected:
    IntroPresenter(const ScreenContext& context, const MatchGame& match, Countdown secondsLeft)
        : ScreenPresenter<Window>(context), matchData(match.Data), secondsLeft_(std::move(secondsLeft)) {
        // `this->` is needed because the base class depends on the template parameter, so its
        // members aren't found by a plain name.
        for (const auto& operation : pictures_.Load()) this->AddDependantOperation(operation);
    }

    virtual bool ShowsMasteryLevel() const { return false; }

    void OnViewOpened() override {
        ShowTeams();
        if (GameCamera* camera = GameCamera::Instance()) camera->PlayIntro();
        // The countdown is read last, so that the time spent on filling the teams doesn't make the
        // animation end late.
        this->view->EndIn(secondsLeft_());
    }

    // A copy, so it doesn't depend on how long the constructor's `match` lives.
    const MatchInstanceData matchData;

private:
    // Called only when the intro opens, because players and heroes may arrive while the match is loading.
    void ShowTeams() {
        // Asks for the current match again instead of keeping a reference from the constructor.
        // Without one, the teams are not set.
        const MatchGame* match = MatchGame::Instance();
        if (!match) return;
        std::vector<MatchPlayerDisplay> blue, red;
        for (const MatchPlayer* player : match->GetPlayers()) {
            // The reference holds only until the next player joins the same list, so the hero is
            // set within this pass. A player whose hero isn't found is still listed, without one.
            MatchPlayerDisplay& shown = (match->IsTeamB(player) ? blue : red).emplace_back(pictures_.Of(player->data));
            if (const MatchEntity* hero = match->FindEntityOverObjectId(player->data.titanObjId))
                shown.SetHero(StaticDataManager::GetCardForMatchObject(hero->data.staticId), hero->data.skinId,
                              player->data.masteryLvl, ShowsMasteryLevel());
        }
        this->view->SetTeams(blue, red);
    }

    const Countdown secondsLeft_;
    PlayerPictures pictures_;
};

class MatchIntroPresenter : public IntroPresenter<MatchIntroWindow> {
public:
    MatchIntroPresenter(const ScreenContext& context, const MatchGame& match, Countdown secondsLeft)
        : IntroPresenter(context, match, std::move(secondsLeft)) {}

private:
    void Setup() override {
        if (const auto* map = StaticDataManager::GetEntityComponent<GMatchMap>(matchData.mapId))
            view->SetMap(map->sceneAssetId);
        const auto* league = StaticDataManager::GetEntityComponent<GMatchLeague>(matchData.leagueId);
        // A duel passes an empty id even when its league is known, just like a match without a
        // league.
        const bool isDuel = matchData.type == "ClanDuel" || matchData.type == "FriendDuel";
        view->SetLeague(league && !isDuel ? league->sceneAssetId : "");
    }

    bool ShowsMasteryLevel() const override { return KnowsHeroMastery(Session()); }
};

template <class Window>
class EventIntroPresenter : public IntroPresenter<Window> {
public:
    EventIntroPresenter(const ScreenContext& context, const MatchGame& match, Countdown secondsLeft)
        : IntroPresenter<Window>(context, match, std::move(secondsLeft)) {
        // Load may return nothing to wait for; then no operation is added.
        if (const auto loading = event_.Load(match.Data.eventId)) this->AddDependantOperation(loading);
    }

private:
    void Setup() override { this->view->SetEvent(event_.Description()); }

    MatchEvent event_;
};

using MatchEventTeamIntroPresenter = EventIntroPresenter<MatchEventTeamIntroWindow>;

class MatchIntroEventPresenter : public EventIntroPresenter<MatchIntroEventWindow> {
public:
    using EventIntroPresenter::EventIntroPresenter;

private:
    void OnViewOpened() override {
        // The base class must run too, as it fills the teams and sets the speed. The deck is then
        // shown or hidden; an unknown event hides it.
        EventIntroPresenter::OnViewOpened();
        const auto* event = StaticDataManager::GetEntityComponent<GEventTournament>(matchData.eventId);
        view->SetShowCards(event && (event->cardSelection == "Random" || event->cardSelection == "Team"));
    }
};

}  // namespace

std::shared_ptr<PresenterBase> MakeMatchIntro(const ScreenContext& context, const MatchGame& match,
                                              Countdown secondsLeft) {
    const std::string& type = match.Data.type;
    // The order matters: an "Event" match with a human player gets this intro even if
    // HasTeamScreens accepts the type. Without one, it goes on to the checks below.
    if (type == "Event" && match.HumanPlayer())
        return std::make_shared<MatchIntroEventPresenter>(context, match, std::move(secondsLeft));
    if (HasTeamScreens(type))
        return std::make_shared<MatchEventTeamIntroPresenter>(context, match, std::move(secondsLeft));
    return std::make_shared<MatchIntroPresenter>(context, match, std::move(secondsLeft));
}

}  // namespace Korrund
