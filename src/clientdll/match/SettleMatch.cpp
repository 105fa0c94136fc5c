// The results of a match for its players: stars, medals, gold, a chest, mastery of the hero, an entry in the battle
// log.

#include "clientdll/match/SettleMatch.h"

#include <algorithm>
#include <cmath>

#include "Tovrenn.StaticData/Economy.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/Leagues.h"
#include "Tovrenn.StaticData/Mastery.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "clientdll/CatchUp.h"
#include "clientdll/Player.h"
#include "clientdll/World.h"
#include "clientdll/clans/MatchRequests.h"
#include "clientdll/economy/Giving.h"
#include "clientdll/events/EventRecords.h"
#include "clientdll/match/Contestants.h"
#include "clientdll/match/CountMatch.h"
#include "clientdll/match/MatchCourse.h"
#include "clientdll/match/MatchNumbers.h"
#include "clientdll/match/SharedMatch.h"

namespace Korrund {
namespace {

constexpr std::size_t BattlelogLength = 10;

// The league's reward for a win against requested bots; null for other matches.
const BotReward* BotRewardOf(const MatchRecord& match, const Contestant& contestant) {
    const auto* league = StaticDataManager::GetEntityComponent<GMatchLeague>(contestant.leagueId);
    return match.instance.optInKi && league && !league->BotRewards.empty() ? &league->BotRewards[0] : nullptr;
}

int MedalsFor(const MatchRecord& match, std::size_t seat, std::uint32_t winner) {
    if (!IsRanked(match.Type()) || winner == OnlineMatch::Draw) return 0;
    const Contestant& contestant = match.contestants[seat];
    if (winner != TeamOf(seat))
        return -std::min(LostMedalsIn(contestant.leagueId), static_cast<int>(contestant.data.medals));
    const BotReward* againstBots = BotRewardOf(match, contestant);
    return againstBots ? againstBots->winMedals : ServerNumbers<MatchNumbers>().wonMedals;
}

MatchResultData::Player PlayerResult(const OnlineMatch& match, std::size_t seat) {
    const OnlineMatch::Side& side = match.Sides()[seat];
    const OnlineMatch::Outcome& outcome = *match.GetOutcome();
    const Contestant& contestant = match.Record().contestants[seat];
    const MatchPlayerData& data = contestant.data;
    MatchResultData::Player player;
    player.name = data.name;
    player.teamId = TeamOf(seat);
    player.towers = outcome.isKo && outcome.winner != player.teamId ? 0 : side.Standing();
    player.medals = MedalsFor(match.Record(), seat, outcome.winner);
    player.baseMedals = data.medals;
    player.heroId = contestant.deck[0].id;
    player.avatar = data.avatar;
    player.country = data.country;
    player.isViolent = data.isViolent;
    player.clanName = data.clanName;
    player.isClanViolent = data.isClanViolent;
    player.clanBadgeFrameId = data.clanBadgeFrameId;
    player.clanBadgeSymbolId = data.clanBadgeSymbolId;
    player.clanBadgeColorId = data.clanBadgeColorId;
    player.skinId = data.skinId;
    player.masteryLvl = data.masteryLvl;
    player.level = data.level;
    for (std::size_t c = 0; c < player.cards.size(); c++)
        player.cards[c] = {contestant.deck[c].id, contestant.deck[c].level, side.played[c]};
    return player;
}

int AmountOf(const std::vector<DropTable>& rewards, EntityId item) {
    const auto row = std::ranges::find(rewards, item, &DropTable::Item);
    return row == rewards.end() ? 0 : row->amount;
}

void AddReward(MatchGains& gains, EntityId item, int amount) {
    const auto* data = StaticDataManager::GetEntityComponent<GItem>(item);
    if (amount > 0)
        gains.rewards.push_back({data ? data->assetId : std::string(), item, static_cast<std::uint32_t>(amount)});
}

// Gives a chest from the table of chests, in the league's version, if a slot is free.
void GiveChest(World& world, Player& player, MatchGains& gains) {
    const std::vector<DropTable>& table = StaticDataManager::GetInitialTransaction()->DropTable;
    int weight = 0;
    for (const DropTable& row : table) weight += row.amount;
    if (weight <= 0) return;
    int drawn = static_cast<int>(world.Random(static_cast<std::uint32_t>(weight)));
    const auto row = std::ranges::find_if(table, [&](const DropTable& r) { return (drawn -= r.amount) < 0; });
    const EntityId chest = StaticDataManager::GetChestForLeague(row->Item, player.document.leagueid);
    if (PutChestInSlot(player, chest)) AddReward(gains, chest, 1);
}

void GiveMastery(World& world, PlayerDoc& document, const Contestant& contestant, int stars, MatchGains& gains) {
    const GInitialTransaction* economy = StaticDataManager::GetInitialTransaction();
    const auto* levels = StaticDataManager::GetEntityComponent<GMatchMasteryLevels>(economy->masteryCfg);
    const GMatchMasteryConfig* config = StaticDataManager::GetHeroMatchMasteryConfig();
    const auto* hero = StaticDataManager::GetEntityComponent<GCard>(contestant.deck[0].id);
    if (!levels || !config || !hero || !document.mastery ||
        !StaticDataManager::IsMasteryHeroUnlocked(document.maxmedals))
        return;
    const int xp = levels->xpPerMatch + stars * levels->xpPerStar;
    const double boosted = world.Now().Seconds() - document.mastery->xpboost.epoch_time;
    gains.masteryXp = static_cast<std::uint32_t>(xp);
    if (boosted < static_cast<double>(config->xpBoostDuration))
        gains.masteryXpBoost = static_cast<std::uint32_t>(static_cast<float>(xp) * (levels->xpBoostFactor - 1));
    auto& heroes = document.mastery->heroes;
    auto mastery = std::ranges::find(heroes, hero->matchObj, &HeroMasteryData::id);
    if (mastery == heroes.end())
        mastery = heroes.insert(heroes.end(), {.id = static_cast<std::uint32_t>(hero->matchObj)});
    mastery->xp += static_cast<std::int32_t>(gains.masteryXp + gains.masteryXpBoost);
}

MatchGains Reward(World& world, Player& player, const MatchRecord& match, const MatchResultData& result,
                  std::size_t seat) {
    MatchGains gains;
    const Contestant& contestant = match.contestants[seat];
    const auto* league = StaticDataManager::GetEntityComponent<GMatchLeague>(contestant.leagueId);
    if (!league) return gains;
    const int stars = result.StarsOf(TeamOf(seat));
    Give(world, player, StarsId, stars);
    GiveMastery(world, player.document, contestant, stars, gains);
    const bool hasWon = result.winnerTeamId == TeamOf(seat);
    const BotReward* againstBots = BotRewardOf(match, contestant);
    int gold = againstBots ? againstBots->winGold : AmountOf(league->winRewards, StaticDataManager::GoldId);
    if (!hasWon) gold = static_cast<int>(std::ceil(static_cast<float>(gold) * ServerNumbers<MatchNumbers>().lostGold));
    if (hasWon && result.flawlessWin) gold += AmountOf(league->flawlessRewards, StaticDataManager::GoldId);
    Give(world, player, StaticDataManager::GoldId, gold);
    AddReward(gains, StaticDataManager::GoldId, gold);
    if (hasWon) GiveChest(world, player, gains);
    SetMedals(player, std::int64_t{player.document.medals} + result.players[seat].medals);
    return gains;
}

Battlelog LogEntry(const MatchRecord& match, const MatchResultData& result) {
    Battlelog entry;
    entry.type = result.matchType;
    entry.id = std::to_string(result.matchId);
    entry.winner = result.winnerTeamId;
    entry.kowin = result.koWin;
    for (std::size_t seat = 0; seat < result.players.size(); seat++) {
        const MatchResultData::Player& player = result.players[seat];
        const std::string& dbid = match.contestants[seat].dbid;
        BattlelogPlayer& to = entry.players.emplace_back();
        to.towers = player.towers;
        to.human = !dbid.empty();
        to.id = to.human ? dbid : player.name;
        to.team = player.teamId;
        to.level = static_cast<std::int32_t>(player.level);
        to.skin = static_cast<std::uint32_t>(player.skinId);
        for (const MatchResultData::Card& card : player.cards)
            to.cards.push_back({card.staticId, static_cast<std::int32_t>(card.level)});
        to.cards[0].lvl = static_cast<std::int32_t>(player.masteryLvl);
    }
    return entry;
}

void RunToItsEnd(World& world, const MatchRecord& record) {
    SharedMatch shared(world.MatchCourses(), record);
    shared.RunTo(world.MatchTime());
    if (shared.Match().GetOutcome()) {
        SettleMatch(world, shared.Match());
        return;
    }
    // Another phone was sealing just now, or the world's clock has moved on without the match.
    const std::int64_t left = Time{record.start}.AddSeconds(SharedMatch::Longest) - world.MatchTime();
    SettleEvenIfAbandoned(world, record.instance.matchId, std::max(static_cast<double>(left) / 1000, 1.0));
}

void EndWithoutResult(World& world, const MatchRecord match) {
    for (const Contestant& contestant : match.contestants) {
        LeaveSeat(world, contestant.dbid, match.instance.matchId);
        Player* player = contestant.hasCome ? world.players.Find(contestant.dbid) : nullptr;
        if (player && IsEvent(match.Type())) ReturnTicket(world, *player, match.instance.eventGuid);
    }
    EndMatchNotice(world, match.instance.matchId);
    world.All<MatchRecord>().Remove(std::to_string(match.instance.matchId));
}

void SettleAbandoned(World& world, const std::string& id) {
    const MatchRecord* match = world.All<MatchRecord>().Peek(id);
    if (!match || match->IsSettled()) return;
    try {
        world.Attempt([&] { RunToItsEnd(world, *match); });
    } catch (const std::exception& error) {
        if (world.IsUndone()) throw;
        world.reportFault("match " + id + " ends without a result: " + error.what());
        EndWithoutResult(world, *match);
    }
}
DUE_WORK(SettleAbandoned)

}  // namespace

MatchResultData ResultOf(const OnlineMatch& match) {
    const OnlineMatch::Outcome& outcome = *match.GetOutcome();
    const MatchInstanceData& instance = match.Record().instance;
    MatchResultData result;
    for (std::size_t seat = 0; seat < match.Sides().size(); seat++) result.players.push_back(PlayerResult(match, seat));
    result.winnerTeamId = outcome.winner;
    result.time = outcome.time;
    result.koWin = outcome.isKo;
    result.flawlessWin =
        IsRanked(match.Record().Type()) && outcome.isKo && match.Standing(outcome.winner) == match.Stars();
    result.matchId = instance.matchId;
    result.matchType = instance.type;
    result.optInKi = instance.optInKi;
    result.eventId = instance.eventId;
    result.eventGuid = instance.eventGuid;
    return result;
}

std::vector<MatchGains> SettleMatch(World& world, const OnlineMatch& match) {
    const std::uint64_t id = match.Record().instance.matchId;
    MatchRecord* record = world.All<MatchRecord>().Find(std::to_string(id));
    if (!record) return {};
    if (record->IsSettled()) return record->gains;

    for (Contestant& contestant : record->contestants) {
        if (!contestant.IsPerson() || contestant.hasCome) continue;
        LeaveSeat(world, contestant.dbid, id);
        contestant.dbid.clear();  // from here on he counts as a plain bot
    }
    const MatchResultData result = ResultOf(match);
    std::vector<MatchGains> gains(record->contestants.size());
    for (std::size_t seat = 0; seat < gains.size(); seat++) {
        const Contestant& contestant = record->contestants[seat];
        Player* player = world.players.Find(contestant.dbid);
        if (!player) continue;  // a plain bot, or an account that has been deleted
        if (IsRanked(record->Type())) gains[seat] = Reward(world, *player, *record, result, seat);
        std::vector<Battlelog>& log = player->document.battlelogs;
        log.push_back(LogEntry(*record, result));
        if (log.size() > BattlelogLength) log.erase(log.begin());
        CountMatch(world, *player, match, result, seat);
    }
    record->gains = gains;
    for (const SettledMatchListener& listener : Registered<SettledMatchListener>::All())
        listener.hear(world, *record, result);
    Unschedule(world, "SettleAbandoned", std::to_string(id));
    return gains;
}

void SettleEvenIfAbandoned(World& world, std::uint64_t matchId, double seconds) {
    Schedule(world, "SettleAbandoned", std::to_string(matchId), world.Now().AddSeconds(seconds));
}

void LeaveSeat(World& world, const std::string& dbid, std::uint64_t matchId) {
    const MatchSeat* seat = world.All<MatchSeat>().Peek(dbid);
    if (seat && seat->match == matchId) world.All<MatchSeat>().Remove(dbid);
}

void ForgetOldMatches(World& world) {
    for (const std::string& id : world.All<MatchRecord>().Keys()) {
        const MatchRecord& match = *world.All<MatchRecord>().Peek(id);
        const auto waits = [&](const Contestant& contestant) {
            const MatchSeat* seat = contestant.IsPerson() ? world.All<MatchSeat>().Peek(contestant.dbid) : nullptr;
            return seat && seat->match == match.instance.matchId;
        };
        if (match.IsSettled() && std::ranges::none_of(match.contestants, waits))
            world.All<MatchRecord>().Remove(id);
        else if (!match.IsSettled() && Time{match.start}.AddSeconds(DaySeconds) < world.MatchTime())
            SettleEvenIfAbandoned(world, match.instance.matchId, 0);  // earlier versions gave up settling it
    }
    MatchCourse::KeepOnly(world.MatchCourses(), world.All<MatchRecord>().Keys());
}

}  // namespace Korrund
