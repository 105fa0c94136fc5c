#pragma once

#include <functional>
#include <optional>

#include "Corvane.Runtime/foundation/LocalizeText.h"
#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Corvane.Runtime/ui/widgets/SelectorWidget.h"
#include "Engine/Drawing/Image.h"
#include "Engine/Text/Label.h"
#include "Tovrenn.Runtime/ui/Countdown.h"
#include "base/Enum.h"

namespace Korrund {

ENUM(EEventStates, active, locked, soon, completed)

// The card of an event, a season or a tournament: the template EventCard.
class EventWidget : public Component {
public:
    std::function<void()> onInfo, onOpen;
    std::function<void(EEventStates)> onRefreshed;  // also called when the event begins or ends while the card is shown

    Ref<Image> background, icon;
    Ref<LocalizeText> eventName, countdownLabel, lockedText;
    Ref<Countdown> countdown;
    Ref<SceneObject> countdownGroup;
    Ref<StateSelector> state;  // has a child for each name of EEventStates
    Ref<Button> enterBtn, infoBtn;
    Maybe<Label> poolSize;
    Maybe<LocalizeText> description;
    PARTS(background, icon, eventName, countdownLabel, lockedText, countdown, countdownGroup, state, enterBtn, infoBtn,
          poolSize, description)

    void SetEventName(const std::string& id, const std::string& table = "item");
    void SetEventDescriptionId(const std::string& id);                                // id in the table "quests"
    void SetArtwork(const std::string& backgroundName, const std::string& iconName);  // picture names; may be empty
    void SetRequiredLeague(std::string assetId);  // empty when the player has unlocked the event
    void SetDates(Time start, Time end);
    void SetPoolSize(int size);
    void Refresh();
    EEventStates State() const { return state_; }

    void Created();

private:
    void ShowLockedText();

    std::string requiredLeague_;
    Time start_, end_;
    EEventStates state_ = EEventStates::active;
    Subscriptions subscriptions_;
};

}  // namespace Korrund
