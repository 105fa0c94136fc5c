#pragma once

#include "Corvane.Runtime/ui/AnimatorView.h"
#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Corvane.Runtime/ui/widgets/SelectorWidget.h"
#include "Engine/Text/InputField.h"
#include "Tovrenn.Runtime/ui/Countdown.h"
#include "Tovrenn.Runtime/ui/CountryFlag.h"
#include "Tovrenn.Runtime/ui/clans/ClanSymbol.h"

namespace Korrund {

// The form with which a clan is founded, and later edited.
class PopupClanCreate : public AnimatorView {
public:
    Ref<Button> createBtn, applyBtn, clanRegionBtn, customizeBtn;
    Ref<InputField> clanName, clanDescription;
    Ref<SelectorWidget> clanType;  // in the order of EClanType
    Ref<SelectorTextWidget> clanMinMedals;
    Ref<Label> price, nameLength, descriptionLength, error;
    Ref<LocalizeText> title, region;
    Ref<CountryFlag> flag;
    Ref<ClanSymbol> clanSymbol;
    Ref<SceneObject> cooldownGroup;
    Ref<Countdown> createClanTimer;
    PARTS(createBtn, applyBtn, clanRegionBtn, customizeBtn, clanName, clanDescription, clanType, clanMinMedals, price,
          nameLength, descriptionLength, error, title, region, flag, clanSymbol, cooldownGroup, createClanTimer)

    void SetIsEdit(bool isEdit);
    void SetAllowEditAtTime(Time time);  // before that time a countdown replaces the button
    void SetTexts(const std::string& name, const std::string& description);
    void SetCountry(const std::string& country);
    void SetErrorId(const std::string& id);  // empty hides the error

protected:
    void OnCreated() override;

private:
    void UpdateButtons();
    void UpdateCounters();

    bool isEdit_ = false;
    Subscriptions typing_;
};
VIEW(PopupClanCreate);

}  // namespace Korrund
