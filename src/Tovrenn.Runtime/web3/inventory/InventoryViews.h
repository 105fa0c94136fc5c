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

class PopupInventoryChest : public Corvane::AnimatorView {
public:
    Corvane::Ref<Corvane::Button> btnOpen;
    Corvane::Ref<Corvane::LocalizeText> chestName, rarity;
    Corvane::Ref<ChestAssetLoader> chestAssetLoader;
    Corvane::Ref<Countdown> countdown;
    Corvane::Ref<Corvane::StateSelector> selector;
    PARTS(btnOpen, chestName, rarity, chestAssetLoader, countdown, selector)

    void SetChest(const Token& crate);
    void SetNextOpenTime(Corvane::Time time);  // the crate can't be opened before that time
};
VIEW(PopupInventoryChest);

class PopupInventoryMineBot : public Corvane::AnimatorView {
public:
    Corvane::Ref<Corvane::Button> burn;
    Corvane::Ref<Corvane::LocalizeText> botName, rarity;
    Corvane::Ref<CowAssetLoader> assetLoader;
    PARTS(burn, botName, rarity, assetLoader)

    void SetMineBot(const Token& bot);
};
VIEW(PopupInventoryMineBot);

class PopupInventoryAvatar : public Corvane::AnimatorView {
public:
    Corvane::Ref<Corvane::Button> btnEquip;
    Corvane::Ref<Corvane::Label> avatarName;
    Corvane::Ref<Avatar> avatar;
    Corvane::Ref<Corvane::StateSelector> selector;
    PARTS(btnEquip, avatarName, avatar, selector)

    void SetAvatarID(const std::string& id);  // in the format of AvatarStringUtil
    void SetEquipped(bool isEquipped);
};
VIEW(PopupInventoryAvatar);

}  // namespace Korrund
