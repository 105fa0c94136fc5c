#pragma once

#include "Corvane.Runtime/ui/widgets/ClickableText.h"
#include "Engine/Drawing/Image.h"
#include "Engine/SceneObject.h"
#include "Engine/Text/Label.h"
#include "Tovrenn.Content/EventDescription.h"

namespace Korrund {

// One rule of an event, as a row of a list.
class EventInfoWidget : public Component {
public:
    Ref<Label> text;  // with a ClickableText beside it, links are highlighted and can be tapped
    Maybe<Image> icon;
    PARTS(text, icon)

    Signal<Vec3, const std::string&> onShowInfo;  // position on the screen, and id of the link

    void SetInfo(const EventDescription::EventInfo& info);

private:
    Subscription linkTapped_;
};

}  // namespace Korrund
