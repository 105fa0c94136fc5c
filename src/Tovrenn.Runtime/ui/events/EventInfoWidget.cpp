#include "Tovrenn.Runtime/ui/events/EventInfoWidget.h"

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Engine/Drawing/Pictures.h"
#include "Engine/SceneFile/Element.h"

namespace Korrund {

using namespace Corvane;

namespace {

std::string Replaced(std::string text, std::string_view what, std::string_view with) {
    for (auto at = text.find(what); at != std::string::npos; at = text.find(what, at + with.size()))
        text.replace(at, what.size(), with);
    return text;
}

}  // namespace

void EventInfoWidget::SetInfo(const EventDescription::EventInfo& info) {
    std::string rule = Localisation::GetLocaleText("quests", info.locId);
    if (auto* clickable = text->Object().Get<ClickableText>()) {
        rule = Replaced(Replaced(rule, "<link", "<style=\"Link\"><link"), "</link>", "</link></style>");
        linkTapped_ = clickable->onClick.Connect([this](Vec3 at, const std::string& link) { onShowInfo(at, link); });
    }
    text->SetText(rule);
    if (!icon) return;
    icon->SetEnabled(!info.icon.empty());
    if (!info.icon.empty()) icon->SetSprite(Pictures::Find(info.icon));
}

ELEMENT(EventInfoWidget);

}  // namespace Korrund
