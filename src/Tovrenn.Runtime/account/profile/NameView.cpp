/*
 * Wires a text field to its counter, its error text and the confirm button, for popups that ask
 * for a name. Each edit runs the virtual OnEdited(), which clears the last error and which derived
 * views extend with checks of their own. NameError() judges a complete name apart from any view.
 */
#include "Tovrenn.Runtime/account/profile/NameView.h"

#include "Tovrenn.Runtime/core/IClanManager.h"
#include "base/Format.h"
#include "base/Letters.h"

namespace Korrund {

void NameView::OnCreated() {
    nameInput->characterLimit = MaxNameLength;
    wiring_ += nameInput->onValueChanged.Connect([this](const std::string&) { OnEdited(); });
    // Submitting the field counts as a tap on the confirm button, but only while that button takes
    // input.
    wiring_ += nameInput->onSubmit.Connect([this](const std::string&) {
        if (validateBtn->TakesInput()) validateBtn->onClick();
    });
    OnEdited();
}

void NameView::OnEdited() {
    counter->SetText(Format("{0}/{1}", Corvane::Utf16Length(nameInput->Text()), MaxNameLength));
    SetErrorId({});
}

void NameView::SetErrorId(const std::string& id) {
    error->SetId("gui", id);
    nameInput->ShowError(!id.empty());
}

void NameView::SetAllowClose(bool allow) {
    allowBackButton = allow;
    closeBtn->Object().SetActive(allow);
}

void NameView::Writing::Begin() {
    OpenedState::Begin();
    InputField& input = *View<NameView>().nameInput;
    if (!input.IsActive()) return;
    input.Activate();
    input.SelectAll();  // a name that the game proposes, or the old one
}

void NameView::Leaving::Begin() {
    View<NameView>().nameInput->Deactivate();
    ClosingState::Begin();
}

std::string NameError(const std::string& name) {
    // Counted in UTF-16 units, as in the counter. An emoji outside the basic plane counts as 2, so
    // two of them make 4 and pass the minimum of 3.
    const std::size_t length = Corvane::Utf16Length(name);
    if (length == 0) return "ERROR_NAME_EMPTY";
    if (length < 3) return "ERROR_NAME_SHORT";
    if (!IsValidMessage(name, false)) return "ERROR_NAME_FORBIDDEN";
    return length > NameView::MaxNameLength ? "ERROR_NAME_LONG" : "";
}

}  // namespace Korrund
