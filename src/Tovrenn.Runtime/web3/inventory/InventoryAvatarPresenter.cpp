/*
 * Shows one avatar of the wallet and asks the servers to equip it when the player taps the button.
 * If the wallet isn't connected with the server yet, the proof popup comes first and the request
 * follows from its callback. Success closes the popup at once, whereas an error is shown first and
 * closes it afterwards.
 */
#include "Corvane.Runtime/foundation/Localisation.h"
#include "Tovrenn.Runtime/core/IPlayerManager.h"
#include "Tovrenn.Runtime/core/IWeb3Manager.h"
#include "Tovrenn.Runtime/core/MetaData.h"
#include "Tovrenn.Runtime/ui/Presenters.h"
#include "Tovrenn.Runtime/ui/popups/LoadingPresenter.h"
#include "Tovrenn.Runtime/web3/Screens.h"
#include "Tovrenn.Runtime/web3/inventory/InventoryViews.h"

namespace Korrund {

// Lets the player wear an avatar of his wallet.
class InventoryAvatarPresenter : public PopupPresenter<PopupInventoryAvatar> {
public:
    InventoryAvatarPresenter(const ScreenContext& context, std::string avatarId)
        : PopupPresenter(context), avatarId_(std::move(avatarId)) {}

private:
    void OnViewOpened() override {
        const MetaPlayerData* player = Session().playerManager()->GetPlayerData();
        view->SetAvatarID(avatarId_);
        // The avatar in the player data starts with "#", avatarId_ doesn't. Without player data
        // the avatar counts as not equipped, so the button is offered.
        view->SetEquipped(player && player->Avatar() == "#" + avatarId_);
        untilClosed += view->btnEquip->onClick.Connect([this] { OnEquip(); });
    }

    void OnEquip() {
        IWeb3Manager& wallet = *Session().web3Manager();
        // OnEquip() starts over after the proof only if the connection now exists. Without this
        // check, a player who gives up would get the proof popup again and again.
        if (!wallet.IsConnectedWithServer())
            return ShowWalletProof(popup_, Context(), [this, &wallet] {
                if (wallet.IsConnectedWithServer()) OnEquip();
            });
        popup_.Show(std::make_shared<LoadingPresenter>(Views(), Localisation::GetLocaleText("gui", "avatar_changing")));
        const auto equipped = [this] {
            view->SetEquipped(true);
            Stop();
        };
        const auto failed = [this](const std::string& error) {
            const std::string text = Localisation::GetLocaleText("gui", error);
            // The error is a text id in the table "gui". This message goes to the same slot as the
            // loading popup.
            popup_.Show(std::make_shared<MessagePresenter>(Views(), text), [this] { Stop(); });
        };
        wallet.EquipAvatar(avatarId_, WhileAlive(equipped), WhileAlive(failed));
    }

    const std::string avatarId_;
    PopupSlot popup_{*this};
};

void ShowInventoryAvatar(PopupSlot& slot, const ScreenContext& context, std::string avatarId,
                         std::function<void()> closed) {
    slot.Show(std::make_shared<InventoryAvatarPresenter>(context, std::move(avatarId)), std::move(closed));
}

}  // namespace Korrund
