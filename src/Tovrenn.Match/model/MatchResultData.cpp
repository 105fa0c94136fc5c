/*
 * Turns the native library's result of a finished match into a record for screens and answers who
 * won and with how many stars. The constructor copies the players first and then may mark a bot in
 * their list. The questions about the human player search that list each time, so they hold for a
 * match without a human too.
 */
#include "Tovrenn.Match/model/MatchResultData.h"

#include <algorithm>

#include "Tovrenn.Contract/clientdll.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/TextOf.h"

namespace Korrund {

RECORD(MatchResultData::Card)
RECORD(MatchResultData::Reward)
RECORD(MatchResultData::Player)
RECORD(MatchResultData)

MatchResultData::Player::Player(const DllMatchResultPlayer& native)
    : name(TextOf(native.name)),
      teamId(native.teamId),
      towers(static_cast<std::int32_t>(native.towers)),
      isHuman(native.isHuman != 0),
      isViolent(native.isViolent != 0),
      medals(native.medals),
      bonusMedals(native.bonusMedals),
      heroId(native.titanId),
      baseMedals(native.baseMedals),
      avatar(TextOf(native.avatar)),
      country(TextOf(native.country)),
      clanName(TextOf(native.clanName)),
      isClanViolent(native.clanIsViolent != 0),
      clanBadgeFrameId(TextOf(native.clanBadgeFrame)),
      clanBadgeSymbolId(TextOf(native.clanBadgeSymbol)),
      clanBadgeColorId(TextOf(native.clanBadgeColor)),
      skinId(native.skinId),
      masteryLvl(native.masteryLvl),
      level(native.level) {
    // Goes by the size of our array; the native one must hold at least as many cards.
    for (std::size_t i = 0; i < cards.size(); i++) {
        cards[i].staticId = native.cards[i].staticId;
        cards[i].level = native.cards[i].level;
        cards[i].count = native.cards[i].count;
    }
}

// The human's own name is never masked. Flagged names of others are replaced on display only, so
// name keeps the raw text.
std::string MatchResultData::Player::GetName() const {
    return !isHuman && isViolent ? std::string(StaticDataManager::VIOLENT_CONTENT) : name;
}

std::string MatchResultData::Player::GetClanName() const {
    return !isHuman && isClanViolent ? std::string(StaticDataManager::VIOLENT_CONTENT) : clanName;
}

MatchResultData::MatchResultData(const DllMatchResultData& native)
    : winnerTeamId(native.winnerTeamId),
      time(native.time),
      koWin(native.koWin != 0),
      matchId(native.matchId),
      matchType(TextOf(native.matchType)),
      optInKi(native.optInKi != 0),
      masteryXp(native.masteryXp),
      masteryXpBoost(native.masteryXpBoost),
      eventId(native.eventId),
      eventGuid(TextOf(native.eventGuid)),
      flawlessWin(native.flawlessWin != 0) {
    // Count and array size both limit the loop, so players never has more entries than the native
    // array.
    for (std::uint32_t i = 0; i < native.numPlayers && i < std::size(native.players); i++)
        players.emplace_back(native.players[i]);
    for (std::uint32_t i = 0; i < native.numRewards && i < std::size(native.rewards); i++) {
        const DllMatchResultReward& reward = native.rewards[i];
        rewards.push_back({TextOf(reward.assetId), reward.staticId, reward.amount});
    }
    // Must run after the players are filled, and the size test must precede players[1]. Only the
    // second player is looked at, and only when a human took part and that player isn't one. "Rex"
    // becomes "[BOT] Rex", while "Trainer" stays as it is. The mark goes into the raw name, so a
    // masked name is shown without it.
    if (optInKi && players.size() > 1 && IsPlayedByPlayer() && !players[1].isHuman && players[1].GetName() != "Trainer")
        players[1].name = "[BOT] " + players[1].name;
}

EMatchType MatchResultData::MatchType() const {
    // The value that stands if ParseEnum sets nothing.
    EMatchType type = EMatchType::none;
    ParseEnum(matchType, type);
    return type;
}

// Starts from the most stars possible and takes off the towers value of every player outside the
// team. If the most is 3 and two opponents have 1 and 0, the team gets 2. The team's own towers
// don't matter.
int MatchResultData::StarsOf(std::uint32_t teamId) const {
    int stars = MostStars();
    for (const Player& player : players)
        if (player.teamId != teamId) stars -= player.towers;
    return stars;
}

bool MatchResultData::IsPlayedByPlayer() const {
    return std::ranges::any_of(players, &Player::isHuman);
}

bool MatchResultData::IsPlayerwinner() const {
    const auto human = std::ranges::find_if(players, &Player::isHuman);
    // Without a human the question is asked for team 0, the same side MatchGame treats as local
    // for spectators.
    return winnerTeamId == (human == players.end() ? 0 : human->teamId);
}

}  // namespace Korrund
