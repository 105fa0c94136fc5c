#pragma once

#include <filesystem>

#include "base/Value.h"

namespace Corvane {

// The remote side of remote configuration: a file that a developer edits while the game runs.
class RemoteConfigFile {
public:
    static constexpr const char* Path = "remote-config.json";

    // The values in it; none when there is no file. Throws an Error that says what is wrong with the file.
    Params Fetch(bool evenIfUnchanged);
    bool HasChanged() const;  // since it was fetched last, with whatever success

private:
    static std::filesystem::file_time_type ChangeTime();

    Params fetched_;
    std::filesystem::file_time_type fetchedAt_ = std::filesystem::file_time_type::min();
};

}  // namespace Corvane
