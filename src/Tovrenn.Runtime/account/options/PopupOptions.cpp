/*
 * Lets the options presenter set and hear toggles without caring whether the scene has them. Set()
 * lowers triggerActive_ while it writes, and the handler made by Listen() passes a change on only
 * while that flag is up and the toggle is active.
 */
#include "Tovrenn.Runtime/account/options/PopupOptions.h"

#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Tovrenn.Runtime/account/options/LanguagePresenter.h"
#include "Tovrenn.Runtime/core/GraphicSettings.h"

namespace Korrund {

void PopupOptions::OnCreated() {
    // The last scheme is offered only where there is a mouse. The list must not be empty here.
    control.back()->Object().SetActive(GraphicSettings::IsMouseControlled());
}

void PopupOptions::Set(const Ref<Toggle>& toggle, bool on) {
    triggerActive_ = false;
    if (toggle) toggle->SetOn(on);
    triggerActive_ = true;
}

Subscription PopupOptions::Listen(const Ref<Toggle>& toggle, std::function<void(bool)> changed) {
    if (!toggle) return {};
    return toggle->onValueChanged.Connect([this, toggle, changed = std::move(changed)](bool on) {
        if (triggerActive_ && toggle->IsActive()) changed(on);
    });
}

Ref<Toggle> PopupOptions::BindToggle(std::string_view service) const {
    // Any name other than "google" and "gpgs" ends at bindFacebook.
    return service == "google" ? bindGoogle : service == "gpgs" ? bindGPGS : bindFacebook;
}

void PopupOptions::SetControl(int index) {
    // The cast turns -1 into a huge number, so the one comparison below also refuses negative
    // indices.
    const auto at = static_cast<std::size_t>(index);
    if (at < control.size() && control[at]->Object().IsActiveSelf()) Set(control[at], true);
}

void PopupOptions::SetLanguage(SystemLanguage shown) {
    languageText->SetId("enum", LanguageNameId(shown));
}

FAKE_PRESENTER(PopupOptions, [](PopupOptions& view) {
    for (const Ref<Toggle>& on : {view.sound, view.vibration, view.damage, view.BindToggle("google")})
        view.Set(on, true);
    view.SetLanguage(SystemLanguage::Portuguese);
})

}  // namespace Korrund
