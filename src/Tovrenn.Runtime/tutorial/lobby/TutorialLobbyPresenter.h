#pragma once

#include <optional>

#include "Tovrenn.Runtime/lobby/LobbyWindow.h"
#include "Tovrenn.Runtime/lobby/bars/TopBarFeed.h"
#include "Tovrenn.Runtime/ui/Presenters.h"

namespace Korrund {

class BattleDeckPresenter;
class LobbyFtuePresenter;
class MiscMenuPresenter;
class TutorialBattlePresenter;

// The lobby between two trainings: the deck page and the battle page, with the guide. The Battle button ends the visit.
class TutorialLobbyPresenter : public ScreenPresenter<LobbyWindow> {
public:
    TutorialLobbyPresenter(const ScreenContext& context, std::uint32_t ftueProgress);  // index of the visit

    std::function<void()> onLobbyCompleted;  // called once; the callback may dispose the lobby

    bool RequestMatch() const { return isRequestingMatch_; }
    void SetRequestMatch(bool isRequesting);

private:
    enum Page { DeckPage, BattlePage };

    void Setup() override;
    void OnViewOpened() override;
    void OnDisposing() override;
    void SetupTopBar();
    void Refresh();
    void UpdateTopBarVisibility() { topBar_->UpdateVisibility(!isRequestingMatch_); }

    const std::shared_ptr<BattleDeckPresenter> deckPresenter_;
    const std::shared_ptr<TutorialBattlePresenter> battlePresenter_;
    const std::shared_ptr<LobbyFtuePresenter> ftuePresenter_;
    const std::shared_ptr<MiscMenuPresenter> menuPresenter_;

    StepList walk_{[this] { Refresh(); }};
    std::optional<TopBarFeed> topBar_;  // from Setup() to OnDisposing()
    Owned<LoadingOperation> backgroundLoading_;
    bool isRequestingMatch_ = false;
};

}  // namespace Korrund
