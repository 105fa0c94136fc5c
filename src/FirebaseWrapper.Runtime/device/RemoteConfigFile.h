#pragma once

#include <filesystem>
#include <optional>

#include "base/Value.h"

namespace Corvane {

// The remote side of remote configuration: the service's own values (content/remote-config.json), and over them
// a file in the data folder that a developer edits while the game runs.
class RemoteConfigFile {
public:
    static constexpr const char* Path = "remote-config.json";

    // The values of both. Throws an Error that says what is wrong with which file.
    Params Fetch(bool evenIfUnchanged);
    static Params OwnValues();  // without the data folder's
    bool HasChanged() const;    // since it was fetched last, with whatever success; true before that

private:
    static std::filesystem::file_time_type ChangeTime();

    Params fetched_;
    std::optional<std::filesystem::file_time_type> fetchedAt_;
};

}  // namespace Corvane
