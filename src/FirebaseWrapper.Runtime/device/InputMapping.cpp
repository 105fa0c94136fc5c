/*
 * Writes the map of controls as JSON; an Error on the way ends as a warning in the log, not at the
 * caller.
 */
#include "FirebaseWrapper.Runtime/device/InputMapping.h"

#include "base/DebugLogger.h"
#include "base/Error.h"
#include "base/Files.h"
#include "base/Json.h"

namespace Corvane {

RECORD(MappedAction)
RECORD(MappedGroup)
RECORD(InputMap)

void InputMapping::Publish(const InputMap& map) {
    try {
        WriteFile("input-map.json", ToJson(map));
    } catch (const Error& error) {
        LOG_WARNING(error.what());
    }
}

}  // namespace Corvane
