#pragma once

#include <optional>
#include <string>

#include "Corvane.Runtime/foundation/LocalizeText.h"
#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Corvane.Runtime/ui/widgets/SelectorWidget.h"
#include "Tovrenn.Runtime/ui/Presenters.h"

namespace Korrund {

ENUM(ConversionState, success, error, battlepass, notenough, addressempty, invalid, request)

// What the servers tell when a conversion is over, in a mail of the type "Web3".
struct ConversionOutcome {
    std::string action;
    std::optional<bool> success;
    std::optional<double> vntr;      // paid out
    std::optional<std::int64_t> qc;  // the hero tokens for it
    std::optional<std::string> address;
    FIELDS(ConversionOutcome, action, success, vntr, qc, address)
};

// Where a conversion stands, or why there is none.
class PopupVNTRMessage : public Corvane::AnimatorView {
public:
    Corvane::Ref<Corvane::StateSelector> stateSelector;
    Corvane::Maybe<Corvane::Button> goToShop;
    std::vector<Corvane::Ref<Corvane::LocalizeText>> messages;  // of the first two states
    PARTS(stateSelector, goToShop, messages)

    void SetState(ConversionState state) { stateSelector->SetState(std::string(Corvane::EnumName(state))); }
    void SetMessage(const std::string& textId, const std::vector<Corvane::Value>& args = {});
    void EnableShopButton(bool enable);
};
VIEW(PopupVNTRMessage);

// With `toBattlepass`, a button leads there.
void ShowConversionResult(Corvane::PopupSlot& slot, const ScreenContext& context, ConversionState state,
                          std::function<void()> toBattlepass = {}, std::function<void()> closed = {});

}  // namespace Korrund
