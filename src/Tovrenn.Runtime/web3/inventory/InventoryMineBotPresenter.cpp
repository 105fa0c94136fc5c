#include "Engine/Reply.h"
#include "Tovrenn.Runtime/web3/Screens.h"
#include "Tovrenn.Runtime/web3/inventory/BurnPresenter.h"
#include "Tovrenn.Runtime/web3/inventory/InventoryViews.h"

namespace Korrund {

// Replaces the player's gold mine by a mining bot.
class InventoryMineBotPresenter : public BurnPresenter<PopupInventoryMineBot> {
public:
    InventoryMineBotPresenter(const ScreenContext& context, const Token& bot)
        : BurnPresenter(context, bot,
                        {&IWeb3Manager::BurnMineBot, "NotifyNftBurned", "inventory_minebot_burn_process"}) {}

private:
    void OnViewOpened() override {
        view->SetMineBot(token);
        untilClosed += view->burn->onClick.Connect([this] { Burn(); });
    }

    // The bot is active already, so the mail is only deleted. If that fails, the lobby shows the mail.
    Routine TakeMail(int place) override {
        Corvane::Reply<> deleted;
        Session().mailManager()->DeleteMail(place, deleted.Success());
        co_await deleted;
    }

    void ShowOutcome() override { ShowMessage("inventory_minebot_burn_success"); }
};

void ShowInventoryMineBot(PopupSlot& slot, const ScreenContext& context, const Token& bot,
                          std::function<void()> closed) {
    slot.Show(std::make_shared<InventoryMineBotPresenter>(context, bot), std::move(closed));
}

}  // namespace Korrund
