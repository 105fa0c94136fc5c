#pragma once

#include <optional>
#include <string>
#include <vector>

#include "base/Fields.h"

namespace Corvane {

// Where bug reports go. A deployment that wants them puts this file beside the program; no address is built in.
struct BugReporterSettings {
    static constexpr const char* k_MyCustomSettingsPath = "content/BugReporter.json";

    std::string url;            // of the relay, with a "/" at its end
    std::string gitlabProject;  // the project in which issues are created
    std::vector<std::string> assignees;
    FIELDS(BugReporterSettings, url, gitlabProject, assignees)

    static std::optional<BugReporterSettings> GetSettings();  // nothing when there is no such file
};

}  // namespace Corvane
