// What a match brings: stars, medals, gold, a chest, mastery of the hero, an entry in the battle log.

#include <algorithm>

#include "Tovrenn.StaticData/Economy.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/Leagues.h"
#include "Tovrenn.StaticData/Mastery.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "clientdll/Connection.h"
#include "clientdll/Player.h"
#include "clientdll/World.h"
#include "clientdll/match/PhoneMatch.h"

namespace Korrund {
namespace {

constexpr int WonMedals = 30;
constexpr int LostMedals = 20;
constexpr int ChestSlots = 4;  // the others are the free chest's and the star chest's
constexpr std::size_t BattlelogLength = 10;

MatchResultData::Player PlayerResult(OnlineMatch& match, std::size_t i) {
    const OnlineMatch::Side& side = match.Sides()[i];
    const OnlineMatch::Outcome& outcome = *match.GetOutcome();
    const MatchPlayerData& data = side.contestant.data;
    MatchResultData::Player player;
    player.name = data.name;
    player.teamId = static_cast<std::uint32_t>(i);
    player.towers = outcome.isKo && outcome.winner != i ? 0 : match.Standing(i);
    player.isHuman = data.isHuman;
    player.baseMedals = data.medals;
    player.heroId = side.contestant.deck[0].id;
    player.avatar = data.avatar;
    player.country = data.country;
    player.skinId = data.skinId;
    player.masteryLvl = data.masteryLvl;
    player.level = data.level;
    for (std::size_t c = 0; c < player.cards.size(); c++)
        player.cards[c] = {side.contestant.deck[c].id, side.contestant.deck[c].level, side.played[c]};
    return player;
}

// The ladder has a lower bound for falling out of a league than for entering it.
void MoveOnLadder(PlayerDoc& document, int medals) {
    document.medals = std::max(document.medals + medals, 0);
    document.maxmedals = std::max(document.maxmedals, document.medals);
    const auto& ladder = StaticDataManager::GetSrvSetup()->Leagues;
    const auto place = std::ranges::find(ladder, document.leagueid, &LeagueObj::League);
    auto i = place == ladder.end() ? 0 : place - ladder.begin();
    while (i + 1 < std::ssize(ladder) && document.medals >= ladder[i + 1].Progress) i++;
    while (i > 0 && document.medals < ladder[i].Regress) i--;
    document.leagueid = ladder[i].League;
    document.maxleagueid = StaticDataManager::GetLeagueForMedals(document.maxmedals);
}

int AmountOf(const std::vector<DropTable>& rewards, EntityId item) {
    const auto row = std::ranges::find(rewards, item, &DropTable::Item);
    return row == rewards.end() ? 0 : row->amount;
}

void AddReward(MatchResultData& result, EntityId item, int amount) {
    const auto* data = StaticDataManager::GetEntityComponent<GItem>(item);
    if (amount > 0)
        result.rewards.push_back({data ? data->assetId : std::string(), item, static_cast<std::uint32_t>(amount)});
}

// A chest from the table of all chests, in the size that the league gives, when there is a place for it.
void GiveChest(World& world, PlayerDoc& document, MatchResultData& result) {
    const auto slot = std::ranges::find_if(document.rewards,
                                           [](const RewardData& r) { return r.slot < ChestSlots && r.entity == 0; });
    const std::vector<DropTable>& table = StaticDataManager::GetInitialTransaction()->DropTable;
    int weight = 0;
    for (const DropTable& row : table) weight += row.amount;
    if (slot == document.rewards.end() || weight <= 0) return;
    int drawn = static_cast<int>(world.Random(static_cast<std::uint32_t>(weight)));
    const auto row = std::ranges::find_if(table, [&](const DropTable& r) { return (drawn -= r.amount) < 0; });
    const EntityId chest = StaticDataManager::GetChestForLeague(row->Item, document.leagueid);
    slot->entity = IsSet(chest) ? chest : row->Item;
    slot->time = 0;
    AddReward(result, slot->entity, 1);
}

void GiveMastery(World& world, PlayerDoc& document, const Contestant& contestant, int stars, MatchResultData& result) {
    const GInitialTransaction* economy = StaticDataManager::GetInitialTransaction();
    const auto* levels = StaticDataManager::GetEntityComponent<GMatchMasteryLevels>(economy->masteryCfg);
    const GMatchMasteryConfig* config = StaticDataManager::GetHeroMatchMasteryConfig();
    const auto* hero = StaticDataManager::GetEntityComponent<GCard>(contestant.deck[0].id);
    if (!levels || !config || !hero || !document.mastery ||
        !StaticDataManager::IsMasteryHeroUnlocked(document.maxmedals))
        return;
    const int xp = levels->xpPerMatch + stars * levels->xpPerStar;
    const double boosted = world.Now().Seconds() - document.mastery->xpboost.epoch_time;
    result.masteryXp = static_cast<std::uint32_t>(xp);
    if (boosted < static_cast<double>(config->xpBoostDuration))
        result.masteryXpBoost = static_cast<std::uint32_t>(static_cast<float>(xp) * levels->xpBoostFactor);
    auto& heroes = document.mastery->heroes;
    auto mastery = std::ranges::find(heroes, hero->matchObj, &HeroMasteryData::id);
    if (mastery == heroes.end())
        mastery = heroes.insert(heroes.end(), {.id = static_cast<std::uint32_t>(hero->matchObj)});
    mastery->xp += static_cast<std::int32_t>(result.masteryXp + result.masteryXpBoost);
}

void Reward(World& world, PlayerDoc& document, OnlineMatch& match, MatchResultData& result) {
    const OnlineMatch::Outcome& outcome = *match.GetOutcome();
    const auto* league = StaticDataManager::GetEntityComponent<GMatchLeague>(
        result.players[0].isHuman ? match.Game().Data.leagueId : NoEntity);
    if (!league) return;
    const int stars = OnlineMatch::Stars - result.players[1].towers;
    document.stars = std::min(document.stars + stars,
                              std::max(document.stars, StaticDataManager::GetInitialTransaction()->starUnlockCount));
    GiveMastery(world, document, match.Sides()[0].contestant, stars, result);

    int medals = 0;
    if (outcome.winner == 0) {
        const bool isOptIn = match.Game().Data.optInKi && !league->BotRewards.empty();
        int gold = isOptIn ? league->BotRewards[0].winGold : AmountOf(league->winRewards, StaticDataManager::GoldId);
        if (result.flawlessWin) gold += AmountOf(league->flawlessRewards, StaticDataManager::GoldId);
        medals = isOptIn ? league->BotRewards[0].winMedals : WonMedals;
        document.gold += gold;
        AddReward(result, StaticDataManager::GoldId, gold);
        GiveChest(world, document, result);
    } else if (outcome.winner == 1) {
        medals = -std::min(LostMedals, document.medals);
    }
    result.players[0].medals = medals;
    result.players[1].medals = -medals;
    MoveOnLadder(document, medals);
}

Battlelog LogEntry(const PlayerDoc& document, const MatchResultData& result) {
    Battlelog entry;
    entry.type = result.matchType;
    entry.id = std::to_string(result.matchId);
    entry.winner = result.winnerTeamId;
    entry.kowin = result.koWin;
    for (const MatchResultData::Player& player : result.players) {
        BattlelogPlayer& to = entry.players.emplace_back();
        to.towers = player.towers;
        to.id = player.isHuman ? document.dbid : player.name;
        to.team = player.teamId;
        to.human = player.isHuman;
        to.level = static_cast<std::int32_t>(player.level);
        to.skin = static_cast<std::uint32_t>(player.skinId);
        for (const MatchResultData::Card& card : player.cards)
            to.cards.push_back({card.staticId, static_cast<std::int32_t>(card.level)});
    }
    return entry;
}

}  // namespace

void SettleMatch(Connection& connection) {
    if (!connection.match) return;
    OnlineMatch& match = connection.match->Match();
    const OnlineMatch::Outcome& outcome = *match.GetOutcome();
    const MatchInstanceData& instance = match.Game().Data;
    MatchResultData result;
    for (std::size_t i = 0; i < match.Sides().size(); i++) result.players.push_back(PlayerResult(match, i));
    result.winnerTeamId = outcome.winner;
    result.time = outcome.time;
    result.koWin = outcome.isKo;
    result.flawlessWin = outcome.isKo && result.players[outcome.winner].towers == OnlineMatch::Stars;
    result.matchId = instance.matchId;
    result.matchType = instance.type;
    result.optInKi = instance.optInKi;
    result.eventId = instance.eventId;
    result.eventGuid = instance.eventGuid;
    if (Player* me = connection.Me(); me && !connection.match->IsWatched()) {
        if (instance.type == Corvane::EnumName(EMatchType::Ranking))
            Reward(connection.Servers(), me->document, match, result);
        auto& log = me->document.battlelogs;
        log.insert(log.begin(), LogEntry(me->document, result));
        if (log.size() > BattlelogLength) log.resize(BattlelogLength);
    }
    connection.match->result = std::move(result);
    connection.Tell([] { NativeFeed().Notice("MatchState", Corvane::EnumName(EMatchState::Result)); });
    connection.EnterState("matchresult");
}

}  // namespace Korrund
