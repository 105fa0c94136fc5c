#pragma once

#include "Corvane.Runtime/state/ObjectStateMachine.h"
#include "Tovrenn.Runtime/tutorial/hints/UIHighlighter.h"
#include "Tovrenn.Runtime/ui/Presenters.h"
#include "Tovrenn.StaticData/EntityId.h"

namespace Korrund {

class LobbyWindow;
struct GShopEntry;

// The guide for one visit of a lobby. Between two steps it checks the player's data (LobbyFtueReasonState.h) and starts
// the first step that is due (FtueState.h). It stores nothing but the player's achievements.
class LobbyFtuePresenter : public ObserverPresenter<UIHighlighter> {
public:
    static constexpr std::uint32_t OnlineStep = 3;

    // `ftueStep`: 0 and 1 are the two visits during the tutorial.
    LobbyFtuePresenter(const ScreenContext& context, std::uint32_t ftueStep);
    ~LobbyFtuePresenter() override;

    const std::uint32_t ftueStep;
    bool isAllowToUpdate = false;  // false while the lobby shows notices of its own

    void SetLobbyWindow(Ref<LobbyWindow> window) {
        lobbyWindow_ = std::move(window);
    }  // must be called before the presenter is presented
    void DirtyReasonState();

    // --- for the steps
    using ObserverPresenter::Context, ObserverPresenter::Session, ObserverPresenter::Views;
    LobbyWindow* Lobby() const { return lobbyWindow_.Get(); }  // null after the lobby was closed
    bool IsCompleted(const std::string& achievement) const;
    std::string OpenChestAchievement() const { return "FtueOpenChest_" + std::to_string(ftueStep); }

    // These functions return NoEntity, -1 or null when there is nothing suitable.
    int GetSlotToOpen() const;  // prefers a chest that is ready, then the last one being unlocked, then the first one
    EntityId GetCardToUpgrade() const;
    EntityId GetCardToEquip() const;
    EntityId GetHeroCardToBuy() const;
    // One besides the first, which every player has; the one that leads his deck, if any.
    EntityId GetAddedHero() const;
    const GShopEntry* GetShopEntryForCard(EntityId cardId) const;

private:
    void Setup() override;
    void OnViewOpened() override;
    void OnViewClosed() override;
    void OnDisposing() override;
    Routine Lead();

    Ref<LobbyWindow> lobbyWindow_;
    std::unique_ptr<ObjectStateMachine<LobbyFtuePresenter>> ftueStateMachine_;  // set while presenting
};

}  // namespace Korrund
