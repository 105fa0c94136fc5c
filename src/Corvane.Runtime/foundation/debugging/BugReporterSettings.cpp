/*
 * Reads the bug reporter's settings afresh from a JSON file under the program folder each time
 * they are asked for.
 */
#include "Corvane.Runtime/foundation/debugging/BugReporterSettings.h"

#include "base/Files.h"
#include "base/Json.h"

namespace Corvane {

std::optional<BugReporterSettings> BugReporterSettings::GetSettings() {
    const auto text = ReadFile(ProgramFolder() / k_MyCustomSettingsPath);
    if (!text) return std::nullopt;
    return FromJson<BugReporterSettings>(*text);
}

RECORD(BugReporterSettings)

}  // namespace Corvane
