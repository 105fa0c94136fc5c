#pragma once

#include <filesystem>
#include <optional>

#include "base/Value.h"

namespace Corvane {

// The service behind remote configuration: its own values (content/remote-config.json), overridden by a file in the
// data folder that developers edit while the game runs.
class RemoteConfigFile {
public:
    static constexpr const char* Path = "remote-config.json";

    // The values of both files. Throws an Error that names the file and its fault.
    Params Fetch(bool evenIfUnchanged);
    static Params OwnValues();  // without the data folder's
    // True when the file has changed since the last Fetch(), even if that failed; true before the first.
    bool HasChanged() const;

private:
    static std::filesystem::file_time_type ChangeTime();

    Params fetched_;
    std::optional<std::filesystem::file_time_type> fetchedAt_;
};

}  // namespace Corvane
