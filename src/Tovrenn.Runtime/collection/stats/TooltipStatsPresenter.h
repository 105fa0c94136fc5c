#pragma once

#include "Corvane.Runtime/ui/Presenter.h"
#include "Tovrenn.Runtime/collection/stats/CardStatList.h"
#include "Tovrenn.Runtime/ui/popups/PopupTooltip.h"

namespace Korrund {

class PopupTooltipStats : public PopupTooltip {
public:
    Ref<Label> unitName;
    Ref<CardStatList> statList;
    PARTS_FROM(PopupTooltip, unitName, statList)
};
VIEW(PopupTooltipStats);

// Shows the statistics of a unit that a card brings, in a speech bubble.
class TooltipStatsPresenter : public Presenter<PopupTooltipStats> {
public:
    TooltipStatsPresenter(IViewManager& views, std::string name, std::vector<CardStat> stats, const StatLevels& levels,
                          Vec2 screenPosition);

protected:
    void OnViewOpened() override;

private:
    const std::string name_;
    const std::vector<CardStat> stats_;
    const StatLevels levels_;
    const Vec2 position_;
};

}  // namespace Korrund
