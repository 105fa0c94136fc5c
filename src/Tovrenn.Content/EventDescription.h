#pragma once

#include <string>
#include <vector>

#include "base/Fields.h"

namespace Korrund {

// How an event looks. Pictures by name, see Pictures.h.
struct EventDescription {
    struct EventInfo {
        std::string icon;
        std::string locId;  // what is special about it
        bool showInMatchIntro = false;

        FIELDS(EventInfo, icon, locId, showInMatchIntro)
    };

    std::string name;  // its file's
    std::string icon;
    std::string background;
    std::string scoreIcon;
    std::vector<EventInfo> infos;

    std::string EventNameId() const;

    FIELDS(EventDescription, name, icon, background, scoreIcon, infos)
};

}  // namespace Korrund
