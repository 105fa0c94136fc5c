/*
 * Adds up the results of many matches and writes them as a text of statistics. Add takes one match
 * at a time and collects only counts, sums and lists of numbers; Text turns these into
 * percentages, quantiles and tables without changing them, so it may be called between two Adds.
 * Some shares are taken only of the matches to which they apply, so a few lists and counters serve
 * as divisors too.
 */
#include "game/MatchSums.h"

#include <algorithm>
#include <cstdio>
#include <numeric>

#include "Tovrenn.Match/model/MatchResultData.h"
#include "Tovrenn.StaticData/DataSheet.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "game/MatchLog.h"

namespace Korrund {
namespace {

// The quantile: that share of the numbers is smaller. 0 without numbers.
double At(std::vector<double> numbers, double share) {
    // Must come first: size() - 1 would wrap around for an empty list.
    if (numbers.empty()) return 0;
    std::ranges::sort(numbers);
    // The index is rounded down, so the result is one of the numbers and not a mean of two: with
    // four numbers, 0.5 gives 1.5 and thus the second smallest.
    return numbers[static_cast<std::size_t>(share * static_cast<double>(numbers.size() - 1))];
}

double Percent(int count, std::size_t all) {
    return all ? 100.0 * count / static_cast<double>(all) : 0;
}

}  // namespace

void MatchSums::Add(const MatchResultData& result, const MatchTurns& turns, bool countsCards) {
    times_.push_back(result.time);
    overtimes_ += turns.hasOvertime;
    if (turns.firstLamp) {
        firstLamps_.push_back(turns.firstLamp->time);
        // Counts only where a first tower fell, so Text divides by the size of firstLamps_ and not
        // by all matches.
        comebacks_ += result.winnerTeamId == turns.firstLamp->team;
    }
    if (turns.lastStand) lastStands_.push_back(*turns.lastStand);
    // The divisor of leftFirst_: matches without a hurt tower count in neither.
    hurt_ += turns.isLeftHurtFirst.has_value();
    leftFirst_ += turns.isLeftHurtFirst.value_or(false);
    // Matches without any counted fighter are left out, which also avoids a division by zero. 30
    // and 10 give 0.75, whichever lane had the 30.
    if (const auto [right, left] = turns.inLanes; right + left)
        busierLanes_.push_back(static_cast<double>(std::max(right, left)) / (right + left));
    // The braces matter: minmax of a list returns copies, while minmax of two temporaries would
    // return references that dangle.
    const auto [fewer, more] = std::minmax({result.StarsOf(0), result.StarsOf(1)});
    // The higher score comes first, so 1 : 3 and 3 : 1 share a row. A knock-out is counted without
    // its score.
    ends_[result.koWin ? "knock-out" : std::to_string(more) + " : " + std::to_string(fewer)]++;
    draws_ += result.winnerTeamId == MatchResultData::Draw;
    knockOuts_ += result.koWin;
    flawless_ += result.flawlessWin;
    firstSide_ += result.winnerTeamId == 0;
    for (const MatchResultData::Player& player : result.players) {
        const double points = result.winnerTeamId == MatchResultData::Draw ? 0.5 : player.teamId == result.winnerTeamId;
        if (!countsCards) continue;
        for (const MatchResultData::Card& card : player.cards) {
            Share& share = cards_[card.staticId];
            share.points += points;
            // Counts once for each player who has the card, so one match can add several. With one
            // winner and one loser, that is 1 point of 2, or 50 %.
            share.matches++;
            share.plays += static_cast<int>(card.count);
        }
    }
}

void MatchSums::Write(std::string& out, const std::string& title, std::vector<Row> rows) {
    // Stable, so rows with equal percentages keep the order of the ids in cards_.
    std::ranges::stable_sort(rows, std::greater(), [](const Row& row) { return row.second.Percent(); });
    out += "\n" + title + "\n";
    for (const auto& [name, share] : rows) {
        char line[160];
        std::snprintf(line, sizeof line, "%5.1f %%  of %4d", share.Percent(), share.matches);
        out += line;
        if (share.plays) {
            std::snprintf(line, sizeof line, "  played %.1f times", static_cast<double>(share.plays) / share.matches);
            out += line;
        }
        // The name is appended outside of the buffer, so its length doesn't matter.
        out += "  " + name + "\n";
    }
}

std::string MatchSums::Text() const {
    const std::size_t count = times_.size();
    char line[600];
    std::snprintf(line, sizeof line,
                  "%zu matches: %.1f %% draws, %.1f %% knock-outs, %.1f %% flawless; the first side wins %.1f %%\n"
                  "they last %.0f s, half of them %.0f to %.0f s, the longest %.0f s\n",
                  count, Percent(draws_, count), Percent(knockOuts_, count), Percent(flawless_, count),
                  Percent(firstSide_, count), At(times_, 0.5), At(times_, 0.25), At(times_, 0.75), At(times_, 1));
    std::string out = line;
    const double busier = std::accumulate(busierLanes_.begin(), busierLanes_.end(), 0.0);
    std::snprintf(line, sizeof line,
                  "%.1f %% go into overtime; the first tower falls after %.0f s (median), and who loses it wins "
                  "%.1f %%\n"
                  "a hero who falls was in danger for %.0f s (median), one of ten for less than %.0f s\n"
                  "the busier lane holds %.1f %% of the fighters; the left tower is hurt first in %.1f %%\n"
                  "they end",
                  Percent(overtimes_, count), At(firstLamps_, 0.5), Percent(comebacks_, firstLamps_.size()),
                  At(lastStands_, 0.5), At(lastStands_, 0.1),
                  busierLanes_.empty() ? 0 : 100 * busier / static_cast<double>(busierLanes_.size()),
                  Percent(leftFirst_, hurt_));
    out += line;
    // The map sorts its keys as text, so the scores, which begin with a digit, come before
    // "knock-out".
    for (const auto& [end, matches] : ends_) {
        std::snprintf(line, sizeof line, "%s %s %.1f %%", end == ends_.begin()->first ? "" : ",", end.c_str(),
                      Percent(matches, count));
        out += line;
    }
    out += "\n";
    std::vector<Row> cards, heroes;
    for (const auto& [id, share] : cards_) {
        // An id without a card component is still listed, among the cards.
        const auto* card = StaticDataManager::GetEntityComponent<GCard>(id);
        (card && card->rarity == 4 ? heroes : cards).emplace_back(ItemName(id), share);
    }
    Write(out, "HEROES", heroes);
    Write(out, "CARDS", cards);
    return out;
}

}  // namespace Korrund
