#pragma once

#include <map>
#include <string>
#include <vector>

#include "Tovrenn.StaticData/EntityId.h"

namespace Korrund {

struct MatchResultData;
struct MatchTurns;

// Statistics of many matches: how often each card wins, how long matches last, how they end.
class MatchSums {
public:
    void Add(const MatchResultData& result, const MatchTurns& turns, bool countsCards);
    std::string Text() const;

private:
    struct Share {
        double points = 0;  // 1 for a win, 1/2 for a draw
        int matches = 0;
        int plays = 0;

        double Percent() const { return matches ? 100 * points / matches : 0; }
    };
    using Row = std::pair<std::string, Share>;
    static void Write(std::string& out, const std::string& title, std::vector<Row> rows);

    std::map<EntityId, Share> cards_;
    std::vector<double> times_, firstLamps_, lastStands_;
    std::vector<double> busierLanes_;  // for each match, the share of the fighters in the lane that had more of them
    std::map<std::string, int> ends_;
    int draws_ = 0, knockOuts_ = 0, flawless_ = 0, firstSide_ = 0;
    int overtimes_ = 0, comebacks_ = 0, leftFirst_ = 0;
    std::size_t hurt_ = 0;  // number of matches in which a tower was damaged
};

}  // namespace Korrund
