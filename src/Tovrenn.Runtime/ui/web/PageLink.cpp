/*
 * Started connects the taps on the text, and Enabled sets the localised hint after StyleLinks has
 * processed it. Every link in the hint leads to the same page, because the handler ignores which
 * one was tapped.
 */
#include "Tovrenn.Runtime/ui/web/PageLink.h"

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Corvane.Runtime/foundation/System.h"
#include "Corvane.Runtime/ui/widgets/ClickableText.h"
#include "Engine/SceneFile/Element.h"
#include "Engine/Text/Label.h"
#include "FirebaseWrapper.Runtime/RemoteConfigManager.h"
#include "Tovrenn.Runtime/ui/StyleLinks.h"

namespace Korrund {

ELEMENT(PageLink).Value("hint", &PageLink::hint).Value("page", &PageLink::page);

void PageLink::Started() {
    taps_ = Object().Get<ClickableText>()->onClick.Connect([this](Vec3, const std::string&) {
        // Read at the tap, so a setting that arrives later still counts.
        const auto address = RemoteConfigManager::GetValue<std::string>(page);
        if (!address.empty()) System::OpenURL(address);
    });
}

void PageLink::Enabled() {
    Object().Get<Label>()->SetText(StyleLinks(Localisation::GetLocaleText("gui", hint)));
}

}  // namespace Korrund
