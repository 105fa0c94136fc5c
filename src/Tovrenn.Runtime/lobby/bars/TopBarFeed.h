#pragma once

#include "Corvane.Runtime/ui/PopupSlot.h"
#include "Tovrenn.Runtime/core/ScreenContext.h"
#include "Tovrenn.Runtime/lobby/bars/TopBar.h"
#include "Tovrenn.Runtime/ui/StepList.h"

namespace Korrund {

struct MetaPlayerData;

// Keeps the top bar in step with the player. The bar begins with what this device showed last, and what he has gained
// since then counts up while the lobby's popups wait. Above a popup that sells it shows at once what he has.
class TopBarFeed {
public:
    TopBarFeed(const ScreenContext& context, TopBar& bar, StepList& walk);
    ~TopBarFeed() { countUp_.Stop(); }

    Corvane::Signal<> onLevelReached;  // the gauge is full

    void MarkDirty();     // the player has changed
    void UpdateTopBar();  // if he has
    void UpdateNow();     // also if nothing has told so yet; only where the bar is seen
    void UpdateLevelData(const MetaPlayerData& data);  // he has been told of that level
    void UpdateLevel();                                // the bar shows the one that he has
    bool IsMaxLevel() const { return isMaxLevel_; }    // of the bar
    bool IsLevelOwed() const;                          // the gauge was full when he last left, and he wasn't told

    // Whether the selected page has a place for the bar.
    void UpdateVisibility(bool shouldBeVisible);

private:
    MetaPlayerData& Shown() const;
    const MetaPlayerData* Live() const;
    void ShowBalance();
    void SetPlayerData(const MetaPlayerData& data);
    void SetTopBarData(const MetaPlayerData& data);
    void SetLevelData(const MetaPlayerData& data);
    Corvane::Routine WaitTopBarRefresh(std::function<void()> resume);
    void OnExpFull();
    void ShowExp(Corvane::Vec2 screenPosition);

    const ScreenContext context_;
    const Corvane::Ref<TopBar> bar_;
    StepList& walk_;
    Corvane::Subscriptions subscriptions_;
    Corvane::PopupSlot tooltip_;
    Corvane::RoutineHandle countUp_;
    double topBarRefreshDelay_ = 0;  // the game time at which the count-up ends
    bool isDirty_ = true, isCollecting_ = false, isMaxLevel_ = false;
    bool countsUp_ = true;  // it is seen in the lobby, not above a popup
    bool sells_ = false;    // what lies below the bar has a price
};

}  // namespace Korrund
