#include "Tovrenn.Content/EventDescription.h"

#include "base/Text.h"

namespace Korrund {

RECORD(EventDescription::EventInfo)
RECORD(EventDescription)

std::string EventDescription::EventNameId() const {
    return Corvane::LowerCase(name) + "_name";
}

}  // namespace Korrund
