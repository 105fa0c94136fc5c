#include "FirebaseWrapper.Runtime/device/ServiceLog.h"

#include <filesystem>
#include <fstream>
#include <mutex>
#include <string>

#include "base/Format.h"
#include "base/Time.h"

namespace Corvane {
namespace {

constexpr std::uintmax_t longestLog = 4 << 20;  // bytes; then the next start begins a new one

struct LogFile {
    std::mutex mutex;
    std::ofstream file;

    void Open() {
        std::error_code missing;
        if (std::filesystem::file_size(ServiceLog::File, missing) > longestLog && !missing)
            std::filesystem::rename(ServiceLog::File, "services.old.log", missing);
        file.open(ServiceLog::File, std::ios::app);
        // The log contains the player's identifier and his token for push messages, so only the owner may read it.
        using std::filesystem::perms;
        std::filesystem::permissions(ServiceLog::File, perms::owner_read | perms::owner_write, missing);
    }
};

LogFile& TheLogFile() {
    static LogFile log;
    return log;
}

std::string Stamp() {
    const Time now = Time::Now();
    const Date date = now.Local();
    return Format("{0:0000}-{1:00}-{2:00} {3:00}:{4:00}:{5:00}.{6:000} ", date.year, date.month, date.day, date.hour,
                  date.minute, date.second, now.milliseconds % 1000);
}

}  // namespace

void ServiceLog::Write(std::string_view service, std::string_view text) {
    std::string line = Stamp() + std::string(service) + " ";
    for (const char c : text)
        if (c == '\n')
            line += " | ";
        else
            line += c;
    LogFile& log = TheLogFile();
    const std::lock_guard lock(log.mutex);
    if (!log.file.is_open()) log.Open();
    log.file.clear();  // a disk that was full may have room again
    log.file << line << std::endl;
}

void ServiceLog::Reset() {
    const std::lock_guard lock(TheLogFile().mutex);
    TheLogFile().file = {};
}

}  // namespace Corvane
