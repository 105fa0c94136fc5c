/*
 * Lets the player type a promo code, sends it to the servers and reveals what it gives. Validate
 * checks the length locally, Claim blocks the view and sends the code, and PresentRewards logs the
 * bundles and runs the reveal, after which the popup stops. A refused code leaves the popup open
 * with an error text, which the next change of the input clears.
 */
#include "Corvane.Runtime/foundation/LocalizeText.h"
#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Engine/Text/InputField.h"
#include "FirebaseWrapper.Runtime/AnalyticsManager.h"
#include "Tovrenn.Contract/requests/Shop.h"
#include "Tovrenn.Interop/Send.h"
#include "Tovrenn.Runtime/core/RewardAnalytics.h"
#include "Tovrenn.Runtime/progression/chests/Screens.h"
#include "Tovrenn.Runtime/shop/Screens.h"
#include "Tovrenn.Runtime/ui/Presenters.h"
#include "base/Text.h"

namespace Korrund {

class PopupPromoCode : public AnimatorView {
public:
    Ref<InputField> code;
    Ref<LocalizeText> error;
    Ref<Button> validateButton;
    PARTS(code, error, validateButton)

    void SetCode(const std::string& text) {
        code->SetText(text);
        // Called directly, so that the button and the error fit the new text whether or not
        // SetText signals a change.
        OnTyped();
    }
    void SetErrorId(const std::string& id) {  // empty hides the error
        error->SetId("gui", id);
        code->ShowError(!id.empty());
    }

private:
    // The field gets the focus only when the view has reached its opened state, and gives it up
    // before the closing starts.
    struct Opened : OpenedState {
        void Begin() override {
            OpenedState::Begin();
            View<PopupPromoCode>().code->Activate();
        }
    };
    struct Closing : ClosingState {
        void Begin() override {
            View<PopupPromoCode>().code->Deactivate();
            ClosingState::Begin();
        }
    };
    StatePtr GetOpenedState() override { return std::make_unique<Opened>(); }
    StatePtr GetClosingState() override { return std::make_unique<Closing>(); }

    void OnCreated() override {
        typing_ = code->onValueChanged.Connect([this](const std::string&) { OnTyped(); });
    }
    void OnTyped() {
        SetErrorId("");
        // Any text enables the button. The length is checked only in Validate, which can then tell
        // the player what is wrong.
        validateButton->SetInteractable(!code->Text().empty());
    }

    Subscription typing_;
};
VIEW(PopupPromoCode);

class PromoCodePresenter : public PopupPresenter<PopupPromoCode> {
public:
    PromoCodePresenter(const ScreenContext& context, std::string code)
        : PopupPresenter(context), defaultCode_(std::move(code)) {}

private:
    static constexpr std::size_t ShortestCode = 4, LongestCode = 31;

    void OnViewOpened() override {
        // Leaves room for one character more than is valid. With 32 characters typed, Validate can
        // refuse the code as too long; a limit of 31 would cut it silently.
        view->code->characterLimit = LongestCode + 1;
        view->SetCode(defaultCode_);
        untilClosed += view->validateButton->onClick.Connect([this] { Validate(); });
        // Submitting from the field works without the button, so Validate can also meet an empty
        // text.
        untilClosed += view->code->onSubmit.Connect([this](const std::string&) { Validate(); });
    }

    // Accepts 4 to 31 characters and puts them in lower case before sending. The player sees the
    // same error for each wrong length, while analytics tells empty, short and long apart: 3
    // characters are logged as short.
    void Validate() {
        const std::size_t length = view->code->Length();
        if (length >= ShortestCode && length <= LongestCode) return Claim(LowerCase(view->code->Text()));
        view->SetErrorId("ERROR_PROMOCODE_INVALID");
        LogError(length == 0             ? "ERROR_PROMOCODE_EMPTY"
                 : length < ShortestCode ? "ERROR_PROMOCODE_SHORT"
                                         : "ERROR_PROMOCODE_LONG");
    }

    void Claim(const std::string& code) {
        view->SetErrorId("");
        view->code->Deactivate();
        view->Block();
        // The known cards are recorded while the request is made, before the reward can change
        // them, so that the reveal can compare with the state before it.
        untilClosed +=
            Send(Requests::RedeemCode, {code},
                 [this, code, known = KnownCards::Before(Context())](const Outcome<PromoCodeResponse>& outcome) {
                     view->Unblock(false);
                     if (outcome) return PresentRewards(code, outcome.answer, known);
                     // A request that was not sent has no answer from the servers about the code,
                     // so no error is shown or logged here.
                     if (outcome.kind == Verdict::NotSent) return;
                     // The servers' error becomes part of the text id: "expired" gives
                     // ERROR_PROMOCODE_EXPIRED.
                     view->SetErrorId("ERROR_PROMOCODE_" + Capitals(outcome.error));
                     LogError(outcome.error);
                 });
    }

    void PresentRewards(const std::string& code, const PromoCodeResponse& answer, const KnownCards& known) {
        AnalyticsManager::LogEvent("promocode_redeemed", AnalyticsManager::ParameterItemId, code);
        for (const RewardResult& bundle : answer.items) LogRewardAnalytics(bundle, "promocode");
        // Without a bundle there is nothing to reveal, so the popup closes at once. Otherwise it
        // stays until the sequence calls back.
        if (answer.items.empty()) return Stop();
        ShowRewardSequence(rewards_, Context(), answer.items.front(), known, false, [this] { Stop(); });
    }

    static void LogError(const std::string& error) { AnalyticsManager::LogEvent("error_promocode", "error", error); }

    const std::string defaultCode_;
    PopupSlot rewards_{*this};
};

void ShowPromoCode(PopupSlot& slot, const ScreenContext& context, std::string code, std::function<void()> closed) {
    slot.Show(std::make_shared<PromoCodePresenter>(context, std::move(code)), std::move(closed));
}

FAKE_PRESENTER(PopupPromoCode, [](PopupPromoCode& view) {
    view.SetCode("firstlight");
    view.SetErrorId("ERROR_PROMOCODE_EXPIRED");
})

}  // namespace Korrund
