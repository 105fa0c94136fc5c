#pragma once

#include <array>
#include <functional>

#include "Corvane.Runtime/ui/widgets/SelectorWidget.h"
#include "Tovrenn.Contract/LeaderboardData.h"
#include "Tovrenn.Runtime/ui/Avatar.h"
#include "Tovrenn.Runtime/ui/clans/ClanWidget.h"

namespace Korrund {

// The rank at the start of a row: its number, and for the first three also a medal. Ranks count from 0.
class RankMark : public Corvane::Component {
public:
    Corvane::Ref<Corvane::Label> rank;
    Corvane::Ref<Corvane::StateSelector> rankImages;  // "1", "2", "3" and "fame"
    PARTS(rank, rankImages)

    void SetRank(int place, bool isOwn);  // `place` < 0: the player isn't among the listed ones
    void SetChampion();
};

// A player in a ranking, a hall of fame or the list of friends: the template PlayerRow.
class LeaderboardWidget : public Corvane::SimplePoolableObject {
public:
    std::function<void()> onClick;

    Corvane::Ref<Corvane::Label> playerName, medals, guildname;
    Corvane::Maybe<Corvane::Label> level;
    Corvane::Maybe<RankMark> place;
    Corvane::Maybe<Avatar> avatar;
    Corvane::Maybe<ClanSymbol> clanLogo;
    Corvane::Maybe<CountryFlag> flag;
    Corvane::Maybe<Corvane::StateSelector> status;
    Corvane::Maybe<Corvane::Image> scoreImage;
    Corvane::Maybe<Corvane::SceneObject> ownGround, levelGroup, spectateGroup, premiumGroup;
    Corvane::Maybe<Corvane::Button> button;
    PARTS(playerName, medals, guildname, level, place, avatar, clanLogo, flag, status, scoreImage, ownGround,
          levelGroup, spectateGroup, premiumGroup, button)

    void SetPlayerInfo(const LeaderboardData& row, int rank);
    void SetChampionInfo(const HallOfFameEntry& row);
    void SetFriendInfo(const FriendData& row);
    void SetScoreIcon(Corvane::SpritePtr icon);  // replaces the medal of the scene; null hides it
    void OnSort();                               // lets the row slide to its new place

    const std::string& PlayerId() const { return playerId_; }
    Corvane::Vec2 ScreenPosition() const;  // the point at which a menu is opened

    void Created();

private:
    void SetCommonInfo(const LeaderboardData& row);
    void ShowStatus(const LeaderboardData& row, bool isShown, bool isOnline);
    void ShowNoClan();

    std::string playerId_;
    bool isInClan_ = false;
    Corvane::Subscriptions subscriptions_;
};

// A clan in a ranking or a hall of fame: the template RankedClanRow.
class ClanLeaderboardWidget : public Corvane::SimplePoolableObject {
public:
    Corvane::Ref<ClanWidget> clan;
    Corvane::Ref<RankMark> place;
    Corvane::Ref<Corvane::Image> scoreImage;
    PARTS(clan, place, scoreImage)

    void SetData(const ClanProfilData& data, int rank);
    void SetHOFData(const ClanHallOfFameEntry& entry);

private:
    void SetClan(const ClanProfilData& data);
};

}  // namespace Korrund
