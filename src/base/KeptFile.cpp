/*
 * Loads and saves a file whose contents can't be replaced: what fails to load is renamed before
 * anything new is written, and isInTheWay_ carries a failed rename from Read to the next Write.
 */
#include "base/KeptFile.h"

#include "base/DebugLogger.h"
#include "base/Error.h"
#include "base/Files.h"
#include "base/PrivateFile.h"

namespace Corvane {

void KeptFile::Read(const std::function<void(const std::string&)>& take) {
    std::error_code failure;
    // If the check itself fails, the file may exist, so reading goes on and reports the fault.
    if (!std::filesystem::exists(path_, failure) && !failure) return;
    try {
        const std::optional<std::string> text = ReadFile(path_);
        if (!text) throw Error("can't be read");
        take(*text);
    } catch (const Error& error) {
        DebugLogger::LogException(Error(path_.string() + ": " + error.what()));
        isInTheWay_ = !PutAside();
    }
}

void KeptFile::Write(std::string_view contents) {
    if (isInTheWay_ && !PutAside()) throw Error(path_.string() + ": can neither be read nor put aside");
    isInTheWay_ = false;
    WritePrivateFile(path_, contents);
}

bool KeptFile::PutAside() const {
    std::error_code failure;
    std::filesystem::rename(path_, Aside(path_), failure);
    // A file that has vanished is no longer in the way, which counts as success.
    return !failure || failure == std::errc::no_such_file_or_directory;
}

}  // namespace Corvane
