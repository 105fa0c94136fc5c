/*
 * Lays the values of the file at Path over those in the program's content folder and keeps the
 * result, so that an unchanged file costs only a look at its time.
 */
#include "FirebaseWrapper.Runtime/device/RemoteConfigFile.h"

#include "base/Error.h"
#include "base/Files.h"

namespace Corvane {
namespace {

void AddValues(const std::filesystem::path& file, Params& values) {
    try {
        for (const auto& [key, value] : ParamsFromJson(ReadFile(file).value_or("{}"))) values.Set(key, value);
    } catch (const Error& error) {
        throw Error(file.string() + ": " + error.what());
    }
}

}  // namespace

std::filesystem::file_time_type RemoteConfigFile::ChangeTime() {
    static const std::filesystem::path watched = Path;
    std::error_code missing;
    const auto time = std::filesystem::last_write_time(watched, missing);
    // A missing file has a time of its own, so creating or deleting it counts as a change too.
    return missing ? std::filesystem::file_time_type::min() : time;
}

bool RemoteConfigFile::HasChanged() const {
    return ChangeTime() != fetchedAt_;
}

Params RemoteConfigFile::OwnValues() {
    Params values;
    AddValues(ProgramFolder() / "content" / Path, values);
    return values;
}

Params RemoteConfigFile::Fetch(bool evenIfUnchanged) {
    if (!evenIfUnchanged && !HasChanged()) return fetched_;
    // Taken before reading: an edit made meanwhile counts as a new change, and after a failed read
    // fetched_ keeps its former values.
    fetchedAt_ = ChangeTime();
    Params values = OwnValues();
    AddValues(Path, values);
    return fetched_ = std::move(values);
}

}  // namespace Corvane
