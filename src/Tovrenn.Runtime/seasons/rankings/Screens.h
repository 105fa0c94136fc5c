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
void ShowSeasonRanking(Corvane::PopupSlot& slot, const ScreenContext& context, EntityId leagueId,
                       int seasonNumber = -1);
void ShowTournamentRanking(Corvane::PopupSlot& slot, const ScreenContext& context, ETournamentType type,
                           int tournamentNumber = -1, EntityId tournamentId = NoEntity);

void ShowSeasonPrizes(Corvane::PopupSlot& slot, const ScreenContext& context, EntityId leagueId);
void ShowTournamentPrizes(Corvane::PopupSlot& slot, const ScreenContext& context, ETournamentType type);
void ShowHallOfFame(Corvane::PopupSlot& slot, const ScreenContext& context, EntityId leagueId);
void ShowClanHallOfFame(Corvane::PopupSlot& slot, const ScreenContext& context);

void ShowTournamentInfo(Corvane::PopupSlot& slot, const ScreenContext& context, std::string rulesId);
void ShowSeasonInfo(Corvane::PopupSlot& slot, const ScreenContext& context, EntityId leagueId,
                    std::function<void()> closed = {});
void ShowSeasonPromotion(Corvane::PopupSlot& slot, const ScreenContext& context, EntityId leagueId,
                         std::function<void()> closed);
// Shows the chest of each division of a league, and marks the division that `medals` reach.
void ShowSeasonRewards(Corvane::PopupSlot& slot, const ScreenContext& context, EntityId leagueId, int playerMedals);
// Shows the player's result of the last season. It closes when its chest has been revealed, or the servers have refused
// it.
void ShowSeasonEnd(Corvane::PopupSlot& slot, const ScreenContext& context, std::function<void()> closed);

// Shows the rank and prize from a mail "SeasonReward" or "TournamentReward". The caller opens the reward afterwards.
// For a mail that can't be read, `closed` is called at once.
void ShowRankingReward(Corvane::PopupSlot& slot, const ScreenContext& context, const Mail& mail,
                       std::function<void()> closed);

}  // namespace Korrund
