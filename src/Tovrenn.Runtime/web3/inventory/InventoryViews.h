/*
 * Declares the popups that show one crate, mining bot or avatar of the wallet. They hold only
 * parts and setters: presenters connect to the buttons and decide what a tap does. Each setter
 * changes just its own parts, so a presenter has to call all those of its view.
 */
#pragma once

#include "Corvane.Runtime/foundation/LocalizeText.h"
#include "Corvane.Runtime/ui/AnimatorView.h"
#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Corvane.Runtime/ui/widgets/SelectorWidget.h"
#include "Engine/Text/Label.h"
#include "Tovrenn.Contract/requests/Web3Services.h"
#include "Tovrenn.Runtime/ui/Avatar.h"
#include "Tovrenn.Runtime/ui/Countdown.h"
#include "Tovrenn.Runtime/ui/CowAssetLoader.h"
#include "Tovrenn.Runtime/ui/chests/ChestAssetLoader.h"

// The views for single items of the wallet.

namespace Korrund {

class PopupInventoryChest : public AnimatorView {
public:
    Ref<Button> btnOpen;
    // The name takes its text from the table "gui", the rarity from "enum".
    Ref<LocalizeText> chestName, rarity;
    Ref<ChestAssetLoader> chestAssetLoader;
    Ref<Countdown> countdown;
    // Takes "ready" or "cooldown", matching whether btnOpen is active.
    Ref<StateSelector> selector;
    PARTS(btnOpen, chestName, rarity, chestAssetLoader, countdown, selector)

    void SetChest(const Token& crate);
    void SetNextOpenTime(Time time);  // the crate can't be opened before that time
};
VIEW(PopupInventoryChest);

class PopupInventoryMineBot : public AnimatorView {
public:
    // Remains visible whatever SetMineBot() is given, as bots have no cooldown in this view.
    Ref<Button> burn;
    Ref<LocalizeText> botName, rarity;
    Ref<CowAssetLoader> assetLoader;
    PARTS(burn, botName, rarity, assetLoader)

    void SetMineBot(const Token& bot);
};
VIEW(PopupInventoryMineBot);

class PopupInventoryAvatar : public AnimatorView {
public:
    Ref<Button> btnEquip;
    // A plain label, because the name comes out of the avatar id and not from a text table.
    Ref<Label> avatarName;
    Ref<Avatar> avatar;
    Ref<StateSelector> selector;
    PARTS(btnEquip, avatarName, avatar, selector)

    void SetAvatarID(const std::string& id);  // in the format of AvatarStringUtil
    // Also hides btnEquip while the avatar is worn.
    void SetEquipped(bool isEquipped);
};
VIEW(PopupInventoryAvatar);

}  // namespace Korrund
