/*
 * Gets a card's statistics, gives them names and pictures, and shows them as rows taken from a
 * pool. LoadStats spreads the rows over frames by a routine, while SetStats adds them in one go;
 * both clear the list first and end in AddRow. The active rows, their click subscriptions and the
 * running routine belong together, and ClearWidgets ends all three.
 */
#include "Tovrenn.Runtime/collection/stats/CardStatList.h"

#include "Corvane.Runtime/foundation/Utilities.h"
#include "Engine/SceneFile/Element.h"
#include "Tovrenn.Content/AssetMap.h"
#include "Tovrenn.StaticData/stats/CardStatsExtractorFactory.h"

namespace Korrund {
namespace {

// Goes down into the substats too. An invalid statistic is skipped with everything below it; one
// without an entry in the map keeps its name and picture, but its substats are still looked up.
void NameStats(std::vector<CardStat>& stats, const AssetMap& statsMap) {
    for (CardStat& stat : stats) {
        if (!stat.isValid) continue;
        if (const AssetMap::ItemConfig* entry = statsMap.GetItemConfig(stat.statId))
            stat.nameLocId = entry->NameLocId(), stat.picture = entry->picture;
        NameStats(stat.substats, statsMap);
    }
}

}  // namespace

std::vector<CardStat> NamedStats(const GCard& card, const CardDescription* description, const AssetMap& statsMap,
                                 const GCard* masterCard) {
    std::vector<CardStat> stats = CardStatsExtractorFactory::GetStats(card, description, masterCard);
    NameStats(stats, statsMap);
    return stats;
}

void CardStatList::LoadStats(std::vector<CardStat> stats, const StatLevels& levels) {
    ClearWidgets();
    adding_ = StartRoutine(AddSlowly(std::move(stats), levels));
}

// Takes its arguments by value because it goes on after LoadStats has returned, when references to
// the caller's data could be dead.
Routine CardStatList::AddSlowly(std::vector<CardStat> stats, StatLevels levels) {
    for (const CardStat& stat : stats) {
        if (!stat.isValid) continue;
        const CardStatWidget::Kind kind = CardStatWidget::KindOf(stat, true);
        StatLevels its = levels;
        // Info rows keep the plain levels, since the widget adds the offset itself where the value
        // is a level. For other rows an offset of 2 turns levels 4 and 5 into 6 and 7. A negative
        // next level stays as it is, or it could become a real one.
        if (kind != CardStatWidget::Kind::Info) {
            its.level += stat.substatLevelOffset;
            if (its.nextLevel >= 0) its.nextLevel += stat.substatLevelOffset;
        }
        AddRow(stat, kind, its);
        co_await NextFrame();
    }
}

void CardStatList::SetStats(std::span<const CardStat> stats, const StatLevels& levels) {
    ClearWidgets();
    for (const CardStat& stat : stats)
        if (stat.isValid) AddRow(stat, CardStatWidget::KindOf(stat, false), levels);
}

CardStatWidget& CardStatList::AddRow(const CardStat& stat, CardStatWidget::Kind kind, const StatLevels& levels) {
    if (!pool_) pool_.emplace(*row, 0, &Object());
    CardStatWidget& widget = *pool_->Pop();
    // A reused row may stand anywhere among the children, so it is moved to the end to keep the
    // order of adding.
    widget.Object().SetSiblingIndex(Object().ChildCount() - 1);
    widget.SetStat(stat, kind, levels);
    clicks_ += widget.infoButton->onClick.Connect(
        [this, &widget] { onShowInfo(widget.Stat(), Utilities::GetScreenPosition(widget.Object())); });
    activeStats_.push_back(&widget);
    return widget;
}

void CardStatList::ClearWidgets() {
    // The routine is stopped first, or it would go on adding rows to the cleared list. The clicks
    // end before the rows go back, so a reused row doesn't report through an old connection.
    adding_.Stop();
    clicks_.End();
    for (const auto& widget : std::exchange(activeStats_, {})) widget->PutInPool();
}

ELEMENT(CardStatList);

}  // namespace Korrund
