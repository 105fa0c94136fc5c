/*
 * Shows what a season chest holds, with one row for each division. Three independent setters load
 * the chest widget, set its name and fill the rows. Callers pass plain numbers, which become text
 * here.
 */
#include "Tovrenn.Runtime/seasons/rankings/PopupSeasonChestInfo.h"

#include <ranges>

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Engine/Drawing/Pictures.h"
#include "Tovrenn.Runtime/ui/UIConfiguration.h"
#include "Tovrenn.Runtime/ui/chests/PopupChestInfo.h"

namespace Korrund {

void PopupSeasonChestInfo::SetChestWidgetId(const std::string& assetId) {
    // The widget arrives in a callback and can be null, in which case there is nothing to drop.
    // The callback captures nothing, so it doesn't depend on the popup.
    chestAssetLoader->LoadAsset(assetId, [](ChestWidget* chest) {
        if (chest) chest->Drop();
    });
}

void PopupSeasonChestInfo::SetChestLocId(const std::string& id) {
    chestName->SetText(Localisation::GetLocaleText("item", id));
}

void PopupSeasonChestInfo::SetDivisionsRewards(std::span<const UIChestData> fromBelow) {
    // Reverses only the view of the data, so the caller's array keeps its order: divisions 1, 2, 3
    // appear as 3, 2, 1.
    divisions.Show(fromBelow | std::views::reverse, [](DivisionChestEntry& row, const UIChestData& division) {
        row.divisionIcon->SetSprite(division.divisionIcon);
        row.goldAmount->SetText(FormatRange({division.goldMin, division.goldMax}));
        row.cardAmount->SetText(FormatRange({division.cardMin, division.cardMax}));
        row.rareCard->SetText(UIConfiguration::FormatQuantity(division.rareCard));
        row.epicCard->SetText(UIConfiguration::FormatQuantity(division.epicCard));
        row.legCard->SetText(UIConfiguration::FormatQuantity(division.legendaryCard));
        row.ownMark->SetActive(division.active);
    });
}

PART(DivisionChestEntry);
VIEW(PopupSeasonChestInfo);
FAKE_PRESENTER(PopupSeasonChestInfo, [](PopupSeasonChestInfo& view) {
    view.SetChestWidgetId("chest11");
    view.SetChestLocId("chest11_name");
    std::vector<UIChestData> divisions;
    // The flag marks the middle division, and n - 1 makes the last quantity of the first division
    // 0, so the sample includes a zero.
    for (int n = 1; n <= 3; n++)
        divisions.push_back({Pictures::Find("league/fox-" + std::to_string(n)), n == 2, 900 * n, 1200 * n, 80 * n,
                             110 * n, 12 * n, 3 * n, n - 1});
    view.SetDivisionsRewards(divisions);
})

}  // namespace Korrund
