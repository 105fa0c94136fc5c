#pragma once

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Engine/Engine.h"
#include "Tovrenn.Runtime/core/IMailManager.h"
#include "Tovrenn.Runtime/core/IWeb3Manager.h"
#include "Tovrenn.Runtime/ui/Presenters.h"
#include "Tovrenn.Runtime/ui/popups/LoadingPresenter.h"
#include "Tovrenn.Runtime/ui/popups/MessagePresenter.h"

namespace Korrund {

// The differences between burning crates and burning mining bots.
struct BurnKind {
    Task<IWeb3Manager::BurnResponse> (IWeb3Manager::*burn)(const std::string& tokenId);
    const char* awaitedMail;
    const char* waitingText;  // id in the table "gui"
};

// Base of the popups for wallet items that can be burned. The servers send the reward as a mail. The popup closes when
// the player has seen the reward or an error.
template <class T>
class BurnPresenter : public PopupPresenter<T> {
protected:
    BurnPresenter(const ScreenContext& context, Token token, const BurnKind& kind)
        : PopupPresenter<T>(context), token(std::move(token)), kind_(kind) {}

    virtual Routine TakeMail(int place) = 0;  // called when the mail has arrived; `place` is its index
    virtual void ShowOutcome() = 0;           // shows the result of TakeMail()

    void Burn() {
        if (!std::exchange(hasBegun_, true)) burning_ = this->StartRoutine(BurnAndWait());
    }
    void ShowMessage(const std::string& textId) {
        const std::string text = Localisation::GetLocaleText("gui", textId);
        message_.Show(std::make_shared<MessagePresenter>(this->Views(), text), [this] { this->Stop(); });
    }

    const Token token;

private:
    static constexpr double PatienceSeconds = 15;

    void OnViewClosed() override { burning_.Stop(); }

    Routine BurnAndWait() {
        const std::string text = Localisation::GetLocaleText("gui", kind_.waitingText);
        const auto waiting = std::make_shared<LoadingPresenter>(this->Views(), text);
        waiting_.Show(waiting);
        std::string error;  // id in the table "gui"
        try {
            co_await BurnToken();
            co_await AwaitMail();
        } catch (const std::exception& failure) {
            error = failure.what();
        }
        co_await waiting->Hide();
        error.empty() ? ShowOutcome() : ShowMessage(error);
    }

    Routine BurnToken() {
        using enum IWeb3Manager::BurnResponse;
        IWeb3Manager& wallet = *this->Session().web3Manager();
        if (!wallet.IsPassportConnected()) throw Corvane::Error("web3_palyerID_missing");
        const Task<IWeb3Manager::BurnResponse> burnt = (wallet.*kind_.burn)(token.blockchainId);
        while (!burnt.IsCompleted()) co_await NextFrame();
        if (burnt.Result() != Success)
            throw Corvane::Error(burnt.Result() == UserDataError ? "burn_userdataerror" : "burn_error");
    }

    Routine AwaitMail() {
        IMailManager& mails = *this->Session().mailManager();
        const double end = Clock::Time() + PatienceSeconds;
        std::optional<int> place;
        while (!(place = mails.FindMail(kind_.awaitedMail, token.blockchainId))) {
            if (Clock::Time() >= end) throw Error("burn_chest_timeout");
            co_await NextFrame();
        }
        co_await TakeMail(*place);
    }

    const BurnKind kind_;
    PopupSlot waiting_{*this}, message_{*this};
    RoutineHandle burning_;
    bool hasBegun_ = false;
};

}  // namespace Korrund
