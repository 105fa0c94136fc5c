#pragma once

#include <array>
#include <functional>

#include "Corvane.Runtime/ui/widgets/SelectorWidget.h"
#include "Tovrenn.Contract/LeaderboardData.h"
#include "Tovrenn.Runtime/ui/Avatar.h"
#include "Tovrenn.Runtime/ui/clans/ClanWidget.h"

namespace Korrund {

// The rank at the start of a row: its number, and for the first three also a medal. Ranks count from 0.
class RankMark : public Component {
public:
    Ref<Label> rank;
    Ref<StateSelector> rankImages;  // "1", "2", "3" and "fame"
    PARTS(rank, rankImages)

    void SetRank(int place, bool isOwn);  // `place` < 0: the player isn't among the listed ones
    void SetChampion();
};

// A player in a ranking, a hall of fame or the list of friends: the template PlayerRow.
class LeaderboardWidget : public SimplePoolableObject {
public:
    std::function<void()> onClick;

    Ref<Label> playerName, medals, guildname;
    Maybe<Label> level;
    Maybe<RankMark> place;
    Maybe<Avatar> avatar;
    Maybe<ClanSymbol> clanLogo;
    Maybe<CountryFlag> flag;
    Maybe<StateSelector> status;
    Maybe<Image> scoreImage;
    Maybe<SceneObject> ownGround, levelGroup, spectateGroup, premiumGroup;
    Maybe<Button> button;
    PARTS(playerName, medals, guildname, level, place, avatar, clanLogo, flag, status, scoreImage, ownGround,
          levelGroup, spectateGroup, premiumGroup, button)

    void SetPlayerInfo(const LeaderboardData& row, int rank);
    void SetChampionInfo(const HallOfFameEntry& row);
    void SetFriendInfo(const FriendData& row);
    void SetScoreIcon(SpritePtr icon);  // replaces the medal of the scene; null hides it
    void OnSort();                      // lets the row slide to its new place

    const std::string& PlayerId() const { return playerId_; }
    Vec2 ScreenPosition() const;  // the point at which a menu is opened

    void Created();

private:
    void SetCommonInfo(const LeaderboardData& row);
    void ShowStatus(const LeaderboardData& row, bool isShown, bool isOnline);
    void ShowNoClan();

    std::string playerId_;
    bool isInClan_ = false;
    Subscriptions subscriptions_;
};

// A clan in a ranking or a hall of fame: the template RankedClanRow.
class ClanLeaderboardWidget : public SimplePoolableObject {
public:
    Ref<ClanWidget> clan;
    Ref<RankMark> place;
    Ref<Image> scoreImage;
    PARTS(clan, place, scoreImage)

    void SetData(const ClanProfilData& data, int rank);
    void SetHOFData(const ClanHallOfFameEntry& entry);

private:
    void SetClan(const ClanProfilData& data);
};

}  // namespace Korrund
