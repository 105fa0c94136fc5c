#pragma once

#include "Corvane.Runtime/foundation/LocalizeText.h"
#include "Corvane.Runtime/ui/AnimatorView.h"
#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Engine/Text/InputField.h"
#include "Engine/Text/Label.h"

namespace Korrund {

// The common part of popups in which a name is typed.
class NameView : public AnimatorView {
public:
    static constexpr unsigned MaxNameLength = 16;

    Ref<InputField> nameInput;
    Ref<LocalizeText> error;
    Ref<Label> counter;
    Ref<Button> validateBtn, closeBtn;
    PARTS(nameInput, error, counter, validateBtn, closeBtn)

    void SetErrorId(const std::string& id);  // id in the table "gui"; empty hides the error
    void SetAllowClose(bool allow);
    using AnimatorView::SetInteractable;

protected:
    void OnCreated() override;
    virtual void OnEdited();

    class Writing : public OpenedState {
        void Begin() override;
    };
    class Leaving : public ClosingState {
        void Begin() override;
    };
    StatePtr GetOpenedState() override { return std::make_unique<Writing>(); }
    StatePtr GetClosingState() override { return std::make_unique<Leaving>(); }

private:
    Subscriptions wiring_;
};

// Returns why the name isn't allowed, as an id of the table "gui"; empty when it is allowed.
std::string NameError(const std::string& name);

}  // namespace Korrund
