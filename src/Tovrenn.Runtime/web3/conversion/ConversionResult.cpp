/*
 * Tells the player how a conversion went, either from a state that the caller already knows or
 * from a mail of the servers. Both ways build the same presenter: the first passes a state and
 * perhaps a way to the battle pass, the second derives success or error from the mail. When the
 * view opens, the presenter selects the state, sets the text and then decides which buttons are
 * there.
 */
#include "Tovrenn.Runtime/web3/conversion/ConversionResult.h"

#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Tovrenn.Runtime/core/MailBody.h"
#include "Tovrenn.Runtime/web3/Screens.h"

namespace Korrund {

RECORD(ConversionOutcome)

void PopupVNTRMessage::SetMessage(const std::string& textId, const std::vector<Value>& args) {
    for (const auto& message : messages) message->SetIdWithArgs("gui", textId, args);
}

void PopupVNTRMessage::EnableShopButton(bool enable) {
    // Either goToShop and closeBeside are active, or closeAlone is. A button that the layout lacks
    // is skipped.
    for (const auto& beside : {goToShop, closeBeside})
        if (beside) beside->Object().SetActive(enable);
    if (closeAlone) closeAlone->Object().SetActive(!enable);
}

namespace {

class ConversionResultPresenter : public PopupPresenter<PopupVNTRMessage> {
public:
    ConversionResultPresenter(const ScreenContext& context, ConversionState state, std::function<void()> toBattlepass)
        : PopupPresenter(context), state_(state), toBattlepass_(std::move(toBattlepass)) {}
    // `mail.success` must hold a value, because it is dereferenced here. The state is read before
    // the mail is moved, since state_ is declared ahead of mail_.
    ConversionResultPresenter(const ScreenContext& context, ConversionOutcome mail)
        : PopupPresenter(context),
          state_(*mail.success ? ConversionState::success : ConversionState::error),
          mail_(std::move(mail)) {}

private:
    void OnViewOpened() override {
        view->SetState(state_);
        view->SetMessage("vntr_" + std::string(EnumName(state_)));
        // Replaces the general text, such as "vntr_success", only if the mail has all three
        // arguments. Otherwise the general text stays.
        if (mail_.vntr && mail_.qc && mail_.address)
            view->SetMessage(state_ == ConversionState::success ? "vntr_minted_success" : "vntr_minted_failed",
                             {*mail_.vntr, *mail_.qc, *mail_.address});
        view->EnableShopButton(static_cast<bool>(toBattlepass_));
        if (!view->goToShop || !toBattlepass_) return;
        untilClosed += view->goToShop->onClick.Connect([this] {
            Stop();
            toBattlepass_();
        });
    }

    const ConversionState state_;
    const ConversionOutcome mail_;
    const std::function<void()> toBattlepass_;
};

}  // namespace

void ShowConversionResult(PopupSlot& slot, const ScreenContext& context, ConversionState state,
                          std::function<void()> toBattlepass, std::function<void()> closed) {
    slot.Show(std::make_shared<ConversionResultPresenter>(context, state, std::move(toBattlepass)), std::move(closed));
}

void ShowConversionMail(PopupSlot& slot, const ScreenContext& context, const Mail& mail, std::function<void()> closed) {
    auto outcome = BodyOf<ConversionOutcome>(mail);
    // Mails of another action or without a result open no popup. `closed` is called at once so
    // that the caller can go on, so it must not be empty here.
    if (outcome.action != "vntr_minted" || !outcome.success) return closed();
    slot.Show(std::make_shared<ConversionResultPresenter>(context, std::move(outcome)), std::move(closed));
}

FAKE_PRESENTER(PopupVNTRMessage, [](PopupVNTRMessage& view) {
    view.SetState(ConversionState::battlepass);
    view.EnableShopButton(true);
})

}  // namespace Korrund
