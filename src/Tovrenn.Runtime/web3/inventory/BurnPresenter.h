#pragma once

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Engine/Engine.h"
#include "Tovrenn.Runtime/core/IMailManager.h"
#include "Tovrenn.Runtime/core/IWeb3Manager.h"
#include "Tovrenn.Runtime/ui/Presenters.h"
#include "Tovrenn.Runtime/ui/popups/LoadingPresenter.h"
#include "Tovrenn.Runtime/ui/popups/MessagePresenter.h"

namespace Korrund {

// In what the burning of one kind of item differs from the other.
struct BurnKind {
    Corvane::Task<IWeb3Manager::BurnResponse> (IWeb3Manager::*burn)(const std::string& tokenId);
    const char* awaitedMail;
    const char* waitingText;  // a row of the table "gui"
};

// A popup about an item of the wallet that can be burnt. What the servers give for it comes as a mail; the popup closes
// when the player has seen that, or why he hasn't.
template <class T>
class BurnPresenter : public PopupPresenter<T> {
protected:
    BurnPresenter(const ScreenContext& context, Token token, const BurnKind& kind)
        : PopupPresenter<T>(context), token(std::move(token)), kind_(kind) {}

    virtual Corvane::Routine TakeMail(int place) = 0;  // it has come, and lies there
    virtual void ShowOutcome() = 0;                    // of that

    void Burn() {
        if (!std::exchange(hasBegun_, true)) burning_ = this->StartRoutine(BurnAndWait());
    }
    void ShowMessage(const std::string& textId) {
        const std::string text = Corvane::Localisation::GetLocaleText("gui", textId);
        message_.Show(std::make_shared<MessagePresenter>(this->Views(), text), [this] { this->Stop(); });
    }

    const Token token;

private:
    static constexpr double PatienceSeconds = 15;

    void OnViewClosed() override { burning_.Stop(); }

    Corvane::Routine BurnAndWait() {
        const std::string text = Corvane::Localisation::GetLocaleText("gui", kind_.waitingText);
        const auto waiting = std::make_shared<LoadingPresenter>(this->Views(), text);
        waiting_.Show(waiting);
        std::string error;  // a row of the table "gui"
        try {
            co_await BurnToken();
            co_await AwaitMail();
        } catch (const std::exception& failure) {
            error = failure.what();
        }
        co_await waiting->Hide();
        error.empty() ? ShowOutcome() : ShowMessage(error);
    }

    Corvane::Routine BurnToken() {
        using enum IWeb3Manager::BurnResponse;
        IWeb3Manager& wallet = *this->Session().web3Manager();
        if (!wallet.IsPassportConnected()) throw Corvane::Error("web3_palyerID_missing");
        const Corvane::Task<IWeb3Manager::BurnResponse> burnt = (wallet.*kind_.burn)(token.blockchainId);
        while (!burnt.IsCompleted()) co_await Corvane::NextFrame();
        if (burnt.Result() != Success)
            throw Corvane::Error(burnt.Result() == UserDataError ? "burn_userdataerror" : "burn_error");
    }

    Corvane::Routine AwaitMail() {
        IMailManager& mails = *this->Session().mailManager();
        const double end = Corvane::Clock::Time() + PatienceSeconds;
        std::optional<int> place;
        while (!(place = mails.FindMail(kind_.awaitedMail, token.blockchainId))) {
            if (Corvane::Clock::Time() >= end) throw Corvane::Error("burn_chest_timeout");
            co_await Corvane::NextFrame();
        }
        co_await TakeMail(*place);
    }

    const BurnKind kind_;
    Corvane::PopupSlot waiting_{*this}, message_{*this};
    Corvane::RoutineHandle burning_;
    bool hasBegun_ = false;
};

}  // namespace Korrund
