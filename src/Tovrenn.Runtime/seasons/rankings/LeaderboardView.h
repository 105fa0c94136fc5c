#pragma once

#include "Corvane.Runtime/foundation/LocalizeText.h"
#include "Corvane.Runtime/ui/AnimatorView.h"
#include "Tovrenn.Runtime/ui/Countdown.h"
#include "Tovrenn.Runtime/ui/rankings/RankingList.h"

namespace Korrund {

// The winner of the last season, with a link to the hall of fame: the template LastWinner.
class LastWinnerWidget : public Corvane::Component {
public:
    Corvane::Ref<Corvane::Button> hallOfFameButton;
    Corvane::Ref<Corvane::Label> hofPlayerName, hofMedals;
    Corvane::Ref<Avatar> hofAvatar;
    PARTS(hallOfFameButton, hofPlayerName, hofMedals, hofAvatar)

    void SetWinner(const HallOfFameEntry* winner);  // null hides it
};

// The common part of the rankings of seasons and tournaments: a header with the prizes, and the list.
class LeaderboardView : public Corvane::AnimatorView {
public:
    Corvane::Ref<PlayerRanking> playerList;
    Corvane::Ref<Corvane::LocalizeText> leaderboardName, prizePoolLoc;
    Corvane::Ref<Corvane::Image> icon;
    Corvane::Ref<Countdown> rankingEnds;
    Corvane::Ref<Corvane::SceneObject> endsGroup;
    Corvane::Ref<Corvane::Button> prizesButton;
    Corvane::Ref<Corvane::Label> prizeSize;
    PARTS(playerList, leaderboardName, prizePoolLoc, icon, rankingEnds, endsGroup, prizesButton, prizeSize)

    void SetIcon(Corvane::SpritePtr picture);
    void SetEndTime(Corvane::Time end);  // Time 0 hides the countdown
    void SetPrizePool(int size, int rankCount);
};

class SeasonLeaderboardView : public LeaderboardView {
public:
    Corvane::Ref<Corvane::Button> nextLeaderboard, prevLeaderboard;
    Corvane::Ref<Corvane::LocalizeText> seasonNumberLoc;
    Corvane::Ref<LastWinnerWidget> lastWinner;
    PARTS_FROM(LeaderboardView, nextLeaderboard, prevLeaderboard, seasonNumberLoc, lastWinner)

    void SetSeasonNumber(int number);
};

class TournamentLeaderboardView : public LeaderboardView {
public:
    Corvane::Ref<Corvane::LocalizeText> descriptionLabel;
    PARTS_FROM(LeaderboardView, descriptionLabel)
};

}  // namespace Korrund
