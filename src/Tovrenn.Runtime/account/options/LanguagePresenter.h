#pragma once

#include <span>

#include "Corvane.Runtime/foundation/LocalizeText.h"
#include "Corvane.Runtime/ui/Rows.h"
#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Engine/SystemLanguage.h"
#include "Tovrenn.Runtime/ui/Presenters.h"

namespace Korrund {

std::string LanguageNameId(SystemLanguage language);  // id of the language's name in the table "enum"

class LanguageButton : public Component {
public:
    Ref<LocalizeText> localize;
    Ref<SceneObject> current;  // marks the current language
    PARTS(localize, current)
};
PART(LanguageButton);

class PopupLanguage : public AnimatorView {
public:
    Signal<SystemLanguage> onLanguageSelected;

    Rows<LanguageButton> languages;
    PARTS(languages)

    void SetSupportedLanguages(std::span<const SystemLanguage> supported);
};
VIEW(PopupLanguage);

// Stores the language that the player picks and switches the game to it.
class LanguagePresenter : public PopupPresenter<PopupLanguage> {
public:
    explicit LanguagePresenter(const ScreenContext& context) : PopupPresenter(context) {}

protected:
    void OnViewOpened() override;
};

}  // namespace Korrund
