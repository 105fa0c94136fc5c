#pragma once

#include "Corvane.Runtime/state/ObjectStateMachine.h"
#include "Tovrenn.Runtime/tutorial/hints/UIHighlighter.h"
#include "Tovrenn.Runtime/ui/Presenters.h"
#include "Tovrenn.StaticData/EntityId.h"

namespace Korrund {

class LobbyWindow;
struct GShopEntry;

// The guide, for one visit of a lobby. Whenever it is free it looks at what the player has (LobbyFtueReasonState.h),
// and takes the first step that is due (FtueState.h). All that it remembers are his achievements.
class LobbyFtuePresenter : public ObserverPresenter<UIHighlighter> {
public:
    static constexpr std::uint32_t OnlineStep = 3;

    // `ftueStep`: 0 and 1 are the tutorial's visits.
    LobbyFtuePresenter(const ScreenContext& context, std::uint32_t ftueStep);
    ~LobbyFtuePresenter() override;

    const std::uint32_t ftueStep;
    bool isAllowToUpdate = false;  // not while the lobby has something to show itself

    void SetLobbyWindow(Corvane::Ref<LobbyWindow> window) {
        lobbyWindow_ = std::move(window);
    }  // before it is presented
    void DirtyReasonState();

    // --- for its steps
    using ObserverPresenter::Context, ObserverPresenter::Session, ObserverPresenter::Views;
    LobbyWindow* Lobby() const { return lobbyWindow_.Get(); }  // null once it has gone
    bool IsCompleted(const std::string& achievement) const;
    std::string OpenChestAchievement() const { return "FtueOpenChest_" + std::to_string(ftueStep); }

    // Each is NoEntity, -1 or null when there is none.
    int GetSlotToOpen() const;  // a chest that is ready; else the last that is unlocking; else the first
    EntityId GetCardToUpgrade() const;
    EntityId GetCardToEquip() const;
    EntityId GetHeroCardToBuy() const;
    const GShopEntry* GetShopEntryForCard(EntityId cardId) const;

private:
    void Setup() override;
    void OnViewOpened() override;
    void OnViewClosed() override;
    void OnDisposing() override;
    Corvane::Routine Lead();

    Corvane::Ref<LobbyWindow> lobbyWindow_;
    std::unique_ptr<Corvane::ObjectStateMachine<LobbyFtuePresenter>> ftueStateMachine_;  // while it is presented
};

}  // namespace Korrund
