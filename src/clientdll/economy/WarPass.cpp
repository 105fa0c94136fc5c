/*
 * Keeps the pass of the running season for each player who should have one. The hooks all lead to
 * CurrentPass, which adds a pass when the last one is from an earlier season, copies medals and
 * league into it and then adds the steps that its tokens reach. The hooks are catching up, a
 * settled match and a change of the token item. The first two pass over simulated players, and a
 * new player gets his first pass when a match of his is settled.
 */
#include "clientdll/economy/WarPass.h"

#include <algorithm>

#include "Tovrenn.StaticData/Economy.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "Tovrenn.StaticData/WarPass.h"
#include "clientdll/CatchUp.h"
#include "clientdll/Player.h"
#include "clientdll/Seasons.h"
#include "clientdll/World.h"
#include "clientdll/economy/Giving.h"
#include "clientdll/match/SettleMatch.h"
#include "clientdll/population/Population.h"

namespace Korrund {
namespace {

using Data = StaticDataManager;

void AppendPass(PlayerDoc& player, const Season& season) {
    const auto* config = Data::GetEntityComponent<GWarPassConfig>(Data::GetInitialTransaction()->warPassConfig);
    WarPassData& pass = player.warpass.emplace_back();
    pass.id = "season-" + std::to_string(season.number);
    pass.entity = config ? config->defPass : 0;
    pass.start = {season.start.Seconds()};
    pass.end = {season.end.Seconds()};
    pass.season = season.number;
}

// Adds the steps that were reached, each with the column and league of that moment.
void AppendReachedSteps(WarPassData& pass) {
    const auto* rules = Data::GetEntityComponent<GWarPass>(pass.entity);
    const auto table = rules ? rules->GetRewardTable() : std::span<const WarPassReward>();
    // The number of steps is also the index of the next one, so a repeated call adds nothing
    // twice. With thresholds of 0, 10 and 20 and a balance of 15, two steps are added and the
    // third waits. Steps stay when tokens are taken away.
    while (pass.steps.size() < table.size() && pass.tokens >= table[pass.steps.size()].tokens)
        pass.steps.push_back({.tier = pass.GetDefaultTier(), .league = pass.league});
}

// A new player gets no pass before his first battle: the guide then shows it to him.
bool AwaitsFirstPass(const Player& player) {
    return player.document.warpass.empty() && !std::ranges::count(player.achievements, "FtueBattlepassReward");
}

Time RenewPass(World& world, Player& player) {
    if (AwaitsFirstPass(player) || FindInhabitant(world, player.document.dbid)) return Never;
    CurrentPass(world, player);
    return CurrentSeason(world).end;
}
CATCH_UP(RenewPass)

void BringFirstPass(World& world, const MatchRecord& match, const MatchResultData&) {
    for (const Contestant& contestant : match.contestants)
        if (Player* player = world.players.Find(contestant.dbid);
            player && AwaitsFirstPass(*player) && !FindInhabitant(world, contestant.dbid))
            CurrentPass(world, *player);
}
ON_MATCH_SETTLED(BringFirstPass)

bool ChangePassTokens(World& world, Player& player, EntityId item, std::int64_t by) {
    if (item != Data::BTokenId) return false;
    WarPassData& pass = CurrentPass(world, player);
    pass.tokens = Balance(pass.tokens, by);
    AppendReachedSteps(pass);
    return true;
}
ITEM_KIND(ChangePassTokens)

}  // namespace

// The reference points into the vector `warpass`, so it must not be used after another pass is
// added there.
WarPassData& CurrentPass(World& world, Player& player) {
    PlayerDoc& document = player.document;
    const Season season = CurrentSeason(world);
    if (document.warpass.empty() || document.warpass.back().season < season.number) AppendPass(document, season);
    WarPassData& pass = document.warpass.back();
    pass.medals = document.medals;
    pass.league = document.leagueid;
    // Must come after the league is set, because each new step copies it from the pass.
    AppendReachedSteps(pass);
    return pass;
}

}  // namespace Korrund
