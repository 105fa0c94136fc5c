#pragma once

#include "Corvane.Runtime/ui/widgets/ClickableText.h"
#include "Engine/Drawing/Image.h"
#include "Engine/SceneObject.h"
#include "Engine/Text/Label.h"
#include "Tovrenn.Content/EventDescription.h"

namespace Korrund {

// One rule of an event, as a row of a list.
class EventInfoWidget : public Corvane::Component {
public:
    Corvane::Ref<Corvane::Label> text;  // with a ClickableText beside it, links are highlighted and can be tapped
    Corvane::Maybe<Corvane::Image> icon;
    PARTS(text, icon)

    Corvane::Signal<Corvane::Vec3, const std::string&> onShowInfo;  // position on the screen, and id of the link

    void SetInfo(const EventDescription::EventInfo& info);

private:
    Corvane::Subscription linkTapped_;
};

}  // namespace Korrund
