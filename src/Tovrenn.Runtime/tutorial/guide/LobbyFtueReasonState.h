#pragma once

#include "Corvane.Runtime/state/ObjectStateMachine.h"

namespace Korrund {

class LobbyFtuePresenter;

// The state between two steps of the guide: it chooses the next step, or waits until one is due.
class LobbyFtueReasonState : public ObjectState<LobbyFtuePresenter> {
public:
    void MarkDirty() { dirty_ = true; }  // call when the player's data has changed

    void Begin() override;
    void Update(float seconds) override;

private:
    void RefreshOffline();
    void RefreshOnline();
    bool MayChoose() const;
    void Choose();

    bool dirty_ = false;
    bool hasPresented_ = false, hasPresentedLost_ = false, hasPointToBattle_ = false;  // since the lobby was opened
    bool hasLost_ = false, hasSlotToOpen_ = false, hasCardToUpgrade_ = false, hasCardToEquip_ = false;
    bool hasCompleteFtue_ = false, hasHeroToBuy_ = false, hasBattlepassReward_ = false, hasMissioneToSee_ = false,
         hasUnlockedHeroMastery_ = false;
};

}  // namespace Korrund
