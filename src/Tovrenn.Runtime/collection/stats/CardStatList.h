#pragma once

#include <optional>
#include <span>

#include "Corvane.Runtime/ui/pools/SimplePool.h"
#include "Engine/Routine.h"
#include "Tovrenn.Runtime/collection/stats/CardStatWidget.h"

namespace Korrund {

struct AssetMap;
struct CardDescription;
struct GCard;

// The statistics of a card, with names and pictures from the asset map "stats".
std::vector<CardStat> NamedStats(const GCard& card, const CardDescription* description, const AssetMap& statsMap,
                                 const GCard* masterCard = nullptr);

// Rows of statistics: the template StatList.
class CardStatList : public Component {
public:
    Ref<SceneObject> row;  // template for the rows
    PARTS(row)

    // a statistic with its substats, and the position of its row on the screen
    Signal<const CardStat&, Vec2> onShowInfo;

    // For a card's own page: adds one row each frame, with info buttons for units that the card brings.
    void LoadStats(std::vector<CardStat> stats, const StatLevels& levels);
    // Adds all rows at once, without buttons.
    void SetStats(std::span<const CardStat> stats, const StatLevels& levels);
    CardStatWidget& AddRow(const CardStat& stat, CardStatWidget::Kind kind, const StatLevels& levels);
    void ClearWidgets();

private:
    Routine AddSlowly(std::vector<CardStat> stats, StatLevels levels);

    std::optional<SimplePool<CardStatWidget>> pool_;
    std::vector<Ref<CardStatWidget>> activeStats_;
    Subscriptions clicks_;
    RoutineHandle adding_;
};

}  // namespace Korrund
