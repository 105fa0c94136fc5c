#pragma once

#include "Corvane.Runtime/foundation/LocalizeText.h"
#include "Corvane.Runtime/ui/AnimatorView.h"
#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Corvane.Runtime/ui/widgets/SelectorWidget.h"
#include "Engine/Drawing/Image.h"
#include "Engine/Text/Label.h"
#include "Tovrenn.Runtime/ui/Countdown.h"

namespace Korrund {

// Base of the popups that show a season league. Their scenes may lack some of the parts.
class PopupSeason : public AnimatorView {
public:
    Maybe<Countdown> time;
    Maybe<Image> leagueIcon, divisionIcon;
    Maybe<LocalizeText> leagueName;
    PARTS(time, leagueIcon, divisionIcon, leagueName)

    void SetSeasonEnd(Time end);
    void SetLeague(SpritePtr picture, const std::string& nameId);  // `nameId`: id in the table "item"
    void SetDivisionIcon(SpritePtr picture);
};

class PopupSeasonInfo : public PopupSeason {};

// A tap or the back key skips the opening animation.
class PopupSeasonPromotion : public PopupSeason {
protected:
    StatePtr GetOpeningState() override;

private:
    class Opening;
};

// It can only be closed by claiming the season's reward: both buttons do that.
class PopupSeasonEnd : public PopupSeason {
public:
    Ref<Button> chestButton, closeButton;
    Ref<Label> medalCount, resetMedalCount;
    Ref<StateSelector> rewardState;
    PARTS_FROM(PopupSeason, chestButton, closeButton, medalCount, resetMedalCount, rewardState)

    void SetMedals(int highest, int reset);
    void SetHasReward(bool hasReward);

protected:
    void OnCreated() override { allowBackButton = false; }
};

}  // namespace Korrund
