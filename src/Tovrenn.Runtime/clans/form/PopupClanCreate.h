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
class PopupClanCreate : public Corvane::AnimatorView {
public:
    Corvane::Ref<Corvane::Button> createBtn, applyBtn, clanRegionBtn, customizeBtn;
    Corvane::Ref<Corvane::InputField> clanName, clanDescription;
    Corvane::Ref<Corvane::SelectorWidget> clanType;  // in the order of EClanType
    Corvane::Ref<Corvane::SelectorTextWidget> clanMinMedals;
    Corvane::Ref<Corvane::Label> price, nameLength, descriptionLength, error;
    Corvane::Ref<Corvane::LocalizeText> title, region;
    Corvane::Ref<CountryFlag> flag;
    Corvane::Ref<ClanSymbol> clanSymbol;
    Corvane::Ref<Corvane::SceneObject> cooldownGroup;
    Corvane::Ref<Countdown> createClanTimer;
    PARTS(createBtn, applyBtn, clanRegionBtn, customizeBtn, clanName, clanDescription, clanType, clanMinMedals, price,
          nameLength, descriptionLength, error, title, region, flag, clanSymbol, cooldownGroup, createClanTimer)

    void SetIsEdit(bool isEdit);
    void SetAllowEditAtTime(Corvane::Time time);  // before that time a countdown replaces the button
    void SetTexts(const std::string& name, const std::string& description);
    void SetCountry(const std::string& country);
    void SetErrorId(const std::string& id);  // empty hides the error

protected:
    void OnCreated() override;

private:
    void UpdateButtons();
    void UpdateCounters();

    bool isEdit_ = false;
    Corvane::Subscriptions typing_;
};
VIEW(PopupClanCreate);

}  // namespace Korrund
