/*
 * Shows a running match to a spectator, in a window for two players or in one for two teams. The
 * shared base sets the window up through Watch, refreshes the command points on each tick and
 * reacts to played cards. A played card goes into the player's `deck`, from which his row is
 * filled, at once or when he is selected later. RowOf decides which widget, if any, shows the card
 * immediately. The team variant also runs a complete MatchPresenter and places its window inside
 * its own.
 */
#include <algorithm>
#include <array>

#include "Corvane.Runtime/ui/screen/SafeAreaResizer.h"
#include "Engine/Canvas.h"
#include "Tovrenn.Match/model/MatchGame.h"
#include "Tovrenn.Match/model/MatchPlayer.h"
#include "Tovrenn.Runtime/match/MatchEvent.h"
#include "Tovrenn.Runtime/match/hud/MatchPresenter.h"
#include "Tovrenn.Runtime/match/watch/SpectateScreens.h"
#include "Tovrenn.Runtime/match/watch/SpectateWindows.h"
#include "Tovrenn.StaticData/DataExtensions.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/MatchObjects.h"
#include "Tovrenn.StaticData/MatchSkills.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {
namespace {

// Spectators don't get the players' hands, so the card's data comes from the game's static data.
MatchCardData DescribeSeenCard(EntityId id, const GCard& card) {
    const auto* object = StaticDataManager::GetEntityComponent<GMatchObj>(card.matchObj);
    // A card with a match object takes its area skill from the object's main slot, other cards
    // from their own effect.
    const auto* area =
        StaticDataManager::GetEntityComponent<GMatchAreaSkill>(object ? object->skillSlotMain : card.matchEffect);
    MatchCardData data;
    data.assetId = card.assetId;
    data.staticId = id;
    data.commandPoints = card.commandPoints;
    data.rarity = static_cast<std::uint32_t>(card.rarity);
    data.colVolume = object ? object->collVolume : 0;
    // The radius of the area skill comes first, then the object's view distance, then 0 for a card
    // that has neither.
    data.effectRadius = area ? area->radii : object ? object->viewDistance : 0;
    data.targets = GetTargetsType(card);
    data.cardTargetType = GetCardTargetType(card);
    return data;
}

// Base of the spectators' presenters. It follows the match, and collects in each player's `deck` the cards that he has
// played.
template <class Window>
class WatchingPresenter : public ScreenPresenter<Window> {
protected:
    explicit WatchingPresenter(const ScreenContext& context) : ScreenPresenter<Window>(context) {
        for (const auto& loading : pictures.Load()) this->AddDependantOperation(loading);
    }

    virtual void Watch(MatchGame& match) = 0;
    virtual void OnTick() = 0;
    virtual WatchedPlayerWidget* RowOf(
        const MatchPlayer& player) const = 0;  // null while that player's row isn't shown

    PlayerPictures pictures;

private:
    void OnViewOpened() final {
        // Connected before the check for a match, so that the button works even when there is
        // none.
        this->untilClosed += this->view->quitMatchBtn->onClick.Connect([] { MatchManager::RequestQuitMatch(); });
        MatchGame* match = MatchGame::Instance();
        if (!match) return;
        Watch(*match);
        // Fills in the command points without waiting for the first tick. Watch has to run before
        // it, because the team variant's OnTick uses the owners collected there.
        OnTick();
        this->untilClosed += MatchManager::onTick().Connect([this] { OnTick(); });
        this->untilClosed += MatchManager::onCardPlayed().Connect(
            [this](std::uint64_t owner, EntityId card, Vec2) { OnCardPlayed(owner, card); });
    }

    void OnCardPlayed(std::uint64_t owner, EntityId cardId) {
        MatchPlayer* player = MatchGame::Instance()->FindPlayerByOwnerId(owner);
        const auto* card = StaticDataManager::GetEntityComponent<GCard>(cardId);
        if (!player || !card) return;
        // A card that is played again isn't added a second time, so it keeps its place in the deck
        // and in the row.
        if (!std::ranges::count(player->deck, cardId, &MatchCardData::staticId))
            player->deck.push_back(DescribeSeenCard(cardId, *card));
        // The order matters: PlayCard looks for a widget that already shows the card, and a card
        // played for the first time has none until SetCardsData has run.
        if (WatchedPlayerWidget* row = RowOf(*player)) {
            row->SetCardsData(player->deck);
            row->PlayCard(cardId);
        }
    }
};

class MatchSpectatePresenter : public WatchingPresenter<MatchSpectateWindow> {
public:
    explicit MatchSpectatePresenter(const ScreenContext& context) : WatchingPresenter(context) {}

private:
    void Watch(MatchGame& match) override {
        view->board->Follow(match, untilClosed);
        view->board->HideScoreIn(3);
        for (const MatchPlayer* player : match.GetPlayers()) {
            MatchSpectatePlayerWidget& side = *RowOf(*player);
            side.SetPlayerInfos(pictures.Of(player->data));
            // An empty list hides the card widgets until the player's first card.
            side.SetCardsData({});
            side.energyBar->HideCost();
        }
    }

    void OnTick() override {
        view->topPlayer->SetCommandPoints(MatchManager::TopPlayerCommandPoints());
        view->bottomPlayer->SetCommandPoints(MatchManager::BottomPlayerCommandPoints());
    }

    MatchSpectatePlayerWidget* RowOf(const MatchPlayer& player) const override {
        // Whoever isn't in team B gets the top row, so there is a row for each player. Watch
        // relies on this when it dereferences the result.
        return (MatchGame::Instance()->IsTeamB(&player) ? view->bottomPlayer : view->topPlayer).Get();
    }
};

class MatchTeamSpectatePresenter : public WatchingPresenter<MatchTeamSpectateWindow> {
public:
    explicit MatchTeamSpectatePresenter(const ScreenContext& context) : WatchingPresenter(context) {
        const auto embedded = std::make_shared<MatchPresenter>(context);
        matchPresenter_ = embedded;
        AddDependantOperation(embedded);
    }

private:
    void Watch(MatchGame& match) override {
        for (std::uint32_t team = 0; team < owners_.size(); team++) {
            std::vector<MatchPlayerDisplay> shown;
            for (const MatchPlayer* player : match.GetTeam(team)) {
                // Owners and displays are appended in step, so an index from the panel means the
                // same player in both. The list must be filled before ShowKnownCards, which looks
                // up the active owner in it.
                owners_[team].push_back(player->data.owner);
                shown.push_back(pictures.Of(player->data));
            }
            view->Team(team).SetTeamData(shown);
            ShowKnownCards(team);
            untilClosed += view->Team(team).onSelectionChanged.Connect([this, team] { ShowKnownCards(team); });
        }
        EmbedMatchWindow();
    }

    void EmbedMatchWindow() {
        matchPresenter_->Present();
        const Ref<MatchWindow>& window = matchPresenter_->View();
        // Without a presented window there is nothing to embed, so the inner presenter is stopped
        // and this view keeps its own sorting order.
        if (!window || !matchPresenter_->IsPresenting()) return matchPresenter_->Stop();
        window->Object().GetInChildren<SafeAreaResizer>()->DisplayIntoRectangle(*view->matchWindowContainer);
        window->ShowOpponant(false);
        // Leaves room between the layers: with the match window at 10, this view gets 12 and the
        // board 13.
        view->SetSortingOrder(window->SortingOrder() + 2);
        auto& board = window->board->Object().GetOrAdd<Canvas>();  // its banners pass over the players' names
        board.overrideSorting = true;
        board.sortingOrder = view->SortingOrder() + 1;
        view->Unblock(true);
    }

    std::uint64_t ActiveOwner(std::uint32_t team) const {
        const std::size_t active = view->Team(team).ActivePlayerIndex();
        // An active index beyond the team's size gives 0 instead of reading past the list.
        return active < owners_[team].size() ? owners_[team][active] : 0;
    }

    // Runs at the start and after each change of selection, to bring in cards played while the
    // player's row was hidden. Without a match or a player for the active owner, the row stays as
    // it is.
    void ShowKnownCards(std::uint32_t team) {
        const MatchGame* match = MatchGame::Instance();
        if (const MatchPlayer* player = match ? match->FindPlayerByOwnerId(ActiveOwner(team)) : nullptr)
            view->Team(team).ActivePlayer().SetCardsData(player->deck);
    }

    void OnTick() override {
        for (std::uint32_t team = 0; team < owners_.size(); team++) {
            // One slot for each teammate; the panel assigns them to its widgets by index.
            std::array<float, 2> points{};
            MatchManager::GetTeamCommandPoints(team, points, owners_[team]);
            view->Team(team).SetCommandPoints(points);
        }
    }

    WatchedPlayerWidget* RowOf(const MatchPlayer& player) const override {
        const std::uint32_t team = player.data.teamId;
        // Null for a teammate who isn't selected. His card still enters his deck, and
        // ShowKnownCards displays it once he is chosen.
        return team < owners_.size() && ActiveOwner(team) == player.data.owner ? &view->Team(team).ActivePlayer()
                                                                               : nullptr;
    }

    void OnViewClosed() override {
        // EmbedMatchWindow presented the inner presenter by hand, so closing this view has to stop
        // it too.
        if (matchPresenter_) matchPresenter_->Stop();
    }
    void OnDisposing() override {
        matchPresenter_ = nullptr;
        WatchingPresenter::OnDisposing();
    }

    Owned<MatchPresenter> matchPresenter_;
    std::array<std::vector<std::uint64_t>, 2> owners_;  // ids of the players by team, in the order of the widgets
};

}  // namespace

std::shared_ptr<PresenterBase> MakeMatchSpectate(const ScreenContext& context, const MatchInstanceData& match) {
    if (HasTeamScreens(match.type)) return std::make_shared<MatchTeamSpectatePresenter>(context);
    return std::make_shared<MatchSpectatePresenter>(context);
}

}  // namespace Korrund
