#pragma once

#include "Engine/Input/Selectable.h"
#include "Tovrenn.Runtime/seasons/rankings/LeaderboardView.h"
#include "Tovrenn.Runtime/seasons/rankings/RankWidget.h"

namespace Korrund {

// The best players and the best clans of a region, in two tabs.
class RegionLeaderboardView : public Corvane::AnimatorView {
public:
    enum class ETab { Player, Clan };

    Corvane::Signal<ETab> onChangeTab;  // sent when the player changes the tab
    Corvane::Signal<> onClanHallOfFame;

    Corvane::Ref<PlayerRanking> playerList;
    Corvane::Ref<ClanRanking> clanList;
    Corvane::Ref<Corvane::SceneObject> playerTab, clanTab;
    Corvane::Ref<Corvane::Toggle> playerTabToggle, clanTabToggle;
    Corvane::Ref<Corvane::Button> regionButton;
    Corvane::Ref<Corvane::LocalizeText> country;  // uses the table "enum"
    Corvane::Ref<CountryFlag> regionFlag;
    Corvane::Ref<Countdown> seasonEnds;
    Corvane::Ref<LastWinnerWidget> lastWinner;
    Corvane::Ref<ClanLeaderboardWidget> lastClanSeasonWinner;
    Corvane::Ref<RankWidget> ownLeague;
    PARTS(playerList, clanList, playerTab, clanTab, playerTabToggle, clanTabToggle, regionButton, country, regionFlag,
          seasonEnds, lastWinner, lastClanSeasonWinner, ownLeague)

    ETab Tab() const { return currentTab_; }
    void SetTab(ETab tab);
    void SetLastClanSeasonWinner(const ClanHallOfFameEntry* winner);  // null hides it

protected:
    void OnCreated() override;

private:
    ETab currentTab_ = ETab::Player;
    Corvane::Subscriptions toggles_;
};

}  // namespace Korrund
