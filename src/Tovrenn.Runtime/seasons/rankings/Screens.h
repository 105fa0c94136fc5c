#pragma once

#include <functional>
#include <string>

#include "Tovrenn.StaticData/EntityId.h"
#include "Tovrenn.StaticData/Enums.h"

namespace Corvane {
class PopupSlot;
}

// The screens of seasons, tournaments and their rankings that other features may open.

namespace Korrund {

class ScreenContext;
struct Mail;

// With a number: the final ranking of that season or round. Without: the current ranking.
void ShowSeasonRanking(PopupSlot& slot, const ScreenContext& context, EntityId leagueId, int seasonNumber = -1);
void ShowTournamentRanking(PopupSlot& slot, const ScreenContext& context, ETournamentType type,
                           int tournamentNumber = -1, EntityId tournamentId = NoEntity);

void ShowSeasonPrizes(PopupSlot& slot, const ScreenContext& context, EntityId leagueId);
void ShowTournamentPrizes(PopupSlot& slot, const ScreenContext& context, ETournamentType type);
void ShowHallOfFame(PopupSlot& slot, const ScreenContext& context, EntityId leagueId);
void ShowClanHallOfFame(PopupSlot& slot, const ScreenContext& context);

void ShowTournamentInfo(PopupSlot& slot, const ScreenContext& context, std::string rulesId);
void ShowSeasonInfo(PopupSlot& slot, const ScreenContext& context, EntityId leagueId,
                    std::function<void()> closed = {});
void ShowSeasonPromotion(PopupSlot& slot, const ScreenContext& context, EntityId leagueId,
                         std::function<void()> closed);
// Shows the chest of each division of a league, and marks the division that `medals` reach.
void ShowSeasonRewards(PopupSlot& slot, const ScreenContext& context, EntityId leagueId, int playerMedals);
// Shows the player's result of the last season. It closes when its chest has been revealed, or the servers have refused
// it.
void ShowSeasonEnd(PopupSlot& slot, const ScreenContext& context, std::function<void()> closed);

// Shows the rank and prize from a mail "SeasonReward" or "TournamentReward". The caller opens the reward afterwards.
// For a mail that can't be read, `closed` is called at once.
void ShowRankingReward(PopupSlot& slot, const ScreenContext& context, const Mail& mail, std::function<void()> closed);

}  // namespace Korrund
