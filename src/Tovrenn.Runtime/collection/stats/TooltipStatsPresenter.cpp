/*
 * Fills a tooltip with a unit's name and statistics and places it on the screen. The presenter
 * owns copies of what it shows, so the caller's data may go away before the view opens.
 */
#include "Tovrenn.Runtime/collection/stats/TooltipStatsPresenter.h"

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Engine/Screen.h"

namespace Korrund {

TooltipStatsPresenter::TooltipStatsPresenter(IViewManager& views, std::string name, std::vector<CardStat> stats,
                                             const StatLevels& levels, Vec2 screenPosition)
    : Presenter(views), name_(std::move(name)), stats_(std::move(stats)), levels_(levels), position_(screenPosition) {}

void TooltipStatsPresenter::OnViewOpened() {
    view->unitName->SetText(name_);
    view->statList->SetStats(stats_, levels_);
    // Placed last, when the name and the rows are already in the view.
    view->SetPosition(position_);
    view->UpdatePosition();
}

// The two samples cover both number kinds: without a maximum the row shows 240 alone, with 900 it
// shows a range.
FAKE_PRESENTER(PopupTooltipStats, [](PopupTooltipStats& view) {
    CardStat armour;
    armour.nameLocId = "Armor_name", armour.picture = "stat/armor";
    armour.float_value = 240, armour.baseMulti = 1, armour.isValid = true;
    CardStat span = armour;
    span.max_value = 900;
    const CardStat stats[] = {armour, span};
    view.unitName->SetText(Localisation::GetLocaleText("item", "frog_name"));
    view.statList->SetStats(stats, {.level = 2, .nextLevel = 3});
    view.SetPosition({static_cast<float>(Screen::Width()) / 2, static_cast<float>(Screen::Height()) / 2});
})

}  // namespace Korrund
