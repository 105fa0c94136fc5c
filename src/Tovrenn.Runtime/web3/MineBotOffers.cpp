/*
 * Runs two popups about a mine bot, one to claim it and one that leads to the shop. Each Show
 * function puts a presenter in the caller's slot, and OnViewOpened connects the buttons. A
 * presenter ends itself with Stop, and the caller's callback gets its Result, which stays false
 * unless the player went ahead.
 */
#include "Tovrenn.Runtime/web3/MineBotOffers.h"

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Corvane.Runtime/foundation/Utilities.h"
#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Tovrenn.Runtime/core/IWeb3Manager.h"
#include "Tovrenn.Runtime/shop/Screens.h"
#include "Tovrenn.Runtime/ui/Presenters.h"
#include "Tovrenn.Runtime/ui/popups/QueryPresenter.h"
#include "Tovrenn.Runtime/web3/Screens.h"
#include "Tovrenn.StaticData/GoldMine.h"
#include "base/Format.h"
#include "base/Text.h"

namespace Korrund {

void PopupAvailableMineBot::SetRarity(const std::string& rarity) {
    title->SetText(Format(Localisation::GetLocaleText("gui", "miner_bot_unclocked_any"),
                          Localisation::GetLocaleText("enum", "MineBotRarity_" + Capitals(rarity))));
}

namespace {

template <class T>
class MineBotOfferPresenter : public PopupPresenter<T> {
public:
    bool Result = false;  // the player has accepted

protected:
    using PopupPresenter<T>::PopupPresenter;

    void OnViewOpened() override {
        OnTap(this->view->info, [this] {
            ShowMineTooltip(tooltip_, this->Context(), Utilities::GetScreenPosition(this->view->info->Object()));
        });
    }
    // A view may lack a button, which is then left without a handler. The connections are
    // collected in untilClosed.
    void OnTap(const Maybe<Button>& button, std::function<void()> tapped) {
        if (button) this->untilClosed += button->onClick.Connect(std::move(tapped));
    }

private:
    PopupSlot tooltip_{*this};
};

class ClaimMineBotPresenter : public MineBotOfferPresenter<PopupClaimMineBot> {
public:
    explicit ClaimMineBotPresenter(const ScreenContext& context) : MineBotOfferPresenter(context) {}

private:
    void OnViewOpened() override {
        // The base connects the info button, so this override has to call it.
        MineBotOfferPresenter::OnViewOpened();
        OnTap(view->claim, [this] {
            // Taps during a running claim are ignored, so a second login isn't started beside the
            // first.
            if (!claiming_.Running()) claiming_ = StartRoutine(Claim());
        });
        // Goes through the view's OnClose signal, so the button and any other sender of it end in
        // the same question.
        OnTap(view->close, [this] { view->OnClose(); });
        untilClosed += view->OnClose.Connect([this] { AskToClose(); });
    }

    Routine Claim() {
        IWeb3Manager& wallet = *Session().web3Manager();
        if (!wallet.IsPassportConnected()) {
            const Task<> login = wallet.PassportLogin();
            while (!login.IsCompleted()) co_await NextFrame();
        }
        // Asked again, because a completed login may have failed. In that case the popup stays
        // open and the player can tap once more.
        Result = wallet.IsPassportConnected();
        if (Result) Stop();
    }

    void AskToClose() {
        const std::string question = Localisation::GetLocaleText("gui", "miner_bot_sure_to_close");
        question_.Show(std::make_shared<QueryPresenter>(Views(), question, LossQuestion),
                       [this](QueryPresenter& asked) {
                           // This Result is the answer to the question. The offer's own Result
                           // isn't changed here, so giving up doesn't count as a claim.
                           if (asked.Result) Stop();
                       });
    }

    PopupSlot question_{*this};
    RoutineHandle claiming_;
};

class AvailableMineBotPresenter : public MineBotOfferPresenter<PopupAvailableMineBot> {
public:
    AvailableMineBotPresenter(const ScreenContext& context, const GGoldMine& goldMine)
        : MineBotOfferPresenter(context), goldMine_(goldMine) {}

private:
    void OnViewOpened() override {
        MineBotOfferPresenter::OnViewOpened();
        // The rarity is the second tag, so the size is checked before Tags[1] is read.
        view->SetRarity(goldMine_.Tags.size() > 1 ? goldMine_.Tags[1].Tag : "");
        view->assetLoader->LoadAsset(goldMine_.assetId);
        OnTap(view->toShop, [this] {
            Result = true;
            Stop();
        });
        // Closes without a question, unlike the claim popup, and leaves Result false.
        OnTap(view->close, [this] { Stop(); });
    }

    // A copy, so the presenter doesn't depend on how long the caller keeps its mine.
    const GGoldMine goldMine_;
};

}  // namespace

void ShowClaimMineBot(PopupSlot& slot, const ScreenContext& context, std::function<void(bool claimed)> closed) {
    slot.Show(std::make_shared<ClaimMineBotPresenter>(context),
              [closed = std::move(closed)](ClaimMineBotPresenter& asked) { closed(asked.Result); });
}

void ShowAvailableMineBot(PopupSlot& slot, const ScreenContext& context, const GGoldMine& mine,
                          std::function<void(bool toShop)> closed) {
    slot.Show(std::make_shared<AvailableMineBotPresenter>(context, mine),
              [closed = std::move(closed)](AvailableMineBotPresenter& asked) { closed(asked.Result); });
}

FAKE_PRESENTER(PopupAvailableMineBot, [](PopupAvailableMineBot& view) {
    view.SetRarity("Epic");
    view.assetLoader->LoadAsset("minebot_epic");
})

}  // namespace Korrund
