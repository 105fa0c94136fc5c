#pragma once

#include "Tovrenn.Runtime/lobby/battle/BattleView.h"
#include "Tovrenn.Runtime/ui/Presenters.h"
#include "Tovrenn.Runtime/ui/StepList.h"

namespace Korrund {

struct MetaCard;

// The part of the battle page that works with and without the servers. It starts with the values that this device
// showed last. While the player looks at the page, it plays the differences to the current values, one after the other.
class HomePagePresenter : public ObserverPresenter<BattleView> {
public:
    bool isAllowToRefresh = false;  // false while the lobby shows notices of its own

    // Sets isAllowToRefresh. `refreshed` is called when the page has shown all changes or isn't visible; possibly at
    // once. Returns whether something is left to show.
    bool ForceRefresh(std::function<void()> refreshed);
    void MarkDirty();
    virtual void SetRequestMatch(bool isWaiting, EntityId eventId);

protected:
    explicit HomePagePresenter(const ScreenContext& context, const std::string& sceneNameOverride = {});

    void Setup() override;
    void OnViewOpened() override;
    void OnDisposing() override;

    // Runs the steps of chain_, and returns whether all were completed. A step that opens a popup or starts counting up
    // passes chain_.Wait() to it.
    virtual bool WalkChain() = 0;
    void Refresh();
    void UpdateRewardData();
    void UpdateFtueStep();

    std::optional<MetaCard> ActiveHero() const;
    void SetActiveHero(const MetaCard& hero);
    void OnSlotSelected(int slot);

    StepList chain_{[this] { Refresh(); }};

private:
    bool IsPageFocussed() const;
    void OnSlotDisplayed(int slot);
    void OnFtueProgress(std::uint32_t progress);

    bool dirty_ = false;
    std::function<void()> onRefreshed_, onFtueShown_;
    PopupSlot chestPopup_{*this};
};

}  // namespace Korrund
