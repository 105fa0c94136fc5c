#pragma once

#include "Tovrenn.Runtime/account/profile/CountryRow.h"
#include "Tovrenn.Runtime/account/profile/NamePresenter.h"
#include "Tovrenn.Runtime/ui/Avatar.h"

namespace Korrund {

class PopupName : public NameView {
public:
    Ref<Button> avatarBtn, countryBtn, changeNameBtn;
    Ref<Avatar> avatar;
    Ref<CountryRow> country;
    Ref<Label> playerName;  // replaces the input field once the player has a name
    Ref<SceneObject> firstTimeMessage;
    PARTS_FROM(NameView, avatarBtn, countryBtn, changeNameBtn, avatar, country, playerName, firstTimeMessage)

    // A player without a name types one here and can't leave without it.
    void SetPlayerName(const std::string& name);
};
VIEW(PopupName);

// Edits the public profile: name, avatar and country. Nothing is stored until the player confirms.
class PlayerNamePresenter : public NamePresenter<PopupName> {
public:
    explicit PlayerNamePresenter(const ScreenContext& context);

    bool Valid = false;  // the player has confirmed
    std::string avatarId;
    Country country = Country::XX;

protected:
    void OnViewOpened() override;

private:
    void ChooseAvatar();
    void ChooseCountry();
    void ChangeName();
    void Validate();
    void TakeOffWalletAvatar();
    void ValidateName(const std::string& name);

    std::shared_ptr<const AssetMap> flagMap_;
    PopupSlot popup_{*this};
    bool canEditName_ = false, settingsChanged_ = false, avatarChanged_ = false, isSettingProfil_ = false;
};

}  // namespace Korrund
