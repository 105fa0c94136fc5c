#pragma once

#include "Engine/Input/Selectable.h"
#include "Tovrenn.Runtime/seasons/rankings/LeaderboardView.h"
#include "Tovrenn.Runtime/seasons/rankings/RankWidget.h"

namespace Korrund {

// The best players and the best clans of a region, in two tabs.
class RegionLeaderboardView : public AnimatorView {
public:
    enum class ETab { Player, Clan };

    Signal<ETab> onChangeTab;  // sent when the player changes the tab
    Signal<> onClanHallOfFame;

    Ref<PlayerRanking> playerList;
    Ref<ClanRanking> clanList;
    Ref<SceneObject> playerTab, clanTab;
    Ref<Toggle> playerTabToggle, clanTabToggle;
    Ref<Button> regionButton;
    Ref<LocalizeText> country;  // uses the table "enum"
    Ref<CountryFlag> regionFlag;
    Ref<Countdown> seasonEnds;
    Ref<LastWinnerWidget> lastWinner;
    Ref<ClanLeaderboardWidget> lastClanSeasonWinner;
    Ref<RankWidget> ownLeague;
    PARTS(playerList, clanList, playerTab, clanTab, playerTabToggle, clanTabToggle, regionButton, country, regionFlag,
          seasonEnds, lastWinner, lastClanSeasonWinner, ownLeague)

    ETab Tab() const { return currentTab_; }
    void SetTab(ETab tab);
    void SetLastClanSeasonWinner(const ClanHallOfFameEntry* winner);  // null hides it

protected:
    void OnCreated() override;

private:
    ETab currentTab_ = ETab::Player;
    Subscriptions toggles_;
};

}  // namespace Korrund
