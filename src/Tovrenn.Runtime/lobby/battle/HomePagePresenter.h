#pragma once

#include "Tovrenn.Runtime/lobby/battle/BattleView.h"
#include "Tovrenn.Runtime/ui/Presenters.h"
#include "Tovrenn.Runtime/ui/StepList.h"

namespace Korrund {

struct MetaCard;

// What the battle page does with the servers and without them. It begins with what this device showed last, and plays
// each difference to what the player has now, one after the other, whenever he looks at it.
class HomePagePresenter : public ObserverPresenter<BattleView> {
public:
    bool isAllowToRefresh = false;  // not while the lobby has something to show itself

    // Allows it. `refreshed` is called when the page has nothing more to show, or nobody looks; that may be at once.
    // Answers whether something is left to show.
    bool ForceRefresh(std::function<void()> refreshed);
    void MarkDirty();
    virtual void SetRequestMatch(bool isWaiting, EntityId eventId);

protected:
    explicit HomePagePresenter(const ScreenContext& context, const std::string& sceneNameOverride = {});

    void Setup() override;
    void OnViewOpened() override;
    void OnDisposing() override;

    // Walks chain_, and answers whether it came to the end. A step that opens a popup or starts a count-up hands it
    // chain_.Wait().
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
    Corvane::PopupSlot chestPopup_{*this};
};

}  // namespace Korrund
