#pragma once

#include "Corvane.Runtime/foundation/LoadingOperation.h"
#include "Corvane.Runtime/foundation/LocalizeText.h"
#include "Corvane.Runtime/ui/Rows.h"
#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Corvane.Runtime/ui/widgets/SelectorWidget.h"
#include "Engine/Drawing/Image.h"
#include "Tovrenn.Runtime/seasons/leagues/LeagueData.h"
#include "Tovrenn.Runtime/ui/Countdown.h"
#include "Tovrenn.Runtime/ui/cards/CardView.h"
#include "base/Owned.h"

// The rows of the list of leagues; their templates are in leagues.xml.

namespace Korrund {

// The picture and the name of a map.
class ArenaTile : public Corvane::Component {
public:
    Corvane::Ref<Corvane::SceneObject> frame;
    Corvane::Ref<Corvane::LocalizeText> arenaName;
    PARTS(frame, arenaName)

    void SetMap(const std::string& assetId);
    void Destroyed() { loading_ = nullptr; }

private:
    Corvane::Ref<Corvane::SceneObject> picture_;
    Corvane::Owned<Corvane::LoadingOperation> loading_;
};

// An ordinary league with the cards and heroes that it unlocks, which are buttons.
class LeagueWidget : public Corvane::Component {
public:
    Corvane::Ref<Corvane::LocalizeText> leagueName;
    Corvane::Ref<Corvane::Image> leagueIcon;
    Corvane::Ref<Corvane::Label> medalCount;
    Corvane::Ref<Corvane::SceneObject> medalGroup, cardParent, heroParent, mapParent;
    Corvane::Rows<CardView> cards;
    Corvane::Rows<HeroPortraitWidget> heroes;
    Corvane::Rows<ArenaTile> maps;
    PARTS(leagueName, leagueIcon, medalCount, medalGroup, cardParent, heroParent, mapParent, cards, heroes, maps)

    Corvane::Signal<EntityId> onCardClicked;

    void SetLeague(const UILeagueData& data);
};

class DivisionWidget : public Corvane::Component {
public:
    Corvane::Ref<Corvane::Label> medals;
    Corvane::Ref<Corvane::Image> divisionImage;
    Corvane::Ref<Corvane::StateSelector> stateSelector;
    PARTS(medals, divisionImage, stateSelector)

    void SetDivision(const UILeagueData::UIDivision& division);
    void SetReached(bool isReached);
};

// A season league with its divisions, the lowest first. In the player's league it also shows his medals and his next
// goal.
class SeasonWidget : public Corvane::Component {
public:
    Corvane::Ref<Corvane::LocalizeText> leagueName, chestName, chestLeague, endSeasonReset;
    Corvane::Ref<Corvane::Image> leagueIcon;
    Corvane::Rows<DivisionWidget> divisions;
    Corvane::Ref<Corvane::Button> btnRewards;
    Corvane::Ref<Corvane::StateSelector> seasonPassSelector;
    Corvane::Ref<Corvane::SceneObject> divisionList, playerMedalsTx, progressBar, countdownGroup;
    Corvane::Ref<Corvane::Label> playerMedalsText;
    Corvane::Ref<Countdown> seasonEndCountdown;
    PARTS(leagueName, chestName, chestLeague, endSeasonReset, leagueIcon, divisions, btnRewards, seasonPassSelector,
          divisionList, playerMedalsTx, progressBar, countdownGroup, playerMedalsText, seasonEndCountdown)

    void SetLeague(const UILeagueData& data);
    void SetPlayerData(const UILeaguePlayerData& player);

private:
    void ShowStanding(bool isOwnLeague);
    float HeightOf(float division) const;

    UILeagueData leagueData_;
};

}  // namespace Korrund
