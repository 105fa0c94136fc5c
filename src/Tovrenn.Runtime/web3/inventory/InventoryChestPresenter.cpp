/*
 * Opens a crate of the wallet by burning its token and then claiming the reward from the mail that
 * follows. BurnPresenter drives the sequence: a tap starts Burn(), which waits for the mail, calls
 * TakeMail() and finally ShowOutcome(). result_ carries the reward from one to the other.
 */
#include "Engine/Reply.h"
#include "Tovrenn.Runtime/core/IRewardManager.h"
#include "Tovrenn.Runtime/progression/chests/Screens.h"
#include "Tovrenn.Runtime/web3/Screens.h"
#include "Tovrenn.Runtime/web3/inventory/BurnPresenter.h"
#include "Tovrenn.Runtime/web3/inventory/InventoryViews.h"

namespace Korrund {

// Exchanges a crate for a chest of the game.
class InventoryChestPresenter : public BurnPresenter<PopupInventoryChest> {
public:
    // The mail that BurnPresenter waits for is "ConsumeEntity" with this crate's blockchainId.
    InventoryChestPresenter(const ScreenContext& context, const Token& crate)
        : BurnPresenter(context, crate, {&IWeb3Manager::BurnLootCrate, "ConsumeEntity", "wallet_connecting"}) {}

private:
    void OnViewOpened() override {
        view->SetChest(token);
        view->SetNextOpenTime(Session().web3Manager()->GetNextChestOpenTime());
        // Further taps do nothing, since Burn() starts its routine only once.
        untilClosed += view->btnOpen->onClick.Connect([this] { Burn(); });
    }

    Routine TakeMail(int place) override {
        Corvane::Reply<std::optional<RewardResult>> answer;
        Session().rewardManager()->OpenMailReward(answer.Success(), {}, place);
        // Suspends until the reward manager has answered. An empty answer isn't thrown as an error
        // but left for ShowOutcome().
        result_ = co_await answer;
    }

    // If the chest couldn't be opened, its mail is kept, and the lobby tries again.
    void ShowOutcome() override {
        if (!result_) return ShowMessage("burn_chest_timeout");
        // The popup stays open beneath the rewards and closes when their sequence ends.
        ShowRewardSequence(reward_, Context(), *result_, KnownCards::After(Context(), *result_), false,
                           [this] { Stop(); });
    }

    std::optional<RewardResult> result_;
    PopupSlot reward_{*this};
};

void ShowInventoryChest(PopupSlot& slot, const ScreenContext& context, const Token& crate,
                        std::function<void()> closed) {
    slot.Show(std::make_shared<InventoryChestPresenter>(context, crate), std::move(closed));
}

}  // namespace Korrund
