#pragma once

#include "Corvane.Runtime/ui/PopupSlot.h"
#include "Tovrenn.Runtime/core/ScreenContext.h"
#include "Tovrenn.Runtime/lobby/bars/TopBar.h"
#include "Tovrenn.Runtime/ui/StepList.h"

namespace Korrund {

struct MetaPlayerData;

// Keeps the top bar up to date. The bar starts with the values that this device showed last, and then counts up to the
// current ones, while the lobby's popups wait. Above a popup that sells something, it shows the current values at once.
class TopBarFeed {
public:
    TopBarFeed(const ScreenContext& context, TopBar& bar, StepList& walk);
    ~TopBarFeed() { countUp_.Stop(); }

    Signal<> onLevelReached;  // sent when the gauge is full

    void MarkDirty();                                  // call when the player's data has changed
    void UpdateTopBar();                               // updates the bar if it is dirty
    void UpdateNow();                                  // updates the bar in any case, if it is visible
    void UpdateLevelData(const MetaPlayerData& data);  // called when the player has been shown that level
    void UpdateLevel();                                // shows the player's current level in the bar
    bool IsMaxLevel() const { return isMaxLevel_; }    // the displayed level is the last one
    bool IsLevelOwed() const;                          // the player left the lobby before his new level was shown

    // `shouldBeVisible`: the selected page has room for the bar.
    void UpdateVisibility(bool shouldBeVisible);

private:
    MetaPlayerData& Shown() const;
    const MetaPlayerData* Live() const;
    void ShowBalance();
    void SetPlayerData(const MetaPlayerData& data);
    void SetTopBarData(const MetaPlayerData& data);
    void SetLevelData(const MetaPlayerData& data);
    Routine WaitTopBarRefresh(std::function<void()> resume);
    void OnExpFull();
    void ShowExp(Vec2 screenPosition);

    const ScreenContext context_;
    const Ref<TopBar> bar_;
    StepList& walk_;
    Subscriptions subscriptions_;
    PopupSlot tooltip_;
    RoutineHandle countUp_;
    double topBarRefreshDelay_ = 0;  // game time at which counting up ends
    bool isDirty_ = true, isCollecting_ = false, isMaxLevel_ = false;
    bool countsUp_ = true;  // false above a popup, where values change at once
    bool sells_ = false;    // the popup below the bar sells something
};

}  // namespace Korrund
