#pragma once

#include <vector>

#include "Corvane.Runtime/foundation/LocalizeText.h"
#include "Corvane.Runtime/ui/AnimatorView.h"
#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Engine/SystemLanguage.h"

namespace Korrund {

// The scenes PopupOptions and PopupFtueOptions. The second lacks all settings that need the servers.
class PopupOptions : public Corvane::AnimatorView {
public:
    Corvane::Ref<Corvane::Toggle> sound, music, vibration, fps, damage;
    std::vector<Corvane::Ref<Corvane::Toggle>> control;  // in the order of EControlScheme
    Corvane::Ref<Corvane::Button> language, supportButton, privacyButton, termsButton, restoreButton;
    Corvane::Ref<Corvane::LocalizeText> languageText;
    Corvane::Maybe<Corvane::Toggle> languageFiltering, bindGoogle, bindGPGS, bindFacebook;
    Corvane::Maybe<Corvane::Button> deleteButton;
    PARTS(sound, music, vibration, fps, damage, control, language, supportButton, privacyButton, termsButton,
          restoreButton, languageText, languageFiltering, bindGoogle, bindGPGS, bindFacebook, deleteButton)

    // Both do nothing for a toggle that the scene lacks. Set() doesn't notify listeners: they only hear of the player's
    // changes.
    void Set(const Corvane::Ref<Corvane::Toggle>& toggle, bool on);
    [[nodiscard]] Corvane::Subscription Listen(const Corvane::Ref<Corvane::Toggle>& toggle,
                                               std::function<void(bool)> changed);

    Corvane::Ref<Corvane::Toggle> BindToggle(std::string_view service) const;
    void SetControl(int index);  // ignored when that control scheme isn't offered
    void SetLanguage(Corvane::SystemLanguage shown);

protected:
    void OnCreated() override;

private:
    bool triggerActive_ = true;
};
VIEW(PopupOptions);

}  // namespace Korrund
