#pragma once

#include <span>
#include <vector>

#include "Corvane.Runtime/ui/AnimatorView.h"
#include "Corvane.Runtime/ui/Rows.h"
#include "Corvane.Runtime/ui/widgets/SelectorWidget.h"
#include "Engine/Text/Label.h"
#include "Tovrenn.Contract/RankingRules.h"

namespace Korrund {

// All ranks from minRank to maxRank, which count from 0, win this prize.
struct PrizeBand {
    int minRank = 0, maxRank = 0;
    RankPrize prize;
};
std::vector<PrizeBand> PrizeBandsOf(const GMatchSeasonLeague& league);
std::vector<PrizeBand> PrizeBandsOf(const GTournaments& prizes);  // includes prizes that require the bought pass

class LeaderboardRewardWidget : public Component {
public:
    Ref<Label> rank, gold, gems, quilloncoins;
    Ref<StateSelector> rankSelector;
    PARTS(rank, gold, gems, quilloncoins, rankSelector)

    void SetData(const PrizeBand& band);
};

class PopupLeaderboardRewards : public AnimatorView {
public:
    Rows<LeaderboardRewardWidget> rewards;
    Ref<SceneObject> passHint;  // says that hero tokens require the bought pass
    PARTS(rewards, passHint)

    void SetRewards(std::span<const PrizeBand> bands);
};

}  // namespace Korrund
