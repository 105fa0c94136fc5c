#pragma once

// A series of chests, paid once and opened one a day. A missed day isn't lost.

namespace Korrund {

class World;
struct GDailyRewardFeature;
struct Player;

bool SeriesRuns(const Player& player);
// The first chest is ready at once, unless he has opened one today.
void StartSeries(World& world, Player& player, const GDailyRewardFeature& series);

}  // namespace Korrund
