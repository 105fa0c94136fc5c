#include "game/MatchSums.h"

#include <algorithm>
#include <cstdio>

#include "Tovrenn.Match/model/MatchResultData.h"
#include "Tovrenn.StaticData/DataSheet.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {
namespace {

constexpr std::uint32_t Draw = 255;

}  // namespace

void MatchSums::Add(const MatchResultData& result, bool isMixed) {
    times_.push_back(result.time);
    draws_ += result.winnerTeamId == Draw;
    knockOuts_ += result.koWin;
    flawless_ += result.flawlessWin;
    firstSide_ += result.winnerTeamId == 0;
    for (const MatchResultData::Player& player : result.players) {
        const double points = result.winnerTeamId == Draw ? 0.5 : player.teamId == result.winnerTeamId;
        std::vector<EntityId> deck;
        for (const MatchResultData::Card& card : player.cards) {
            deck.push_back(card.staticId);
            if (!isMixed) continue;
            Share& share = cards_[card.staticId];
            share.points += points;
            share.matches++;
            share.plays += static_cast<int>(card.count);
        }
        if (isMixed) continue;
        Share& share = decks_[deck];
        share.points += points;
        share.matches++;
    }
}

void MatchSums::Write(std::string& out, const std::string& title, std::vector<Row> rows) {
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
        out += "  " + name + "\n";
    }
}

std::string MatchSums::Text() const {
    std::vector<double> times = times_;
    std::ranges::sort(times);
    const auto percent = [&](int count) { return 100.0 * count / static_cast<double>(times.size()); };
    const auto at = [&](double share) {
        return times[static_cast<std::size_t>(share * static_cast<double>(times.size() - 1))];
    };
    char line[240];
    std::snprintf(line, sizeof line,
                  "%zu matches: %.1f %% draws, %.1f %% knock-outs, %.1f %% flawless; the first side wins %.1f %%\n"
                  "they last %.0f s, half of them %.0f to %.0f s, the longest %.0f s\n",
                  times.size(), percent(draws_), percent(knockOuts_), percent(flawless_), percent(firstSide_), at(0.5),
                  at(0.25), at(0.75), at(1));
    std::string out = line;
    std::vector<Row> cards, heroes, decks;
    for (const auto& [id, share] : cards_) {
        const auto* card = StaticDataManager::GetEntityComponent<GCard>(id);
        (card && card->rarity == 4 ? heroes : cards).emplace_back(ItemName(id), share);
    }
    for (const auto& [deck, share] : decks_) {
        std::string name;
        for (const EntityId card : deck) name += (name.empty() ? "" : ", ") + ItemName(card);
        decks.emplace_back(name, share);
    }
    Write(out, "HEROES, in mixed decks", heroes);
    Write(out, "CARDS, in mixed decks", cards);
    Write(out, "DECKS of the leagues", decks);
    return out;
}

}  // namespace Korrund
