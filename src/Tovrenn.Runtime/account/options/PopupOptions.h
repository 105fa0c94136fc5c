#pragma once

#include <vector>

#include "Corvane.Runtime/foundation/LocalizeText.h"
#include "Corvane.Runtime/ui/AnimatorView.h"
#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Engine/SystemLanguage.h"

namespace Korrund {

// The scenes PopupOptions and PopupFtueOptions. The second lacks all settings that need the servers.
class PopupOptions : public AnimatorView {
public:
    Ref<Toggle> sound, music, vibration, fps, damage;
    std::vector<Ref<Toggle>> control;  // in the order of EControlScheme
    Ref<Button> language, supportButton, privacyButton, termsButton, restoreButton;
    Ref<LocalizeText> languageText;
    Maybe<Toggle> languageFiltering, bindGoogle, bindGPGS, bindFacebook;
    Maybe<Button> deleteButton;
    PARTS(sound, music, vibration, fps, damage, control, language, supportButton, privacyButton, termsButton,
          restoreButton, languageText, languageFiltering, bindGoogle, bindGPGS, bindFacebook, deleteButton)

    // Both do nothing for a toggle that the scene lacks. Set() doesn't notify listeners: they only hear of the player's
    // changes.
    void Set(const Ref<Toggle>& toggle, bool on);
    [[nodiscard]] Subscription Listen(const Ref<Toggle>& toggle, std::function<void(bool)> changed);

    Ref<Toggle> BindToggle(std::string_view service) const;
    void SetControl(int index);  // ignored when that control scheme isn't offered
    void SetLanguage(SystemLanguage shown);

protected:
    void OnCreated() override;

private:
    bool triggerActive_ = true;
};
VIEW(PopupOptions);

}  // namespace Korrund
