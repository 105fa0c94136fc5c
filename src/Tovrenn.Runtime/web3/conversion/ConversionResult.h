#pragma once

#include <optional>
#include <string>

#include "Corvane.Runtime/foundation/LocalizeText.h"
#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Corvane.Runtime/ui/widgets/SelectorWidget.h"
#include "Tovrenn.Runtime/ui/Presenters.h"

namespace Korrund {

ENUM(ConversionState, success, error, battlepass, notenough, addressempty, invalid, request)

// The result of a conversion, from the servers' mail of the type "Web3".
struct ConversionOutcome {
    std::string action;
    std::optional<bool> success;
    std::optional<double> vntr;      // amount of VNTR that was paid out
    std::optional<std::int64_t> qc;  // amount of hero tokens that was converted
    std::optional<std::string> address;
    FIELDS(ConversionOutcome, action, success, vntr, qc, address)
};

// Shows the state of a conversion, or why it isn't possible.
class PopupVNTRMessage : public AnimatorView {
public:
    Ref<StateSelector> stateSelector;
    Maybe<Button> goToShop, closeBeside, closeAlone;  // the last one is golden, and there when nothing leads further
    std::vector<Ref<LocalizeText>> messages;          // texts of the first two states
    PARTS(stateSelector, goToShop, closeBeside, closeAlone, messages)

    void SetState(ConversionState state) { stateSelector->SetState(std::string(EnumName(state))); }
    void SetMessage(const std::string& textId, const std::vector<Value>& args = {});
    void EnableShopButton(bool enable);
};
VIEW(PopupVNTRMessage);

// With `toBattlepass`, a button calls it.
void ShowConversionResult(PopupSlot& slot, const ScreenContext& context, ConversionState state,
                          std::function<void()> toBattlepass = {}, std::function<void()> closed = {});

}  // namespace Korrund
