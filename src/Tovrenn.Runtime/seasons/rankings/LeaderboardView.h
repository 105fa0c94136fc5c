#pragma once

#include "Corvane.Runtime/foundation/LocalizeText.h"
#include "Corvane.Runtime/ui/AnimatorView.h"
#include "Tovrenn.Runtime/ui/Countdown.h"
#include "Tovrenn.Runtime/ui/rankings/RankingList.h"

namespace Korrund {

// The winner of the last season, with a link to the hall of fame: the template LastWinner.
class LastWinnerWidget : public Component {
public:
    Ref<Button> hallOfFameButton;
    Ref<Label> hofPlayerName, hofMedals;
    Ref<Avatar> hofAvatar;
    PARTS(hallOfFameButton, hofPlayerName, hofMedals, hofAvatar)

    void SetWinner(const HallOfFameEntry* winner);  // null hides it
};

// The common part of the rankings of seasons and tournaments: a header with the prizes, and the list.
class LeaderboardView : public AnimatorView {
public:
    Ref<PlayerRanking> playerList;
    Ref<LocalizeText> leaderboardName, prizePoolLoc;
    Ref<Image> icon;
    Ref<Countdown> rankingEnds;
    Ref<SceneObject> endsGroup;
    Ref<Button> prizesButton;
    Ref<Label> prizeSize;
    PARTS(playerList, leaderboardName, prizePoolLoc, icon, rankingEnds, endsGroup, prizesButton, prizeSize)

    void SetIcon(SpritePtr picture);
    void SetEndTime(Time end);  // Time 0 hides the countdown
    void SetPrizePool(int size, int rankCount);
};

class SeasonLeaderboardView : public LeaderboardView {
public:
    Ref<Button> nextLeaderboard, prevLeaderboard;
    Ref<LocalizeText> seasonNumberLoc;
    Ref<LastWinnerWidget> lastWinner;
    PARTS_FROM(LeaderboardView, nextLeaderboard, prevLeaderboard, seasonNumberLoc, lastWinner)

    void SetSeasonNumber(int number);
};

class TournamentLeaderboardView : public LeaderboardView {
public:
    Ref<LocalizeText> descriptionLabel;
    PARTS_FROM(LeaderboardView, descriptionLabel)
};

}  // namespace Korrund
