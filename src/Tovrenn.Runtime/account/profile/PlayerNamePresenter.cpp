/*
 * Handles the popup with the player's name, avatar and country, which also asks for the first
 * name. The avatar and country that the player picks are only held in members until he confirms.
 * Validate() then sends the two together if there is something to store, and turns to the name
 * once that has succeeded. A player who already had a name on opening isn't asked for one: for
 * him, confirming ends by closing the popup.
 */
#include "Tovrenn.Runtime/account/profile/PlayerNamePresenter.h"

#include "Corvane.Runtime/foundation/System.h"
#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Engine/Drawing/Pictures.h"
#include "Tovrenn.Content/ContentInstancier.h"
#include "Tovrenn.Runtime/account/Screens.h"
#include "Tovrenn.Runtime/collection/Screens.h"
#include "Tovrenn.Runtime/core/IWeb3Manager.h"
#include "Tovrenn.Runtime/core/MetaData.h"
#include "Tovrenn.Runtime/ui/FloatingAlert.h"

namespace Korrund {

void PopupName::SetPlayerName(const std::string& name) {
    const bool hasName = !name.empty();
    SetAllowClose(hasName);
    changeNameBtn->Object().SetActive(hasName);
    playerName->SetPlainText(name);
    // These serve the first name only, while a later change goes through changeNameBtn, so the two
    // are never shown together.
    for (SceneObject* forTheFirst : {firstTimeMessage.Get(), &nameInput->Object(), &counter->Object()})
        forTheFirst->SetActive(!hasName);
    nameInput->SetText(name);
    SetErrorId({});
}

PlayerNamePresenter::PlayerNamePresenter(const ScreenContext& context) : NamePresenter(context) {
    AddDependantOperation(ContentInstancier::GetAssetMap<AssetMap>(
        "flags", [this](std::shared_ptr<const AssetMap> map) { flagMap_ = std::move(map); }));
}

void PlayerNamePresenter::OnViewOpened() {
    const MetaPlayerData* player = Player().GetPlayerData();
    if (!player) return Stop();
    // Decided once on opening. ChangeName() leaves the renaming to a popup of its own, so
    // confirming here has no name to send for a player who came with one.
    canEditName_ = player->name.empty();
    settingsChanged_ = canEditName_ || player->country.empty();  // preselected values are stored, too
    avatarId = player->avatar.empty() ? "00" : player->avatar;
    ParseEnum(player->country.empty() ? System::GetCountryCode() : player->country, country);
    view->SetPlayerName(player->name);
    view->avatar->SetID(player->Avatar());
    // With a null flagMap_ the row shows the country's name without a flag.
    view->country->Show(country, flagMap_.get());
    untilClosed += view->avatarBtn->onClick.Connect([this] { ChooseAvatar(); });
    untilClosed += view->countryBtn->onClick.Connect([this] { ChooseCountry(); });
    untilClosed += view->changeNameBtn->onClick.Connect([this] { ChangeName(); });
    untilClosed += view->validateBtn->onClick.Connect([this] { Validate(); });
}

void PlayerNamePresenter::ChooseAvatar() {
    ShowAvatarChoice(popup_, Context(), {}, [this](const std::string& chosen) {
        if (chosen.empty()) return;
        settingsChanged_ = true;
        avatarChanged_ = true;
        avatarId = chosen;
        view->avatar->SetID(avatarId);
    });
}

void PlayerNamePresenter::ChooseCountry() {
    ShowCountryChoice(popup_, Context(), false, country, [this](Country chosen) {
        // exchange() stores the choice and returns the old country, so picking the same one again
        // doesn't count as a change. The |= keeps a change that was noted earlier.
        settingsChanged_ |= std::exchange(country, chosen) != chosen;
        view->country->Show(country, flagMap_.get());
    });
}

void PlayerNamePresenter::ChangeName() {
    ShowRename(popup_, Context(), {}, [this] { view->SetPlayerName(Player().GetPlayerName()); });
}

void PlayerNamePresenter::Validate() {
    // Further taps are ignored until the answer to the profile request has come.
    if (isSettingProfil_) return;
    Valid = true;
    const std::string name = view->nameInput->Text();
    // Reads the flag and lowers it in one step. If it was down, there is nothing to store and the
    // name is next. After a failed request the handler raises it again, so that the next
    // confirmation sends the profile once more.
    if (!std::exchange(settingsChanged_, false)) return ValidateName(name);
    isSettingProfil_ = true;
    Player().EditProfil(std::string(EnumName(country)), avatarId, WhileAlive([this, name](bool succeeded) {
                            isSettingProfil_ = false;
                            if (!IsPresenting()) return;
                            if (succeeded) return ValidateName(name);
                            settingsChanged_ = true;
                            Valid = false;
                            view->SetErrorId("ERROR_EDITPROFIL_FAILED");
                        }));
    TakeOffWalletAvatar();
}

// The wallet's avatar would hide the chosen one.
void PlayerNamePresenter::TakeOffWalletAvatar() {
    const MetaPlayerData* player = Player().GetPlayerData();
    // Only an avatar picked in this popup takes the wallet's off; a change of the country alone
    // leaves it on.
    if (!avatarChanged_ || !player || player->web3avatar.empty() || !Session().web3Manager()) return;
    Session().web3Manager()->EquipAvatar(
        "", [] {}, &FloatingAlert::ShowRefusal);
}

void PlayerNamePresenter::ValidateName(const std::string& name) {
    if (!canEditName_) return Stop();
    // IsNewName() shows the error itself, or closes the popup when the name is the stored one, so
    // a false needs no handling here.
    if (IsNewName(name)) SendName(name);
}

FAKE_PRESENTER(PopupName, [](PopupName& view) {
    view.SetPlayerName({});
    // Has to follow SetPlayerName(), which clears the error.
    view.SetErrorId("ERROR_NAME_SHORT");
    view.avatar->SetSprite(Pictures::Find("avatar/av_owl"));
    view.country->Show(Country::NO, Pictures::Find("flag/no"));
})

}  // namespace Korrund
