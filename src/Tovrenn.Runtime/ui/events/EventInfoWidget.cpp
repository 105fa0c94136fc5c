/*
 * Fills a row with a rule's localised text and its icon. Links are styled before the text is set,
 * and only if a ClickableText is there to report taps on them.
 */
#include "Tovrenn.Runtime/ui/events/EventInfoWidget.h"

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Engine/Drawing/Pictures.h"
#include "Engine/SceneFile/Element.h"
#include "Tovrenn.Runtime/ui/StyleLinks.h"

namespace Korrund {

void EventInfoWidget::SetInfo(const EventDescription::EventInfo& info) {
    std::string rule = Localisation::GetLocaleText("quests", info.locId);
    if (auto* clickable = text->Object().Get<ClickableText>()) {
        rule = StyleLinks(rule);
        linkTapped_ = clickable->onClick.Connect([this](Vec3 at, const std::string& link) { onShowInfo(at, link); });
    }
    text->SetText(rule);
    if (!icon) return;
    // Switched both ways, so a reused row hides the icon of its previous rule.
    icon->SetEnabled(!info.icon.empty());
    if (!info.icon.empty()) icon->SetSprite(Pictures::Find(info.icon));
}

ELEMENT(EventInfoWidget);

}  // namespace Korrund
