#include "FirebaseWrapper.Runtime/device/RemoteConfigFile.h"

#include "base/Error.h"
#include "base/Files.h"

namespace Corvane {

std::filesystem::file_time_type RemoteConfigFile::ChangeTime() {
    std::error_code missing;
    const auto time = std::filesystem::last_write_time(Path, missing);
    return missing ? std::filesystem::file_time_type::min() : time;
}

bool RemoteConfigFile::HasChanged() const {
    return ChangeTime() != fetchedAt_;
}

Params RemoteConfigFile::Fetch(bool evenIfUnchanged) {
    if (!evenIfUnchanged && !HasChanged()) return fetched_;
    fetchedAt_ = ChangeTime();
    const std::optional<std::string> text = ReadFile(Path);
    try {
        fetched_ = text ? ParamsFromJson(*text) : Params();
    } catch (const Error& error) {
        throw Error(std::string(Path) + ": " + error.what());
    }
    return fetched_;
}

}  // namespace Corvane
