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

// The statistics of a card, with the names and pictures that the asset map "stats" has for them.
std::vector<CardStat> NamedStats(const GCard& card, const CardDescription* description, const AssetMap& statsMap,
                                 const GCard* masterCard = nullptr);

// Rows of statistics: the template StatList.
class CardStatList : public Corvane::Component {
public:
    Corvane::Ref<Corvane::SceneObject> row;  // what the rows are copies of
    PARTS(row)

    // The statistic with its substats, and where its row is on the screen.
    Corvane::Signal<const CardStat&, Corvane::Vec2> onShowInfo;

    // A card's own page: a row a frame, with buttons for the units that it brings.
    void LoadStats(std::vector<CardStat> stats, const StatLevels& levels);
    // All at once, and without buttons.
    void SetStats(std::span<const CardStat> stats, const StatLevels& levels);
    CardStatWidget& AddRow(const CardStat& stat, CardStatWidget::Kind kind, const StatLevels& levels);
    void ClearWidgets();

private:
    Corvane::Routine AddSlowly(std::vector<CardStat> stats, StatLevels levels);

    std::optional<Corvane::SimplePool<CardStatWidget>> pool_;
    std::vector<Corvane::Ref<CardStatWidget>> activeStats_;
    Corvane::Subscriptions clicks_;
    Corvane::RoutineHandle adding_;
};

}  // namespace Korrund
