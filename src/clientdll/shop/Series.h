#pragma once

// A series of chests, paid once and opened one a day. A day that is missed costs none.

namespace Korrund {

class World;
struct GDailyRewardFeature;
struct Player;

bool SeriesRuns(const Player& player);
// Its first chest is ready at once, unless he has had one today.
void StartSeries(World& world, Player& player, const GDailyRewardFeature& series);

}  // namespace Korrund
