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
class ArenaTile : public Component {
public:
    Ref<SceneObject> frame;
    Ref<LocalizeText> arenaName;
    PARTS(frame, arenaName)

    void SetMap(const std::string& assetId);
    void Destroyed() { loading_ = nullptr; }

private:
    Ref<SceneObject> picture_;
    Owned<LoadingOperation> loading_;
};

// An ordinary league with the cards and heroes that it unlocks, which are buttons.
class LeagueWidget : public Component {
public:
    Ref<LocalizeText> leagueName;
    Ref<Image> leagueIcon;
    Ref<Label> medalCount;
    Ref<SceneObject> medalGroup, cardParent, heroParent, mapParent;
    Rows<CardView> cards;
    Rows<HeroPortraitWidget> heroes;
    Rows<ArenaTile> maps;
    PARTS(leagueName, leagueIcon, medalCount, medalGroup, cardParent, heroParent, mapParent, cards, heroes, maps)

    Signal<EntityId> onCardClicked;

    void SetLeague(const UILeagueData& data);
};

class DivisionWidget : public Component {
public:
    Ref<Label> medals;
    Ref<Image> divisionImage;
    Ref<StateSelector> stateSelector;
    PARTS(medals, divisionImage, stateSelector)

    void SetDivision(const UILeagueData::UIDivision& division);
    void SetReached(bool isReached);
};

// A season league with its divisions, the lowest first. In the player's league it also shows his medals and his next
// goal.
class SeasonWidget : public Component {
public:
    Ref<LocalizeText> leagueName, chestName, chestLeague, endSeasonReset;
    Ref<Image> leagueIcon;
    Rows<DivisionWidget> divisions;
    Ref<Button> btnRewards;
    Ref<StateSelector> seasonPassSelector;
    Ref<SceneObject> divisionList, playerMedalsTx, progressBar, countdownGroup;
    Ref<Label> playerMedalsText;
    Ref<Countdown> seasonEndCountdown;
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
