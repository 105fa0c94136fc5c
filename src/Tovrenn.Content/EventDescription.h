#pragma once

#include <string>
#include <vector>

#include "base/Fields.h"

namespace Korrund {

// The look of an event. Pictures are named as in Pictures.h.
struct EventDescription {
    struct EventInfo {
        std::string icon;
        std::string locId;  // text id of its special rule
        bool showInMatchIntro = false;

        FIELDS(EventInfo, icon, locId, showInMatchIntro)
    };

    std::string name;  // name of its file
    std::string icon;
    std::string background;
    std::string scoreIcon;
    std::vector<EventInfo> infos;

    std::string EventNameId() const;

    FIELDS(EventDescription, name, icon, background, scoreIcon, infos)
};

}  // namespace Korrund
