/*
 * Derives the text id of an event's name: "Frost" gives "frost_name".
 */
#include "Tovrenn.Content/EventDescription.h"

#include "base/Text.h"

namespace Korrund {

RECORD(EventDescription::EventInfo)
RECORD(EventDescription)

std::string EventDescription::EventNameId() const {
    return LowerCase(name) + "_name";
}

}  // namespace Korrund
